import { U_Type } from '../../src/defs/enums';
import type { CM } from '../../src/defs/ids';
import { directionIn } from '../../src/net/words';
import { refuse } from '../answers';
import type { Cell } from '../data/maps';
import type { Action } from '../world/actor';
import type { Ask, Requests } from '../world/ask';
import type { Character } from '../world/character';
import { ahead } from '../world/directions';
import type { Fighter } from '../world/fighter';
import { wearDown } from '../world/person';
import type { Realm } from '../world/realm';
import { startAct } from './breath';
import { canHarm } from './rights';
import { practise } from './skills';

interface Blow {
  /** The message that other players receive. */
  news: Action;
  /** Cells that it reaches, as [turn, steps] from where the fighter looks. */
  reach: readonly (readonly [turn: number, steps: number])[];
  strength?: number;
  /** The skill that must be armed for it, and is used up by it. */
  needs?: number;
}

const FRONT = [[0, 1]] as const;
const LINE = [...FRONT, [0, 2]] as const;
const LANCE = [...LINE, [0, 3], [0, 4]] as const;
const ARC = [...FRONT, [7, 1], [1, 1], [2, 1]] as const;
const POWER_BLOW = 7;

const blows: { readonly [Name in keyof typeof CM]?: Blow } = {
  HIT: { news: 'HIT', reach: FRONT },
  HEAVYHIT: { news: 'HEAVYHIT', reach: FRONT },
  POWERHIT: { news: 'POWERHIT', reach: FRONT, strength: 1.5, needs: POWER_BLOW },
  LONGHIT: { news: 'LONGHIT', reach: LINE },
  WIDEHIT: { news: 'WIDEHIT', reach: ARC },
  FIREHIT: { news: 'FIREHIT', reach: FRONT, strength: 3, needs: 26 },
  TWNHIT: { news: 'TWNHIT', reach: LANCE, strength: 2.5, needs: 43 },
  HIT66: { news: 'HIT66', reach: LANCE, strength: 3.5, needs: 95 },
  SWORDHIT: { news: 'SWORDHIT', reach: LANCE, strength: 3, needs: 76 },
};

/** A fighter on a cell whom the attacker may hurt. */
export function targetAt(realm: Realm, attacker: Character, { x, y }: Cell, map = attacker.map): Fighter | undefined {
  for (const other of realm.on(map)) {
    if (other.x === x && other.y === y && canHarm(attacker, other)) return other;
  }
  return undefined;
}

function strike({ realm, character }: Ask, { news, reach, needs, strength = 1 }: Blow, dir: number) {
  const learned = character.parts.play.skills.find(({ id }) => id === needs);
  // A blow whose skill is not armed is an ordinary one.
  const isArmed = needs === undefined || character.armed.has(needs);
  if (needs !== undefined) character.armed.delete(needs);
  const { DC, MaxDC } = character.strength;
  character.dir = dir;
  realm.tell(character, character.action(isArmed ? news : 'HIT', learned?.level));
  for (const [turn, steps] of reach) {
    const power = (DC + realm.dice(MaxDC - DC + 1)) * (isArmed ? strength : 1);
    const target = targetAt(realm, character, ahead(character, dir + turn, steps));
    target?.suffer(Math.ceil(power), character);
  }
  if (learned && isArmed) character.send(practise(learned));
  wearDown(character, U_Type.WEAPON, 10);
  armPowerBlowByChance(realm, character);
}

/** On average one of so many blows arms the power blow. */
const BLOWS_PER_POWER = 5;

function armPowerBlowByChance(realm: Realm, character: Character) {
  const hasLearned = character.parts.play.skills.some(({ id }) => id === POWER_BLOW);
  if (!hasLearned || character.armed.has(POWER_BLOW)) return;
  if (realm.dice(BLOWS_PER_POWER) > 0) return;
  character.armed.set(POWER_BLOW, realm.now);
  character.send('+PWR!');
}

export const blowAnswers: Requests = Object.fromEntries(
  Object.entries(blows).map(([name, blow]) => [
    name,
    {
      grant: (ask: Ask) => {
        const { character, message } = ask;
        if (character.isHeld || character.riding) refuse();
        if (!startAct(character, 'blow')) refuse();
        character.send('+GOOD!');
        strike(ask, blow, directionIn(message.tag));
      },
      refusal: () => '+FAIL!',
    },
  ]),
);
