import { Config } from '../defs/config';
import { DELAY_INTERVAL, KEEP_ALIVE } from '../defs/provisional/lines';
import { EventMgr } from '../engine/event-bus';
import { clock } from '../engine/time/clock';
import { bytesToChars, charsToBytes, dataToBytes } from './bytes';
import { GameMessage } from './dispatcher';
import { FRAME, type Frame, FrameReader } from './frame';
import { Gate, socketUrl } from './gate';
import { hideConnectionOverlay, netHost, showConnectionOverlay } from './host';
import { inflate } from './inflate';
import { refreshviewrange, runLogin } from './requests';
import { send, sendmessage } from './send';
import { noteEcho } from './under-way';

const KEEP_ALIVE_TIME = 2000;
const WATCH_TIME = 100;
const SILENCE_LIMIT = 3 * DELAY_INTERVAL;
/** Some host apps and browsers never report a dead connection: there the gate is given up after a shorter silence. */
const SHORT_SILENCE_LIMIT = 10_000;
/**
 * The most silence that counts between two checks of a gate. After a longer gap the page was asleep or busy, and
 * messages that arrived meanwhile are still unread.
 */
const LONGEST_GAP = 1000;
const RETRY_TIME = 1000;
const TRIES = 5;

const hidesDeadConnections = () =>
  Config.quorlAPP ||
  Config.releaseChannel === 'quorl' ||
  /^((?!chrome|android).)*safari/i.test(globalThis.navigator?.userAgent ?? '');

/** The connection to the game gate: keep-alive, latency, and reconnecting after it was lost. */
class GameGate {
  private readonly reader = new FrameReader();
  private readonly gate: Gate = new Gate({
    opened: () => this.opened(),
    received: (data) => this.received(dataToBytes(data)),
    lost: () => this.lost(),
  });
  private host = '';
  private port = 0;
  /** Attempts to reconnect since the server last sent a message. A gate that only opens doesn't reset them. */
  private tries = 0;
  /** The gate has already opened since `createSocket`: the next opening is a reconnect. */
  private wasOpen = false;
  /** The gate has reconnected, but the server has sent nothing yet. Until it does, it reads no requests. */
  private isSilent = false;
  /** A notice is open whose button starts new attempts. */
  private isAsking = false;
  private cancelRetry = () => {};
  private stopTimers = () => {};
  /** When the keep-alives were sent that have not been echoed yet. */
  private unechoed: number[] = [];
  /** When the gate opened, an echo arrived or a missing one was reported, whichever was last. */
  private lastEchoAt = 0;
  /** Milliseconds without a message while the page was awake and visible. */
  private silence = 0;
  private lastCheckAt = 0;

  createSocket(host: string, port: number) {
    const isConnectedThere = this.isConnected && host === this.host && port === this.port;
    // An invalid address is refused and changes nothing.
    if (!isConnectedThere && socketUrl(host, port)) {
      this.cancelRetry();
      this.stopTimers();
      this.host = host;
      this.port = port;
      this.tries = 0;
      this.isAsking = false;
      this.wasOpen = false;
    }
    this.gate.createSocket(host, port);
  }

  get isConnected(): boolean {
    return this.gate.isConnected;
  }

  get activeCloseHandle(): boolean {
    return this.gate.activeCloseHandle;
  }

  /** Closes the gate for good: no further attempt to reconnect follows. */
  activeClose(done?: () => void) {
    this.cancelRetry();
    this.stopTimers();
    this.reader.reset();
    this.gate.activeClose(done);
  }

  /** Makes one attempt to reconnect. After five in a row, a notice lets the player start new ones. */
  reConnect() {
    this.cancelRetry();
    if (this.isConnected || this.activeCloseHandle || Config.g_isReLog || this.isAsking) return;
    if (this.tries < TRIES) {
      this.tries += 1;
      showConnectionOverlay();
      this.gate.createSocket(this.host, this.port);
      return;
    }
    this.isAsking = true;
    hideConnectionOverlay();
    netHost.notice('网络中断请点击【确定】重连', () => {
      this.isAsking = false;
      this.tries = 0;
      this.retryLater();
    });
  }

