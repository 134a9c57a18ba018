import type { NewTaskRow } from '../../src/defs/records/npc';
import type { Packet } from '../../src/net/message';
import { noReply, refuse } from '../answers';
import { type MonsterKind, monsters, type NpcKind, npcs } from '../data/cast';
import type { Cell, GameMap } from '../data/maps';
import { goldMessage, itemRemovedMessage, makeItem } from '../items/bag';
import { giveAndStack, giveGifts, hasSpaceForAll, slotsNeeded } from '../items/bag-stacks';
import { dropOnGround } from '../items/ground';
import { hasBagSpace, removeById } from '../items/inventory';
import { ITEM_ORIGIN } from '../items/item';
import { gainExperience } from '../play/experience';
import { serverPacket } from '../server-packet';
import { importantMessages } from '../social/chat-messages';
import type { Character } from '../world/character';
import { spawnAreas } from '../world/monsters.data';
import type { Realm } from '../world/realm';
import type { WorldHandlers, WorldRequest } from '../world/request';
import { speechPage } from './pages';
import { storyTasks, type Task, type TaskDeed, type TaskGoal } from './story.data';
import type { DialogNpc } from './townspeople';
import { type DialogChoice, townspeople } from './townspeople.data';

/** Steps of a task, by the client's numbers. With the last one, the client removes the task from its panel. */
const STEP_OFFERED = 1;
const STEP_BEGUN = 2;
const STEP_DONE = 3;
const STEP_REMOVED = 4;
/** The same message also shows or hides the sign over an NPC. */
const SHOW_SIGN = 5;
const HIDE_SIGN = 6;
/** Signs over the NPC who offers a task, and over the one who waits for its end. */
const SIGN_BY_STEP: Readonly<Record<number, number>> = { [STEP_OFFERED]: 1, [STEP_DONE]: 2 };

export const townsmanOf = (kind: NpcKind) => townspeople.find((townsman) => townsman.kind === kind) ?? refuse();

/** How many times the player must do what a task asks for; 0 when he only has to speak to somebody. */
const goalCount = (goal: TaskGoal): number => {
  if ('count' in goal) return goal.count;
  return goal.kind === 'deed' ? 1 : 0;
};

const currentTask = ({ savedData: { npc } }: Character): Task | undefined => storyTasks[npc.task];

/** How far the player is with his task: it is offered, begun, or done but not yet rewarded. */
function taskStep(character: Character, { goal }: Task): number {
  const { begun, count } = character.savedData.npc;
  if (!begun) return STEP_OFFERED;
  return count >= goalCount(goal) ? STEP_DONE : STEP_BEGUN;
}

// ---- what the player sees

/** A line of the task panel. */
const panelLine = (taskContent: string) => ({
  content: { taskContent, fontColor: '#f2dcae', fontSize: 14 },
  todo: { content: '点击前往' },
});

/** How the client shows a task: its title, then the line of each step. */
function taskRecord({ title, giver, ender, panelText, goal }: Task, index: number): NewTaskRow {
  const base = { taskType: '主线', taskTitle: title, fontColor: '#ffd36b', fontSize: 15 };
  const counted = goalCount(goal) ? `${panelText} %s/%s` : panelText;
  const states = [`去找${npcs[giver].name}`, counted, goal.kind === 'meet' ? panelText : `回去告诉${npcs[ender].name}`];
  const [offered = '', begun = '', done = ''] = states.map((text) => JSON.stringify(panelLine(text)));
  // The first task glows until the player has accepted it, so that he notices the panel.
  const glowByStep: [offered: number, begun: number, done: number] = [index === 0 ? 1 : 0, 0, 0];
  const order = 1;
  return [index + 1, JSON.stringify(base), offered, begun, done, glowByStep, order];
}
const taskListMessage = serverPacket('NEWTASKLIST', { body: storyTasks.map(taskRecord) });

const signHiddenMessage = serverPacket('NEWTASKOPERATE', { record: HIDE_SIGN });

