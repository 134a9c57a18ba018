import { Config } from '../../defs/config';
import { input } from '../../engine/controls/input';
import { toAsciiDigits } from '../../engine/text/plain-digits';
import { clock } from '../../engine/time/clock';
import type { Node } from '../../engine/tree/node';
import { send } from '../../net/send';
import { playMusicFormat } from '../../res/sound/sounds';
import { ALERT_TYPE, handlerAlert } from '../../ui/alert';
import { checkAndDestroyNewNpcWin, npcWindowNode } from '../../ui/npc-window';
import { cleanNpcDiyRes } from '../dialog-pictures';
import { SendNpcCMD } from '../net/requests';
import { closeDialog } from './closing';

/** With this `param`, the server reads a command as the answer to a question. */
const PARAM_ANSWER = 99;
const MAX_ANSWER_LENGTH = 60;
/** These commands revive the player and close the dialog. */
export const REVIVAL_COMMANDS: readonly string[] = ['@原地复活', '@安全复活'];

/** A player who dies while he taps in a fight needs this many milliseconds to see the page that opens. */
const IGNORED_TAPS_MS = 1000;
let hasJustDied = false;
let tapsIgnoredUntil = Number.NEGATIVE_INFINITY;

/** Called when the player has died. The next page then ignores early taps, which are still meant for the fight. */
export function onPlayerDeath() {
  hasJustDied = true;
}

/** Called when a page appears. Early taps are ignored only on the first page after the player's death. */
export function onPageShown() {
  if (hasJustDied && Config.roledielock) tapsIgnoredUntil = clock.monotonic() + IGNORED_TAPS_MS;
  hasJustDied = false;
}

/** Finds the text in the first brackets. */
const textInBrackets = (text: string) => /\(([^)]*)\)/.exec(text)?.[1];

/** Cleans the text that the player typed for a command. Line breaks are removed: they would start another field. */
function cleanAnswer(command: string, typed: string) {
  const line = typed.replace(/[\r\n\0]/g, '');
  return /integer/i.test(command) ? toAsciiDigits(line) : line;
}

/** Sends a command to the NPC, with the text that the player typed for it. "@InPut" commands answer a question. */
function sendnpccmd(command: string, typed: string) {
  const text = `${command}\r${cleanAnswer(command, typed).slice(0, MAX_ANSWER_LENGTH)}`;
  const isAnswer = text.includes('@InPut');
  send(isAnswer ? SendNpcCMD(text, PARAM_ANSWER) : SendNpcCMD(text));
}

/** The question that asks the player for the text of a command. */
function questionFor(command: string) {
  return command.includes('@@buildguildnow') ? '请输入行会名称' : textInBrackets(command) || '输入信息';
}

/** Lets `isStray` tell links at the same place apart. Without digits, links to page 2 and page 3 count as the same. */
export const markCommand = (node: Node, command: string) => node.userData.set('about', command.replace(/\d+/g, ''));

/** Called when the player presses a part of an NPC's page that has a command. */
export function onCmdClick(command: string) {
  // The player has just died, and this tap was still meant for the fight.
  if (input.pressedAt < tapsIgnoredUntil) return;
  playMusicFormat(Config.S_BUTTON_3);
  if (/@exit/i.test(command) && npcWindowNode()) return closeDialog();
  // "@@" means that the player types a text for the command. The server needs none for the one exception.
  if (command.startsWith('@@') && !command.includes('@@dealybme')) {
    handlerAlert({
      type: ALERT_TYPE.TEXT_FORM,
      content: questionFor(command),
      sF: (typed) => sendnpccmd(command, typed),
    });
    return;
  }
  // The dead player has chosen how to revive, so the page has done its work.
  if (REVIVAL_COMMANDS.includes(command)) {
    checkAndDestroyNewNpcWin();
    cleanNpcDiyRes();
  }
  send(SendNpcCMD(command));
}

/** Sends the command of a hint, given without its first "@". With a second one, the player types a text for the NPC. */
export function sendHintCommand(command: string) {
  playMusicFormat(Config.S_BUTTON_3);
  if (!command.includes('@')) {
    send(SendNpcCMD(`@${command}`));
    // The dead player has chosen how to revive, so the page has done its work.
    if (REVIVAL_COMMANDS.includes(`@${command}`)) checkAndDestroyNewNpcWin();
    return;
  }
  const content = command.includes('inputstring') ? (textInBrackets(command) ?? '输入信息:') : '';
  handlerAlert({
    type: ALERT_TYPE.TEXT_FORM,
    content,
    sF: (typed) => send(SendNpcCMD(`@${command}\r${cleanAnswer(command, typed)}`, PARAM_ANSWER)),
  });
}
