import { OBJECT_Type } from '../../defs/enums';
import { OffsetSprite } from '../../engine/pictures/offset-sprite';
import { Node } from '../../engine/tree/node';
import { loadPicture } from '../../res/loading/pictures';
import { mapLayer } from '../map/map-layers';

const OWN_IMAGE = 'gameres/ui/xunlu_point.png';
const IMAGE_BY_TYPE = new Map<number, string>([
  [OBJECT_Type.MONSTER, 'gameres/ui/minimap_red.png'],
  [OBJECT_Type.NPC, 'gameres/ui/minimap_green.png'],
  [OBJECT_Type.PLAYER, 'gameres/ui/minimap_yellow.png'],
]);

let dotScale = 1;

/** Scales all dots, so that they look equally large on every minimap. */
export function scaleMinimapDots(scale: number) {
  if (scale === dotScale) return;
  dotScale = scale;
  for (const dot of mapLayer('roleMarkLayer')?.children ?? []) dot.scale = scale;
}

/** The dot that stands for an actor on the minimaps. */
export class MinimapDot {
  private readonly dot = Node.createLeaf('obj_minimap_mark', OffsetSprite);
  private image = '';

  /** Shows the dot, in the colour of the actor's type. */
  addToMap(type: number, isOwn: boolean) {
    mapLayer('roleMarkLayer')?.addChild(this.dot.node);
    this.dot.node.scale = dotScale;
    const image = isOwn ? OWN_IMAGE : (IMAGE_BY_TYPE.get(type) ?? '');
    if (image === this.image) return;
    this.image = image;
    loadPicture(image, (frame) => {
      if (frame && this.dot.isValid && this.image === image) this.dot.setFrame(frame);
    });
  }

  /** Called when an actor is placed on a cell. Only the own dot also glides: cells are tiny on the minimap. */
  moveTo({ x, y }: Node) {
    this.dot.node.setPosition(x, y);
  }

  removeFromMap() {
    this.dot.node.removeFromParent();
  }

  destroy() {
    this.dot.node.destroy();
  }
}
