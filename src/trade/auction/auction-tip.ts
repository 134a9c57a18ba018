import type { EditBox } from '../../engine/controls/edit-box';
import { clock } from '../../engine/time/clock';
import type { Packet } from '../../net/message';
import { send } from '../../net/send';
import { isUnderWay } from '../../net/under-way';
import { onShowTip } from '../../ui/alert';
import { Dialog } from '../../ui/kit/index';

/** The most that anything may cost. */
const bidMaxMoneyNum = 2_100_000_000;
/** Milliseconds that it takes to read an amount. */
const READING_TIME = 500;

/** A form of the auction house. It closes when the server has agreed to what was asked from it, and to nothing else. */
export class AuctionTip extends Dialog {
  private request: Packet | null = null;
  private correctedAt = Number.NEGATIVE_INFINITY;

  protected ask(request: Packet) {
    if (!send(request)) return false;
    this.request = request;
    return true;
  }

  /** From now on the form is about something else. */
  protected beginAnew() {
    this.request = null;
  }

  protected agreed() {
    if (this.request && !isUnderWay(this.request)) this.close();
  }

  /** Puts a typed amount within its bounds, and tells of the upper one. */
  protected limitAmount(box: EditBox, least: number) {
    const typed = Number(box.text);
    const amount = Math.max(typed, least);
    if (amount > bidMaxMoneyNum) onShowTip('最大金额为21亿');
    box.text = `${Math.min(amount, bidMaxMoneyNum)}`;
    if (Number(box.text) !== typed) this.correctedAt = clock.monotonic();
  }

  /** Whoever presses a button as an amount changes means the one before. */
  protected get isRead() {
    return clock.monotonic() - this.correctedAt >= READING_TIME;
  }
}
