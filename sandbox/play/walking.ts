import type { ShowingMessage } from '../../src/defs/provisional/bodies';
import type { Message } from '../../src/net/message';
import { _HIWORD, _LOWORD, directionIn } from '../../src/net/words';
import { type News, refuse } from '../answers';
import { type Cell, canStand, doorAt, maps } from '../data/maps';
import { tell } from '../tell';
import type { Ask, Requests } from '../world/ask';
import type { Character } from '../world/character';
import { ahead, distance, towards } from '../world/directions';
import { moveToMap } from '../world/places';
import type { Realm } from '../world/realm';
import { startAct } from './breath';

/** Whether the goal can be reached in a straight line of at most `steps` cells. */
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

/** The message with the cell on which a player really stands. */
const correction = ({ id: record, x: tag, y: series }: Character) => tell('CORRECTPOINT', { record, tag, series });

const putBack = ({ character }: Ask): News[] => ['+FAIL!', correction(character)];

/** A step of so many cells, sent to the others as `news`. */
const step = (news: ShowingMessage, cells: number) => ({
  grant: ({ realm, character, message }: Ask) => {
    const goal = cellOf(message);
    const { tag: direction } = message;
    const mustMountFirst = news === 'HORSERUN' && !character.riding;
    if (character.isHeld || mustMountFirst || !canReach(realm, character, goal, cells)) refuse();
    if (!startAct(character, 'step')) refuse();
    // The server has moved him while this request was on its way. His client shows him where the server put him, so it
    // must be corrected.
    const isFromElsewhere = distance(ahead(character, direction, cells), goal) > 0;
    character.dir = towards(character, goal);
    Object.assign(character, goal);
    character.send('+GOOD!');
    if (isFromElsewhere) character.send(correction(character));
    realm.tell(character, character.appearance(news));
    realm.lookAround(character);
    const door = doorAt(character.map, goal.x, goal.y);
    const beyond = door && maps.find(({ file }) => file === door.to.file);
    if (beyond) moveToMap(realm, character, beyond, door.to);
  },
  refusal: putBack,
});

export const walkingAnswers: Requests = {
  WALK: step('WALK', 1),
  RUN: step('RUN', 2),
  HORSERUN: step('HORSERUN', 3),

  TURN: {
    grant: ({ realm, character, message }) => {
      if (character.isHeld || distance(character, cellOf(message)) > 0) refuse();
      character.dir = directionIn(message.tag);
      character.send('+GOOD!');
      realm.tell(character, character.appearance('TURN'));
    },
    refusal: putBack,
  },
};
