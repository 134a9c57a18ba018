import { Sprite } from '../../engine/pictures/sprite';
import { EdgeConstraints } from '../../engine/tree/edge-constraints';
import type { Node } from '../../engine/tree/node';
import { Animationmodule } from '../../res/animation/animation-module';
import { type PicturePath, resourcesMgr } from '../../res/loading/resources-mgr';

const DOOR_FOLDER = 'Animation/door/';
const FIRST_FRAME = 22;
const LAST_FRAME = 31;

/** Plays the opening door before role select. Both functions are called once, even if no picture loads. */
export function playDoorAnimation(
  door: Node,
  { onVisible, onOpened }: { onVisible: () => void; onOpened: () => void },
) {
  const pictures = Array.from(
    { length: LAST_FRAME - FIRST_FRAME + 1 },
    (_value, index): PicturePath => `${DOOR_FOLDER}0000${FIRST_FRAME + index}.png`,
  );
  // The animation waits in a queue that may be emptied; with its pictures at hand it starts at once.
  resourcesMgr.handleLoad(pictures, (isLoaded) => {
    if (!door.isValid) return;
    const animation = isLoaded
      ? Animationmodule.playframe({
          root: door,
          path: DOOR_FOLDER,
          start: FIRST_FRAME,
          end: LAST_FRAME,
          time: 100,
          loop: false,
          target: door,
          firstPlay: onVisible,
          callback: onOpened,
        })
      : null;
    if (!animation) {
      onVisible();
      onOpened();
      return;
    }
    animation.node.ensureComponent(Sprite).hasFixedSize = true;
    animation.node.ensureComponent(EdgeConstraints).setup({ left: 0, right: 0, top: 0, bottom: 0 });
  });
}
