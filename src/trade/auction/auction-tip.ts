import type { Packet } from '../../net/message';
import { send } from '../../net/send';
import { isUnderWay } from '../../net/under-way';
import { Dialog } from '../../ui/kit/index';

/** A form of the auction house. It closes when the server has agreed to what was asked from it, and to nothing else. */
export class AuctionTip extends Dialog {
  private request: Packet | null = null;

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
}
