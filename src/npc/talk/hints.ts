import { Config } from '../../defs/config';
import { rgbCode } from '../../defs/palette';
import type { Node, Point } from '../../engine/tree/node';
import { npcWindow } from '../../ui/npc-window';
import { WHITE } from '../markup/colours';
import { type BubbleLine, bubble, closeBubbles, openBubble } from './bubble';
import { sendHintCommand } from './commands';

const PADDING = 7;
const TIP_PADDING = 10;
/** From the word that a tip explains, to the right and down. */
const TIP = 20;

/** "colour#text", "a|b" for b, or a plain text; what follows a ":" is not for the player. */
function readLine(line: string): BubbleLine {
  const mark = line.indexOf('#');
  const colour = mark < 0 ? null : line.slice(0, mark);
  const text = mark < 0 ? (line.split('|')[1] ?? line) : line.slice(mark + 1);
  const [shown = ''] = text.split(':');
  return { text: shown, color: colour === null ? WHITE : rgbCode.Get2RGB(colour.split('|')[1] ?? colour) };
}

/** A hint's lines, and the command behind them. */
export function readHint(hint: string): { lines: BubbleLine[]; command: string | undefined } {
  const [lines = '', command] = hint.split('/@');
  const shown = lines.split('^').filter((line) => line !== '');
  return { lines: shown.map(readLine), command };
}

/** Shows a hint where it was touched. Only who has read it can mean its command. */
export function onHitTextClick(word: Node, hint: string, isKnown: boolean, touch: Point) {
  const window = npcWindow();
  if (!hint || !window) return;
  closeBubbles();
  const { lines, command } = readHint(hint);
  const node = bubble('floatInfoNode', lines, Config.g_npcTxtSize || 17, PADDING);
  const { x, y } = window.toLocal(touch);
  node.setPosition(x, y);
  openBubble(node, word, window);
  if (isKnown && command !== undefined) sendHintCommand(command);
}

/** Explains a word, beside it. */
export function showTip(word: Node, text: string) {
  const tip = bubble('buff_k', [{ text, color: WHITE }], Config.g_npcTxtSize, TIP_PADDING);
  tip.setPosition(word.x + TIP, word.y - TIP);
  openBubble(tip, word, word.parent);
}
