import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import { MAIL_STATE, type TClientMailViewInf } from '../../defs/records/mail';
import { EventMgr } from '../../engine/event-bus';
import type { Handlers } from '../../net/dispatcher';
import { send } from '../../net/send';
import { onShowTip } from '../../ui/alert';
import { createMailListRequest, pendingDeletions } from '../mail/requests';

const DELETION_FAILED = 1;
/** Why the server refused a request about a mail, by its number. */
const FAILURE_TEXTS = ['', '删除失败', '背包已满', '邮件已过期'];

const findMail = (id: number) => Config.g_mailList.find(({ nMailIdx }) => nMailIdx === id);

/** Adds the content that is already known, because the server lists mails without it. */
function keepKnownContent(mails: readonly TClientMailViewInf[]): TClientMailViewInf[] {
  return mails.map((mail) => {
    const { content } = findMail(mail.nMailIdx) ?? {};
    return content ? { ...mail, content } : mail;
  });
}

/** The known mails that are not among the newer ones. */
const knownMailsExcept = (newer: readonly TClientMailViewInf[]) => {
  const ids = new Set(newer.map(({ nMailIdx }) => nMailIdx));
  return Config.g_mailList.filter(({ nMailIdx }) => !ids.has(nMailIdx));
};

export const mailHandlers: Handlers = {
  [SM.SENDMAILSTATE]: ({ record: maxCount, param: areAllRead }) => {
    Config.g_mailMaxCount = maxCount;
    if (areAllRead === 0) EventMgr.raiseEvent('NEW_MAIL_NOTICE', 1);
  },

  [SM.SENDUSERMAIL]: ({ body }) => {
    const mails = keepKnownContent(body);
    Config.g_mailList = [...knownMailsExcept(mails), ...mails];
    EventMgr.raiseEvent('GET_USER_MAIL', mails.filter(({ btState }) => btState < MAIL_STATE.finished).length);
  },

  [SM.SENDUSERMAILCONTENT]: ({ record: id, tag: newState, body }) => {
    const mail = findMail(id);
    if (!mail) return;
    mail.content = body;
    mail.btState = body.btState;
    EventMgr.raiseEvent('UPDATE_MAIL_STATE', { mail, tag: newState });
    EventMgr.raiseEvent('GET_MAIL_CONTENT', { mail, isAnswer: true });
  },

  [SM.UPDATEUSERMAILITEM]: ({ record: id, tag: state, body: remainingCounts }) => {
    const mail = findMail(id);
    if (!mail) return;
    mail.btState = state;
    EventMgr.raiseEvent('UPDATE_MAIL_STATE', { mail, tag: state });
    const { content } = mail;
    if (!content) return;
    content.btState = state;
    for (const [index, item] of content.items.entries())
      item.nCurrentCount = remainingCounts[index] ?? item.nCurrentCount;
    EventMgr.raiseEvent('GET_MAIL_CONTENT', { mail, isAnswer: false });
  },

  [SM.MAIL_OK]: () => {},
  [SM.MAIL_FAIL]: ({ record: reason }) => {
    const failureText = FAILURE_TEXTS[reason];
    if (failureText) onShowTip(failureText);
    // The client has already removed a single mail from its list, so it requests the list again.
    if (reason === DELETION_FAILED && pendingDeletions.takeAnswered() !== undefined) send(createMailListRequest());
  },

  [SM.DELETEALLMAIL]: ({ raw, body: ids }) => {
    if (!raw || !ids.length) return;
    Config.g_mailList = Config.g_mailList.filter(({ nMailIdx }) => !ids.includes(nMailIdx));
    EventMgr.raiseEvent('DELETE_ALL_MAIL', ids);
  },

  [SM.ADDNEWMAIL]: ({ raw, body }) => {
    if (!raw) return;
    const [mail = body] = keepKnownContent([body]);
    Config.g_mailList = [mail, ...knownMailsExcept([mail])];
    EventMgr.raiseEvent('ADD_NEW_MAIL', { mail });
  },
};
