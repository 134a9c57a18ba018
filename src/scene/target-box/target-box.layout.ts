import { closeButton, emptyText, fontSizes, group, heading, outline } from '../../ui/kit/index';
import { itemTargetBox } from './item-target-box';

const WIDTH = 250;
const HEIGHT = 372;
/** Its lower left corner, from the middle of the screen: beside the player, free of the skill pad and the potions. */
const LEFT = 48;
const BOTTOM = -110;
const CLOSE = 16;

const tab = <const N extends string>(name: N, word: string, image: string, x: number, isChecked: boolean) =>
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
        label: { text: word, size: fontSizes.text, outline },
        alternate: { hidden: false },
      },
    ],
    alternate: {
      image: 'targetBox/alt_btn_player_01.png',
      toggle: { isChecked, hover: 'targetBox/alt_btn_player_02.png' },
    },
  }) as const;

/** In the alternate set, the words of the tabs are labels. In the normal set, they are part of the pictures. */
export const targetBoxLayout = <const N extends string>(name: N) =>
  ({
    name,
    // The window's own place is the middle of the screen.
    anchor: [-LEFT / WIDTH, -BOTTOM / HEIGHT],
    size: [WIDTH, HEIGHT],
    image: 'targetBox/bg_target.png',
    alternate: { image: 'targetBox/alt_bg_targetbox.png' },
    blocks: true,
    children: [
      group(
        'content',
        [
          ...heading('附近', [WIDTH, HEIGHT]),
          {
            name: 'tabs',
            at: [0, HEIGHT / 2 - 66],
            toggleGroup: {},
            bind: 'tabs',
            onChange: 'showKind',
            children: [tab('btn_player', '玩家', 'wj', -47, true), tab('btn_monster', '怪物', 'gw', 47, false)],
          },
          {
            name: 'target_list',
            at: [0, -38],
            size: [WIDTH - 24, HEIGHT - 112],
            list: { gap: 4 },
            bind: 'target_list',
            onRender: 'renderItemHandle',
            onSelect: 'onClickItemHandle',
            children: [{ name: 'ItemTargetBox', prefab: itemTargetBox }],
          },
          emptyText('empty', '', 0, -38),
          closeButton('btn_close', [WIDTH / 2 - CLOSE, HEIGHT / 2 - CLOSE], 'onCloseView'),
        ],
        { at: [LEFT + WIDTH / 2, BOTTOM + HEIGHT / 2] },
      ),
    ],
  }) as const;
