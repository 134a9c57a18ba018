import type { NodeSpec } from '../../engine/tree/layout';
import { button, colours, fontSizes, group, outline, panel, picture, text } from '../../ui/kit/index';
import { attackMode } from './attack-mode';
import { desktopDrugBar } from './drug-bar';
import { hookButton } from './hook-button';
import { ball } from './vitals';

const points = { size: fontSizes.word, color: colours.white, bold: true } as const;
const hint = { size: fontSizes.word, color: colours.white, outline } as const;

const SPACE = 58;

/** One of the twelve buttons, from the left of the upper row, with the tip that names its key. */
const window = <const N extends string, const M extends Partial<NodeSpec> = Record<never, never>>(
  index: number,
  name: N,
  image: string,
  [tip, key]: readonly [tip: string, key: string],
  more?: M,
) => {
  const column = index % 6;
  const x = SPACE * (column - 5) - 32;
  const y = index < 6 ? 92 : 32;
  // The tip of the last button in a row is moved left, or it would leave the screen.
  const tipX = column === 5 ? -22 : 0;
  const keyText = text('key', 0, 0, { ...hint, text: `快捷键(${key})` });
  return {
    ...button(name, `GameScene/${image}`, x, y),
    children: [panel(tip, [tipX, 46], [104, 32], [keyText], { hidden: true })] as const,
    ...(more as NoInfer<M>),
  };
};

const edge = { bottom: 0 } as const;

/** The bar at the lower edge on the desktop, for mouse and keys. Positions count from 300 pixels above the edge. */
export const desktopBarLayout = group('pcBottom', [
  {
    name: 'ground',
    size: [0, 52],
    edge: { left: 0, right: 0, bottom: 0 },
    image: { image: 'GameScene/img_bottombg.png', mode: 'sliced', fixed: true },
    blocks: true,
  },
  group(
    'left',
    [
      picture('gamemain_hum_blood_bg', 'GameScene/gamemain_hum_blood_bg', 98, 50, { blocks: true }),
      ball('gamemain_hp_red', 'pc_img_hp', [52, 50]),
      ball('gamemain_mp_blue', 'pc_img_mp', [144, 50]),
      text('pc_hp_info', 52, 136, hint, { hidden: true, bind: 'pc_hp_info' }),
      text('pc_mp_info', 144, 136, hint, { hidden: true, bind: 'pc_mp_info' }),
      picture('img_charlevel', 'GameScene/img_charlevel', 98, 104, {
        children: [text('pc_lbl_level', 0, 0, points, { bind: 'pc_lbl_level' })],
      }),
      { name: 'pc_hook', prefab: hookButton, at: [226, 66] },
      {
        name: 'pc_img_exp',
        at: [198, 14],
        anchor: [0, 0.5],
        size: [0, 10],
        image: { image: 'GameScene/pro_base.png', fixed: true },
        bind: 'pc_img_exp',
      },
      text('pc_lbl_exp', 234, 14, { color: colours.white }, { bind: 'pc_lbl_exp' }),
    ],
    { edge: { left: 0, ...edge }, anchor: [0, 0] },
  ),
  {
    name: 'chat',
    size: [470, 276],
    edge: { left: 8, bottom: 156 },
    image: { image: 'public/img_mask.png', fixed: true },
    hidden: true,
    bind: 'chat',
    children: [group('chatContentPCNode', [], { size: [466, 272], bind: 'chatContentPCNode' })],
  },
  { name: 'pc_drug_array', prefab: desktopDrugBar, at: [0, -161], bind: 'drugBar' },
  { name: 'attackMode', prefab: attackMode, at: [-264, -273], bind: 'attackMode' },
  group(
    'right',
    [
      window(0, 'pc_baitan', 'btn_baitan', ['baitan_info', 'L']),
      window(1, 'pc_jiaoyi', 'btn_jiaoyi', ['jiaoyi_info', 'T']),
      window(2, 'pc_rank_list', 'main_rank', ['rank_info', 'R']),
      window(3, 'pc_social', 'btn_shejiao', ['social_info', 'O']),
      window(4, 'pc_hanghui', 'btn_hanghui', ['guild_info', 'G']),
      window(5, 'pc_char', 'btn_juese', ['char_info', 'C']),
      window(6, 'pc_bag', 'btn_bag', ['bag_info', 'B']),
      window(7, 'pc_skill_show', 'btn_skill', ['skill_info', 'S']),
      window(8, 'pc_mail', 'btn_mail', ['mail_info', 'M']),
      window(9, 'pc_auction', 'btn_auction', ['auction_info', 'A']),
      window(10, 'pc_set', 'btn_set', ['set_info', 'I']),
      window(11, 'pc_shop', 'btn_shop', ['shop_info', 'P']),
      button('pc_newHero', 'GameScene/btn_newhero', -380, 92),
    ],
    { edge: { right: 0, ...edge }, anchor: [1, 0], bind: 'windows' },
  ),
]);
