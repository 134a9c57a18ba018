import { CM } from '../../defs/ids';
import { asRoutine } from '../../net/in-flight';
import { type Packet, packet } from '../../net/message';
import { _MAKELONG } from '../../net/words';
import type { Cell } from '../map/directions';

/** Asks the server to open a door. */
export const requestOpenDoor = ({ x, y }: Cell, door: number): Packet =>
  asRoutine(packet(CM.OPENDOOR, { record: door, param: x, tag: y }));

/** Picks up the item on a cell. */
export const ClickMapItem = ({ x, y }: Cell): Packet => asRoutine(packet(CM.PICKUP, { param: x, tag: y }));

/** Tells the server that the player turned. */
export const ChangDir = ({ x, y }: Cell, direction: number): Packet =>
  asRoutine(packet(CM.TURN, { record: _MAKELONG(x, y), tag: direction }));

/** Asks for the status of an actor that has just come into view. */
export const getObjState = (id: number): Packet => asRoutine(packet(CM.GETSTATUSCHANGED, { record: id }));
