import { Component } from '../engine/tree/component';
import type { GateView } from '../net/host';
import type { Message } from '../net/message';

/** A view of the launch scene that talks with a gate; the gates find it by its node. */
export abstract class GateScreen extends Component implements GateView {
  abstract onSvrConnect(): void;
  abstract onMsgFromSvr(message: Message): void;
}
