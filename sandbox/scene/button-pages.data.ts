import type { NpcKind } from '../data/cast';
import type { ItemCounts } from '../items/bag-stacks';
import type { DialogChoice } from '../npc/townspeople.data';

/** Something that is handed out once, or once a day. */
export interface Gift {
  name: string;
  items: ItemCounts;
  daily?: boolean;
  /** Minutes that a player must have been in the game today. */
  minutes?: number;
  /** In ingots. */
  price?: number;
  /** Name of another gift that he must have taken before. */
  requiredGift?: string;
}

/** The page behind a button of the main screen: an NPC, what he says and what he gives. */
export interface ButtonPage {
  /** The button's number. */
  button: number;
  kind: NpcKind;
  text: string;
  gifts?: readonly Gift[];
  choices?: readonly DialogChoice[];
}

const CHAIR = '贵宾椅';

/** The pages behind the buttons of the main screen, by the buttons' commands. */
export const buttonPages: Readonly<Record<string, ButtonPage>> = {
  会员: {
    button: 0,
    kind: 'elder',
    text: '贵宾和大家喝的是同一口井里的水，只不过坐着喝。椅子买一回，坐一辈子，还送指环。茶点天天有。',
    gifts: [
      { name: CHAIR, price: 100, items: { 福字指环: 1 } },
      { name: '今日茶点', daily: true, requiredGift: CHAIR, items: { 竹叶青: 1, 提神香: 1 } },
    ],
  },
  福利大厅: {
    button: 1,
    kind: 'apothecary',
    text: '镇上的规矩：每天一份，来了就有。昨天的不补，明天的不借。',
    gifts: [{ name: '今日份', daily: true, items: { 小红药: 5, 小蓝药: 5, 回城卷: 1 } }],
  },
  活动介绍: {
    button: 3,
    kind: 'herald',
    text: '镇上的热闹都在这里了。天天都有，所以不必赶，也不必排队。',
    choices: [
      ['猎魔领赏', '@去 herald'],
      ['以物易物', '@去 trader'],
      ['坐车出镇', '@去 coachman'],
      ['开箱寻宝', '@去 @寻宝'],
    ],
  },
  藏宝阁: {
    button: 7,
    kind: 'guide',
    text: '谁都有头一天。行囊先拿着，人人一份，老江湖来领，我也装作不认识。',
    gifts: [{ name: '新手行囊', items: { 小红药: 10, 小蓝药: 10, 经验卷轴: 1 } }],
    choices: ['走路', '打斗', '收拾'].map((topic): DialogChoice => [`怎样${topic}`, `@lesson ${topic}`]),
  },
  首冲奖励: {
    button: 8,
    kind: 'keeper',
    text: '头一回充值的客人，镇上要放一串鞭炮。鞭炮备了三年，有点潮，心意是干的。',
    choices: [['去账房看看', '@去 充值']],
  },
  在线领奖: {
    button: 9,
    kind: 'captain',
    text: '站岗算时辰，发呆也算。更夫替你数着，今天待满了就来领。',
    gifts: [
      { name: '待满一刻钟', daily: true, minutes: 15, items: { 大红药: 3, 大蓝药: 3 } },
      { name: '待满半个时辰', daily: true, minutes: 60, items: { 经验卷轴: 1 } },
      { name: '待满一个时辰', daily: true, minutes: 120, items: { 寻宝券: 1 } },
    ],
    choices: [['还要多久', '@去 在线领奖']],
  },
};
