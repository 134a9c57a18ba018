import type { GlobalCfglist } from '../../defs/state/assistant-settings';
import { layout } from '../../engine/tree/layout';
import { caption, slider, text, textButton } from '../../ui/kit/index';
import { pictures } from '../../ui/kit/pictures';
import { type Switch, switchGrid } from './switches';

/** Kinds of items that a rule can use. */
export type ItemKind = 'hp' | 'mp' | 'both' | 'teleport';

/** One row of settings: an item is used when life or mana falls below a threshold. */
export interface ProtectionRule {
  readonly toggle: Switch;
  /** Where the slider stands, and the threshold that it sets. */
  readonly slider: keyof GlobalCfglist;
  readonly threshold: keyof GlobalCfglist;
  /** The setting for the name of the chosen item. With "drug" appended, it is the setting for its picture. */
  readonly item: 'tp_img' | 'tp1_img' | 'hpN_img' | 'mpN_img' | 'hpS_img' | 'mpS_img';
  readonly kind: ItemKind;
  readonly initial: number;
  readonly condition: string;
}

const LIFE_BELOW = '生命值低于';
const MANA_BELOW = '魔法值低于';

export const protectionRules: readonly ProtectionRule[] = [
  {
    toggle: ['lab_Autohp', '自动使用普通回血', 'autohp'],
    slider: 'hp_vs',
    threshold: 'hppercentagetext',
    item: 'hpN_img',
    kind: 'hp',
    initial: 75,
    condition: LIFE_BELOW,
  },
  {
    toggle: ['lab_Automp', '自动使用普通回蓝', 'automp'],
    slider: 'mp_vs',
    threshold: 'mppercentagetext',
    item: 'mpN_img',
    kind: 'mp',
    initial: 30,
    condition: MANA_BELOW,
  },
  {
    toggle: ['lab_Autohpmp', '自动使用瞬回红药', 'autohp_mp'],
    slider: 'Hp_mp_vs',
    threshold: 'hppercentagetext1',
    item: 'hpS_img',
    kind: 'both',
    initial: 30,
    condition: LIFE_BELOW,
  },
  {
    toggle: ['lab_Autohpmp2', '自动使用瞬回蓝药', 'autohp_mp2'],
    slider: 'Hp_mp_vs2',
    threshold: 'hppercentagetext2',
    item: 'mpS_img',
    kind: 'both',
    initial: 50,
    condition: MANA_BELOW,
  },
  {
    toggle: ['lab_Autotp', '自动使用道具', 'autotp'],
    slider: 'tp_vs',
    threshold: 'tppercentagetext',
    item: 'tp_img',
    kind: 'teleport',
    initial: 15,
    condition: LIFE_BELOW,
  },
  {
    toggle: ['lab_Autotp1', '自动使用道具', 'autotp1'],
    slider: 'tp_vs1',
    threshold: 'tppercentagetext1',
    item: 'tp1_img',
    kind: 'teleport',
    initial: 15,
    condition: MANA_BELOW,
  },
];

const ROW_HEIGHT = 60;

/** The row of a rule: its switch, the item that it uses, and its threshold. */
const ruleRow = (rule: ProtectionRule, index: number) => {
  // The component finds the sliders by name, so they need no fields.
  const { bind: _field, ...threshold } = slider(rule.slider, [220, 0], 150, 'onClickSliderAtionHandler');
  const [switchName] = rule.toggle;
  return {
    name: switchName.replace('lab_', 'row_'),
    at: [0, 140 - ROW_HEIGHT * index] as const,
    size: [730, ROW_HEIGHT - 4] as const,
    children: [
      ...switchGrid([rule.toggle], [-350, 0], 1),
      {
        name: rule.item,
        at: [-120, 0],
        size: [48, 48],
        image: pictures.slot,
        onClick: 'onClickSetDrugHandler',
        children: [{ name: 'drug', size: [38, 38], image: { fixedSize: true } }],
      },
      textButton(`reset_${rule.item}`, '重置', [-54, 0], 'reset', 64),
      text('words', 30, 0, { text: rule.condition, size: 16 }, { anchor: [0, 0.5] }),
      threshold,
    ],
  } as const;
};

export const protectionLayout = layout({
  name: 'Protection',
  size: [748, 390],
  children: [caption('保护设置', 0, 186), ...protectionRules.map(ruleRow)],
});
