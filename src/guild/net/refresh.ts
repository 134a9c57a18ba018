import type { Packet } from '../../net/message';
import { send } from '../../net/send';
import { UnansweredRequests } from '../../net/unanswered-requests';
import { sendOpenGuildDlg } from '../../scene/net/requests';
import { GUILD_TAB, sendGuildMemberList } from './requests';

/** Requested summaries that only update the guild's window. They must not open it again. */
const pendingSummaryUpdates = new UnansweredRequests<GUILD_TAB>();
/** Requests whose answer opens a window. Only one is sent at a time: a second world list would close it again. */
const pendingOpenings = new UnansweredRequests<GUILD_TAB>();
/** Whether the last request was to open the window. */
let isLastRequestForOpening = true;

/** Asks for the content of a tab of the guild's window, which is already open. The answer must not open it again. */
export function buildListRequest(tab: GUILD_TAB): Packet {
  isLastRequestForOpening = false;
  // A summary opens the window, unless it is noted as an update.
  if (tab === GUILD_TAB.INFO) pendingSummaryUpdates.add(tab);
  return sendGuildMemberList(tab);
}

/** Asks for the list of a tab again. */
export const refreshTab = (tab: GUILD_TAB) => void send(buildListRequest(tab));

/**
 * Asks for the guild's window: it opens with the answer. Asks nothing while an earlier request waits for its answer.
 */
export function buildOpenRequests(): Packet[] {
  isLastRequestForOpening = true;
  // A summary that is already on its way may open the window too.
  pendingSummaryUpdates.clear();
  if (pendingOpenings.pendingSubjects.length) return [];
  pendingOpenings.add(GUILD_TAB.INFO);
  return [sendOpenGuildDlg()];
}

/** Called when the summary of the player's guild won't come, because he has no guild or its window can't be opened. */
export function clearPendingSummaries() {
  pendingSummaryUpdates.clear();
  pendingOpenings.clear();
}

/** Called when the summary of the player's guild has come. Returns whether it opens the guild's window. */
export function settleSummaryRequest(): boolean {
  pendingOpenings.clear();
  const isOnlyUpdate = pendingSummaryUpdates.takeAnswered() !== undefined;
  return !isOnlyUpdate;
}

/** Whether a world list opens the guild's window. Updates bring such lists too, but open no window. */
export const doesWorldListOpenWindow = (): boolean => isLastRequestForOpening;
