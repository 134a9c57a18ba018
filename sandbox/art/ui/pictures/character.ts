import { medallion } from '../../kit/lacquer';
import { symbol } from '../../kit/symbol';
import { doll } from '../doll';
import {
  always,
  button,
  card,
  checkBox,
  dullWhenPressed,
  field,
  icon,
  iconButton,
  marker,
  painted,
  panel,
  type Recipe,
  roundButton,
  row,
  slot,
  tab,
} from '../recipes';

/** Character, hero, bag, warehouse, ranking, guild and chat. */

const sideTab = (word: string) => tab(36, 78, word);
const equipment = (name: Parameters<typeof slot>[1]) => slot(56, name);

const rankMedal = (main: 'gold' | 'steel' | 'copper') => icon(34, 'crown', { main });

const rankIcons = Object.fromEntries(
  ['RankWin', 'NewRankWin'].flatMap((folder) =>
    (['gold', 'steel', 'copper'] as const).map((metal, i) => [`${folder}/rankIcon_${i}`, rankMedal(metal)]),
  ),
);

export const character: Record<string, Recipe> = {
  'HumWin/00029_new': panel(460, 540, { title: '' }),
  'HumWin/00029_new_1': card(330, 80),
  'HumWin/00376-1': doll(0, 'plain'),
  'HumWin/00377-1': doll(1, 'plain'),
  'HumWin/00376-2': doll(0, 'festive'),
  'HumWin/00377-2': doll(1, 'festive'),
  'HumWin/item_hat': equipment('hat'),
  'HumWin/item_medal': equipment('medal'),
  'HumWin/item_bracelet': equipment('bracelet'),
  'HumWin/item_ring': equipment('ring'),
  'HumWin/item_amulet': equipment('talisman'),
  'HumWin/item_belt': equipment('belt'),
  'HumWin/item_shoes': equipment('boots'),
  'HumWin/item_drum': equipment('drum'),
  'HumWin/item_stone': equipment('gem'),
  'HumWin/item_necklace': equipment('necklace'),
  'HumWin/item_horse': equipment('horse'),
  'HumWin/item_helmet': equipment('helmet'),
  'HumWin/title_bg': field(350, 400),
  'HumWin/icon_k': card(160, 60),
  'HumWin/hum_Attribute': row(340, 32),
  'HumWin/role_editor_skill_item_bg': row(340, 62),
  'HumWin/role_editor_skill_item_bg2': marker(340, 62),
  'HumWin/title_item': row(340, 52),
  'HumWin/title_item_s': marker(340, 52),
  'HumWin/shengxiao': panel(340, 330, { title: '神佑袋' }),
  'HumWin/shoushi': panel(340, 250, { title: '首饰盒' }),
  'HumWin/btn_ok': button(110, 38),
  'SplitResource/Btns/00040': sideTab('装备'),
  'SplitResource/Btns/00039': sideTab('时装'),
  'SplitResource/Btns/00038': sideTab('状态'),
  'SplitResource/Btns/00037': sideTab('属性'),
  'SplitResource/Btns/00041': sideTab('称号'),
  'SplitResource/Btns/00036': sideTab('技能'),
  'SplitResource/Btns/00017': checkBox(26),

  'HeroWin/herobag_bg': panel(440, 420, { title: '' }),
  'BagWin/bag_bg': panel(480, 500, { title: '背包', fields: [[20, 52, 440, 360]] }),
  'BagWin/btn_close_new': always('up', iconButton(34, 34, 'cross')),
  'BagWin/bag_btnBg0': button(90, 34),
  ...Object.fromEntries(
    ['一', '二', '三', '四'].flatMap((word, i) => [
      [`BagWin/bag_tab_disable${i}`, tab(36, 70, word)],
      [`BagWin/bag_tab_select${i}`, always('down', tab(36, 70, word))],
    ]),
  ),
  'Warehouse/store_bg_new': panel(480, 500, { title: '仓库', fields: [[20, 52, 440, 370]] }),
  ...dullWhenPressed('Warehouse/wareHouse_lastPage', button(90, 34, '上一页')),
  ...dullWhenPressed('Warehouse/wareHouse_nextPage', button(90, 34, '下一页')),
  ...dullWhenPressed('Warehouse/fastaccess', button(96, 34, '快速存取')),
  ...dullWhenPressed('Warehouse/fastaccess2', button(96, 34, '取消快速', 'green')),

  'RankWin/rankBg': panel(800, 520, {
    title: '排行榜',
    fields: [
      [24, 100, 480, 396],
      [516, 60, 260, 436],
    ],
  }),
  'RankWin/rank_select_bg': marker(470, 42),
  ...rankIcons,
  'SplitResource/Btns/rank_checkBtn': button(96, 34, '查看'),
  'SplitResource/Btns/rank_tab_level': tab(110, 36, '等级榜'),
  'SplitResource/Btns/rank_tab_zs': tab(110, 36, '战士榜'),
  'SplitResource/Btns/rank_tab_fs': tab(110, 36, '法师榜'),
  'SplitResource/Btns/rank_tab_ds': tab(110, 36, '道士榜'),

  // Guild.
  'GuildWin/bg_guildInfo': panel(800, 520, {
    title: '行会信息',
    fields: [
      [24, 60, 380, 430],
      [416, 60, 360, 430],
    ],
  }),
  'GuildWin/bg_guild_memberList': panel(800, 520, { title: '行会成员', fields: [[24, 92, 752, 350]] }),
  'GuildWin/bg_guild_applyList': panel(800, 520, { title: '入会申请', fields: [[24, 92, 752, 350]] }),
  'GuildWin/bg_guild_relation': panel(800, 520, { title: '行会外交', fields: [[24, 92, 752, 350]] }),
  'GuildWin/btn_showGuildList': button(120, 36, '行会列表'),
  'SplitResource/Btns/btn_showGuildList': button(120, 36, '行会列表'),
  'GuildWin/bg_editguild': panel(460, 360, { title: '' }),
  'GuildWin/bg_creatguild': panel(460, 400, { title: '' }),
  'GuildWin/logininput': field(240, 34),
  'GuildWin/combobox-up': iconButton(28, 28, 'up', { face: 'dark' }),
  'GuildWin/combobox-down': iconButton(28, 28, 'up', { face: 'dark', turn: 180 }),
  'GuildWin/box_hanghui': checkBox(26),
  'GuildWin/box_hanghui-001': always('down', checkBox(26)),
  'GuildWin/bg_guild_memberinfo': panel(320, 300),
  'GuildWin/bg_guild_settitle': panel(360, 220, { title: '' }),
  'GuildWin/bg_guild_memberdel': panel(360, 220, { title: '' }),
  'GuildWin/bg_guild_addtitle': panel(380, 260, { title: '' }),
  'GuildWin/bg_guild_search': panel(380, 230, { title: '' }),
  'GuildWin/bg_guild_relation_manage': panel(380, 240, { title: '' }),
  'GuildWin/bg_guild_choose': marker(740, 34),
  'GuildWin/bg_hanghuilist': panel(800, 520, { title: '行会列表', fields: [[24, 92, 752, 350]] }),
  'SplitResource/Btns/box_hanghui': checkBox(26),
  'SplitResource/Btns/vbtn_guild_info': sideTab('信息'),
  'SplitResource/Btns/vbtn_guild_member': sideTab('成员'),
  'SplitResource/Btns/vbtn_guild_apply': sideTab('申请'),
  'SplitResource/Btns/vbtn_guild_alliance': sideTab('外交'),
  ...Object.fromEntries(
    (
      [
        ['editGuildInfo', '编辑公告'],
        ['addTitle', '添加封号'],
        ['edittitle', '编辑封号'],
        ['delTitle', '删除封号'],
        ['quitGuild', '退出行会'],
        ['jointeam', '邀请组队'],
        ['addfriend', '添加好友'],
        ['chat', '私聊'],
        ['memberkick', '踢出行会'],
        ['changePresident', '转让会长'],
        ['setTitle', '设置封号'],
        ['define', '确定'],
        ['cancel', '取消'],
        ['cleanList', '清空列表'],
        ['ok', '同意'],
        ['refuse', '拒绝'],
        ['search', '搜索行会'],
        ['relationMng', '外交管理'],
        ['cancelallance', '解除联盟'],
        ['cancelfollow', '取消关注'],
        ['cancelwar', '取消宣战'],
        ['follow', '关注'],
        ['war', '宣战'],
        ['alliance', '联盟'],
      ] as const
    ).map(([name, word]) => [`SplitResource/Btns/btn_guild_${name}`, button(110, 36, word)]),
  ),
  'SplitResource/Btns/btn_joinhanghui': button(90, 32, '加入'),
  'SplitResource/Btns/btn_applyhanghui': button(90, 32, '申请'),
  'SplitResource/Btns/btn_guild_title': tab(130, 36),
  'SplitResource/Btns/btn_creathanghui': button(120, 38, '创建行会'),

  // Chat.
  'ChatWin/chat_bg': panel(460, 560, { fields: [[84, 24, 352, 460]] }),
  'ChatWin/chat': field(250, 38),
  'ChatWin/chat_face_bg': card(380, 220),
  'ChatWin/chat_item_bg': card(380, 260),
  'ChatWin/chat_bg_order': card(200, 260),
  'ChatWin/chatbj': panel(360, 300, { title: '语音设置' }),
  'ChatWin/btn2': checkBox(26),
  'ChatWin/chat_select_order-001': row(180, 34),
  'ChatWin/chat_select_order': always('down', row(180, 34)),
  'ChatWin/gamemain_chat_bg': painted(380, 130, (g) => {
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
  'SplitResource/Btns/chat_btn_hide': iconButton(32, 72, 'up', { turn: -90 }),
  'SplitResource/Btns/img_chat': painted(48, 48, (g) => {
    medallion(g, 24, 24, 23);
    symbol(g, 'speech', 11, 12, 26);
  }),
  ...Object.fromEntries(
    (
      [
        ['public', '公共'],
        ['guild', '行会'],
        ['troops', '队伍'],
        ['siliao', '私聊'],
      ] as const
    ).flatMap(([name, word]) => [
      [`SplitResource/Btns/chat_${name}`, button(60, 30, word)],
      [`SplitResource/Btns/gamemain_chat_${name}`, tab(60, 30, word)],
      [`NewGameScene/chat_${name}`, button(60, 30, word)],
    ]),
  ),
  'HeroTreasureWin/find_view_btn_disable': tab(120, 36),
  'HeroTreasureWin/find_view_btn_checkmark': always('down', tab(120, 36)),
  ...Object.fromEntries(
    ['寻宝一次', '寻宝五次', '寻宝十次'].map((word, i) => [`HeroTreasureWin/buy_btn${i}`, button(120, 38, word)]),
  ),
};
