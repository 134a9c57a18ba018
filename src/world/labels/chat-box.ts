import { rgbCode } from '../../defs/palette';
import { Component } from '../../engine/tree/component';
import { layout } from '../../engine/tree/layout';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { CanvasText } from '../../ui/canvas-text/canvas-text';

const SECONDS = 3;
const NAME_COLOUR = 251;
const WIDEST = 200;
const MOST_ROWS = 6;
const BORDER = 12;
/** Height of the bubble's tip. */
const TIP = 13;

/** Converts "name:text" into chat markup. Only the first colon separates. */
export function bubbleText(text: string) {
  const [name = ''] = text.split(':', 1);
  const speech = text.slice(name.length + 1);
  const colour = rgbCode.Get2RGB(NAME_COLOUR).slice(1);
  return `\\c${colour}\\c${name}：\\0${speech.includes('IMG') ? '[图片]' : speech}`;
}

/** Chat bubble, shown for three seconds. */
export class ChatBox extends Component {
  declare readonly richText: Node;

  showMsg(text: string) {
    const node = this.richText;
    const words = node.need(CanvasText);
    words.growsWithText = true;
    words.mostRows = MOST_ROWS;
    words.setup({ string: bubbleText(text), fontName: '', fontSize: 13, rowDis: 7 });
    this.node.setSize(Math.max(80, words.usedWidth + 2 * BORDER), Math.max(44, node.height + BORDER + TIP));
    node.setPosition(this.node.left + BORDER, TIP + (this.node.height - TIP) / 2);
    this.scheduleOnce(() => this.node.destroy(), SECONDS);
  }
}

export const chatBox = prefab(
  'prefab/obj_chatBox',
  layout({
    name: 'obj_chatBox',
    size: [80, 44],
    // The tip points at the speaker.
    anchor: [0.2, 0],
    image: {
      image: 'gameres/png/chat_spr.png',
      mode: 'sliced',
      fixed: true,
      insets: { top: 20, bottom: 24, left: 48, right: 29 },
    },
    children: [
      {
        name: 'richText',
        anchor: [0, 0.5],
        size: [WIDEST, 20],
        bind: 'richText',
      },
    ],
  }),
  ChatBox,
);
