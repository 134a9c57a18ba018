import { Config } from '../../defs/config';
import { PARALYSISACTIVE_Type } from '../../defs/enums';
import { MAGIC_ID } from '../../defs/skill-numbers';
import type { ObjectRole } from './object-role';
import { ownPlay } from './own-play';

const STATUS_PARALYSED = 0x4000000;
const STATUS_RED_POISON = 0x40000000;
const STATUS_GREEN_POISON = 0x80000000;
const STATUS_INVISIBLE = 0x800000;
const STATUS_MAGIC_SHIELD = 0x100000;
const JOB_TAOIST = 2;

const COLOUR_GREY = 3;
const TINT_BY_COLOUR = [0xffffff, 0xff0000, 0x008000, null, 0x0000ff, 0xff00ff, 0x00ffff];

/** Status bits and their colours; the first one that is set decides. */
const COLOUR_BY_STATUS: readonly (readonly [bit: number, colour: number])[] = [
  [STATUS_PARALYSED, COLOUR_GREY],
  [STATUS_RED_POISON, 1],
  [STATUS_GREEN_POISON, 2],
  [0x20000000, 4],
  [0x8000000, 5],
  [0x80000, 6],
];

/** Poison kind by colour; other colours leave it unchanged. */
const POISON_BY_COLOUR = [0, 1, 2];

/** Tints body and hair in the colour of a poison or another status. Only 0, for none, ends the grey of a paralysis. */
export function setbodycolor(actor: ObjectRole, colour: number) {
  const { tint, grey } = actor.parts.shade;
  actor.parts.shade = { tint: TINT_BY_COLOUR[colour] ?? tint, grey: colour === COLOUR_GREY || (colour !== 0 && grey) };
  actor.havePoison = POISON_BY_COLOUR[colour] ?? actor.havePoison;
}

/** Marks the own actor as no longer paralysed. */
export function playerActionLockReset(actor: ObjectRole) {
  if (actor.isMe) actor.paralysis_state = false;
}

/** Applies a status word: colour, invisibility and magic shield. Does nothing without one. */
export function setBodyColor(actor: ObjectRole, status: number | null | undefined) {
  if (status === null || status === undefined) return;
  const isParalysed = (status & STATUS_PARALYSED) !== 0;
  const [, colour = 0] = COLOUR_BY_STATUS.find(([bit]) => (status & bit) !== 0) ?? [];
  setbodycolor(actor, colour);
  playerActionLockReset(actor);
  if (actor.isMe && isParalysed) actor.paralysis_state = true;
  actor.invisable = (status & STATUS_INVISIBLE) !== 0;
  const isShielded = (status & STATUS_MAGIC_SHIELD) !== 0 && !isParalysed;
  if (!isShielded) return ownPlay.showMagicShield(actor.id, null);
  ownPlay.showMagicShield(actor.id, actor.getJob() === JOB_TAOIST ? MAGIC_ID.TAOIST_SHIELD : MAGIC_ID.SHIELD);
}

/** Whether the server lets a paralysed player do this. */
export function checkParalysisServer(action: PARALYSISACTIVE_Type) {
  const { boParalyCanWalk, boParalyCanRun, boParalyCanSpell, boParalyCanHit } = Config.g_ClientConfig;
  const allowed = {
    [PARALYSISACTIVE_Type.WALK]: boParalyCanWalk,
    [PARALYSISACTIVE_Type.RUN]: boParalyCanRun,
    [PARALYSISACTIVE_Type.MAGIC]: boParalyCanSpell,
    [PARALYSISACTIVE_Type.ATTACK]: boParalyCanHit,
  };
  return allowed[action] === 1;
}
