import type { SpriteFrame } from '../../engine/pictures/frame';
import { Sprite } from '../../engine/pictures/sprite';
import type { Node } from '../../engine/tree/node';
import { resourcesMgr, type SheetPath } from '../../res/loading/resources-mgr';
import type { ObjectRole } from '../../world/actors/object-role';

/** The actor that each icon should show now. A picture of an earlier actor that is loaded late is ignored. */
const latestActors = new WeakMap<Node, ObjectRole | null>();

/** Shows an actor in a square icon: a monster or an NPC by its own figure, any other actor by `picture`. */
export function showActorIcon(icon: Node, size: number, actor: ObjectRole | null, picture: string) {
  const likeness = actor?.portrait;
  const sprite = icon.ensureComponent(Sprite);
  sprite.hasFixedSize = true;
  const show = (figure: SpriteFrame | null) => {
    const { width, height } = figure ?? { width: size, height: size };
    const scale = size / Math.max(width, height);
    icon.setSize(width * scale, height * scale);
    if (figure) sprite.frame = figure;
    else sprite.image = picture;
  };
  if (latestActors.get(icon) !== actor) sprite.frame = null;
  latestActors.set(icon, actor);
  if (!likeness) return show(null);
  resourcesMgr.handleLoad(likeness.plist as SheetPath, (sheet) => {
    if (icon.isValid && latestActors.get(icon) === actor) show(sheet ? sheet.getSpriteFrame(likeness.img) : null);
  });
}
