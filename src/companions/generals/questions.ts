import type { GeneralRecord } from '../../defs/records/general';
import { Asked } from '../../net/asked';
import { send } from '../../net/send';
import { routine } from '../../net/under-way';
import { sendHeroList } from '../../scene/net/requests';
import { sendHeorUpgradeAppointLevel, sendHeroArmyAttr, sendHeroUpgradeMetarialSpecial } from './requests';

/** Purposes of the requested lists of generals: to show them in the window, or only to update the buttons. */
const lists = new Asked<'window' | 'buttons'>();
export function askForArmy(purpose: 'window' | 'buttons') {
  lists.add(purpose);
  return purpose === 'buttons' ? routine(sendHeroList()) : sendHeroList();
}
/** Purpose of the list that has just arrived. A list without a request is shown in the window. */
export const listPurpose = () => lists.answered() ?? 'window';

/** Generals whose attributes were requested. The answers tell their names, but not their ids. */
export const lookedAt = new Asked<Pick<GeneralRecord, 'aid' | 'name'>>();
export function lookAt({ aid, name }: GeneralRecord) {
  if (send(sendHeroArmyAttr(aid))) lookedAt.add({ aid, name });
}

/** Generals who were given a material, and the place of the material in the window. */
export const fed = new Asked<{ readonly aid: number; readonly slot: number }>();
export function feed(aid: number, itemName: string, slot: number) {
  if (send(sendHeroUpgradeMetarialSpecial(aid, itemName))) fed.add({ aid, slot });
}

/** Generals for whom one or ten levels were requested. */
export const raised = new Asked<number>();
export function raise(aid: number, levels: 1 | 10) {
  if (send(sendHeorUpgradeAppointLevel(aid, levels))) raised.add(aid);
}
