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
}

const inTown = (kind: NpcKind, x: number, y: number, trade: string, says: string): Townsman => ({
  ...{ kind, name: npcs[kind].name, map: town, x, y, trade, says },
});

export const townspeople: readonly Townsman[] = [
  inTown('smith', 43, 33, '兵器铺', '刀剑要趁热打，人要趁早练。\\ \\<好剑配英雄/@exit>'),
  inTown('tailor', 57, 33, '绸缎庄', '穿得体面些，野兽见了也让三分。\\ \\<多谢/@exit>'),
  inTown('apothecary', 45, 42, '药铺', '出门在外，药不离身。我看你气色不好……\\ \\<请替我疗伤/@heal>\\<告辞/@exit>'),
  inTown('keeper', 55, 42, '仓库', '东西放我这里，比放在你口袋里稳当。\\ \\<知道了/@exit>'),
  inTown(
    'elder',
    50,
    34,
    '青溪镇',
    '北边过了桥，山脚下便是枯骨洞。去之前，先备足药品。\\ \\<送我到洞口/@cave>\\<我再想想/@exit>',
  ),
  inTown('captain', 47, 45, '镇守', '镇外有狼，也有蛇。我的人会盯着它们，你也多加小心。\\ \\<是/@exit>'),
];
