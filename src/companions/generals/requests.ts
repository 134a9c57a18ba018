import type { HEROBATTLESTATUS_Type } from '../../defs/enums';
import { CM } from '../../defs/ids';
import { type Packet, packet } from '../../net/message';

const jsonPacket = (ident: number, content: object): Packet => packet(ident, { text: JSON.stringify(content) });

/** Puts a general on stage or takes him off. */
export const sendHeroBattleOnOff = (status: HEROBATTLESTATUS_Type, aid: number): Packet =>
  jsonPacket(CM.HERO_BATTLE_ONOFF, { status, aid });

/** Requests the worn items of all generals. */
export const sendHeroTakeOnItemList = (): Packet => packet(CM.ARMY_TAKEON_ITEM_LIST);

/** Gives a general an item of the bag (1), or takes one off him (0). */
export const sendHeroEquipTakeItem = (armyId: number, itemId: number, status: 0 | 1): Packet =>
  jsonPacket(CM.ARMY_TAKEONOFF_ITEM, { armyId, itemId, status });

/** Requests a general's attributes, skills and worn items. */
export const sendHeroArmyAttr = (armyId: number): Packet => jsonPacket(CM.ARMY_ATTR, { armyId });

/** Requests the materials for levels, and where to find them. */
export const sendHeroUpgradeMetarialList = (): Packet => packet(CM.ARMY_MATERIAL_LIST);
/** Gives a general one piece of a material. */
export const sendHeroUpgradeMetarialSpecial = (aid: number, itemName: string): Packet =>
  jsonPacket(CM.ARMY_MATERIAL_SPECIAL, { aid, itemName });
/** Raises a general's level by one or ten, which uses up materials of the bag. */
export const sendHeorUpgradeAppointLevel = (aid: number, upLevel: 1 | 10): Packet =>
  jsonPacket(CM.ARMY_MATERIAL_LEVEL, { aid, upLevel });

/** Travels to a map where a material is found. */
export const sendHeroMaterialMapMove = (name: string, mapId: string): Packet =>
  jsonPacket(CM.ARMY_MATERIAL_MOVE, { name, mapId });
