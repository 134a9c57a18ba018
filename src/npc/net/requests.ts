import { Config } from '../../defs/config';
import { CM } from '../../defs/ids';
import { type Packet, packet } from '../../net/message';

/** Sends the command that the player has chosen on the NPC's page. */
export const SendNpcCMD = (command: string, param = 0): Packet =>
  packet(CM.MERCHANTDLGSELECT, { record: Config.G_NPC_ID, param, text: command });

/** Sent when the player taps a task. The server then leads him to the place where it continues. */
export const sendNewTask = (id: number): Packet => packet(CM.NEWTASKOPERATE, { record: id });
