import type { SymbolName } from '../../kit/symbols.data';
import { paperDoll } from '../doll';
import { pictureJobs } from '../picture-jobs';
import {
  button,
  buttonStateFiles,
  card,
  checkBox,
  icon,
  iconButton,
  insetField,
  itemSlot,
  listRow,
  type Recipe,
  selectionFrame,
  tab,
  windowPanel,
  withFixedState,
} from '../recipes';

/** Character, bag, warehouse and ranking. */

const sideTab = (word: string) => tab(36, 78, word);
const equipmentSlot = (symbolName: SymbolName) => itemSlot(56, symbolName);

const rankMedal = (metal: 'gold' | 'steel' | 'copper') => icon(34, 'crown', { main: metal });

const recipes: Record<string, Recipe> = {
  'HumWin/00029_new': windowPanel(460, 540, { title: '' }),
  'HumWin/00029_new_1': card(330, 80),
  'HumWin/00376-1': paperDoll(0, 'plain'),
  'HumWin/00377-1': paperDoll(1, 'plain'),
  'HumWin/00376-2': paperDoll(0, 'festive'),
  'HumWin/00377-2': paperDoll(1, 'festive'),
  'HumWin/item_hat': equipmentSlot('hat'),
  'HumWin/item_medal': equipmentSlot('medal'),
  'HumWin/item_bracelet': equipmentSlot('bracelet'),
  'HumWin/item_ring': equipmentSlot('ring'),
  'HumWin/item_amulet': equipmentSlot('talisman'),
  'HumWin/item_belt': equipmentSlot('belt'),
  'HumWin/item_shoes': equipmentSlot('boots'),
  'HumWin/item_drum': equipmentSlot('drum'),
  'HumWin/item_stone': equipmentSlot('gem'),
  'HumWin/item_necklace': equipmentSlot('necklace'),
  'HumWin/item_horse': equipmentSlot('horse'),
  'HumWin/item_helmet': equipmentSlot('helmet'),
  'HumWin/title_bg': insetField(350, 400),
  'HumWin/icon_k': card(160, 60),
  'HumWin/hum_Attribute': listRow(340, 32),
  'HumWin/role_editor_skill_item_bg': listRow(340, 62),
  'HumWin/role_editor_skill_item_bg2': selectionFrame(340, 62),
  'HumWin/title_item': listRow(340, 52),
  'HumWin/title_item_s': selectionFrame(340, 52),
  'HumWin/shengxiao': windowPanel(340, 330, { title: '神佑袋' }),
  'HumWin/shoushi': windowPanel(340, 250, { title: '首饰盒' }),
  'HumWin/btn_ok': button(110, 38),
  'SplitResource/Btns/00040': sideTab('装备'),
  'SplitResource/Btns/00039': sideTab('时装'),
  'SplitResource/Btns/00038': sideTab('状态'),
  'SplitResource/Btns/00037': sideTab('属性'),
  'SplitResource/Btns/00041': sideTab('称号'),
  'SplitResource/Btns/00036': sideTab('技能'),
  'SplitResource/Btns/00017': checkBox(26),

  'BagWin/bag_bg': windowPanel(480, 500, { title: '背包', fields: [[20, 52, 440, 360]] }),
  'BagWin/btn_close_new': withFixedState('up', iconButton(34, 34, 'cross')),
  'BagWin/bag_btnBg0': button(90, 34),
  'BagWin/bag_tab_disable0': tab(36, 70, '一'),
  'BagWin/bag_tab_select0': withFixedState('down', tab(36, 70, '一')),
  'BagWin/bag_tab_disable1': tab(36, 70, '二'),
  'BagWin/bag_tab_select1': withFixedState('down', tab(36, 70, '二')),
  'BagWin/bag_tab_disable2': tab(36, 70, '三'),
  'BagWin/bag_tab_select2': withFixedState('down', tab(36, 70, '三')),
  'BagWin/bag_tab_disable3': tab(36, 70, '四'),
  'BagWin/bag_tab_select3': withFixedState('down', tab(36, 70, '四')),
  'Warehouse/store_bg_new': windowPanel(480, 500, { title: '仓库', fields: [[20, 52, 440, 370]] }),
  ...buttonStateFiles('Warehouse/wareHouse_lastPage', button(90, 34, '上一页')),
  ...buttonStateFiles('Warehouse/wareHouse_nextPage', button(90, 34, '下一页')),
  ...buttonStateFiles('Warehouse/fastaccess', button(96, 34, '快速存取')),
  ...buttonStateFiles('Warehouse/fastaccess2', button(96, 34, '取消快速', 'green')),

  'RankWin/rankBg': windowPanel(800, 520, {
    title: '排行榜',
    fields: [
      [24, 100, 480, 396],
      [516, 60, 260, 436],
    ],
  }),
  'RankWin/rank_select_bg': selectionFrame(470, 42),
  'RankWin/rankIcon_0': rankMedal('gold'),
  'RankWin/rankIcon_1': rankMedal('steel'),
  'RankWin/rankIcon_2': rankMedal('copper'),
  'NewRankWin/rankIcon_0': rankMedal('gold'),
  'NewRankWin/rankIcon_1': rankMedal('steel'),
  'NewRankWin/rankIcon_2': rankMedal('copper'),
  'SplitResource/Btns/rank_checkBtn': button(96, 34, '查看'),
  'SplitResource/Btns/rank_tab_level': tab(110, 36, '等级榜'),
  'SplitResource/Btns/rank_tab_zs': tab(110, 36, '战士榜'),
  'SplitResource/Btns/rank_tab_fs': tab(110, 36, '法师榜'),
  'SplitResource/Btns/rank_tab_ds': tab(110, 36, '道士榜'),
};

export const jobs = pictureJobs(recipes);
