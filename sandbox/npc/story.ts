import type { NewTaskRow } from '../../src/defs/records/npc';
import type { Packet } from '../../src/net/message';
import { refuse, silence } from '../answers';
import { type MonsterKind, monsters, type NpcKind, npcs } from '../data/cast';
import type { Cell, GameMap } from '../data/maps';
import { hasRoom, takeOut } from '../items/belongings';
import { collect, collectAll, hasRoomForAll, placesFor } from '../items/collecting';
import { drop } from '../items/ground';
import { goldChanged, makeItem, removed } from '../items/handing';
import { MADE } from '../items/item';
import { gainExperience } from '../play/experience';
import { remarks } from '../social/speech';
import { tell } from '../tell';
import type { Ask, Requests } from '../world/ask';
import type { Character } from '../world/character';
import { homes } from '../world/monsters.data';
import type { Realm } from '../world/realm';
import { answer } from './pages';
import { type Deed, type Goal, story, type Task } from './story.data';
import type { Talker } from './townspeople';
import { type Offer, townspeople } from './townspeople.data';

/** Steps of a task. The client removes a task that is gone. */
const OFFERED = 1;
const BEGUN = 2;
const DONE = 3;
const GONE = 4;
/** These show or remove the sign over an NPC. */
const MARK = 5;
const UNMARK = 6;
/** Signs over the NPC who offers a task, and over the one who waits for its end. */
const SIGNS: Readonly<Record<number, number>> = { [OFFERED]: 1, [DONE]: 2 };

export const townsmanOf = (kind: NpcKind) => townspeople.find((one) => one.kind === kind) ?? refuse();

const amountOf = (goal: Goal): number => {
  if ('count' in goal) return goal.count;
  return goal.kind === 'deed' ? 1 : 0;
};

const taskOf = ({ parts: { npc } }: Character): Task | undefined => story[npc.task];

function stepOf(character: Character, { goal }: Task): number {
  const { begun, count } = character.parts.npc;
  if (!begun) return OFFERED;
  return count >= amountOf(goal) ? DONE : BEGUN;
}

// ---- what the player sees

const line = (taskContent: string) => ({
  content: { taskContent, fontColor: '#f2dcae', fontSize: 14 },
  todo: { content: '点击前往' },
});

function catalogueEntry({ title, giver, ender, todo, goal }: Task, index: number): NewTaskRow {
  const base = { taskType: '主线', taskTitle: title, fontColor: '#ffd36b', fontSize: 15 };
  const counted = amountOf(goal) ? `${todo} %s/%s` : todo;
  const states = [`去找${npcs[giver].name}`, counted, goal.kind === 'meet' ? todo : `回去告诉${npcs[ender].name}`];
  const [offered = '', begun = '', done = ''] = states.map((text) => JSON.stringify(line(text)));
  const glows: NewTaskRow[5] = [index === 0 ? 1 : 0, 0, 0];
  const order = 1;
  return [index + 1, JSON.stringify(base), offered, begun, done, glows, order];
}
const catalogue = tell('NEWTASKLIST', { body: story.map(catalogueEntry) });

function mark({ giver, ender }: Task, step: number): Packet {
  const sign = SIGNS[step];
  if (!sign) return tell('NEWTASKOPERATE', { record: UNMARK });
  const { map, x, y } = townsmanOf(step === OFFERED ? giver : ender);
  return tell('NEWTASKOPERATE', { record: MARK, param: x, tag: y, series: sign, body: `${map.file}\u00010\u00010` });
}

/** The row of the task panel, and the sign over the NPC whom the player must see next. */
function taskNews(character: Character): Packet[] {
  const task = taskOf(character);
  if (!task) return [tell('NEWTASKOPERATE', { record: UNMARK })];
  const { task: index, count } = character.parts.npc;
  const step = stepOf(character, task);
  const body = step === BEGUN ? `${count}|${amountOf(task.goal)}` : '';
  return [tell('NEWTASKOPERATE', { record: step, param: index + 1, body }), mark(task, step)];
}

const ended = (index: number): Packet => tell('NEWTASKOPERATE', { record: GONE, param: index + 1 });

/**
 * The messages about tasks at each login. The last task ends once more: its end may have been lost with the connection.
 */
export const storyNews = (character: Character): Packet[] => [
  catalogue,
  ended(character.parts.npc.task - 1),
  ...taskNews(character),
];

// ---- progress

function progress(character: Character) {
  character.parts.npc.count += 1;
  character.send(...taskNews(character));
}

export function noteDeed(character: Character, deed: Deed) {
  const task = taskOf(character);
  const isAsked = task?.goal.kind === 'deed' && task.goal.deed === deed;
  if (isAsked && stepOf(character, task) === BEGUN) progress(character);
}

