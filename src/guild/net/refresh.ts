import { Asked } from '../../net/asked';
import type { Packet } from '../../net/message';
import { send } from '../../net/send';
import { sendOpenGuildDlg } from '../../scene/net/requests';
import { sendGuildMemberList, TAB } from './requests';

/** Requested summaries that only update the guild's window. They must not open it again. */
const refreshments = new Asked<TAB>();
/** Requests whose answer opens a window. Only one is sent at a time: a second world list would close it again. */
const openings = new Asked<TAB>();
let isWanted = true;

/** Asks for a list of the guild's window, which is open. */
export function askForList(tab: TAB): Packet {
  isWanted = false;
  if (tab === TAB.INFO) refreshments.add(tab);
  return sendGuildMemberList(tab);
}
export const refresh = (tab: TAB) => void send(askForList(tab));

/** The request whose answer opens the window. There is none while an earlier one waits for its answer. */
export function askForWindow(): Packet[] {
  isWanted = true;
  refreshments.forget();
  if (openings.waiting.length) return [];
  openings.add(TAB.INFO);
  return [sendOpenGuildDlg()];
}

/** Called when the server sends another answer in place of a summary. */
export function noSummary() {
  refreshments.forget();
  openings.forget();
}

/** Whether the summary that has come opens the window. */
export function summaryOpens(): boolean {
  openings.forget();
  return refreshments.answered() === undefined;
}

/** Whether a world list opens the guild's window. Updates bring such lists too, but open no window. */
export const worldListOpens = (): boolean => isWanted;
