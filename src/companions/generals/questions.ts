import type { GeneralRecord } from '../../defs/records/general';
import { Asked } from '../../net/asked';
import { send } from '../../net/send';
import { asRoutine } from '../../net/under-way';
import { sendHeroList } from '../../scene/net/requests';
import { sendHeorUpgradeAppointLevel, sendHeroArmyAttr, sendHeroUpgradeMetarialSpecial } from './requests';

/** Purposes of the requested lists of generals: to show them in the window, or only to update the buttons. */
const listRequests = new Asked<'window' | 'buttons'>();
/** Requests the list of generals. The buttons are updated without the player's doing, so no window opens for them. */
export function askForArmy(purpose: 'window' | 'buttons') {
  listRequests.add(purpose);
  return purpose === 'buttons' ? asRoutine(sendHeroList()) : sendHeroList();
}
/** To be called once for each list that arrives: tells its purpose. A list without a request is shown in the window. */
export const takeListPurpose = () => listRequests.takeAnswered() ?? 'window';

/** Generals whose attributes were requested. The answers tell their names, but not their ids. */
export const detailRequests = new Asked<Pick<GeneralRecord, 'aid' | 'name'>>();
export function requestDetails({ aid, name }: GeneralRecord) {
  if (send(sendHeroArmyAttr(aid))) detailRequests.add({ aid, name });
}

/** Generals who were given a material, and the place of the material in the window. */
export const feedRequests = new Asked<{ readonly aid: number; readonly slot: number }>();
export function feed(aid: number, itemName: string, slot: number) {
  if (send(sendHeroUpgradeMetarialSpecial(aid, itemName))) feedRequests.add({ aid, slot });
}

/** Generals for whom one or ten levels were requested. */
export const levelRequests = new Asked<number>();
export function requestLevels(aid: number, levels: 1 | 10) {
  if (send(sendHeorUpgradeAppointLevel(aid, levels))) levelRequests.add(aid);
}
