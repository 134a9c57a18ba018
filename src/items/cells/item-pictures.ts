import { Config } from '../../defs/config';
import { U_Type } from '../../defs/enums';
import type { TClientItem } from '../../defs/records/item';
import { Sprite } from '../../engine/pictures/sprite';
import { Label } from '../../engine/text/label';
import type { Node, Point } from '../../engine/tree/node';
import { Animationmodule, clipNameOf } from '../../res/animation/animation-module';
import { loadImg } from '../../res/animation/pack-pictures';
import { createSpriteNode } from '../../ui/sprite-node';
import { checkDrugItemCanBeStacked, checkMaterialItemCanBeStacked } from '../rules/stacks';

/** What each sprite was last asked to show: of two quick changes the later one stays. */
const latest = new WeakMap<Sprite, object>();

/**
 * Shows a picture of a pack, or none. `shown` is called when the picture is loaded, unless the sprite shows another one
 * by then.
 */
export function showPicture(sprite: Sprite, picture: { id: number; kind: string } | null, shown = () => {}) {
  const request = {};
  latest.set(sprite, request);
  sprite.frame = null;
  if (!picture) return;
  loadImg(picture.id, picture.kind, (image) => {
    if (latest.get(sprite) !== request || !sprite.isValid || !image?.imgUrl) return;
    sprite.frame = image.imgUrl;
    shown();
  });
}

/** Shows an item's icon once it is loaded. */
export const showIcon = (sprite: Sprite, item: TClientItem | null, shown?: () => void) =>
  showPicture(sprite, item && { id: item.s.Looks, kind: 'items' }, shown);

/** Pack numbers that mean "no effect". */
const NO_EFFECT = [0, 65535];

interface Effect {
  readonly name: string;
  readonly pack: number;
  readonly first: number;
  readonly count: number;
  readonly time: number;
  readonly position?: Point;
  /** Its pictures keep the places that their sheet gives them. */
  readonly isPlaced?: boolean;
}

/** Plays an effect over and over. If the item has the same effect already, that one goes on. */
function playEffect(node: Node, { MakeIndex }: TClientItem, effect: Effect) {
  const { name, pack, first, count, time, position, isPlaced = false } = effect;
  const path = `data/${Config.g_pak_list[pack] ?? ''}/`;
  const last = first + count - 1;
  const current = Animationmodule.getAni(node, name);
  if (current?.makeIndex === MakeIndex && current.clipName === clipNameOf(path, first, last)) return;
  Animationmodule.removeAniname(name);
  if (!Config.g_pak_list[pack]) return;
  const ani = Animationmodule.playframe({
    root: node,
    path,
    start: first,
    end: last,
    time,
    blend: true,
    isFixed: !isPlaced,
    ...(position && { position }),
  });
  if (ani) Object.assign(ani, { name, makeIndex: MakeIndex });
}

/** The effect of an item's icon, in the middle of the node; without an item or an effect the node has none. */
export function showItemeffect(node: Node, item: TClientItem | null) {
  const name = `effect${node.id}`;
  const pack = item?.s.EffectFileIndex ?? 0;
  if (!item || NO_EFFECT.includes(pack)) return Animationmodule.removeAniname(name);
  const { EffectStartOffSet: first, EffectImageCount: count, EffectFrameTime: time } = item.s;
  playEffect(node, item, { name, pack, first, count, time });
}

/** Where a worn item's effect stands on the doll; its pictures then keep the places of their sheet. */
const ON_DOLL = new Map<number, Point>([
  [U_Type.WEAPON, { x: -25, y: -55 }],
  [U_Type.DRESS, { x: -75, y: 25 }],
  [U_Type.FASHIONDRESS, { x: -178, y: 142 }],
  [U_Type.FASHIONWEAPON, { x: -131, y: 77 }],
  [U_Type.SHIELD, { x: -118, y: 30 }],
]);

/** The effect of a worn item. The server's list says which ones are placed by their slot, unless the caller does. */
export function showItemeffectEx(
  node: Node,
  item: TClientItem | null,
  slot: number,
  { isPlacedBySlot }: { isPlacedBySlot?: boolean } = {},
) {
  if (!item) return;
  const { BodyEffectFileIndex: pack, BodyEffectStartOffSet: first, BodyEffectImageCount: count } = item.s;
  const name = `bodyeffect${node.id}`;
  if (NO_EFFECT.includes(pack)) return Animationmodule.removeAniname(name);
  const isPlaced = isPlacedBySlot ?? Config.g_cutoffset.includes(`data\\${Config.g_pak_list[pack]}`);
  const slotPosition = isPlaced ? ON_DOLL.get(slot) : undefined;
  const position = slotPosition ?? { x: 0, y: 0 };
  playEffect(node, item, { name, pack, first, count, time: item.s.BodyEffectFrameTime, position, isPlaced });
}

/** "x" and the number of pieces; empty for what is no stack. With `orOne` a single piece counts as a stack. */
export function countText(item: TClientItem, orOne = false): string {
  if (checkMaterialItemCanBeStacked(item, orOne)) return `x${item.Dura + 1}`;
  return checkDrugItemCanBeStacked(item) ? `x${item.Dura}` : '';
}

/**
 * Icon and count of an item in any node: its first child is the icon, made when there is none, its second the count.
 * @public
 */
export function showItemNum(item: TClientItem, node: Node | null, x = 0, y = 0) {
  if (!node) return;
  let icon = node.children[0];
  if (!icon) {
    icon = createSpriteNode('', node);
    icon.setPosition(x, y);
  }
  const shown = icon;
  shown.active = true;
  showIcon(shown.need(Sprite), item, () => showItemeffect(shown, item));
  const count = node.children[1]?.get(Label);
  if (!count) return;
  count.text = countText(item);
  count.node.active = count.text !== '';
}
