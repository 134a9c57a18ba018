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
const BLACK = 0;
const GREEN = 250;
const YELLOW = 251;
const BLUE = 252;
const CYAN = 254;
const WHITE = 255;

const colours = (front: number, back = BLACK) => _MAKEWORD(front, back);

/** An actor without a player who answers when he is spoken to. */
export interface Listener extends Actor {
  /** His answer to a whisper. */
  answer(text: string): string;
}
const listens = (actor: Actor): actor is Listener => 'answer' in actor;

/** The items that a chat line links to, as far as the speaker has them. */
function linkedItems(speaker: Actor, line: string): Item[] {
  if (!(speaker instanceof Character)) return [];
  const { bag, worn } = speaker.items;
  const ids = [...line.matchAll(/<\[[^\\>]*\\(\d+)\]>/g)].map(([, id]) => Number(id));
  return [...bag, ...Object.values(worn)].filter(({ id }) => ids.includes(id));
}

/** Sends a chat line to players, and before it the items that it links to. */
function sendLine(speaker: Actor, hearers: Iterable<Actor>, line: string, news: Packet) {
  const items = linkedItems(speaker, line);
  for (const hearer of hearers) {
    if (!(hearer instanceof Character) || !hearer.player) continue;
    const key = hearer.player.macKey;
    hearer.send(...items.map((item) => tell('GETITEMINFO', { key, body: itemRecord(item) })), news);
  }
}

/** Sends a line to everyone near the speaker, and to himself. */
export function say(realm: Realm, speaker: Actor, text: string) {
  const near = [...realm.watchers].filter((one) => one === speaker || one.seen.has(speaker.id));
  const news = tell('HEAR', { record: speaker.id, param: colours(WHITE), body: `${speaker.name}:${text}` });
  sendLine(speaker, near, text, news);
}

/** Sends a line to everyone in the world. */
export const shout = (realm: Realm, speaker: Actor, text: string) =>
  sendLine(speaker, realm.watchers, text, tell('CRY', { param: colours(YELLOW), body: `(!)${speaker.name}:${text}` }));

/** Reasons for refusing a line that don't follow from its first signs. */
export const UNHEARD = { tooLong: 1, noWords: 2, poor: 3, noHorse: 4, toNobody: 5 } as const;

const PINNED_SECONDS = 30;

/** Pins a line in the chat of everyone in the world for a while. */
export const announce = (realm: Realm, speaker: Actor, text: string) =>
  sendLine(
    speaker,
    realm.watchers,
    text,
    tell('TOPCHATBOARDMESSAGE', { record: PINNED_SECONDS, param: colours(YELLOW), body: `${speaker.name}:${text}` }),
  );

const circleMessages = {
  team: { ident: 'GROUPMESSAGE', colour: CYAN, begins: '组队：' },
  guild: { ident: 'GUILDMESSAGE', colour: GREEN, begins: '' },
} as const;

const THINKS = 1500;

/** Sends a line to the speaker's team or guild. A simulated player among them may answer. */
export function speakTo(realm: Realm, speaker: Actor, circle: keyof typeof circles, text: string) {
  const { ident, colour, begins } = circleMessages[circle];
  const hearers = circles[circle](realm, speaker);
  if (!hearers.length) {
    if (speaker instanceof Character) refuse();
    return;
  }
  sendLine(speaker, hearers, text, tell(ident, { param: colours(colour), body: `${begins}${speaker.name}:${text}` }));
  const listener = speaker instanceof Character && hearers.find(listens);
  if (listener) realm.after(THINKS, () => speakTo(realm, listener, circle, listener.answer(text)));
}

/** Sends a line to one player. Refuses when there is nobody of that name. */
export function whisper(realm: Realm, speaker: Actor, name: string, text: string) {
  const hearer = [...realm.actors.values()].find(
    (one) => one.name === name && one !== speaker && (one instanceof Character || listens(one)),
  );
  if (!hearer) refuse();
  const news = tell('WHISPER', { param: colours(BLUE, WHITE), body: `${speaker.name}=> ${text}` });
  sendLine(speaker, [hearer], text, news);
  if (!listens(hearer)) return;
  const reply = hearer.answer(text);
  realm.after(THINKS, () => {
    if (realm.actors.has(speaker.id)) whisper(realm, hearer, speaker.name, reply);
  });
}

/** Texts from the server to one player. They pass one after another above all windows. */
export const headlines = (lines: readonly string[]): Packet =>
  tell('MOVEUPMESSAGE', { param: colours(YELLOW), tag: 20, series: 110, body: lines.join('||') });

/** A line from the server in one player's chat. */
export const notice = (text: string, colour = WHITE): Packet =>
  tell('SYSMESSAGE', { param: colours(colour), body: text });

/** The colour by which the client puts a line from the server into the channel of the team. */
const TEAM = 196;

/** A line from the server in one channel of a player's chat. */
export const noticeIn = {
  team: (text: string) => tell('SYSMESSAGE', { param: colours(TEAM, WHITE), body: text }),
  guild: (text: string) => tell('GUILDMESSAGE', { param: colours(GREEN), body: text }),
  whispers: (text: string) => tell('WHISPER', { param: colours(BLUE, WHITE), body: text }),
} as const;

/** Important lines from the server: they are shown in the chat and above all windows. */
export const remarks = (...lines: string[]): Packet[] => [...lines.map((line) => notice(line)), headlines(lines)];
