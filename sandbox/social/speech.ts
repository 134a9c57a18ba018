import type { Packet } from '../../src/net/message';
import { _MAKEWORD } from '../../src/net/words';
import { refuse } from '../answers';
import { type Item, itemRecord } from '../items/item';
import { tell } from '../tell';
import type { Actor } from '../world/actor';
import { Character } from '../world/character';
import type { Realm } from '../world/realm';
import { circles } from './circles';

/** Colours by their places in the palette. */
const [BLACK, GREEN, YELLOW, BLUE, CYAN, WHITE] = [0, 250, 251, 252, 254, 255];

const on = (front: number, back = BLACK) => _MAKEWORD(front, back);

/** Someone who can be spoken to, although no player stands behind him. */
export interface Listener extends Actor {
  /** What he says to a whisper. */
  answer(text: string): string;
}
const listens = (actor: Actor): actor is Listener => 'answer' in actor;

/** The things that a line links to; only what somebody has can be shown. */
function linked(speaker: Actor, line: string): Item[] {
  if (!(speaker instanceof Character)) return [];
  const { bag, worn } = speaker.items;
  const ids = [...line.matchAll(/<\[[^\\>]*\\(\d+)\]>/g)].map(([, id]) => Number(id));
  return [...bag, ...Object.values(worn)].filter(({ id }) => ids.includes(id));
}

/** A line reaches these people, and before it whatever they may want to look at. */
function reach(speaker: Actor, hearers: Iterable<Actor>, line: string, news: Packet) {
  const items = linked(speaker, line);
  for (const hearer of hearers) {
    if (!(hearer instanceof Character) || !hearer.player) continue;
    const key = hearer.player.macKey;
    hearer.send(...items.map((item) => tell('GETITEMINFO', { key, body: itemRecord(item) })), news);
  }
}

/** Someone says something; who is near hears it, he himself included. */
export function say(realm: Realm, speaker: Actor, text: string) {
  const near = [...realm.watchers].filter((one) => one === speaker || one.seen.has(speaker.id));
  const news = tell('HEAR', { record: speaker.id, param: on(WHITE), body: `${speaker.name}:${text}` });
  reach(speaker, near, text, news);
}

/** All the world hears it. */
export const shout = (realm: Realm, speaker: Actor, text: string) =>
  reach(speaker, realm.watchers, text, tell('CRY', { param: on(YELLOW), body: `(!)${speaker.name}:${text}` }));

/** Why a line is refused, where its first signs don't tell. */
export const UNHEARD = { tooLong: 1, noWords: 2, poor: 3, noHorse: 4 } as const;

const PINNED_SECONDS = 30;

/** All the world has it before its eyes for a while. */
export const announce = (realm: Realm, speaker: Actor, text: string) =>
  reach(
    speaker,
    realm.watchers,
    text,
    tell('TOPCHATBOARDMESSAGE', { record: PINNED_SECONDS, param: on(YELLOW), body: `${speaker.name}:${text}` }),
  );

const ownPeople = {
  team: { ident: 'GROUPMESSAGE', colour: CYAN, begins: '组队：' },
  guild: { ident: 'GUILDMESSAGE', colour: GREEN, begins: '' },
} as const;

const THINKS = 1500;

/** His team or his guild hears it, and someone among them may answer. */
export function speakTo(realm: Realm, speaker: Actor, circle: keyof typeof circles, text: string) {
  const { ident, colour, begins } = ownPeople[circle];
  const hearers = circles[circle](realm, speaker);
  if (!hearers.length) return speaker instanceof Character ? refuse() : undefined;
  reach(speaker, hearers, text, tell(ident, { param: on(colour), body: `${begins}${speaker.name}:${text}` }));
  const partner = speaker instanceof Character && hearers.find(listens);
  if (partner) realm.after(THINKS, () => speakTo(realm, partner, circle, partner.answer(text)));
}

/** Only the one who is named hears it; nobody of that name refuses the line. */
export function whisper(realm: Realm, speaker: Actor, name: string, text: string) {
  const hearer = [...realm.actors.values()].find(
    (one) => one.name === name && one !== speaker && (one instanceof Character || listens(one)),
  );
  if (!hearer) refuse();
  const news = tell('WHISPER', { param: on(BLUE, WHITE), body: `${speaker.name}=> ${text}` });
  reach(speaker, [hearer], text, news);
  if (!listens(hearer)) return;
  const said = hearer.answer(text);
  realm.after(THINKS, () => realm.actors.has(speaker.id) && whisper(realm, hearer, speaker.name, said));
}

/** The server's own words to one player, one after another over all that he has open. */
export const headlines = (lines: readonly string[]): Packet =>
  tell('MOVEUPMESSAGE', { param: on(YELLOW), tag: 20, series: 110, body: lines.join('||') });

/** The server's own word to one player. */
export const notice = (text: string, colour = WHITE): Packet => tell('SYSMESSAGE', { param: on(colour), body: text });

/** The one colour in which the client shows the server's word among the lines of the team. */
const TEAM = 196;

/** The server's own word where the player reads the lines of this channel. */
export const noticeIn = {
  team: (text: string) => tell('SYSMESSAGE', { param: on(TEAM, WHITE), body: text }),
  guild: (text: string) => tell('GUILDMESSAGE', { param: on(GREEN), body: text }),
  whispers: (text: string) => tell('WHISPER', { param: on(BLUE, WHITE), body: text }),
} as const;

/** What must not be overlooked: it stands in the chat, and over all that he has open. */
export const remarks = (...lines: string[]): Packet[] => [...lines.map((line) => notice(line)), headlines(lines)];
