import type { SpriteSpec } from '../../engine/sprite';

const sliced = (image: string, x: number, y = x) =>
  ({ image: `${image}.png`, mode: 'sliced', insets: { left: x, top: y, right: x, bottom: y } }) satisfies SpriteSpec;

/** The grounds of the kit, for nodes of any size. */
export const ground = {
  frame: sliced('alertpic/fenghao_res', 52),
  title: sliced('public/btn_ok', 14, 10),
  panel: sliced('alertpic/fenghao_res.pngnr', 12),
  card: sliced('gameres/ui/buffkuang', 12),
  button: sliced('public/btn_ok', 14, 10),
  tab: sliced('gameres/png/item_bg', 12),
  tabOn: sliced('public/btn_ok', 14, 10),
  field: sliced('alertpic/fenghao_res.pngnr', 12),
  row: sliced('gameres/png/item_bg', 12),
  rowOn: sliced('ScreenWin/img_bag_bg1', 12),
  track: sliced('GameSceneProgressBar/00950', 8, 6),
  fill: sliced('GameSceneProgressBar/00950$bar', 8, 6),
} as const;

/** Pictures that keep their size, and those that a button shows instead of its own. */
export const pictures = {
  buttonDown: 'public/btn_ok (2).png',
  slot: 'BagWin/img_bag_bg.png',
  close: 'public/btn_close_new.png',
  check: 'public/icon_tog_01.png',
  checkOn: 'public/icon_tog_02.png',
  knob: 'Auxiliary/seting_musicBg$bar.png',
  arrow: 'SplitResource/Btns/auxiliary_combobox.png',
  line: 'public/xt.png',
  shade: 'public/img_mask.png',
} as const;
