import type { VirtualList } from '../../engine/controls/virtual-list';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import { setLabelText } from '../../ui/kit/index';
import { areaListLayout, type areaRow } from './area-list.layout';
import { type ChannelArea, recentAreas } from './channel-areas';

/** The areas in which the host's user has accounts. A tap logs in there. */
export class AreaList extends Component {
  declare readonly dornhale_list: VirtualList;
  onSelect: (area: ChannelArea) => void = () => {};
  private areas: readonly ChannelArea[] = [];
  /** The areas of the two buttons for recent logins. */
  private readonly areaByButton = new Map<Node, ChannelArea>();

  /**
   * Opens the list of the areas in which the host's user has accounts. The two that were played last also get buttons
   * of their own.
   */
  show(areas: readonly ChannelArea[]) {
    this.areas = areas;
    this.node.active = true;
    this.dornhale_list.numItems = areas.length;
    this.areaByButton.clear();
    recentAreas(areas).forEach((area, index) => {
      const button = this.node.child(`dornhale_arer_near${index + 1}`);
      if (!button) return;
      setLabelText(button, area.arer);
      this.areaByButton.set(button, area);
    });
  }

  /** Writes the name of an area into its row. */
  dornhaleUpdateItem({ lab_name }: RowOf<typeof areaRow>, index: number) {
    lab_name.text = this.areas[index]?.arer ?? '';
  }

  /** Called when the row of an area is tapped: logs in there. */
  onClickDornhaleItem(_item: unknown, index: number) {
    const area = this.areas[index];
    if (area) this.onSelect(area);
  }

  /**
   * Called by the buttons for the areas that were played last: logs in there. Further taps on the same button are
   * ignored until the list is shown again.
   */
  chooseRecent(button: Node) {
    const area = this.areaByButton.get(button);
    this.areaByButton.delete(button);
    if (area) this.onSelect(area);
  }
}

export const areaList = prefab('prefab/loginScene/AreaList', areaListLayout, AreaList);
