import { Config } from '../../defs/config';
import { KIND_POTION, KIND_REUSABLE } from '../../defs/item-kinds';
import { holdPlayer, mayAct } from '../../defs/may-act';
import type { ItemSlot, TClientItem } from '../../defs/records/item';
import type { HeroActor } from '../../defs/state/slots';
import { clock } from '../../engine/time/clock';
import { delBagItems } from '../../items/lists/bag';
import { delHeroBagItems } from '../../items/lists/hero';
import { sendItemRequest } from '../../items/lists/requests-in-flight';
import { autounpack, heroAutounpack } from '../../items/lists/unpack';
import { heroEat, sendEat } from '../../items/net/requests';
import { send } from '../../net/send';
import type { ObjectRole } from '../../world/actors/object-role';
import { SendHeroCall, sendConfig } from '../net/requests';

/** The player has chosen no particular item: any suitable one is used. */
const ANY_ITEM = '默认';
/** A pack is opened when at most this many of its items are left in the bag. */
const UNPACK_THRESHOLD = 2;

/** The field of an item that says how much life (AC) or mana (MAC) it restores. Null for items to escape with. */
type RestoredValue = 'AC' | 'MAC' | null;
const HP: RestoredValue = 'AC';
const MP: RestoredValue = 'MAC';

/** The player's settings for one kind of potion, and the value that it restores. */
interface PotionRule {
  isOn: boolean | undefined;
  /** Least time since the last use of this kind. */
  gapSeconds: number | undefined;
  kind: keyof typeof lastUseTimes;
  currentValue: number;
  maxValue: number;
  /** The item is used when the value is lower than this part of its maximum. */
  thresholdPercent: number | undefined;
  /** Name of the item that the player has chosen. */
  item: string | undefined;
  restores: RestoredValue;
}

/** When each kind was last used, for the character and for the hero. */
const lastUseTimes = {
  hp: 0,
  mp: 0,
  instant: 0,
  heroHp: 0,
  heroMp: 0,
  heroInstant: 0,
  hpTeleport: 0,
  mpTeleport: 0,
  recall: 0,
};

const timeSinceUse = (kind: keyof typeof lastUseTimes) => clock.now() - lastUseTimes[kind];
const isRuleDue = ({ isOn, gapSeconds = 0, kind, currentValue, maxValue, thresholdPercent = 0 }: PotionRule) =>
  isOn === true && timeSinceUse(kind) > gapSeconds * 1000 && currentValue < (maxValue * thresholdPercent) / 100;

/** Finds the first item of the chosen name or, when any will do, the first potion that restores the value. */
function findItem(bag: readonly ItemSlot[], name: string, restores: RestoredValue, usesInstantPotions: boolean) {
  return bag.find((item): item is TClientItem => {
    if (!item) return false;
    const { s } = item;
    const isInstantPotion = s.StdMode === KIND_POTION && s.AC > 0 && s.MAC > 0;
    if (isInstantPotion && !usesInstantPotions) return false;
    if (name === ANY_ITEM) return s.StdMode === KIND_POTION && restores !== null && s[restores] > 0;
    return s.Name === name || s.DBName === name;
  });
}

/** Finds the item of the player's bag that a rule would use now. */
function findBagItem(name = ANY_ITEM, restores: RestoredValue = null) {
  const { autohp_mp, autohp_mp2 } = Config.GlobalCfglist;
  const usesInstantPotions = Boolean(autohp_mp || autohp_mp2);
  return findItem(Config.g_BagItemsList, name, restores, usesInstantPotions);
}

/** Uses an item of the bag, or opens a pack of such items when there is none. Returns whether an item was used. */
export function useBagItem(name = ANY_ITEM, restores: RestoredValue = null): boolean {
  if (!mayAct('useItem')) return false;
  const item = findBagItem(name, restores);
  if (!item) {
    autounpack(UNPACK_THRESHOLD, name);
    return false;
  }
  if (!sendItemRequest(sendEat(item), item)) return false;
  holdPlayer('item');
  if (item.s.StdMode !== KIND_REUSABLE) delBagItems(item.MakeIndex);
  return true;
}

/** Makes the hero use an item of his bag, or open a pack of such items when there is none. */
function useHeroItem(name = ANY_ITEM, restores: RestoredValue = null) {
  const { autohp_mp, autohp_mp2, autohp_mpH, autohp_mp2H } = Config.GlobalCfglist;
  const usesInstantPotions = Boolean(autohp_mp || autohp_mp2 || autohp_mpH || autohp_mp2H);
  const item = findItem(Config.g_HeroBagItemsList, name, restores, usesInstantPotions);
  if (!item) heroAutounpack(UNPACK_THRESHOLD, name);
  else if (sendItemRequest(heroEat(item), item) && item.s.StdMode !== KIND_REUSABLE) delHeroBagItems(item.MakeIndex);
}

/**
 * Makes the player drink the potions that he needs, instant ones first. Each use waits for the server's answer, so that
 * there is only one at a time. If a kind is used up, its next pack is opened last, because that may fail, for example
 * when the bag is full.
 */
