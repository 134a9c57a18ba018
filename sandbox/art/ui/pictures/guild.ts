import { picturesOf } from '../pictures-of';
import { always, button, checkBox, field, iconButton, marker, panel, type Recipe, tab } from '../recipes';

const sideTab = (word: string) => tab(36, 78, word);

const recipes: Record<string, Recipe> = {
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
};

export const jobs = picturesOf(recipes);
