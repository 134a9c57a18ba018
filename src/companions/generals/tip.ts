import type { ScrollView } from '../../engine/controls/scroll-view';
import type { Toggle, ToggleGroup } from '../../engine/controls/toggle';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { prefab } from '../../engine/tree/prefab';
import { caption, colours, fontSizes, group, heading, panel, scroll, tabs, text } from '../../ui/kit/index';
import { ground } from '../../ui/kit/pictures';

const SIZE = [440, 380] as const;
const WIDTH = 380;

/** How generals are won. */
const HELP = [
  '参加英雄寻宝，抽卡可以获得武将，也能得到培养武将的材料。\n\n新武将会直接出现在武将列表里。',
  '收集合成所需的材料，可以合成新的武将。\n\n品质越高的武将，需要的材料越多。',
];

const tipLayout = group(
  'Tip',
  [
    ...heading('如何获得英雄', SIZE),
    caption('详细介绍', 0, 116),
    tabs('ways', ['抽卡获得', '合成获得'], [-66, 78], 'showWay', { width: 128 }),
    panel('ground', [0, -42], [WIDTH, 188], []),
    scroll(
      'scroll',
      [0, -42],
      [WIDTH - 16, 176],
      [
        text(
          'help',
          0,
          0,
          { size: fontSizes.text, align: 'left', lineHeight: 24, overflow: 'wrap' },
          { size: [WIDTH - 40, 0], bind: 'help' },
        ),
      ],
    ),
    text('hint', 0, -158, { text: '点击空白处关闭', color: colours.dim }),
  ],
  { size: SIZE, image: ground.frame, blocks: true },
);

/** For players without generals. */
export class Tip extends Component {
  declare readonly ways: ToggleGroup;
  declare readonly scroll: ScrollView;
  declare readonly help: Label;

  updateView() {
    this.node.active = true;
    this.ways.selectedIndex = 0;
    this.showWay(null, 0);
  }

  showWay(_tab: Toggle | null, index: number) {
    this.help.text = HELP[index] ?? '';
    this.scroll.scrollToTop();
  }
}

export const tip = prefab('prefab/newHero/Tip', tipLayout, Tip);
