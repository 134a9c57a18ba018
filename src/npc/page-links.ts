import { Config } from '../defs/config';
import type { Run } from '../engine/rich-text';

const LINK = /<([^<>/]+)\/(@[^@<>/][^<>/]*)(?:\/([^<>/]*))?>/g;
const LINK_COLOUR = '#e1f408';

/** The runs of a page: its "<word/@command>" links can be tapped, the rest is text as it stands. */
export function readPage(page: string, choose: (command: string) => void): Run[] {
  const text = page.replaceAll('\\', '\n');
  const runs: Run[] = [];
  let end = 0;
  for (const link of text.matchAll(LINK)) {
    const [whole, word, command = '', kinds] = link;
    runs.push(
      { text: text.slice(end, link.index) },
      { text: word, color: LINK_COLOUR, underline: true, tap: () => choose(command) },
    );
    end = link.index + whole.length;
    // What the player may pick for the NPC afterwards.
    if (kinds && /sell|repair/.test(command)) Config.SELL_ITEM_TYPE = kinds.split(',');
  }
  return [...runs, { text: text.slice(end) }];
}
