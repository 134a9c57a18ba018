import type { TClientItem } from '../../defs/records/item';
import type { GameEvents } from '../../engine/event-bus';
import { Asked } from '../../net/asked';
import { send } from '../../net/send';
import { sendHeroEquipTakeItem } from './requests';

/** One item that a general puts on (1) or takes off (0). */
export interface Step {
  readonly armyId: number;
  readonly item: TClientItem;
  readonly part: number;
  readonly status: 0 | 1;
}

/** Steps that are asked for together, and those that follow when all of them have been done. */
interface Change {
  waiting: Step[];
  readonly next: readonly Step[];
  isRefused: boolean;
}

const changes = new Asked<Change>();
const isBusy = ({ item }: Step) =>
  changes.waiting.some(({ waiting }) => waiting.some((step) => step.item.MakeIndex === item.MakeIndex));

/**
 * Requests steps. An item gets from one general to another by way of the bag: `steps` take it off, and `next` puts it
 * on.
 */
export function change(steps: readonly Step[], next: readonly Step[] = []) {
  if (steps.some(isBusy)) return;
  const waiting = steps.filter(({ armyId, item, status }) =>
    send(sendHeroEquipTakeItem(armyId, item.MakeIndex, status)),
  );
  if (waiting.length) changes.add({ waiting, next, isRefused: waiting.length < steps.length });
}

/**
 * The step that an answer is about: the oldest one if the answer names none, null if no waiting step fits the answer.
 * `isFirst` means that other steps were to follow, `isBroken` that the whole change has ended with a refusal.
 */
export function settle({ armyID, itemId, reqS, respS }: GameEvents['ARMY_TAKEONOFF_ITEM']) {
  const isMeant = ({ armyId, item, status }: Step) =>
    armyID === undefined || (armyId === armyID && item.MakeIndex === itemId && status === reqS);
  const found = changes.waiting.find(({ waiting }) => waiting.some(isMeant));
  const step = found?.waiting.find(isMeant);
  if (!found || !step) return null;
  found.waiting = found.waiting.filter((one) => one !== step);
  found.isRefused ||= respS !== 1;
  const isOver = found.waiting.length === 0;
  if (isOver) changes.remove(found);
  if (isOver && !found.isRefused && found.next.length) change(found.next);
  return { step, isDone: respS === 1, isFirst: found.next.length > 0, isBroken: isOver && found.isRefused };
}
