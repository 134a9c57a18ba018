import { Config } from '../../defs/config';
import { CM } from '../../defs/ids';
import { EventMgr } from '../../engine/event-bus';
import { type Packet, packet } from '../../net/message';
import { UnansweredRequests } from '../../net/unanswered-requests';

/** Builds the request for all mails, and clears the known ones, because they may have changed. */
export function createMailListRequest(): Packet {
  Config.g_mailList = [];
  EventMgr.raiseEvent('MAILS_FORGOTTEN');
  return packet(CM.GETMAIL);
}
/** Requests the text and the attachments of a mail. */
export const sendGetMailContent = (id: number): Packet => packet(CM.GETMAILCONTENT, { record: id });
/** Takes the attachments of a mail. */
export const sendGetMailItem = (id: number): Packet => packet(CM.GETMAILITEM, { record: id });
export const sendGetAllMailItem = (): Packet => packet(CM.GETALLMAIL);
export const sendDeleteAllMail = (): Packet => packet(CM.DELETEALLMAIL);

/** Numbers of mails that were deleted one by one. */
export const pendingDeletions = new UnansweredRequests<number>();
/** Deletes a mail. The request is remembered, because the server answers only if it keeps the mail. */
export function sendDeleteMail(id: number): Packet {
  pendingDeletions.add(id);
  return packet(CM.DELETEMAIL, { record: id });
}
