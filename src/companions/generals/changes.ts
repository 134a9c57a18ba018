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
  unanswered: Step[];
  readonly next: readonly Step[];
  isRefused: boolean;
}

const changes = new Asked<Change>();
const isBusy = ({ item }: Step) =>
  changes.waiting.some(({ unanswered }) => unanswered.some((step) => step.item.MakeIndex === item.MakeIndex));

/**
 * Requests steps. An item gets from one general to another by way of the bag: `steps` take it off, and `next` puts it
 * on.
 */
export function requestSteps(steps: readonly Step[], next: readonly Step[] = []) {
  if (steps.some(isBusy)) return;
  const sent = steps.filter(({ armyId, item, status }) => send(sendHeroEquipTakeItem(armyId, item.MakeIndex, status)));
  if (sent.length) changes.add({ unanswered: sent, next, isRefused: sent.length < steps.length });
}

/**
 * The step that an answer is about: the oldest one if the answer names none, null if no waiting step fits the answer.
 * `hasNext` means that other steps were to follow, `hasFailed` that the whole change has ended with a refusal.
 */
export function settleStep({ armyID, itemId, reqS, respS }: GameEvents['ARMY_TAKEONOFF_ITEM']) {
  const isMeant = ({ armyId, item, status }: Step) =>
    armyID === undefined || (armyId === armyID && item.MakeIndex === itemId && status === reqS);
  const change = changes.waiting.find(({ unanswered }) => unanswered.some(isMeant));
  const step = change?.unanswered.find(isMeant);
  if (!change || !step) return null;
  const isDone = respS === 1;
  const hasNext = change.next.length > 0;
  change.unanswered = change.unanswered.filter((one) => one !== step);
  if (!isDone) change.isRefused = true;
  const isOver = change.unanswered.length === 0;
  if (isOver) changes.remove(change);
  if (isOver && !change.isRefused && hasNext) requestSteps(change.next);
  return { step, isDone, hasNext, hasFailed: isOver && change.isRefused };
}
