import { Config } from '../../defs/config';
import { CM } from '../../defs/ids';
import { type Packet, packet } from '../../net/message';

/** Asks for the other mode than the one that is noted: 1 takes invitations. */
export const sendGroupMode = (): Packet => packet(CM.GROUPMODE, { param: Config.G_BaseSetList[0]?.val ? 0 : 1 });

/** Sends a member away; a captain names himself to leave. */
export const sendDelGroupMember = (name: string): Packet => packet(CM.DELGROUPMEMBER, { text: name });

export const sendGroupLeave = (): Packet => packet(CM.GROUPLEAVE);

/** Teams nearby. */
export const sendGroupList = (): Packet => packet(CM.GROUPLIST);

export const sendGroupApply = (teamName: string): Packet => packet(CM.GROUPAPPLY, { text: teamName });

// ---- the captain's answer to someone who applies

export const sendGroupAccept = (name: string): Packet => packet(CM.GROUPACCEPT, { text: name });
export const sendGroupRefuse = (name: string): Packet => packet(CM.GROUPREFUSE, { text: name });
