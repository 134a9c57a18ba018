import { Config } from '../../defs/config';
import { UPDATE_ATTR_TYPE } from '../../defs/enums';
import type { Label } from '../../engine/text/label';
import { repeat } from '../../engine/tree/layout';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { send } from '../../net/send';
import { caption, colours, fontSizes, GameWindow, text, textButton, windowFrame } from '../../ui/kit/index';
import type { WindowDefinition } from '../../ui/windows';
import { sendAdjustBonus } from '../net/requests';
import { bonusAttributes, previewBonusRows } from './bonus-rows';
import { Statebonusitem, stateBonusItem } from './state-bonus-item';

const HINT_TEXT = '您当前还有剩余部分属性点未分配。请根据自己的意向，调整自己的属性值。';

/** The window in which the player spends the bonus points that new levels have brought. */
const bonusLayout = windowFrame('StatebonusWin', { title: '属性点', size: [490, 540] }, [
  text(
    'tip',
    0,
    202,
    { text: HINT_TEXT, size: fontSizes.normal, color: colours.muted, overflow: 'wrap', align: 'left' },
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
    { size: fontSizes.large, color: colours.highlight },
    { anchor: [0, 0.5], bind: 'unDisAttr' },
  ),
  textButton('okButton', '同 意', [150, -218], 'onClickOk'),
]);

/** Spends the points that new levels have brought. A choice that is not sent yet is kept for the next time. */
export class StatebonusWin extends GameWindow {
  declare readonly contentNode: Node;
  declare readonly unDisAttr: Label;

  /** Keeps the attributes and the free bonus points up to date. */
  protected override onLoad() {
    this.listen('UPDATE_ATTR', ([row, change]) => this.updateAttr(row, change));
    this.listen('SHOWBONUS', () => this.initAttrData());
    this.listen('UPDATEHUM', () => this.initAttrData());
    this.initAttrData();
  }

  /** Shows all attributes and the free points. */
  private initAttrData() {
    const rows = previewBonusRows();
    for (const [index, item] of this.contentNode.findComponents(Statebonusitem).entries()) {
      const row = rows[index];
      if (row) item.initData(row, index, Config.g_nBonusPoint);
    }
    this.unDisAttr.text = `${Config.g_nBonusPoint}`;
  }

  /** Moves one point between the free ones and an attribute. */
  private updateAttr(attributeIndex: number, change: UPDATE_ATTR_TYPE) {
    const pendingPoints = Config.g_BonusAbilChg;
    const field = bonusAttributes[attributeIndex]?.field;
    if (!pendingPoints || !field) return;
    const isAdding = change === UPDATE_ATTR_TYPE.PULS;
    const available = isAdding ? Config.g_nBonusPoint : pendingPoints[field];
    if (available <= 0) return;
    const points = isAdding ? 1 : -1;
    pendingPoints[field] += points;
    Config.g_nBonusPoint -= points;
    this.initAttrData();
  }

  /** Sends how the player has spent his bonus points, and closes the window unless that fails. */
  onClickOk() {
    const { g_nBonusPoint: freePoints, g_BonusAbilChg: pendingPoints } = Config;
    const canClose = !pendingPoints || send(sendAdjustBonus(freePoints, pendingPoints));
    if (canClose) this.close();
  }
}

export const stateBonusWin: WindowDefinition = {
  prefab: prefab('prefab/Statebonus/StatebonusWin', bonusLayout, StatebonusWin),
};
