import { isRecord, parseJson } from '../../engine/json';
import type { LabelSpec } from '../../engine/text/label';

/** The names of a task, which are the same in every state. */
export interface TaskBase {
  readonly taskType: string;
  readonly taskTitle: string;
  readonly labelStyle: LabelSpec;
}

/** What the player has to do in the current state of the task. */
export interface TaskState {
  /** Undefined if the state has no such line. */
  readonly todo: string | undefined;
  readonly target: string;
  readonly labelStyle: LabelSpec;
}

const toText = (value: unknown) => (typeof value === 'string' || typeof value === 'number' ? `${value}` : '');

/** Reads the colour and the size of a text. What is missing or invalid is left out. */
function parseLabelStyle({ fontColor, fontSize }: Record<string, unknown>): LabelSpec {
  const size = Number(fontSize);
  return {
    ...(typeof fontColor === 'string' && /^#[0-9a-f]{6}$/i.test(fontColor) && { color: fontColor }),
    ...(size > 0 && { size }),
  };
}

/** Reads the names of a task, which are the same in every state. Null if the server's text is no JSON. */
export function parseTaskBase(json: string): TaskBase | null {
  const base = parseJson(json);
  if (!isRecord(base)) return null;
  return {
    taskType: toText(base['taskType']),
    taskTitle: toText(base['taskTitle']),
    labelStyle: parseLabelStyle(base),
  };
}

/** Fills the gaps in the text of a task: each "%s" becomes the next value, or nothing if no value is left. */
export function ReplaceNewTaskVar(text: string, values: readonly string[]) {
  const remainingValues = [...values];
  return text.replace(/%s/gi, () => remainingValues.shift() ?? '');
}

/**
 * Reads what the player has to do in one state of a task. `values` fill the gaps in the text, such as the number of
 * killed monsters.
 */
export function parseTaskState(json: string, values: readonly string[] = []): TaskState | null {
  const state = parseJson(json);
  if (!isRecord(state)) return null;
  const { todo, content, Target } = state;
  // Servers use both names for the same.
  const lines = content ?? Target;
  if (!isRecord(lines)) return null;
  return {
    todo: isRecord(todo) ? toText(todo['content']) : undefined,
    target: ReplaceNewTaskVar(toText(lines['taskContent']), values),
    labelStyle: parseLabelStyle(lines),
  };
}
