import { drawMedallion } from '../../kit/lacquer';
import { drawSymbol } from '../../kit/symbol';
import { pictureJobs } from '../picture-jobs';
import {
  button,
  card,
  checkBox,
  createRecipe,
  iconButton,
  insetField,
  listRow,
  type Recipe,
  roundButton,
  tab,
  windowPanel,
  withFixedState,
} from '../recipes';

const recipes: Record<string, Recipe> = {
  'ChatWin/chat_bg': windowPanel(460, 560, { fields: [[84, 24, 352, 460]] }),
  'ChatWin/chat': insetField(250, 38),
  'ChatWin/chat_face_bg': card(380, 220),
  'ChatWin/chat_item_bg': card(380, 260),
  'ChatWin/chat_bg_order': card(200, 260),
  'ChatWin/chatbj': windowPanel(360, 300, { title: '聊天室设置' }),
  'ChatWin/btn2': checkBox(26),
  'ChatWin/chat_select_order-001': listRow(180, 34),
  'ChatWin/chat_select_order': withFixedState('down', listRow(180, 34)),
  'ChatWin/gamemain_chat_bg': createRecipe(380, 130, (g) => {
    g.fillStyle = 'rgba(10,5,4,.55)';
    g.beginPath();
    g.roundRect(0, 0, 380, 130, 6);
    g.fill();
    g.strokeStyle = 'rgba(190,140,70,.6)';
    g.strokeRect(0.5, 119.5, 379, 10);
  }),
  'SplitResource/Btns/chat_btn_send': button(76, 36),
  'SplitResource/Btns/chat_btn_select': tab(66, 40),
  'SplitResource/Btns/chat_oder': roundButton(40, 'scroll'),
  'SplitResource/Btns/chat_face': roundButton(40, 'smile'),
  'SplitResource/Btns/chat_item': roundButton(40, 'bag'),
  'SplitResource/Btns/chat_pos': roundButton(40, 'route'),
  'SplitResource/Btns/add': roundButton(40, 'plus'),
  'SplitResource/Btns/chat_btn_hide': iconButton(32, 72, 'up', { rotationDegrees: -90 }),
  'SplitResource/Btns/img_chat': createRecipe(48, 48, (g) => {
    drawMedallion(g, 24, 24, 23);
    drawSymbol(g, 'speech', 11, 12, 26);
  }),
  'SplitResource/Btns/gamemain_chat_public': tab(60, 30, '公共'),
  'SplitResource/Btns/gamemain_chat_guild': tab(60, 30, '行会'),
  'SplitResource/Btns/gamemain_chat_troops': tab(60, 30, '队伍'),
  'SplitResource/Btns/gamemain_chat_siliao': tab(60, 30, '私聊'),
  'NewGameScene/chat_public': button(60, 30, '公共'),
  'NewGameScene/chat_guild': button(60, 30, '行会'),
  'NewGameScene/chat_troops': button(60, 30, '队伍'),
  'NewGameScene/chat_siliao': button(60, 30, '私聊'),
  // The button that shows the chosen channel has pictures of its own, with other names.
  'SplitResource/Btns/chat_public': button(60, 30, '公共'),
  'SplitResource/Btns/chat_hanghui': button(60, 30, '行会'),
  'SplitResource/Btns/chat_duiwu': button(60, 30, '队伍'),
  'SplitResource/Btns/chat_siliao': button(60, 30, '私聊'),
  'NewGameScene/chat_hanghui': button(60, 30, '行会'),
  'NewGameScene/chat_duiwu': button(60, 30, '队伍'),
};

export const jobs = pictureJobs(recipes);
