import { colours, fontSizes, group, imageButton, picture, text } from '../../ui/kit/index';
import { attackMode } from '../hud/attack-mode';
import { callButton } from '../hud/call-button';
import { touchDrugBar } from '../hud/drug-bar';

const pointsStyle = { size: fontSizes.large, color: colours.white, bold: true } as const;

/** Width and height of the two balls that show health and mana. */
export const BALL_SIZE = 91;
/** Width of the experience bar when it is full. */
export const EXP_BAR_WIDTH = 108;

/** A part of the bar at the lower edge of the screen. Taps on it don't reach the map below. */
const barBackground = <const Name extends string>(name: Name, x: number, width: number) =>
  ({
    name,
    at: [x, 26],
    size: [width, 52],
    image: { image: 'GameScene/img_bottombg.png', mode: 'sliced', fixedSize: true },
    blocks: true,
  }) as const;

/** A ball that is filled from below. The height of its inner mask decides how much of the picture `full` is visible. */
const filledBall = <const Name extends string>(name: Name, image: string, x: number) =>
  ({
    name: 'ball',
    at: [x, 50],
    size: [BALL_SIZE, BALL_SIZE],
    mask: { shape: 'ellipse' },
    image: 'GameScene/000000.png',
    children: [
      {
        name,
        at: [0, -BALL_SIZE / 2],
        anchor: [0.5, 0],
        size: [BALL_SIZE, BALL_SIZE],
        mask: {},
        bind: name,
        children: [picture('full', `GameScene/${image}`, 0, BALL_SIZE / 2, { size: [BALL_SIZE, BALL_SIZE] })],
      },
    ],
  }) as const;

const smallSize = { size: [50, 50] } as const;

/** Balls in the middle, chat on the left, buttons on the right. Positions count from the middle of the lower edge. */
export const mainBottomModeLayout = group(
  'MainBottomMode',
  [
    group(
      'bar',
      [
        barBackground('groundLeft', -290, 260),
        barBackground('groundRight', 138, 276),
        picture('chatBG', 'ChatWin/gamemain_chat_bg', -294, 53.5, { size: [248, 99], bind: 'chatBG' }),
        filledBall('img_hp', 'gamemain_hp_red', -126),
        filledBall('img_mp', 'gamemain_mp_blue', -34),
        picture('frame', 'GameScene/gamemain_hum_blood_bg', -80, 50, { blocks: true }),
        picture('img_charlevel', 'GameScene/img_charlevel', -80, 104, {
          children: [text('lbl_level', 0, 0, pointsStyle, { bind: 'lbl_level' })],
        }),
        { name: 'attackMode', prefab: attackMode, at: [-272, 114] },
        picture('exp', 'kit/track', -362, 114, {
          size: [EXP_BAR_WIDTH + 4, 16],
          children: [
            {
              name: 'img_exp',
              at: [-EXP_BAR_WIDTH / 2, 0],
              anchor: [0, 0.5],
              size: [0, 10],
              image: { image: 'GameScene/pro_base.png', fixedSize: true },
              bind: 'img_exp',
            },
            text('lbl_exp', 0, 0, { color: colours.white }, { bind: 'lbl_exp' }),
          ],
        }),
        text('bottomTime', -212, 114, { size: fontSizes.normal }, { bind: 'bottomTime' }),
        { name: 'Drug_bg', prefab: touchDrugBar, at: [-80, 160] },
        imageButton('btn_target_box', 'targetBox/mb1', 36, 28, smallSize),
        imageButton('btn_social', 'GameScene/btn_shejiao', 89, 28, smallSize),
        imageButton('btn_mail', 'GameScene/btn_mail', 142, 28, smallSize),
        imageButton('RankButton', 'GameScene/main_rank', 195, 28, smallSize),
        imageButton('bnt_shop', 'GameScene/btn_shop', 248, 28, smallSize),
        imageButton('btn_other5', 'targetBox/zhl1', 250, 86, { ...smallSize, onClick: 'onSummonOrder' }),
        { name: 'herocall_btn', prefab: callButton, at: [194, 86] },
      ],
      { edge: { bottom: 0 } },
    ),
  ],
  { edge: { left: 0, right: 0, top: 0, bottom: 0 } },
);
