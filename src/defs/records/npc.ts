import { type Bodies, type Body, packedText } from '../wire/body';

/** A global counter of the missions. The server sends the number as text. */
export interface TaskGloba {
  sName: string;
  nCount: string;
}

export interface MissionCaption {
  sTabName: string;
  sShowtxt: string;
  sList: { sShowtxt: string; sMemo: string; sNvStr: string; sCmdGo: string }[];
}

/** Task id, base, three states, effect kind of each state, order. The texts are JSON. */
export type NewTaskRow = [
  id: number,
  base: string,
  state1: string,
  state2: string,
  state3: string,
  effects: [number, number, number],
  order: number,
];

/** The mark over the NPC of a task. */
export interface TaskNpcIcon {
  map: string;
  x: number;
  y: number;
  type: number;
  offsetx: number;
  offsety: number;
}

const ENTRY = '\u0001';
const FIELD = '\u0002';
const KINDS = [1, 2, 3];

/** Kinds of glow for the three states, "1|2|0"; 0 for none. */
function readGlows(text: string): NewTaskRow[5] {
  const [first = 0, second = 0, third = 0] = text
    .split('|')
    .map(Number)
    .map((kind) => (KINDS.includes(kind) ? kind : 0));
  return [first, second, third];
}

function readTask(entry: string): NewTaskRow[] {
  const [id, base = '', state1 = '', state2 = '', state3 = '', glows = '', order] = entry
    .split(FIELD)
    .map((field) => field.trim());
  if (!(Number(id) > 0)) return [];
  return [[Number(id), base, state1, state2, state3, readGlows(glows), Number(order) || 0]];
}

/** All tasks that the server may show. */
const catalogue: Body<NewTaskRow[], readonly NewTaskRow[]> = {
  read: (message) => message.inflatedText().split(ENTRY).flatMap(readTask),
  write: (tasks, code) => ({
    raw: code.packed(
      tasks
        .map(([id, base, state1, state2, state3, glows, order]) =>
          [id, base, state1, state2, state3, glows.join('|'), order].join(FIELD),
        )
        .join(ENTRY),
    ),
  }),
};

export const npcBodies = { NEWTASKLIST: catalogue, OPENNEWGUI: packedText() } satisfies Bodies;
