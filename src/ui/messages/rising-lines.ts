import { Config } from '../../defs/config';
import type { RisingLine } from '../../defs/records/chat';
import { tween } from '../../engine/time/tween';
import type { Node } from '../../engine/tree/node';
import { worldView } from '../../res/world-view';
import { messageLine } from './message-line';

function place({ text, fcolor, bcolor, size }: RisingLine, offset: number): Node | null {
  const root = Config.CurScene?.node;
  if (!root?.isValid || !worldView.ownActor()) return null;
  const line = messageLine(text, fcolor, bcolor, size);
  line.name = 'superTxt';
  line.setAnchor(0.5, 0.5);
  line.setPosition(0, root.height / 2 - offset);
  return root.addChild(line);
}

function rise(line: Node, followers: readonly RisingLine[], offset: number) {
  const { y, height } = line;
  const [next, ...later] = followers;
  let isNextPlaced = false;
  tween(line)
    .to(0.5, { y: y + height / 2 })
    .delay(0.5)
    .to(
      1.5,
      { y: y + 2 * height, opacity: 0 },
      {
        onProgress: (ratio) => {
          if (ratio < 0.75 || !next || isNextPlaced) return;
          const nextLine = place(next, offset);
          isNextPlaced = true;
          if (nextLine) rise(nextLine, later, offset);
        },
      },
    )
    .call(() => line.destroy())
    .start();
}

/** Lines that appear near the top, rise and fade, one after another. The first one stands still for a while. */
export function superMsg([first, ...followers]: readonly RisingLine[], offset: number) {
  const line = first && place(first, offset);
  if (!line) return;
  tween(line)
    .delay(2)
    .call(() => {
      if (worldView.ownActor()) rise(line, followers, offset);
      else line.destroy();
    })
    .start();
}
