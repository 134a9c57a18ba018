import { Config } from '../../defs/config';
import type { TClientItem } from '../../defs/records/item';
import type { Button } from '../../engine/controls/button';
import type { EditBox } from '../../engine/controls/edit-box';
import type { VirtualList } from '../../engine/controls/virtual-list';
import { DESIGN_HEIGHT } from '../../engine/device/screen';
import { Sprite } from '../../engine/pictures/sprite';
import { Component } from '../../engine/tree/component';
import { EdgeConstraints } from '../../engine/tree/edge-constraints';
import type { Node } from '../../engine/tree/node';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import type { CommonClickItem } from '../../items/cells/common-click-item';
import { netHost } from '../../net/host';
import { onShowTip } from '../../ui/alert';
import {
  BUTTONS_WIDTH,
  COMMAND_HEIGHT,
  chatInputLayout,
  type commandRow,
  type faceRow,
  PANEL_PADDING,
  PHOTO_BUTTON_WIDTH,
  SEND_BUTTON_WIDTH,
} from './chat-input.layout';
import { ownPositionCode, sendChatLine } from './say';

/** The list of commands leaves at least this much of the screen's height free. */
const MIN_FREE_HEIGHT = 150;

/** A command is sent without the prefix of the chosen channel. */
const isCommand = (text: string) => Config.g_CMDlist.some(({ sCmd }) => sCmd === text.split(' ')[0]);

/**
 * Adds the prefix of the chosen channel, such as "!~" for the guild, unless the text already has it or is a command. A
 * "!" anywhere in the text counts as the prefix for shouts.
 */
function withPrefix(prefix: string, text: string) {
  const hasPrefix = prefix === '!' ? text.includes(prefix) : text.startsWith(prefix);
  return hasPrefix || isCommand(text) ? text : prefix + text;
}

/** The text field of the chat, with buttons that insert commands, faces, an item or the player's position. */
export class ChatInput extends Component {
  declare readonly inputEditBox: EditBox;
  declare readonly addNode: Button;
  declare readonly oderNode: Node;
  declare readonly faceNode: Node;
  declare readonly itemNode: Node;
  declare readonly commands: VirtualList;
  declare readonly faces: VirtualList;
  declare readonly items: VirtualList;
  /** Prefix of the chosen channel, such as "!" for shouts. */
  ChatBaseKey = '';
  /** Called after each attempt to send, also if the field is empty. */
  afterSending: (() => void) | null = null;
  /** The items of the bag, as listed in their panel. */
  private specialItemList: TClientItem[] = [];

  /** The text field lies between the buttons. Without a host app there is none for photos, so the field is wider. */
  protected override onLoad() {
    this.listen('SETCMDLIST', () => this.initOrder());
    this.listen('onGetPhotoURL', ([address]) => this.sendPhoto(address));
    this.inputEditBox.onEnter = () => this.onSendChat();
    const canSendPhotos = netHost.hasHostApp();
    this.addNode.node.active = canSendPhotos;
    const left = BUTTONS_WIDTH + (canSendPhotos ? PHOTO_BUTTON_WIDTH : 0);
    this.inputEditBox.node.getComponent(EdgeConstraints)?.setup({ left, right: SEND_BUTTON_WIDTH });
    this.faces.numItems = Config.g_face_list.length;
    this.initOrder();
  }

  setText(text: string) {
    this.inputEditBox.text = text;
  }

  onSendChat() {
    const { text } = this.inputEditBox;
    // Without a connection the text stays in the field, so that the player can send it later.
    const isHandled = !text || sendChatLine(withPrefix(this.ChatBaseKey, text));
    // The list of items closes, and is filled again when it opens.
    this.specialItemList = [];
    if (isHandled) this.setText('');
    this.closeAllBG();
    this.afterSending?.();
  }

  /** Asks the host app for one of the player's pictures. */
  oncallLocalPhoto() {
    const { boPic, sPicUrl = '' } = Config.g_serverconfig;
    if (Number(boPic)) netHost.sendtonative('oncallLocalPhoto', sPicUrl);
    else onShowTip('本服未开放发送图片。');
  }

  /** A whisper needs a name, which is taken from the typed text. Without one the picture isn't sent. */
  private sendPhoto(address: string) {
    const [, name] = /^\/?(\S+)/.exec(this.inputEditBox.text) ?? [];
    if (this.ChatBaseKey !== '/') sendChatLine(withPrefix(this.ChatBaseKey, address));
    else if (name) sendChatLine(`/${name} ${address}`);
    this.setText('');
  }

  // ---- commands, faces, items and positions

  /** Closes the panels with commands, faces and items. */
  private closeAllBG(except?: Node) {
    for (const panel of [this.oderNode, this.faceNode, this.itemNode]) if (panel !== except) panel.active = false;
  }

  private togglePanel(panel: Node) {
    this.closeAllBG(panel);
    panel.active = !panel.active;
  }

  /** Opens or closes the list of chat commands. */
  onClickOder() {
    this.togglePanel(this.oderNode);
  }

  /** Fills the list of commands, and fits its height. */
  private initOrder() {
    const { length } = Config.g_CMDlist;
    const listHeight = Math.min(length * COMMAND_HEIGHT, DESIGN_HEIGHT - MIN_FREE_HEIGHT);
    this.oderNode.height = listHeight + 2 * PANEL_PADDING;
    this.commands.numItems = length;
  }

  drawCommand({ cmdLabel }: RowOf<typeof commandRow>, index: number) {
    cmdLabel.text = Config.g_CMDlist[index]?.sCaption ?? '';
  }

  /** Puts the tapped chat command into the text field. */
  onOrderItemClicked(_row: unknown, index: number) {
    this.setText(`${Config.g_CMDlist[index]?.sCmd} `);
    this.closeAllBG();
  }

  onClickFace() {
    this.togglePanel(this.faceNode);
  }

  drawFace({ emojiSprige }: RowOf<typeof faceRow>, index: number) {
    emojiSprige.ensureComponent(Sprite).image = `ChatWin/chat_face/${Config.g_face_list[index]}.png`;
  }

  onItemClicked(_row: unknown, index: number) {
    this.appendText(`<img src='${Config.g_face_list[index]}'/>`);
  }

  /** Opens or closes the list of bag items that can be shown in the chat. */
  onClickitem() {
    this.togglePanel(this.itemNode);
    this.specialItemList = Config.g_BagItemsList.filter((item) => item !== null);
    this.items.numItems = this.specialItemList.length;
  }

  RenderBagItemHandler(cell: CommonClickItem, index: number) {
    cell.init(this.specialItemList[index] ?? null, null);
  }

  /** Appends a link to the tapped item. */
  onBagItemClicked(_cell: CommonClickItem, index: number) {
    const item = this.specialItemList[index];
    const { text } = this.inputEditBox;
    if (text.includes('<[') && text.includes(']>')) onShowTip('一次只能发送一个装备。');
    else if (item) this.appendText(`<[${item.s.Name}\\${item.MakeIndex}]>`);
  }

  /** Appends a link to the player's position. */
  onClickPos() {
    if (this.inputEditBox.text.includes('{pos|')) onShowTip('一次只能发送一个坐标点。');
    else this.appendText(ownPositionCode());
  }

  /** Adds a face or a link to the typed text, and closes the panel from which it was chosen. */
  private appendText(text: string) {
    this.setText(this.inputEditBox.text + text);
    this.closeAllBG();
  }
}

export const chatInput = prefab('prefab/chat/ChatInput', chatInputLayout, ChatInput);
