import { Config } from '../../defs/config';
import { CHAT_TYPE } from '../../defs/enums';
import type { ChatData } from '../../defs/records/chat';
import { Button } from '../../engine/controls/button';
import type { ScrollView } from '../../engine/controls/scroll-view';
import { EventMgr } from '../../engine/event-bus';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { netHost } from '../../net/host';
import { loadResLocalButton } from '../../res/loading/pictures';
import { ChatConfigWin } from '../voice/chat-config-win';
import type { LineStyle } from './chat-item';
import { ChatPane } from './chat-pane';
import { mainChatItemLayout } from './main-chat-item.layout';

/** The channels and their pictures, by the names of their buttons. */
const channelsByButton = new Map([
  ['public', { type: CHAT_TYPE.PUBLIC, picture: 'public' }],
  ['hanghui', { type: CHAT_TYPE.GUILD, picture: 'guild' }],
  ['duiwu', { type: CHAT_TYPE.TEAM, picture: 'troops' }],
  ['siliao', { type: CHAT_TYPE.PRIVATE, picture: 'siliao' }],
]);

function setButtonPicture(button: Node, path: string) {
  // The alternate set has no other pictures for pressed buttons.
  const pressed = Config.isAlt ? path : `${path} (2)`;
  loadResLocalButton(`${path}.png`, `${pressed}.png`, button.ensureComponent(Button));
}

/** The latest chat lines on the game screen of a phone. */
export class MainChatItem extends ChatPane {
  declare readonly topScrollView: ScrollView;
  declare readonly channelNode: Node;
  declare readonly channelSprite: Button;
  protected readonly maxLines = 10;
  private channelName = 'public';
  /** One entry for each pinned line that is still shown. */
  private top_time_data: number[] = [];

  /** A small view of the latest chat lines. A tap on it opens the whole chat. */
  protected override onLoad() {
    for (const button of this.channelNode.children) {
      const { picture } = channelsByButton.get(button.name) ?? {};
      const prefix = Config.isAlt ? 'NewGameScene/chat_' : 'SplitResource/Btns/gamemain_chat_';
      setButtonPicture(button, prefix + picture);
    }
    this.showChannel();
    // The whole chat collects its lines from now on, but stays out of sight until the player opens it.
    Config.MainScene?.open('ChatWin');
    super.onLoad();
    for (const view of [this.chatScrollView, this.topScrollView])
      view.onClick = ({ target }) => {
        // A button, such as a link in a line, has its own effect.
        if (!target.getComponent(Button)) this.openChat();
      };
  }

  /** Draws the lines that arrived while the chat was hidden, because the screen was cleared or the map covered it. */
  protected override onEnable() {
    this.initHideMsg();
  }

  protected override get canShow() {
    return super.canShow && this.node.activeInHierarchy;
  }

  protected get lineStyle(): LineStyle {
    return { width: this.chatScrollView.node.width, size: 14, maxRows: 10 };
  }

  protected queueNameOf({ type }: ChatData) {
    return `initMainChat${type}`;
  }

  /** Whether a stored line appears again when the view is redrawn: here, all do. */
  protected override isRestored() {
    return true;
  }

  /** The area of the pinned lines stays visible until the time of the last one is over. */
  protected override onPinned(seconds: number) {
    const { top_time_data, topScrollView } = this;
    top_time_data.push(seconds);
    this.after(1000 * seconds, () => {
      top_time_data.shift();
      topScrollView.node.active = top_time_data.length > 0;
    });
  }

  openChat() {
    EventMgr.raiseEvent('HIDE_CHAT_WIN');
  }

  onClickOpenChannel() {
    this.channelNode.active = !this.channelNode.active;
  }

  /** Shows the lines of another channel, and its name on the button. */
  onClickChanel({ name }: Node) {
    if (name === this.channelName) return;
    this.channelName = name;
    this.channelNode.active = false;
    this.showChannel();
    this.SelectChatIdx = channelsByButton.get(name)?.type ?? CHAT_TYPE.PUBLIC;
    this.initChatData();
  }

  /** Shows the name of the chosen channel on the button that opens the list of channels. */
  private showChannel() {
    const folder = Config.isAlt ? 'NewGameScene' : 'SplitResource/Btns';
    setButtonPicture(this.channelSprite.node, `${folder}/chat_${this.channelName}`);
  }

  /** Opens the settings of the voice chat. Without a host app there is none, and the text chat opens. */
  openchatconfig() {
    if (netHost.hasHostApp()) Config.MainScene?.open('chatconfigWin')?.getComponent(ChatConfigWin)?.afreshlink();
    else this.openChat();
  }
}

export const mainChatItem = prefab('prefab/MainChatItem', mainChatItemLayout, MainChatItem);
