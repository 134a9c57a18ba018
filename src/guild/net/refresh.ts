import type { Packet } from '../../net/message';
import { send } from '../../net/send';
import { UnansweredRequests } from '../../net/unanswered-requests';
import { sendOpenGuildDlg } from '../../scene/net/requests';
import { GUILD_TAB, sendGuildMemberList } from './requests';

/** Requested summaries that only update the guild's window. They must not open it again. */
const pendingUpdates = new UnansweredRequests<GUILD_TAB>();
/** Requests whose answer opens a window. Only one is sent at a time: a second world list would close it again. */
const pendingOpenings = new UnansweredRequests<GUILD_TAB>();
/** Whether the last request was to open the window. */
let isWindowWanted = true;

/** The request for a list of the guild's window, which is already open. */
export function buildListRequest(tab: GUILD_TAB): Packet {
  isWindowWanted = false;
  if (tab === GUILD_TAB.INFO) pendingUpdates.add(tab);
  return sendGuildMemberList(tab);
}

/** Asks for the list of a tab again. */
export const refreshTab = (tab: GUILD_TAB) => void send(buildListRequest(tab));

/** The request whose answer opens the window. There is none while an earlier one waits for its answer. */
export function buildOpenRequests(): Packet[] {
  isWindowWanted = true;
  pendingUpdates.clear();
  if (pendingOpenings.pendingSubjects.length) return [];
  pendingOpenings.add(GUILD_TAB.INFO);
  return [sendOpenGuildDlg()];
}

/** Called when the server sends another answer in place of a summary. */
export function clearPendingSummaries() {
  pendingUpdates.clear();
  pendingOpenings.clear();
}

/** Called when a summary has come. Returns whether it opens the window. */
export function settleSummaryRequest(): boolean {
  pendingOpenings.clear();
  const update = pendingUpdates.takeAnswered();
  return update === undefined;
}

/** Whether a world list opens the guild's window. Updates bring such lists too, but open no window. */
export const doesWorldListOpenWindow = (): boolean => isWindowWanted;
