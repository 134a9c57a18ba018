import { CM, SM } from '../../src/defs/ids';
import { type Message, packet } from '../../src/net/message';
import { _HIWORD, _LOWORD } from '../../src/net/words';
import { type Cell, canStand, doorAt, maps } from '../data/maps';
import type { Character } from './character';
import { ahead, distance, towards } from './directions';
import { bring } from './places';
import type { Realm } from './realm';
import type { WorldAnswers } from './world-answers';

/** So many steps may come at once, after a slow connection for example; then one more in each such time. */
const AT_ONCE = 4;
const STEP_TIME = 250;

/** Nobody steps faster than the client's own figure can. */
function hasBreath(realm: Realm, character: Character): boolean {
  const since = realm.now - character.countedAt;
  character.stepsLeft = Math.min(AT_ONCE, character.stepsLeft + since / STEP_TIME);
  character.countedAt = realm.now;
  if (character.stepsLeft < 1) return false;
  character.stepsLeft--;
  return true;
}

/** Whether the goal lies so many free cells straight ahead. */
function canReach(realm: Realm, character: Character, goal: Cell, steps: number): boolean {
  const dir = towards(character, goal);
  for (let step = 1; step <= steps; step++) {
    const cell = ahead(character, dir, step);
    const atGoal = cell.x === goal.x && cell.y === goal.y;
    if (atGoal) return isOpen(realm, character, cell);
    if (!canStand(character.map, cell.x, cell.y)) return false;
  }
  return false;
}

/** Players pass through one another; all others stand in the way. */
function isOpen(realm: Realm, character: Character, { x, y }: Cell): boolean {
  if (!canStand(character.map, x, y)) return false;
  for (const other of realm.on(character.map)) {
    if (other.x === x && other.y === y && other.solid && !other.crossable) return false;
  }
  return true;
}

const cellOf = ({ record }: Message): Cell => ({ x: _LOWORD(record), y: _HIWORD(record) });

export function correct(character: Character) {
  character.send(packet(SM.CORRECTPOINT, { record: character.id, tag: character.x, series: character.y }));
}

/** A step of so many cells, told to the others as `news`. */
const step =
  (news: number, cells: number): WorldAnswers[number] =>
  (realm, character, message, refused) => {
    const goal = cellOf(message);
    const rides = news !== SM.HORSERUN || character.riding;
    const allowed = !refused && !character.dead && rides && hasBreath(realm, character);
    if (!allowed || !canReach(realm, character, goal, cells)) {
      character.player?.reply('+FAIL!');
      return correct(character);
    }
    character.dir = towards(character, goal);
    Object.assign(character, goal);
    character.player?.reply('+GOOD!');
    realm.tell(character, character.appearance(news));
    realm.lookAround(character);
    const door = doorAt(character.map, goal.x, goal.y);
    const beyond = door && maps.find(({ file }) => file === door.to.file);
    if (beyond) bring(realm, character, beyond, door.to);
  };

export const walkingAnswers: WorldAnswers = {
  [CM.WALK]: step(SM.WALK, 1),
  [CM.RUN]: step(SM.RUN, 2),
  [CM.HORSERUN]: step(SM.HORSERUN, 3),

  [CM.TURN]: (realm, character, message, refused) => {
    if (refused || character.dead || distance(character, cellOf(message)) > 0) {
      character.player?.reply('+FAIL!');
      return correct(character);
    }
    character.dir = message.tag & 7;
    character.player?.reply('+GOOD!');
    realm.tell(character, character.appearance(SM.TURN));
  },
};
