import { CM } from '../../defs/ids';
import { type Packet, packet } from '../../net/message';

/** Lists of the guild window, by the numbers of its tabs. */
export enum GUILD_TAB {
  INFO = 0,
  MEMBERS = 1,
  APPLICANTS = 2,
  DIPLOMACY = 3,
  WAREHOUSE = 4,
}

/** Asks for the content of a tab of the guild's window. */
export const sendGuildMemberList = (tab: GUILD_TAB): Packet => packet(CM.OPENNEWGUILDDLG, { tag: tab });

/** The server separates texts by semicolons, so a notice would end at its first one. */
const withoutSemicolons = (text: string) => text.replaceAll(';', '；');

/** Replaces the guild's notice. */
export const guildEditorNotice = (notice: string): Packet =>
  packet(CM.GUILDUPDATENOTICE, { text: withoutSemicolons(notice) });

/** Rules for new members. */
export enum RECRUITING_RULE {
  AUTO_AGREE = 1,
  LEVEL = 2,
}
/** Changes a rule for new members. */
export const GuildManagereCruit2 = (setting: RECRUITING_RULE, text: string): Packet =>
  packet(CM.GUILDMANAGERECRUIT, { record: setting, text });

export enum TITLE_CHANGE {
  ADD = 0,
  EDIT = 1,
  DELETE = 2,
}

/** Adds, renames or deletes a title of members. To rename it, `text` is "old name;new name". */
export const GuildManagerEditor = (text: string, maxMembers: number, change: TITLE_CHANGE): Packet =>
  packet(CM.GUILDMANAGEEDIT, { param: change, tag: maxMembers, text });

export enum APPLICANT_DECISION {
  ACCEPT = 0,
  REFUSE = 1,
  REFUSE_ALL = 2,
}

/** Accepts or refuses applicants. A semicolon follows each of their names. */
export const SendManagerAdd = (decision: APPLICANT_DECISION, names: string): Packet =>
  packet(CM.GUILDMANAGEADD, { tag: decision, text: names });
export const guildRefuseAll = (): Packet => packet(CM.GUILDMANAGEADD, { tag: APPLICANT_DECISION.REFUSE_ALL });

const SERIES_JOIN = 1;

/** Joins a guild, or applies to join it. */
export const NewGuildOpt = (guild: string): Packet => packet(CM.NEWGUILD, { series: SERIES_JOIN, text: guild });

/** Asks what founding a guild costs. */
export const sendOpenGuildNewCreate = (): Packet => packet(CM.GUILOPENNEWCREATE);

/** Founds a guild. `level` is the minimum level of new members. */
export const sendGuildNewCreate = (autoAgree: boolean, level: number, name: string, notice: string): Packet =>
  packet(CM.GUILNEWCREATE, {
    record: Number(autoAgree),
    param: level,
    text: `${name}\u0001${withoutSemicolons(notice)}`,
  });

/** Operations on a member or another guild, whose name is sent with them. Only `QUIT` needs no name. */
export enum GUILD_ACTION {
  FOLLOW = 1,
  ALLY = 2,
  WAR = 3,
  GIVE_TITLE = 5,
  TRANSFER = 7,
  QUIT = 8,
  KICK = 9,
  STOP_FOLLOWING = 11,
  BREAK_ALLIANCE = 22,
  ACCEPT_ALLIANCE = 221,
  REFUSE_ALLIANCE = 222,
}
