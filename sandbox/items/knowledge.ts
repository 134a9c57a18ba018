import type { Packet } from '../../src/net/message';
import { tell } from '../tell';
import { itemTexts, sets } from './item-texts.data';

/** How much each attribute counts in the score of an item. */
const scores = tell('ITEMSCORE', {
  body: {
    BoOpen: 1,
    boBagShow: 1,
    boOpenShowItemScore: 1,
    AC: 10,
    MaxAC: 10,
    MAC: 10,
    MaxMAC: 10,
    DC: 10,
    MaxDC: 10,
    MC: 10,
    MaxMC: 10,
    SC: 10,
    MaxSC: 10,
    MaxHP: 1,
    Crit: 5,
    ADDHurt: 5,
    Preciseness: 5,
    Alacrity: 5,
    Lucky: 5,
  },
});

const descriptions = tell('ITEMDESCLIST', {
  body: Object.entries(itemTexts)
    .map(([name, said]) => `${name}=${said}\r\n`)
    .join(''),
});

const setList = tell('TZDESCLIST', {
  body: sets.map(([name, count, pieces, does]) => `${[name, count, ...pieces].join('|')}:${does}\r\n`).join(''),
});

/** Points that healing stones give at once, and durability that they lose by it. */
const stones = tell('STONEVALUE', { record: 50, param: 50, tag: 50, series: 50 });

/** What a client must know of items in general. */
export const itemKnowledge: readonly Packet[] = [scores, descriptions, setList, stones];
