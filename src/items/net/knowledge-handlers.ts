import { Config } from '../../defs/config';
import { CM, SM } from '../../defs/ids';
import { readSuitEffects } from '../../defs/provisional/lines';
import type { Handlers } from '../../net/dispatcher';
import { packet } from '../../net/message';
import { send } from '../../net/send';
import { dismantlingItemDescText } from '../descriptions/item-descriptions';
import { itemHost } from '../host';

/** Reads sets of equipment, one per line: "name|count|piece|piece…:description". */
function readSets(text: string) {
  return text.split('\r\n').flatMap((line) => {
    const colon = line.indexOf(':');
    const [suitname = '', suitnum = '', ...pieces] = (colon < 0 ? line : line.slice(0, colon)).split('|');
    return line
      ? [{ suitname, suitnum, suititem: pieces.join('|'), suitdesc: colon < 0 ? '' : line.slice(colon + 1) }]
      : [];
  });
}

/** Number of the script messages about sets. */
const SUITS = 146;

/** Handlers of the script messages about sets, by the "#" number at their beginning. */
const suitNews = new Map<string, (data: string) => void>([
  ['#1', (data) => void Config.Allsuitlist.push(data)],
  [
    '#5',
    (data) => {
      const { effects, isListUsed } = readSuitEffects(data);
      Config.Suitelementlist.push(...effects);
      if (isListUsed) Config.SuitTextOpen = true;
    },
  ],
  [
    '#6',
    () => {
      Config.Allsuitlist = [];
      Config.Suitelementlist = [];
      Config.Suittextlist = [];
      send(packet(CM.QUERYSUITS));
    },
  ],
  ['#7', (data) => void Config.Suittextlist.push(...readSets(data))],
]);

/** Messages about items in general: their scores, sets and descriptions. */
export const knowledgeHandlers: Handlers = {
  [SM.ITEMSCORE]: ({ body: score }) => {
    Config.g_ItemScoreRecord = score;
  },
  [SM.ITEMSCORETEXT]: (message) => {
    Config.g_EquipScoreList = message.body.split('\r');
  },
  [SM.UPDATEITEMSCORE]: ({ body: score }) => void Config.g_EquipScoreExList.push(score),

  [SM.STONEVALUE]: ({ record, param, tag, series }) => {
    Config.g_HPStoneAdd = record;
    Config.g_HPStoneDec = param;
    Config.g_MPStoneAdd = tag;
    Config.g_MPStoneDec = series;
  },

  [SM.ITEMDESCLIST]: ({ body: text }) => dismantlingItemDescText(text),

  [SM.TZDESCLIST]: (message) => {
    const text = message.body;
    Config.Suittextlist = readSets(text);
    if (text.split('\r\n').length > 1) Config.SuitTextOpen = true;
    for (const { suitdesc } of Config.Suittextlist) itemHost.loadPictures(suitdesc);
  },
  [SM.LUASOCKET]: (message) => {
    if (message.param !== SUITS) return;
    const text = message.body;
    const bar = text.indexOf('|');
    suitNews.get(text.slice(0, bar < 0 ? undefined : bar))?.(bar < 0 ? '' : text.slice(bar + 1));
  },
};
