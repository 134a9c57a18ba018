import type { GeneralRecord } from '../../defs/records/general';
import { Asked } from '../../net/asked';
import { send } from '../../net/send';
import { routine } from '../../net/under-way';
import { sendHeroList } from '../../scene/net/requests';
import { sendHeorUpgradeAppointLevel, sendHeroArmyAttr, sendHeroUpgradeMetarialSpecial } from './requests';

/** What the lists of generals on their way are for: the player wants to see them, or only his buttons have to know. */
const lists = new Asked<'window' | 'buttons'>();
export function askForArmy(purpose: 'window' | 'buttons') {
  lists.add(purpose);
  return purpose === 'buttons' ? routine(sendHeroList()) : sendHeroList();
}
/** What the list that has just come is for. One that nobody asked for is to be seen. */
export const listPurpose = () => lists.answered() ?? 'window';

/** Whose attributes were asked for: of him the answers tell the name alone. */
export const lookedAt = new Asked<Pick<GeneralRecord, 'aid' | 'name'>>();
export function lookAt({ aid, name }: GeneralRecord) {
  if (send(sendHeroArmyAttr(aid))) lookedAt.add({ aid, name });
}

/** Who was fed, and from which place of the window. */
export const fed = new Asked<{ readonly aid: number; readonly slot: number }>();
export function feed(aid: number, itemName: string, slot: number) {
  if (send(sendHeroUpgradeMetarialSpecial(aid, itemName))) fed.add({ aid, slot });
}

/** Who was to rise by one or ten levels. */
export const raised = new Asked<number>();
export function raise(aid: number, levels: 1 | 10) {
  if (send(sendHeorUpgradeAppointLevel(aid, levels))) raised.add(aid);
}
