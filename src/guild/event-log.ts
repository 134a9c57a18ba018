import { Config } from '../defs/config';
import type { TGuildEventInfo } from '../defs/records/guild';
import { serverDateText } from '../defs/wire/server-date';
import { infoTimeStr } from '../res/rules/times';

/** The text of each kind of event in the log, which follows its date. */
const sentences: readonly ((names: Pick<TGuildEventInfo, 'A' | 'B' | 'C'>) => string)[] = [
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

/** The lines of the log, oldest first. An event of an unknown kind has an empty one. */
export const makeGuildInfoStr = (): string[] =>
  Config.g_guildEventInfo
    .toSorted((a, b) => a.time - b.time)
    .map((event) => {
      const sentence = sentences[event.kind - 1];
      return sentence ? `${infoTimeStr(serverDateText(event.time)) ?? ''}${sentence(event)}` : '';
    });
