import { Config } from '../../defs/config';
import type { TClientItem } from '../../defs/records/item';
import type { Button } from '../../engine/controls/button';
import type { EditBox } from '../../engine/controls/edit-box';
import type { VirtualList } from '../../engine/controls/virtual-list';
import { DESIGN_HEIGHT } from '../../engine/device/screen';
import { Sprite } from '../../engine/pictures/sprite';
import { Component } from '../../engine/tree/component';
import { Edge } from '../../engine/tree/edge';
import type { Node } from '../../engine/tree/node';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import type { CommonClickItem } from '../../items/cells/common-click-item';
import { netHost } from '../../net/host';
import { onShowTip } from '../../ui/alert';
import {
  ADD_WIDTH,
  BUTTONS_WIDTH,
  COMMAND_HEIGHT,
  chatInputLayout,
  type commandRow,
  type faceRow,
} from './chat-input.layout';
import { ownPlace, say } from './say';

/** The list of commands leaves at least this much of the screen's height free. */
const ABOVE_AND_BELOW = 150;

/** A command is sent without the prefix of the chosen channel. */
const isCommand = (text: string) => Config.g_CMDlist.some(({ sCmd }) => sCmd === text.split(' ')[0]);

/** Adds the prefix of the channel, unless the text already has it. For "!", any place in the text counts. */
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
  private specialItemList: TClientItem[] = [];

  protected override onLoad() {
    this.listen('SETCMDLIST', () => this.initOrder());
    this.listen('onGetPhotoURL', ([address]) => this.sendPhoto(address));
    this.inputEditBox.entered = () => this.onSendChat();
    const givesPhotos = netHost.hasApp();
    this.addNode.node.active = givesPhotos;
    const left = BUTTONS_WIDTH + (givesPhotos ? ADD_WIDTH : 0);
    this.inputEditBox.node.get(Edge)?.setup({ left, right: 76 });
    this.faces.numItems = Config.g_face_list.length;
    this.initOrder();
  }

  write(text: string) {
    this.inputEditBox.text = text;
  }

  onSendChat() {
    const { text } = this.inputEditBox;
    // Without a connection the text stays in the field, so that the player can send it later.
    const isDone = !text || say(withPrefix(this.ChatBaseKey, text));
    this.specialItemList = [];
    if (isDone) this.write('');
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
    if (this.ChatBaseKey !== '/') say(withPrefix(this.ChatBaseKey, address));
    else if (name) say(`/${name} ${address}`);
    this.write('');
  }

  // ---- commands, faces, items and positions

  private closeAllBG(except?: Node) {
    for (const panel of [this.oderNode, this.faceNode, this.itemNode]) if (panel !== except) panel.active = false;
  }

  private toggle(panel: Node) {
    this.closeAllBG(panel);
    panel.active = !panel.active;
  }

  onClickOder() {
    this.toggle(this.oderNode);
  }

  private initOrder() {
    const { length } = Config.g_CMDlist;
    this.oderNode.height = 16 + Math.min(length * COMMAND_HEIGHT, DESIGN_HEIGHT - ABOVE_AND_BELOW);
    this.commands.numItems = length;
  }

  drawCommand({ cmdLabel }: RowOf<typeof commandRow>, index: number) {
    cmdLabel.text = Config.g_CMDlist[index]?.sCaption ?? '';
  }

  onOrderItemClicked(_row: unknown, index: number) {
    this.write(`${Config.g_CMDlist[index]?.sCmd} `);
    this.closeAllBG();
  }

  onClickFace() {
    this.toggle(this.faceNode);
  }

  drawFace({ emojiSprige }: RowOf<typeof faceRow>, index: number) {
    emojiSprige.need(Sprite).image = `ChatWin/chat_face/${Config.g_face_list[index]}.png`;
  }

  onItemClicked(_row: unknown, index: number) {
    this.append(`<img src='${Config.g_face_list[index]}'/>`);
  }

  onClickitem() {
    this.toggle(this.itemNode);
    this.specialItemList = Config.g_BagItemsList.filter((item) => item !== null);
    this.items.numItems = this.specialItemList.length;
  }

  RenderBagItemHandler(cell: CommonClickItem, index: number) {
    cell.init(this.specialItemList[index] ?? null, null);
  }

  onBagItemClicked(_cell: CommonClickItem, index: number) {
    const item = this.specialItemList[index];
    const { text } = this.inputEditBox;
    if (text.includes('<[') && text.includes(']>')) onShowTip('一次只能发送一个装备。');
    else if (item) this.append(`<[${item.s.Name}\\${item.MakeIndex}]>`);
  }

  onClickPos() {
    if (this.inputEditBox.text.includes('{pos|')) onShowTip('一次只能发送一个坐标点。');
    else this.append(ownPlace());
  }

  private append(text: string) {
    this.write(this.inputEditBox.text + text);
    this.closeAllBG();
  }
}

export const chatInput = prefab('prefab/chat/ChatInput', chatInputLayout, ChatInput);
