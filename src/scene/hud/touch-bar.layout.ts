import { colours, fontSizes, group, imageButton, picture, text } from '../../ui/kit/index';
import { attackMode } from './attack-mode';
import { callButton } from './call-button';
import { touchDrugBar } from './drug-bar';
import { vitalsBall } from './vitals';

const pointsStyle = { size: fontSizes.large, color: colours.white, bold: true } as const;

/** A part of the bar at the lower edge of the screen. Taps on it don't reach the map below. */
const barBackground = <const Name extends string>(name: Name, x: number) =>
  ({
    name,
    at: [x, -274],
    size: [348, 52],
    image: { image: 'GameScene/img_bottombg.png', mode: 'sliced' },
    blocks: true,
  }) as const;

/** Life and mana, chat, drugs and attack mode, between the thumbs. Positions count from 300 above the lower edge. */
export const touchBarLayout = group('chat_node', [
  barBackground('Sprite-001', -246),
  barBackground('Sprite', 102),
  picture('gamemain_hum_blood_bg', 'GameScene/gamemain_hum_blood_bg', -330, -250, { blocks: true }),
  vitalsBall('gamemain_hp_red', 'img_hp', [-376, -250]),
  vitalsBall('gamemain_mp_blue', 'img_mp', [-284, -250]),
  text('lbl_hp', -376, -250, pointsStyle, { bind: 'lbl_hp' }),
  text('lbl_mp', -284, -250, pointsStyle, { bind: 'lbl_mp' }),
  picture('img_charlevel', 'GameScene/img_charlevel', -330, -196, {
    children: [text('lbl_level', 0, 0, pointsStyle, { bind: 'lbl_level' })],
  }),
  picture('Sprite-002', 'ChatWin/gamemain_chat_bg', 13, -288, {
    size: [378, 18],
    children: [
      group('chatContentNode', [], { at: [0, 50], size: [370, 78], bind: 'chatContentNode' }),
      {
        name: 'img_exp',
        at: [-185, 0],
        anchor: [0, 0.5],
        size: [0, 10],
        image: { image: 'GameScene/pro_base.png', fixedSize: true },
        bind: 'img_exp',
      },
      text('lbl_exp', 0, 0, { color: colours.white }, { bind: 'lbl_exp' }),
    ],
  }),
  { name: 'Drug_bg', prefab: touchDrugBar, at: [0, -165], bind: 'drugBar' },
  { name: 'attackMode', prefab: attackMode, at: [-209, -266], bind: 'attackMode' },
  imageButton('btn_target_box', 'targetBox/mb1', -209, -214, { size: [52, 52] }),
  imageButton('img_heroattack', 'GameScene/img_heroattack', 238, -140, { hidden: true }),
  imageButton('heroatt_btn', 'GameScene/btn_heroheji', 238, -264, {
    hidden: true,
    onClick: 'onClickHeroattBtn',
    bind: 'heroatt_btn',
  }),
  { name: 'herocall_btn', prefab: callButton, at: [238, -200], hidden: true, bind: 'herocall_btn' },
]);
