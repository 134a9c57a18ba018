import { FOUNDING_ITEM } from '../../src/guild/founding.data';
import { type NpcKind, npcs } from '../data/cast';
import { type Cell, type GameMap, town } from '../data/maps';

/** Something that a player may choose: the words, and the command behind them. */
export type DialogChoice = readonly [words: string, command: string];

export interface Townsman extends Cell {
  kind: NpcKind;
  name: string;
  map: GameMap;
  /** Shown above his name. */
  occupation: string;
  /** How he greets. */
  greeting: string;
  choices: readonly DialogChoice[];
  /** What he sells. */
  soldItems?: readonly string[];
  /** `StdMode` of what he buys and repairs. */
  tradedModes?: readonly number[];
}

/** `StdMode` of the items that the merchants deal in. */
const WEAPON_MODES = [5, 6, 48, 95];
/** Clothes and jewels: the tailor deals in both. */
const CLOTHING_MODES = [10, 11, 15, 16, 19, 20, 21, 22, 23, 24, 26, 27, 28, 52, 54, 62, 64];
const DRUG_MODES = [0, 1, 2, 3, 17, 18, 25, 40, 42];

const createTownsman = (
  kind: NpcKind,
  [x, y]: readonly [number, number],
  occupation: string,
  greeting: string,
  choices: readonly DialogChoice[],
  merchantFields: Partial<Townsman> = {},
): Townsman => ({
  kind,
  name: npcs[kind].name,
  map: town,
  x,
  y,
  occupation,
  greeting,
  choices,
  ...merchantFields,
});

/** What a merchant offers; the last part of a command tells which kinds of item may be chosen. */
const tradeChoices = (modes: readonly number[]): DialogChoice[] => [
  ['买东西', '@buy'],
  ['卖东西', `@sell/${modes}`],
];
const repairChoice = (modes: readonly number[]): DialogChoice => ['修理', `@repair/${modes}`];

export const townspeople: readonly Townsman[] = [
  createTownsman('guide', [53, 46], '引路', '初来青溪镇吗？不认得路，不懂规矩，都可以问我。', [
    ['请教江湖规矩', '@lesson'],
    ['给后来人留句话', '@@message(留一句话给后来的人)'],
  ]),
  createTownsman(
    'smith',
    [43, 33],
    '兵器铺',
    '刀剑要趁热打，人要趁早练。',
    [
      ...tradeChoices(WEAPON_MODES),
      repairChoice(WEAPON_MODES),
      ['淬炼兵器', '@forge'],
      ['熔炼旧物', '@melt'],
      ['冶炼砂贝', '@wallet'],
    ],
    { soldItems: ['木剑', '铁剑', '战斧', '圆盾', '赤铜锭', '磨刀石', '虎睛石'], tradedModes: WEAPON_MODES },
  ),
  createTownsman(
    'tailor',
    [57, 33],
    '绸缎庄',
    '穿得体面些，野兽见了也让三分。',
    [...tradeChoices(CLOTHING_MODES), repairChoice(CLOTHING_MODES)],
    {
      soldItems: ['布衣', '素布裙', '皮甲', '轻皮甲', '布鞋', '皮腰带', '青铜头盔'],
      tradedModes: CLOTHING_MODES,
    },
  ),
  createTownsman(
    'apothecary',
    [45, 42],
    '药铺',
    '出门在外，药不离身。我看你气色不好……',
    [['请替我疗伤', '@heal'], ['整批买小红药', '@@InPutInteger(要买几瓶小红药)'], ...tradeChoices(DRUG_MODES)],
    {
      soldItems: ['小红药', '小蓝药', '回城卷', '随机传送卷', '护身符', '灰色药粉', '黄色药粉'],
      tradedModes: DRUG_MODES,
    },
  ),
  createTownsman('keeper', [55, 42], '仓库', '东西放我这里，比放在你口袋里稳当。', [
    ['打开仓库', '@storage'],
    ['寄卖东西', '@offer'],
    ['看看拍卖行', '@auction'],
    ['领取拍卖所得', '@parcels'],
  ]),
  createTownsman(
    'elder',
    [50, 34],
    '青溪镇',
    '北边过了桥，山脚下便是枯骨洞。去之前，先备足药品。',
    [
      ['我带来一封信', '@letter'],
      ['我要立一面旗', '@buy'],
      ['解散行会', '@disband'],
    ],
    { soldItems: [FOUNDING_ITEM] },
  ),
  createTownsman('captain', [47, 45], '镇守', '镇外有狼，也有蛇。我的人会盯着它们，你也多加小心。', [
    ['换人听候召唤：英雄或武将', '@horn'],
  ]),
  createTownsman('coachman', [52, 30], '车马行', '车轮一响，黄金万两。要去哪儿？上车就走。', [['看看去处', '@travel']]),
  createTownsman('trader', [42, 45], '行商', '我走南闯北，只收山货，不收金银。三样换一件，童叟无欺。', [
    ['以物易物', '@barter'],
  ]),
  createTownsman('herald', [58, 45], '猎魔榜', '猎魔榜已经张挂！猎得越多，赏赐越厚。', [
    ['看猎魔赏赐', '@bounty'],
    ['看通缉妖魔', '@wanted'],
  ]),
];
