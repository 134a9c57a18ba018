import { OBJECT_Type } from '../../defs/enums';
import { Cutout } from '../../engine/pictures/cutout';
import { Node } from '../../engine/tree/node';
import { loadPicture } from '../../res/loading/pictures';
import { mapLayer } from '../map/map-layers';

const OWN = 'gameres/ui/xunlu_point.png';
const IMAGES = new Map<number, string>([
  [OBJECT_Type.MONSTER, 'gameres/ui/minimap_red.png'],
  [OBJECT_Type.NPC, 'gameres/ui/minimap_green.png'],
  [OBJECT_Type.PLAYER, 'gameres/ui/minimap_yellow.png'],
]);

let scale = 1;

/** Scales all dots, so that they look equally large on every minimap. */
export function scaleMarks(to: number) {
  if (to === scale) return;
  scale = to;
  for (const dot of mapLayer('roleMarkLayer')?.children ?? []) dot.scale = to;
}

/** The dot that stands for an actor on the minimaps. */
export class MapMark {
  private readonly dot = Node.leaf('obj_minimap_mark', Cutout);
  private image = '';

  enter(type: number, isOwn: boolean) {
    mapLayer('roleMarkLayer')?.addChild(this.dot.node);
    this.dot.node.scale = scale;
    const image = isOwn ? OWN : (IMAGES.get(type) ?? '');
    if (image === this.image) return;
    this.image = image;
    loadPicture(image, (frame) => {
      if (frame && this.dot.isValid && this.image === image) this.dot.show(frame);
    });
  }

  /** The dots of other actors jump from cell to cell: a cell is only a few pixels wide on the minimap. */
  place({ x, y }: Node) {
    this.dot.node.setPosition(x, y);
  }

  leave() {
    this.dot.node.removeFromParent();
  }

  destroy() {
    this.dot.node.destroy();
  }
}
