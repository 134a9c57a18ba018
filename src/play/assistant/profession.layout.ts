import { layout, type NodeSpec } from '../../engine/tree/layout';
import { caption, colours, dropDown, fontSizes, scrollView, slider, text, textOutline } from '../../ui/kit/index';
import { pictures } from '../../ui/kit/pictures';
import { type Switch, switchGrid } from './switches';

/** Height of the rows in which a skill or a poison is chosen, and of those with switches only. */
const TALL_ROW_HEIGHT = 54;
const ROW_HEIGHT = 36;
const LEFT_EDGE = -350;
const ROW_WIDTH = 730;

const commonSwitches: readonly Switch[] = [
  ['lab_Exercise', '自动练功', 'exercise'],
  ['lab_DsCure', '自动治疗', 'ds_cure'],
  ['lab_SingleDs', '单体技能', 'single_ds'],
  ['lab_GroupDs', '群体技能', 'group_ds'],
];
const huntingSwitches: readonly Switch[] = [
  ['lab_PickItemsFirst', '优先拾取物品', 'pickItemsFirst'],
  ['lab_AutoDodge', '挂机自动躲避', 'auto_dodge'],
];
const warriorSwitches: readonly Switch[] = [
  ['lab_ZautoSkill1', '刀刀刺杀', 'z_autoskill_1'],
  ['lab_ZautoSkill2', '自动烈火', 'z_autoskill_2'],
  ['lab_Zsgwcs', '隔位刺杀', 'zs_gwcs'],
  ['lab_ZautoSkill3', '智能半月', 'z_autoskill_3'],
  ['lab_Zszrjf', '自动逐日剑法', 'zs_zrjf'],
  ['lab_ZautoSkill4', '自动开天斩', 'z_autoskill_4'],
  ['lab_Zslyjf', '自动龙影剑法', 'zs_lyjf'],
];
const wizardSwitches: readonly Switch[] = [
  ['lab_FautoSkill1', '持续开盾', 'f_autoskill_1'],
  ['lab_FkeepSkill1', '持续施法', 'f_keepskill_1'],
  ['lab_IceRoar', '手动冰咆哮', 'manualIceRoar'],
  ['lab_BombFire', '手动爆裂火焰', 'manualBombFire'],
  ['lab_IncendiaryShower', '手动流星火雨', 'manualIncendiaryShower'],
  ['lab_FastLight', '手动疾光电影', 'manualFastLight'],
];
const taoistSwitchesWithChoice: readonly Switch[] = [
  ['lab_DautoSkill3', '自动毒符', 'd_autoskill_3'],
  ['lab_DsSummon', '自动召唤宠物', 'ds_summon'],
];
const taoistSwitches: readonly Switch[] = [
  ['lab_PoisonDs', '自动施毒术', 'poison_ds'],
  ['lab_DautoSkill2', '持续隐身', 'd_autoskill_2'],
  ['lab_DautoSkill5', '自动幽灵盾', 'd_autoskill_5'],
  ['lab_DautoSkill6', '自动圣神战甲术', 'd_autoskill_6'],
  ['lab_Hurricane', '手动飓风破', 'manualHurricaneSkill'],
  ['lab_DautoSkill4', '治愈术只对自己释放', 'd_autoskill_4'],
];

export const professionSwitches: readonly Switch[] = [
  ...commonSwitches,
  ...huntingSwitches,
  ...warriorSwitches,
  ...wizardSwitches,
  ...taoistSwitchesWithChoice,
  ...taoistSwitches,
];

/** The title of a group of rules, over a line. */
const heading = <const T extends string>(title: T) =>
  ({
    name: title,
    size: [ROW_WIDTH, 30],
    children: [
      { name: 'line', at: [0, -14], size: [ROW_WIDTH, 4], image: pictures.line },
      {
        name: 'word',
        at: [LEFT_EDGE, 2],
        anchor: [0, 0.5],
        label: { text: title, size: fontSizes.large, bold: true, color: colours.highlight, outline: textOutline },
      },
    ],
  }) as const;

