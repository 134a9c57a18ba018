import { Config } from '../defs/config';
import { DELAY_INTERVAL, KEEP_ALIVE_TEXT } from '../defs/provisional/lines';
import { EventMgr } from '../engine/event-bus';
import { clock } from '../engine/time/clock';
import { bytesToChars, charsToBytes, dataToBytes } from './bytes';
import { GameMessage } from './dispatcher';
import { FRAME_KIND, type Frame, FrameReader } from './frame';
import { Gate, socketUrl } from './gate';
import { hideConnectionOverlay, netHost, showConnectionOverlay } from './host';
import { recordEcho } from './in-flight';
import { inflate } from './inflate';
import { refreshviewrange, runLogin } from './requests';
import { send, sendmessage } from './send';

const KEEP_ALIVE_INTERVAL_MS = 2000;
const SILENCE_CHECK_INTERVAL_MS = 100;
const SILENCE_LIMIT_MS = 3 * DELAY_INTERVAL;
/** Some host apps and browsers never report a dead connection: there the gate is given up after a shorter silence. */
const SHORT_SILENCE_LIMIT_MS = 10_000;
/**
 * The most silence that counts between two checks of a gate. After a longer gap the page was asleep or busy, and
 * messages that arrived meanwhile are still unread.
 */
const MAX_CHECK_GAP_MS = 1000;
const RETRY_DELAY_MS = 1000;
const MAX_ATTEMPTS = 5;

/** Whether the client runs where a dead connection may never be reported: in the quorl host app, or in Safari. */
const mayHideDeadConnection = () =>
  Config.quorlAPP ||
  Config.releaseChannel === 'quorl' ||
  /^((?!chrome|android).)*safari/i.test(globalThis.navigator?.userAgent ?? '');

/** The connection to the game gate: keep-alive, latency, and reconnecting after it was lost. */
class GameGate {
  private readonly reader = new FrameReader();
  private readonly gate: Gate = new Gate({
    onOpen: () => this.onOpened(),
    onData: (data) => this.onReceived(dataToBytes(data)),
    onLost: () => this.onLost(),
  });
  private host = '';
  private port = 0;
  /** Attempts to reconnect since the server last sent a message. A gate that only opens doesn't reset them. */
  private attempts = 0;
  /** The gate has already opened since `createSocket`: the next opening is a reconnect. */
  private hasOpened = false;
  /** The gate has reconnected, but the server has sent nothing yet. Until it does, it reads no requests. */
  private awaitsFirstMessage = false;
  /** A notice is open whose button starts new attempts. */
  private isNoticeOpen = false;
  private cancelRetry = () => {};
  private stopTimers = () => {};
  /** When the keep-alives were sent that have not been echoed yet. */
  private pendingKeepAlives: number[] = [];
  /** When the gate opened, an echo arrived or a missing one was reported, whichever was last. */
  private lastEchoAt = 0;
  /** Milliseconds without a message while the page was awake and visible. */
  private silentMs = 0;
  private lastCheckAt = 0;

  /** Connects to the game server, unless it is connected there already or the address is invalid. */
  createSocket(host: string, port: number) {
    const isConnectedThere = this.isConnected && host === this.host && port === this.port;
    // An invalid address is refused and changes nothing.
    if (!isConnectedThere && socketUrl(host, port)) {
      this.cancelRetry();
      this.stopTimers();
      this.host = host;
      this.port = port;
      this.attempts = 0;
      this.isNoticeOpen = false;
      this.hasOpened = false;
    }
    this.gate.createSocket(host, port);
  }

  get isConnected(): boolean {
    return this.gate.isConnected;
  }

  /** True after `activeClose`, until the gate is opened again. */
  get activeCloseHandle(): boolean {
    return this.gate.activeCloseHandle;
  }

  /** Closes the connection for good: no attempt to reconnect follows. */
  activeClose(onClosed?: () => void) {
    this.cancelRetry();
    this.stopTimers();
    this.reader.reset();
    this.gate.activeClose(onClosed);
  }

  /** Makes one attempt to reconnect. After five in a row, a notice lets the player start new ones. */
  reConnect() {
    this.cancelRetry();
    // The automatic login (`g_isReLog`) opens the connection itself.
    if (this.isConnected || this.activeCloseHandle || Config.g_isReLog || this.isNoticeOpen) return;
    if (this.attempts < MAX_ATTEMPTS) {
      this.attempts += 1;
      showConnectionOverlay();
      this.gate.createSocket(this.host, this.port);
      return;
    }
    this.isNoticeOpen = true;
    hideConnectionOverlay();
    netHost.showNotice('网络中断请点击【确定】重连', () => {
      this.isNoticeOpen = false;
      this.attempts = 0;
      this.retryLater();
    });
  }

