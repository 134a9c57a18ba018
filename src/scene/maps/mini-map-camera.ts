import { Config } from '../../defs/config';
import type { CameraTexture } from '../../engine/pictures/camera-texture';
import { Component } from '../../engine/tree/component';
import { layout } from '../../engine/tree/layout';
import { prefab } from '../../engine/tree/prefab';
import { scaleMinimapDots } from '../../world/actors/minimap-dot';
import { ObjectRole } from '../../world/actors/object-role';
import { grid_x, grid_y } from '../../world/map/grid';
import { mapLayer } from '../../world/map/map-layers';
import { mapCellSize } from './map-picture';

/** Size of a dot, as a share of its picture, whatever the map's size. */
const DOT_SCALE = 0.8;

/** Shows the actors around the player as dots on the map picture, which is its parent node. */
class MiniMapCamera extends Component {
  declare readonly view: CameraTexture;

  protected override onLoad() {
    this.view.onBeforeDraw = () => this.showSurroundings();
  }

  /**
   * The dots are a live picture of a map layer that only contains dots. Called before each new picture: moves its camera to
   * the player on the map, and the picture to him on the small map.
   */
  private showSurroundings() {
    const { node, view } = this;
    const camera = Config.CurScene?.node.child('Camera_MiniMap');
    const dotLayer = mapLayer('roleMarkLayer');
    const pixelsPerCell = node.parent && mapCellSize(node.parent);
    view.target = pixelsPerCell ? dotLayer : null;
    if (!camera || !dotLayer || !pixelsPerCell) return;
    const { scale } = dotLayer.parent ?? dotLayer;
    const x = camera.x / scale;
    const y = camera.y / scale;
    const zoom = pixelsPerCell.x / grid_x;
    Object.assign(view, { x, y, zoom });
    node.setPosition(x * zoom, (y * pixelsPerCell.y) / grid_y);
    scaleMinimapDots(DOT_SCALE / zoom);
    const { own } = ObjectRole;
    own?.minimapDot.moveTo(own.node);
  }
}

export const miniMapCamera = prefab(
  'prefab/hud/MiniMapCamera',
  layout({ name: 'live', camera: { frameInterval: 8 }, bind: 'view' }),
  MiniMapCamera,
);
