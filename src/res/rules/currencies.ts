import { Config } from '../../defs/config';
import { GOLD_TYPE, REDPACK_MONEY_TYPE } from '../../defs/enums';
import { EventMgr } from '../../engine/event-bus';

/** The currencies in the order of `GOLD_TYPE`, which counts from 1. */
const CURRENCIES = [
  'g_GameCionNum',
  'g_bindCionNum',
  'g_GameGoldNum',
  'g_bindGoldNum',
  'g_GamePointNum',
  'g_nGameDiamond',
  'g_nGameGird',
  'g_gameGlory',
  'g_gamePopNum',
] as const satisfies readonly (keyof typeof GOLD_TYPE)[];

/** Name and amount of a currency, by its `GOLD_TYPE`. */
function findCurrency(type: number) {
  const field = CURRENCIES[type - 1];
  return field && Config[field];
}

/** The server's name for a currency; empty until the server has sent it. */
export const getCurrencyByGoldType = (type: number) => findCurrency(type)?.key;

/** The amount of a currency that the player has. */
export const getCurrencyNumByGoldType = (type: number) => findCurrency(type)?.value;

/** Stores the amount that the player has, and updates the auction house. */
export function setCurrency(type: GOLD_TYPE, amount: number) {
  const currency = findCurrency(type);
  if (!currency) return;
  currency.value = amount;
  EventMgr.raiseEvent('UPDATEAUCTIONHOUSEMONEY', type);
}

/** Path of a currency's icon, from the server's web configuration; empty when it has none. */
export const getCurrencyIconSkinByGoldType = (type: number) =>
  Config.g_GameConfigWEB?.h5DIYGolds?.find(({ varName }) => varName === GOLD_TYPE[type])?.showUI ?? '';

/** Renames all currencies; those that the list lacks lose their names. */
export function setCurrencyKey(names: readonly string[] | undefined) {
  if (!names?.length) return;
  for (const [index, field] of CURRENCIES.entries()) Config[field].key = names[index] ?? '';
}

/** The `GOLD_TYPE` of a red packet's currency. */
export const getFinalMoneyType = (redPacketType: number): GOLD_TYPE | undefined => REDPACK_MONEY_TYPE[redPacketType];

/** The currency with this name in a server's configuration, and the amount that the player has. */
export function currencyByName(name: string | undefined) {
  const field = CURRENCIES.find((currencyField) => currencyField === name);
  return field && Config[field];
}