  private retryLater() {
    this.cancelRetry();
    this.cancelRetry = clock.after(RETRY_TIME, () => this.reConnect());
  }

  private lost() {
    this.stopTimers();
    if (this.tries < TRIES) this.retryLater();
    else this.reConnect();
  }

  private opened() {
    const isReconnect = this.wasOpen;
    this.wasOpen = true;
    this.reader.reset();
    Config.readyRelogin = false;
    sendmessage.use(this.gate, isReconnect ? 'game_gate_relink' : 'game_gate');
    this.startTimers();
    Config.CurScene?.onSvrConnect?.();
    // `onSvrConnect` sends the run-login line. Before it the server doesn't know who the player is.
    if (isReconnect) this.Refreshviewrange();
  }

  /** Asks for everything in view once more. The lost-connection overlay is hidden when the answer arrives. */
  Refreshviewrange() {
    send(refreshviewrange());
    this.isSilent = true;
  }

  /** The server has sent its first message after a reconnect. */
  private welcomed() {
    this.isSilent = false;
    hideConnectionOverlay();
  }

  /** Sends the first line on an open gate, which identifies the player and his character. */
  sendRunLogin(uid: string, name: string, code: string) {
    const isReconnect = sendmessage.gateKey === 'game_gate_relink';
    sendmessage.sendLine(runLogin(uid, name, code, isReconnect));
  }

  private startTimers() {
    this.stopTimers();
    const now = clock.monotonic();
    this.unechoed = [];
    this.lastEchoAt = now;
    this.lastCheckAt = now;
    this.silence = 0;
    const stopKeepAlive = clock.every(KEEP_ALIVE_TIME, () => {
      this.unechoed.push(clock.monotonic());
      this.sendKeepAlive();
    });
    const stopWatch = clock.every(WATCH_TIME, () => this.watch());
    this.stopTimers = () => {
      stopKeepAlive();
      stopWatch();
    };
  }

  private watch() {
    const now = clock.monotonic();
    if (now - this.lastEchoAt >= SILENCE_LIMIT) {
      this.lastEchoAt = now;
      EventMgr.raiseEvent('DELAY_TIME', SILENCE_LIMIT);
    }
    const gap = Math.min(now - this.lastCheckAt, LONGEST_GAP);
    this.lastCheckAt = now;
    this.silence = Config.isForeground ? this.silence + gap : 0;
    const limit = hidesDeadConnections() ? SHORT_SILENCE_LIMIT : SILENCE_LIMIT;
    if (this.silence > limit) this.gate.drop();
  }

  private sendKeepAlive() {
    this.gate.send(charsToBytes(KEEP_ALIVE));
  }

  private received(bytes: Uint8Array) {
    this.silence = 0;
    try {
      for (const frame of this.reader.push(bytes)) this.handle(frame);
    } catch (error) {
      console.error('the game gate lost its place in the stream', error);
      this.gate.drop();
    }
  }

  private handle({ kind, body }: Frame) {
    if (kind === FRAME.keepAlive) return this.sendKeepAlive();
    const bytes = kind === FRAME.zlibText ? inflate(body) : body;
    if (!bytes) return console.warn(`frame of ${body.length} bytes dropped: cannot be inflated`);
    const text = bytesToChars(bytes);
    if (text === KEEP_ALIVE) return this.echoed();
    this.tries = 0;
    if (this.isSilent) this.welcomed();
    GameMessage.onMsgFromSvr(text);
  }

  private echoed() {
    this.lastEchoAt = clock.monotonic();
    const sentAt = this.unechoed.shift();
    if (sentAt === undefined) return;
    const roundTrip = noteEcho(sentAt);
    EventMgr.raiseEvent('DELAY_TIME', Math.round(roundTrip));
  }
}

export const gameSocket = new GameGate();
