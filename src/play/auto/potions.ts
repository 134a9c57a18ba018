import { Config } from '../../defs/config';
import { hold, mayAct } from '../../defs/may-act';
import type { ItemSlot, TClientItem } from '../../defs/records/item';
import type { HeroActor } from '../../defs/state/slots';
import { clock } from '../../engine/time/clock';
import { delBagItems } from '../../items/lists/bag';
import { delHeroBagItems } from '../../items/lists/hero';
import { ask } from '../../items/lists/requests-in-flight';
import { autounpack, heroAutounpack } from '../../items/lists/unpack';
import { heroEat, sendEat } from '../../items/net/requests';
import { LASTING } from '../../items/rules/kinds';
import { send } from '../../net/send';
import type { ObjectRole } from '../../world/actors/object-role';
import { SendHeroCall, sendConfig } from '../net/requests';

/** The player has chosen no particular item: any suitable one is used. */
const ANY = '默认';
const POTION = 0;
const FEW = 2;

type Restores = 'AC' | 'MAC' | null;
const HP: Restores = 'AC';
const MP: Restores = 'MAC';

/** How the assistant restores one value, life or mana: option, threshold, gap, and the item that is used. */
interface Rule {
  isOn: boolean | undefined;
  /** Least time in seconds since the last use. */
  gap: number | undefined;
  last: keyof typeof used;
  value: number;
  most: number;
  percent: number | undefined;
  item: string | undefined;
  restores: Restores;
}

