import type { RELATION_TYPE } from '../enums';
import type { BodyCodec, BodyCodecs } from '../wire/body';
import { at, type RecordInput, type RecordOf, record, serverDate, str, u8 } from '../wire/record';

/** A line of the guild's log. */
export const TGuildEventInfo = record('TGuildEventInfo', 104, {
  kind: at(0, u8),
  A: at(1, str(30)),
  B: at(32, str(30)),
  C: at(63, str(30)),
  time: at(96, serverDate),
});
export type TGuildEventInfo = RecordOf<typeof TGuildEventInfo>;

/** Value of `tag` when a list is about the player's own guild. */
const OWN_GUILD = 1;
/** Numbers of the lists that contain the guild's log: all of it, or only what is new. */
const LOG_LISTS = [4, 5];

/** One of the lists of the guild windows: a text, or the events of the log. */
const guildListBody: BodyCodec<
  { text: string; events: TGuildEventInfo[] },
  { readonly text: string } | { readonly events: readonly RecordInput<typeof TGuildEventInfo>[] }
> = {
  /** Reads one of the lists of the guild windows. Only the log of the player's own guild consists of records. */
  read(message) {
    const { tag: whoseGuild, series: listNumber, param: eventCount } = message;
    const isLog = whoseGuild === OWN_GUILD && LOG_LISTS.includes(listNumber);
    if (!isLog) return { text: message.decodeText(), events: [] };
    return { text: '', events: eventCount ? TGuildEventInfo.readMany(message.decompress(), eventCount) : [] };
  },
  /** Writes one of the lists of the guild windows: a text, or the events of the guild's log. */
  write(value, encoder) {
    if ('text' in value) return { raw: encoder.encode(value.text) };
    const raw = encoder.compress(TGuildEventInfo.writeMany(value.events));
    // The size before the 6-bit code, in which each character stands for six bits.
    const byteCount = Math.floor((raw.length * 6) / 8);
    return { raw, record: byteCount, param: value.events.length };
  },
};

export const guildBodies = { OPENNEWGUILDDLG: guildListBody } satisfies BodyCodecs;

/** A player who wants to join. */
export interface GuildApplyData {
  name: string;
  job: string;
  time: string;
  online: string;
  level: string;
  purpose: string;
}
/** What a row of the guild's list of applicants shows where the server has sent nothing. */
export const createGuildApplyData = (): GuildApplyData => ({
  name: '',
  job: '',
  time: '',
  online: '',
  level: '',
  purpose: '加入行会',
});

export interface GuildMemberData {
  name: string;
  title: string;
  level: number;
  sex: string;
  job: string;
  /** Says that the member is online, or when he last was. */
  time: string;
}

/** Another guild and its relation to the player's own. */
export interface GuildRelationData {
  num: number;
  name: string;
  presidentName: string;
  peopleCur: string;
  peopleMax: string;
  state: RELATION_TYPE;
}

export interface GuildChatLine {
  title: string;
  info: string;
}
