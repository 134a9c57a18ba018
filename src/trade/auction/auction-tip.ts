import type { EditBox } from '../../engine/controls/edit-box';
import { clock } from '../../engine/time/clock';
import { isInFlight } from '../../net/in-flight';
import type { Packet } from '../../net/message';
import { send } from '../../net/send';
import { onShowTip } from '../../ui/alert';
import { Dialog } from '../../ui/kit/index';

/** The highest possible price. */
const bidMaxMoneyNum = 2_100_000_000;
/** Milliseconds that a player needs to notice a corrected amount. */
const AMOUNT_READING_MS = 500;

/** A form of the auction house. It closes when the server has accepted this form's own request. */
export class AuctionTip extends Dialog {
  private sentRequest: Packet | null = null;
  private amountCorrectedAt = Number.NEGATIVE_INFINITY;

  /** Sends a request, whose answer will close the form. */
  protected sendRequest(request: Packet) {
    if (!send(request)) return false;
    this.sentRequest = request;
    return true;
  }

  /** Called when the form shows another item. The answer to the previous request then no longer closes it. */
  protected resetRequest() {
    this.sentRequest = null;
  }

  protected closeIfAnswered() {
    if (this.sentRequest && !isInFlight(this.sentRequest)) this.close();
  }

  /**
   * Closes the form if it has sent its request. Called when the order has gone, or the player's bid is the highest: the
   * server has probably granted the request, though its answer has not come yet.
   */
  protected closeIfSent() {
    if (this.sentRequest) this.close();
  }

  /** Corrects a typed amount to its limits, and shows a notice if it is too high. */
  protected limitAmount(input: EditBox, minAmount: number) {
    const typedAmount = Number(input.text);
    const amount = Math.max(typedAmount, minAmount);
    if (amount > bidMaxMoneyNum) onShowTip('最大金额为21亿');
    input.text = `${Math.min(amount, bidMaxMoneyNum)}`;
    if (Number(input.text) !== typedAmount) this.amountCorrectedAt = clock.monotonic();
  }

  /** False just after an amount was corrected: a player who presses a button now still means the old amount. */
  protected get hasSeenCorrectedAmount() {
    return clock.monotonic() - this.amountCorrectedAt >= AMOUNT_READING_MS;
  }
}
