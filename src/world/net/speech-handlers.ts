import { Config } from '../../defs/config';
import { CHAT_TYPE } from '../../defs/enums';
import { SM } from '../../defs/ids';
import { EventMgr } from '../../engine/event-bus';
import type { Handlers } from '../../net/dispatcher';
import type { Message } from '../../net/message';
import { _HIBYTE, _LOBYTE } from '../../net/words';
import { limitText } from '../../res/rules/texts';
import { replaceSettings, UpGlobaInf } from '../../ui/mission-globals';
import { ownPlay } from '../actors/own-play';
import { showChatTxt } from '../registry/actor-updates';

/** Pictures, places and links to items only make sense in the chat, not in a bubble over an actor. */
const isForChatOnly = (text: string) => {
  const hasPictureOrPlace = ['</:', '{pos|', '<img src='].some((mark) => text.includes(mark));
  const hasItemLink = ['<[', ']>', '\\'].every((mark) => text.includes(mark));
  return hasPictureOrPlace || hasItemLink;
};

/** A line of the chat in the colours of its message. */
const chatLine = (info: string, { param: colours }: Message, type: number) => ({
  info,
  front: _LOBYTE(colours),
  bg: _HIBYTE(colours),
  type,
});

/** Leaves out the details that the server adds to a word in braces: "{刘三/12}来了" becomes "刘三来了". */
function removeDetail(text: string): string {
  const start = text.indexOf('{');
  // Braces with a "|" are markup for the chat, such as a link to a place.
  if (start < 0 || text.includes('|')) return text;
  const end = text.indexOf('}', start);
  if (end < 0) return text;
  const [word = ''] = text.slice(start + 1, end).split('/');
  return text.slice(0, start) + word + text.slice(end + 1);
}

/** Marks system messages about the effects of an item set. */
const ITEM_SET_TEXT = '套装属性';
/** The `tag` of messages that must not appear in the chat. */
const TAG_NOT_SHOWN = 1;

/** Shows a message in the chat. Returns its text; empty if it isn't shown. */
function showInChat(message: Message<string>, type: number, text = message.body): string {
  if (message.tag === TAG_NOT_SHOWN) return '';
  const info = removeDetail(limitText(text));
  // The item card lists the effects of an item set.
  if (!info || (message.ident === SM.SYSMESSAGE && info.includes(ITEM_SET_TEXT))) return '';
  EventMgr.raiseEvent('NEW_CHAT_MSG', [chatLine(info, message, type)]);
  return info;
}

/** Marks system messages about the new state of the player's hero. */
const HERO_STATE_TEXT = '(英雄) 状态：';

/** System messages in this colour appear in the team tab of the chat instead of the system tab. */
const TEAM_COLOUR = 196;
/** Type of a chat line from a member of the team. */
const TEAM_LINE_TYPE = 5;
/** Texts of system messages in these colours never set values for NPC dialogs. */
const COLOURS_WITHOUT_SETTINGS = 65023;

/** Number of guild chat lines that are kept. */
const MAX_GUILD_CHAT_LINES = 153;

/** Chat messages and system messages. */
export const speechHandlers: Handlers = {
  [SM.HEAR]: (message) => {
    const info = limitText(message.body);
    const type = info.includes('(!)') ? CHAT_TYPE.SHOUT : CHAT_TYPE.NEARBY;
    EventMgr.raiseEvent('NEW_CHAT_MSG', [chatLine(info, message, type)]);
    const { record: speakerId } = message;
    if (!isForChatOnly(info)) showChatTxt(speakerId, info);
  },

  [SM.SYSMESSAGE]: (message) => {
    const { param: colours } = message;
    const type = _LOBYTE(colours) === TEAM_COLOUR ? CHAT_TYPE.TEAM : CHAT_TYPE.SYSTEM;
    if (colours === COLOURS_WITHOUT_SETTINGS) showInChat(message, type);
    else {
      // The text may set values that NPC dialogs show, such as "{#NEW(name)value}".
      UpGlobaInf(message.body);
      showInChat(message, type, replaceSettings(message.body));
    }
    // The panel of the player's hero reads his state from such texts.
    if (message.tag !== TAG_NOT_SHOWN && message.body.includes(HERO_STATE_TEXT))
      EventMgr.raiseEvent('HEROSTATE', message.body);
    // If the text says that the server could not prepare a skill, the player strikes without it.
    ownPlay.attackIfSkillFailed(message.body);
  },
  [SM.GROUPMESSAGE]: (message) => showInChat(message, TEAM_LINE_TYPE),
  [SM.CRY]: (message) => showInChat(message, CHAT_TYPE.SHOUT),
  [SM.WHISPER]: (message) => {
    const [sender = ''] = message.body.split(/ |=>/);
    const isSilenced = Config.G_Friend_HMD_List.includes(sender) || Config.G_PRIVATE_CHAT_list.includes(sender);
    if (!isSilenced) showInChat(message, CHAT_TYPE.PRIVATE);
  },
  [SM.GUILDMESSAGE]: (message) => {
    const info = showInChat(message, CHAT_TYPE.GUILD);
    if (!info) return;
    const { G_Guald_Chat_List: lines } = Config;
    lines.push({ title: '', info });
    if (lines.length > MAX_GUILD_CHAT_LINES) lines.shift();
  },
  [SM.TOPCHATBOARDMESSAGE]: (message) => {
    const { record: seconds, body } = message;
    EventMgr.raiseEvent('NEW_CHAT_MSG', [chatLine(limitText(body), message, CHAT_TYPE.TEAM), seconds]);
  },
};
