import { Config } from '../defs/config';
import { CM } from '../defs/ids';
import { clock } from '../engine/time/clock';
import { dataToChars } from './bytes';
import { TextReader } from './frame';
import { Gate, LONGEST_SILENCE } from './gate';
import { type GateView, type ReloginView, tellAndRestart } from './host';
import { logReceived } from './log';
import { type Packet, readMessage } from './message';
import { type GateKey, sendmessage } from './send';

/** What the player reads when there is no connection. */
export const GATE_NOTICE = {
  closed: '连接已中断,点击【确定】进行重连',
  failed: '连接服务器失败请稍后再试,点击【确定】进行重连',
};

/** What the login and the role gate share: texts between "#" and "!", and a notice when the connection is lost. */
export class TextGate {
  private readonly reader = new TextReader();
  private readonly gate: Gate = new Gate({
    opened: () => this.opened(),
    received: (data) => this.received(dataToChars(data)),
    lost: (how) => {
      this.closed();
      Config.g_isReLog = false;
      if (this.relogin) this.relogin.lost(GATE_NOTICE[how]);
      else tellAndRestart(GATE_NOTICE[how]);
    },
  });

  private relogin: ReloginView | undefined;
  /** Stops the timer that gives up the connection when the server doesn't answer. */
  private stopWaiting = () => {};

  constructor(
    private readonly key: GateKey,
    private readonly shownView: () => GateView | null,
  ) {}

  /** With `relogin`, the automatic re-login receives the messages instead of the screen. */
  createSocket(host: string, port: number, relogin?: ReloginView) {
    this.relogin = relogin;
    this.stopWaiting();
    this.gate.createSocket(host, port);
  }

  private get view(): GateView | null {
    return this.relogin ?? this.shownView();
  }

  get isConnected(): boolean {
    return this.gate.isConnected;
  }

  activeClose(done?: () => void) {
    this.stopWaiting();
    this.gate.activeClose(() => {
      this.closed();
      done?.();
    });
  }

  /** Sends the first request on an open gate, before the screen sends its own. */
  protected greet() {}

  protected closed() {}

  private opened() {
    this.reader.reset();
    sendmessage.use(this.gate, this.key, (packet) => this.requestSent(packet));
    this.greet();
    this.view?.onSvrConnect();
  }

  /** Every request here is answered, except a login token: after it the player may have to log in by hand. */
  private requestSent({ ident }: Packet) {
    if (ident !== CM.CM_TEST) this.awaitAnswer();
  }

  private awaitAnswer() {
    this.stopWaiting();
    this.stopWaiting = clock.after(LONGEST_SILENCE, () => this.gate.drop());
  }

  private received(text: string) {
    // The re-login waits for one answer after another until it closes the gate. Only this timer notices a missing one.
    if (this.relogin) this.awaitAnswer();
    else this.stopWaiting();
    for (const piece of this.reader.push(text)) {
      const message = readMessage(piece);
      if (!message) {
        console.warn(`text of ${piece.length} characters dropped: no message`);
        continue;
      }
      logReceived(message);
      try {
        this.view?.onMsgFromSvr(message);
      } catch (error) {
        console.error(`message ${message.ident} dropped`, error);
      }
    }
  }
}
