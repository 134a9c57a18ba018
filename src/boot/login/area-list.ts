import { Component } from '../../engine/component';
import { Label } from '../../engine/label';
import type { Node } from '../../engine/node';
import { prefab } from '../../engine/prefab';
import type { VirtualList } from '../../engine/virtual-list';
import { areaListLayout } from './area-list.layout';
import { type ChannelArea, recentAreas } from './channel-areas';

const write = (node: Node | null, text: string) => {
  const [label] = node?.all(Label) ?? [];
  if (label) label.text = text;
};

/** The areas in which the host's user has accounts. A tap logs in there. */
export class AreaList extends Component {
  declare readonly dornhale_list: VirtualList;
  chosen: (area: ChannelArea) => void = () => {};
  private areas: readonly ChannelArea[] = [];
  /** Each of the two buttons works once for every showing of the list. */
  private readonly recent = new Map<Node, ChannelArea>();

  show(areas: readonly ChannelArea[]) {
    this.areas = areas;
    this.node.active = true;
    this.dornhale_list.numItems = areas.length;
    this.recent.clear();
    recentAreas(areas).forEach((area, index) => {
      const button = this.node.child(`dornhale_arer_near${index + 1}`);
      write(button, area.arer);
      if (button) this.recent.set(button, area);
    });
  }

  dornhaleUpdateItem(item: Node, index: number) {
    write(item, this.areas[index]?.arer ?? '');
  }

  onClickDornhaleItem(_item: Node, index: number) {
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
