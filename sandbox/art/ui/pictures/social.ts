import { drawGoldText, drawPlainText } from '../../kit/lacquer';
import { drawSymbol } from '../../kit/symbol';
import { pictureJobs } from '../picture-jobs';
import {
  button,
  card,
  closeButton,
  createRecipe,
  divider,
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
import { openedPacketBackground, redPacket } from '../red-packet';

/** Friends, teams, mail and red packets. */

const playerInfoPanel = windowPanel(360, 320);
const sideTab = (word: string) => tab(40, 84, word);
const smallButton = (word: string) => button(110, 34, word);

const stamp = (text: string, color: string) =>
  createRecipe(90, 40, (g) => {
    g.translate(45, 20);
    g.rotate(-0.12);
    g.strokeStyle = color;
    g.lineWidth = 2.5;
    g.strokeRect(-37, -13, 74, 26);
    drawGoldText(g, text, 0, 0, 16, { maxWidth: 66 });
  });

const recipes: Record<string, Recipe> = {
  'Socialize/redPacket_bar': sideTab('红包'),
  'Socialize/friend_bar': sideTab('好友'),
  'Socialize/temp_bar': sideTab('组队'),
  'Socialize/red_pack_bg': insetField(640, 400),
  'Socialize/sendRedPack': smallButton('发红包'),
  'Socialize/redpak_redbag0': redPacket(64, 'closed'),
  'Socialize/redpak_redbag1': redPacket(64, 'open'),
  'Socialize/redpak_redbag2': redPacket(64, 'empty'),
  'Socialize/redPack_rob': smallButton('抢红包'),
  'Socialize/bg1': card(190, 160),
  'Socialize/bg2': createRecipe(190, 160, (g) => {
    g.drawImage(card(190, 160)('up'), 0, 0);
    g.drawImage(selectionFrame(190, 160)('up'), 0, 0);
  }),
  'Socialize/redPack_had': stamp('已抢光', '#e5b45a'),
  'Socialize/playInfo_bg': playerInfoPanel,
  'Socialize/redpak_combobox': iconButton(28, 28, 'up', { buttonColor: 'dark', rotationDegrees: 180 }),
  'Socialize/pinIcon': icon(56, 'ingot'),
  'Socialize/smallPinIcon': icon(36, 'ingot'),
  'Socialize/exitSendRedPack': smallButton('退出'),
  'Socialize/redPack_open_bg': openedPacketBackground(340, 420),
  'Socialize/redpak_bg': windowPanel(520, 420, { title: '发红包', fields: [[24, 54, 472, 280]] }),
  'Socialize/f_bottomFrame': insetField(220, 34),
  'Socialize/teamGroup_bg': insetField(640, 400),
  'Socialize/f_selectEffect': selectionFrame(620, 36),
  'Socialize/friend_bg1': insetField(640, 400),
  'Socialize/captainIcon': icon(24, 'crown'),
  'Socialize/myFriend': tab(110, 34, '我的好友'),
  'Socialize/nearPlayer': tab(110, 34, '附近玩家'),
  'Socialize/blackList': tab(110, 34, '屏蔽名单'),
  'Socialize/FriendInfoBtn/f_sure': smallButton('确定'),
  'Socialize/FriendInfoBtn/cancel': smallButton('取消'),
  'Socialize/FriendInfoBtn/checkPlayer': smallButton('查看'),
  'Socialize/FriendInfoBtn/makeDeal': smallButton('交易'),
  'Socialize/FriendInfoBtn/f_deleFriend': smallButton('删除好友'),
  'Socialize/FriendInfoBtn/privateChat': smallButton('私聊'),
  'Socialize/FriendInfoBtn/inviteGroup': smallButton('邀请组队'),
  'Socialize/FriendInfoBtn/beBad': smallButton('拉黑'),
  'Socialize/FriendInfoBtn/inviteMem': smallButton('邀请入会'),
  'Socialize/FriendInfoBtn/addFriend': smallButton('添加好友'),
  'Socialize/FriendInfoBtn/f_cancelBlackList': smallButton('取消屏蔽'),
  'Socialize/teamGroup/invite': smallButton('邀请'),
  'Socialize/teamGroup/sendPos': smallButton('发送位置'),
  'Socialize/teamGroup/exitTeam': smallButton('退出队伍'),
  'Socialize/teamGroup/t_check': smallButton('查看'),
  'Socialize/teamGroup/t_makeDeal': smallButton('交易'),
  'Socialize/teamGroup/outTeam': smallButton('踢出队伍'),
  'Socialize/teamGroup/createTeam': smallButton('创建队伍'),
  'Socialize/teamGroup/leaveTeam': smallButton('离开队伍'),
  'Socialize/teamGroup/inviteNumber': smallButton('邀请成员'),
  'Socialize/teamGroup/callTeammate': smallButton('召集队友'),
  'Socialize/teamGroup/applyAdd': smallButton('申请加入'),
  // For these four tabs the file without a number is the lit one, and "(2)" the dark one.
  'Socialize/teamGroup/near': withFixedState('down', tab(110, 34, '附近')),
  'Socialize/teamGroup/near (2)': withFixedState('up', tab(110, 34, '附近')),
  'Socialize/teamGroup/friend': withFixedState('down', tab(110, 34, '好友')),
  'Socialize/teamGroup/friend (2)': withFixedState('up', tab(110, 34, '好友')),
  'Socialize/teamGroup/myTeam': withFixedState('down', tab(110, 34, '我的队伍')),
  'Socialize/teamGroup/myTeam (2)': withFixedState('up', tab(110, 34, '我的队伍')),
  'Socialize/teamGroup/nearTeam': withFixedState('down', tab(110, 34, '附近队伍')),
  'Socialize/teamGroup/nearTeam (2)': withFixedState('up', tab(110, 34, '附近队伍')),

  'Socialize/mail/mail_bg': windowPanel(760, 500, { title: '' }),
  'Socialize/mail/bg_mailcontent': insetField(390, 400),
  'Socialize/mail/btn_delMail': smallButton('删除邮件'),
  'Socialize/mail/btn_delReaded': smallButton('删除已读'),
  'Socialize/mail/btn_extract': smallButton('提取附件'),
  'Socialize/mail/btn_extract01': smallButton('提取附件'),
  'Socialize/mail/btn_getAllItem': smallButton('一键提取'),
  'Socialize/mail/btn_itemdel': closeButton(24),
  'Socialize/mail/icon_claimed': stamp('已领取', '#8fb98a'),
  'Socialize/mail/icon_unclaimed': stamp('待领取', '#e5b45a'),
  'Socialize/mail/mail_extract': insetField(380, 74),
  'Socialize/mail/mail_veiw': listRow(300, 62),
  'Socialize/mail/mail_veiw2': listRow(300, 62),
  'Socialize/mail/select_mailVeiw': withFixedState('down', listRow(300, 62)),
  'Socialize/mail/img_mailItem_bg': itemSlot(56),

  'Socialize/altSocialize/bg_combobox_01': insetField(180, 32),
  'Socialize/altSocialize/bg_openredpack_01': openedPacketBackground(340, 420),
  'Socialize/altSocialize/bg_redpack_01': withFixedState('down', listRow(200, 160)),
  'Socialize/altSocialize/bg_redpack_02': listRow(200, 160),
  'Socialize/altSocialize/bg_redpacksend_01': windowPanel(520, 420),
  'Socialize/altSocialize/bg_sendredpack_01': windowPanel(460, 420),
  'Socialize/altSocialize/bg_sendredpack_02': insetField(200, 60),
  'Socialize/altSocialize/bg_socialize_01': insetField(640, 400),
  'Socialize/altSocialize/bg_socialize_02': insetField(640, 400),
  'Socialize/altSocialize/btn_fun_01': tab(110, 34),
  'Socialize/altSocialize/btn_fun_02': withFixedState('down', tab(110, 34)),
  'Socialize/altSocialize/btn_fun_1': button(110, 36),
  'Socialize/altSocialize/btn_fun_2': button(86, 30),
  'Socialize/altSocialize/btn_fun_03': tab(40, 84),
  'Socialize/altSocialize/btn_fun_04': withFixedState('down', tab(40, 84)),
  'Socialize/altSocialize/btn_goleft': iconButton(34, 40, 'up', { rotationDegrees: -90 }),
  'Socialize/altSocialize/btn_goright': iconButton(34, 40, 'up', { rotationDegrees: 90 }),
  'Socialize/altSocialize/btn_sendpack_01': iconButton(28, 28, 'up', { buttonColor: 'dark', rotationDegrees: 180 }),
  'Socialize/altSocialize/btn_sendpack_02': iconButton(28, 28, 'up', { buttonColor: 'dark' }),
  'Socialize/altSocialize/icon_line_01': divider(600, 4),
  'Socialize/altSocialize/icon_noteam': createRecipe(160, 130, (g) => {
    drawSymbol(g, 'pair', 40, 0, 80, { engraved: true });
    drawPlainText(g, '暂无队伍', 80, 108);
  }),
  'Socialize/altSocialize/icon_opendredpack_01': icon(36, 'ingot'),
  'Socialize/altSocialize/icon_opendredpack_02': icon(64, 'figure'),
  'Socialize/altSocialize/icon_redpack_01': redPacket(64, 'closed'),
  'Socialize/altSocialize/icon_redpack_02': redPacket(64, 'open'),
  'Socialize/altSocialize/icon_tianjiahaoyou': icon(40, 'plus'),
  'Socialize/altSocialize/playInfo_bg': playerInfoPanel,
};

export const jobs = pictureJobs(recipes);
