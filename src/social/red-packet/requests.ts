import { CM } from '../../defs/ids';
import { type Packet, packet } from '../../net/message';

interface Gift {
  readonly amount: number;
  /** Numbering of red packets. */
  readonly currency: number;
  readonly packets: number;
  readonly audience: number;
  /** The greeting; for friends their names before it. */
  readonly text: string;
}

export const sendRedPack = ({ amount, currency, packets, audience, text }: Gift): Packet =>
  packet(CM.SENDREDPACKED, { record: amount, param: currency, tag: packets, series: audience, text });

/** Takes a share, or asks again who has one. */
export const sendOpenRedPack = (id: number): Packet => packet(CM.OPENREDPACK, { record: id });

/** Leaves a word with one's share. */
export const sendRedPackMsg = (id: number, text: string): Packet => packet(CM.SENDREDPACKEDREPLY, { record: id, text });
