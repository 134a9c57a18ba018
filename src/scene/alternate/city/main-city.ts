import type { VirtualList } from '../../../engine/controls/virtual-list';
import type { Mask } from '../../../engine/pictures/mask';
import { clock } from '../../../engine/time/clock';
import { Component } from '../../../engine/tree/component';
import type { Node } from '../../../engine/tree/node';
import { prefab } from '../../../engine/tree/prefab';
import { MapTouchBetterController } from '../../../ui/map-touch-better-controller';
import type { CityBuilding } from './city-building';
import { mainCityLayout } from './main-city.layout';

/** If a building is pressed for longer, the player is dragging the map. */
const MAX_TAP_MS = 100;
const BUILD_QUEUE_COUNT = 6;
const MAX_ZOOM = 2;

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
  /** When a building was pressed, in milliseconds. */
  private startTime: number | null = null;

  /** Lets the player zoom the map of his city, drag it, and tap its buildings. */
  protected override onLoad() {
    const zoomController = this.view.node.addComponent(MapTouchBetterController);
    Object.assign(zoomController, { map: this.map_layer, defaultScaling: 1, maxScale: MAX_ZOOM });
    this.onPointer(this.layer, 'touch-start', () => this.showBuildingTip(null));
    for (const building of this.build_layer.children) {
      this.onPointer(building, 'touch-start', () => {
        this.startTime = clock.monotonic();
      });
      this.onPointer(building, 'touch-end', () => {
        if (this.startTime === null || clock.monotonic() - this.startTime >= MAX_TAP_MS) return;
        this.startTime = null;
        this.showBuildingTip(building);
      });
    }
  }

  /** Shows the buttons for a building on top of it, or hides them. */
  private showBuildingTip(building: Node | null) {
    this.tips.active = building !== null;
    if (!building) return;
    const { x, y } = this.middle.toLocal(building.toWorld());
    this.tips.setPosition(x, y);
  }

  /** Opens the window of a building, from the button that appears over the building. */
  upgrade() {
    this.showBuildingTip(null);
    this.showBuilding();
  }

  showBuilding() {
    this.city_building.node.active = true;
  }

  /** Lists the building queues of the player's city. They are always empty, so the rows need no data. */
  showBuildList() {
    this.build_list.active = true;
    this.build_scroll.numItems = BUILD_QUEUE_COUNT;
  }

  /** Nothing to draw: all rows of the list of building queues are alike. */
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
