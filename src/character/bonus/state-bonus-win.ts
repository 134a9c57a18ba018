import { Config } from '../../defs/config';
import { UPDATE_ATTR_TYPE } from '../../defs/enums';
import type { Label } from '../../engine/text/label';
import { repeat } from '../../engine/tree/layout';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { send } from '../../net/send';
import { caption, colours, fontSizes, GameWindow, text, window, wordButton } from '../../ui/kit/index';
import type { WindowRow } from '../../ui/windows';
import { sendAdjustBonus } from '../net/requests';
import { bonusAttributes, bonusRows } from './bonus-rows';
import { Statebonusitem, stateBonusItem } from './state-bonus-item';

const TIP = '您当前还有剩余部分属性点未分配。请根据自己的意向，调整自己的属性值。';

const bonusLayout = window('StatebonusWin', { title: '属性点', size: [490, 540] }, [
  text(
    'tip',
    0,
    202,
    { text: TIP, size: fontSizes.text, color: colours.dim, overflow: 'wrap', align: 'left' },
    { size: [440, 42] },
  ),
  {
    name: 'contentNode',
    at: [0, 154],
    bind: 'contentNode',
    children: repeat(bonusAttributes.length, (index) => ({
      name: `${index}`,
      prefab: stateBonusItem,
      at: [0, -40 * index] as const,
    })),
  },
  caption('可分配点数：', -160, -218),
  text(
    'unDisAttr',
    -110,
    -218,
    { size: fontSizes.word, color: colours.bright },
    { anchor: [0, 0.5], bind: 'unDisAttr' },
  ),
  wordButton('okButton', '同 意', [150, -218], 'onClickOk'),
]);

/** Spends the points that new levels have brought. A choice that is not sent yet is kept for the next time. */
export class StatebonusWin extends GameWindow {
  declare readonly contentNode: Node;
  declare readonly unDisAttr: Label;

  protected override onLoad() {
    this.listen('UPDATE_ATTR', ([row, change]) => this.updateAttr(row, change));
    this.listen('SHOWBONUS', () => this.initAttrData());
    this.listen('UPDATEHUM', () => this.initAttrData());
    this.initAttrData();
  }

  private initAttrData() {
    const rows = bonusRows();
    for (const [index, item] of this.contentNode.all(Statebonusitem).entries()) {
      const row = rows[index];
      if (row) item.initData(row, index, Config.g_nBonusPoint);
    }
    this.unDisAttr.text = `${Config.g_nBonusPoint}`;
  }

  private updateAttr(row: number, change: UPDATE_ATTR_TYPE) {
    const pending = Config.g_BonusAbilChg;
    const field = bonusAttributes[row]?.field;
    if (!pending || !field) return;
    const isMore = change === UPDATE_ATTR_TYPE.PULS;
    const available = isMore ? Config.g_nBonusPoint : pending[field];
    if (available <= 0) return;
    const points = isMore ? 1 : -1;
    pending[field] += points;
    Config.g_nBonusPoint -= points;
    this.initAttrData();
  }

  onClickOk() {
    const { g_nBonusPoint: left, g_BonusAbilChg: change } = Config;
    const isDone = !change || send(sendAdjustBonus(left, change));
    if (isDone) this.close();
  }
}

export const stateBonusWin: WindowRow = {
  prefab: prefab('prefab/Statebonus/StatebonusWin', bonusLayout, StatebonusWin),
};
