import { group, imageButton } from '../../ui/kit/index';

/** Distance from the right edge of what is hidden beyond it: the skill pad or the buttons. */
const HIDDEN_RIGHT = -420;
/** Height above the lower edge. It is larger on the desktop, where the buttons of the bar are in the way. */
const MARK_BOTTOM = 130;
const DESKTOP_MARK_BOTTOM = 262;

/** An empty node that marks a position, which depends on the size of the screen. */
const positionMark = <const Name extends string>(name: Name, right: number) =>
  ({
    name,
    edge: { right, bottom: MARK_BOTTOM },
    bind: name,
    desktop: { edge: { right, bottom: DESKTOP_MARK_BOTTOM } },
  }) as const;

export const drawerLayout = group('drawer', [
  // Positions of the skill pad, shown and hidden, and of the buttons, hidden and shown.
  positionMark('mark1', 0),
  positionMark('mark2', HIDDEN_RIGHT),
  positionMark('mark3', HIDDEN_RIGHT),
  positionMark('mark4', 0),
  group('markMainSKill', [], { bind: 'markMainSKill' }),
  group(
    'markBtnList',
    [
      group(
        'btn_btnList',
        [
          imageButton('btn_social', 'GameScene/btn_shejiao'),
          imageButton('btn_jiaoyi', 'GameScene/btn_jiaoyi'),
          imageButton('btn_hanghui', 'GameScene/btn_hanghui'),
          imageButton('btn_set', 'GameScene/btn_set'),
          imageButton('btn_baitan', 'GameScene/btn_baitan'),
          imageButton('btn_mail', 'GameScene/btn_mail', 0, 0, { alternate: { hidden: true } }),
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
  imageButton('btn_function', 'GameScene/btn_menu', 0, 0, {
    size: [54, 60],
    edge: { right: 7, top: 204 },
    onClick: 'onTouchFunctionHandler',
    desktop: { hidden: true },
  }),
]);
