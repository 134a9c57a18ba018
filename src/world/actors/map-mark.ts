import { OBJECT_Type } from '../../defs/enums';
import { Node } from '../../engine/node';
import { Sprite } from '../../engine/sprite';
import { mapLayer } from '../map/map-layers';

const OWN = 'gameres/ui/xunlu_point.png';
const IMAGES = new Map<number, string>([
  [OBJECT_Type.MONSTER, 'gameres/ui/minimap_red.png'],
  [OBJECT_Type.NPC, 'gameres/ui/minimap_green.png'],
  [OBJECT_Type.PLAYER, 'gameres/ui/minimap_yellow.png'],
]);

/** The dot that stands for an actor on the minimaps. */
export class MapMark {
  private readonly node = new Node('obj_minimap_mark');
  private readonly sprite = this.node.add(Sprite);

  enter(type: number, isOwn: boolean) {
    mapLayer('roleMarkLayer')?.addChild(this.node);
    this.sprite.image = isOwn ? OWN : (IMAGES.get(type) ?? '');
  }

  place(x: number, y: number) {
    this.node.setPosition(x, y);
  }

  leave() {
    this.node.removeFromParent();
  }

  destroy() {
    this.node.destroy();
  }
}
