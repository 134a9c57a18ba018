import type { Packet } from '../../src/net/message';
import { _MAKEWORD } from '../../src/net/words';
import { refuse } from '../answers';
import { type Item, itemRecord } from '../items/item';
import { serverPacket } from '../server-packet';
import type { Actor } from '../world/actor';
import { Character } from '../world/character';
import type { Realm } from '../world/realm';
import { channelReceivers } from './chat-channels';

/** Numbers of colours in the palette. */
const COLOUR_BLACK = 0;
export const COLOUR_RED = 249;
const COLOUR_GREEN = 250;
const COLOUR_YELLOW = 251;
const COLOUR_BLUE = 252;
const COLOUR_CYAN = 254;
const COLOUR_WHITE = 255;

/** The colours of a text and of its background, in one number. */
const textColours = (front: number, back = COLOUR_BLACK) => _MAKEWORD(front, back);

/** An actor without a player who answers when he is spoken to. */
export interface TalkingActor extends Actor {
  /** His answer to a whisper. */
  answer(text: string): string;
}
const canAnswer = (actor: Actor): actor is TalkingActor => 'answer' in actor;

/** The items that a chat line links to, as far as the speaker has them. */
function linkedItems(speaker: Actor, line: string): Item[] {
  if (!(speaker instanceof Character)) return [];
  const { bag, worn } = speaker.items;
  // A link is written as "<[name\id]>".
  const ids = [...line.matchAll(/<\[[^\\>]*\\(\d+)\]>/g)].map(([, id]) => Number(id));
  return [...bag, ...Object.values(worn)].filter(({ id }) => ids.includes(id));
}

/** Sends a chat line to players, and before it the items that it links to. */
function sendChatLine(speaker: Actor, receivers: Iterable<Actor>, line: string, message: Packet) {
  const items = linkedItems(speaker, line);
  for (const receiver of receivers) {
    if (!(receiver instanceof Character) || !receiver.session) continue;
    const key = receiver.session.macKey;
    receiver.send(...items.map((item) => serverPacket('GETITEMINFO', { key, body: itemRecord(item) })), message);
  }
}

/** Sends a line to everyone near the speaker, and to himself. */
export function sayNearby(realm: Realm, speaker: Actor, text: string) {
  const receivers = [...realm.onlinePlayers].filter(
    (watcher) => watcher === speaker || watcher.visibleIds.has(speaker.id),
  );
  const message = serverPacket('HEAR', {
    record: speaker.id,
    param: textColours(COLOUR_WHITE),
    body: `${speaker.name}:${text}`,
  });
  sendChatLine(speaker, receivers, text, message);
}

/** Sends a line to everyone in the world. */
export const shoutToAll = (realm: Realm, speaker: Actor, text: string) =>
  sendChatLine(
    speaker,
    realm.onlinePlayers,
    text,
    serverPacket('CRY', { param: textColours(COLOUR_YELLOW), body: `(!)${speaker.name}:${text}` }),
  );

/** Why a chat line is refused, unless its prefix tells it. */
export const CHAT_ERROR = { tooLong: 1, noWords: 2, noGold: 3, noHorse: 4, noReceiver: 5 } as const;

const PIN_SECONDS = 30;

/** Pins a line in the chat of everyone in the world for a while. */
export const pinAnnouncement = (realm: Realm, speaker: Actor, text: string) =>
  sendChatLine(
    speaker,
    realm.onlinePlayers,
    text,
    serverPacket('TOPCHATBOARDMESSAGE', {
      record: PIN_SECONDS,
      param: textColours(COLOUR_YELLOW),
      body: `${speaker.name}:${text}`,
    }),
  );

/** How lines to a team or a guild are sent. */
const channelFormats = {
  team: { messageName: 'GROUPMESSAGE', colour: COLOUR_CYAN, prefix: '组队：' },
  guild: { messageName: 'GUILDMESSAGE', colour: COLOUR_GREEN, prefix: '' },
} as const;

const ANSWER_DELAY_MS = 1500;

/** Sends a line to the speaker's team or guild. A simulated player among them may answer. */
export function sayInChannel(realm: Realm, speaker: Actor, channel: keyof typeof channelReceivers, text: string) {
  const { messageName, colour, prefix } = channelFormats[channel];
  const receivers = channelReceivers[channel](realm, speaker);
  if (!receivers.length) {
    // The answer of a simulated player comes later than the request: his team may have ended by then.
    if (speaker instanceof Character) refuse();
    return;
  }
  sendChatLine(
    speaker,
    receivers,
    text,
    serverPacket(messageName, { param: textColours(colour), body: `${prefix}${speaker.name}:${text}` }),
  );
  const answeringActor = speaker instanceof Character && receivers.find(canAnswer);
  if (answeringActor)
    realm.after(ANSWER_DELAY_MS, () => sayInChannel(realm, answeringActor, channel, answeringActor.answer(text)));
}

/** Sends a line to one player. Refuses when there is nobody of that name. */
export function whisper(realm: Realm, speaker: Actor, name: string, text: string) {
  const receiver = [...realm.actors.values()].find(
    (actor) => actor.name === name && actor !== speaker && (actor instanceof Character || canAnswer(actor)),
  );
  if (!receiver) refuse();
  const message = serverPacket('WHISPER', {
    param: textColours(COLOUR_BLUE, COLOUR_WHITE),
    body: `${speaker.name}=> ${text}`,
  });
  sendChatLine(speaker, [receiver], text, message);
  if (!canAnswer(receiver)) return;
  const reply = receiver.answer(text);
  realm.after(ANSWER_DELAY_MS, () => {
    if (realm.actors.has(speaker.id)) whisper(realm, receiver, speaker.name, reply);
  });
}

const SCROLLING_FONT_SIZE = 20;
/** Usual distance of the scrolling texts from the top of the screen. */
const SCROLLING_TEXT_TOP = 110;

/** Texts from the server to one player. They pass one after another above all windows. */
export const scrollingMessage = (lines: readonly string[], distanceFromTop = SCROLLING_TEXT_TOP): Packet =>
  serverPacket('MOVEUPMESSAGE', {
    param: textColours(COLOUR_YELLOW),
    tag: SCROLLING_FONT_SIZE,
    series: distanceFromTop,
    body: lines.join('||'),
  });

/** A line from the server in one player's chat. */
export const systemMessage = (text: string, colour = COLOUR_WHITE): Packet =>
  serverPacket('SYSMESSAGE', { param: textColours(colour), body: text });

/** The colour by which the client puts a line from the server into the channel of the team. */
export const TEAM_CHANNEL_COLOUR = 196;

/** A line from the server in one channel of a player's chat. */
export const channelMessage = {
  team: (text: string) =>
    serverPacket('SYSMESSAGE', { param: textColours(TEAM_CHANNEL_COLOUR, COLOUR_WHITE), body: text }),
  guild: (text: string) => serverPacket('GUILDMESSAGE', { param: textColours(COLOUR_GREEN), body: text }),
  whispers: (text: string) => serverPacket('WHISPER', { param: textColours(COLOUR_BLUE, COLOUR_WHITE), body: text }),
} as const;

/** Important lines from the server: they are shown in the chat and above all windows. */
export const importantMessages = (...lines: string[]): Packet[] => [
  ...lines.map((line) => systemMessage(line)),
  scrollingMessage(lines),
];
