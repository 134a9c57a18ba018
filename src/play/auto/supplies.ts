import { Config } from '../../defs/config';
import { U_Type } from '../../defs/enums';
import type { ItemSlot, TClientItem } from '../../defs/records/item';
import { delBagItems } from '../../items/lists/bag';
import { sendItemRequest } from '../../items/lists/requests-in-flight';
import { TakeOnItem2 } from '../../items/net/requests';

/** The items that spells use up. All are worn in the same slot. */
const kinds = {
  amulet: (name: string) => name.includes('护身符') || name === '天尊道符',
  grey: (name: string) => name.includes('灰色药粉'),
  yellow: (name: string) => name.includes('黄色药粉'),
} as const;
type Supply = keyof typeof kinds;

/** The server's rule for these items: values of entry 4 in its parameters. */
const NOT_NEEDED = 1;
const FROM_BAG = 3;
const serverRule = () => Config.g_ClientConfig.Params?.[4];
const mayTakeFromBag = () => serverRule() === FROM_BAG || Config.GlobalCfglist.d_autoskill_3 === true;

const isSupply = (item: ItemSlot, kind: Supply) => item !== null && kinds[kind](item.s.Name);

export const isWorn = (kind: Supply) => Config.g_UserItemList.some((item) => isSupply(item, kind));

export function canuseAmulet() {
  if (serverRule() === NOT_NEEDED) return true;
  const worn = Config.g_UserItemList[U_Type.BUJUK];
  if (worn && isSupply(worn, 'amulet') && worn.Dura >= 1) return true;
  return mayTakeFromBag() && Config.g_BagItemsList.some((item) => isSupply(item, 'amulet'));
}

export function canusePoison() {
  if (serverRule() === NOT_NEEDED) return true;
  const isPowder = (item: ItemSlot) => isSupply(item, 'grey') || isSupply(item, 'yellow');
  const worn = Config.g_UserItemList[U_Type.BUJUK] ?? null;
  return isPowder(worn) || (mayTakeFromBag() && Config.g_BagItemsList.some(isPowder));
}

/** Puts on the first such item of the bag, unless one is already worn. */
function putOn(kind: Supply) {
  if (isWorn(kind)) return;
  const item = Config.g_BagItemsList.find((one): one is TClientItem => isSupply(one, kind));
  if (item && sendItemRequest(TakeOnItem2(item, U_Type.BUJUK), item, U_Type.BUJUK)) delBagItems(item.MakeIndex);
}

/** The powder that comes next when both take turns. */
let nextPowder: 'grey' | 'yellow' = 'grey';

/** Puts on the powder that the next poisoning needs. */
export function autoChangePoison() {
  const { d_autoskill_1: choice, d_autoskill_3: putsOnPowder } = Config.GlobalCfglist;
  if (!putsOnPowder || !choice) return;
  if (choice === '红毒') nextPowder = 'yellow';
  else if (choice === '绿毒') nextPowder = 'grey';
  else if (choice !== '互换') return;
  putOn(nextPowder);
  if (choice === '互换') nextPowder = nextPowder === 'grey' ? 'yellow' : 'grey';
}

export function autoChangeFu() {
  if (Config.GlobalCfglist.d_autoskill_3) putOn('amulet');
}
