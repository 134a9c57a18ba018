import { U_Type } from '../../src/defs/enums';
import type { CM } from '../../src/defs/ids';
import { readDirection } from '../../src/net/words';
import { refuse } from '../answers';
import type { Cell } from '../data/maps';
import { systemMessage } from '../social/chat-messages';
import type { ActionMessage } from '../world/actor';
import type { Character } from '../world/character';
import { cellAhead } from '../world/directions';
import { reduceDurability, WEAPON_WEAR } from '../world/equipped-fighter';
import { Fighter } from '../world/fighter';
import type { Realm } from '../world/realm';
import type { WorldHandlers, WorldRequest } from '../world/request';
import { startActionCooldown, startCooldown } from './cooldowns';
import { canHarm } from './rights';
import { SKILL } from './skill-ids';
import { trainSkill } from './skills';

interface Blow {
  /** The message that other players receive. */
  messageName: ActionMessage;
  /** Cells that it reaches: eighths of a circle to turn clockwise, and steps from the fighter. */
  reachedCells: readonly (readonly [turn: number, steps: number])[];
  damageFactor?: number;
  /** The skill that must be armed for it, and is used up by it. */
  requiredSkill?: number;
}

const SPARING_NOTICE_INTERVAL_MS = 30_000;

const CELL_AHEAD = [[0, 1]] as const;
const TWO_CELLS_AHEAD = [...CELL_AHEAD, [0, 2]] as const;
const FOUR_CELLS_AHEAD = [...TWO_CELLS_AHEAD, [0, 3], [0, 4]] as const;
const FRONT_ARC = [...CELL_AHEAD, [7, 1], [1, 1], [2, 1]] as const;

const blows: { readonly [Name in keyof typeof CM]?: Blow } = {
  HIT: { messageName: 'HIT', reachedCells: CELL_AHEAD },
  HEAVYHIT: { messageName: 'HEAVYHIT', reachedCells: CELL_AHEAD },
  POWERHIT: { messageName: 'POWERHIT', reachedCells: CELL_AHEAD, damageFactor: 1.5, requiredSkill: SKILL.powerBlow },
  LONGHIT: { messageName: 'LONGHIT', reachedCells: TWO_CELLS_AHEAD },
  WIDEHIT: { messageName: 'WIDEHIT', reachedCells: FRONT_ARC },
  FIREHIT: { messageName: 'FIREHIT', reachedCells: CELL_AHEAD, damageFactor: 3, requiredSkill: SKILL.fireBlow },
  TWNHIT: {
    messageName: 'TWNHIT',
    reachedCells: FOUR_CELLS_AHEAD,
    damageFactor: 2.5,
    requiredSkill: SKILL.thunderBlow,
  },
  HIT66: { messageName: 'HIT66', reachedCells: FOUR_CELLS_AHEAD, damageFactor: 3.5, requiredSkill: SKILL.skyBlow },
  SWORDHIT: { messageName: 'SWORDHIT', reachedCells: FOUR_CELLS_AHEAD, damageFactor: 3, requiredSkill: SKILL.sunBlow },
};

/** A fighter on a cell whom the attacker may hurt. */
export function findTargetAt(
  realm: Realm,
  attacker: Character,
  { x, y }: Cell,
  map = attacker.map,
): Fighter | undefined {
  for (const actor of realm.actorsOn(map)) {
    if (actor.x === x && actor.y === y && canHarm(attacker, actor)) return actor;
  }
  return undefined;
}

/** Whether somebody stands in front of an attacker whom he may not hurt. */
function isSomeoneSpared(realm: Realm, attacker: Character) {
  const { x, y } = cellAhead(attacker, attacker.dir);
  return [...realm.actorsOn(attacker.map)].some(
    (actor) => actor instanceof Fighter && !actor.dead && actor.x === x && actor.y === y,
  );
}

/** Tells a player that he can't hurt whom he attacks, but not at every blow. */
export function explainSparing(attacker: Character) {
  if (startCooldown(attacker, 'explainSparing', SPARING_NOTICE_INTERVAL_MS))
    attacker.send(systemMessage('现在不能攻击对方。'));
}

/** Strikes everybody on the cells that a blow reaches. */
function performBlow(
  { realm, character }: WorldRequest,
  { messageName, reachedCells, requiredSkill, damageFactor = 1 }: Blow,
  dir: number,
) {
  const learnedSkill = character.savedData.play.skills.find(({ id }) => id === requiredSkill);
  // A blow whose skill is not armed is an ordinary one.
  const isArmed = requiredSkill === undefined || character.armedSkills.has(requiredSkill);
  if (requiredSkill !== undefined) character.armedSkills.delete(requiredSkill);
  const { DC, MaxDC } = character.stats;
  character.dir = dir;
  realm.broadcastToOthers(character, character.actionMessage(isArmed ? messageName : 'HIT', learnedSkill?.level));
  let hasHit = false;
  for (const [turn, steps] of reachedCells) {
    const power = (DC + realm.randomInt(MaxDC - DC + 1)) * (isArmed ? damageFactor : 1);
    const target = findTargetAt(realm, character, cellAhead(character, dir + turn, steps));
    target?.takeDamage(Math.ceil(power), character);
    hasHit ||= target !== undefined;
  }
  if (!hasHit && isSomeoneSpared(realm, character)) explainSparing(character);
  if (learnedSkill && isArmed) character.send(trainSkill(learnedSkill));
  reduceDurability(character, U_Type.WEAPON, WEAPON_WEAR);
  armPowerBlowByChance(realm, character);
}

/** On average one of so many blows arms the power blow. */
const BLOWS_PER_POWER_BLOW = 5;

/** Called after each blow. Now and then a warrior's next blow is a power blow, without his doing. */
function armPowerBlowByChance(realm: Realm, character: Character) {
  const hasLearned = character.savedData.play.skills.some(({ id }) => id === SKILL.powerBlow);
  if (!hasLearned || realm.randomInt(BLOWS_PER_POWER_BLOW) > 0) return;
  character.armedSkills.set(SKILL.powerBlow, realm.now);
  // His client then sends POWERHIT for the next blow. If that was refused, the client needs this message again.
  character.send('+PWR!');
}

export const blowAnswers: WorldHandlers = Object.fromEntries(
  Object.entries(blows).map(([name, blow]) => [
    name,
    {
      handle: (request: WorldRequest) => {
        const { character, message } = request;
        const { tag: direction } = message;
        if (character.cannotAct || character.isRiding) refuse();
        if (!startActionCooldown(character, 'blow')) refuse();
        character.send('+GOOD!');
        performBlow(request, blow, readDirection(direction));
      },
      refusal: () => '+FAIL!',
    },
  ]),
);
