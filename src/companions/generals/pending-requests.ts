import type { GeneralRecord } from '../../defs/records/general';
import { asRoutine } from '../../net/in-flight';
import { send } from '../../net/send';
import { UnansweredRequests } from '../../net/unanswered-requests';
import { sendHeroList } from '../../scene/net/requests';
import { sendHeorUpgradeAppointLevel, sendHeroArmyAttr, sendHeroUpgradeMetarialSpecial } from './requests';

/** Purposes of the requested lists of generals: to show them in the window, or only to update the buttons. */
const listRequests = new UnansweredRequests<'window' | 'buttons'>();
/**
 * Creates a request for the list of generals, and remembers what the list is for: the generals' window, or only the
 * buttons that call the generals.
 */
export function createListRequest(purpose: 'window' | 'buttons') {
  listRequests.add(purpose);
  // The buttons are updated without the player's doing, so no window opens for them.
  return purpose === 'buttons' ? asRoutine(sendHeroList()) : sendHeroList();
}
/** Must be called once for each list that arrives. Returns its purpose. A list without a request is for the window. */
export const takeListPurpose = () => listRequests.takeAnswered() ?? 'window';

/** Generals whose attributes were requested. The answers tell their names, but not their ids. */
export const detailRequests = new UnansweredRequests<Pick<GeneralRecord, 'aid' | 'name'>>();
/** Requests a general's attributes, skills and worn items. The answer doesn't contain his id, so it is remembered. */
export function requestDetails({ aid, name }: GeneralRecord) {
  if (send(sendHeroArmyAttr(aid))) detailRequests.add({ aid, name });
}

/** Generals who were given a material, and the place of the material in the window. */
export const materialRequests = new UnansweredRequests<{ readonly aid: number; readonly slot: number }>();
/**
 * Gives a general one piece of a material of the bag. The answer tells neither him nor the material's place in the
 * window, so both are remembered.
 */
export function giveMaterial(aid: number, itemName: string, slot: number) {
  if (send(sendHeroUpgradeMetarialSpecial(aid, itemName))) materialRequests.add({ aid, slot });
}

/** Generals for whom one or ten levels were requested. */
export const levelRequests = new UnansweredRequests<number>();
/**
 * Raises a general's level by one or ten, which uses up materials of the bag. The answer doesn't contain his id, so it
 * is remembered.
 */
export function requestLevels(aid: number, levels: 1 | 10) {
  if (send(sendHeorUpgradeAppointLevel(aid, levels))) levelRequests.add(aid);
}
