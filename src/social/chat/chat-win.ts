import { Config } from '../../defs/config';
import type { ChatData } from '../../defs/records/chat';
import type { Toggle, ToggleGroup } from '../../engine/controls/toggle';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import type { WindowDefinition } from '../../ui/windows';
import type { ChatInput } from './chat-input';
import type { LineStyle } from './chat-item';
import { ChatPane } from './chat-pane';
import { chatWinLayout } from './chat-win.layout';
import { chatTabs, PRIVATE_TAB_INDEX } from './tabs';

const SLIDE_SECONDS = 0.3;
/** A closed chat lies this much farther out than its own width. */
const HIDDEN_MARGIN = 31.2;

/** The whole chat of a phone. It lives as long as the game screen, and slides in from the left. */
export class ChatWin extends ChatPane {
  declare readonly bgNode: Node;
  declare readonly maskNode: Node;
  declare readonly tabBarButton: ToggleGroup;
  declare readonly input: ChatInput;
  protected readonly maxLines = 22;
  /** 16 rows are enough for the longest line that a player can send. */
  protected readonly lineStyle: LineStyle = { width: 325, size: 16, maxRows: 16 };
  /** Whether the chat is sliding in or out. */
  private isMove = false;

  /** The chat exists all the time, but waits beyond the left edge of the screen until the player opens it. */
  protected override onLoad() {
    const { bgNode } = this;
    bgNode.x = -this.slideDistance;
    bgNode.opacity = 0;
    bgNode.active = false;
    this.listen('HIDE_CHAT_WIN', () => this.hideView());
    this.listen('GET_CHAT_NAME', (name) => this.getChatName(name));
    this.listen('SHOW_CHAT_DLG', ({ name }) => this.showChatDlg(name));
    this.listen('SHOW_CHAT_NODE', () => this.isClosed && this.hideView());
    super.onLoad();
  }

  private get slideDistance() {
    return this.bgNode.width + HIDDEN_MARGIN;
  }

  private get isClosed() {
    return !this.bgNode.active;
  }

  protected override get canShow() {
    return super.canShow && !this.isClosed;
  }

  protected queueNameOf({ type }: ChatData) {
    return `initChatWinChat${type}`;
  }

  /** Slides the chat in or out. */
  hideView() {
    const { bgNode, maskNode } = this;
    if (this.isMove) return;
    this.isMove = true;
    bgNode.active = true;
    bgNode.opacity = 255;
    maskNode.active = true;
    Config.MainScene?.touchStartSetIndex(this.node);
    // Draws the lines that arrived while the chat was closed.
    this.initHideMsg();
    this.tween(bgNode)
      .to(SLIDE_SECONDS, { x: bgNode.x === 0 ? -this.slideDistance : 0 })
      .call(() => {
        this.isMove = false;
        if (bgNode.x === 0) return;
        bgNode.opacity = 0;
        bgNode.active = false;
        maskNode.active = false;
      })
      .start();
  }

  /** Switches to another channel. */
  tabbarButtonClick(_tab: Toggle, index: number) {
    const { type, prefix } = chatTabs[index] ?? chatTabs[0];
    this.SelectChatIdx = type;
    this.input.ChatBaseKey = prefix;
    this.initChatData();
  }

  /** Starts a whisper to the player whose name was tapped. */
  private getChatName(name: string) {
    this.tabBarButton.selectedIndex = PRIVATE_TAB_INDEX;
    this.input.setText(`/${name} `);
    if (this.isClosed) this.hideView();
  }

  /** Another window opens the chat with the beginning of a line, such as "/name ". */
  private showChatDlg(text: string) {
    this.hideView();
    this.tabBarButton.selectedIndex = 0;
    this.input.setText(text);
    this.input.inputEditBox.focus();
  }
}

export const chatWin: WindowDefinition = { prefab: prefab('prefab/ChatWin', chatWinLayout, ChatWin) };
