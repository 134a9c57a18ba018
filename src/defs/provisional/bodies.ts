// Provisional: replace when the real value is known.
import { type BodyCodec, type BodyCodecs, sameBodyFor, singleRecord } from '../wire/body';
import { array, i32, nested, type RecordInput, type RecordOf, record, seq, u32 } from '../wire/record';

/** The start of every message that shows an actor. When an actor's look changes, `feature` holds a level. */
export const TCharDesc = record('TCharDesc', 8, seq({ feature: i32, status: i32 }));

/** Sent with the logon of the own actor. The low byte of `lTag1` is 1 when the player accepts team invitations. */
export const TLogonDesc = record('TLogonDesc', 16, seq({ fea: i32, lParam2: i32, lTag1: i32, lTag2: i32 }));

/** Health of an actor after a blow or a potion. */
export const THealthDesc = record('THealthDesc', 12, seq({ HP: u32, MaxHP: u32, Level: i32 }));

/** One of the 32 buffs of an actor. */
export const TBuffDesc = record('TBuffDesc', 12, seq({ value: i32, seconds: i32, kind: i32 }));

/** Characters that this many bytes take in a message. */
const sixBitLength = (bytes: number) => Math.ceil((bytes * 8) / 6);
const STATE_CHARS = sixBitLength(TCharDesc.size);
const LOGON_CHARS = sixBitLength(TLogonDesc.size);

export interface ActorBody {
  /** A level, in a message about a changed look. */
  feature: number;
  status: number;
  look: Uint8Array;
  name: string;
}

/** An actor that moves, fights or changes: its state, the bytes of its look, and its name after a "/". */
const actorBody: BodyCodec<ActorBody> = {
  read(message) {
    const [look = '', name = ''] = message.raw.slice(STATE_CHARS).split('/');
    const desc = TCharDesc.read(message.decode(message.raw.slice(0, STATE_CHARS)));
    return { ...desc, look: message.decode(look), name: message.decodeText(name) };
  },
  write: ({ look, name, ...desc }, encoder) => ({
    raw: `${encoder.encode(TCharDesc.write(desc))}${encoder.encode(look)}/${encoder.encode(name)}`,
  }),
};
/** A short body contains only the state, without look and name. */
export const hasLook = ({ raw }: { readonly raw: string }): boolean => raw.length > STATE_CHARS;

/** The own actor as it enters the world. */
const logonBody: BodyCodec<
  RecordOf<typeof TLogonDesc> & { look: Uint8Array },
  RecordInput<typeof TLogonDesc> & { readonly look: Uint8Array }
> = {
  read: (message) => ({
    ...TLogonDesc.read(message.decode(message.raw.slice(0, LOGON_CHARS))),
    look: message.decode(message.raw.slice(LOGON_CHARS)),
  }),
  write: ({ look, ...desc }, encoder) => ({ raw: encoder.encode(TLogonDesc.write(desc)) + encoder.encode(look) }),
};

/** Where the look begins in the body of HEROLOGON, after an actor's state and some padding. */
const HERO_LOOK_OFFSET = 27;

/** The look of the hero who enters the world. It stands after an actor's state, which the client doesn't need here. */
const heroBody: BodyCodec<{ look: Uint8Array }> = {
  read: (message) => ({ look: message.decode(message.raw.slice(HERO_LOOK_OFFSET)) }),
  write({ look }, encoder) {
    const state = encoder.encode(new Uint8Array(TCharDesc.size));
    // The client doesn't read what lies between state and look.
    const padding = encoder.encode(new Uint8Array(1));
    return { raw: state.padEnd(HERO_LOOK_OFFSET, padding) + encoder.encode(look) };
  },
};

const TBuffs = record('TBuffs', 32 * TBuffDesc.size, seq({ buffs: array(nested(TBuffDesc), 32) }));

/** Messages that show an actor, and may be the first ones about it. */
const ACTOR_MESSAGES = [
  'TURN',
  'BACKSTEP',
  'WALK',
  'HIT100',
  'RUSH',
  'RUSHKUNG',
  'RUN',
  'HORSERUN',
  'DIGUP',
  'DEATH',
  'NOWDEATH',
  'SKELETON',
  'ALIVE',
  'FEATURECHANGED',
  'SPACEMOVE_SHOW',
  'MOVEFAIL',
] as const;
export type ActorMessageName = (typeof ACTOR_MESSAGES)[number];
const HEALTH_MESSAGES = [
  'STRUCK',
  'STRUCK_BLAST',
  'HEROGROUPATTACK',
  'REBOUND',
  'NPCHSPELLCHANGED',
  'HEALTHSPELLCHANGED',
] as const;

export const actorBodies = {
  ...sameBodyFor(ACTOR_MESSAGES, actorBody),
  ...sameBodyFor(HEALTH_MESSAGES, singleRecord(THealthDesc)),
  LOGON: logonBody,
  HEROLOGON: heroBody,
  /** `feature` is twice the level of the spell, plus 1 for red powder. `status` is the id of its target. */
  MAGICFIRE: singleRecord(TCharDesc),
  NEWCHARSTATUSCHANGED: singleRecord(TBuffs),
} satisfies BodyCodecs;
