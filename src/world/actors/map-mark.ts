import { OBJECT_Type } from '../../defs/enums';
import { Cutout } from '../../engine/cutout';
import { Node } from '../../engine/node';
import { loadPicture } from '../../res/pictures';
import { mapLayer } from '../map/map-layers';

const OWN = 'gameres/ui/xunlu_point.png';
const IMAGES = new Map<number, string>([
  [OBJECT_Type.MONSTER, 'gameres/ui/minimap_red.png'],
  [OBJECT_Type.NPC, 'gameres/ui/minimap_green.png'],
  [OBJECT_Type.PLAYER, 'gameres/ui/minimap_yellow.png'],
]);

/** The dot that stands for an actor on the minimaps. */
export class MapMark {
  private readonly dot = Node.leaf('obj_minimap_mark', Cutout);
  private image = '';

  enter(actor: Node, type: number, isOwn: boolean) {
    this.dot.node.follow(actor);
    mapLayer('roleMarkLayer')?.addChild(this.dot.node);
    const image = isOwn ? OWN : (IMAGES.get(type) ?? '');
    if (image === this.image) return;
    this.image = image;
    loadPicture(image, (frame) => {
      if (frame && this.dot.isValid && this.image === image) this.dot.show(frame);
    });
  }

  leave() {
    this.dot.node.removeFromParent();
  }

  destroy() {
    this.dot.node.destroy();
  }
}
