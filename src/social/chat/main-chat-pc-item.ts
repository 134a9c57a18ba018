import type { ChatData } from '../../defs/records/chat';
import { EditBox } from '../../engine/controls/edit-box';
import { input } from '../../engine/controls/input';
import type { ScrollView } from '../../engine/controls/scroll-view';
import type { Label } from '../../engine/text/label';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { isAlertOpen } from '../../ui/alert';
import type { ChatInput } from './chat-input';
import type { LineStyle } from './chat-item';
import { ChatPane } from './chat-pane';
import { mainChatPcItemLayout } from './main-chat-pc-item.layout';
import { chatTabs, PRIVATE_TAB_INDEX } from './tabs';

/** The whole chat of a desktop, always on the game screen. */
export class MainChatPCItem extends ChatPane {
  declare readonly topScrollView: ScrollView;
  declare readonly channelNode: Node;
  declare readonly channelLabel: Label;
  declare readonly input: ChatInput;
  protected readonly maxLines = 22;
  protected readonly lineStyle: LineStyle = { width: 448, size: 18, maxRows: 10 };
  /** Name of the chosen channel's button. */
  private CurSelectChat = '';
  /** The player started typing with the Enter key. */
  private didEnter = false;

  /** On the desktop, the Enter key moves the cursor into the text field of the chat. */
  protected override onLoad() {
    this.listen('GET_CHAT_NAME', (name) => this.getChatName(name));
    this.listen('SHOW_CHAT_DLG', ({ name }) => this.showChatDlg(name));
    // In spite of its name, `onKeyUp` handles keys that go down.
    this.whenDestroyed(input.on('key-down', (event) => this.onKeyUp(event)));
    // After sending, the field loses the focus only if the Enter key gave it.
    this.input.afterSending = () => this.didEnter && this.input.inputEditBox.blur();
    this.input.inputEditBox.onEnd = () => {
      this.didEnter = false;
    };
    super.onLoad();
  }

  protected queueNameOf(_line: ChatData, isLate: boolean) {
    return isLate ? 'initMainChat' : 'initChatWinChat';
  }

  /** Here, unlike on a phone, the area of the pinned lines disappears when the time of any of them is over. */
  protected override onPinned(seconds: number) {
    this.after(1000 * seconds, () => {
      this.topScrollView.node.active = false;
    });
  }

  /** Enter puts the cursor into the chat field. `didEnter` remembers that the key did it, not a click. */
  private onKeyUp({ code, isComposing }: KeyboardEvent) {
    const isEnter = ['Enter', 'NumpadEnter'].includes(code);
    if (!isEnter || isComposing || EditBox.isTyping || isAlertOpen()) return;
    this.input.inputEditBox.focus();
    this.didEnter = true;
  }

  onClickOpenChannel() {
    this.channelNode.active = !this.channelNode.active;
  }

  /** Switches to another channel. */
  tabbarButtonClick({ name }: Pick<Node, 'name'>) {
    if (name === this.CurSelectChat) return;
    this.CurSelectChat = name;
    const { type, prefix, label } = chatTabs.find((tab) => tab.name === name) ?? chatTabs[0];
    this.SelectChatIdx = type;
    this.input.ChatBaseKey = prefix;
    this.initChatData();
    this.channelNode.active = false;
    this.channelLabel.text = label;
  }

  /** Starts a whisper to the player whose name was tapped. */
  private getChatName(name: string) {
    this.tabbarButtonClick(chatTabs[PRIVATE_TAB_INDEX]);
    this.input.setText(`/${name} `);
  }

  /** Another window puts the beginning of a line into the chat, such as "/name ". */
  private showChatDlg(text: string) {
    this.tabbarButtonClick(chatTabs[0]);
    this.input.setText(text);
    this.input.inputEditBox.focus();
  }
}

export const mainChatPCItem = prefab('prefab/ChatPC', mainChatPcItemLayout, MainChatPCItem);
