import { Config } from '../../defs/config';
import { CM } from '../../defs/ids';
import { clock } from '../../engine/time/clock';
import { packet } from '../../net/message';
import { send } from '../../net/send';

/** Tells the NPC that talks what the player chose on his page. */
export const SendNpcCMD = (command: string, param = 0) =>
  send(packet(CM.MERCHANTDLGSELECT, { record: Config.G_NPC_ID, param, text: command }));

/** Milliseconds between two taps on tasks that both count. */
const TASK_PAUSE = 600;

/** The player taps a task: the server leads him on. */
export function sendNewTask(id: number) {
  const now = clock.monotonic();
  const last = Config.g_newTaskClickTick;
  if (last && now - last <= TASK_PAUSE) return;
  Config.g_newTaskClickTick = now;
  send(packet(CM.NEWTASKOPERATE, { record: id }));
}
