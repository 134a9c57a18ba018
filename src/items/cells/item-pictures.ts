import { Config } from '../../defs/config';
import { U_Type } from '../../defs/enums';
import type { TClientItem } from '../../defs/records/item';
import { Sprite } from '../../engine/pictures/sprite';
import { Label } from '../../engine/text/label';
import type { Node, Point } from '../../engine/tree/node';
import { Animationmodule, clipNameOf } from '../../res/animation/animation-module';
import { loadImg } from '../../res/animation/pack-pictures';
import { createSpriteNode } from '../../ui/sprite-node';
import {
  checkDrugItemCanBeStacked,
  checkMaterialItemCanBeStacked,
  isStackableMaterial,
  materialCount,
} from '../rules/stacks';

/** The latest request to show a picture in each sprite: of two quick changes the later one stays. */
const latestRequests = new WeakMap<Sprite, object>();

/**
 * Shows picture number `id` of the folder that `kind` names, or none. `onShown` is called when the picture is loaded,
 * unless the sprite shows another one by then.
 */
export function showPicture(sprite: Sprite, picture: { id: number; kind: string } | null, onShown = () => {}) {
  const request = {};
  latestRequests.set(sprite, request);
  sprite.frame = null;
  if (!picture) return;
  loadImg(picture.id, picture.kind, (image) => {
    if (latestRequests.get(sprite) !== request || !sprite.isValid || !image?.imgUrl) return;
    sprite.frame = image.imgUrl;
    onShown();
  });
}

/** Shows an item's icon once it is loaded. */
export const showIcon = (sprite: Sprite, item: TClientItem | null, onShown?: () => void) =>
  showPicture(sprite, item && { id: item.s.Looks, kind: 'items' }, onShown);

/** Folder numbers that mean "no effect". */
const NO_EFFECT = [0, 65535];

interface ItemEffect {
  readonly name: string;
  /** Index of the folder with its pictures in `g_pak_list`. */
  readonly folderNumber: number;
  readonly firstFrame: number;
  readonly frameCount: number;
  readonly frameTime: number;
  readonly position?: Point;
  /** Its pictures keep the offsets that their sheet gives them. */
  readonly keepsOffsets?: boolean;
}

/** Plays an effect over and over. If the item already has the same effect, that one goes on. */
function playEffect(node: Node, { MakeIndex }: TClientItem, effect: ItemEffect) {
  const { name, folderNumber, firstFrame, frameCount, frameTime, position, keepsOffsets = false } = effect;
  const folder = Config.g_pak_list[folderNumber];
  if (!folder) return Animationmodule.removeAniname(name);
  const path = `data/${folder}/`;
  const lastFrame = firstFrame + frameCount - 1;
  const running = Animationmodule.getAni(node, name);
  if (running?.makeIndex === MakeIndex && running.clipName === clipNameOf(path, firstFrame, lastFrame)) return;
  Animationmodule.removeAniname(name);
  const animation = Animationmodule.playframe({
    root: node,
    path,
    start: firstFrame,
    end: lastFrame,
    time: frameTime,
    blend: true,
    isFixed: !keepsOffsets,
    ...(position && { position }),
  });
  if (animation) Object.assign(animation, { name, makeIndex: MakeIndex });
}

/** Plays the effect of an item's icon in the middle of a node. Without an item or an effect, ends the present one. */
export function showItemeffect(node: Node, item: TClientItem | null) {
  const name = `effect${node.id}`;
  const folderNumber = item?.s.EffectFileIndex ?? 0;
  if (!item || NO_EFFECT.includes(folderNumber)) return Animationmodule.removeAniname(name);
  const { EffectStartOffSet: firstFrame, EffectImageCount: frameCount, EffectFrameTime: frameTime } = item.s;
  playEffect(node, item, { name, folderNumber, firstFrame, frameCount, frameTime });
}

/** Positions of the effects of worn items on the doll, by slot. Their pictures keep the offsets of their sheet. */
const DOLL_EFFECT_POSITIONS = new Map<number, Point>([
  [U_Type.WEAPON, { x: -25, y: -55 }],
  [U_Type.DRESS, { x: -75, y: 25 }],
  [U_Type.FASHIONDRESS, { x: -178, y: 142 }],
  [U_Type.FASHIONWEAPON, { x: -131, y: 77 }],
  [U_Type.SHIELD, { x: -118, y: 30 }],
]);

/**
 * Plays the effect of a worn item. With `isPlacedBySlot` it lies where the doll shows the slot. If the caller doesn't
 * say this, the server does: `g_cutoffset` lists the folders of such effects.
 */
export function showItemeffectEx(
  node: Node,
  item: TClientItem | null,
  slot: number,
  { isPlacedBySlot }: { isPlacedBySlot?: boolean } = {},
) {
  if (!item) return;
  const { BodyEffectFileIndex: folderNumber, BodyEffectStartOffSet: firstFrame } = item.s;
  const name = `bodyeffect${node.id}`;
  if (NO_EFFECT.includes(folderNumber)) return Animationmodule.removeAniname(name);
  const isPlaced = isPlacedBySlot ?? Config.g_cutoffset.includes(`data\\${Config.g_pak_list[folderNumber]}`);
  const slotPosition = isPlaced ? DOLL_EFFECT_POSITIONS.get(slot) : undefined;
  playEffect(node, item, {
    name,
    folderNumber,
    firstFrame,
    frameCount: item.s.BodyEffectImageCount,
    frameTime: item.s.BodyEffectFrameTime,
    position: slotPosition ?? { x: 0, y: 0 },
    keepsOffsets: isPlaced,
  });
}

/** "x" and the number of pieces; empty for what is no stack. With `orOne` a single piece counts as a stack. */
export function countText(item: TClientItem, orOne = false): string {
  if (checkMaterialItemCanBeStacked(item, orOne)) return `x${materialCount(item)}`;
  return checkDrugItemCanBeStacked(item) ? `x${item.Dura}` : '';
}

/**
 * The count in the hero's bag, at stalls, and of what the other player offers in a deal. Unlike in the player's bag,
 * material has one even if `Reserved1` says that it doesn't come in stacks.
 */
export const stackText = (item: TClientItem) =>
  isStackableMaterial(item) && item.Dura > 0 ? `x${materialCount(item)}` : countText(item);

/**
 * Shows the icon and count of an item in any node: its first child is the icon, made when there is none, its second the
 * count.
 * @public
 */
export function showItemNum(item: TClientItem, node: Node | null, x = 0, y = 0) {
  if (!node) return;
  let icon = node.children[0];
  if (!icon) {
    icon = createSpriteNode('', node);
    icon.setPosition(x, y);
  }
  const iconNode = icon;
  iconNode.active = true;
  showIcon(iconNode.ensureComponent(Sprite), item, () => showItemeffect(iconNode, item));
  const countLabel = node.children[1]?.getComponent(Label);
  if (!countLabel) return;
  countLabel.text = countText(item);
  countLabel.node.active = countLabel.text !== '';
}
