import { Config } from '../../defs/config';
import { e_DragItem_Type, SHOW_SCREEN_TYPE } from '../../defs/enums';
import { holdPlayer, mayAct } from '../../defs/may-act';
import { createThrottle } from '../../engine/time/throttle';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { DragItem, dragItem } from '../../items/cells/drag-item';
import { showItemCard, showOnHover } from '../../items/item-card';
import { delBagItemByName } from '../../items/lists/bag';
import { isItemPending, isStackInUse } from '../../items/lists/requests-in-flight';
import { showScreen } from '../../items/picker/screen-win';
import { getTypeCount } from '../../items/rules/stacks';

const MIN_PRESS_INTERVAL_MS = 1000;
const SLOT_COUNT = 6;
/** Potions are picked from the whole bag, so the picker needs no slot or kind. */
const NO_CRITERION = 0;

/** Six slots for the potions and scrolls that are used in a fight. */
export class DrugBar extends Component {
  private cells: readonly DragItem[] = [];
  private readonly mayPress = createThrottle(MIN_PRESS_INTERVAL_MS);

  /** Shows the potions in their slots, and the card of one while the mouse is over it. */
  protected override onLoad() {
    this.cells = this.node.findComponents(DragItem);
    this.listen('SHOWDRUG_ITEMS', () => this.ShowDrug_Items());
    for (const [slot, { node }] of this.cells.entries())
      showOnHover(node, () => {
        const item = Config.g_DrugItemsList[slot];
        if (item) showItemCard(item);
      });
    this.ShowDrug_Items();
  }

  /** Shows the potions in all slots. */
  private ShowDrug_Items() {
    const itemsData = Config.g_DrugItemsList;
    for (const [slot, item] of itemsData.entries()) {
      const isMissing = item !== null && getTypeCount(item) <= 0;
      // Items leave the bag as soon as their use is requested. The slot stays until the server has answered.
      if (item && (isStackInUse(item.s.Name) || (isMissing && isItemPending(item.s.Name)))) continue;
      // The picture of an item that is used up stays until the next update.
      if (isMissing) itemsData[slot] = null;
      else this.cells[slot]?.showItemUI({ itemsData, itemType: e_DragItem_Type.shortcutBar }, slot);
    }
  }

  /** Uses the potion in the pressed slot. The slot's number is the end of the node's name. */
  press({ name }: Node) {
    const slot = Number(name.at(-1));
    // Despite its name, also for slots that have a potion.
    this.noDrug_Click(slot);
  }

  /** Uses the potion in a slot. For an empty slot, lets the player choose one from the bag. */
  noDrug_Click(slot: number) {
    if (!this.mayPress()) return;
    const item = Config.g_DrugItemsList[slot];
    if (item === undefined) return;
    if (!item) {
      // The slot that gets the chosen item.
      Config.g_setDrugNumber = slot;
      showScreen(NO_CRITERION, SHOW_SCREEN_TYPE.DRUG);
    } else if (mayAct('useItem')) {
      const isSent = delBagItemByName(item.s.Name);
      if (isSent) holdPlayer('item');
    }
  }
}

/** A row of slots for potions. A press on a slot uses its potion. */
const drugBarPrefab = (name: string, image: string, size: number, gap: number) =>
  prefab(
    `prefab/hud/${name}`,
    {
      name,
      size: [SLOT_COUNT * (size + gap) - gap, size],
      blocks: true,
      children: Array.from(
        { length: SLOT_COUNT },
        (_, slot) =>
          ({
            name: `Drug_${slot}`,
            at: [(slot - (SLOT_COUNT - 1) / 2) * (size + gap), 0],
            size: [size, size],
            image: `GameScene/${image}.png`,
            onClick: 'press',
            children: [{ name: 'cell', prefab: dragItem, size: [size, size] }],
          }) as const,
      ),
    },
    DrugBar,
  );

/** The slots for touch are larger, because a thumb is less exact than a mouse. */
export const touchDrugBar = drugBarPrefab('Drug_bg', 'drug_kuang', 56, 4);
export const desktopDrugBar = drugBarPrefab('pc_drug_array', 'pc/drug_kuang', 52, 4);
