import { rgbCode } from '../../defs/palette';
import { Component } from '../../engine/tree/component';
import { layout } from '../../engine/tree/layout';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { CanvasText } from '../../ui/canvas-text/canvas-text';

const SHOWN_SECONDS = 3;
/** Number in the palette. */
const NAME_COLOUR = 251;
const MAX_TEXT_WIDTH = 200;
const MAX_ROWS = 6;
const MIN_WIDTH = 80;
const MIN_HEIGHT = 44;
const PADDING = 12;
/** Height of the bubble's tip. */
const TIP_HEIGHT = 13;

/** Converts "name:text" into chat markup. Only the first colon separates. */
export function formatBubbleText(text: string) {
  const [name = ''] = text.split(':', 1);
  const speech = text.slice(name.length + 1);
  const colour = rgbCode.Get2RGB(NAME_COLOUR).slice(1);
  return `\\c${colour}\\c${name}：\\0${speech.includes('IMG') ? '[图片]' : speech}`;
}

/** Chat bubble, shown for three seconds. */
export class ChatBox extends Component {
  declare readonly richText: Node;

  /** Shows a chat line, and destroys the bubble after a while. */
  showMsg(text: string) {
    const node = this.richText;
    const canvasText = node.ensureComponent(CanvasText);
    canvasText.autoHeight = true;
    canvasText.maxRows = MAX_ROWS;
    canvasText.setup({ string: formatBubbleText(text), fontName: '', fontSize: 13, rowDis: 7 });
    this.node.setSize(
      Math.max(MIN_WIDTH, canvasText.contentWidth + 2 * PADDING),
      Math.max(MIN_HEIGHT, node.height + PADDING + TIP_HEIGHT),
    );
    node.setPosition(this.node.left + PADDING, TIP_HEIGHT + (this.node.height - TIP_HEIGHT) / 2);
    this.scheduleOnce(() => this.node.destroy(), SHOWN_SECONDS);
  }
}

export const chatBox = prefab(
  'prefab/obj_chatBox',
  layout({
    name: 'obj_chatBox',
    size: [MIN_WIDTH, MIN_HEIGHT],
    // The tip points at the speaker.
    anchor: [0.2, 0],
    image: {
      image: 'gameres/png/chat_spr.png',
      mode: 'sliced',
      fixedSize: true,
      insets: { top: 20, bottom: 24, left: 48, right: 29 },
    },
    children: [
      {
        name: 'richText',
        anchor: [0, 0.5],
        size: [MAX_TEXT_WIDTH, 20],
        bind: 'richText',
      },
    ],
  }),
  ChatBox,
);
