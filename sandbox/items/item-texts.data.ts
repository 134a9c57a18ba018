/** What is said of things, by name. */
export const itemTexts: Readonly<Record<string, string>> = {
  木剑: '新手使用的木制长剑',
  赤炎刀: '刀身赤红，只有勇者才能驾驭',
  战斧: '沉重的战斧，威力惊人',
  小红药: '恢复少量体力',
  大红药: '恢复大量体力',
  小蓝药: '恢复少量魔力',
  大蓝药: '恢复大量魔力',
  金阳露: '立即恢复体力和魔力',
  回城卷: '使用后回到最近的城镇',
  随机传送卷: '使用后传送到本地图的随机位置',
  回城石: '可以反复使用，回到最近的城镇',
  随机传送石: '可以反复使用，传送到本地图的随机位置',
  修复神水: '修复身上所有的装备',
  护身符: '道士施法时消耗的符纸',
  灰色药粉: '施毒时使用，使目标持续失去体力',
  黄色药粉: '施毒时使用，使目标的防御减弱',
  虎睛石: '可以镶嵌在有孔的装备上',
  旧书信: '写给青溪镇镇长的信，信封已经发黄',
};

/** Things that belong together: name, how many of them it takes, the things and what they do. */
export const sets = [['青溪行装', 3, ['青铜头盔', '铜戒指', '铁手镯'], '集齐后攻击上限增加一点']] as const;

/** What the things of a master smith have beyond their kind, by the number of their records. */
export const customAttributes = ['灼伤几率: +'];
