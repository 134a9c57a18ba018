import { Config } from '../../defs/config';
import { Toggle } from '../../engine/controls/toggle';
import type { VirtualList } from '../../engine/controls/virtual-list';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import { setSaveData } from '../../res/loading/save-data';
import { GameWindow } from '../../ui/kit/index';
import { ITEM_CATEGORIES, readItemSettings, setItemlist } from '../../world/ground/item-filter';
import { categoryLayout, type itemRow, pickUpLayout } from './pick-up.layout';

const CATEGORY_COUNT = 7;

/** The pick-up settings for one item name. They are stored on the device for all characters. */
type ItemSettings = Record<string, unknown>;

/** Changes the stored settings of all items that `isAffected` accepts, and applies them at once. */
function updateItemSettings(isAffected: (entry: ItemSettings) => boolean, changes: ItemSettings) {
  const entries = readItemSettings();
  if (entries.length === 0) return;
  for (const entry of entries) if (isAffected(entry)) Object.assign(entry, changes);
  const byName = Object.fromEntries(entries.map((entry) => [entry['itemname'], entry]));
  setSaveData('AllItemList', JSON.stringify(byName));
  setItemlist();
}

function setToggle(parent: Node | null | undefined, name: string, isOn: boolean) {
  parent?.child(name)?.getComponent(Toggle)?.setIsCheckedWithoutNotify(isOn);
}

/** Index of the category to which a switch or button belongs. It is the name of its row. */
const categoryIndexOf = ({ parent: row }: Node) => Number(row?.name);

/** The tab that sets which items on the ground show their names and which are picked up. */
export class PickUp extends Component {
  /** Shows the settings of each category of items. */
  protected override onEnable() {
    const { dropShowChecks, pickUpCheckss } = Config.GlobalCfglist;
    for (const index of ITEM_CATEGORIES.keys()) {
      const row = this.node.child(`${index}`);
      setToggle(row, 'tog_DropShow', dropShowChecks?.[index] ?? false);
      setToggle(row, 'tog_PickUp', pickUpCheckss?.[index] ?? false);
    }
  }

  /** Called when the player flips a switch, which changes the settings of a whole category. */
  onSwitchChange(isOn: boolean, toggle: Node) {
    const index = categoryIndexOf(toggle);
    const isPickUp = toggle.name === 'tog_PickUp';
    const key = isPickUp ? 'pickUpCheckss' : 'dropShowChecks';
    const checks = Config.GlobalCfglist[key] ?? new Array<boolean>(CATEGORY_COUNT).fill(false);
    Config.GlobalCfglist[key] = checks.with(index, isOn);
    const changes = isPickUp ? { ispickup: isOn, prompt: isOn } : { isshow: isOn };
    updateItemSettings(({ itemtype }) => itemtype === ITEM_CATEGORIES[index], changes);
  }

  /** Opens the window with all items of a category. */
  showCategory(button: Node) {
    const window = this.node.parent;
    window?.child('SetingPickUp')?.destroy();
    const category = ITEM_CATEGORIES[categoryIndexOf(button)];
    if (category) window?.addChild(setingPickUp.instantiate()).getComponent(SetingPickUp)?.updateView(category);
  }
}

/** The window with all items of a category and the settings for each of them. */
export class SetingPickUp extends GameWindow {
  declare readonly things: VirtualList;
  private entries: readonly ItemSettings[] = [];

  /** Lists all items of a category. */
  updateView(category: string) {
    this.titleText.text = category;
    this.entries = readItemSettings().filter(({ itemtype }) => itemtype === category);
    this.things.numItems = this.entries.length;
  }

  /** Shows in a row whether an item's name is displayed on the ground, and whether it is picked up. */
  RenderItemHandler({ lab_Name, tog_ShowName, tog_AutoPick }: RowOf<typeof itemRow>, index: number) {
    const entry = this.entries[index];
    if (!entry) return;
    lab_Name.text = `${entry['itemname']}`;
    tog_ShowName.setIsCheckedWithoutNotify(entry['isshow'] === true);
    tog_AutoPick.setIsCheckedWithoutNotify(entry['prompt'] === true);
  }

  /** Called when the player flips a switch, which changes the settings of one item. */
  onSwitchChange(isOn: boolean, toggle: Node) {
    const entry = this.entries[this.things.rowIndexOf(toggle)];
    if (!entry) return;
    const changes = toggle.name === 'tog_ShowName' ? { isshow: isOn } : { ispickup: isOn, prompt: isOn };
    Object.assign(entry, changes);
    updateItemSettings(({ itemname }) => itemname === entry['itemname'], changes);
  }
}

export const pickUpTab = prefab('prefab/Auxiliary/PickUp', pickUpLayout, PickUp);
export const setingPickUp = prefab('prefab/Auxiliary/SetingPickUp', categoryLayout, SetingPickUp);