  private retryLater() {
    this.cancelRetry();
    this.cancelRetry = clock.after(RETRY_DELAY_MS, () => this.reConnect());
  }

  private onLost() {
    this.stopTimers();
    if (this.attempts < MAX_ATTEMPTS) this.retryLater();
    // Without attempts left, this shows the notice.
    else this.reConnect();
  }

  private onOpened() {
    const isReconnect = this.hasOpened;
    this.hasOpened = true;
    this.reader.reset();
    // The player is connected again: a return to the foreground needs no new login.
    Config.readyRelogin = false;
    sendmessage.useGate(this.gate, isReconnect ? 'game_gate_relink' : 'game_gate');
    this.startTimers();
    Config.CurScene?.onSvrConnect?.();
    // `onSvrConnect` sends the run-login line. Before it the server doesn't know who the player is.
    if (isReconnect) this.Refreshviewrange();
  }

  /** Asks for everything in view once more. The lost-connection overlay is hidden when the answer arrives. */
  Refreshviewrange() {
    send(refreshviewrange());
    this.awaitsFirstMessage = true;
  }

  /** After a reconnect, the server has sent its first message. */
  private onFirstMessage() {
    this.awaitsFirstMessage = false;
    hideConnectionOverlay();
  }

  /** Sends the first line on a new connection, which identifies the player and his character. */
  sendRunLogin(uid: string, name: string, code: string) {
    const isReconnect = sendmessage.gateKey === 'game_gate_relink';
    sendmessage.sendLine(runLogin(uid, name, code, isReconnect));
  }

  private startTimers() {
    this.stopTimers();
    const now = clock.monotonic();
    this.pendingKeepAlives = [];
    this.lastEchoAt = now;
    this.lastCheckAt = now;
    this.silentMs = 0;
    const stopKeepAlive = clock.every(KEEP_ALIVE_INTERVAL_MS, () => {
      this.pendingKeepAlives.push(clock.monotonic());
      this.sendKeepAlive();
    });
    const stopSilenceCheck = clock.every(SILENCE_CHECK_INTERVAL_MS, () => this.checkSilence());
    this.stopTimers = () => {
      stopKeepAlive();
      stopSilenceCheck();
    };
  }

  /** Gives up a connection over which nothing arrives any more. */
  private checkSilence() {
    const now = clock.monotonic();
    // Without any answer, the limit is shown as the latency.
    if (now - this.lastEchoAt >= SILENCE_LIMIT_MS) {
      this.lastEchoAt = now;
      EventMgr.raiseEvent('DELAY_TIME', SILENCE_LIMIT_MS);
    }
    // After a longer gap the page was asleep or busy, and hasn't yet read what arrived meanwhile.
    const elapsed = Math.min(now - this.lastCheckAt, MAX_CHECK_GAP_MS);
    this.lastCheckAt = now;
    this.silentMs = Config.isForeground ? this.silentMs + elapsed : 0;
    const limit = mayHideDeadConnection() ? SHORT_SILENCE_LIMIT_MS : SILENCE_LIMIT_MS;
    if (this.silentMs > limit) this.gate.drop();
  }

  private sendKeepAlive() {
    this.gate.send(charsToBytes(KEEP_ALIVE_TEXT));
  }

  private onReceived(bytes: Uint8Array) {
    this.silentMs = 0;
    try {
      for (const frame of this.reader.push(bytes)) this.handleFrame(frame);
    } catch (error) {
      // Nobody knows where the next frame begins: only a new connection helps.
      console.error('the game gate lost its place in the stream', error);
      this.gate.drop();
    }
  }

  private handleFrame({ kind, body }: Frame) {
    if (kind === FRAME_KIND.keepAlive) return this.sendKeepAlive();
    const bytes = kind === FRAME_KIND.zlibText ? inflate(body) : body;
    if (!bytes) return console.warn(`frame of ${body.length} bytes dropped: cannot be inflated`);
    const text = bytesToChars(bytes);
    if (text === KEEP_ALIVE_TEXT) return this.onEcho();
    this.attempts = 0;
    if (this.awaitsFirstMessage) this.onFirstMessage();
    GameMessage.onMsgFromSvr(text);
  }

  /** The server has answered a keep-alive: the time that this took is shown as the latency. */
  private onEcho() {
    this.lastEchoAt = clock.monotonic();
    const sentAt = this.pendingKeepAlives.shift();
    if (sentAt === undefined) return;
    const latencyMs = recordEcho(sentAt);
    EventMgr.raiseEvent('DELAY_TIME', Math.round(latencyMs));
  }
}

export const gameSocket = new GameGate();
