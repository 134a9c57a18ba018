import type { TClientItem } from '../../defs/records/item';
import type { GameEvents } from '../../engine/event-bus';
import { send } from '../../net/send';
import { UnansweredRequests } from '../../net/unanswered-requests';
import { sendHeroEquipTakeItem } from './requests';

/** Values of `status`. */
export const PUT_ON = 1;
export const TAKE_OFF = 0;

/** One item that a general puts on or takes off. */
export interface EquipStep {
  readonly armyId: number;
  readonly item: TClientItem;
  /** Index of the kind of equipment. */
  readonly part: number;
  readonly status: typeof PUT_ON | typeof TAKE_OFF;
}

/** Steps that are requested together, and those that follow when all of them have been done. */
interface StepBatch {
  unanswered: EquipStep[];
  readonly nextSteps: readonly EquipStep[];
  isRefused: boolean;
}

const pendingBatches = new UnansweredRequests<StepBatch>();
/** Whether the server has yet to answer an earlier request about this item. */
const isItemPending = ({ item }: EquipStep) =>
  pendingBatches.pendingSubjects.some(({ unanswered }) =>
    unanswered.some((step) => step.item.MakeIndex === item.MakeIndex),
  );

/**
 * Requests that generals put items on or take them off. An item gets from one general to another by way of the bag:
 * `steps` take it off, and `nextSteps` put it on when all of them are done.
 */
export function requestEquipSteps(steps: readonly EquipStep[], nextSteps: readonly EquipStep[] = []) {
  // A double tap must not move the item twice.
  if (steps.some(isItemPending)) return;
  const sentSteps = steps.filter(({ armyId, item, status }) =>
    send(sendHeroEquipTakeItem(armyId, item.MakeIndex, status)),
  );
  // A step that could not be sent counts as refused.
  if (sentSteps.length)
    pendingBatches.add({ unanswered: sentSteps, nextSteps, isRefused: sentSteps.length < steps.length });
}

/**
 * Called when the server has answered whether a general puts on an item or takes it off. Returns this step, or null if
 * none waits for the answer. `hasNext`: other steps were to follow. `hasFailed`: the whole change ends with a refusal.
 */
export function settleEquipStep({
  armyID,
  itemId,
  reqS: requestedStatus,
  respS: result,
}: GameEvents['ARMY_TAKEONOFF_ITEM']) {
  // An answer that names no general is about the oldest step.
  const matchesAnswer = ({ armyId, item, status }: EquipStep) =>
    armyID === undefined || (armyId === armyID && item.MakeIndex === itemId && status === requestedStatus);
  const batch = pendingBatches.pendingSubjects.find(({ unanswered }) => unanswered.some(matchesAnswer));
  const step = batch?.unanswered.find(matchesAnswer);
  if (!batch || !step) return null;
  const isDone = result === 1;
  const hasNext = batch.nextSteps.length > 0;
  batch.unanswered = batch.unanswered.filter((otherStep) => otherStep !== step);
  if (!isDone) batch.isRefused = true;
  const isOver = batch.unanswered.length === 0;
  if (isOver) pendingBatches.remove(batch);
  if (isOver && !batch.isRefused && hasNext) requestEquipSteps(batch.nextSteps);
  return { step, isDone, hasNext, hasFailed: isOver && batch.isRefused };
}
