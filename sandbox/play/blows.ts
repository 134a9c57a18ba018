import { U_Type } from '../../src/defs/enums';
import type { CM } from '../../src/defs/ids';
import { refuse } from '../answers';
import type { Cell } from '../data/maps';
import type { Action } from '../world/actor';
import type { Ask, Requests } from '../world/ask';
import type { Character } from '../world/character';
import { ahead } from '../world/directions';
import type { Fighter } from '../world/fighter';
import { wearOff } from '../world/person';
import type { Realm } from '../world/realm';
import { hasBreath } from './breath';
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
  const isArmed = needs === undefined || character.armed.delete(needs);
  const { DC, MaxDC } = character.strength;
  character.dir = dir;
  realm.tell(character, character.action(isArmed ? news : 'HIT', learned?.level));
  for (const [turn, steps] of reach) {
    const power = (DC + realm.dice(MaxDC - DC + 1)) * (isArmed ? strength : 1);
    targetAt(realm, character, ahead(character, dir + turn, steps))?.suffer(Math.ceil(power), character);
  }
  if (learned && isArmed) character.send(practise(learned));
  wearOff(character, U_Type.WEAPON, 10);
  const isMaster = character.parts.play.skills.some(({ id }) => id === POWER_BLOW);
  if (!isMaster || character.armed.has(POWER_BLOW) || realm.dice(5)) return;
  character.armed.set(POWER_BLOW, realm.now);
  character.send('+PWR!');
}

export const blowAnswers: Requests = Object.fromEntries(
  Object.entries(blows).map(([name, blow]) => [
    name,
    {
      grant: (ask: Ask) => {
        if (ask.character.isHeld || ask.character.riding || !hasBreath(ask.character, 'blow')) refuse();
        ask.character.send('+GOOD!');
        strike(ask, blow, ask.message.tag & 7);
      },
      refusal: () => '+FAIL!',
    },
  ]),
);
