import { Sprite } from '../../engine/pictures/sprite';
import { Edge } from '../../engine/tree/edge';
import type { Node } from '../../engine/tree/node';
import { Animationmodule } from '../../res/animation/animation-module';
import { type PicturePath, resourcesMgr } from '../../res/loading/resources-mgr';

const FOLDER = 'Animation/door/';
const FIRST = 22;
const LAST = 31;

/** Plays the opening door before role select. Both functions are called once, even if no picture loads. */
export function openTheDoor(door: Node, { seen, opened }: { seen: () => void; opened: () => void }) {
  const pictures = Array.from(
    { length: LAST - FIRST + 1 },
    (_, index): PicturePath => `${FOLDER}0000${FIRST + index}.png`,
  );
  // The animation waits in a queue that may be emptied; with its pictures at hand it starts at once.
  resourcesMgr.handleLoad(pictures, (loaded) => {
    if (!door.isValid) return;
    const ani = loaded
      ? Animationmodule.playframe({
          root: door,
          path: FOLDER,
          start: FIRST,
          end: LAST,
          time: 100,
          loop: false,
          target: door,
          firstPlay: seen,
          callback: opened,
        })
      : null;
    if (!ani) {
      seen();
      opened();
      return;
    }
    ani.node.need(Sprite).fixed = true;
    ani.node.need(Edge).setup({ left: 0, right: 0, top: 0, bottom: 0 });
  });
}
