import { Config } from '../../defs/config';
import { Button } from '../../engine/controls/button';
import type { VirtualList } from '../../engine/controls/virtual-list';
import { Sprite } from '../../engine/pictures/sprite';
import { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { Edge } from '../../engine/tree/edge';
import { Node } from '../../engine/tree/node';
import { type Prefab, prefab } from '../../engine/tree/prefab';
import { showPicture } from '../../items/cells/item-pictures';
import { showItemCard } from '../../items/item-card';
import { loadImg } from '../../res/animation/pack-pictures';
import { colours, fontSizes, outline } from '../../ui/kit/index';
import { pathOf } from '../dialog-pictures';
import { playPictures } from '../page/pictures';
import { itemOf } from '../page/surroundings';
import {
  type Element,
  listOf,
  makeFont,
  makeImage,
  makeNode,
  numberOf,
  onTouch,
  pictureOf,
  tellValue,
  textOf,
} from './element';

const ROW_HEIGHT = 64;
const SLOT = 56;

/** A picture that changes while it is pressed, and may have a red dot. */
function makeButton(element: Element) {
  const node = makeImage(element);
  const pressed = pictureOf(element['pressFile'], element['pressImageID']);
  if (pressed) {
    const button = node.add(Button);
    // The picture for the pressed button may lie in another sheet, which must be loaded first.
    loadImg(pressed.id, pressed.kind, () => {
      if (button.isValid) button.setPictures({ pressed: pathOf({ pack: pressed.kind, frame: pressed.id }) });
    });
  }
  if (!element['redDot'] || element['redDot'] === '0') return node;
  const dot = node.addChild(new Node('redDot'));
  dot.add(Sprite).image = 'public/hd.png';
  dot.add(Edge).setup({ left: 0, bottom: 2 });
  return node;
}

function makeItem(element: Element) {
  const { itemID, count, countX, countY, countColor, countSize } = element;
  const node = makeNode('itemShow', element);
  node.setSize(SLOT, SLOT);
  node.add(Sprite).setup({ image: 'public/00018.png' });
  const id = numberOf(itemID);
  const shown = Config.g_fleixbleItemShow.find(({ MakeIndex }) => MakeIndex === id);
  const found = shown ? { item: shown, isShown: true } : itemOf(id);
  const icon = node.addChild(new Node('icon'));
  showPicture(icon.add(Sprite), found && { id: found.item.s.Looks, kind: 'items' });
  if (numberOf(count) > 0) {
    const label = node.addChild(new Node('count'));
    label.setPosition(numberOf(countX), numberOf(countY));
    label.add(Label).setup({
      text: `${count}`,
      size: numberOf(countSize) || fontSizes.small,
      color: textOf(countColor) ?? colours.white,
      outline,
    });
  }
  if (!id) tellValue(node, element);
  else if (found?.isShown) onTouch(node, () => showItemCard(found.item));
  return node;
}

function makeAnimation(element: Element) {
  const { id, show, drawMode, start, playNum, speed } = element;
  const node = makeNode('animation', element);
  const pack = Config.g_pak_list[numberOf(id)];
  const mode = numberOf(drawMode);
  if (!pack || mode < 0 || (show !== 'true' && numberOf(show) !== 1)) return node;
  const count = numberOf(playNum);
  const time = numberOf(speed);
  playPictures(node, {
    kind: 'animation',
    first: { pack, frame: numberOf(start) },
    count,
    time,
    plays: mode > 0 ? 1 : 0,
    x: 0,
    y: 0,
    taps: [],
  });
  return node;
}

function makeProgress(element: Element) {
  const { bgFile, bgID, proImageFile, proImageID, rate } = element;
  const node = makeNode('progress', element);
  const ground = pictureOf(bgFile, bgID);
  if (!ground) return node;
  showPicture(node.add(Sprite), ground);
  const bar = node.addChild(new Node('bar')).add(Sprite);
  showPicture(bar, pictureOf(proImageFile, proImageID));
  if (rate !== undefined) bar.fillRange = Math.max(0, Math.min(100, numberOf(rate))) / 100;
  return node;
}

/** A text that begins at its position. */
function makeText(element: Element) {
  const node = makeFont(element, element['size']);
  node.setAnchor(0, 0.5);
  return node;
}

/** The functions that make the elements of a row, by kind. Later kinds lie on top of earlier ones. */
const makers = {
  image: makeButton,
  progress: makeProgress,
  animation: makeAnimation,
  itemShow: makeItem,
  font: makeText,
};
type Kind = keyof typeof makers;

/** One row. Positions count from the middle of its left edge. */
class FlexibleItem extends Component {
  /** Shows a row, and removes everything of the row that this node showed before. */
  showUI(row: Element) {
    for (const kind of Object.keys(makers) as Kind[]) {
      const box = this.node.child(`${kind}_box`);
      box?.removeAllChildren();
      for (const element of listOf(row[kind])) box?.addChild(makers[kind](element));
    }
  }
}

const flexibleItem = prefab(
  'prefab/HybridUI/FlexibleItem',
  {
    name: 'FlexibleItem',
    anchor: [0, 0.5],
    size: [100, ROW_HEIGHT],
    children: [
      { name: 'partingLine_spr', size: [100, 3], image: 'public/xt.png', edge: { left: 8, right: 8, bottom: 0 } },
      ...Object.keys(makers).map((kind) => ({ name: `${kind}_box`, size: [0, 0] as const })),
    ],
  },
  FlexibleItem,
);

/** Rows of texts, pictures, items and bars, one below the other. */
export class FlexibleUI extends Component {
  declare readonly flexibleList: VirtualList;
  private rows: readonly Element[] = [];

  setData({ items }: Element, { width, height }: { width: number; height: number }) {
    this.rows = listOf(items).toSorted((a, b) => numberOf(a['state']) - numberOf(b['state']));
    this.node.setSize(width, height);
    const { flexibleList: list } = this;
    list.node.setSize(width, height);
    list.setTemplateItem(
      () => {
        const row = flexibleItem.make();
        row.width = width;
        return row.need(FlexibleItem);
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
