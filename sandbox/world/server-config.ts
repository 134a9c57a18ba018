import { packs } from '../data/packs';
import { BAG, MOST_SLOTS } from '../items/belongings';
import { customAttributes } from '../items/item-texts.data';
import { buffKinds } from '../scene/buffs';
import { redPacketBounds } from '../social/red-packets';
import { tell } from '../tell';
import { auctionRules } from '../trade/auction-rules';
import type { Character } from './character';

/** Number of the picture pack with the icons of titles. */
const TITLES = packs.indexOf('title');
export const clientConfig = {
  boParalyCanRun: 0,
  boParalyCanWalk: 0,
  boParalyCanHit: 0,
  boParalyCanSpell: 0,
  nMoveSpeed: 0,
  AttackIntervalTime: 900,
  SpellIntervalTime: 800,
  MagicAttackRage: 9,
  // The client puts on the amulet or powder that a spell needs, and takes both powders in turn.
  boAutoCHangePoison: 1,
  Params: [0, 0, 0, 0, 2],
  nShowUserIcon: TITLES,
  nMyShopType: 1,
  nMagicItemRate: 100,
  ...redPacketBounds,
  boExtendDB: 1,
  maxExtendItemCount: MOST_SLOTS.bag - BAG,
};
const settings = {
  DiyCurrencyName: ['金币', '绑定金币', '元宝', '绑定元宝', '游戏点', '金刚石', '灵符', '荣誉', '声望'],
  GameBuff: buffKinds,
  CustomItemAttr: customAttributes,
  ...auctionRules,
};

/** The rules and settings of the server, as the client needs them. */
export function serverConfig({ player, parts }: Character) {
  const config = { ...clientConfig, DOpenHeroButton: Number(parts.companions.isCalled) };
  return tell('SERVERCONFIG', { key: player?.macKey ?? '', body: { config, own: settings } });
}