/** A row of the list. */
const listRow = <const N extends string, const C extends readonly NodeSpec[]>(
  name: N,
  height: number,
  children: C,
) => ({
  name,
  size: [ROW_WIDTH, height] as const,
  children,
});

/** Plain switches in four columns. */
const switchRows = <const N extends string>(name: N, rows: readonly Switch[]) => {
  const height = ROW_HEIGHT * Math.ceil(rows.length / 4);
  return listRow(name, height, switchGrid(rows, [LEFT_EDGE, (height - ROW_HEIGHT) / 2], 4));
};

/** Shows the skill that a rule uses; a click offers others. */
const skillFrame = <const N extends string>(name: N, x: number) =>
  ({
    name,
    at: [x, 0],
    size: [46, 46],
    image: pictures.slot,
    onClick: 'onClickItemFrame',
    children: [
      { name: 'None', label: { text: '无', size: fontSizes.small, color: colours.disabled, outline: textOutline } },
      { name: 'Icon', size: [36, 36], image: { fixedSize: true }, hidden: true },
    ],
  }) as const;

const switchAt = (rows: readonly Switch[], index: number) =>
  switchGrid(rows.slice(index, index + 1), [LEFT_EDGE, 0], 1);

export const professionLayout = layout({
  name: 'Profession',
  size: [748, 390],
  children: [
    scrollView(
      'view',
      // There is room below for the arrow that shows that there is more.
      [0, 13],
      [748, 364],
      [
        heading('综合'),
        listRow('exercise', TALL_ROW_HEIGHT, [
          ...switchAt(commonSwitches, 0),
          caption('使用技能', -130, 0),
          skillFrame('exercise_list', -60),
        ]),
        listRow('cure', TALL_ROW_HEIGHT, [
          ...switchAt(commonSwitches, 1),
          caption('使用技能', -130, 0),
          skillFrame('ds_cure_list', -60),
          caption('HP低于', 10, 0),
          text('edit_DsCureLimit', 60, 0, { size: 16 }, { bind: 'edit_DsCureLimit' }),
          caption('%时，使用技能', 130, 0),
          slider('sli_DsLimit', [270, 0], 130, 'onClickDragSliDsLimitHandler', { slider: { value: '' } }),
        ]),
        listRow('single', TALL_ROW_HEIGHT, [
          ...switchAt(commonSwitches, 2),
          caption('使用技能', -130, 0),
          skillFrame('single_ds_list', -60),
        ]),
        listRow('group', TALL_ROW_HEIGHT, [
          ...switchAt(commonSwitches, 3),
          caption('使用技能', -130, 0),
          skillFrame('group_ds_list', -60),
          caption('有', -14, 0),
          text('lab_group_skill_num', 8, 0, { size: 16 }, { bind: 'lab_group_skill_num' }),
          caption('个或以上怪物时使用群体技能', 124, 0),
          slider('sli_group_skill_num', [296, 0], 110, 'onClickSliGroupSkillNumHandle', { slider: { value: '' } }),
        ]),
        switchRows('manners', huntingSwitches),
        heading('战士'),
        switchRows('warrior', warriorSwitches),
        heading('法师'),
        switchRows('wizard', wizardSwitches),
        heading('道士'),
        listRow('poison', TALL_ROW_HEIGHT, [
          ...switchAt(taoistSwitchesWithChoice, 0),
          dropDown('btn_DautoSkill1', '互换', [-110, 0], 110, 'onClickDautoSkill1Handler'),
        ]),
        listRow('summon', TALL_ROW_HEIGHT, [
          ...switchAt(taoistSwitchesWithChoice, 1),
          caption('使用技能', -130, 0),
          skillFrame('ds_summon_list', -60),
        ]),
        switchRows('taoist', taoistSwitches),
      ],
    ),
  ],
});
