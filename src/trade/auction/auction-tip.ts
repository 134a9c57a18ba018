import type { EditBox } from '../../engine/controls/edit-box';
import { clock } from '../../engine/time/clock';
import type { Packet } from '../../net/message';
import { send } from '../../net/send';
import { isUnderWay } from '../../net/under-way';
import { onShowTip } from '../../ui/alert';
import { Dialog } from '../../ui/kit/index';

/** The highest possible price. */
const bidMaxMoneyNum = 2_100_000_000;
/** Milliseconds that it takes to read an amount. */
const READING_TIME = 500;

/** A form of the auction house. It closes when the server has accepted this form's own request. */
export class AuctionTip extends Dialog {
  private request: Packet | null = null;
  private correctedAt = Number.NEGATIVE_INFINITY;

  protected ask(request: Packet) {
    if (!send(request)) return false;
    this.request = request;
    return true;
  }

  /** Called when the form gets another subject. The answer to the former request then no longer closes it. */
  protected beginAnew() {
    this.request = null;
  }

  protected closeIfAnswered() {
    if (this.request && !isUnderWay(this.request)) this.close();
  }

  /**
   * Closes the form if it has sent its request. Called when the list of orders shows that the request may have been
   * granted, because another would be refused.
   */
  protected closeIfSent() {
    if (this.request) this.close();
  }

  /** Corrects a typed amount to its limits, and shows a notice if it is too high. */
  protected limitAmount(box: EditBox, least: number) {
    const typed = Number(box.text);
    const amount = Math.max(typed, least);
    if (amount > bidMaxMoneyNum) onShowTip('最大金额为21亿');
    box.text = `${Math.min(amount, bidMaxMoneyNum)}`;
    if (Number(box.text) !== typed) this.correctedAt = clock.monotonic();
  }

  /** False just after an amount was corrected: a player who presses a button now still means the old amount. */
  protected get isAmountRead() {
    return clock.monotonic() - this.correctedAt >= READING_TIME;
  }
}