/** Counts a kill for the task. The last monster leaves the item that the player is looking for. */
export function noteKill(realm: Realm, character: Character, prey: MonsterKind) {
  const task = taskOf(character);
  if (!task || !('prey' in task.goal) || task.goal.prey !== prey || stepOf(character, task) !== BEGUN) return;
  const { goal } = task;
  progress(character);
  if (goal.kind !== 'find' || stepOf(character, task) !== DONE) return;
  const origin = { how: MADE.monster, what: monsters[prey].name, whose: character.name, where: character.map.name };
  const found = makeItem(realm, goal.item, 1, origin);
  if (hasRoom(character.items, placesFor(character, found))) return collect(character, found);
  drop(realm, character.map, character, found);
  character.send(...remarks(`你的包裹满了，${found.name}落在了地上。`));
}

/** Choices about the story that an NPC offers now. */
export function storyOffer(character: Character, kind: NpcKind): Offer[] {
  const task = taskOf(character);
  if (!task) return [];
  const step = stepOf(character, task);
  if (step === OFFERED && task.giver === kind) return [[`【${task.title}】`, '@task']];
  return step === DONE && task.ender === kind ? [[`【${task.title}】完成`, '@done']] : [];
}

/** The NPC describes his task; the player may accept it. */
export function tellTask({ character }: Ask, talker: Talker) {
  const task = taskOf(character);
  if (task?.giver !== talker.townsman.kind || stepOf(character, task) !== OFFERED) refuse();
  character.send(answer(talker, task.asks, [['我这就去', '@accept']]));
}

const fullBag = (talker: Talker, command: string) =>
  answer(talker, '你的包裹满了，装不下我要给你的东西。腾个地方再来。', [['腾好了', command]]);

export function acceptTask({ realm, character }: Ask, talker: Talker) {
  const task = taskOf(character);
  if (task?.giver !== talker.townsman.kind || stepOf(character, task) !== OFFERED) refuse();
  if (!hasRoomForAll(realm, character, task.lends)) return character.send(fullBag(talker, '@accept'));
  character.parts.npc.begun = true;
  collectAll(realm, character, task.lends, talker.townsman.name);
  character.send(tell('MERCHANTDLGCLOSE', { record: talker.id }), ...taskNews(character));
}

export function endTask({ realm, character }: Ask, talker: Talker) {
  const task = taskOf(character);
  if (task?.ender !== talker.townsman.kind || stepOf(character, task) !== DONE) refuse();
  const { goal, gives, gold, exp, thanks } = task;
  const found = goal.kind === 'find' ? character.disposable.find(({ name }) => name === goal.item) : undefined;
  const { npc } = character.parts;
  if (goal.kind === 'find' && !found) {
    npc.count = 0;
    return character.send(...taskNews(character), answer(talker, `${goal.item}不在你身上？那只好再跑一趟了。`));
  }
  if (!hasRoomForAll(realm, character, gives, found ? 1 : 0)) return character.send(fullBag(talker, '@done'));
  if (found) {
    takeOut(character.items.bag, found.id);
    character.send(removed(found));
  }
  character.send(ended(npc.task));
  Object.assign(npc, { task: npc.task + 1, begun: false, count: 0 });
  collectAll(realm, character, gives, talker.townsman.name);
  character.items.gold += gold;
  character.send(goldChanged(character));
  gainExperience(character, exp);
  character.send(...taskNews(character), answer(talker, thanks, storyOffer(character, talker.townsman.kind)));
}

// ---- the way to the goal

interface Place extends Cell {
  map: GameMap;
  /** An NPC to speak to stands there. */
  isMan?: boolean;
}

function placeOf(character: Character, task: Task): Place {
  const step = stepOf(character, task);
  if (step !== BEGUN) return { ...townsmanOf(step === OFFERED ? task.giver : task.ender), isMan: true };
  if ('prey' in task.goal) {
    const { prey } = task.goal;
    return homes.find(({ kind }) => kind === prey) ?? refuse();
  }
  return { ...townsmanOf(task.ender), isMan: true };
}

/** Has the player walk to a place; to one on another map, as far as the door. */
export function leadTo(character: Character, place: Place) {
  const { map, id } = character;
  const door = map === place.map ? undefined : map.doors.find(({ to }) => to.file === place.map.file);
  const { x, y } = door ?? place;
  const speaks = !door && place.isMan;
  character.send(tell('AUTOGOTOXY', { record: id, param: x, tag: y, ...(speaks && { body: '1' }) }));
}

export const storyAnswers: Requests = {
  /** A tap on the row of a task. */
  NEWTASKOPERATE: {
    grant: ({ character, message }) => {
      const task = taskOf(character);
      if (!task || message.record !== character.parts.npc.task + 1) refuse();
      leadTo(character, placeOf(character, task));
    },
    refusal: silence,
  },
};
