import { CM } from '../../defs/ids';
import { type Packet, packet } from '../../net/message';

interface RedPacketGift {
  readonly amount: number;
  /** Red packets have their own numbers for currencies. */
  readonly currency: number;
  readonly packets: number;
  readonly audience: number;
  /** The greeting. If the packet is for friends, their names precede it. */
  readonly text: string;
}

export const sendRedPack = ({ amount, currency, packets, audience, text }: RedPacketGift): Packet =>
  packet(CM.SENDREDPACKED, { record: amount, param: currency, tag: packets, series: audience, text });

/** Takes a share of a red packet, or only requests the list of shares if the player can't take one. */
export const sendOpenRedPack = (id: number): Packet => packet(CM.OPENREDPACK, { record: id });

/** Adds a note to the player's share. */
export const sendRedPackMsg = (id: number, text: string): Packet => packet(CM.SENDREDPACKEDREPLY, { record: id, text });
