import { button, group } from '../../ui/kit/index';

/** Position beyond the right edge, where the skill pad or the buttons are hidden. */
const AWAY = -420;
/** Height above the lower edge. It is larger on the desktop, where the buttons of the bar are in the way. */
const HEIGHT = 130;
const DESKTOP_HEIGHT = 262;

const mark = <const N extends string>(name: N, right: number) =>
  ({
    name,
    edge: { right, bottom: HEIGHT },
    bind: name,
    desktop: { edge: { right, bottom: DESKTOP_HEIGHT } },
  }) as const;

export const drawerLayout = group('drawer', [
  // Places of the skill pad, shown and away, and of the buttons, away and shown.
  mark('mark1', 0),
  mark('mark2', AWAY),
  mark('mark3', AWAY),
  mark('mark4', 0),
  group('markMainSKill', [], { bind: 'markMainSKill' }),
  group(
    'markBtnList',
    [
      group(
        'btn_btnList',
        [
          button('btn_social', 'GameScene/btn_shejiao'),
          button('btn_jiaoyi', 'GameScene/btn_jiaoyi'),
          button('btn_hanghui', 'GameScene/btn_hanghui'),
          button('btn_set', 'GameScene/btn_set'),
          button('btn_baitan', 'GameScene/btn_baitan'),
          button('btn_mail', 'GameScene/btn_mail', 0, 0, { alternate: { hidden: true } }),
        ],
        {
          anchor: [1, 0.5],
          at: [-12, 0],
          size: [230, 0],
          arrange: { type: 'grid', gap: 14, resize: true },
          bind: 'btn_btnList',
        },
      ),
    ],
    { bind: 'markBtnList', desktop: { hidden: true } },
  ),
  button('btn_function', 'GameScene/btn_menu', 0, 0, {
    size: [54, 60],
    edge: { right: 7, top: 204 },
    onClick: 'onTouchFunctionHandler',
    desktop: { hidden: true },
  }),
]);
