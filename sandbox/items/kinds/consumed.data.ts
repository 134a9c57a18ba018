import { withStdMode } from '../item-kind';

/** `Source` of drugs that are kept in stacks, and of charms that can be taken out of their box one by one. */
export const SOURCE_STACKED = 5;
export const SOURCE_CHARM_BOX = 8;

/** `Shape` of scrolls and stones. */
export const SCROLL_SHAPE = { town: 1, random: 2, mending: 9 } as const;
export const STONE_SHAPE = { random: 3, town: 5 } as const;

/** Potions, scrolls, stones, books and whatever else is used up. Of potions, `AC` is health and `MAC` magic. */
export const consumed = [
  ...withStdMode(0, [
    { Name: '小红药', AC: 30, Price: 20, Source: SOURCE_STACKED, DuraMax: 20 },
    { Name: '小蓝药', MAC: 40, Price: 20, Source: SOURCE_STACKED, DuraMax: 20 },
    { Name: '大红药', AC: 90, Price: 80 },
    { Name: '大蓝药', MAC: 120, Price: 80 },
    { Name: '金阳露', Shape: 1, AC: 200, MAC: 200, Price: 500 },
  ]),
  ...withStdMode(1, [{ Name: '提神香', icon: '灵草', Shape: 1, DuraMax: 1000, Price: 300 }]),
  ...withStdMode(2, [
    { Name: '随机传送石', icon: '紫水晶', Shape: STONE_SHAPE.random, DuraMax: 1000, Price: 900 },
    { Name: '回城石', icon: '守护石', Shape: STONE_SHAPE.town, DuraMax: 1000, Price: 900 },
  ]),
  ...withStdMode(3, [
    { Name: '回城卷', Shape: SCROLL_SHAPE.town, Price: 100 },
    { Name: '随机传送卷', Shape: SCROLL_SHAPE.random, Price: 100 },
    { Name: '修复神水', icon: '修复油', Shape: SCROLL_SHAPE.mending, Price: 400 },
  ]),
  // A book has the name of its skill, its job as `Shape` and the level that it needs as `DuraMax`.
  ...withStdMode(4, [
    { Name: '开天斩', icon: '战士秘籍', Shape: 0, DuraMax: 35, Price: 8000 },
    { Name: '天火术', icon: '法师秘籍', Shape: 1, DuraMax: 35, Price: 8000 },
    { Name: '缚灵阵', icon: '道士秘籍', Shape: 2, DuraMax: 28, Price: 8000 },
  ]),
  ...withStdMode(7, [{ Name: '养元石', icon: '红宝石', Shape: 1, DuraMax: 5000, Price: 2000 }]),
  ...withStdMode(25, [
    { Name: '护身符', Shape: 5, DuraMax: 30_000, Price: 200 },
    { Name: '灰色药粉', icon: '绿毒粉', Shape: 1, DuraMax: 30_000, Price: 200 },
    { Name: '黄色药粉', icon: '红毒粉', Shape: 2, DuraMax: 30_000, Price: 200 },
    { Name: '灵符匣', Shape: 5, Source: SOURCE_CHARM_BOX, MAC: 5, DuraMax: 500, Price: 900 },
  ]),
  ...withStdMode(31, [
    {
      Name: '经验卷轴',
      icon: '行会回城卷',
      Reserved: 1,
      Reserved1: 20,
      DuraMax: 20,
      Price: 500,
    },
    { Name: '小红药包', Shape: 1, Price: 100 },
    { Name: '小蓝药包', Shape: 1, Price: 100 },
  ]),
  ...withStdMode(49, [
    { Name: '聚灵珠', icon: '紫水晶', DuraMax: 10, Need: 2, Price: 1000, initialFields: { Dura: 10 } },
  ]),
  ...withStdMode(211, [{ Name: '行军锦囊', Price: 50 }]),
];
