import { CM, SM } from '../../src/defs/ids';
import { packet } from '../../src/net/message';
import { longInParamTag } from '../../src/net/words';
import type { Cell } from '../data/maps';
import type { Character } from './character';
import { Creature } from './creature';
import { ahead } from './directions';
import { ability, expFor } from './entering';
import type { Realm } from './realm';
import type { WorldAnswers } from './world-answers';

/** A creature on a cell that can still be hurt. */
export function creatureAt(realm: Realm, { map }: Character, { x, y }: Cell): Creature | undefined {
  for (const other of realm.on(map)) {
    if (other.x === x && other.y === y && other instanceof Creature && !other.dead) return other;
  }
  return undefined;
}

/** Hurts a creature; who kills it learns from it. */
export function hurt(character: Character, target: Creature, damage: number) {
  target.suffer(damage, character);
  if (!target.dead) return;
  const won = 10 * target.level;
  character.exp += won;
  character.send(packet(SM.WINEXP, { record: character.exp, ...longInParamTag(won) }));
  if (character.exp < expFor(character.level)) return;
  character.exp -= expFor(character.level);
  character.role.level++;
  character.grow();
  character.send(packet(SM.LEVELUP, { record: character.id }), ability(character), character.health());
}

export function damageOf(realm: Realm, character: Character): number {
  const weapon = [...character.worn.values()].reduce((sum, { kind }) => sum + (kind.MaxDC ?? 0), 0);
  return 1 + Math.floor((character.level / 2 + weapon) * (0.6 + 0.4 * realm.random()));
}

interface Blow {
  /** What the others see. */
  news: number;
  /** Cells that it reaches, as [turn, steps] from where the fighter looks. */
  reach: readonly (readonly [turn: number, steps: number])[];
  strength?: number;
  /** The skill that must be armed for it, and is used up by it. */
  needs?: number;
}

const FRONT = [[0, 1]] as const;
const LINE = [...FRONT, [0, 2]] as const;
const ARC = [...FRONT, [7, 1], [1, 1], [2, 1]] as const;
const POWER_BLOW = 7;
const SKILL_LEVEL = 3;

const blows: ReadonlyMap<number, Blow> = new Map<number, Blow>([
  [CM.HIT, { news: SM.HIT, reach: FRONT }],
  [CM.HEAVYHIT, { news: SM.HEAVYHIT, reach: FRONT }],
  [CM.POWERHIT, { news: SM.POWERHIT, reach: FRONT, strength: 1.5, needs: POWER_BLOW }],
  [CM.LONGHIT, { news: SM.LONGHIT, reach: LINE }],
  [CM.WIDEHIT, { news: SM.WIDEHIT, reach: ARC }],
  [CM.FIREHIT, { news: SM.FIREHIT, reach: FRONT, strength: 3, needs: 26 }],
  [CM.TWNHIT, { news: SM.TWNHIT, reach: LINE, strength: 2.5, needs: 43 }],
  [CM.SWORDHIT, { news: SM.SWORDHIT, reach: [...LINE, [0, 3], [0, 4]], strength: 3, needs: 76 }],
  [CM.HIT66, { news: SM.HIT66, reach: LINE, strength: 2 }],
]);

function strike(realm: Realm, character: Character, blow: Blow, dir: number) {
  const { news, reach, needs } = blow;
  const armed = needs === undefined || character.armed.delete(needs);
  const strength = armed ? (blow.strength ?? 1) : 1;
  character.dir = dir;
  realm.tell(character, character.action(news, SKILL_LEVEL));
  for (const [turn, steps] of reach) {
    const target = creatureAt(realm, character, ahead(character, dir + turn, steps));
    if (target) hurt(character, target, Math.ceil(damageOf(realm, character) * strength));
  }
  const masters = character.role.job === 0 && !character.armed.has(POWER_BLOW);
  if (!masters || realm.dice(5)) return;
  character.armed.add(POWER_BLOW);
  character.player?.reply('+PWR!');
}

export const fightingAnswers: WorldAnswers = Object.fromEntries(
  Array.from(blows, ([ident, blow]) => [
    ident,
    (realm, character, { tag }, refused) => {
      if (refused || character.dead) return character.player?.reply('+FAIL!');
      character.player?.reply('+GOOD!');
      strike(realm, character, blow, tag & 7);
    },
  ]),
);
