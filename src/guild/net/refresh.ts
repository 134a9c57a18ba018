import { Asked } from '../../net/asked';
import type { Packet } from '../../net/message';
import { send } from '../../net/send';
import { sendOpenGuildDlg } from '../../scene/net/requests';
import { sendGuildMemberList, TAB } from './requests';

/** Requested summaries that only update the guild's window. They must not open it again. */
const updates = new Asked<TAB>();
/** Requests whose answer opens a window. Only one is sent at a time: a second world list would close it again. */
const openings = new Asked<TAB>();
let isWindowWanted = true;

/** Asks for a list of the guild's window, which is open. */
export function askForList(tab: TAB): Packet {
  isWindowWanted = false;
  if (tab === TAB.INFO) updates.add(tab);
  return sendGuildMemberList(tab);
}
export const refresh = (tab: TAB) => void send(askForList(tab));

/** The request whose answer opens the window. There is none while an earlier one waits for its answer. */
export function askForWindow(): Packet[] {
  isWindowWanted = true;
  updates.forget();
  if (openings.waiting.length) return [];
  openings.add(TAB.INFO);
  return [sendOpenGuildDlg()];
}

/** Called when the server sends another answer in place of a summary. */
export function forgetSummaries() {
  updates.forget();
  openings.forget();
}

/** Called when a summary has come. Returns whether it opens the window. */
export function receiveSummary(): boolean {
  openings.forget();
  const update = updates.takeAnswered();
  return update === undefined;
}

/** Whether a world list opens the guild's window. Updates bring such lists too, but open no window. */
export const worldListOpensWindow = (): boolean => isWindowWanted;
