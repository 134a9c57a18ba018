import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import type { TGuildEventInfo } from '../../defs/records/guild';
import { EventMgr } from '../../engine/event-bus';
import type { Handlers } from '../../net/dispatcher';
import { send } from '../../net/send';
import { onShowTip } from '../../ui/alert';
import { ObjectManage } from '../../world/registry/object-manage';
import { clearPendingSummaries, doesWorldListOpenWindow, refreshTab, settleSummaryRequest } from './refresh';
import { GUILD_TAB, sendGuildMemberList } from './requests';

const parseWholeNumber = (text: string | undefined) => Number.parseInt(text ?? '', 10) || 0;
/** Number of fields of a title before its members. */
const TITLE_FIELD_COUNT = 3;

/** Stores the summary of the player's guild. Its window opens, unless the summary was only to update it. */
function updateSummary(text: string, rank: number) {
  const [name = '', onlineCount, memberCount, maxMemberCount, allowsAlliances, leader = '', notice = ''] =
    text.split(';');
  Config.G_Guild_Name = name;
  Config.G_Guald_OnlineCount = parseWholeNumber(onlineCount);
  Config.G_Guald_NowCount = parseWholeNumber(memberCount);
  Config.G_Guald_MaxCount = parseWholeNumber(maxMemberCount);
  Config.G_Guald_Can_Lianmeng = parseWholeNumber(allowsAlliances);
  Config.G_Guald_Admin_Name = leader;
  Config.G_Guald_Notice_List = [notice];
  Config.G_Guald_Admin = rank;
  // The guild that the player has applied to. Now he is a member of one.
  Config.G_Guald_Last_Name = '';
  const opensWindow = settleSummaryRequest();
  if (opensWindow) EventMgr.raiseEvent('GAME_DLG_CMD', { id: 'show_hanghui' });
  EventMgr.raiseEvent('UPDATE_GUILD_INFO');
}

/** Stores the guild's titles, each with its members. */
function updateTitles(text: string) {
  const titles = text.split(';');
  Config.G_Guald_Title_List = titles;
  Config.G_Guald_User_List = titles.map((title) => title.split(',').slice(TITLE_FIELD_COUNT).filter(Boolean));
  EventMgr.raiseEvent('UPDATE_GUALD_USER');
  EventMgr.raiseEvent('UPDATE_GUALD_TITLE');
}

function updateEventLog(events: TGuildEventInfo[]) {
  Config.g_guildEventInfo = events;
  EventMgr.raiseEvent('UPDATE_GUILD_CHAT');
}

/** Marks a world list for the window of the player's own guild, which shows the relations to these guilds. */
const PURPOSE_OWN_GUILD_WINDOW = 1;

/**
 * Stores the list of all guilds. A member needs it for the relations in the window of his guild, any other player to
 * join one. Its last entry names the guild that the player has applied to.
 */
function updateWorldList(text: string, purpose: number) {
  const entries = text.split(';');
  const guilds = entries.slice(0, -1);
  const [, appliedTo = ''] = entries.at(-1)?.split('/') ?? [];
  if (purpose === PURPOSE_OWN_GUILD_WINDOW) {
    if (doesWorldListOpenWindow()) EventMgr.raiseEvent('GAME_DLG_CMD', { id: 'show_hanghui' });
  } else {
    // Only players without a guild receive this list. The player may have been expelled while his connection was lost.
    if (Config.G_Guild_Name) forgetOwnGuild();
    // A news icon from before he left can still open the window of his former guild.
    Config.MainScene?.closeWindow('GuildWin');
    clearPendingSummaries();
    EventMgr.raiseEvent('GAME_DLG_CMD', { id: 'show_hanghui_world' });
  }
  Config.G_Guald_HangHui_World_List = guilds;
  Config.G_Guald_Last_Name = appliedTo;
  EventMgr.raiseEvent('UPDATE_WORLD_LIST');
}

