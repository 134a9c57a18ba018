import { Config } from '../defs/config';
import { CM } from '../defs/ids';
import { EventMgr } from '../engine/event-bus';
import { forgetAsked } from './asked';
import { charsToBytes } from './bytes';
import type { Gate } from './gate';
import { logSent, logUnsent } from './log';
import { messageText, type Packet } from './message';
import { forgetSent, isUnderWay, noteSent } from './under-way';

/** Which gate the requests go to. "game_gate_relink" is the game gate after a reconnect. */
export type GateKey = '' | 'login_gate' | 'role_gate' | 'game_gate' | 'game_gate_relink';

class Sendmessage {
  /** The gate that requests go to; without one they are dropped. */
  clsocket: Gate | null = null;
  gateKey: GateKey = '';
  private digit = 0;
  private onSent: (packet: Packet) => void = () => {};

  /** `onSent` is called with each request that is sent through this gate. */
  use(gate: Gate, key: GateKey, onSent: (packet: Packet) => void = () => {}) {
    this.clsocket = gate;
    this.onSent = onSent;
    this.gateKey = key;
    forgetSent();
    forgetAsked();
    EventMgr.raiseEvent('GATE_CHANGED');
  }

  /**
   * False when the request wasn't sent: no gate is open, or the same request still waits for its answer. If the caller
   * has taken an item out of a list for it, he must put the item back.
   */
  sendPacket(packet: Packet): boolean {
    const inWorld = this.gateKey.startsWith('game_gate');
    if (!Config.verify_through || (packet.ident === CM.QUERYCHR && inWorld)) return false;
    if (isUnderWay(packet)) {
      logUnsent(packet, 'the same request still waits for its answer');
      return false;
    }
    if (!this.sendLine(messageText(packet))) {
      logUnsent(packet, 'there is no connection');
      return false;
    }
    noteSent(packet);
    logSent(packet);
    this.onSent(packet);
    return true;
  }

  /** Sends any text, with the marks of a client packet around it. */
  sendLine(text: string): boolean {
    const digit = (this.digit + 1) % 10;
    const isSent = this.clsocket?.send(charsToBytes(`#${digit}${text}!`)) ?? false;
    if (isSent) this.digit = digit;
    return isSent;
  }
}

export const sendmessage = new Sendmessage();

/** Sends a request. Every request has to go through this function. */
export const send = (packet: Packet): boolean => sendmessage.sendPacket(packet);
