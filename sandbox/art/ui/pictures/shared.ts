import { FULL_CIRCLE } from '../../kit/paint';
import { drawSymbol } from '../../kit/symbol';
import { pictureJobs } from '../picture-jobs';
import {
  barTrack,
  button,
  card,
  checkBox,
  closeButton,
  createRecipe,
  divider,
  icon,
  iconButton,
  insetField,
  itemSlot,
  listRow,
  lockedItemSlot,
  type Recipe,
  roundButton,
  selectionFrame,
  sliderKnob,
  tab,
  textLabel,
  windowPanel,
  withFixedState,
} from '../recipes';

/** Pictures that many windows share, by path without extension and state. */

const screenCover = createRecipe(64, 64, (g) => {
  g.fillStyle = 'rgba(6,3,3,.72)';
  g.fillRect(0, 0, 64, 64);
});

/** A small mark that something is new or full. */
const redDot = createRecipe(18, 18, (g) => {
  g.beginPath();
  g.arc(9, 9, 8, 0, FULL_CIRCLE);
  g.fillStyle = '#2a0505';
  g.fill();
  g.beginPath();
  g.arc(9, 9, 6.6, 0, FULL_CIRCLE);
  g.fillStyle = '#e8291c';
  g.fill();
  g.beginPath();
  g.arc(7, 6.6, 2.2, 0, FULL_CIRCLE);
  g.fillStyle = 'rgba(255,220,200,.85)';
  g.fill();
});

const serverDot = (color: string): Recipe =>
  createRecipe(20, 20, (g) => {
    g.beginPath();
    g.arc(10, 10, 9, 0, FULL_CIRCLE);
    g.fillStyle = '#1b0d08';
    g.fill();
    g.beginPath();
    g.arc(10, 10, 7.4, 0, FULL_CIRCLE);
    g.fillStyle = color;
    g.fill();
    g.beginPath();
    g.ellipse(8, 7, 3.4, 2, -0.6, 0, FULL_CIRCLE);
    g.fillStyle = 'rgba(255,255,255,.6)';
    g.fill();
  });

export const serverDots = {
  area_blue: serverDot('#3b8df0'),
  area_green: serverDot('#42b648'),
  area_red: serverDot('#dc3526'),
  area_gray: serverDot('#7d7b78'),
};