/** Tags of a guild message: about the player's own guild, about all guilds, or a hint that something is new. */
const TAG_OWN_GUILD = 1;
const TAG_WORLD_LIST = 2;
const TAG_NEWS_HINT = 3;
/** Series of a message about the player's own guild. Smaller numbers are those of the window's tabs. */
const SERIES_EVENT_LOG = 4;
const SERIES_NEW_EVENTS = 5;
const SERIES_LEFT = 99;
const PARAM_LEFT_GUILD = 66;

/** The player is no longer in a guild: ends its voice chat and closes its window. */
function forgetOwnGuild() {
  EventMgr.raiseEvent('VOICE_EVENT', 'onexitroom');
  EventMgr.raiseEvent('REMOVE_HANGHUI_DLG');
  Config.G_Guild_Name = '';
}

export const guildHandlers: Handlers = {
  [SM.OPENNEWGUILDDLG]: ({ record, param, tag, series, body: { text, events } }) => {
    if (tag === TAG_NEWS_HINT) {
      if (Config.MainScene?.openGuild) EventMgr.raiseEvent('GUILD_NEWS');
      else EventMgr.raiseEvent('REDHINTCHECK', 'guild');
    }
    if (tag === TAG_WORLD_LIST && series === 0) updateWorldList(text, param);
    if (tag !== TAG_OWN_GUILD) return;
    if (series === GUILD_TAB.INFO) updateSummary(text, record);
    if (series === GUILD_TAB.MEMBERS) updateTitles(text);
    if (series === GUILD_TAB.APPLICANTS) EventMgr.raiseEvent('UPDATE_APPLYLIST', text);
    if (series === GUILD_TAB.DIPLOMACY) {
      Config.G_WaiJiaoStr = text;
      EventMgr.raiseEvent('UPDATA_RELATIONLIST');
    }
    if (series === SERIES_EVENT_LOG) updateEventLog(events.reverse());
    if (series === SERIES_NEW_EVENTS) updateEventLog([...events, ...Config.g_guildEventInfo]);
    if (series === SERIES_LEFT && record === 0 && param === PARAM_LEFT_GUILD) forgetOwnGuild();
  },

  [SM.SENDLEAVEGUILD]: () => {
    Config.MainScene?.instanceOfMem('GuildWin')?.destroy();
    Config.G_Guald_Last_Name = '';
    // An open list of guilds now offers its guilds for joining again.
    EventMgr.raiseEvent('UPDATE_WORLD_LIST');
  },

  [SM.OPENGUILDINFO]: ({ body }) => {
    Config.G_Guald_Info = body;
  },

  /** The member list of older servers, in which titles begin with "*". */
  [SM.SENDGUILDMEMBERLIST]: ({ body }) => {
    const entries = body.split('/');
    Config.G_Guald_Title_List.push(...entries.filter((entry) => entry.startsWith('*')));
    Config.G_Guald_User_List.push(entries.filter((entry) => !entry.startsWith('*')));
    EventMgr.raiseEvent('UPDATE_GUALD_USER');
  },

  [SM.GUILDADDMEMBER_OK]: () => {
    send(sendGuildMemberList(GUILD_TAB.INFO));
    onShowTip('加入行会成功！');
  },
  [SM.GUILDDELMEMBER_OK]: () => refreshTab(GUILD_TAB.INFO),

  [SM.SENDGUILDCREATESTUFF]: ({ body }) => EventMgr.raiseEvent('UPDATE_CREATGUILD', body),
  [SM.BUILDGUILD_OK]: () => {
    Config.MainScene?.closeWindow('GuildWorldWin');
    onShowTip('行会建立成功');
  },

  /** The player's guild and his rank in it. */
  [SM.CHANGEGUILDNAME]: ({ body }) => {
    ObjectManage.putTask(Config.playerID, (own) => {
      own.grildname = body;
    });
    EventMgr.raiseEvent('UPDATE_HUMWIN_GUILDNAME', body);
  },
};
