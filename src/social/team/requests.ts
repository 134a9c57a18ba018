import { Config } from '../../defs/config';
import { CM } from '../../defs/ids';
import { type Packet, packet } from '../../net/message';

/** Switches between taking invitations (1) and refusing them (0). */
export const sendGroupMode = (): Packet => packet(CM.GROUPMODE, { param: Config.G_BaseSetList[0]?.val ? 0 : 1 });

/** Removes a member from the team. A captain leaves his team by sending his own name. */
export const sendDelGroupMember = (name: string): Packet => packet(CM.DELGROUPMEMBER, { text: name });

export const sendGroupLeave = (): Packet => packet(CM.GROUPLEAVE);

/** Requests the list of teams nearby. */
export const sendGroupList = (): Packet => packet(CM.GROUPLIST);

export const sendGroupApply = (teamName: string): Packet => packet(CM.GROUPAPPLY, { text: teamName });

// ---- the captain's answers to applicants

export const sendGroupAccept = (name: string): Packet => packet(CM.GROUPACCEPT, { text: name });
export const sendGroupRefuse = (name: string): Packet => packet(CM.GROUPREFUSE, { text: name });
