import { Config } from '../../defs/config';
import type { RisingLine } from '../../defs/records/chat';
import { clampFontSize } from '../../engine/text/text-format';
import { tween } from '../../engine/time/tween';
import type { Node } from '../../engine/tree/node';
import { worldView } from '../../res/world-view';
import { createMessageLine } from './message-line';

/** Adds a line near the top of the screen; `null` while no character is in the world. */
function addLine({ text, fcolor, bcolor, size }: RisingLine, distanceFromTop: number): Node | null {
  const sceneNode = Config.CurScene?.node;
  if (!sceneNode?.isValid || !worldView.ownActor()) return null;
  const line = createMessageLine(text, fcolor, bcolor, size);
  line.name = 'superTxt';
  line.setAnchor(0.5, 0.5);
  line.setPosition(0, sceneNode.height / 2 - distanceFromTop);
  return sceneNode.addChild(line);
}

/** Moves a line up and fades it out. Shortly before it is gone, the next one appears in its place. */
function riseAndFade(line: Node, { size }: RisingLine, remainingLines: readonly RisingLine[], distanceFromTop: number) {
  const { y } = line;
  const height = clampFontSize(size);
  const [nextText, ...laterLines] = remainingLines;
  let hasAddedNext = false;
  tween(line)
    .to(0.5, { y: y + height / 2 })
    .delay(0.5)
    .to(
      1.5,
      { y: y + 2 * height, opacity: 0 },
      {
        onProgress: (ratio) => {
          if (ratio < 0.75 || !nextText || hasAddedNext) return;
          const nextLine = addLine(nextText, distanceFromTop);
          hasAddedNext = true;
          if (nextLine) riseAndFade(nextLine, nextText, laterLines, distanceFromTop);
        },
      },
    )
    .call(() => line.destroy())
    .start();
}

/** Lines that appear near the top, rise and fade, one after another. The first one stands still for a while. */
export function superMsg([firstLine, ...remainingLines]: readonly RisingLine[], distanceFromTop: number) {
  const line = firstLine && addLine(firstLine, distanceFromTop);
  if (!line) return;
  tween(line)
    .delay(2)
    .call(() => {
      // The player may have left the world meanwhile.
      if (worldView.ownActor()) riseAndFade(line, firstLine, remainingLines, distanceFromTop);
      else line.destroy();
    })
    .start();
}
