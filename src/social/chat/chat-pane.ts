import { Config } from '../../defs/config';
import { CHAT_TYPE } from '../../defs/enums';
import type { ChatData } from '../../defs/records/chat';
import { input } from '../../engine/controls/input';
import type { ScrollView } from '../../engine/controls/scroll-view';
import { appEvents } from '../../engine/device/app-events';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { frameMgr } from '../../res/animation/frame-mgr';
import { ChatItem, chatItem, type LineStyle } from './chat-item';
import { addTopInfoToList, isInChannel } from './chat-lines';

/** The view scrolls in the frame after a line was added. */
const SCROLL_DELAY_SECONDS = 0.01;

/** The last lines of one channel. New ones are drawn one by one, and only while the view is visible. */
export abstract class ChatPane extends Component {
  declare readonly chatScrollView: ScrollView;
  /** Holds the pinned lines. A view without it shows them as ordinary lines. */
  declare readonly topScrollView?: ScrollView;
  SelectChatIdx = CHAT_TYPE.PUBLIC;
  /** Number of lines that are restored when the view is redrawn. While new ones arrive, one more is visible. */
  protected abstract readonly maxLines: number;
  protected abstract readonly lineStyle: LineStyle;
  private maxPinnedHeight = 0;
  /** Whether the app is in the background. */
  private isHide = false;
  /** Lines that arrived while the view was hidden. */
  private hide_msg_data: ChatData[] = [];
  /** Lines that wait to be drawn, by the name of their queue. */
  private readonly queuedLines = new Map<string, ChatData[]>();

  /** A view of the chat. Lines that arrive while the game is in the background are drawn later. */
  protected override onLoad() {
    this.maxPinnedHeight = this.topScrollView?.node.height ?? 0;
    this.listen('CHAT_LINE', (line) => this.ChatMsg(line));
    const setHidden = (isHidden: boolean) => {
      this.isHide = isHidden;
      // Draws the lines that arrived in the meantime.
      this.initHideMsg();
    };
    this.whenDestroyed(appEvents.on('hide', () => setHidden(true)));
    this.whenDestroyed(appEvents.on('show', () => setHidden(false)));
    this.initChatData();
  }

  /** The area of the pinned lines grows with them, up to its height in the layout. */
  protected override update() {
    const { topScrollView } = this;
    if (topScrollView) topScrollView.node.height = Math.min(topScrollView.content.height, this.maxPinnedHeight);
  }

  /** Whether the player could see a new line. */
  protected get canShow() {
    return !this.isHide;
  }

  /** Name of the `frameMgr` queue in which a line waits. `isLate`: it arrived while the view was hidden. */
  protected abstract queueNameOf(line: ChatData, isLate: boolean): string;
  /** Called after a pinned line was added, with the seconds that it stays. */
  protected onPinned(_seconds: number) {}

  private isPinned = ({ time }: ChatData) => Boolean(time && this.topScrollView);

  /** Handles a new line of any channel. While the player couldn't see it, it is kept for later. */
  private ChatMsg(line: ChatData) {
    if (!isInChannel(this.SelectChatIdx, line)) return;
    if (this.canShow) this.enqueueLine(line);
    else this.hide_msg_data.push(line);
  }

  /** Draws the lines that arrived while the view was hidden. */
  protected initHideMsg() {
    if (!this.canShow) return;
    const missedLines = this.hide_msg_data.splice(0);
    for (const line of missedLines.slice(-this.maxLines)) this.enqueueLine(line, { isLate: true });
  }

  /** Draws a line soon. Some frames pass between two lines, so that many at once don't hold up the game. */
  private enqueueLine(line: ChatData, { isLate = false } = {}) {
    const queueName = this.queueNameOf(line, isLate);
    const lines = this.queuedLines.get(queueName) ?? [];
    this.queuedLines.set(queueName, lines);
    lines.push(line);
    // If too many lines wait, the oldest ordinary one is dropped: newer lines would remove it from the view at once.
    const oldestIndex = lines.findIndex((entry) => !this.isPinned(entry));
    if (lines.length > this.maxLines + 1 && oldestIndex >= 0) lines.splice(oldestIndex, 1);
    frameMgr.putTask(queueName, () => this.drawNextLine(lines), Config.CHAT_TASK_NUM);
  }

  /** Draws the line that waits longest, unless the player has changed to another channel meanwhile. */
  private drawNextLine(lines: ChatData[]) {
    const line = this.isValid ? lines.shift() : undefined;
    if (line && isInChannel(this.SelectChatIdx, line)) this.initChat(line);
  }

  /** Adds a line to the view. Pinned lines, which have a `time`, have an area of their own. */
  private initChat(line: ChatData) {
    const { topScrollView } = this;
    if (line.time && topScrollView) {
      topScrollView.node.active = true;
      const node = this.addLine(topScrollView.content, line, { isPinned: true });
      // If not all pinned lines fit, the latest ones are shown. One that is too tall is shown from its beginning.
      topScrollView.scrollToBottom();
      topScrollView.scrollToOffset({ y: -node.y });
      // When the public channel is redrawn, it leaves out later lines with the same text.
      addTopInfoToList(line.args);
      this.onPinned(line.time);
      return;
    }
    const { content } = this.chatScrollView;
    const excessCount = Math.max(0, content.children.length - this.maxLines);
    for (const node of content.children.slice(0, excessCount)) node.destroy();
    this.addLine(content, line);
    this.scrollToLatest();
  }

  private addLine(parent: Node, line: ChatData, { isPinned = false } = {}) {
    const node = parent.addChild(chatItem.instantiate());
    node.ensureComponent(ChatItem).initData(line, this.lineStyle, isPinned);
    return node;
  }

  /** Whether a stored line appears again when the view is redrawn. In public, repeats of pinned lines are left out. */
  protected isRestored(line: ChatData) {
    return this.SelectChatIdx !== CHAT_TYPE.PUBLIC || !line.isTopInfo;
  }

  /** Redraws the channel from the stored lines. */
  protected initChatData() {
    // Ordinary lines needn't wait any longer: they are among the stored lines that are drawn below.
    for (const lines of [this.hide_msg_data, ...this.queuedLines.values()]) {
      const pinnedLines = lines.filter(this.isPinned);
      lines.splice(0, lines.length, ...pinnedLines);
    }
    const { content } = this.chatScrollView;
    for (const node of [...content.children]) node.destroy();
    const lines = Config.all_chat_data.filter((line) => isInChannel(this.SelectChatIdx, line) && this.isRestored(line));
    for (const line of lines.slice(-this.maxLines)) this.addLine(content, line);
    this.scrollToLatest();
  }

  /** Shows the latest line, unless the player's finger is on the lines: he may be scrolling back to older ones. */
  private scrollToLatest() {
    this.scheduleOnce(() => {
      const { chatScrollView } = this;
      if (input.touchesOn(chatScrollView.node).length === 0) chatScrollView.scrollToBottom();
    }, SCROLL_DELAY_SECONDS);
  }
}
