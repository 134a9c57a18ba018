import { CM } from '../../defs/ids';
import type { GeneralRecord } from '../../defs/records/general';
import { Asked } from '../../net/asked';
import { packet } from '../../net/message';
import { send } from '../../net/send';
import { sendHeroList } from '../../scene/net/requests';

const say = (ident: number, wish: object) => send(packet(ident, { text: JSON.stringify(wish) }));

/** Puts a general on stage (1) or takes him off (0). */
export const sendHeroBattleOnOff = (status: 0 | 1, aid: number) => say(CM.HERO_BATTLE_ONOFF, { status, aid });

/** What the lists of generals on their way are for: the player wants to see them, or only his buttons have to know. */
const lists = new Asked<'window' | 'buttons'>();
export function askForArmy(purpose: 'window' | 'buttons') {
  lists.add(purpose);
  return sendHeroList();
}
/** What the list that has just come is for. One that nobody asked for is to be seen. */
export const listPurpose = () => lists.answered() ?? 'window';

/** The worn items of all generals. */
export const sendHeroTakeOnItemList = () => send(packet(CM.ARMY_TAKEON_ITEM_LIST));

/** Gives a general an item of the bag (1), or takes one off him (0). */
export const sendHeroEquipTakeItem = (armyId: number, itemId: number, status: 0 | 1) =>
  say(CM.ARMY_TAKEONOFF_ITEM, { armyId, itemId, status });

/** Whose attributes were asked for: of him the answers tell the name alone. */
export const lookedAt = new Asked<Pick<GeneralRecord, 'aid' | 'name'>>();
export function sendHeroArmyAttr({ aid, name }: GeneralRecord) {
  if (say(CM.ARMY_ATTR, { armyId: aid })) lookedAt.add({ aid, name });
}

export const sendHeroUpgradeMetarialList = () => send(packet(CM.ARMY_MATERIAL_LIST));

/** Who was fed, and from which place of the window. */
export const fed = new Asked<{ readonly aid: number; readonly slot: number }>();
export function sendHeroUpgradeMetarialSpecial(aid: number, itemName: string, slot: number) {
  if (say(CM.ARMY_MATERIAL_SPECIAL, { aid, itemName })) fed.add({ aid, slot });
}

/** Who was to rise by one or ten levels. */
export const raised = new Asked<number>();
export function sendHeorUpgradeAppointLevel(aid: number, upLevel: 1 | 10) {
  if (say(CM.ARMY_MATERIAL_LEVEL, { aid, upLevel })) raised.add(aid);
}

/** Goes where materials are found. */
export const sendHeroMaterialMapMove = (name: string, mapId: string) => say(CM.ARMY_MATERIAL_MOVE, { name, mapId });
