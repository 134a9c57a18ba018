import { Config } from '../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE as From, U_Type } from '../defs/enums';
import type { ItemSlot } from '../defs/records/item';
import type { Node } from '../engine/tree/node';
import { prefab } from '../engine/tree/prefab';
import { HumEquipItem, humEquipItem } from '../items/doll/hum-equip-item';
import { itemIn } from '../items/doll/worn-things';
import { BESIDE_CHARACTER, placeBoxes } from '../items/side-by-side';
import { removeItemAni } from '../res/animation/animation-module';
import { GameWindow, grid, window } from '../ui/kit/index';
import { pictures } from '../ui/kit/pictures';
import type { WindowRow } from '../ui/windows';

/** A box with worn items that have no slot beside the figure. */
abstract class WornBox extends GameWindow {
  declare readonly contentNode: Node;

  protected override onLoad() {
    this.listen('REMOEV_ANI', ([window]) => {
      if (window !== this.node.name) return;
      for (const { node } of this.contentNode.all(HumEquipItem)) removeItemAni(node, 'bodyeffect');
    });
  }

  protected show(worn: readonly ItemSlot[], owner: From) {
    for (const cell of this.contentNode.all(HumEquipItem)) {
      const slot = Number(cell.node.name);
      cell.initNewData(slot, itemIn(worn, slot), owner);
    }
  }
}

class OwnBox extends WornBox {
  protected override onLoad() {
    super.onLoad();
    placeBoxes();
    this.listen('SHOW_SHOUSHI_BOX', () => this.updateData());
    this.listen('UPDATE_SHENGXIAO', () => this.updateData());
    this.updateData();
  }

  private updateData() {
    this.show(Config.g_UserItemList, From.HUMWIN);
  }
}

export class LookBox extends WornBox {
  protected override onLoad() {
    super.onLoad();
    if (Config.lookHumData) this.updateData(Config.lookHumData.UseItems);
  }

  updateData(worn: readonly ItemSlot[]) {
    this.show(worn, From.LOOKHUMWIN);
  }
}

const box = <const N extends string>(
  name: N,
  title: string,
  first: U_Type,
  [columns, rows]: readonly [number, number],
  y: number,
) =>
  window(
    name,
    { title, size: [columns * 60 + 60, rows * 60 + 92] },
    [
      {
        name: 'contentNode',
        at: [0, -14],
        bind: 'contentNode',
        children: grid(columns, rows, 60).map((place, index) => ({
          name: 'BG',
          at: place,
          size: [56, 56] as const,
          image: pictures.slot,
          children: [{ name: `${first + index}`, prefab: humEquipItem }] as const,
        })),
      },
    ],
    { at: [BESIDE_CHARACTER, y] },
  );

const jewellery = <const N extends string>(name: N) => box(name, '首饰盒', U_Type.JEWELRY1, [3, 2], 156);
const blessed = <const N extends string>(name: N) => box(name, '神佑袋', U_Type.GODBLESS1, [4, 3], -90);

export const shouShiWin: WindowRow = {
  prefab: prefab('prefab/HumWin/ShouShiWin', jewellery('ShouShiWin'), OwnBox),
  over: 'HumWin',
};
export const shousWin: WindowRow = {
  prefab: prefab('prefab/HumWin/ShousWin', blessed('ShousWin'), OwnBox),
  over: 'HumWin',
};
export const lookShoushi: WindowRow = {
  prefab: prefab('prefab/HumWin/LookShoushi', jewellery('LookShouShi'), LookBox),
  over: 'LookHum',
};
export const lookShous: WindowRow = {
  prefab: prefab('prefab/HumWin/LookShous', blessed('LookShous'), LookBox),
  over: 'LookHum',
};
