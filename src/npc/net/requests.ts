import { Config } from '../../defs/config';
import { CM } from '../../defs/ids';
import { type Packet, packet } from '../../net/message';

/** Tells the NPC that talks what the player chose on his page. */
export const SendNpcCMD = (command: string, param = 0): Packet =>
  packet(CM.MERCHANTDLGSELECT, { record: Config.G_NPC_ID, param, text: command });

/** The player taps a task: the server leads him on. */
export const sendNewTask = (id: number): Packet => packet(CM.NEWTASKOPERATE, { record: id });
