import { layout, type NodeSpec } from '../../engine/tree/layout';
import { caption, colours, dropDown, fontSizes, outline, scroll, slider, text } from '../../ui/kit/index';
import { pictures } from '../../ui/kit/pictures';
import { type Switch, switches } from './switches';

/** Height of the rows in which a skill or a poison is chosen. `ROW` is the height of rows of plain switches. */
const LINE = 54;
const ROW = 36;
const LEFT = -350;
const WIDTH = 730;

const common: readonly Switch[] = [
  ['lab_Exercise', '自动练功', 'exercise'],
  ['lab_DsCure', '自动治疗', 'ds_cure'],
  ['lab_SingleDs', '单体技能', 'single_ds'],
  ['lab_GroupDs', '群体技能', 'group_ds'],
];
const manners: readonly Switch[] = [
  ['lab_PickItemsFirst', '优先拾取物品', 'pickItemsFirst'],
  ['lab_AutoDodge', '挂机自动躲避', 'auto_dodge'],
];
const warrior: readonly Switch[] = [
  ['lab_ZautoSkill1', '刀刀刺杀', 'z_autoskill_1'],
  ['lab_ZautoSkill2', '自动烈火', 'z_autoskill_2'],
  ['lab_Zsgwcs', '隔位刺杀', 'zs_gwcs'],
  ['lab_ZautoSkill3', '智能半月', 'z_autoskill_3'],
  ['lab_Zszrjf', '自动逐日剑法', 'zs_zrjf'],
  ['lab_ZautoSkill4', '自动开天斩', 'z_autoskill_4'],
  ['lab_Zslyjf', '自动龙影剑法', 'zs_lyjf'],
];
const wizard: readonly Switch[] = [
  ['lab_FautoSkill1', '持续开盾', 'f_autoskill_1'],
  ['lab_FkeepSkill1', '持续施法', 'f_keepskill_1'],
  ['lab_IceRoar', '手动冰咆哮', 'manualIceRoar'],
  ['lab_BombFire', '手动爆裂火焰', 'manualBombFire'],
  ['lab_IncendiaryShower', '手动流星火雨', 'manualIncendiaryShower'],
  ['lab_FastLight', '手动疾光电影', 'manualFastLight'],
];
const taoistFrames: readonly Switch[] = [
  ['lab_DautoSkill3', '自动毒符', 'd_autoskill_3'],
  ['lab_DsSummon', '自动召唤宠物', 'ds_summon'],
];
const taoist: readonly Switch[] = [
  ['lab_PoisonDs', '自动施毒术', 'poison_ds'],
  ['lab_DautoSkill2', '持续隐身', 'd_autoskill_2'],
  ['lab_DautoSkill5', '自动幽灵盾', 'd_autoskill_5'],
  ['lab_DautoSkill6', '自动圣神战甲术', 'd_autoskill_6'],
  ['lab_Hurricane', '手动飓风破', 'manualHurricaneSkill'],
  ['lab_DautoSkill4', '治愈术只对自己释放', 'd_autoskill_4'],
];

export const professionSwitches: readonly Switch[] = [
  ...common,
  ...manners,
  ...warrior,
  ...wizard,
  ...taoistFrames,
  ...taoist,
];

const heading = <const T extends string>(words: T) =>
  ({
    name: words,
    size: [WIDTH, 30],
    children: [
      { name: 'line', at: [0, -14], size: [WIDTH, 4], image: pictures.line },
      {
        name: 'word',
        at: [LEFT, 2],
        anchor: [0, 0.5],
        label: { text: words, size: fontSizes.word, bold: true, color: colours.bright, outline },
      },
    ],
  }) as const;

/** A row of the list. */
const line = <const N extends string, const C extends readonly NodeSpec[]>(name: N, height: number, children: C) => ({
  name,
  size: [WIDTH, height] as const,
  children,
});

/** Plain switches in four columns. */
const block = <const N extends string>(name: N, rows: readonly Switch[]) => {
  const height = ROW * Math.ceil(rows.length / 4);
  return line(name, height, switches(rows, [LEFT, (height - ROW) / 2], 4));
};

/** Shows the skill that a rule uses; a click offers others. */
const frame = <const N extends string>(name: N, x: number) =>
  ({
    name,
    at: [x, 0],
    size: [46, 46],
    image: pictures.slot,
    onClick: 'onClickItemFrame',
    children: [
      { name: 'None', label: { text: '无', size: fontSizes.small, color: colours.off, outline } },
      { name: 'Icon', size: [36, 36], image: { fixed: true }, hidden: true },
    ],
  }) as const;

const switchAt = (rows: readonly Switch[], index: number) => switches(rows.slice(index, index + 1), [LEFT, 0], 1);

export const professionLayout = layout({
  name: 'Profession',
  size: [748, 390],
  children: [
    scroll(
      'view',
      // There is room below for the arrow that shows that there is more.
      [0, 13],
      [748, 364],
      [
        heading('综合'),
        line('exercise', LINE, [...switchAt(common, 0), caption('使用技能', -130, 0), frame('exercise_list', -60)]),
        line('cure', LINE, [
          ...switchAt(common, 1),
          caption('使用技能', -130, 0),
          frame('ds_cure_list', -60),
          caption('HP低于', 10, 0),
          text('edit_DsCureLimit', 60, 0, { size: 16 }, { bind: 'edit_DsCureLimit' }),
          caption('%时，使用技能', 130, 0),
          slider('sli_DsLimit', [270, 0], 130, 'onClickDragSliDsLimitHandler', { slider: { value: '' } }),
        ]),
        line('single', LINE, [...switchAt(common, 2), caption('使用技能', -130, 0), frame('single_ds_list', -60)]),
        line('group', LINE, [
          ...switchAt(common, 3),
          caption('使用技能', -130, 0),
          frame('group_ds_list', -60),
          caption('有', -14, 0),
          text('lab_group_skill_num', 8, 0, { size: 16 }, { bind: 'lab_group_skill_num' }),
          caption('个或以上怪物时使用群体技能', 124, 0),
          slider('sli_group_skill_num', [296, 0], 110, 'onClickSliGroupSkillNumHandle', { slider: { value: '' } }),
        ]),
        block('manners', manners),
        heading('战士'),
        block('warrior', warrior),
        heading('法师'),
        block('wizard', wizard),
        heading('道士'),
        line('poison', LINE, [
          ...switchAt(taoistFrames, 0),
          dropDown('btn_DautoSkill1', '互换', [-110, 0], 110, 'onClickDautoSkill1Handler'),
        ]),
        line('summon', LINE, [
          ...switchAt(taoistFrames, 1),
          caption('使用技能', -130, 0),
          frame('ds_summon_list', -60),
        ]),
        block('taoist', taoist),
      ],
    ),
  ],
});
