import { CM } from '../../defs/ids';
import { type Packet, packet } from '../../net/message';

/** Lists of the guild window, by the numbers of its tabs. */
export enum TAB {
  INFO = 0,
  MEMBERS = 1,
  APPLICANTS = 2,
  DIPLOMACY = 3,
  WAREHOUSE = 4,
}

export const sendGuildMemberList = (tab: TAB): Packet => packet(CM.OPENNEWGUILDDLG, { tag: tab });

/** A notice travels among other texts, and would end at its first semicolon. */
const asNotice = (text: string) => text.replaceAll(';', '；');

export const guildEditorNotice = (notice: string): Packet => packet(CM.GUILDUPDATENOTICE, { text: asNotice(notice) });

export enum RECRUIT {
  AUTO_AGREE = 1,
  LEVEL = 2,
}
export const GuildManagereCruit2 = (kind: RECRUIT, text: string): Packet =>
  packet(CM.GUILDMANAGERECRUIT, { record: kind, text });

export enum TITLE_CHANGE {
  ADD = 0,
  EDIT = 1,
  DELETE = 2,
}
export const GuildManagerEditor = (text: string, number: number, mode: TITLE_CHANGE): Packet =>
  packet(CM.GUILDMANAGEEDIT, { param: mode, tag: number, text });

export enum APPLICANTS {
  ACCEPT = 0,
  REFUSE = 1,
  REFUSE_ALL = 2,
}
export const SendManagerAdd = (kind: APPLICANTS, names: string): Packet =>
  packet(CM.GUILDMANAGEADD, { tag: kind, text: names });
export const guildRefuseAll = (): Packet => packet(CM.GUILDMANAGEADD, { tag: APPLICANTS.REFUSE_ALL });

const JOIN = 1;
/** Joins a guild, or applies to join it. */
export const NewGuildOpt = (guild: string): Packet => packet(CM.NEWGUILD, { series: JOIN, text: guild });

/** Asks what founding a guild costs. */
export const sendOpenGuildNewCreate = (): Packet => packet(CM.GUILOPENNEWCREATE);

export const sendGuildNewCreate = (autoAgree: boolean, level: number, name: string, notice: string): Packet =>
  packet(CM.GUILNEWCREATE, { record: Number(autoAgree), param: level, text: `${name}\u0001${asNotice(notice)}` });

/** Operations on a member or another guild, whose name is sent with them. Only `QUIT` needs no name. */
export enum OPERATION {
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
