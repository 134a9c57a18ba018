import { rgbCode } from '../../defs/palette';
import type { ChatData } from '../../defs/records/chat';
import { Component } from '../../engine/component';
import type { Drawing } from '../../engine/drawing';
import { prefab } from '../../engine/prefab';
import type { RichText } from '../../engine/rich-text';
import { thumbnail } from './photos';
import { runsOf } from './pieces';

/** Marquee of a line that is wider than its place: so far each time, so often, and so much beyond its end. */
const STEP = 2;
const STEP_SECONDS = 0.1;
const BEYOND = 10;
/** How well the ground of a line covers what lies below: a black one only dims it. */
const BLACK = 0;
const SHADE = 110;
const PAPER = 225;

export interface LineLook {
  /** Lines break here. */
  readonly width: number;
  readonly size: number;
}

/** One line of the chat. */
export class ChatItem extends Component {
  declare readonly richText: RichText;
  declare readonly chatLabelBG: Drawing;

  /** A pinned line stays in one row, and goes after its time. */
  initData(line: ChatData, { width, size }: LineLook, isPinned = false) {
    this.richText.setup({ size, lineHeight: Math.round(size * 1.35), ...(!isPinned && { maxWidth: width }) });
    this.draw(line);
    if (!isPinned) return;
    this.after(1000 * (line.time ?? 0), () => this.node.destroy());
    if (this.node.width > width) this.roll(this.node.width - width + BEYOND);
  }

  private draw(line: ChatData) {
    const { richText, chatLabelBG, node } = this;
    richText.runs = runsOf(line, (address) => thumbnail(address, () => this.isValid && this.draw(line)));
    const { width, height } = richText.node;
    node.setSize(width, height);
    chatLabelBG.clear();
    chatLabelBG.node.opacity = line.bg === BLACK ? SHADE : PAPER;
    chatLabelBG.rect(0, -height, width, height, rgbCode.Get2RGB(line.bg));
  }

  private roll(way: number) {
    const { node } = this;
    const start = node.x;
    this.schedule(() => {
      node.x = node.x > start - way ? node.x - STEP : start;
    }, STEP_SECONDS);
  }
}

export const chatItem = prefab(
  'prefab/chat/ChatItem',
  {
    name: 'ChatItem',
    anchor: [0, 1],
    children: [
      { name: 'chatLabelBG', anchor: [0, 1], drawing: {}, bind: 'chatLabelBG' },
      { name: 'richText', anchor: [0, 1], richText: {}, bind: 'richText' },
    ],
  },
  ChatItem,
);
