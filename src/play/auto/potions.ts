import { Config } from '../../defs/config';
import { LASTING, POTION } from '../../defs/item-kinds';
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
const ANY = '默认';
const FEW = 2;

type Restores = 'AC' | 'MAC' | null;
const HP: Restores = 'AC';
const MP: Restores = 'MAC';

/** How the assistant restores one value, life or mana: option, threshold, gap, and the item that is used. */
interface Rule {
  isOn: boolean | undefined;
  /** Least time in seconds since the last use of this kind. */
  gap: number | undefined;
  kind: keyof typeof lastUse;
  value: number;
  most: number;
  percent: number | undefined;
  item: string | undefined;
  restores: Restores;
}

/** When each kind was last used, for the character and for the hero. */
const lastUse = {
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

const timeSince = (kind: keyof typeof lastUse) => clock.now() - lastUse[kind];
const isDue = ({ isOn, gap = 0, kind, value, most, percent = 0 }: Rule) =>
  isOn === true && timeSince(kind) > gap * 1000 && value < (most * percent) / 100;

/** The first item of the chosen name or, when any will do, the first potion that restores the value. */
function findItem(bag: readonly ItemSlot[], name: string, restores: Restores, mayRestoreBoth: boolean) {
  return bag.find((item): item is TClientItem => {
    if (!item) return false;
    const { s } = item;
    if (s.StdMode === POTION && s.AC > 0 && s.MAC > 0 && !mayRestoreBoth) return false;
    if (name === ANY) return s.StdMode === POTION && restores !== null && s[restores] > 0;
    return s.Name === name || s.DBName === name;
  });
}

/** The item that would be used now. */
function itemToUse(name = ANY, restores: Restores = null) {
  const { autohp_mp, autohp_mp2 } = Config.GlobalCfglist;
  return findItem(Config.g_BagItemsList, name, restores, Boolean(autohp_mp || autohp_mp2));
}

/** Uses an item of the bag, or opens a pack of such items when there is none. Returns whether an item was used. */
export function useBagItem(name = ANY, restores: Restores = null): boolean {
  if (!mayAct('useItem')) return false;
  const item = itemToUse(name, restores);
  if (!item) {
    autounpack(FEW, name);
    return false;
  }
  if (!sendItemRequest(sendEat(item), item)) return false;
  holdPlayer('item');
  if (item.s.StdMode !== LASTING) delBagItems(item.MakeIndex);
  return true;
}

function useHeroItem(name = ANY, restores: Restores = null) {
  const { autohp_mp, autohp_mp2, autohp_mpH, autohp_mp2H } = Config.GlobalCfglist;
  const mayRestoreBoth = Boolean(autohp_mp || autohp_mp2 || autohp_mpH || autohp_mp2H);
  const item = findItem(Config.g_HeroBagItemsList, name, restores, mayRestoreBoth);
  if (!item) heroAutounpack(FEW, name);
  else if (sendItemRequest(heroEat(item), item) && item.s.StdMode !== LASTING) delHeroBagItems(item.MakeIndex);
}

/**
 * Drinks instant potions first. Each use waits for the server's answer, so that there is only one at a time. If a kind
 * is used up, its next pack is opened last, because that may fail, for example when the bag is full.
 */
export function drink({ m_Abil: { HP: hp = 0, MaxHP = 0, MP: mp = 0, MaxMP = 0 } }: ObjectRole) {
  const settings = Config.GlobalCfglist;
  const life = { value: hp, most: MaxHP, restores: HP };
  const mana = { value: mp, most: MaxMP, restores: MP };
  const instantGap = { gap: settings.hptimetext1, kind: 'instant' } as const;
  const chains: readonly (readonly Rule[])[] = [
    [
      {
        ...life,
        ...instantGap,
        isOn: settings.autohp_mp,
        percent: settings.hppercentagetext1,
        item: settings.hpS_img,
      },
      {
        ...mana,
        ...instantGap,
        isOn: settings.autohp_mp2,
        percent: settings.hppercentagetext2,
        item: settings.mpS_img,
      },
    ],
    [
      {
        ...life,
        isOn: settings.autohp,
        gap: settings.hptimetext,
        kind: 'hp',
        percent: settings.hppercentagetext,
        item: settings.hpN_img,
      },
      {
        ...mana,
        isOn: settings.automp,
        gap: settings.mptimetext,
        kind: 'mp',
        percent: settings.mppercentagetext,
        item: settings.mpN_img,
      },
    ],
  ];
  const due = chains.flatMap((chain) => chain.find(isDue) ?? []);
  const isInBag = ({ item, restores }: Rule) => itemToUse(item, restores) !== undefined;
  const inBagFirst = [...due.filter(isInBag), ...due.filter((rule) => !isInBag(rule))];
  for (const { item, restores, kind } of inBagFirst) if (useBagItem(item, restores)) lastUse[kind] = clock.now();
}

/** Makes the hero drink from his own bag. If there is no potion in it, the next try comes after the gap. */
export function heroDrinks({ m_Abil }: HeroActor) {
  if (!m_Abil || m_Abil.HP <= 0) return;
  const settings = Config.GlobalCfglist;
  const life = { value: m_Abil.HP, most: m_Abil.MaxHP, restores: HP };
  const mana = { value: m_Abil.MP, most: m_Abil.MaxMP, restores: MP };
  const rules: readonly Rule[] = [
    {
      ...life,
      kind: 'heroInstant',
      gap: settings.hptimetext1H,
      item: settings.hpS_imgH,
      isOn: settings.autohp_mpH,
      percent: settings.hppercentagetext1H,
    },
    {
      ...mana,
      kind: 'heroInstant',
      gap: settings.mptimetextH,
      item: settings.mpS_imgH,
      isOn: settings.autohp_mp2H,
      percent: settings.hppercentagetext2H,
    },
    {
      ...life,
      kind: 'heroHp',
      gap: settings.hptimetextH,
      item: settings.hpN_imgH,
      isOn: settings.autohpH,
      percent: settings.hppercentagetextH,
    },
    {
      ...mana,
      kind: 'heroMp',
      gap: settings.mptimetextH,
      item: settings.mpN_imgH,
      isOn: settings.autompH,
      percent: settings.mppercentagetextH,
    },
  ];
  const due = rules.find(isDue);
  if (!due) return;
  useHeroItem(due.item, due.restores);
  lastUse[due.kind] = clock.now();
}

// ---- escapes, as soon as the server reports that a value has fallen

const isLow = (value: number, most: number, percent = 0) => value <= (most * percent) / 100;

export function transfer(hp: number, most: number) {
  const { tppercentagetext, tptimetext = 0, tp_img } = Config.GlobalCfglist;
  if (!tp_img || !isLow(hp, most, tppercentagetext) || timeSince('hpTeleport') < tptimetext * 1000) return;
  if (useBagItem(tp_img)) lastUse.hpTeleport = clock.now();
}

export function transfer1(mp: number, most: number) {
  const { tppercentagetext1, tptimetext1 = 0, tp1_img } = Config.GlobalCfglist;
  if (!tp1_img || !isLow(mp, most, tppercentagetext1) || timeSince('mpTeleport') < tptimetext1 * 1000) return;
  if (useBagItem(tp1_img)) lastUse.mpTeleport = clock.now();
}

export function heroCllback(hp: number, most: number) {
  const { tppercentagetextH, tptimetextH = 0 } = Config.GlobalCfglist;
  if (!isLow(hp, most, tppercentagetextH) || timeSince('recall') < tptimetextH * 1000) return;
  if (Config.g_myHero?.m_Abil) {
    send(sendConfig(true));
    send(SendHeroCall());
  }
  lastUse.recall = clock.now();
}
