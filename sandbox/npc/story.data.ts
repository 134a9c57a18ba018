import type { MonsterKind, NpcKind } from '../data/cast';

/** What a task may ask for besides fighting. */
export type TaskDeed = 'forge' | 'barter';

export type TaskGoal =
  /** The player only has to go to the NPC who ends the task. */
  | { readonly kind: 'meet' }
  | { readonly kind: 'hunt'; readonly prey: MonsterKind; readonly count: number }
  | { readonly kind: 'deed'; readonly deed: TaskDeed }
  /** The last of the monsters leaves the item. */
  | { readonly kind: 'find'; readonly item: string; readonly prey: MonsterKind; readonly count: number };

export interface Task {
  readonly title: string;
  readonly giver: NpcKind;
  readonly ender: NpcKind;
  readonly requestText: string;
  readonly thanksText: string;
  /** The line of the task panel while it is under way. */
  readonly panelText: string;
  readonly goal: TaskGoal;
  /** Items that the player gets to do the task with. */
  readonly lentItems?: Readonly<Record<string, number>>;
  readonly exp: number;
  readonly gold: number;
  readonly rewardItems: Readonly<Record<string, number>>;
}

/** One task after another leads a newcomer from the town's gate to the tenth level. */
export const storyTasks: readonly Task[] = [
  {
    title: '初到青溪',
    giver: 'guide',
    ender: 'captain',
    goal: { kind: 'meet' },
    requestText: '镇子不大，规矩不少。守卫队长就在广场西边，先去见见他，让他认得你。',
    thanksText: '新来的？眼神倒是亮。遇险就按“召唤”，你的英雄会来。想改带武将，找我说一声。',
    panelText: '去见广场西边的守卫队长',
    exp: 100,
    gold: 100,
    rewardItems: { 小红药: 5 },
  },
  {
    title: '小试身手',
    giver: 'captain',
    ender: 'captain',
    goal: { kind: 'hunt', prey: 'hen', count: 3 },
    requestText: '出南门就是草场。先拿野鸡练练手，打三只回来，让我看看你的架势。',
    thanksText: '手脚还算利索。拿着，买双好鞋。',
    panelText: '在南门外打野鸡',
    exp: 400,
    gold: 200,
    rewardItems: { 布鞋: 1 },
  },
  {
    title: '备足干粮',
    giver: 'captain',
    ender: 'captain',
    goal: { kind: 'hunt', prey: 'deer', count: 4 },
    requestText: '兄弟们守夜，肚子空着可不行。南边有鹿，猎四头，够我们吃几天。',
    thanksText: '今晚有鹿肉吃了！铁匠那边正缺人手，你去问问，就说是我叫你来的。',
    panelText: '在南门外猎鹿',
    exp: 900,
    gold: 300,
    rewardItems: { 皮腰带: 1, 小红药: 5 },
  },
  {
    title: '趁热打铁',
    giver: 'smith',
    ender: 'smith',
    goal: { kind: 'deed', deed: 'forge' },
    requestText: '队长叫你来的？好兵器是炼出来的。这块赤铜锭给你，把兵器和它一起放进炉边的格子，淬炼一次试试。',
    thanksText: '听这声音，脆！记住，兵器越炼越利，也越难炼。',
    panelText: '在铁匠处淬炼一次兵器',
    lentItems: { 赤铜锭: 1 },
    exp: 1600,
    gold: 600,
    rewardItems: { 赤铜锭: 1 },
  },
  {
    title: '野猪拱田',
    giver: 'elder',
    ender: 'elder',
    goal: { kind: 'hunt', prey: 'boar', count: 4 },
    requestText: '你来得正好！西南的田叫野猪拱得不成样子。替乡亲们赶走四头吧。',
    thanksText: '乡亲们托我谢你。行商刚到镇上，他的东西稀罕，你去看看。',
    panelText: '赶走西南田里的野猪',
    exp: 2500,
    gold: 600,
    rewardItems: { 铜戒指: 1, 小红药: 10 },
  },
  {
    title: '互通有无',
    giver: 'trader',
    ender: 'trader',
    goal: { kind: 'deed', deed: 'barter' },
    requestText: '镇长介绍的客人，我先送你三样山货。放进我的三个格子里，换一件宝贝回去，下回就懂规矩了。',
    thanksText: '买卖成了就是朋友。山里还有好货，多带些来。',
    panelText: '同行商换一次东西',
    lentItems: { 狼牙: 1, 兽筋: 1, 药引: 1 },
    exp: 3600,
    gold: 800,
    rewardItems: { 琥珀项链: 1 },
  },
  {
    title: '狼烟四起',
    giver: 'captain',
    ender: 'captain',
    goal: { kind: 'hunt', prey: 'wolf', count: 5 },
    requestText: '山狼下山了，昨晚叼走了两只羊。这回是硬仗，带足了药再去，除掉五头。',
    thanksText: '好样的！镇长有件要紧事，我看只有你办得成。',
    panelText: '除掉镇外的山狼',
    exp: 4900,
    gold: 1000,
    rewardItems: { 铁手镯: 1, 小红药: 10 },
  },
  {
    title: '枯骨洞的回声',
    giver: 'elder',
    ender: 'elder',
    goal: { kind: 'find', item: '令旗', prey: 'skeleton', count: 2 },
    requestText:
      '三十年前，镇上的一队人马进了枯骨洞，再没有回来。洞里的骷髅兵还守着他们的令旗。坐车去洞口，把令旗带回来吧。',
    thanksText: '是它……三十年了。他们总算回家了。孩子，青溪镇记得你的恩情。',
    panelText: '从枯骨洞的骷髅兵手里夺回令旗',
    lentItems: { 小红药: 10, 小蓝药: 10, 回城卷: 1 },
    exp: 6400,
    gold: 3000,
    rewardItems: { 青铜头盔: 1, 大红药: 3 },
  },
  {
    title: '青溪故人',
    giver: 'elder',
    ender: 'guide',
    goal: { kind: 'meet' },
    requestText: '引路的姑娘一直惦记着你。去告诉她，你已经不是外人了。',
    thanksText: '我第一眼就知道你行！往后去广场东边找猎魔榜：猎得越多赏越厚，通缉的妖魔也等着人去收拾。',
    panelText: '去见广场上的引路人',
    exp: 8100,
    gold: 2000,
    rewardItems: { 经验卷轴: 5 },
  },
];
