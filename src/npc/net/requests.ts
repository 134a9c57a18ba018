import { Config } from '../../defs/config';
import { CM } from '../../defs/ids';
import { packet } from '../../net/message';
import { send } from '../../net/send';

/** Tells the NPC that talks what the player chose on his page. */
export const SendNpcCMD = (command: string, param = 0) =>
  send(packet(CM.MERCHANTDLGSELECT, { record: Config.G_NPC_ID, param, text: command }));
