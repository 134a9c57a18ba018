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
import { colours, fontSizes, textOutline } from '../../ui/kit/index';
import { SendNpcCMD } from '../net/requests';
import { makeImage, makeText, toElements, toNumber, toText, type UiElement } from './element';

const ENTRY_HEIGHT = 64;
const toElement = (value: unknown): UiElement => toElements([value])[0] ?? {};

/** Loads a picture of the buttons. `pack` is the index of its pack, `frame` its number there. */
function loadFrame(pack: unknown, frame: unknown, onLoaded: (frame: SpriteFrame) => void) {
  const kind = Config.g_pak_list[toNumber(pack)];
  if (kind) loadImg(toNumber(frame), kind, (image) => image?.imgUrl && onLoaded(image.imgUrl));
}

/** Places a list as the server demands. Dragging the list doesn't move the window. */
function placeList({ node }: VirtualList, bounds: UiElement) {
  node.userData.set('inDiyList', true);
  node.setPosition(toNumber(bounds['x']), toNumber(bounds['y']));
  node.setSize(toNumber(bounds['w']), toNumber(bounds['h']));
}

/** A column of buttons, and entries that go with the chosen one. */
export class LeaderBossWin extends Component {
  declare readonly leftList: VirtualList;
  declare readonly bottomList: VirtualList;
  /** The server's data from which the buttons were made, as JSON. */
  private leftItemsJson = '';
  private buttons: readonly UiElement[] = [];
  private entries: readonly UiElement[] = [];
  private buttonFrame: SpriteFrame | null = null;
  private selectionFrame: SpriteFrame | null = null;
  private selected = 0;

  /**
   * Shows a column of buttons in an NPC's dialog, and a list of entries for the chosen one, as the server describes
   * them. The buttons are only made anew if they have changed.
   */
  setData({ LeftItems, leftInfo, bottomInfo, bottomItems }: UiElement) {
    const leftItems = JSON.stringify(LeftItems);
    if (leftItems !== this.leftItemsJson) {
      this.leftItemsJson = leftItems;
      this.showButtons(toElement(LeftItems), toElement(leftInfo));
    }
    const listBounds = toElement(bottomInfo);
    placeList(this.bottomList, listBounds);
    this.entries = toElements(toElement(bottomItems)['datas']);
    this.bottomList.setTemplateItem(
      () => {
        const node = new Node('entry');
        node.setAnchor(0, 0.5);
        node.setSize(toNumber(listBounds['w']), ENTRY_HEIGHT);
        return { node };
      },
      ({ node }, index) => drawEntry(node, this.entries[index] ?? {}),
    );
    this.bottomList.numItems = this.entries.length;
  }

  /** Makes the buttons when their pictures have loaded, unless the server has sent others meanwhile. */
  private showButtons(layout: UiElement, listBounds: UiElement) {
    const { font: buttons, bgID: buttonPack, bgFile: buttonPicture } = layout;
    const { selectID: markerPack, selectFile: markerPicture } = layout;
    this.buttons = toElements(buttons);
    placeList(this.leftList, listBounds);
    const requestedItems = this.leftItemsJson;
    const isWanted = () => this.isValid && this.leftItemsJson === requestedItems;
    loadFrame(markerPack, markerPicture, (frame) => {
      if (!isWanted()) return;
      this.selectionFrame = frame;
      this.leftList.updateAll();
    });
    loadFrame(buttonPack, buttonPicture, (frame) => {
      if (!isWanted()) return;
      this.buttonFrame = frame;
      this.leftList.setTemplateItem(
        () => ({ node: this.makeButton() }),
        ({ node }, index) => this.drawButton(node, index),
      );
      this.leftList.numItems = this.buttons.length;
    });
  }

  /** Makes a button without its text, which `drawButton` adds. */
  private makeButton() {
    const node = new Node('button');
    node.addComponent(Sprite).frame = this.buttonFrame;
    node.addChild(new Node('select')).addComponent(Sprite);
    node.addChild(new Node('label')).addComponent(Label);
    return node;
  }

  /** Writes a button's text, and marks the selected one. */
  private drawButton(node: Node, index: number) {
    const { text, fontSize, color } = this.buttons[index] ?? {};
    const marker = node.child('select');
    if (marker) {
      marker.ensureComponent(Sprite).frame = this.selectionFrame;
      marker.active = index === this.selected;
    }
    node
      .child('label')
      ?.ensureComponent(Label)
      .setup({
        text: toText(text) ?? '',
        size: toNumber(fontSize) || fontSizes.normal,
        color: toText(color) ?? colours.text,
        outline: textOutline,
      });
  }

  /** Called when the player presses a button of the column: sends its command to the NPC, and marks it as chosen. */
  leftClickItem(_row: unknown, index: number) {
    const value = toText(this.buttons[index]?.['value']);
    if (value) send(SendNpcCMD(value));
    this.selected = index;
    this.leftList.updateAll();
  }
}

/**
 * Draws a row of the list that belongs to the chosen button of an NPC's dialog. The server describes its texts and
 * pictures, and may hide some of them.
 */
function drawEntry(node: Node, { font: texts, image: pictures }: UiElement) {
  node.removeAllChildren();
  const isVisible = ({ visible }: UiElement) => Number.parseInt(`${visible}`, 10) === 1;
  for (const element of toElements(pictures).filter(isVisible)) node.addChild(makeImage(element));
  for (const element of toElements(texts).filter(isVisible)) node.addChild(makeText(element, element['fontSize']));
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
