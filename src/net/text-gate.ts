import { Config } from '../defs/config';
import { CM } from '../defs/ids';
import { clock } from '../engine/time/clock';
import { dataToChars } from './bytes';
import { TextReader } from './frame';
import { Gate, MAX_SILENCE_MS } from './gate';
import { type GateView, type ReloginView, showRestartNotice } from './host';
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
    onOpen: () => this.onOpened(),
    onData: (data) => this.onReceived(dataToChars(data)),
    onLost: (how) => {
      this.onClosed();
      Config.g_isReLog = false;
      if (this.relogin) this.relogin.onLost(GATE_NOTICE[how]);
      else showRestartNotice(GATE_NOTICE[how]);
    },
  });

  private relogin: ReloginView | undefined;
  /** Stops the timer that gives up the connection when the server doesn't answer. */
  private cancelAnswerTimeout = () => {};

  /** `currentScreen` finds the login or role screen that receives the messages. */
  constructor(
    private readonly gateKey: GateKey,
    private readonly currentScreen: () => GateView | null,
  ) {}

  /** Connects to the server. With `relogin`, the automatic re-login receives the messages instead of the screen. */
  createSocket(host: string, port: number, relogin?: ReloginView) {
    this.relogin = relogin;
    this.cancelAnswerTimeout();
    this.gate.createSocket(host, port);
  }

  /** Who receives the messages. */
  private get view(): GateView | null {
    return this.relogin ?? this.currentScreen();
  }

  get isConnected(): boolean {
    return this.gate.isConnected;
  }

  /** Closes the connection without a notice to the player. `onFinished` runs when it is closed. */
  activeClose(onFinished?: () => void) {
    this.cancelAnswerTimeout();
    this.gate.activeClose(() => {
      this.onClosed();
      onFinished?.();
    });
  }

  /** Sends the first request on an open gate, before the screen sends its own. */
  protected sendGreeting() {}

  /** Called when the connection was lost, and after `activeClose`. */
  protected onClosed() {}

  /** Connected to the login or role server: requests go there from now on, and the screen sends its first one. */
  private onOpened() {
    this.reader.reset();
    sendmessage.useGate(this.gate, this.gateKey, (packet) => this.onRequestSent(packet));
    this.sendGreeting();
    this.view?.onSvrConnect();
  }

  /** Every request here is answered, except a login token: after it the player may have to log in by hand. */
  private onRequestSent({ ident }: Packet) {
    if (ident !== CM.CM_TEST) this.startAnswerTimeout();
  }

  private startAnswerTimeout() {
    this.cancelAnswerTimeout();
    this.cancelAnswerTimeout = clock.after(MAX_SILENCE_MS, () => this.gate.drop());
  }

  private onReceived(text: string) {
    // The re-login waits for one answer after another until it has finished. Only this timer notices a missing one.
    if (this.relogin) this.startAnswerTimeout();
    else this.cancelAnswerTimeout();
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
