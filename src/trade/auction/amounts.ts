import type { EditBox } from '../../engine/controls/edit-box';
import { onShowTip } from '../../ui/alert';

/** The most that anything may cost. */
const bidMaxMoneyNum = 2_100_000_000;

/** Puts a typed amount within its bounds, and tells of the upper one. */
export function limitAmount(box: EditBox, least: number) {
  const amount = Math.max(Number.parseInt(box.text, 10) || 0, least);
  if (amount > bidMaxMoneyNum) onShowTip('最大金额为21亿');
  box.text = `${Math.min(amount, bidMaxMoneyNum)}`;
}
