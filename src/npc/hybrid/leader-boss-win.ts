import { Config } from '../../defs/config';
import type { VirtualList } from '../../engine/controls/virtual-list';
import type { SpriteFrame } from '../../engine/pictures/frame';
import { Sprite } from '../../engine/pictures/sprite';
import { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { send } from '../../net/send';
import { loadImg } from '../../res/animation/pack-pictures';
import { colours, fontSizes, outline } from '../../ui/kit/index';
import { SendNpcCMD } from '../net/requests';
import { type Element, listOf, makeFont, makeImage, numberOf, textOf } from './element';

const ENTRY_HEIGHT = 64;
const asElement = (value: unknown): Element => listOf([value])[0] ?? {};

/** Loads a picture of the buttons. Here "ID" names the pack and "File" the picture. */
function loadFrame(pack: unknown, frame: unknown, done: (frame: SpriteFrame) => void) {
  const kind = Config.g_pak_list[numberOf(pack)];
  if (kind) loadImg(numberOf(frame), kind, (image) => image?.imgUrl && done(image.imgUrl));
}

/** Places a list as the server demands. Dragging the list doesn't move the window. */
function place({ node }: VirtualList, info: Element) {
  node.marks.set('inDiyList', true);
  node.setPosition(numberOf(info['x']), numberOf(info['y']));
  node.setSize(numberOf(info['w']), numberOf(info['h']));
}

/** A column of buttons, and entries that go with the chosen one. */
export class LeaderBossWin extends Component {
  declare readonly leftList: VirtualList;
  declare readonly bottomList: VirtualList;
  /** The server's data from which the buttons were made, as JSON. */
  private leftItems = '';
  private buttons: readonly Element[] = [];
  private entries: readonly Element[] = [];
  private ground: SpriteFrame | null = null;
  private marker: SpriteFrame | null = null;
  private selected = 0;

  setData({ LeftItems, leftInfo, bottomInfo, bottomItems }: Element) {
    const leftItems = JSON.stringify(LeftItems);
    if (leftItems !== this.leftItems) {
      this.leftItems = leftItems;
      this.showButtons(asElement(LeftItems), asElement(leftInfo));
    }
    const info = asElement(bottomInfo);
    place(this.bottomList, info);
    this.entries = listOf(asElement(bottomItems)['datas']);
    this.bottomList.setTemplateItem(
      () => {
        const node = new Node('entry');
        node.setAnchor(0, 0.5);
        node.setSize(numberOf(info['w']), ENTRY_HEIGHT);
        return { node };
      },
      ({ node }, index) => drawEntry(node, this.entries[index] ?? {}),
    );
    this.bottomList.numItems = this.entries.length;
  }

  private showButtons({ bgID, bgFile, selectID, selectFile, font }: Element, info: Element) {
    this.buttons = listOf(font);
    place(this.leftList, info);
    const shownItems = this.leftItems;
    const isWanted = () => this.isValid && this.leftItems === shownItems;
    loadFrame(selectID, selectFile, (frame) => {
      if (!isWanted()) return;
      this.marker = frame;
      this.leftList.updateAll();
    });
    loadFrame(bgID, bgFile, (frame) => {
      if (!isWanted()) return;
      this.ground = frame;
      this.leftList.setTemplateItem(
        () => ({ node: this.makeButton() }),
        ({ node }, index) => this.draw(node, index),
      );
      this.leftList.numItems = this.buttons.length;
    });
  }

  private makeButton() {
    const node = new Node('button');
    node.add(Sprite).frame = this.ground;
    node.addChild(new Node('select')).add(Sprite);
    node.addChild(new Node('label')).add(Label);
    return node;
  }

  private draw(node: Node, index: number) {
    const { text, fontSize, color } = this.buttons[index] ?? {};
    const marker = node.child('select');
    if (marker) {
      marker.need(Sprite).frame = this.marker;
      marker.active = index === this.selected;
    }
    node
      .child('label')
      ?.need(Label)
      .setup({
        text: textOf(text) ?? '',
        size: numberOf(fontSize) || fontSizes.text,
        color: textOf(color) ?? colours.text,
        outline,
      });
  }

  leftClickItem(_row: unknown, index: number) {
    const value = textOf(this.buttons[index]?.['value']);
    if (value) send(SendNpcCMD(value));
    this.selected = index;
    this.leftList.updateAll();
  }
}

/** Draws only the elements that the server marks as visible. */
function drawEntry(node: Node, { font, image }: Element) {
  node.removeAllChildren();
  const isVisible = ({ visible }: Element) => Number.parseInt(`${visible}`, 10) === 1;
  for (const element of listOf(image).filter(isVisible)) node.addChild(makeImage(element));
  for (const element of listOf(font).filter(isVisible)) node.addChild(makeFont(element, element['fontSize']));
}

export const leaderBoss = prefab(
  'prefab/HybridUI/LeaderBoss',
  {
    name: 'leaderBossWin_name',
    children: [
      { name: 'leftList', list: { gap: 4 }, bind: 'leftList', onSelect: 'leftClickItem' },
      { name: 'bottomList', list: {}, bind: 'bottomList' },
    ],
  },
  LeaderBossWin,
);
