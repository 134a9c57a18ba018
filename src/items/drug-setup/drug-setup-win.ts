import { Config } from '../../defs/config';
import type { TClientItem } from '../../defs/records/item';
import { Sprite } from '../../engine/pictures/sprite';
import type { Label } from '../../engine/text/label';
import { repeat } from '../../engine/tree/layout';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { colours, fontSizes, GameWindow, text, window, wordButton } from '../../ui/kit/index';
import { pictures } from '../../ui/kit/pictures';
import type { WindowRow } from '../../ui/windows';
import { showIcon } from '../cells/item-pictures';
import { getBagIndexItems } from '../lists/bag';
import { placeOnBar, resetDrugBar } from '../lists/drug-bar';

const SLOT = 56;
const STEP = SLOT + 6;

/** Shows the drug bar; the next slot that is pressed takes the potion that the player has chosen. */
export class DrugSetupWin extends GameWindow {
  declare readonly slots: Node;
  declare readonly chosen: Label;
  private pending: TClientItem | null = null;

  protected override onLoad() {
    this.listen('Drug_Item_ico', () => this.dShowItems());
    this.listen('Drug_Set_Items', () => this.dShowItems());
    this.dShowItems();
  }

  choose(item: TClientItem) {
    this.pending = item;
    this.chosen.text = `${item.s.Name} 放在哪一格？`;
  }

  private dShowItems() {
    for (const [slot, { children }] of this.slots.children.entries())
      for (const icon of children) showIcon(icon.need(Sprite), Config.g_DrugItemsList[slot] ?? null);
  }

  onItem_Down({ name }: Node) {
    const slot = Number(name);
    const { pending } = this;
    const isOnBar = Config.g_DrugItemsList.some((one) => one && one.MakeIndex === pending?.MakeIndex);
    Config.g_DrugButNumber = slot;
    if (isOnBar) return;
    const own = pending && getBagIndexItems(pending.MakeIndex);
    if (own) placeOnBar(own, slot);
    this.close();
  }

  onRest() {
    resetDrugBar();
    this.dShowItems();
  }
}

export const drugSetupWin: WindowRow = {
  prefab: prefab(
    'prefab/DrugSetupWin/DrugSetupWin',
    window('DrugSetupWin', { title: '快捷栏设置', size: [428, 204] }, [
      text('chosen', 0, 34, { size: fontSizes.text, color: colours.dim }, { bind: 'chosen' }),
      {
        name: 'slots',
        at: [0, -14],
        bind: 'slots',
        children: repeat(Config.g_DrugItemsList.length, (slot) => ({
          name: `${slot}`,
          at: [(slot - (Config.g_DrugItemsList.length - 1) / 2) * STEP, 0] as const,
          size: [SLOT, SLOT] as const,
          image: pictures.slot,
          onClick: 'onItem_Down' as const,
          children: [{ name: 'icon', size: [44, 44], image: { fixed: true } }] as const,
        })),
      },
      wordButton('btn_reset', '重置', [0, -68], 'onRest', 96),
    ]),
    DrugSetupWin,
  ),
};

/** Opens the window for a potion of the bag. */
export function openDrugSetup(item: TClientItem) {
  Config.MainScene?.open(drugSetupWin.prefab.name)?.get(DrugSetupWin)?.choose(item);
}
