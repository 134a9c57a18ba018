import { Config } from '../../defs/config';
import { U_Type } from '../../defs/enums';
import type { ItemSlot, TClientItem } from '../../defs/records/item';
import { POISON_CHOICE } from '../../defs/skill-numbers';
import { delBagItems } from '../../items/lists/bag';
import { sendItemRequest } from '../../items/lists/requests-in-flight';
import { TakeOnItem2 } from '../../items/net/requests';

/** Recognize the items that spells use up, by their names. All are worn in the same slot. */
const supplyTests = {
  amulet: (name: string) => name.includes('护身符') || name === '天尊道符',
  grey: (name: string) => name.includes('灰色药粉'),
  yellow: (name: string) => name.includes('黄色药粉'),
} as const;
type Supply = keyof typeof supplyTests;

/** The server's rules for the use of these items. */
export const SUPPLY_RULE = { NOT_NEEDED: 1, PUT_ON_BEFORE_CAST: 2, TAKEN_FROM_BAG: 3 } as const;
const SUPPLY_RULE_INDEX = 4;
export const supplyRule = () => Config.g_ClientConfig.Params?.[SUPPLY_RULE_INDEX];
const mayTakeFromBag = () => supplyRule() === SUPPLY_RULE.TAKEN_FROM_BAG || Config.GlobalCfglist.d_autoskill_3 === true;

const isSupply = (item: ItemSlot, kind: Supply) => item !== null && supplyTests[kind](item.s.Name);

export const isSupplyWorn = (kind: Supply) => Config.g_UserItemList.some((item) => isSupply(item, kind));

/** Whether the player has the amulet for a spell. */
export function canuseAmulet() {
  if (supplyRule() === SUPPLY_RULE.NOT_NEEDED) return true;
  const worn = Config.g_UserItemList[U_Type.BUJUK];
  if (worn && isSupply(worn, 'amulet') && worn.Dura >= 1) return true;
  return mayTakeFromBag() && Config.g_BagItemsList.some((item) => isSupply(item, 'amulet'));
}

/** Whether the player has the powder for a poisoning. */
export function canusePoison() {
  if (supplyRule() === SUPPLY_RULE.NOT_NEEDED) return true;
  const isPowder = (item: ItemSlot) => isSupply(item, 'grey') || isSupply(item, 'yellow');
  const worn = Config.g_UserItemList[U_Type.BUJUK] ?? null;
  return isPowder(worn) || (mayTakeFromBag() && Config.g_BagItemsList.some(isPowder));
}

/** Puts on the first such item of the bag, unless one is already worn. */
function putOnSupply(kind: Supply) {
  if (isSupplyWorn(kind)) return;
  const item = Config.g_BagItemsList.find((one): one is TClientItem => isSupply(one, kind));
  if (item && sendItemRequest(TakeOnItem2(item, U_Type.BUJUK), item, U_Type.BUJUK)) delBagItems(item.MakeIndex);
}

/** The powder that comes next when both take turns. */
let nextPowder: 'grey' | 'yellow' = 'grey';

/** Puts on the powder for the next poisoning: yellow for red poison, grey for green. */
export function autoChangePoison() {
  const { d_autoskill_1: poisonChoice, d_autoskill_3: putsOnPowder } = Config.GlobalCfglist;
  if (!putsOnPowder || !poisonChoice) return;
  const takesTurns = poisonChoice === POISON_CHOICE.BOTH_IN_TURN;
  if (poisonChoice === POISON_CHOICE.RED) nextPowder = 'yellow';
  else if (poisonChoice === POISON_CHOICE.GREEN) nextPowder = 'grey';
  else if (!takesTurns) return;
  putOnSupply(nextPowder);
  if (takesTurns) nextPowder = nextPowder === 'grey' ? 'yellow' : 'grey';
}

/** Puts on an amulet, if the player wants this done automatically. */
export function autoChangeFu() {
  if (Config.GlobalCfglist.d_autoskill_3) putOnSupply('amulet');
}
