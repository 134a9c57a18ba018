import { Config } from '../../defs/config';
import { rgbCode } from '../../defs/palette';
import type { Node, Point } from '../../engine/tree/node';
import { npcWindowNode } from '../../ui/npc-window';
import { WHITE } from '../markup/colours';
import { type BubbleLine, closeBubbles, createBubble, openBubble } from './bubble';
import { sendHintCommand } from './commands';

const PADDING = 7;
const TIP_PADDING = 10;
/** Distance of a tip from the word that it explains, to the right and downwards. */
const TIP_OFFSET = 20;

const beforeColon = (text: string) => text.split(':')[0] ?? '';
/** Of "a|b" only b counts. */
const afterBar = (text: string) => text.split('|')[1] ?? text;

/** Parses a line of a hint: "colour#text", "a|b" (only b is shown) or plain text. What follows a ":" isn't shown. */
function parseLine(line: string): BubbleLine {
  const mark = line.indexOf('#');
  if (mark < 0) return { text: beforeColon(afterBar(line)), color: WHITE };
  const colour = afterBar(line.slice(0, mark));
  return { text: beforeColon(line.slice(mark + 1)), color: rgbCode.Get2RGB(colour) };
}

/** Splits a hint into its lines and its command. */
export function parseHint(hint: string): { lines: BubbleLine[]; command: string | undefined } {
  const [lines = '', command] = hint.split('/@');
  const visibleLines = lines.split('^').filter((line) => line !== '');
  return { lines: visibleLines.map(parseLine), command };
}

/** Shows a hint where the player touched the word. Only a second touch sends the command, when he has read the hint. */
export function onHitTextClick(word: Node, hint: string, wasTapped: boolean, touch: Point) {
  const window = npcWindowNode();
  if (!hint || !window) return;
  closeBubbles();
  const { lines, command } = parseHint(hint);
  const node = createBubble('floatInfoNode', lines, Config.g_npcTxtSize || 17, PADDING);
  const { x, y } = window.toLocal(touch);
  node.setPosition(x, y);
  openBubble(node, word, window);
  if (wasTapped && command !== undefined) sendHintCommand(command);
}

/** Shows a tip beside the word that it explains. */
export function showTip(word: Node, text: string) {
  const tip = createBubble('buff_k', [{ text, color: WHITE }], Config.g_npcTxtSize, TIP_PADDING);
  tip.setPosition(word.x + TIP_OFFSET, word.y - TIP_OFFSET);
  openBubble(tip, word, word.parent);
}
