import { Config } from '../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE as CardSource, U_Type } from '../defs/enums';
import type { ItemSlot } from '../defs/records/item';
import type { Node } from '../engine/tree/node';
import { prefab } from '../engine/tree/prefab';
import { BOX_WINDOW_X, placeBoxWindows } from '../items/arrange-windows';
import { HumEquipItem, humEquipItem } from '../items/doll/hum-equip-item';
import { findWornItem } from '../items/doll/worn-items';
import { removeItemAni } from '../res/animation/animation-module';
import { GameWindow, gridPositions, windowFrame } from '../ui/kit/index';
import { pictures } from '../ui/kit/pictures';
import type { WindowDefinition } from '../ui/windows';

/** A window with worn items that have no slot beside the figure: jewellery, or blessed items. */
abstract class WornItemsWindow extends GameWindow {
  declare readonly contentNode: Node;

  protected override onLoad() {
    // Raised when a window closes. The effects of the items end with their own window.
    this.listen('REMOEV_ANI', ([window]) => {
      if (window !== this.node.name) return;
      for (const { node } of this.contentNode.findComponents(HumEquipItem)) removeItemAni(node, 'bodyeffect');
    });
  }

  /** Shows the worn items that belong in the slots of this window. */
  protected showItems(wornItems: readonly ItemSlot[], owner: CardSource) {
    for (const itemCell of this.contentNode.findComponents(HumEquipItem)) {
      const slot = Number(itemCell.node.name);
      itemCell.initNewData(slot, findWornItem(wornItems, slot), owner);
    }
  }
}

/** The player's own items. */
class OwnItemsWindow extends WornItemsWindow {
  /** Keeps the worn items in the jewellery box or in the god-bless bag up to date. */
  protected override onLoad() {
    super.onLoad();
    placeBoxWindows();
    // Both are raised when the player's worn items have changed.
    this.listen('SHOW_SHOUSHI_BOX', () => this.updateData());
    this.listen('UPDATE_SHENGXIAO', () => this.updateData());
    this.updateData();
  }

  private updateData() {
    this.showItems(Config.g_UserItemList, CardSource.HUMWIN);
  }
}

/** The items of the player whom the window "LookHum" shows. */
export class InspectedItemsWindow extends WornItemsWindow {
  /** Shows what the player who is being looked at wears in this box. */
  protected override onLoad() {
    super.onLoad();
    const { lookHumData: inspectedPlayer } = Config;
    if (inspectedPlayer) this.updateData(inspectedPlayer.UseItems);
  }

  updateData(wornItems: readonly ItemSlot[]) {
    this.showItems(wornItems, CardSource.LOOKHUMWIN);
  }
}

const SLOT_DISTANCE = 60;

/** The window of a jewellery box or a god-bless bag. Its slots for worn items have their numbers as names. */
const createBoxLayout = <const Name extends string>(
  name: Name,
  title: string,
  firstSlot: U_Type,
  [columns, rows]: readonly [number, number],
  y: number,
) =>
  windowFrame(
    name,
    { title, size: [columns * SLOT_DISTANCE + 60, rows * SLOT_DISTANCE + 92] },
    [
      {
        name: 'contentNode',
        at: [0, -14],
        bind: 'contentNode',
        children: gridPositions(columns, rows, SLOT_DISTANCE).map((position, index) => ({
          name: 'BG',
          at: position,
          size: [56, 56] as const,
          image: pictures.slot,
          children: [{ name: `${firstSlot + index}`, prefab: humEquipItem }] as const,
        })),
      },
    ],
    { at: [BOX_WINDOW_X, y] },
  );

const jewelleryLayout = <const Name extends string>(name: Name) =>
  createBoxLayout(name, '首饰盒', U_Type.JEWELRY1, [3, 2], 156);
const blessingLayout = <const Name extends string>(name: Name) =>
  createBoxLayout(name, '神佑袋', U_Type.GODBLESS1, [4, 3], -90);

export const shouShiWin: WindowDefinition = {
  prefab: prefab('prefab/HumWin/ShouShiWin', jewelleryLayout('ShouShiWin'), OwnItemsWindow),
  over: 'HumWin',
};
export const shousWin: WindowDefinition = {
  prefab: prefab('prefab/HumWin/ShousWin', blessingLayout('ShousWin'), OwnItemsWindow),
  over: 'HumWin',
};
export const lookShoushi: WindowDefinition = {
  prefab: prefab('prefab/HumWin/LookShoushi', jewelleryLayout('LookShouShi'), InspectedItemsWindow),
  over: 'LookHum',
};
export const lookShous: WindowDefinition = {
  prefab: prefab('prefab/HumWin/LookShous', blessingLayout('LookShous'), InspectedItemsWindow),
  over: 'LookHum',
};
