import { Asked } from '../../net/asked';
import type { Packet } from '../../net/message';
import { send } from '../../net/send';
import { sendOpenGuildDlg } from '../../scene/net/requests';
import { sendGuildMemberList, TAB } from './requests';

/** Summaries on their way that only bring the guild's window up to date. They don't open it again. */
const refreshments = new Asked<TAB>();
/** What is to open a window. A world list that comes twice would close it again. */
const openings = new Asked<TAB>();
let isWanted = true;

/** Asks for a list of the guild's window, which is open. */
export function askForList(tab: TAB): Packet {
  isWanted = false;
  if (tab === TAB.INFO) refreshments.add(tab);
  return sendGuildMemberList(tab);
}
export const refresh = (tab: TAB) => void send(askForList(tab));

/** Asks for whatever opens the window. */
export function askForWindow(): Packet[] {
  isWanted = true;
  refreshments.forget();
  if (openings.waiting.length) return [];
  openings.add(TAB.INFO);
  return [sendOpenGuildDlg()];
}

/** No summary comes: there is another answer. */
export function noSummary() {
  refreshments.forget();
  openings.forget();
}

/** Whether the summary that has come opens the window. */
export function summaryOpens(): boolean {
  openings.forget();
  return refreshments.answered() === undefined;
}

/** World lists come with every refreshment; they open the window only for a player who waits for it. */
export const worldListOpens = (): boolean => isWanted;
