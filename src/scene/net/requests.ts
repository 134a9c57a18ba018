import { CM } from '../../defs/ids';
import { type Packet, packet } from '../../net/message';
import type { Cell } from '../../world/map/directions';

/** Confirms the notice after the run-login: the player comes into the world. */
export const answerNotice = (): Packet => packet(CM.NOTICE_REPLY);

export const sendOpenMinimap = (): Packet => packet(CM.WANTMINIMAP);

/** The player leaves the world. */
export const SendExitToLogin = (): Packet => packet(CM.SOFTCLOSE);

/** The hero guards a cell. */
export const heroGuard = ({ x, y }: Cell): Packet => packet(CM.HEROPROTECT, { param: x, tag: y });

export const sendHeroList = (): Packet => packet(CM.HEROLIST);
