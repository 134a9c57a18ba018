import type { Packet } from '../../net/message';
import { send } from '../../net/send';
import { sendOpenGuildDlg } from '../../scene/net/requests';
import { sendGuildMemberList, TAB } from './requests';

/** Summaries on their way that only bring the guild's window up to date. They don't open it again. */
let summaries = 0;
let isWanted = true;

/** Asks for a list of the guild's window. */
export function refresh(tab: TAB) {
  isWanted = false;
  if (tab === TAB.INFO) summaries++;
  send(sendGuildMemberList(tab));
}

/** Asks for whatever opens the window. */
export function askForWindow(): Packet[] {
  isWanted = true;
  summaries = 0;
  return [sendOpenGuildDlg()];
}

/** No summary comes: there is another answer, or the line on which it was asked for is lost. */
export function noSummary() {
  summaries = 0;
}

/** Whether the summary that has come opens the window. */
export function summaryOpens(): boolean {
  if (!summaries) return true;
  summaries--;
  return false;
}

/** World lists come with every refreshment; they open the window only for a player who waits for it. */
export const worldListOpens = (): boolean => isWanted;
