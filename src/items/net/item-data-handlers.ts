import { Config } from '../../defs/config';
import { CM, SM } from '../../defs/ids';
import { parseSetEffects } from '../../defs/provisional/lines';
import type { Handlers } from '../../net/dispatcher';
import { packet } from '../../net/message';
import { send } from '../../net/send';
import { dismantlingItemDescText } from '../descriptions/item-descriptions';
import { itemHost } from '../host';

/** Reads sets of equipment, one per line: "name|count|piece|piece…:description". */
function parseSets(text: string) {
  const lines = text.split('\r\n').filter((line) => line !== '');
  return lines.map((line) => {
    const [set = '', ...descriptionParts] = line.split(':');
    const [suitname = '', suitnum = '', ...pieces] = set.split('|');
    return { suitname, suitnum, suititem: pieces.join('|'), suitdesc: descriptionParts.join(':') };
  });
}

/** `param` of the script messages about sets. */
const SUIT_CHANNEL = 146;

/** What follows in a script message about sets, by the code at its beginning. */
const SUIT_DATA = { SCRIPTED_SET: '#1', EFFECTS: '#5', RESET: '#6', LISTED_SETS: '#7' };

/** Handles a script message about sets of equipment. */
function receiveSuitMessage(code: string, data: string) {
  switch (code) {
    case SUIT_DATA.SCRIPTED_SET:
      Config.Allsuitlist.push(data);
      return;
    case SUIT_DATA.EFFECTS: {
      const { effects, isListUsed } = parseSetEffects(data);
      Config.Suitelementlist.push(...effects);
      if (isListUsed) Config.SuitTextOpen = true;
      return;
    }
    case SUIT_DATA.RESET:
      Config.Allsuitlist = [];
      Config.Suitelementlist = [];
      Config.Suittextlist = [];
      send(packet(CM.QUERYSUITS));
      return;
    case SUIT_DATA.LISTED_SETS:
      Config.Suittextlist.push(...parseSets(data));
  }
}

/** Messages about items in general: their scores, sets and descriptions. */
export const itemDataHandlers: Handlers = {
  [SM.ITEMSCORE]: ({ body: score }) => {
    Config.g_ItemScoreRecord = score;
  },
  [SM.ITEMSCORETEXT]: (message) => {
    Config.g_EquipScoreList = message.body.split('\r');
  },
  [SM.UPDATEITEMSCORE]: ({ body: score }) => {
    Config.g_EquipScoreExList.push(score);
  },

  /** For the stones that restore health or magic. If the second value of a kind isn't 0, its cards show the charge. */
  [SM.STONEVALUE]: ({ record: healthAdd, param: healthDec, tag: magicAdd, series: magicDec }) => {
    Config.g_HPStoneAdd = healthAdd;
    Config.g_HPStoneDec = healthDec;
    Config.g_MPStoneAdd = magicAdd;
    Config.g_MPStoneDec = magicDec;
  },

  [SM.ITEMDESCLIST]: ({ body: text }) => dismantlingItemDescText(text),

  [SM.TZDESCLIST]: (message) => {
    const text = message.body;
    Config.Suittextlist = parseSets(text);
    const hasWholeLine = text.split('\r\n').length > 1;
    // From now on, cards describe sets by this list, not by the server's scripts.
    if (hasWholeLine) Config.SuitTextOpen = true;
    for (const { suitdesc } of Config.Suittextlist) itemHost.loadPictures(suitdesc);
  },
  [SM.LUASOCKET]: ({ param: channel, body }) => {
    if (channel !== SUIT_CHANNEL) return;
    const [code = '', ...data] = body.split('|');
    receiveSuitMessage(code, data.join('|'));
  },
};
