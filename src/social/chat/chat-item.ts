import { rgbCode } from '../../defs/palette';
import type { ChatData } from '../../defs/records/chat';
import type { Drawing } from '../../engine/pictures/drawing';
import type { RichText } from '../../engine/text/rich-text';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { loadFaces } from '../../res/faces';
import { CanvasText } from '../../ui/canvas-text/canvas-text';
import { thumbnail } from './photos';
import { readLine } from './pieces';

/** A pinned line that is too wide scrolls by `STEP` every `STEP_SECONDS`, until `BEYOND` past its end. */
const STEP = 2;
const STEP_SECONDS = 0.1;
const BEYOND = 10;
/** Opacity of a line's background: `SHADE` for a black one, `PAPER` for all other colours. */
const BLACK = 0;
const SHADE = 110;
const PAPER = 225;

export interface LineLook {
  /** Longer lines are wrapped at this width. */
  readonly width: number;
  readonly size: number;
  /** Text beyond these rows is cut off, so that no player can fill the chat with a single line. */
  readonly mostRows: number;
}

/** One line of the chat. */
export class ChatItem extends Component {
  declare readonly richText: RichText;
  declare readonly richCom: Node;
  declare readonly chatLabelBG: Drawing;

  private canvasLook = {};
  private mostRows = 1;

  /** A pinned line isn't wrapped, and is removed after `line.time` seconds. */
  initData(line: ChatData, { width, size, mostRows }: LineLook, isPinned = false) {
    const lineHeight = Math.round(size * 1.35);
    this.richText.setup({ size, lineHeight, mostLines: mostRows, ...(!isPinned && { maxWidth: width }) });
    this.richCom.width = width;
    this.canvasLook = { fontName: '', fontSize: size, rowDis: lineHeight - size };
    this.mostRows = mostRows;
    this.draw(line);
    if (line.strArray.some((piece) => piece.includes('<img'))) loadFaces(() => this.redraw(line));
    if (!isPinned) return;
    this.after(1000 * (line.time ?? 0), () => this.node.destroy());
    if (this.node.width > width) this.roll(this.node.width - width + BEYOND);
  }

  private redraw(line: ChatData) {
    if (this.isValid) this.draw(line);
  }

  private draw(line: ChatData) {
    const { richText, richCom, chatLabelBG, node } = this;
    const { runs, canvas = '' } = readLine(line, (address) => thumbnail(address, () => this.redraw(line)));
    richText.runs = runs;
    richText.node.active = runs.length > 0;
    richCom.active = canvas !== '';
    if (canvas) {
      const words = richCom.need(CanvasText);
      words.growsWithText = true;
      words.mostRows = this.mostRows;
      words.setup({ ...this.canvasLook, string: canvas });
      richText.node.y = -richCom.height;
    }
    const canvasWidth = canvas ? richCom.width : 0;
    const canvasHeight = canvas ? richCom.height : 0;
    const runsHeight = runs.length ? richText.node.height : 0;
    const width = Math.max(canvasWidth, richText.node.width);
    const height = canvasHeight + runsHeight;
    node.setSize(width, height);
    chatLabelBG.clear();
    chatLabelBG.node.opacity = line.bg === BLACK ? SHADE : PAPER;
    chatLabelBG.rect(0, -height, width, height, rgbCode.Get2RGB(line.bg));
  }

  private roll(distance: number) {
    const { node } = this;
    const start = node.x;
    this.schedule(() => {
      node.x = node.x > start - distance ? node.x - STEP : start;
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
