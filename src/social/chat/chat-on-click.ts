import { CHAT_CLICK_TYPE } from '../../defs/enums';
import type { TClientItem } from '../../defs/records/item';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { prefab } from '../../engine/tree/prefab';
import type { TextLink } from '../../ui/canvas-text/canvas-text';
import { type ChatLinks, openLink } from './links';

/** A link in a canvas text: a name, an item or a place that can be tapped. */
class ChatOnClick extends Component implements TextLink {
  declare readonly clickLabel: Label;
  private linkKind = CHAT_CLICK_TYPE.NAME;
  private links: ChatLinks = {};

  /** Called by `CanvasText` for each link in a text. */
  initData(
    text: string,
    kind: CHAT_CLICK_TYPE,
    speakerName: string,
    show_item: TClientItem | null,
    pos_info: readonly string[] | undefined,
  ) {
    const isName = kind === CHAT_CLICK_TYPE.NAME;
    this.linkKind = kind;
    this.links = { privateUserName: isName ? text : speakerName, show_item, ...(pos_info && { pos_info }) };
    this.clickLabel.color = isName ? '#000000' : '#ff0000';
    if (text) this.clickLabel.text = text;
    this.node.setSize(this.clickLabel.node.width, this.clickLabel.node.height);
  }

  /** Opens what the link stands for: an item, a place or a player. */
  onButtonClick() {
    openLink(this.linkKind, this.links);
  }

  /** Needed by `CanvasText`, which places the text after the link. */
  getwidth() {
    return this.node.width;
  }
}

/** For `CanvasText.onclickPrefab`. */
export const chatOnClick = prefab(
  'prefab/chat/ChatOnClick',
  {
    name: 'ChatOnClick',
    anchor: [0, 0],
    onClick: 'onButtonClick',
    children: [{ name: 'clickLabel', anchor: [0, 0], label: {}, bind: 'clickLabel' }],
  },
  ChatOnClick,
);