/** Shows the sign over the NPC whom a player must see, or hides it. */
function npcSignMessage({ giver, ender }: Task, step: number): Packet {
  const sign = SIGN_BY_STEP[step];
  if (!sign) return signHiddenMessage;
  const { map, x, y } = townsmanOf(step === STEP_OFFERED ? giver : ender);
  return serverPacket('NEWTASKOPERATE', {
    record: SHOW_SIGN,
    param: x,
    tag: y,
    series: sign,
    // The zeros could move the sign away from its usual place.
    body: `${map.file}\u00010\u00010`,
  });
}

/** The row of the task panel, and the sign over the NPC whom the player must see next. */
function taskMessages(character: Character): Packet[] {
  const task = currentTask(character);
  // All tasks are done. The row of the last one is removed by `taskRemovedMessage`.
  if (!task) return [signHiddenMessage];
  const { task: index, count } = character.savedData.npc;
  const step = taskStep(character, task);
  const body = step === STEP_BEGUN ? `${count}|${goalCount(task.goal)}` : '';
  return [serverPacket('NEWTASKOPERATE', { record: step, param: index + 1, body }), npcSignMessage(task, step)];
}

const taskRemovedMessage = (index: number): Packet =>
  serverPacket('NEWTASKOPERATE', { record: STEP_REMOVED, param: index + 1 });

/**
 * The messages about tasks at each login. The last task ends once more: its end may have been lost with the connection.
 */
export const storyMessages = (character: Character): Packet[] => [
  taskListMessage,
  taskRemovedMessage(character.savedData.npc.task - 1),
  ...taskMessages(character),
];

// ---- progress

/** The player has come one step nearer to the goal of his task: he has killed one of the monsters, for example. */
function addProgress(character: Character) {
  character.savedData.npc.count += 1;
  character.send(...taskMessages(character));
}

/** Called when a player has done something that a task may ask for. */
export function countTaskDeed(character: Character, deed: TaskDeed) {
  const task = currentTask(character);
  const isTaskGoal = task?.goal.kind === 'deed' && task.goal.deed === deed;
  if (isTaskGoal && taskStep(character, task) === STEP_BEGUN) addProgress(character);
}

/** Called at each kill, and counts it for the task. The last monster leaves the item that the player is looking for. */
export function countTaskKill(realm: Realm, character: Character, prey: MonsterKind) {
  const task = currentTask(character);
  if (!task || !('prey' in task.goal) || task.goal.prey !== prey || taskStep(character, task) !== STEP_BEGUN) return;
  const { goal } = task;
  addProgress(character);
  if (goal.kind !== 'find' || taskStep(character, task) !== STEP_DONE) return;
  const origin = {
    how: ITEM_ORIGIN.monster,
    what: monsters[prey].name,
    whose: character.name,
    where: character.map.name,
  };
  const foundItem = makeItem(realm, goal.item, 1, origin);
  if (hasBagSpace(character.items, slotsNeeded(character, foundItem))) return giveAndStack(character, foundItem);
  dropOnGround(realm, character.map, character, foundItem);
  character.send(...importantMessages(`你的包裹满了，${foundItem.name}落在了地上。`));
}

/** What an NPC offers on his page about the player's current task: to begin it or to end it. */
export function storyChoices(character: Character, kind: NpcKind): DialogChoice[] {
  const task = currentTask(character);
  if (!task) return [];
  const step = taskStep(character, task);
  if (step === STEP_OFFERED && task.giver === kind) return [[`【${task.title}】`, '@task']];
  return step === STEP_DONE && task.ender === kind ? [[`【${task.title}】完成`, '@done']] : [];
}

/** The NPC describes his task; the player may accept it. */
export function describeTask({ character }: WorldRequest, talker: DialogNpc) {
  const task = currentTask(character);
  if (task?.giver !== talker.townsman.kind || taskStep(character, task) !== STEP_OFFERED) refuse();
  character.send(speechPage(talker, task.requestText, [['我这就去', '@accept']]));
}

