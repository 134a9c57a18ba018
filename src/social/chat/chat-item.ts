import { Config } from '../../defs/config';
import { rgbCode } from '../../defs/palette';
import type { ChatData } from '../../defs/records/chat';
import type { Drawing } from '../../engine/pictures/drawing';
import type { RichText } from '../../engine/text/rich-text';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { loadEmojis } from '../../res/emojis';
import { CanvasText } from '../../ui/canvas-text/canvas-text';
import { createThumbnail } from './photos';
import { readLine } from './pieces';

/** A pinned line that is too wide scrolls sideways in these steps, until `SCROLL_MARGIN` past its end. */
const SCROLL_STEP = 2;
const SCROLL_INTERVAL_SECONDS = 0.1;
const SCROLL_MARGIN = 10;
const BLACK_COLOUR = 0;
/** Opacity of a line's background: `DARK_OPACITY` for a black one, `LIGHT_OPACITY` for all other colours. */
const DARK_OPACITY = 110;
const LIGHT_OPACITY = 225;

export interface LineStyle {
  /** Longer lines are wrapped at this width. */
  readonly width: number;
  readonly size: number;
  /** Text beyond these rows is cut off, so that no player can fill the chat with a single line. */
  readonly maxRows: number;
}

/** One line of the chat. */
export class ChatItem extends Component {
  declare readonly richText: RichText;
  declare readonly richCom: Node;
  declare readonly chatLabelBG: Drawing;

  private canvasOptions = {};
  private maxRows = 1;
  private isPinned = false;

  /** Shows a line. A pinned line is removed after `line.time` seconds. */
  initData(line: ChatData, style: LineStyle, isPinned = false) {
    const { width, size } = style;
    const lineHeight = Math.round(size * 1.35);
    this.richText.setup({ size, lineHeight, maxLines: style.maxRows });
    this.richCom.width = width;
    this.canvasOptions = { fontName: '', fontSize: size, rowDis: lineHeight - size };
    this.maxRows = style.maxRows;
    this.isPinned = isPinned;
    this.drawLine(line);
    if (line.strArray.some((piece) => piece.includes('<img'))) loadEmojis(() => this.redrawLine(line));
    if (!isPinned) return;
    this.after(1000 * (line.time ?? 0), () => this.node.destroy());
    if (this.node.width > width) this.scrollSideways(this.node.width - width + SCROLL_MARGIN);
  }

  private redrawLine(line: ChatData) {
    if (this.isValid) this.drawLine(line);
  }

  /** Draws the text and pictures of a chat line, and a background behind them. */
  private drawLine(line: ChatData) {
    const { richText, richCom, chatLabelBG, node } = this;
    const { runs, canvas = '' } = readLine(line, (address) => createThumbnail(address, () => this.redrawLine(line)));
    // A pinned line with links or pictures isn't wrapped. On the desktop, no pinned line is.
    const isOneRow =
      this.isPinned && (Config.g_isOnWindows || runs.some(({ tap, image }) => tap || image !== undefined));
    richText.setup({ runs, maxWidth: isOneRow ? 0 : richCom.width });
    richText.node.active = runs.length > 0;
    // `canvas` is a text for which the server chose several colours. All other content is in `runs`.
    richCom.active = canvas !== '';
    if (canvas) {
      const canvasText = richCom.ensureComponent(CanvasText);
      canvasText.autoHeight = true;
      canvasText.maxRows = this.maxRows;
      canvasText.setup({ ...this.canvasOptions, string: canvas });
      richText.node.y = -richCom.height;
    }
    const canvasWidth = canvas ? richCom.width : 0;
    const canvasHeight = canvas ? richCom.height : 0;
    const runsHeight = runs.length ? richText.node.height : 0;
    const width = Math.max(canvasWidth, richText.node.width);
    const height = canvasHeight + runsHeight;
    node.setSize(width, height);
    chatLabelBG.clear();
    chatLabelBG.node.opacity = line.bg === BLACK_COLOUR ? DARK_OPACITY : LIGHT_OPACITY;
    chatLabelBG.rect(0, -height, width, height, rgbCode.Get2RGB(line.bg));
  }

  /** Scrolls a line that is too wide to its end, again and again from the beginning. */
  private scrollSideways(distance: number) {
    const { node } = this;
    const start = node.x;
    this.schedule(() => {
      node.x = node.x > start - distance ? node.x - SCROLL_STEP : start;
    }, SCROLL_INTERVAL_SECONDS);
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
