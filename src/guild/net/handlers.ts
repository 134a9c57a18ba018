import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import type { TGuildEventInfo } from '../../defs/records/guild';
import { EventMgr } from '../../engine/event-bus';
import type { Handlers } from '../../net/dispatcher';
import { send } from '../../net/send';
import { onShowTip } from '../../ui/alert';
import { ObjectManage } from '../../world/registry/object-manage';
import { forgetSummaries, receiveSummary, refresh, worldListOpensWindow } from './refresh';
import { sendGuildMemberList, TAB } from './requests';

const wholeNumber = (text: string | undefined) => Number.parseInt(text ?? '', 10) || 0;
/** Fields of a title before its members. */
const TITLE_FIELDS = 3;

function readSummary(text: string, rank: number) {
  const [name = '', online, now, max, takesAllies, leader = '', notice = ''] = text.split(';');
  Config.G_Guild_Name = name;
  Config.G_Guald_OnlineCount = wholeNumber(online);
  Config.G_Guald_NowCount = wholeNumber(now);
  Config.G_Guald_MaxCount = wholeNumber(max);
  Config.G_Guald_Can_Lianmeng = wholeNumber(takesAllies);
  Config.G_Guald_Admin_Name = leader;
  Config.G_Guald_Notice_List = [notice];
  Config.G_Guald_Admin = rank;
  Config.G_Guald_Last_Name = '';
  const opensWindow = receiveSummary();
  if (opensWindow) EventMgr.raiseEvent('GAME_DLG_CMD', { id: 'show_hanghui' });
  EventMgr.raiseEvent('UPDATE_GUILD_INFO');
}

function readTitles(text: string) {
  const titles = text.split(';');
  Config.G_Guald_Title_List = titles;
  Config.G_Guald_User_List = titles.map((title) => title.split(',').slice(TITLE_FIELDS).filter(Boolean));
  EventMgr.raiseEvent('UPDATE_GUALD_USER');
  EventMgr.raiseEvent('UPDATE_GUALD_TITLE');
}

function setLog(events: TGuildEventInfo[]) {
  Config.g_guildEventInfo = events;
  EventMgr.raiseEvent('UPDATE_GUILD_CHAT');
}

/** Marks a world list for the guild's own window, which shows the relations to these guilds. */
const FOR_OWN_WINDOW = 1;

function readWorld(text: string, purpose: number) {
  const entries = text.split(';');
  const guilds = entries.slice(0, -1);
  const [, appliedTo = ''] = entries.at(-1)?.split('/') ?? [];
  if (purpose === FOR_OWN_WINDOW) {
    if (worldListOpensWindow()) EventMgr.raiseEvent('GAME_DLG_CMD', { id: 'show_hanghui' });
  } else {
    // Only players without a guild receive this list. The player may have been expelled while his connection was lost.
    if (Config.G_Guild_Name) leaveGuild();
    // A hint from before he left opens the window of his former guild.
    Config.MainScene?.closeWindow('GuildWin');
    forgetSummaries();
    EventMgr.raiseEvent('GAME_DLG_CMD', { id: 'show_hanghui_world' });
  }
  Config.G_Guald_HangHui_World_List = guilds;
  Config.G_Guald_Last_Name = appliedTo;
  EventMgr.raiseEvent('UPDATE_WORLD_LIST');
}

/** The tag of a dialog message: about the player's own guild, about all guilds, or a sign that something is new. */
const OWN = 1;
const WORLD = 2;
const HINT = 3;
/** The series of a message about the player's own guild. Smaller numbers are those of the window's tabs. */
const LOG = 4;
const NEW_EVENTS = 5;
const GONE = 99;
const LEFT_GUILD = 66;

function leaveGuild() {
  EventMgr.raiseEvent('VOICE_EVENT', 'onexitroom');
  EventMgr.raiseEvent('REMOVE_HANGHUI_DLG');
  Config.G_Guild_Name = '';
}

export const guildHandlers: Handlers = {
  [SM.OPENNEWGUILDDLG]: ({ record, param, tag, series, body: { text, events } }) => {
    if (tag === HINT) {
      if (Config.MainScene?.openGuild) EventMgr.raiseEvent('GUILD_NEWS');
      else EventMgr.raiseEvent('REDHINTCHECK', 'guild');
    }
    if (tag === WORLD && series === 0) readWorld(text, param);
    if (tag !== OWN) return;
    if (series === TAB.INFO) readSummary(text, record);
    if (series === TAB.MEMBERS) readTitles(text);
    if (series === TAB.APPLICANTS) EventMgr.raiseEvent('UPDATE_APPLYLIST', text);
    if (series === TAB.DIPLOMACY) {
      Config.G_WaiJiaoStr = text;
      EventMgr.raiseEvent('UPDATA_RELATIONLIST');
    }
    if (series === LOG) setLog(events.reverse());
    if (series === NEW_EVENTS) setLog([...events, ...Config.g_guildEventInfo]);
    if (series === GONE && record === 0 && param === LEFT_GUILD) leaveGuild();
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
    send(sendGuildMemberList(TAB.INFO));
    onShowTip('加入行会成功！');
  },
  [SM.GUILDDELMEMBER_OK]: () => refresh(TAB.INFO),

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