const bagFullPage = (talker: DialogNpc, command: string) =>
  speechPage(talker, '你的包裹满了，装不下我要给你的东西。腾个地方再来。', [['腾好了', command]]);

/** The player has agreed to do a task. He gets the items that he needs for it. */
export function acceptTask({ realm, character }: WorldRequest, talker: DialogNpc) {
  const task = currentTask(character);
  if (task?.giver !== talker.townsman.kind || taskStep(character, task) !== STEP_OFFERED) refuse();
  if (!hasSpaceForAll(realm, character, task.lentItems)) return character.send(bagFullPage(talker, '@accept'));
  character.savedData.npc.begun = true;
  giveGifts(realm, character, task.lentItems, talker.townsman.name);
  character.send(serverPacket('MERCHANTDLGCLOSE', { record: talker.id }), ...taskMessages(character));
}

/** The player reports that a task is done, hands over what he was to find, and gets his reward. */
export function completeTask({ realm, character }: WorldRequest, talker: DialogNpc) {
  const task = currentTask(character);
  if (task?.ender !== talker.townsman.kind || taskStep(character, task) !== STEP_DONE) refuse();
  const { goal, rewardItems, gold, exp, thanksText } = task;
  const foundItem = goal.kind === 'find' ? character.availableItems.find(({ name }) => name === goal.item) : undefined;
  const { npc } = character.savedData;
  if (goal.kind === 'find' && !foundItem) {
    // He has lost the item, so he must hunt for it once more.
    npc.count = 0;
    return character.send(...taskMessages(character), speechPage(talker, `${goal.item}不在你身上？那只好再跑一趟了。`));
  }
  if (!hasSpaceForAll(realm, character, rewardItems, foundItem ? 1 : 0))
    return character.send(bagFullPage(talker, '@done'));
  if (foundItem) {
    removeById(character.items.bag, foundItem.id);
    character.send(itemRemovedMessage(foundItem));
  }
  character.send(taskRemovedMessage(npc.task));
  Object.assign(npc, { task: npc.task + 1, begun: false, count: 0 });
  giveGifts(realm, character, rewardItems, talker.townsman.name);
  character.items.gold += gold;
  character.send(goldMessage(character));
  gainExperience(character, exp);
  character.send(
    ...taskMessages(character),
    speechPage(talker, thanksText, storyChoices(character, talker.townsman.kind)),
  );
}

// ---- the way to the goal

interface Destination extends Cell {
  map: GameMap;
  /** An NPC to speak to stands there. */
  isNpc?: boolean;
}

/** Where the player must go next for his task. */
function nextDestination(character: Character, task: Task): Destination {
  const step = taskStep(character, task);
  if (step !== STEP_BEGUN) return { ...townsmanOf(step === STEP_OFFERED ? task.giver : task.ender), isNpc: true };
  if ('prey' in task.goal) {
    const { prey } = task.goal;
    return spawnAreas.find(({ kind }) => kind === prey) ?? refuse();
  }
  return { ...townsmanOf(task.ender), isNpc: true };
}

/** Has the player walk to a place; to one on another map, as far as the door. */
export function guidePlayerTo(character: Character, destination: Destination) {
  const { map, id } = character;
  const door = map === destination.map ? undefined : map.doors.find(({ to }) => to.file === destination.map.file);
  const { x, y } = door ?? destination;
  const talksOnArrival = !door && destination.isNpc;
  character.send(serverPacket('AUTOGOTOXY', { record: id, param: x, tag: y, ...(talksOnArrival && { body: '1' }) }));
}

export const storyAnswers: WorldHandlers = {
  /** A tap on the row of a task has the player walk to where the task goes on. */
  NEWTASKOPERATE: {
    handle: ({ character, message }) => {
      const { record: taskNumber } = message;
      const task = currentTask(character);
      if (!task || taskNumber !== character.savedData.npc.task + 1) refuse();
      guidePlayerTo(character, nextDestination(character, task));
    },
    refusal: noReply,
  },
};
