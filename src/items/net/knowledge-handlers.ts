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
  const lines = text.split('\r\n').filter((line) => line !== '');
  return lines.map((line) => {
    const [set = '', ...description] = line.split(':');
    const [suitname = '', suitnum = '', ...pieces] = set.split('|');
    return { suitname, suitnum, suititem: pieces.join('|'), suitdesc: description.join(':') };
  });
}

/** Number of the script messages about sets. */
const SUITS = 146;

/** A script message about sets. The "#" number at its beginning tells what follows. */
function receiveSuitMessage(number: string, data: string) {
  switch (number) {
    case '#1':
      Config.Allsuitlist.push(data);
      return;
    case '#5': {
      const { effects, isListUsed } = readSuitEffects(data);
      Config.Suitelementlist.push(...effects);
      if (isListUsed) Config.SuitTextOpen = true;
      return;
    }
    case '#6':
      Config.Allsuitlist = [];
      Config.Suitelementlist = [];
      Config.Suittextlist = [];
      send(packet(CM.QUERYSUITS));
      return;
    case '#7':
      Config.Suittextlist.push(...readSets(data));
  }
}

/** Messages about items in general: their scores, sets and descriptions. */
export const knowledgeHandlers: Handlers = {
  [SM.ITEMSCORE]: ({ body: score }) => {
    Config.g_ItemScoreRecord = score;
  },
  [SM.ITEMSCORETEXT]: (message) => {
    Config.g_EquipScoreList = message.body.split('\r');
  },
  [SM.UPDATEITEMSCORE]: ({ body: score }) => {
    Config.g_EquipScoreExList.push(score);
  },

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
    const [number = '', ...data] = message.body.split('|');
    receiveSuitMessage(number, data.join('|'));
  },
};
