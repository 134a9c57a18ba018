import { Config } from '../defs/config';
import { HUM_WIN_POS, HUM_WIN_POS_MORLAN } from '../defs/doll-offsets';
import { OPEN_ITEMINFO_WIN_TYPE, U_Type } from '../defs/enums';
import type { TClientItem } from '../defs/records/item';
import { type EquipData, equipData } from '../defs/records/ui';
import { Component } from '../engine/component';
import type { NodeSource } from '../engine/layout';
import type { Node } from '../engine/node';
import { Sprite } from '../engine/sprite';
import { loadImgData } from '../res/pack-pictures';
import { resourcesMgr, type SheetPath } from '../res/resources-mgr';

/** A cell that shows a worn item. */
export abstract class EquipCell extends Component {
  abstract initNewData(data: EquipData, flag?: boolean): void;
}

type Worn = readonly (TClientItem | null | undefined)[];
/** A view that shows somebody's equipment. */
export interface EquipOwner {
  HumItems?: Worn;
  HeroItems?: Worn;
  humEquipItems?: EquipCell[];
  itemPrefab?: NodeSource;
}

export interface EquipPicture {
  slot: number;
  /** Name of the pack. */
  kind: string;
  owner: EquipOwner;
  /** Somebody else's equipment is being looked at. */
  isLook?: boolean;
  win_type?: number;
}

type DollPart = keyof typeof HUM_WIN_POS extends `${infer Part}_POS${'X' | 'Y'}` ? Part : never;
const DOLL_PARTS = new Map<number, DollPart>([
  [U_Type.WEAPON, 'EQUIP_WEAPON'],
  [U_Type.DRESS, 'EQUIP_CLOTHES'],
  [U_Type.HELMET, 'EQUIP_HAT'],
  [U_Type.SHIELD, 'EQUIP_SHIELD'],
  [U_Type.FASHIONWEAPON, 'FASHION_WEAPON'],
  [U_Type.FASHIONDRESS, 'FASHION_CLOTHES'],
  [U_Type.FASHIONHELMET, 'FASHION_HAT'],
]);

/** What each node was last asked to show: of two quick changes the later one stays. */
const latest = new WeakMap<Node, object>();

/** Puts an equipment picture on the character doll. */
function showOnDoll(id: number, node: Node, { slot, kind }: EquipPicture) {
  const request = {};
  latest.set(node, request);
  const { plist, img } = loadImgData(id, kind);
  resourcesMgr.handleLoad(plist as SheetPath, (sheet) => {
    const frame = sheet ? sheet.getSpriteFrame(img) : null;
    if (!frame || !node.isValid || !node.name || latest.get(node) !== request) return;
    node.need(Sprite).frame = frame;
    const part = DOLL_PARTS.get(slot);
    if (!part) return;
    const places = Config.g_GameType === 1 ? HUM_WIN_POS_MORLAN : HUM_WIN_POS;
    node.setPosition(places[`${part}_POSX`] + frame.offsetX, places[`${part}_POSY`] - frame.offsetY);
  });
}

function windowOf({ slot, isLook, win_type }: EquipPicture) {
  if (isLook) return OPEN_ITEMINFO_WIN_TYPE.LOOKHUMWIN;
  if (slot >= U_Type.JEWELRY1 && slot <= U_Type.JEWELRY10) return OPEN_ITEMINFO_WIN_TYPE.SHOUSHIWIN;
  if (slot >= U_Type.GODBLESS1 && slot <= U_Type.GODBLESS10) return OPEN_ITEMINFO_WIN_TYPE.SHOUSWIN;
  return win_type || OPEN_ITEMINFO_WIN_TYPE.HUMWIN;
}

/** Fills the cell of a slot, made when there is none. */
function fillCell(id: number, node: Node, picture: EquipPicture) {
  const { slot, kind, owner } = picture;
  const data: EquipData = {
    ...equipData(),
    type: slot,
    res: loadImgData(id, kind),
    data: (owner.HumItems ?? owner.HeroItems)?.[slot] ?? null,
    win_type: windowOf(picture),
  };
  const known = node.child(`${slot}`);
  const place = known ?? (owner.itemPrefab && node.addChild(owner.itemPrefab.make()));
  if (!place) return;
  place.name = `${slot}`;
  const cell = place.get(EquipCell);
  if (!cell) return;
  if (known) cell.initNewData(data);
  else cell.initNewData(data, false);
  owner.humEquipItems?.push(cell);
}

/** Shows a worn item: on the character doll itself, or in the cell of its slot. */
export function loadImageEx(id: number, node: Node, onDoll: boolean, picture: EquipPicture) {
  if (!node.isValid) return;
  node.active = true;
  if (onDoll) showOnDoll(id, node, picture);
  else fillCell(id, node, picture);
}
