import { CM } from '../../defs/ids';
import { type Packet, packet } from '../../net/message';
import type { Cell } from '../directions';

/** A closed door is in the way. */
export const requestOpenDoor = ({ x, y }: Cell, door: number): Packet =>
  packet(CM.OPENDOOR, { record: door, param: x, tag: y });
