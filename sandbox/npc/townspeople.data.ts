import { type NpcKind, npcs } from '../data/cast';
import { type Cell, type GameMap, town } from '../data/maps';

export interface Townsman extends Cell {
  kind: NpcKind;
  name: string;
  map: GameMap;
  /** What stands above the name. */
  trade: string;
  /** First page of the talk. */
  says: string;
  /** What he sells. */
  goods?: readonly string[];
  /** `StdMode` of what he buys and repairs. */
  knows?: readonly number[];
}

const ARMS = [5, 6, 48, 95];
const CLOTHES = [10, 11, 15, 16, 27, 28, 52, 54, 62, 64];
const DRUGS = [0, 1, 2, 3, 8, 17, 18, 25, 40, 42, 60];

const inTown = (kind: NpcKind, x: number, y: number, trade: string, says: string, more = {}): Townsman => ({
  ...{ kind, name: npcs[kind].name, map: town, x, y, trade, says, ...more },
});

/** Links of a merchant; the last part of two of them tells which kinds of item may be chosen. */
const trading = (kinds: readonly number[], repairs = false) =>
  ['<买东西/@buy>', `<卖东西/@sell/${kinds}>`, ...(repairs ? [`<修理/@repair/${kinds}>`] : []), '<告辞/@exit>'].join(
    '\\',
  );

export const townspeople: readonly Townsman[] = [
  inTown('smith', 43, 33, '兵器铺', `刀剑要趁热打，人要趁早练。\\ \\<熔炼旧物/@melt>\\${trading(ARMS, true)}`, {
    ...{ goods: ['木剑', '铁剑', '战斧', '圆盾', '磨刀石', '虎睛石'], knows: ARMS },
  }),
  inTown('tailor', 57, 33, '绸缎庄', `穿得体面些，野兽见了也让三分。\\ \\${trading(CLOTHES, true)}`, {
    ...{ goods: ['布衣', '素布裙', '皮甲', '轻皮甲', '布鞋', '皮腰带', '青铜头盔'], knows: CLOTHES },
  }),
  inTown(
    ...(['apothecary', 45, 42, '药铺'] as const),
    `出门在外，药不离身。我看你气色不好……\\ \\<请替我疗伤/@heal>\\${trading(DRUGS)}`,
    { goods: ['小红药', '小蓝药', '回城卷', '随机传送卷', '护身符', '灰色药粉', '黄色药粉'], knows: DRUGS },
  ),
  inTown(
    'keeper',
    55,
    42,
    '仓库',
    '东西放我这里，比放在你口袋里稳当。\\ \\<打开仓库/@storage>\\<寄卖东西/@offer>\\<知道了/@exit>',
  ),
  inTown(
    'elder',
    50,
    34,
    '青溪镇',
    '北边过了桥，山脚下便是枯骨洞。去之前，先备足药品。\\ \\<我带来一封信/@letter>\\<送我到洞口/@cave>\\<我再想想/@exit>',
  ),
  inTown('captain', 47, 45, '镇守', '镇外有狼，也有蛇。我的人会盯着它们，你也多加小心。\\ \\<是/@exit>'),
];
