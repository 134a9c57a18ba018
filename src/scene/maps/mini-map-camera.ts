import { Config } from '../../defs/config';
import type { CameraTexture } from '../../engine/pictures/camera-texture';
import { Component } from '../../engine/tree/component';
import { layout } from '../../engine/tree/layout';
import { prefab } from '../../engine/tree/prefab';
import { scaleMarks } from '../../world/actors/map-mark';
import { ObjectRole } from '../../world/actors/object-role';
import { grid_x, grid_y } from '../../world/map/grid';
import { mapLayer } from '../../world/map/map-layers';
import { cellSize } from './map-picture';

/** Size of a dot, as a share of its picture, whatever the map's size. */
const DOT = 0.8;

/** Shows the actors around the player as dots on the map picture, which is its parent node. */
class MiniMapCamera extends Component {
  declare readonly view: CameraTexture;

  protected override onLoad() {
    this.view.prepare = () => this.follow();
  }

  private follow() {
    const { node, view } = this;
    const camera = Config.CurScene?.node.child('Camera_MiniMap');
    const marks = mapLayer('roleMarkLayer');
    const cell = node.parent && cellSize(node.parent);
    view.target = cell ? marks : null;
    if (!camera || !marks || !cell) return;
    const { scale } = marks.parent ?? marks;
    const x = camera.x / scale;
    const y = camera.y / scale;
    const zoom = cell.x / grid_x;
    Object.assign(view, { x, y, zoom });
    node.setPosition(x * zoom, (y * cell.y) / grid_y);
    scaleMarks(DOT / zoom);
    const { own } = ObjectRole;
    own?.mark.place(own.node);
  }
}

export const miniMapCamera = prefab(
  'prefab/hud/MiniMapCamera',
  layout({ name: 'live', camera: { every: 8 }, bind: 'view' }),
  MiniMapCamera,
);
