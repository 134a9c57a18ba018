import { expect, test } from 'vitest';
import { RequestDispatcher } from '../../../sandbox/answers';
import { town } from '../../../sandbox/data/maps';
import { Faults } from '../../../sandbox/faults';
import { giveItem, makeItem } from '../../../sandbox/items/bag';
import { giveStartingItems } from '../../../sandbox/items/starting-items';
import { Pet } from '../../../sandbox/play/pets';
import { requestTables } from '../../../sandbox/requests';
import { Character } from '../../../sandbox/world/character';
import { directionTo } from '../../../sandbox/world/directions';
import type { Fighter } from '../../../sandbox/world/fighter';
import { Guard } from '../../../sandbox/world/guards';
import { Realm } from '../../../sandbox/world/realm';
import type { WorldRequest } from '../../../sandbox/world/request';
import { CM } from '../../../src/defs/ids';
import { Message, packet } from '../../../src/net/message';
import { _MAKELONG, toParamAndTag } from '../../../src/net/words';

/** Rows of the town in which the caster and the other stand; the safe area ends at 47. */
const places = {
  'both in the safe area': [44, 45],
  'the caster in the safe area': [47, 48],
  'the other in the safe area': [48, 47],
  'both outside': [50, 51],
} as const;
type Place = keyof typeof places;

const MODE = { all: 0, peace: 1, team: 4, guild: 5 } as const;
/** Whom a spell is aimed at, and the caster's attack mode. */
const others = {
  'the caster': MODE.all,
  'his pet': MODE.all,
  'a teammate, whom the mode spares': MODE.team,
  'a guild member, whom the mode spares': MODE.guild,
  'a stranger at peace': MODE.peace,
  'an enemy': MODE.all,
  "an enemy's pet": MODE.all,
  'a guard': MODE.all,
} as const;
type Other = keyof typeof others;
type Rules = Record<Place, readonly Other[]>;

const enemies: readonly Other[] = ['an enemy', "an enemy's pet"];
const friends = (Object.keys(others) as Other[]).filter((one) => !enemies.includes(one) && one !== 'a guard');

/** Players harm their enemies alone, and only where neither stands in the safe area. */
const harm: Rules = {
  'both in the safe area': [],
  'the caster in the safe area': [],
  'the other in the safe area': [],
  'both outside': enemies,
};
/** Players help everybody else. Where both are safe, nobody is an enemy. */
const help: Rules = {
  'both in the safe area': [...friends, ...enemies],
  'the caster in the safe area': friends,
  'the other in the safe area': friends,
  'both outside': friends,
};
const [WARRIOR, WIZARD, TAOIST] = [0, 1, 2];
const CHARGE = 27;
const FIRE = 22;

/** A world with nobody else in it, where the caster and the other stand beside each other. */
function meeting(job: number, other: Other, place: Place) {
  const realm = new Realm('rights', 1);
  const answers = new RequestDispatcher<WorldRequest>(requestTables, new Faults(), () => {});
  const [row, otherRow] = places[place];
  const put = <One extends Fighter>(one: One, y: number, x = 50): One => {
    realm.add(Object.assign(one, { map: town, x, y }));
    return one;
  };
  const enter = (name: string, role: { job: number; level: number }, y: number, x?: number) => {
    const one = new Character(realm, { name, sex: 0, ...role }, () => {});
    giveStartingItems(realm, one.items, one.role);
    realm.onlinePlayers.add(one);
    one.arePetsResting = true;
    return put(one, y, x);
  };
  const ask = (character: Character, ident: number, fields: Parameters<typeof packet>[1]) => {
    const { record, param, tag, series, body } = packet(ident, fields);
    answers.dispatch({ realm, character, message: new Message(ident, record, param, tag, series, body) });
  };
  const caster = enter('甲', { job, level: 60 }, row);
  const petOf = (owner: Character) => put(new Pet(realm, 'wolf', owner), otherRow);
  const player = (x?: number) => enter('乙', { job: WARRIOR, level: 40 }, otherRow, x);
  const find: Record<Other, () => Fighter> = {
    'the caster': () => caster,
    'his pet': () => petOf(caster),
    'a teammate, whom the mode spares': () => {
      const mate = player();
      ask(caster, CM.CREATEGROUP, { text: mate.name });
      return mate;
    },
    'a guild member, whom the mode spares': () => {
      const member = player();
      giveItem(caster, makeItem(realm, '聚义旗'));
      caster.items.gold += 20_000;
      ask(caster, CM.GUILNEWCREATE, { record: 1, param: 1, text: '青云阁\u0001' });
      ask(member, CM.NEWGUILD, { series: 1, text: '青云阁' });
      return member;
    },
    'a stranger at peace': player,
    'an enemy': player,
    "an enemy's pet": () => petOf(player(49)),
    'a guard': () => put(new Guard(realm, { map: town, x: 50, y: otherRow }), otherRow),
  };
  const target = find[other]();
  caster.savedData.scene.attackMode = others[other];
  return { realm, caster, target, ask };
}

