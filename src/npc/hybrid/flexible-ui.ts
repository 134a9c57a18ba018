import { Config } from '../../defs/config';
import { Button } from '../../engine/controls/button';
import type { VirtualList } from '../../engine/controls/virtual-list';
import { Sprite } from '../../engine/pictures/sprite';
import { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { EdgeConstraints } from '../../engine/tree/edge-constraints';
import { Node } from '../../engine/tree/node';
import { type Prefab, prefab } from '../../engine/tree/prefab';
import { showPicture } from '../../items/cells/item-pictures';
import { showItemCard } from '../../items/item-card';
import { loadImg } from '../../res/animation/pack-pictures';
import { colours, fontSizes, textOutline } from '../../ui/kit/index';
import { picturePath } from '../dialog-pictures';
import { findPageItem } from '../page/page-context';
import { playAnimation } from '../page/pictures';
import {
  addPressHandler,
  findPicture,
  makeImage,
  makeNode,
  makeText,
  sendValueOnPress,
  toElements,
  toNumber,
  toText,
  type UiElement,
} from './element';

const ROW_HEIGHT = 64;
const SLOT_SIZE = 56;

/** Makes a picture as the server describes it. It may change while it is pressed, and have a red dot. */
function makeButton(element: UiElement) {
  const node = makeImage(element);
  const pressed = findPicture(element['pressFile'], element['pressImageID']);
  if (pressed) {
    const button = node.addComponent(Button);
    // The picture for the pressed button may lie in another sheet, which must be loaded first.
    loadImg(pressed.id, pressed.kind, () => {
      if (button.isValid) button.setPictures({ pressed: picturePath({ pack: pressed.kind, frame: pressed.id }) });
    });
  }
  if (!element['redDot'] || element['redDot'] === '0') return node;
  const dot = node.addChild(new Node('redDot'));
  dot.addComponent(Sprite).image = 'public/hd.png';
  dot.addComponent(EdgeConstraints).setup({ left: 0, bottom: 2 });
  return node;
}

/**
 * Makes a cell that shows an item and its count. A press shows the item's card, except for the player's own items.
 * Without an item, the cell works as a button.
 */
function makeItem(element: UiElement) {
  const { itemID, count, countX, countY, countColor, countSize } = element;
  const node = makeNode('itemShow', element);
  node.setSize(SLOT_SIZE, SLOT_SIZE);
  node.addComponent(Sprite).setup({ image: 'public/00018.png' });
  const id = toNumber(itemID);
  const displayItem = Config.g_fleixbleItemShow.find(({ MakeIndex }) => MakeIndex === id);
  const foundItem = displayItem ? { item: displayItem, isDisplayOnly: true } : findPageItem(id);
  const icon = node.addChild(new Node('icon'));
  showPicture(icon.addComponent(Sprite), foundItem && { id: foundItem.item.s.Looks, kind: 'items' });
  if (toNumber(count) > 0) {
    const label = node.addChild(new Node('count'));
    label.setPosition(toNumber(countX), toNumber(countY));
    label.addComponent(Label).setup({
      text: `${count}`,
      size: toNumber(countSize) || fontSizes.small,
      color: toText(countColor) ?? colours.white,
      outline: textOutline,
    });
  }
  const hasItem = id !== 0;
  if (!hasItem) sendValueOnPress(node, element);
  else if (foundItem?.isDisplayOnly) addPressHandler(node, () => showItemCard(foundItem.item));
  return node;
}

/** Plays an animation as the server describes it. */
function makeAnimation(element: UiElement) {
  const { id, show, drawMode, start, playNum, speed } = element;
  const node = makeNode('animation', element);
  const pack = Config.g_pak_list[toNumber(id)];
  // Below 0 the animation doesn't play, above 0 it plays once, and otherwise without end.
  const mode = toNumber(drawMode);
  if (!pack || mode < 0 || (show !== 'true' && toNumber(show) !== 1)) return node;
  const frameCount = toNumber(playNum);
  const frameMs = toNumber(speed);
  playAnimation(node, {
    kind: 'animation',
    first: { pack, frame: toNumber(start) },
    count: frameCount,
    time: frameMs,
    plays: mode > 0 ? 1 : 0,
    x: 0,
    y: 0,
    taps: [],
  });
  return node;
}

/** Makes a progress bar from two pictures that the server names. */
function makeProgress(element: UiElement) {
  const { bgFile, bgID, proImageFile, proImageID, rate } = element;
  const node = makeNode('progress', element);
  const background = findPicture(bgFile, bgID);
  if (!background) return node;
  showPicture(node.addComponent(Sprite), background);
  const bar = node.addChild(new Node('bar')).addComponent(Sprite);
  showPicture(bar, findPicture(proImageFile, proImageID));
  if (rate !== undefined) bar.fillRange = Math.max(0, Math.min(100, toNumber(rate))) / 100;
  return node;
}

/** A text that begins at its position. */
function makeLeftAlignedText(element: UiElement) {
  const node = makeText(element, element['size']);
  node.setAnchor(0, 0.5);
  return node;
}

/** The functions that make the elements of a row, by kind. Later kinds lie on top of earlier ones. */
const elementMakers = {
  image: makeButton,
  progress: makeProgress,
  animation: makeAnimation,
  itemShow: makeItem,
  font: makeLeftAlignedText,
};
type ElementKind = keyof typeof elementMakers;

/** One row. Positions count from the middle of its left edge. */
class FlexibleItem extends Component {
  /** Shows the pictures, bars, items and texts of a row. Removes those of the row that this node showed before. */
  showUI(row: UiElement) {
    for (const kind of Object.keys(elementMakers) as ElementKind[]) {
      const box = this.node.child(`${kind}_box`);
      box?.removeAllChildren();
      for (const element of toElements(row[kind])) box?.addChild(elementMakers[kind](element));
    }
  }
}

/** A row of a list whose content the server describes. Each kind of element has a box of its own. */
const flexibleItem = prefab(
  'prefab/HybridUI/FlexibleItem',
  {
    name: 'FlexibleItem',
    anchor: [0, 0.5],
    size: [100, ROW_HEIGHT],
    children: [
      { name: 'partingLine_spr', size: [100, 3], image: 'public/xt.png', edge: { left: 8, right: 8, bottom: 0 } },
      ...Object.keys(elementMakers).map((kind) => ({ name: `${kind}_box`, size: [0, 0] as const })),
    ],
  },
  FlexibleItem,
);

/** Rows of texts, pictures, items and bars, one below the other. */
export class FlexibleUI extends Component {
  declare readonly flexibleList: VirtualList;
  private rows: readonly UiElement[] = [];

  /** Shows a list in an NPC's dialog, as the server describes it. The rows are sorted by their number `state`. */
  setData({ items }: UiElement, { width, height }: { width: number; height: number }) {
    this.rows = toElements(items).toSorted((a, b) => toNumber(a['state']) - toNumber(b['state']));
    this.node.setSize(width, height);
    const { flexibleList: list } = this;
    list.node.setSize(width, height);
    list.setTemplateItem(
      () => {
        const row = flexibleItem.instantiate();
        row.width = width;
        return row.ensureComponent(FlexibleItem);
      },
      (row, index) => row.showUI(this.rows[index] ?? {}),
    );
    list.numItems = this.rows.length;
  }
}

export const flexible: Prefab<FlexibleUI> = prefab(
  'prefab/HybridUI/Flexible',
  { name: 'fleixbleListWin_name', children: [{ name: 'view', list: {}, bind: 'flexibleList' }] },
  FlexibleUI,
);