/** When each kind was last used, for the character and for the hero. */
const used = {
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

const since = (last: keyof typeof used) => clock.now() - used[last];
const isDue = ({ isOn, gap = 0, last, value, most, percent = 0 }: Rule) =>
  isOn === true && since(last) > gap * 1000 && value < (most * percent) / 100;

/** The first item of the chosen name or, when any will do, the first potion that restores the value. */
function choose(bag: readonly ItemSlot[], name: string, restores: Restores, mayRestoreBoth: boolean) {
  return bag.find((item): item is TClientItem => {
    if (!item) return false;
    const { s } = item;
    if (s.StdMode === POTION && s.AC > 0 && s.MAC > 0 && !mayRestoreBoth) return false;
    if (name === ANY) return s.StdMode === POTION && restores !== null && s[restores] > 0;
    return s.Name === name || s.DBName === name;
  });
}

/** The item that would be used now. */
function inBag(name = ANY, restores: Restores = null) {
  const { autohp_mp, autohp_mp2 } = Config.GlobalCfglist;
  return choose(Config.g_BagItemsList, name, restores, Boolean(autohp_mp || autohp_mp2));
}

/** Uses an item of the bag, or opens a pack of such items when there is none. Returns whether an item was used. */
export function useBagItem(name = ANY, restores: Restores = null): boolean {
  if (!mayAct('useItem')) return false;
  const item = inBag(name, restores);
  if (!item) {
    autounpack(FEW, name);
    return false;
  }
  if (!ask(sendEat(item), item)) return false;
  hold('item');
  if (item.s.StdMode !== LASTING) delBagItems(item.MakeIndex);
  return true;
}

function useHeroItem(name = ANY, restores: Restores = null) {
  const { autohp_mpH, autohp_mp2H } = Config.GlobalCfglist;
  const item = choose(Config.g_HeroBagItemsList, name, restores, Boolean(autohp_mpH || autohp_mp2H));
  if (!item) heroAutounpack(FEW, name);
  else if (ask(heroEat(item), item) && item.s.StdMode !== LASTING) delHeroBagItems(item.MakeIndex);
}

/**
 * Drinks instant potions first. Each use waits for the server's answer, so that there is only one at a time. If a kind
 * is used up, its next pack is opened last, because that may fail, for example when the bag is full.
 */
export function drink({ m_Abil: { HP: hp = 0, MaxHP = 0, MP: mp = 0, MaxMP = 0 } }: ObjectRole) {
  const own = Config.GlobalCfglist;
  const life = { value: hp, most: MaxHP, restores: HP };
  const mana = { value: mp, most: MaxMP, restores: MP };
  const instantGap = { gap: own.hptimetext1, last: 'instant' } as const;
  const chains: readonly (readonly Rule[])[] = [
    [
      { ...life, ...instantGap, isOn: own.autohp_mp, percent: own.hppercentagetext1, item: own.hpS_img },
      { ...mana, ...instantGap, isOn: own.autohp_mp2, percent: own.hppercentagetext2, item: own.mpS_img },
    ],
    [
      { ...life, isOn: own.autohp, gap: own.hptimetext, last: 'hp', percent: own.hppercentagetext, item: own.hpN_img },
      { ...mana, isOn: own.automp, gap: own.mptimetext, last: 'mp', percent: own.mppercentagetext, item: own.mpN_img },
    ],
  ];
  const isMissing = ({ item, restores }: Rule) => Number(!inBag(item, restores));
  const due = chains.flatMap((chain) => chain.find(isDue) ?? []).sort((a, b) => isMissing(a) - isMissing(b));
  for (const { item, restores, last } of due) if (useBagItem(item, restores)) used[last] = clock.now();
}

/** Makes the hero drink from his own bag. If there is no potion in it, the next try comes after the gap. */
export function heroDrinks({ m_Abil }: HeroActor) {
  if (!m_Abil || m_Abil.HP <= 0) return;
  const own = Config.GlobalCfglist;
  const life = { value: m_Abil.HP, most: m_Abil.MaxHP, restores: HP };
  const mana = { value: m_Abil.MP, most: m_Abil.MaxMP, restores: MP };
  const rules: readonly Rule[] = [
    {
      ...{ ...life, last: 'heroInstant', gap: own.hptimetext1H, item: own.hpS_imgH },
      ...{ isOn: own.autohp_mpH, percent: own.hppercentagetext1H },
    },
    {
      ...{ ...mana, last: 'heroInstant', gap: own.mptimetextH, item: own.mpS_imgH },
      ...{ isOn: own.autohp_mp2H, percent: own.hppercentagetext2H },
    },
    {
      ...{ ...life, last: 'heroHp', gap: own.hptimetextH, item: own.hpN_imgH },
      ...{ isOn: own.autohpH, percent: own.hppercentagetextH },
    },
    {
      ...{ ...mana, last: 'heroMp', gap: own.mptimetextH, item: own.mpN_imgH },
      ...{ isOn: own.autompH, percent: own.mppercentagetextH },
    },
  ];
  const due = rules.find(isDue);
  if (!due) return;
  useHeroItem(due.item, due.restores);
  used[due.last] = clock.now();
}

// ---- escapes, as soon as the server reports that a value has fallen

const isLow = (value: number, most: number, percent = 0) => value <= (most * percent) / 100;

export function transfer(hp: number, most: number) {
  const { tppercentagetext, tptimetext = 0, tp_img } = Config.GlobalCfglist;
  if (!tp_img || !isLow(hp, most, tppercentagetext) || since('hpTeleport') < tptimetext * 1000) return;
  if (useBagItem(tp_img)) used.hpTeleport = clock.now();
}

export function transfer1(mp: number, most: number) {
  const { tppercentagetext1, tptimetext1 = 0, tp1_img } = Config.GlobalCfglist;
  if (!tp1_img || !isLow(mp, most, tppercentagetext1) || since('mpTeleport') < tptimetext1 * 1000) return;
  if (useBagItem(tp1_img)) used.mpTeleport = clock.now();
}

export function heroCllback(hp: number, most: number) {
  const { tppercentagetextH, tptimetextH = 0 } = Config.GlobalCfglist;
  if (!isLow(hp, most, tppercentagetextH) || since('recall') < tptimetextH * 1000) return;
  if (Config.g_myHero?.m_Abil) {
    send(sendConfig(true));
    send(SendHeroCall());
  }
  used.recall = clock.now();
}
