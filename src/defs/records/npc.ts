import { type BodyCodec, type BodyCodecs, compressedText } from '../wire/body';

/** A global counter of the missions. The server sends the number as text. */
export interface TaskGloba {
  sName: string;
  /** The value. */
  nCount: string;
}

export interface MissionCaption {
  sTabName: string;
  sShowtxt: string;
  sList: { sShowtxt: string; sMemo: string; sNvStr: string; sCmdGo: string }[];
}

/** A task of the task panel. `title` and the texts for its three states are JSON. `order` is its place in the panel. */
export type NewTaskRow = [
  id: number,
  title: string,
  offered: string,
  underWay: string,
  done: string,
  glows: [number, number, number],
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

const ENTRY_SEPARATOR = '\u0001';
const FIELD_SEPARATOR = '\u0002';
const GLOW_KINDS = [1, 2, 3];

/** The glow around a task in each of its three states, as in "1|2|0"; 0 for none. */
function parseGlows(text: string): NewTaskRow[5] {
  const [first = 0, second = 0, third = 0] = text
    .split('|')
    .map(Number)
    .map((kind) => (GLOW_KINDS.includes(kind) ? kind : 0));
  return [first, second, third];
}

/** Reads a task and its texts for three states: offered, under way and done. Without an id, the entry is left out. */
function parseTask(entry: string): NewTaskRow[] {
  const [id, title = '', offered = '', underWay = '', done = '', glows = '', order] = entry
    .split(FIELD_SEPARATOR)
    .map((field) => field.trim());
  if (!(Number(id) > 0)) return [];
  return [[Number(id), title, offered, underWay, done, parseGlows(glows), Number(order) || 0]];
}

/** All tasks that the server may show. */
const taskListBody: BodyCodec<NewTaskRow[], readonly NewTaskRow[]> = {
  read: (message) => message.decompressText().split(ENTRY_SEPARATOR).flatMap(parseTask),
  write: (tasks, encoder) => ({
    raw: encoder.compress(
      tasks
        .map(([id, title, offered, underWay, done, glows, order]) =>
          [id, title, offered, underWay, done, glows.join('|'), order].join(FIELD_SEPARATOR),
        )
        .join(ENTRY_SEPARATOR),
    ),
  }),
};

export const npcBodies = { NEWTASKLIST: taskListBody, OPENNEWGUI: compressedText() } satisfies BodyCodecs;
