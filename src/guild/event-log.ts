import { Config } from '../defs/config';
import type { TGuildEventInfo } from '../defs/records/guild';
import { formatServerDate } from '../defs/wire/server-date';
import { infoTimeStr } from '../res/rules/times';

/** The texts of the kinds of events, from kind 1 on. In the log, each follows the date of its event. */
const eventTexts: readonly ((names: Pick<TGuildEventInfo, 'A' | 'B' | 'C'>) => string)[] = [
  ({ A }) => ` 会长「${A}」创建了行会`,
  ({ A, B }) => ` 会长「${A}」批准「${B}」加入行会`,
  ({ A, B }) => ` 会长「${A}」邀请「${B}」加入行会`,
  ({ A, B }) => ` 会长「${A}」将「${B}」踢出行会`,
  ({ A }) => ` 成员「${A}」退出行会`,
  ({ A, B, C }) => ` 会长「${A}」将「${B}」${C}`,
  ({ A, B }) => ` 会长「${A}」转让会长职务给「${B}」`,
  ({ A, B }) => ` 会长「${A}」与「${B}」进行了联盟`,
  ({ A, B }) => ` 会长「${A}」与「${B}」取消了联盟`,
  ({ A, B }) => ` 会长「${A}」将「${B}」设置成敌对`,
  ({ A, B }) => ` 会长「${A}」对「${B}」进行了关注`,
  ({ A, B }) => ` 会长「${A}」对「${B}」取消了关注`,
];

/** The lines of the guild's event log, oldest first. An event of an unknown kind has an empty line. */
export const makeGuildInfoStr = (): string[] =>
  Config.g_guildEventInfo
    .toSorted((a, b) => a.time - b.time)
    .map((event) => {
      const eventText = eventTexts[event.kind - 1];
      if (!eventText) return '';
      const date = infoTimeStr(formatServerDate(event.time)) ?? '';
      return `${date}${eventText(event)}`;
    });
