import { Config } from '../../defs/config';
import { plainDigits } from '../../engine/text/plain-digits';
import type { Node } from '../../engine/tree/node';
import { send } from '../../net/send';
import { playMusicFormat } from '../../res/sound/sounds';
import { handlerAlert } from '../../ui/alert';
import { checkAndDestroyNewNpcWin, npcWindow } from '../../ui/npc-window';
import { cleanNpcDiyRes } from '../dialog-pictures';
import { SendNpcCMD } from '../net/requests';
import { closeDialog } from './closing';

/** The server reads such a command as an answer to a question. */
const ANSWER = 99;
const LONGEST = 60;
/** They leave nothing to talk about. */
export const REVIVALS: readonly string[] = ['@原地复活', '@安全复活'];

/** What stands in the first brackets. */
const inBrackets = (text: string) => /\(([^)]*)\)/.exec(text)?.[1];
/** What was typed for a command. A line of its own would be another field. */
function answerTo(command: string, typed: string) {
  const line = typed.replace(/[\r\n\0]/g, '');
  return /integer/i.test(command) ? plainDigits(line) : line;
}

/** A command with what the player typed for it. */
function sendnpccmd(command: string, typed: string) {
  const text = `${command}\r${answerTo(command, typed).slice(0, LONGEST)}`;
  send(SendNpcCMD(text, text.includes('@InPut') ? ANSWER : 0));
}

function promptOf(command: string) {
  return command.includes('@@buildguildnow') ? '请输入行会名称' : inBrackets(command) || '输入信息';
}

/** Tells two links of one place apart, but not those to the next page and to the one after it. */
export const markCommand = (node: Node, command: string) => node.marks.set('about', command.replace(/\d+/g, ''));

/** The player touches something that carries a command. */
export function onCmdClick(command: string) {
  playMusicFormat(Config.S_BUTTON_3);
  if (/@exit/i.test(command) && npcWindow()) return closeDialog();
  if (command.startsWith('@@') && !command.includes('@@dealybme')) {
    handlerAlert({ type: 4, content: promptOf(command), sF: (typed) => sendnpccmd(command, typed) });
    return;
  }
  if (REVIVALS.includes(command)) {
    checkAndDestroyNewNpcWin();
    cleanNpcDiyRes();
  }
  send(SendNpcCMD(command));
}

/** The command behind a hint, without its "@". */
export function sendHintCommand(command: string) {
  playMusicFormat(Config.S_BUTTON_3);
  if (!command.includes('@')) {
    send(SendNpcCMD(`@${command}`));
    if (REVIVALS.includes(`@${command}`)) checkAndDestroyNewNpcWin();
    return;
  }
  const content = command.includes('inputstring') ? (inBrackets(command) ?? '输入信息:') : '';
  handlerAlert({
    type: 4,
    content,
    sF: (typed) => send(SendNpcCMD(`@${command}\r${answerTo(command, typed)}`, ANSWER)),
  });
}
