import { button, group, picture, text } from '../../ui/kit/nodes';
import { atBottom, ball, drugBar } from './node-specs';

/** The buttons of the bar: node, picture, the node of its tip and the key that does the same. */
const BAR = [
  ['pc_baitan', 'GameScene/btn_baitan', 'baitan_info', 'L'],
  ['pc_jiaoyi', 'GameScene/btn_jiaoyi', 'jiaoyi_info', 'T'],
  ['pc_rank_list', 'GameScene/main_rank', 'rank_info', 'R'],
  ['pc_social', 'GameScene/btn_shejiao', 'social_info', 'O'],
  ['pc_hanghui', 'GameScene/btn_hanghui', 'guild_info', 'G'],
  ['pc_char', 'GameScene/btn_juese', 'char_info', 'C'],
  ['pc_bag', 'GameScene/btn_bag', 'bag_info', 'B'],
  ['pc_skill_show', 'GameScene/btn_skill', 'skill_info', 'S'],
  ['pc_mail', 'GameScene/btn_mail', 'mail_info', 'M'],
  ['pc_auction', 'GameScene/btn_shagnc', 'auction_info', 'A'],
  ['pc_set', 'GameScene/btn_set', 'set_info', 'I'],
  ['pc_shop', 'GameScene/btn_shop', 'shop_info', 'P'],
] as const;

const tip = (name: string, words: string, y = 40) => text(name, 0, y, { text: words }, { hidden: true });

const bar = BAR.map(([name, image, info, key], index) =>
  button(name, image, 300 + 58 * (index % 6), index < 6 ? -208 : -268, { children: [tip(info, `快捷键(${key})`)] }),
);

/** What the mouse rests on, and the words that it brings out. */
export const tips: readonly (readonly [place: string, tip: string])[] = [
  ['balls/gamemain_hp_red', 'balls/pc_hp_info'],
  ['balls/gamemain_mp_blue', 'balls/pc_mp_info'],
  ...BAR.map(([name, , info]) => [name, `${name}/${info}`] as const),
];

/** What a desktop shows: a bar along the lower edge, worked with mouse and keys. */
export const desktopHud = group(
  'typePC',
  [
    group(
      'pcBottom',
      [
        picture('left', 'GameScene/img_bottombg', -420, -274),
        picture('middle', 'GameScene/img_bottombg', 0, -274),
        picture('right', 'GameScene/img_bottombg', 420, -274),
        group(
          'balls',
          [
            ball('gamemain_hp_red', 'GameScene/gamemain_hp_red', 'pc_img_hp', -46, 0),
            ball('gamemain_mp_blue', 'GameScene/gamemain_mp_blue', 'pc_img_mp', 46, 0),
            picture('frame', 'GameScene/gamemain_hum_blood_bg'),
            text('pc_hp_info', -46, 62, {}, { hidden: true }),
            text('pc_mp_info', 46, 62, {}, { hidden: true }),
          ],
          { at: [-420, -244] },
        ),
        picture('img_charlevel', 'GameScene/img_charlevel', -540, -262, {
          children: [text('pc_lbl_level', 0, 0, { bold: true })],
        }),
        {
          name: 'pc_img_exp',
          at: [-576, -292],
          anchor: [0, 0.5],
          size: [0, 8],
          image: { image: 'GameScene/pro_base.png', fixed: true },
        },
        text('pc_lbl_exp', -540, -292, { size: 11 }),
        picture('chat', 'ChatWin/gamemain_chat_bg', 0, -240, {
          size: [440, 116],
          children: [group('chatContentPCNode', [], { size: [430, 106] })],
        }),
        drugBar('pc_drug_array', 'GameScene/pc/drug_kuang', 0, -161),
        group('pc_skill', [], { at: [-605, -250] }),
        button('pc_hook', 'GameScene/guaji', -605, -268),
        button('pc_newHero', 'GameScene/btn_newhero', -605, -208, { hidden: true }),
        ...bar,
      ],
      atBottom,
    ),
  ],
  { hidden: true, edge: { left: 0, right: 0, top: 0, bottom: 0 }, desktop: { hidden: false } },
);
