import { closeButton, emptyText, fontSizes, group, textOutline, titleBar } from '../../ui/kit/index';
import { itemTargetBox } from './item-target-box';

const WINDOW_WIDTH = 250;
const WINDOW_HEIGHT = 372;
/** Its lower left corner, from the middle of the screen: beside the player, free of the skill pad and the potions. */
const WINDOW_LEFT = 48;
const WINDOW_BOTTOM = -110;
const CLOSE_BUTTON_INSET = 16;

/** The tab for players or for monsters, in the window that lists those nearby. */
const tab = <const Name extends string>(name: Name, word: string, image: string, x: number, isChecked: boolean) =>
  ({
    name,
    at: [x, 0],
    size: [90, 34],
    image: `targetBox/${image}1.png`,
    toggle: { isChecked, hover: `targetBox/${image}2.png` },
    children: [
      {
        name: 'Checkmark',
        size: [90, 34],
        image: `targetBox/${image}2.png`,
        alternate: { image: 'targetBox/alt_btn_player_02.png' },
      },
      {
        name: 'word',
        hidden: true,
        label: { text: word, size: fontSizes.normal, outline: textOutline },
        alternate: { hidden: false },
      },
    ],
    alternate: {
      image: 'targetBox/alt_btn_player_01.png',
      toggle: { isChecked, hover: 'targetBox/alt_btn_player_02.png' },
    },
  }) as const;

/** In the alternate set, the words of the tabs are labels. In the normal set, they are part of the pictures. */
export const targetBoxLayout = <const Name extends string>(name: Name) =>
  ({
    name,
    // The window's own place is the middle of the screen.
    anchor: [-WINDOW_LEFT / WINDOW_WIDTH, -WINDOW_BOTTOM / WINDOW_HEIGHT],
    size: [WINDOW_WIDTH, WINDOW_HEIGHT],
    image: 'targetBox/bg_target.png',
    alternate: { image: 'targetBox/alt_bg_targetbox.png' },
    blocks: true,
    children: [
      group(
        'content',
        [
          ...titleBar('附近', [WINDOW_WIDTH, WINDOW_HEIGHT]),
          {
            name: 'tabs',
            at: [0, WINDOW_HEIGHT / 2 - 66],
            toggleGroup: {},
            bind: 'tabs',
            onChange: 'showKind',
            children: [tab('btn_player', '玩家', 'wj', -47, true), tab('btn_monster', '怪物', 'gw', 47, false)],
          },
          {
            name: 'target_list',
            at: [0, -38],
            size: [WINDOW_WIDTH - 24, WINDOW_HEIGHT - 112],
            list: { gap: 4 },
            bind: 'target_list',
            onRender: 'renderItemHandle',
            onSelect: 'onClickItemHandle',
            children: [{ name: 'ItemTargetBox', prefab: itemTargetBox }],
          },
          emptyText('empty', '', 0, -38),
          closeButton(
            'btn_close',
            [WINDOW_WIDTH / 2 - CLOSE_BUTTON_INSET, WINDOW_HEIGHT / 2 - CLOSE_BUTTON_INSET],
            'onCloseView',
          ),
        ],
        { at: [WINDOW_LEFT + WINDOW_WIDTH / 2, WINDOW_BOTTOM + WINDOW_HEIGHT / 2] },
      ),
    ],
  }) as const;
