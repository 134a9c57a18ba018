import { packs } from '../data/packs';
import { BASE_BAG_SLOTS, MAX_SLOTS } from '../items/inventory';
import { customAttributes } from '../items/item-texts.data';
import { sandboxBuffs } from '../scene/buffs';
import { serverPacket } from '../server-packet';
import { redPacketLimits } from '../social/red-packets';
import { auctionRules } from '../trade/auction-rules';
import type { Character } from './character';

/** Number of the picture pack with the icons of titles. */
const TITLE_PACK_INDEX = packs.indexOf('title');
export const clientConfig = {
  boParalyCanRun: 0,
  boParalyCanWalk: 0,
  boParalyCanHit: 0,
  boParalyCanSpell: 0,
  nMoveSpeed: 0,
  AttackIntervalTime: 900,
  SpellIntervalTime: 800,
  // Up to so many cells away, a spell finds a target by itself.
  MagicAttackRage: 9,
  // The client puts on the amulet or powder that a spell needs, and takes both powders in turn.
  boAutoCHangePoison: 1,
  Params: [0, 0, 0, 0, 2],
  nShowUserIcon: TITLE_PACK_INDEX,
  // Players may open stalls.
  nMyShopType: 1,
  nMagicItemRate: 100,
  ...redPacketLimits,
  // The bag can be extended.
  boExtendDB: 1,
  maxExtendItemCount: MAX_SLOTS.bag - BASE_BAG_SLOTS,
};
const customSettings = {
  DiyCurrencyName: ['金币', '绑定金币', '元宝', '绑定元宝', '游戏点', '金刚石', '灵符', '荣誉', '声望'],
  GameBuff: sandboxBuffs,
  CustomItemAttr: customAttributes,
  ...auctionRules,
};

/** The rules and settings of the server, as the client needs them. */
export function serverConfigMessage({ session, savedData }: Character) {
  // One button of the main screen calls either the player's hero or the generals of his army.
  const callsHero = Number(savedData.companions.isCalled);
  const config = { ...clientConfig, DOpenHeroButton: callsHero };
  const cipherKey = session?.macKey ?? '';
  return serverPacket('SERVERCONFIG', { key: cipherKey, body: { config, own: customSettings } });
}
