import { Config } from '../../defs/config';
import { PARALYSISACTIVE_Type } from '../../defs/enums';
import type { ObjectRole } from './object-role';
import { ownPlay } from './own-play';

const PARALYSED = 0x4000000;
const INVISIBLE = 0x800000;
const MAGIC_SHIELD = 0x100000;
const TAOIST = 2;

/** Status bits and their colours; the first one that is set decides. */
const COLOUR_BITS: readonly (readonly [bit: number, colour: number])[] = [
  [PARALYSED, 3],
  [0x40000000, 1],
  [0x80000000, 2],
  [0x20000000, 4],
  [0x8000000, 5],
  [0x80000, 6],
];

const GREY = 3;
const TINTS = [0xffffff, 0xff0000, 0x008000, null, 0x0000ff, 0xff00ff, 0x00ffff];

/** Poison kind by colour; other colours leave it unchanged. */
const POISONS = [0, 1, 2];

/** Tints body and hair. Only colour 0 switches grey off. */
export function setbodycolor(role: ObjectRole, colour: number) {
  const { tint, grey } = role.parts.shade;
  role.parts.shade = { tint: TINTS[colour] ?? tint, grey: colour === GREY || (colour !== 0 && grey) };
  role.havePoison = POISONS[colour] ?? role.havePoison;
}

/** Marks the own actor as no longer paralysed. */
export function playerActionLockReset(role: ObjectRole) {
  if (role.isMe) role.paralysis_state = false;
}

/** Applies a status word: colour, invisibility and magic shield. Does nothing without one. */
export function setBodyColor(role: ObjectRole, status: number | null | undefined) {
  if (status === null || status === undefined) return;
  const isParalysed = (status & PARALYSED) !== 0;
  const [, colour = 0] = COLOUR_BITS.find(([bit]) => (status & bit) !== 0) ?? [];
  setbodycolor(role, colour);
  playerActionLockReset(role);
  if (role.isMe) role.paralysis_state = isParalysed;
  role.invisable = (status & INVISIBLE) !== 0;
  const isShielded = (status & MAGIC_SHIELD) !== 0 && !isParalysed;
  if (isShielded) ownPlay.showMagicShield(role.id, role.getJob() === TAOIST ? 58 : 31);
  else ownPlay.showMagicShield(role.id, null);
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
