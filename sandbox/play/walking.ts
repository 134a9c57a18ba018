import type { ActorMessageName } from '../../src/defs/provisional/bodies';
import type { Message } from '../../src/net/message';
import { _HIWORD, _LOWORD, readDirection } from '../../src/net/words';
import { refuse, type ServerMessage } from '../answers';
import { type Cell, canStand, doorAt, maps } from '../data/maps';
import { serverPacket } from '../server-packet';
import type { Actor } from '../world/actor';
import { Character } from '../world/character';
import { cellAhead, directionTo, distance } from '../world/directions';
import { moveToMap } from '../world/map-changes';
import type { Realm } from '../world/realm';
import type { WorldHandlers, WorldRequest } from '../world/request';
import { startActionCooldown } from './cooldowns';
import { canHarm } from './rights';

/**
 * Whether a walk, run or ride of at most `maxCells` cells leads straight to the goal. It may pass actors on its way,
 * but can't end where one blocks the cell.
 */
function canReach(realm: Realm, character: Character, goal: Cell, maxCells: number): boolean {
  const dir = directionTo(character, goal);
  for (let step = 1; step <= maxCells; step++) {
    const cell = cellAhead(character, dir, step);
    const isGoal = cell.x === goal.x && cell.y === goal.y;
    if (isGoal) return isPassable(realm, character, cell, { isWalk: maxCells === 1 });
    if (!canStand(character.map, cell.x, cell.y)) return false;
  }
  return false;
}

/** Whether one of two players may strike the other. On one cell they could not, and would chase each other for ever. */
const areFoes = (character: Character, other: Actor) =>
  other instanceof Character && (canHarm(character, other) || canHarm(other, character));

/**
 * Players pass through one another; all others stand in the way. A player can't walk onto the cell of a foe, but he can
 * run onto it: his client expects that, and would try the same run again for as long as he pushes the joystick.
 */
function isPassable(realm: Realm, character: Character, { x, y }: Cell, { isWalk }: { isWalk: boolean }): boolean {
  if (!canStand(character.map, x, y)) return false;
  for (const other of realm.actorsOn(character.map)) {
    if (other.x !== x || other.y !== y || !other.blocksCell) continue;
    if (!other.letsPlayersPass || (isWalk && areFoes(character, other))) return false;
  }
  return true;
}

const requestedCell = ({ record }: Message): Cell => ({ x: _LOWORD(record), y: _HIWORD(record) });

/** The message with the cell on which a player really stands. */
const positionCorrection = ({ id: record, x: tag, y: series }: Character) =>
  serverPacket('CORRECTPOINT', { record, tag, series });

/** Turns a player on his cell, as his client has done already. */
function turn({ realm, character, message }: WorldRequest) {
  const { tag: direction } = message;
  character.dir = readDirection(direction);
  realm.broadcastToOthers(character, character.messageWithLook('TURN'));
}

const refuseStep = ({ character }: WorldRequest): ServerMessage[] => ['+FAIL!', positionCorrection(character)];

/** Handles a step of so many cells. Other players receive it as a message with this name. */
const stepHandler = (messageName: ActorMessageName, cellCount: number) => ({
  handle: (request: WorldRequest) => {
    const { realm, character, message } = request;
    const goal = requestedCell(message);
    const { tag: direction } = message;
    const mustMountFirst = messageName === 'HORSERUN' && !character.isRiding;
    if (character.cannotAct || mustMountFirst) refuse();
    if (!canReach(realm, character, goal, cellCount)) {
      turn(request);
      refuse();
    }
    if (!startActionCooldown(character, 'step')) refuse();
    // The server has moved him while this request was on its way. His client shows him where the server put him, so it
    // must be corrected.
    const isFromElsewhere = distance(cellAhead(character, direction, cellCount), goal) > 0;
    character.dir = directionTo(character, goal);
    Object.assign(character, goal);
    character.send('+GOOD!');
    if (isFromElsewhere) character.send(positionCorrection(character));
    realm.broadcastToOthers(character, character.messageWithLook(messageName));
    realm.updateView(character);
    const door = doorAt(character.map, goal.x, goal.y);
    const targetMap = door && maps.find(({ file }) => file === door.to.file);
    if (targetMap) moveToMap(realm, character, targetMap, door.to);
  },
  refusal: refuseStep,
});

export const walkingAnswers: WorldHandlers = {
  WALK: stepHandler('WALK', 1),
  RUN: stepHandler('RUN', 2),
  HORSERUN: stepHandler('HORSERUN', 3),

  TURN: {
    handle: (request) => {
      const { character, message } = request;
      if (character.cannotAct || distance(character, requestedCell(message)) > 0) refuse();
      character.send('+GOOD!');
      turn(request);
    },
    refusal: refuseStep,
  },
};
