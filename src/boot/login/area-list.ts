import type { VirtualList } from '../../engine/controls/virtual-list';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import { setWord } from '../../ui/kit/index';
import { areaListLayout, type areaRow } from './area-list.layout';
import { type ChannelArea, recentAreas } from './channel-areas';

/** The areas in which the host's user has accounts. A tap logs in there. */
export class AreaList extends Component {
  declare readonly dornhale_list: VirtualList;
  chosen: (area: ChannelArea) => void = () => {};
  private areas: readonly ChannelArea[] = [];
  /** The areas of the two buttons for recent logins. Each button works once each time the list is shown. */
  private readonly recent = new Map<Node, ChannelArea>();

  show(areas: readonly ChannelArea[]) {
    this.areas = areas;
    this.node.active = true;
    this.dornhale_list.numItems = areas.length;
    this.recent.clear();
    recentAreas(areas).forEach((area, index) => {
      const button = this.node.child(`dornhale_arer_near${index + 1}`);
      if (!button) return;
      setWord(button, area.arer);
      this.recent.set(button, area);
    });
  }

  dornhaleUpdateItem({ lab_name }: RowOf<typeof areaRow>, index: number) {
    lab_name.text = this.areas[index]?.arer ?? '';
  }

  onClickDornhaleItem(_item: unknown, index: number) {
    const area = this.areas[index];
    if (area) this.chosen(area);
  }

  chooseRecent(button: Node) {
    const area = this.recent.get(button);
    this.recent.delete(button);
    if (area) this.chosen(area);
  }
}

export const areaList = prefab('prefab/loginScene/AreaList', areaListLayout, AreaList);
