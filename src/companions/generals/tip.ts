import type { ScrollView } from '../../engine/controls/scroll-view';
import type { Toggle, ToggleGroup } from '../../engine/controls/toggle';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { prefab } from '../../engine/tree/prefab';
import { caption, colours, fontSizes, group, panel, scrollView, tabs, text, titleBar } from '../../ui/kit/index';
import { backgrounds } from '../../ui/kit/pictures';

const PANEL_SIZE = [440, 380] as const;
const TEXT_WIDTH = 380;

/** How generals are won. */
const HELP_TEXTS = [
  '参加英雄寻宝，抽卡可以获得武将，也能得到培养武将的材料。\n\n新武将会直接出现在武将列表里。',
  '收集合成所需的材料，可以合成新的武将。\n\n品质越高的武将，需要的材料越多。',
];

const tipLayout = group(
  'Tip',
  [
    ...titleBar('如何获得英雄', PANEL_SIZE),
    caption('详细介绍', 0, 116),
    tabs('ways', ['抽卡获得', '合成获得'], [-66, 78], 'showWay', { width: 128 }),
    panel('ground', [0, -42], [TEXT_WIDTH, 188], []),
    scrollView(
      'scroll',
      [0, -42],
      [TEXT_WIDTH - 16, 176],
      [
        text(
          'help',
          0,
          0,
          { size: fontSizes.normal, align: 'left', lineHeight: 24, overflow: 'wrap' },
          { size: [TEXT_WIDTH - 40, 0], bind: 'help' },
        ),
      ],
    ),
    text('hint', 0, -158, { text: '点击空白处关闭', color: colours.muted }),
  ],
  { size: PANEL_SIZE, image: backgrounds.frame, blocks: true },
);

/** Tells players without generals how to get some. */
export class Tip extends Component {
  declare readonly ways: ToggleGroup;
  declare readonly scroll: ScrollView;
  declare readonly help: Label;

  /** Opens the popup with the first way to win a general. */
  updateView() {
    this.node.active = true;
    this.ways.selectedIndex = 0;
    this.showWay(null, 0);
  }

  /** Explains one of the ways to win generals. */
  showWay(_tab: Toggle | null, index: number) {
    this.help.text = HELP_TEXTS[index] ?? '';
    this.scroll.scrollToTop();
  }
}

export const tip = prefab('prefab/newHero/Tip', tipLayout, Tip);
