import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import type { TClientMailViewInf } from '../../defs/records/mail';
import { EventMgr } from '../../engine/event-bus';
import type { Handlers } from '../../net/dispatcher';
import { send } from '../../net/send';
import { onShowTip } from '../../ui/alert';
import { askForMails } from '../mail/requests';

const FINISHED = 2;
const NOT_DELETED = 1;
const REFUSALS = ['', '删除失败', '背包已满', '邮件已过期'];

const mailOf = (id: number) => Config.g_mailList.find(({ nMailIdx }) => nMailIdx === id);

/** The server lists mails without their content. Content that is already known is kept. */
function withContent(mails: readonly TClientMailViewInf[]): TClientMailViewInf[] {
  return mails.map((mail) => {
    const { content } = mailOf(mail.nMailIdx) ?? {};
    return content ? { ...mail, content } : mail;
  });
}

/** The known mails that are not among the newer ones. */
const mailsExcept = (newer: readonly TClientMailViewInf[]) => {
  const ids = new Set(newer.map(({ nMailIdx }) => nMailIdx));
  return Config.g_mailList.filter(({ nMailIdx }) => !ids.has(nMailIdx));
};

export const mailHandlers: Handlers = {
  [SM.SENDMAILSTATE]: ({ record: most, param: areAllRead }) => {
    Config.g_mailMaxCount = most;
    if (areAllRead === 0) EventMgr.raiseEvent('NEW_MAIL_NOTICE', 1);
  },

  [SM.SENDUSERMAIL]: ({ body }) => {
    const mails = withContent(body);
    Config.g_mailList = [...mailsExcept(mails), ...mails];
    EventMgr.raiseEvent('GET_USER_MAIL', mails.filter(({ btState }) => btState < FINISHED).length);
  },

  [SM.SENDUSERMAILCONTENT]: ({ record, tag, body }) => {
    const mail = mailOf(record);
    if (!mail) return;
    mail.content = body;
    mail.btState = body.btState;
    EventMgr.raiseEvent('UPDATE_MAIL_STATE', { mail, tag });
    EventMgr.raiseEvent('GET_MAIL_CONTENT', { mail });
  },

  [SM.UPDATEUSERMAILITEM]: ({ record: id, tag: state, body: remainingCounts }) => {
    const mail = mailOf(id);
    if (!mail) return;
    mail.btState = state;
    EventMgr.raiseEvent('UPDATE_MAIL_STATE', { mail, tag: state });
    const { content } = mail;
    if (!content) return;
    content.btState = state;
    for (const [index, item] of content.items.entries())
      item.nCurrentCount = remainingCounts[index] ?? item.nCurrentCount;
    EventMgr.raiseEvent('GET_MAIL_CONTENT', { mail });
  },

  [SM.MAIL_OK]: () => {},
  [SM.MAIL_FAIL]: ({ record }) => {
    const why = REFUSALS[record];
    if (why) onShowTip(why);
    // The client has already removed the mail from its list, so it requests the list again.
    if (record === NOT_DELETED) send(askForMails());
  },

  [SM.DELETEALLMAIL]: ({ raw, body: ids }) => {
    if (!raw || !ids.length) return;
    Config.g_mailList = Config.g_mailList.filter(({ nMailIdx }) => !ids.includes(nMailIdx));
    EventMgr.raiseEvent('DELETE_ALL_MAIL', ids);
  },

  [SM.ADDNEWMAIL]: ({ raw, body }) => {
    if (!raw) return;
    const [mail = body] = withContent([body]);
    Config.g_mailList = [mail, ...mailsExcept([mail])];
    EventMgr.raiseEvent('ADD_NEW_MAIL', { mail });
  },
};
