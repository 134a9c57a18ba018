import { SM } from './ids';
import { actorBodies } from './provisional/bodies';
import { abilityBodies } from './records/ability';
import { accountBodies } from './records/account';
import { iconBodies } from './records/actor';
import { chatBodies } from './records/chat';
import { configBodies } from './records/client-config';
import { diyNpcBodies } from './records/diy-npc';
import { friendBodies } from './records/friend';
import { generalBodies } from './records/general';
import { guildBodies } from './records/guild';
import { itemBodies } from './records/item';
import { knowledgeBodies } from './records/item-score';
import { magicBodies } from './records/magic';
import { mailBodies } from './records/mail';
import { npcBodies } from './records/npc';
import { redPacketBodies } from './records/red-packet';
import { teamBodies } from './records/team';
import { tradeBodies } from './records/trade';
import { treasureBodies } from './records/treasure';
import { userStateBodies } from './records/user-state';
import { type BodyCodec, type BodyCodecs, compressedText, encodedText } from './wire/body';

/** The body of each server message. A message that isn't listed carries plain text. */
const bodies = {
  EFFECTIMAGELIST: compressedText({ length: 'param' }),
  NAVIGATIONINFO: compressedText({ length: 'param' }),
  SAFEPOINT: compressedText(),
  ...accountBodies,
  ...configBodies,
  ...iconBodies,
  ...diyNpcBodies,
  ...actorBodies,
  ...abilityBodies,
  ...itemBodies,
  ...magicBodies,
  ...userStateBodies,
  ...generalBodies,
  ...treasureBodies,
  ...npcBodies,
  ...chatBodies,
  ...friendBodies,
  ...teamBodies,
  ...mailBodies,
  ...redPacketBodies,
  ...guildBodies,
  ...tradeBodies,
  ...knowledgeBodies,
};

/** A message of the server, by its name. */
export type MessageName = keyof typeof SM;
type BodyOf<N> = N extends keyof typeof bodies ? (typeof bodies)[N] : typeof encodedText;

/** What is read from the body of a message, by its id. */
export type ReceivedBodies = {
  readonly [N in MessageName as (typeof SM)[N]]: BodyOf<N> extends BodyCodec<infer T, never> ? T : never;
};
/** What is written into the body of a message. */
export type SentBody<N extends MessageName> =
  BodyOf<N> extends { write(value: infer I, ...rest: never): unknown } ? I : never;

const codecsByName: BodyCodecs = bodies;
const codecsByIdent = new Map<number, BodyCodec<unknown, never>>();
for (const [name, body] of Object.entries(codecsByName)) codecsByIdent.set(SM[name as MessageName], body);

/** How the body of a message is read and written, by the message's id. */
export const bodyCodecOf = (ident: number): BodyCodec<unknown, never> => codecsByIdent.get(ident) ?? encodedText;
