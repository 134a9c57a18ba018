import { colours, fontSizes, group, imageButton, panel, picture, text, textOutline } from '../../ui/kit/index';
import { attackMode } from './attack-mode';
import { desktopDrugBar } from './drug-bar';
import { hookButton } from './hook-button';
import { vitalsBall } from './vitals';

const pointsStyle = { size: fontSizes.large, color: colours.white, bold: true } as const;
const hintStyle = { size: fontSizes.large, color: colours.white, outline: textOutline } as const;

const BUTTON_SPACING = 58;
const BUTTONS_PER_ROW = 6;

/** One of the twelve buttons that open windows, from the left of the upper row on. A tip shows its key. */
const windowButton = <const Name extends string>(
  index: number,
  name: Name,
  image: string,
  [tipName, key]: readonly [tipName: string, key: string],
) => {
  const column = index % BUTTONS_PER_ROW;
  const lastColumn = BUTTONS_PER_ROW - 1;
  const x = BUTTON_SPACING * (column - lastColumn) - 32;
  const y = index < BUTTONS_PER_ROW ? 92 : 32;
  // The tip of the last button in a row is moved left, or it would leave the screen.
  const tipX = column === lastColumn ? -22 : 0;
  const keyText = text('key', 0, 0, { ...hintStyle, text: `快捷键(${key})` });
  return {
    ...imageButton(name, `GameScene/${image}`, x, y),
    children: [panel(tipName, [tipX, 46], [104, 32], [keyText], { hidden: true })] as const,
  };
};

const atBottom = { bottom: 0 } as const;

/** The bar at the lower edge on the desktop, for mouse and keys. Positions count from 300 pixels above the edge. */
export const desktopBarLayout = group('pcBottom', [
  {
    name: 'ground',
    size: [0, 52],
    edge: { left: 0, right: 0, bottom: 0 },
    image: { image: 'GameScene/img_bottombg.png', mode: 'sliced', fixedSize: true },
    blocks: true,
  },
  group(
    'left',
    [
      picture('gamemain_hum_blood_bg', 'GameScene/gamemain_hum_blood_bg', 98, 50, { blocks: true }),
      vitalsBall('gamemain_hp_red', 'pc_img_hp', [52, 50]),
      vitalsBall('gamemain_mp_blue', 'pc_img_mp', [144, 50]),
      text('pc_hp_info', 52, 136, hintStyle, { hidden: true, bind: 'pc_hp_info' }),
      text('pc_mp_info', 144, 136, hintStyle, { hidden: true, bind: 'pc_mp_info' }),
      picture('img_charlevel', 'GameScene/img_charlevel', 98, 104, {
        children: [text('pc_lbl_level', 0, 0, pointsStyle, { bind: 'pc_lbl_level' })],
      }),
      { name: 'pc_hook', prefab: hookButton, at: [226, 66] },
      {
        name: 'pc_img_exp',
        at: [198, 14],
        anchor: [0, 0.5],
        size: [0, 10],
        image: { image: 'GameScene/pro_base.png', fixedSize: true },
        bind: 'pc_img_exp',
      },
      text('pc_lbl_exp', 234, 14, { color: colours.white }, { bind: 'pc_lbl_exp' }),
    ],
    { edge: { left: 0, ...atBottom }, anchor: [0, 0] },
  ),
  {
    name: 'chat',
    size: [470, 276],
    edge: { left: 8, bottom: 156 },
    image: { image: 'public/img_mask.png', fixedSize: true },
    hidden: true,
    bind: 'chat',
    children: [group('chatContentPCNode', [], { size: [466, 272], bind: 'chatContentPCNode' })],
  },
  { name: 'pc_drug_array', prefab: desktopDrugBar, at: [0, -161], bind: 'drugBar' },
  { name: 'attackMode', prefab: attackMode, at: [-264, -273], bind: 'attackMode' },
  group(
    'right',
    [
      windowButton(0, 'pc_baitan', 'btn_baitan', ['baitan_info', 'L']),
      windowButton(1, 'pc_jiaoyi', 'btn_jiaoyi', ['jiaoyi_info', 'T']),
      windowButton(2, 'pc_rank_list', 'main_rank', ['rank_info', 'R']),
      windowButton(3, 'pc_social', 'btn_shejiao', ['social_info', 'O']),
      windowButton(4, 'pc_hanghui', 'btn_hanghui', ['guild_info', 'G']),
      windowButton(5, 'pc_char', 'btn_juese', ['char_info', 'C']),
      windowButton(6, 'pc_bag', 'btn_bag', ['bag_info', 'B']),
      windowButton(7, 'pc_skill_show', 'btn_skill', ['skill_info', 'S']),
      windowButton(8, 'pc_mail', 'btn_mail', ['mail_info', 'M']),
      windowButton(9, 'pc_auction', 'btn_auction', ['auction_info', 'A']),
      windowButton(10, 'pc_set', 'btn_set', ['set_info', 'I']),
      windowButton(11, 'pc_shop', 'btn_shop', ['shop_info', 'P']),
      imageButton('pc_newHero', 'GameScene/btn_newhero', -380, 92),
    ],
    { edge: { right: 0, ...atBottom }, anchor: [1, 0], bind: 'windows' },
  ),
]);
