import { GOLD_TYPE } from '../../src/defs/enums';

interface Ware {
  readonly owner: string;
  readonly name: string;
  readonly count?: number;
  readonly money: GOLD_TYPE;
  readonly start: number;
  readonly buyOut: number;
}

const waresOf = (
  owner: string,
  money: GOLD_TYPE,
  pricesByName: Readonly<Record<string, readonly [start: number, buyOut: number, count?: number]>>,
): Ware[] =>
  Object.entries(pricesByName).map(([name, [start, buyOut, count = 1]]) => ({
    owner,
    name,
    count,
    money,
    start,
    buyOut,
  }));

const GOLD = GOLD_TYPE.g_GameCionNum as const;
const INGOTS = GOLD_TYPE.g_GameGoldNum as const;

/** Items that travelling merchants always offer in the auction house, so that it is never empty. */
export const merchantWares: readonly Ware[] = [
  ...waresOf('沈七娘', GOLD, {
    战斧: [1200, 2600],
    圆盾: [1500, 3000],
    青铜头盔: [200, 450],
    龙纹手镯: [2000, 4200],
    玉手镯: [700, 1500],
    红宝戒指: [1400, 2800],
    金腰带: [1000, 2200],
  }),
  ...waresOf('胡商老白', GOLD, {
    狼牙: [60, 150, 8],
    药引: [80, 180, 6],
    青竹笺: [90, 200, 5],
    小红药: [200, 420, 20],
    金阳露: [300, 600],
    开天斩: [5000, 12_000],
    天火术: [5000, 12_000],
    缚灵阵: [5000, 12_000],
  }),
  ...waresOf('云游道人', INGOTS, {
    流云剑: [60, 150],
    赤炎刀: [80, 220],
    紫霞时装: [30, 80],
    军鼓: [15, 40],
    血玉: [20, 50],
  }),
];

export const merchantNames: ReadonlySet<string> = new Set(merchantWares.map(({ owner }) => owner));