test.each<[kind: string, job: number, magic: number, rules: Rules]>([
  ['a fireball', WIZARD, 1, harm],
  ['a ray', WIZARD, 9, harm],
  ['an ice storm', WIZARD, 33, harm],
  ['a fire wall', WIZARD, FIRE, harm],
  ['poison', TAOIST, 6, harm],
  ['a paralysing spell', WIZARD, 20, harm],
  ['a charge', WARRIOR, CHARGE, harm],
  ['a spell that pushes monsters away', WIZARD, 8, { ...harm, 'both outside': ["an enemy's pet"] }],
  ['healing', TAOIST, 2, help],
  ['group healing', TAOIST, 29, help],
  ['a protective spell', TAOIST, 14, help],
  ['group invisibility', TAOIST, 19, help],
])('%s affects exactly the permitted targets, inside and outside the safe area', (_kind, job, magic, rules) => {
  const touched = (place: Place) =>
    (Object.keys(others) as Other[]).filter((other) => {
      const { realm, caster, target, ask } = meeting(job, other, place);
      if (rules === help) target.hp /= 2;
      const look = () => {
        const { hp, x, y, conditions } = target;
        // A fire moves nobody, but some step out of the caster's way meanwhile.
        const canBeMoved = target !== caster && magic !== FIRE;
        return JSON.stringify([hp, [...conditions.keys()], canBeMoved && [x, y]]);
      };
      const before = look();
      const { param, tag: series } = toParamAndTag(target.id);
      const goal = magic === CHARGE ? _MAKELONG(directionTo(caster, target), 0) : _MAKELONG(target.x, target.y);
      ask(caster, CM.SPELL, { record: goal, tag: magic, param, series });
      // A fire on the ground hurts only at intervals.
      for (let ticks = 0; ticks < 22 && magic === FIRE; ticks++) realm.tick(100);
      return look() !== before;
    });
  expect(Object.fromEntries(Object.keys(places).map((place) => [place, touched(place as Place).sort()]))).toEqual(
    Object.fromEntries(Object.entries(rules).map(([place, ones]) => [place, [...ones].sort()])),
  );
});

test.each([
  ['attacks a player while its master is outside too', 50, true],
  ['does not attack a player while its master is inside', 46, false],
])('a pet outside the safe area %s', (_place, row, fights) => {
  const { realm, caster, target } = meeting(WIZARD, 'an enemy', 'both outside');
  const pet = new Pet(realm, 'wolf', caster);
  realm.add(Object.assign(pet, { x: target.x, y: target.y + 1 }));
  pet.target = target;
  caster.y = row;
  caster.arePetsResting = false;
  for (let ticks = 0; ticks < 25; ticks++) realm.tick(100);
  expect(target.hp < target.maxHp).toBe(fights);
});
