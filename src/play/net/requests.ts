import { CM } from '../../defs/ids';
import { type Packet, packet } from '../../net/message';
import { _MAKELONG } from '../../net/words';
import type { Cell } from '../../world/map/directions';

/** An action of the player himself, a step or a blow, that ends on a cell. */
export const sendRoleMessage = (ident: number, { x, y }: Cell, direction: number): Packet =>
  packet(ident, { record: _MAKELONG(x, y), tag: direction });

/** The player speaks to an NPC. */
export const sendNPCClick = (id: number): Packet => packet(CM.CLICKNPC, { record: id });
