import { rgbCode } from '../../defs/palette';
import type { ChatData } from '../../defs/records/chat';
import type { Drawing } from '../../engine/pictures/drawing';
import type { RichText } from '../../engine/text/rich-text';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { needFaces } from '../../res/faces';
import { CanvasText } from '../../ui/canvas-text/canvas-text';
import { thumbnail } from './photos';
import { readLine } from './pieces';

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
  /** Nobody fills the chat of others with one line: what needs more rows is cut off. */
  readonly mostRows: number;
}

/** One line of the chat. */
export class ChatItem extends Component {
  declare readonly richText: RichText;
  declare readonly richCom: Node;
  declare readonly chatLabelBG: Drawing;

  private canvasLook = {};
  private mostRows = 1;

  /** A pinned line stays in one row, and goes after its time. */
  initData(line: ChatData, { width, size, mostRows }: LineLook, isPinned = false) {
    const lineHeight = Math.round(size * 1.35);
    this.richText.setup({ size, lineHeight, mostLines: mostRows, ...(!isPinned && { maxWidth: width }) });
    this.richCom.width = width;
    this.canvasLook = { fontName: '', fontSize: size, rowDis: lineHeight - size };
    this.mostRows = mostRows;
    this.draw(line);
    if (line.strArray.some((piece) => piece.includes('<img'))) needFaces(() => this.isValid && this.draw(line));
    if (!isPinned) return;
    this.after(1000 * (line.time ?? 0), () => this.node.destroy());
    if (this.node.width > width) this.roll(this.node.width - width + BEYOND);
  }

  private draw(line: ChatData) {
    const { richText, richCom, chatLabelBG, node } = this;
    const { runs, canvas = '' } = readLine(line, (address) =>
      thumbnail(address, () => this.isValid && this.draw(line)),
    );
    richText.runs = runs;
    richText.node.active = runs.length > 0;
    richCom.active = canvas !== '';
    if (canvas) {
      const words = richCom.need(CanvasText);
      words.hugs = true;
      words.mostRows = this.mostRows;
      words.setup({ ...this.canvasLook, string: canvas });
      richText.node.y = -richCom.height;
    }
    const width = Math.max(canvas ? richCom.width : 0, richText.node.width);
    const height = (canvas ? richCom.height : 0) + (runs.length ? richText.node.height : 0);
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
      { name: 'richCom', anchor: [0, 1], size: [0, 20], bind: 'richCom' },
      { name: 'richText', anchor: [0, 1], richText: {}, bind: 'richText' },
    ],
  },
  ChatItem,
);