const recipes: Record<string, Recipe> = {
  'public/area_blue': serverDots.area_blue,
  'public/area_red': serverDots.area_red,
  'public/area_gray': serverDots.area_gray,
  'public/bg_online': windowPanel(420, 260, { title: '' }),
  'public/img_mask': screenCover,
  'public/btn_ok': button(110, 38),
  'public/btn_close_new': closeButton(40),
  'public/btn_close': closeButton(34),
  'public/btn_close1': withFixedState('down', closeButton(34)),
  'public/btn_close01': closeButton(40),
  'public/shop_minus': iconButton(32, 32, 'minus'),
  'public/shop_minus (2)': withFixedState('up', iconButton(32, 32, 'minus')),
  'public/shop_plus': iconButton(32, 32, 'plus'),
  'public/shop_plus (2)': withFixedState('up', iconButton(32, 32, 'plus')),
  'public/t_verticalBar': divider(6, 340),
  'public/auxiliary_check': checkBox(26),
  'public/seting_checkBox': checkBox(26),
  'public/icon_tog_01': checkBox(26),
  'public/icon_tog_02': withFixedState('down', checkBox(26)),
  'public/00018': itemSlot(60),
  'public/xt': divider(300, 4),
  'public/hd': redDot,

  'alertpic/fenghao_res': windowPanel(536, 250),
  'alertpic/fenghao_res.pngnr': insetField(446, 126),
  'alertpic/alert_btn_rigjt': button(120, 40),
  'GameSceneProgressBar/00950': barTrack(200, 18),

  'SplitResource/Btns/check': checkBox(26),
  'SplitResource/Btns/btn_ok': button(96, 34),
  'SplitResource/Btns/btn_close': closeButton(34),
  'SplitResource/Btns/btn_close_new': closeButton(40),
  'SplitResource/Btns/auxiliary_check': checkBox(26),
  'SplitResource/Btns/vscroll$up': iconButton(28, 28, 'up', { buttonColor: 'dark' }),
  'SplitResource/Btns/vscroll$down': iconButton(28, 28, 'up', { buttonColor: 'dark', rotationDegrees: 180 }),
  'SplitResource/Btns/vscroll$bar-0': barTrack(14, 200),
  'SplitResource/Btns/vscroll$bar-1': button(14, 48),
  'SplitResource/Btns/auxiliary_combobox': iconButton(28, 28, 'up', { buttonColor: 'dark', rotationDegrees: 180 }),
  'SplitResource/Btns/combobox (2)': withFixedState(
    'up',
    iconButton(28, 28, 'up', { buttonColor: 'dark', rotationDegrees: 180 }),
  ),
  'SplitResource/Btns/combobox (3)': withFixedState('up', iconButton(28, 28, 'up', { buttonColor: 'dark' })),
  'SplitResource/Btns/personalstore_combobox (2)': withFixedState(
    'up',
    iconButton(28, 28, 'up', { buttonColor: 'dark', rotationDegrees: 180 }),
  ),
  'SplitResource/Btns/personalstore_combobox (3)': withFixedState(
    'up',
    iconButton(28, 28, 'up', { buttonColor: 'dark' }),
  ),
  'SplitResource/Btns/bag_btnBg': button(96, 34),
  'SplitResource/Btns/setup_rest': button(80, 32, '重置'),
  'SplitResource/Btns/item_box1': roundButton(44, 'ring', '', { main: 'gold' }),
  'SplitResource/Btns/item_box2': roundButton(44, 'star', '', { main: 'gold' }),

  'BagWin/img_bag_bg': itemSlot(60),
  'BagWin/img_bag_bg1': withFixedState('down', itemSlot(60)),
  'BagWin/newItemFrame': itemSlot(60),
  'BagWin/new_bag_lock': lockedItemSlot(60),
  'BagWin/lock_img': lockedItemSlot(60),
  'ScreenWin/img_bag_bg': itemSlot(60),
  'ScreenWin/img_bag_bg1': selectionFrame(60, 60),
  'ScreenWin/00029': windowPanel(400, 340),
  'newItemInfo/skill_bg': windowPanel(340, 300),

  'Auxiliary/setting_bg': windowPanel(780, 500, { title: '辅助设置', fields: [[24, 98, 732, 376]] }),
  'Auxiliary/setting_small_bg': createRecipe(320, 300, (g, state) => {
    g.drawImage(card(320, 300)(state), 0, 0);
    g.fillStyle = 'rgba(160,50,30,.35)';
    g.fillRect(5, 5, 310, 36);
    g.fillStyle = '#a8772f';
    g.fillRect(5, 41, 310, 1);
  }),
  'Auxiliary/seting_tar_general': tab(120, 38, '常规'),
  'Auxiliary/seting_job': tab(120, 38, '职业'),
  'Auxiliary/seting_tar_protect': tab(120, 38, '保护'),
  'Auxiliary/seting_pickUp': tab(120, 38, '拾取'),
  'Auxiliary/seting_switchPlayer': button(130, 38, '切换角色'),
  'Auxiliary/seting_musicBg$bar': sliderKnob(28),
  'Auxiliary/seting_musicBg': barTrack(240, 14),
  'Auxiliary/seting_proBg': barTrack(240, 14),
  'Auxiliary/auxiliary_combobox': iconButton(28, 28, 'up', { buttonColor: 'dark', rotationDegrees: 180 }),
  'Auxiliary/auxiliary_itemkuang': itemSlot(48),
  'Auxiliary/auxi_reset': button(64, 28, '重置'),
  'Auxiliary/seting_pickTitle': listRow(732, 36),
  'Auxiliary/seting_check': button(80, 30, '查看'),
  'Auxiliary/seting_line': divider(700, 4),

  'gameres/ui/buffkuang': card(120, 60),
  'gameres/ui/star10': icon(18, 'star'),
  'gameres/ui/statpoint_minus': iconButton(28, 28, 'minus'),
  'gameres/ui/statpoint_plus': iconButton(28, 28, 'plus'),
  'gameres/png/statpoint_bg': windowPanel(380, 460, { title: '属性加点', fields: [[24, 60, 332, 320]] }),
  'gameres/png/item_bg': listRow(320, 34),
  'gameres/png/npc_di': windowPanel(518, 360),
  'gameres/png/00065': createRecipe(84, 34, (g) => {
    g.drawImage(button(84, 26, '摊位')('up'), 0, 0);
    drawSymbol(g, 'coins', 33, 18, 16);
  }),
  'gameres/png/chat_spr': createRecipe(140, 64, (g) => {
    // Stretched between its corners; the tip on the lower left stays as it is.
    g.beginPath();
    g.roundRect(1, 1, 138, 50, 10);
    g.moveTo(18, 50);
    g.lineTo(24, 63);
    g.lineTo(36, 50);
    g.closePath();
    g.fillStyle = 'rgba(18,8,6,.82)';
    g.fill();
    g.lineWidth = 1.5;
    g.strokeStyle = 'rgba(214,166,88,.85)';
    g.beginPath();
    g.moveTo(18, 51);
    g.lineTo(11, 51);
    g.arcTo(1, 51, 1, 41, 10);
    g.lineTo(1, 11);
    g.arcTo(1, 1, 11, 1, 10);
    g.lineTo(129, 1);
    g.arcTo(139, 1, 139, 11, 10);
    g.lineTo(139, 41);
    g.arcTo(139, 51, 129, 51, 10);
    g.lineTo(36, 51);
    g.lineTo(24, 63);
    g.closePath();
    g.stroke();
  }),

  'autoItem/autoItem': windowPanel(220, 200),
  'autoItem/btn_autoItem': button(120, 38),
  'DrugSetupWin/setupwin': windowPanel(370, 150, { title: '快捷栏设置' }),
  'MinMapWin/img_bj': windowPanel(770, 470, { title: '', fields: [[16, 49, 503, 340]] }),
  'MinMapWin/map_title': textLabel('地图', 20),
  'MinMapWin/npclist': insetField(214, 340),
  'MinMapWin/goal': icon(26, 'flag'),
  'MinMapWin/minmap_posBg': card(180, 28),
  'SplitResource/Btns/npclist_btn': listRow(198, 36),
};

export const jobs = pictureJobs(recipes);
