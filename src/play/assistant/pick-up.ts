import { Config } from '../../defs/config';
import { Toggle } from '../../engine/controls/toggle';
import type { VirtualList } from '../../engine/controls/virtual-list';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import { setSaveData } from '../../res/loading/save-data';
import { GameWindow } from '../../ui/kit/index';
import { categories, readItemList, setItemlist } from '../../world/ground/item-filter';
import { categoryLayout, pickUpLayout, type thingRow } from './pick-up.layout';

const ROWS = 7;

/** The pick-up settings for one item name. They are stored on the device for all characters. */
type Entry = Record<string, unknown>;

/** Changes the stored settings of all items that `isMeant` accepts, and applies them at once. */
function changeItems(isMeant: (entry: Entry) => boolean, changes: Entry) {
  const entries = readItemList();
  if (entries.length === 0) return;
  for (const entry of entries) if (isMeant(entry)) Object.assign(entry, changes);
  const byName = Object.fromEntries(entries.map((entry) => [entry['itemname'], entry]));
  setSaveData('AllItemList', JSON.stringify(byName));
  setItemlist();
}

function tick(parent: Node | null | undefined, name: string, isOn: boolean) {
  parent?.child(name)?.get(Toggle)?.setIsCheckedWithoutNotify(isOn);
}

/** The tab that sets which items on the ground show their names and which are picked up. */
export class PickUp extends Component {
  protected override onEnable() {
    const { dropShowChecks, pickUpCheckss } = Config.GlobalCfglist;
    for (const index of categories.keys()) {
      const row = this.node.child(`${index}`);
      tick(row, 'tog_DropShow', dropShowChecks?.[index] ?? false);
      tick(row, 'tog_PickUp', pickUpCheckss?.[index] ?? false);
    }
  }

  flip(isOn: boolean, { name, parent }: Node) {
    const index = Number(parent?.name);
    const isPickUp = name === 'tog_PickUp';
    const key = isPickUp ? 'pickUpCheckss' : 'dropShowChecks';
    const checks = Config.GlobalCfglist[key] ?? new Array<boolean>(ROWS).fill(false);
    Config.GlobalCfglist[key] = checks.with(index, isOn);
    const changes = isPickUp ? { ispickup: isOn, prompt: isOn } : { isshow: isOn };
    changeItems(({ itemtype }) => itemtype === categories[index], changes);
  }

  showCategory({ parent }: Node) {
    const window = this.node.parent;
    window?.child('SetingPickUp')?.destroy();
    const category = categories[Number(parent?.name)];
    if (category) window?.addChild(setingPickUp.make()).get(SetingPickUp)?.updateView(category);
  }
}

/** The window with all items of a category and the settings for each of them. */
export class SetingPickUp extends GameWindow {
  declare readonly things: VirtualList;
  private entries: readonly Entry[] = [];

  updateView(category: string) {
    this.titleText.text = category;
    this.entries = readItemList().filter(({ itemtype }) => itemtype === category);
    this.things.numItems = this.entries.length;
  }

  RenderItemHandler({ lab_Name, tog_ShowName, tog_AutoPick }: RowOf<typeof thingRow>, index: number) {
    const entry = this.entries[index];
    if (!entry) return;
    lab_Name.text = `${entry['itemname']}`;
    tog_ShowName.setIsCheckedWithoutNotify(entry['isshow'] === true);
    tog_AutoPick.setIsCheckedWithoutNotify(entry['prompt'] === true);
  }

  flip(isOn: boolean, toggle: Node) {
    const entry = this.entries[this.things.indexOf(toggle)];
    if (!entry) return;
    const changes = toggle.name === 'tog_ShowName' ? { isshow: isOn } : { ispickup: isOn, prompt: isOn };
    Object.assign(entry, changes);
    changeItems(({ itemname }) => itemname === entry['itemname'], changes);
  }
}

export const pickUpTab = prefab('prefab/Auxiliary/PickUp', pickUpLayout, PickUp);
export const setingPickUp = prefab('prefab/Auxiliary/SetingPickUp', categoryLayout, SetingPickUp);
