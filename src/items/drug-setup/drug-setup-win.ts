import { Config } from '../../defs/config';
import type { TClientItem } from '../../defs/records/item';
import { Sprite } from '../../engine/pictures/sprite';
import type { Label } from '../../engine/text/label';
import { repeat } from '../../engine/tree/layout';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { colours, fontSizes, GameWindow, text, textButton, windowFrame } from '../../ui/kit/index';
import { pictures } from '../../ui/kit/pictures';
import type { WindowDefinition } from '../../ui/windows';
import { showIcon } from '../cells/item-pictures';
import { getBagIndexItems } from '../lists/bag';
import { putOnDrugBar, resetDrugBar } from '../lists/drug-bar';

const SLOT_SIZE = 56;
const SLOT_DISTANCE = SLOT_SIZE + 6;

/** Shows the drug bar; the next slot that is pressed takes the potion that the player has chosen. */
export class DrugSetupWin extends GameWindow {
  declare readonly slots: Node;
  declare readonly chosen: Label;
  private chosenPotion: TClientItem | null = null;

  protected override onLoad() {
    // The player has moved, used up or got a potion of the drug bar.
    this.listen('Drug_Item_ico', () => this.dShowItems());
    this.listen('Drug_Set_Items', () => this.dShowItems());
    this.dShowItems();
  }

  /** Asks into which slot of the drug bar a potion goes. */
  choose(item: TClientItem) {
    this.chosenPotion = item;
    this.chosen.text = `${item.s.Name} 放在哪一格？`;
  }

  /** Shows the icons of the potions on the drug bar. */
  private dShowItems() {
    for (const [slot, { children }] of this.slots.children.entries())
      for (const icon of children) showIcon(icon.ensureComponent(Sprite), Config.g_DrugItemsList[slot] ?? null);
  }

  /** Called when a slot is pressed: puts the chosen potion there, unless it is on the bar already. */
  onItem_Down({ name }: Node) {
    const slot = Number(name);
    const { chosenPotion } = this;
    const isOnDrugBar = Config.g_DrugItemsList.some((item) => item && item.MakeIndex === chosenPotion?.MakeIndex);
    Config.g_DrugButNumber = slot;
    if (isOnDrugBar) return;
    const bagItem = chosenPotion && getBagIndexItems(chosenPotion.MakeIndex);
    if (bagItem) putOnDrugBar(bagItem, slot);
    this.close();
  }

  /** Called by the reset button: empties the drug bar. */
  onRest() {
    resetDrugBar();
    this.dShowItems();
  }
}

export const drugSetupWin: WindowDefinition = {
  prefab: prefab(
    'prefab/DrugSetupWin/DrugSetupWin',
    windowFrame('DrugSetupWin', { title: '快捷栏设置', size: [428, 204] }, [
      text('chosen', 0, 34, { size: fontSizes.normal, color: colours.muted }, { bind: 'chosen' }),
      {
        name: 'slots',
        at: [0, -14],
        bind: 'slots',
        children: repeat(Config.g_DrugItemsList.length, (slot) => ({
          name: `${slot}`,
          at: [(slot - (Config.g_DrugItemsList.length - 1) / 2) * SLOT_DISTANCE, 0] as const,
          size: [SLOT_SIZE, SLOT_SIZE] as const,
          image: pictures.slot,
          onClick: 'onItem_Down' as const,
          children: [{ name: 'icon', size: [44, 44], image: { fixedSize: true } }] as const,
        })),
      },
      textButton('btn_reset', '重置', [0, -68], 'onRest', 96),
    ]),
    DrugSetupWin,
  ),
};

/** Opens the window for a potion of the bag. */
export function openDrugSetup(item: TClientItem) {
  Config.MainScene?.open(drugSetupWin.prefab.name)?.getComponent(DrugSetupWin)?.choose(item);
}
