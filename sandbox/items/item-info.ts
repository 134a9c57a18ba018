import type { Packet } from '../../src/net/message';
import { serverPacket } from '../server-packet';
import { itemDescriptions, itemSets } from './item-texts.data';

/** How much each attribute counts in the score of an item. */
const scoreWeights = serverPacket('ITEMSCORE', {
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

const itemDescriptionList = serverPacket('ITEMDESCLIST', {
  body: Object.entries(itemDescriptions)
    .map(([name, description]) => `${name}=${description}\r\n`)
    .join(''),
});

const setList = serverPacket('TZDESCLIST', {
  body: itemSets.map(([name, count, pieces, effect]) => `${[name, count, ...pieces].join('|')}:${effect}\r\n`).join(''),
});

/** Points that healing stones give at once, and durability that they lose by it. */
const healingStones = serverPacket('STONEVALUE', { record: 50, param: 50, tag: 50, series: 50 });

/** What a client must know of items in general. */
export const itemInfoMessages: readonly Packet[] = [scoreWeights, itemDescriptionList, setList, healingStones];
