import { Config } from '../defs/config';
import { CM } from '../defs/ids';
import { EventMgr } from '../engine/event-bus';
import { charsToBytes } from './bytes';
import type { Gate } from './gate';
import { clearInFlight, isInFlight, trackRequest } from './in-flight';
import { logSent, logUnsent } from './log';
import { encodePacket, type Packet } from './message';
import { clearUnansweredRequests } from './unanswered-requests';

/** Which gate the requests go to. "game_gate_relink" is the game gate after a reconnect. */
export type GateKey = '' | 'login_gate' | 'role_gate' | 'game_gate' | 'game_gate_relink';

class Sendmessage {
  /** The gate that requests go to; without one they are dropped. */
  clsocket: Gate | null = null;
  gateKey: GateKey = '';
  /** Each text has the next digit: 9 is followed by 0. */
  private sequenceDigit = 0;
  private onSent: (packet: Packet) => void = () => {};

  /** From now on requests go to this server connection. `onSent` is called with each one that is sent. */
  useGate(gate: Gate, key: GateKey, onSent: (packet: Packet) => void = () => {}) {
    this.clsocket = gate;
    this.onSent = onSent;
    this.gateKey = key;
    clearInFlight();
    clearUnansweredRequests();
    EventMgr.raiseEvent('GATE_CHANGED');
  }

  /**
   * Sends a request. False when it wasn't sent, such as without a connection, or while the same request still waits for
   * its answer. A caller that has taken an item out of a list for it must then put the item back.
   */
  sendPacket(packet: Packet): boolean {
    const isInWorld = this.gateKey.startsWith('game_gate');
    // `verify_through` switches all requests on. In the world, nobody answers the one for the account's characters.
    if (!Config.verify_through || (packet.ident === CM.QUERYCHR && isInWorld)) return false;
    if (isInFlight(packet)) {
      logUnsent(packet, 'the same request still waits for its answer');
      return false;
    }
    if (!this.sendLine(encodePacket(packet))) {
      logUnsent(packet, 'there is no connection');
      return false;
    }
    trackRequest(packet);
    logSent(packet);
    this.onSent(packet);
    return true;
  }

  /** Sends any text, with the marks of a client packet around it. */
  sendLine(text: string): boolean {
    const nextDigit = (this.sequenceDigit + 1) % 10;
    const isSent = this.clsocket?.send(charsToBytes(`#${nextDigit}${text}!`)) ?? false;
    if (isSent) this.sequenceDigit = nextDigit;
    return isSent;
  }
}

export const sendmessage = new Sendmessage();

/** Sends a request. Every request has to go through this function. */
export const send = (packet: Packet): boolean => sendmessage.sendPacket(packet);
