import type { VirtualList } from '../../../engine/controls/virtual-list';
import type { Mask } from '../../../engine/pictures/mask';
import { clock } from '../../../engine/time/clock';
import { Component } from '../../../engine/tree/component';
import type { Node } from '../../../engine/tree/node';
import { prefab } from '../../../engine/tree/prefab';
import { MapTouchBetterController } from '../../../ui/map-touch-better-controller';
import type { CityBuilding } from './city-building';
import { mainCityLayout } from './main-city.layout';

/** In milliseconds. If a building is pressed for longer, the player is dragging the map. */
const DRAG_MS = 100;
const QUEUES = 6;
const LARGEST_ZOOM = 2;

/** The player's own city to look at: its buildings, what they hold and what is being built. */
class MainCity extends Component {
  declare readonly view: Mask;
  declare readonly map_layer: Node;
  declare readonly layer: Node;
  declare readonly build_layer: Node;
  declare readonly middle: Node;
  declare readonly tips: Node;
  declare readonly build_list: Node;
  declare readonly build_scroll: VirtualList;
  declare readonly city_building: CityBuilding;
  private startTime: number | null = null;

  protected override onLoad() {
    const zoom = this.view.node.add(MapTouchBetterController);
    Object.assign(zoom, { map: this.map_layer, defaultScaling: 1, maxScale: LARGEST_ZOOM });
    this.onPointer(this.layer, 'touch-start', () => this.showTip(null));
    for (const building of this.build_layer.children) {
      this.onPointer(building, 'touch-start', () => {
        this.startTime = clock.monotonic();
      });
      this.onPointer(building, 'touch-end', () => {
        if (this.startTime === null || clock.monotonic() - this.startTime >= DRAG_MS) return;
        this.startTime = null;
        this.showTip(building);
      });
    }
  }

  private showTip(building: Node | null) {
    this.tips.active = building !== null;
    if (!building) return;
    const { x, y } = this.middle.toLocal(building.toWorld());
    this.tips.setPosition(x, y);
  }

  upgrade() {
    this.showTip(null);
    this.showBuilding();
  }

  showBuilding() {
    this.city_building.node.active = true;
  }

  showBuildList() {
    this.build_list.active = true;
    this.build_scroll.numItems = QUEUES;
  }

  /** All rows are alike. */
  drawQueue() {}

  /** The buttons that call this have no effect. */
  rest() {}

  hideParent({ parent }: Node) {
    if (parent) parent.active = false;
  }

  closeAll() {
    this.node.active = false;
  }
}

export const mainCity = prefab('prefab/mainCity/MainCity', mainCityLayout, MainCity);
