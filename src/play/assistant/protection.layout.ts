import type { GlobalCfglist } from '../../defs/state/assistant-settings';
import { layout } from '../../engine/tree/layout';
import { caption, slider, text, wordButton } from '../../ui/kit/index';
import { pictures } from '../../ui/kit/pictures';
import { type Switch, switches } from './switches';

/** Kinds of items that a rule can use. */
export type Kind = 'hp' | 'mp' | 'both' | 'teleport';

export interface Rule {
  readonly toggle: Switch;
  /** Where the slider stands, and the threshold that it sets. */
  readonly slider: keyof GlobalCfglist;
  readonly threshold: keyof GlobalCfglist;
  /** The setting for the name of the chosen item. With "drug" appended, it is the setting for its picture. */
  readonly item: 'tp_img' | 'tp1_img' | 'hpN_img' | 'mpN_img' | 'hpS_img' | 'mpS_img';
  readonly kind: Kind;
  readonly initial: number;
  readonly words: string;
}

const LIFE = '生命值低于';
const MANA = '魔法值低于';

export const rules: readonly Rule[] = [
  {
    toggle: ['lab_Autohp', '自动使用普通回血', 'autohp'],
    slider: 'hp_vs',
    threshold: 'hppercentagetext',
    item: 'hpN_img',
    kind: 'hp',
    initial: 75,
    words: LIFE,
  },
  {
    toggle: ['lab_Automp', '自动使用普通回蓝', 'automp'],
    slider: 'mp_vs',
    threshold: 'mppercentagetext',
    item: 'mpN_img',
    kind: 'mp',
    initial: 30,
    words: MANA,
  },
  {
    toggle: ['lab_Autohpmp', '自动使用瞬回红药', 'autohp_mp'],
    slider: 'Hp_mp_vs',
    threshold: 'hppercentagetext1',
    item: 'hpS_img',
    kind: 'both',
    initial: 30,
    words: LIFE,
  },
  {
    toggle: ['lab_Autohpmp2', '自动使用瞬回蓝药', 'autohp_mp2'],
    slider: 'Hp_mp_vs2',
    threshold: 'hppercentagetext2',
    item: 'mpS_img',
    kind: 'both',
    initial: 50,
    words: MANA,
  },
  {
    toggle: ['lab_Autotp', '自动使用道具', 'autotp'],
    slider: 'tp_vs',
    threshold: 'tppercentagetext',
    item: 'tp_img',
    kind: 'teleport',
    initial: 15,
    words: LIFE,
  },
  {
    toggle: ['lab_Autotp1', '自动使用道具', 'autotp1'],
    slider: 'tp_vs1',
    threshold: 'tppercentagetext1',
    item: 'tp1_img',
    kind: 'teleport',
    initial: 15,
    words: MANA,
  },
];

const HEIGHT = 60;

/** The row of a rule: its switch, the item that it uses, and its threshold. */
const line = (rule: Rule, index: number) => {
  const { bind: _field, ...threshold } = slider(rule.slider, [220, 0], 150, 'onClickSliderAtionHandler');
  return {
    name: rule.toggle[0].replace('lab_', 'row_'),
    at: [0, 140 - HEIGHT * index] as const,
    size: [730, HEIGHT - 4] as const,
    children: [
      ...switches([rule.toggle], [-350, 0], 1),
      {
        name: rule.item,
        at: [-120, 0],
        size: [48, 48],
        image: pictures.slot,
        onClick: 'onClickSetDrugHandler',
        children: [{ name: 'drug', size: [38, 38], image: { fixed: true } }],
      },
      wordButton(`reset_${rule.item}`, '重置', [-54, 0], 'reset', 64),
      text('words', 30, 0, { text: rule.words, size: 16 }, { anchor: [0, 0.5] }),
      threshold,
    ],
  } as const;
};

export const protectionLayout = layout({
  name: 'Protection',
  size: [748, 390],
  children: [caption('保护设置', 0, 186), ...rules.map(line)],
});
