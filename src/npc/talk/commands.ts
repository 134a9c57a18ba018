import { Config } from '../../defs/config';
import { input } from '../../engine/controls/input';
import { plainDigits } from '../../engine/text/plain-digits';
import { clock } from '../../engine/time/clock';
import type { Node } from '../../engine/tree/node';
import { send } from '../../net/send';
import { playMusicFormat } from '../../res/sound/sounds';
import { handlerAlert } from '../../ui/alert';
import { checkAndDestroyNewNpcWin, npcWindow } from '../../ui/npc-window';
import { cleanNpcDiyRes } from '../dialog-pictures';
import { SendNpcCMD } from '../net/requests';
import { closeDialog } from './closing';

/** With this `param`, the server reads a command as the answer to a question. */
const ANSWER = 99;
const LONGEST = 60;
/** These commands revive the player and close the dialog. */
export const REVIVALS: readonly string[] = ['@原地复活', '@安全复活'];

/** A player who dies while he taps in a fight needs this many milliseconds to see the page that opens. */
const UNSEEN = 1000;
let hasJustFallen = false;
let seenFrom = Number.NEGATIVE_INFINITY;

export function noteFall() {
  hasJustFallen = true;
}

/** Called when a page appears. Early taps are ignored only on the first page after the player's death. */
export function notePage() {
  if (hasJustFallen && Config.roledielock) seenFrom = clock.monotonic() + UNSEEN;
  hasJustFallen = false;
}

/** The text in the first brackets. */
const inBrackets = (text: string) => /\(([^)]*)\)/.exec(text)?.[1];
/** The text that the player typed for a command. Line breaks are removed, because they would start another field. */
function answerTo(command: string, typed: string) {
  const line = typed.replace(/[\r\n\0]/g, '');
  return /integer/i.test(command) ? plainDigits(line) : line;
}

/** Sends a command with the text that the player typed for it. */
function sendnpccmd(command: string, typed: string) {
  const text = `${command}\r${answerTo(command, typed).slice(0, LONGEST)}`;
  const param = text.includes('@InPut') ? ANSWER : 0;
  send(SendNpcCMD(text, param));
}

function promptOf(command: string) {
  return command.includes('@@buildguildnow') ? '请输入行会名称' : inBrackets(command) || '输入信息';
}

/** Lets `isStray` tell links at the same place apart. Without digits, links to page 2 and page 3 count as the same. */
export const markCommand = (node: Node, command: string) => node.marks.set('about', command.replace(/\d+/g, ''));

/** Called when the player presses an element with a command. */
export function onCmdClick(command: string) {
  if (input.pressedAt < seenFrom) return;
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

/** Sends the command of a hint, which is given without its "@". */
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