export function drinkPotions({ m_Abil: { HP: hp = 0, MaxHP = 0, MP: mp = 0, MaxMP = 0 } }: ObjectRole) {
  const settings = Config.GlobalCfglist;
  const life = { currentValue: hp, maxValue: MaxHP, restores: HP };
  const mana = { currentValue: mp, maxValue: MaxMP, restores: MP };
  const instant = { gapSeconds: settings.hptimetext1, kind: 'instant' } as const;
  // Only the first due rule of each group is followed.
  const ruleGroups: readonly (readonly PotionRule[])[] = [
    [
      {
        ...life,
        ...instant,
        isOn: settings.autohp_mp,
        thresholdPercent: settings.hppercentagetext1,
        item: settings.hpS_img,
      },
      {
        ...mana,
        ...instant,
        isOn: settings.autohp_mp2,
        thresholdPercent: settings.hppercentagetext2,
        item: settings.mpS_img,
      },
    ],
    [
      {
        ...life,
        isOn: settings.autohp,
        gapSeconds: settings.hptimetext,
        kind: 'hp',
        thresholdPercent: settings.hppercentagetext,
        item: settings.hpN_img,
      },
      {
        ...mana,
        isOn: settings.automp,
        gapSeconds: settings.mptimetext,
        kind: 'mp',
        thresholdPercent: settings.mppercentagetext,
        item: settings.mpN_img,
      },
    ],
  ];
  const dueRules = ruleGroups.flatMap((group) => group.find(isRuleDue) ?? []);
  const isInBag = ({ item, restores }: PotionRule) => findBagItem(item, restores) !== undefined;
  const inBagFirst = [...dueRules.filter(isInBag), ...dueRules.filter((rule) => !isInBag(rule))];
  for (const { item, restores, kind } of inBagFirst) if (useBagItem(item, restores)) lastUseTimes[kind] = clock.now();
}

/** Makes the hero drink from his own bag. If there is no potion in it, the next try comes after the gap. */
export function drinkHeroPotions({ m_Abil }: HeroActor) {
  if (!m_Abil || m_Abil.HP <= 0) return;
  const settings = Config.GlobalCfglist;
  const life = { currentValue: m_Abil.HP, maxValue: m_Abil.MaxHP, restores: HP };
  const mana = { currentValue: m_Abil.MP, maxValue: m_Abil.MaxMP, restores: MP };
  const rules: readonly PotionRule[] = [
    {
      ...life,
      kind: 'heroInstant',
      gapSeconds: settings.hptimetext1H,
      item: settings.hpS_imgH,
      isOn: settings.autohp_mpH,
      thresholdPercent: settings.hppercentagetext1H,
    },
    {
      ...mana,
      kind: 'heroInstant',
      // The gap of ordinary potions for mana counts here too.
      gapSeconds: settings.mptimetextH,
      item: settings.mpS_imgH,
      isOn: settings.autohp_mp2H,
      thresholdPercent: settings.hppercentagetext2H,
    },
    {
      ...life,
      kind: 'heroHp',
      gapSeconds: settings.hptimetextH,
      item: settings.hpN_imgH,
      isOn: settings.autohpH,
      thresholdPercent: settings.hppercentagetextH,
    },
    {
      ...mana,
      kind: 'heroMp',
      gapSeconds: settings.mptimetextH,
      item: settings.mpN_imgH,
      isOn: settings.autompH,
      thresholdPercent: settings.mppercentagetextH,
    },
  ];
  const dueRule = rules.find(isRuleDue);
  if (!dueRule) return;
  useHeroItem(dueRule.item, dueRule.restores);
  lastUseTimes[dueRule.kind] = clock.now();
}

// ---- escapes, as soon as the server reports that a value has fallen

const isBelowThreshold = (value: number, maxValue: number, thresholdPercent = 0) =>
  value <= (maxValue * thresholdPercent) / 100;

/** Uses the item to escape with that the player has chosen for low life. */
export function transfer(hp: number, maxHp: number) {
  const { tppercentagetext: thresholdPercent, tptimetext: gapSeconds = 0, tp_img: item } = Config.GlobalCfglist;
  if (!item || !isBelowThreshold(hp, maxHp, thresholdPercent) || timeSinceUse('hpTeleport') < gapSeconds * 1000) return;
  if (useBagItem(item)) lastUseTimes.hpTeleport = clock.now();
}

/** Uses the item to escape with that the player has chosen for low mana. */
export function transfer1(mp: number, maxMp: number) {
  const { tppercentagetext1: thresholdPercent, tptimetext1: gapSeconds = 0, tp1_img: item } = Config.GlobalCfglist;
  if (!item || !isBelowThreshold(mp, maxMp, thresholdPercent) || timeSinceUse('mpTeleport') < gapSeconds * 1000) return;
  if (useBagItem(item)) lastUseTimes.mpTeleport = clock.now();
}

/** Sends the hero away when his life is low. */
export function heroCllback(hp: number, maxHp: number) {
  const { tppercentagetextH: thresholdPercent, tptimetextH: gapSeconds = 0 } = Config.GlobalCfglist;
  if (!isBelowThreshold(hp, maxHp, thresholdPercent) || timeSinceUse('recall') < gapSeconds * 1000) return;
  if (Config.g_myHero?.m_Abil) {
    // `SendHeroCall` sends away a hero who is already here. `sendConfig` announces it.
    send(sendConfig(true));
    send(SendHeroCall());
  }
  lastUseTimes.recall = clock.now();
}
