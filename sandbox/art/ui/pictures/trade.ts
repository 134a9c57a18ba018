import { goldText } from '../../kit/lacquer';
import { symbol } from '../../kit/symbol';
import {
  always,
  button,
  card,
  closeButton,
  divider,
  dullWhenPressed,
  field,
  icon,
  iconButton,
  litWhenChosen,
  marker,
  painted,
  panel,
  type Recipe,
  row,
  slot,
  tab,
  words,
} from '../recipes';
import { openedPacket, redPacket } from '../red-packet';

/** Friends, teams, mail, red packets, and everything that is bought or sold. */

const tip = panel(360, 320);
const sideTab = (word: string) => tab(40, 84, word);
const small = (word: string) => button(110, 34, word);

const stamp = (text: string, color: string, w = 90) =>
  painted(w, 40, (g) => {
    g.translate(w / 2, 20);
    g.rotate(-0.12);
    g.strokeStyle = color;
    g.lineWidth = 2.5;
    g.strokeRect(-w / 2 + 8, -13, w - 16, 26);
    goldText(g, text, 0, 0, 16, { within: w - 24 });
  });

const pairs = (folder: string, names: readonly (readonly [string, string])[], recipe: (word: string) => Recipe) =>
  Object.fromEntries(names.map(([name, word]) => [`${folder}/${name}`, recipe(word)]));

export const trade: Record<string, Recipe> = {
  'Socialize/redPacket_bar': sideTab('红包'),
  'Socialize/friend_bar': sideTab('好友'),
  'Socialize/temp_bar': sideTab('组队'),
  'Socialize/red_pack_bg': field(640, 400),
  'Socialize/sendRedPack': small('发红包'),
  'Socialize/redpak_redbag0': redPacket(64, 'closed'),
  'Socialize/redpak_redbag1': redPacket(64, 'open'),
  'Socialize/redpak_redbag2': redPacket(64, 'empty'),
  'Socialize/redPack_rob': small('抢红包'),
  'Socialize/bg1': card(190, 160),
  'Socialize/bg2': painted(190, 160, (g) => {
    g.drawImage(card(190, 160)('up'), 0, 0);
    g.drawImage(marker(190, 160)('up'), 0, 0);
  }),
  'Socialize/redPack_had': stamp('已抢光', '#e5b45a'),
  'Socialize/playInfo_bg': tip,
  'Socialize/redpak_combobox': iconButton(28, 28, 'up', { face: 'dark', turn: 180 }),
  'Socialize/pinIcon': icon(56, 'ingot'),
  'Socialize/smallPinIcon': icon(36, 'ingot'),
  'Socialize/exitSendRedPack': small('退出'),
  'Socialize/redPack_open_bg': openedPacket(340, 420),
  'Socialize/redpak_bg': panel(520, 420, { title: '发红包', fields: [[24, 54, 472, 280]] }),
  'Socialize/f_bottomFrame': field(220, 34),
  'Socialize/teamGroup_bg': field(640, 400),
  'Socialize/f_selectEffect': marker(620, 36),
  'Socialize/friend_bg1': field(640, 400),
  'Socialize/captainIcon': icon(24, 'crown'),
  ...pairs(
    'Socialize',
    [
      ['myFriend', '我的好友'],
      ['nearPlayer', '附近玩家'],
      ['blackList', '屏蔽名单'],
    ],
    (word) => tab(110, 34, word),
  ),
  ...pairs(
    'Socialize/FriendInfoBtn',
    [
      ['f_sure', '确定'],
      ['cancel', '取消'],
      ['checkPlayer', '查看'],
      ['makeDeal', '交易'],
      ['f_deleFriend', '删除好友'],
      ['privateChat', '私聊'],
      ['inviteGroup', '邀请组队'],
      ['beBad', '拉黑'],
      ['inviteMem', '邀请入会'],
      ['addFriend', '添加好友'],
      ['f_cancelBlackList', '取消屏蔽'],
    ],
    small,
  ),
  ...pairs(
    'Socialize/teamGroup',
    [
      ['invite', '邀请'],
      ['sendPos', '发送位置'],
      ['exitTeam', '退出队伍'],
      ['t_check', '查看'],
      ['t_makeDeal', '交易'],
      ['outTeam', '踢出队伍'],
      ['createTeam', '创建队伍'],
      ['leaveTeam', '离开队伍'],
      ['inviteNumber', '邀请成员'],
      ['callTeammate', '召集队友'],
      ['applyAdd', '申请加入'],
    ],
    small,
  ),
  // These four tabs are lit without the number and dark with it.
  ...Object.fromEntries(
    (
      [
        ['near', '附近'],
        ['friend', '好友'],
        ['myTeam', '我的队伍'],
        ['nearTeam', '附近队伍'],
      ] as const
    ).flatMap(([name, word]) => [
      [`Socialize/teamGroup/${name}`, always('down', tab(110, 34, word))],
      [`Socialize/teamGroup/${name} (2)`, always('up', tab(110, 34, word))],
    ]),
  ),

  'Socialize/mail/mail_bg': panel(760, 500, { title: '' }),
  'Socialize/mail/bg_mailcontent': field(390, 400),
  'Socialize/mail/btn_delMail': small('删除邮件'),
  'Socialize/mail/btn_delReaded': small('删除已读'),
  'Socialize/mail/btn_extract': small('提取附件'),
  'Socialize/mail/btn_extract01': small('提取附件'),
  'Socialize/mail/btn_getAllItem': small('一键提取'),
  'Socialize/mail/btn_itemdel': closeButton(24),
  'Socialize/mail/icon_claimed': stamp('已领取', '#8fb98a'),
  'Socialize/mail/icon_unclaimed': stamp('待领取', '#e5b45a'),
  'Socialize/mail/mail_extract': field(380, 74),
  'Socialize/mail/mail_veiw': row(300, 62),
  'Socialize/mail/mail_veiw2': row(300, 62),
  'Socialize/mail/select_mailVeiw': always('down', row(300, 62)),
  'Socialize/mail/img_mailItem_bg': slot(56),

  'Socialize/altSocialize/bg_combobox_01': field(180, 32),
  'Socialize/altSocialize/bg_openredpack_01': openedPacket(340, 420),
  'Socialize/altSocialize/bg_redpack_01': always('down', row(200, 160)),
  'Socialize/altSocialize/bg_redpack_02': row(200, 160),
  'Socialize/altSocialize/bg_redpacksend_01': panel(520, 420),
  'Socialize/altSocialize/bg_sendredpack_01': panel(460, 420),
  'Socialize/altSocialize/bg_sendredpack_02': field(200, 60),
  'Socialize/altSocialize/bg_socialize_01': field(640, 400),
  'Socialize/altSocialize/bg_socialize_02': field(640, 400),
  'Socialize/altSocialize/btn_fun_01': tab(110, 34),
  'Socialize/altSocialize/btn_fun_02': always('down', tab(110, 34)),
  'Socialize/altSocialize/btn_fun_1': button(110, 36),
  'Socialize/altSocialize/btn_fun_2': button(86, 30),
  'Socialize/altSocialize/btn_fun_03': tab(40, 84),
  'Socialize/altSocialize/btn_fun_04': always('down', tab(40, 84)),
  'Socialize/altSocialize/btn_goleft': iconButton(34, 40, 'up', { turn: -90 }),
  'Socialize/altSocialize/btn_goright': iconButton(34, 40, 'up', { turn: 90 }),
  'Socialize/altSocialize/btn_sendpack_01': iconButton(28, 28, 'up', { face: 'dark', turn: 180 }),
  'Socialize/altSocialize/btn_sendpack_02': iconButton(28, 28, 'up', { face: 'dark' }),
  'Socialize/altSocialize/icon_line_01': divider(600, 4),
  'Socialize/altSocialize/icon_noteam': painted(160, 130, (g) => {
    symbol(g, 'pair', 40, 0, 80, { engraved: true });
    goldText(g, '暂无队伍', 80, 108, 17, { dim: true });
  }),
  'Socialize/altSocialize/icon_opendredpack_01': icon(36, 'ingot'),
  'Socialize/altSocialize/icon_opendredpack_02': icon(64, 'figure'),
  'Socialize/altSocialize/icon_redpack_01': redPacket(64, 'closed'),
  'Socialize/altSocialize/icon_redpack_02': redPacket(64, 'open'),
  'Socialize/altSocialize/icon_tianjiahaoyou': icon(40, 'plus'),
  'Socialize/altSocialize/playInfo_bg': tip,

  // Trade, stall, shops and payment.
  'makeDeal/jiaoyibg': panel(520, 460, { title: '' }),
  'MyShop/myshopwin': panel(460, 420, { title: '我的摊位', fields: [[24, 92, 412, 250]] }),
  'MyShop/img_bag_bg': slot(60),
  'MyShop/img_bag_bg1': marker(60, 60),
  'MyShop/myshopmsg': panel(400, 330, { title: '物品定价' }),
  'ShopWin/shopping_bg1': panel(860, 540, { title: '商城', fields: [[24, 100, 812, 380]] }),
  'ShopWin/select_bg': marker(190, 120),
  'ShopWin/goods': slot(64),
  'ShopWin/bg_1': card(190, 120),
  'ShopWin/bg_2': marker(190, 120),
  'ShopWin/001': divider(190, 4),
  'ShopWin/zzlb1': button(120, 38, '赞助礼包'),
  'SplitResource/Btns/btn_select0': tab(110, 38, '热销'),
  'SplitResource/Btns/btn_select1': tab(110, 38, '补给'),
  'SplitResource/Btns/btn_select2': tab(110, 38, '强化'),
  'SplitResource/Btns/btn_select3': tab(110, 38, '时装'),
  'SplitResource/Btns/btn_select4': tab(110, 38, '奇珍'),
  'SplitResource/Btns/btn_select5': button(110, 38, '充值'),
  'rechargeWin/recharge_bg3': panel(760, 500, { title: '充值', fields: [[24, 60, 712, 410]] }),
  'rechargeWin/pay_bg': panel(420, 300, { title: '' }),
  'rechargeWin/pay_wx': button(160, 44, '微信支付', 'green'),
  'rechargeWin/pay_zfb': button(160, 44, '支付宝', 'blue'),
  'rechargeWin/custom_pay_bg': panel(420, 260),
  'rechargeWin/custom_pay_cel': button(110, 38, '取消', 'dark'),
  'rechargeWin/custom_pay_ok': button(110, 38, '确认'),
  ...Object.fromEntries(
    Array.from({ length: 8 }, (_, i) => [`NewShopWin/recharge_icon${i}`, icon(72 + i * 3, i < 3 ? 'coins' : 'ingot')]),
  ),

  // Auction.
  'AuctionHouseWin/auctionHouse_bg': panel(900, 560, { title: '' }),
  'AuctionHouseWin/auction_title': words('拍卖行', 21),
  'AuctionHouseWin/noAuction_img': painted(220, 160, (g) => {
    symbol(g, 'scales', 60, 0, 100, { engraved: true });
    goldText(g, '暂无拍卖物品', 110, 134, 19, { dim: true });
  }),
  ...litWhenChosen('AuctionHouseWin/wordAuction', tab(120, 38, '世界拍卖')),
  ...litWhenChosen('AuctionHouseWin/myAuction', tab(120, 38, '我的竞拍')),
  ...litWhenChosen('AuctionHouseWin/myShelves', tab(120, 38, '我的上架')),
  'AuctionHouseWin/wordAuction_bg': field(850, 440),
  ...litWhenChosen('AuctionHouseWin/auction_all', tab(110, 38, '全部')),
  ...litWhenChosen('AuctionHouseWin/auction_equip', tab(110, 38, '装备')),
  'AuctionHouseWin/auction_equip _select': always('down', tab(110, 38, '装备')),
  ...litWhenChosen('AuctionHouseWin/auction_skill', tab(110, 38, '技能书')),
  ...litWhenChosen('AuctionHouseWin/auction_material', tab(110, 38, '材料')),
  ...litWhenChosen('AuctionHouseWin/auction_other', tab(110, 38, '其他')),
  'AuctionHouseWin/auction_blackBg': field(60, 60),
  'AuctionHouseWin/auction_black2Bg': field(60, 60),
  'AuctionHouseWin/auciton_vertical': divider(4, 34),
  'AuctionHouseWin/auction_cross': divider(680, 4),
  'AuctionHouseWin/auctionFrame1': field(150, 34),
  'AuctionHouseWin/auctionFrame2': row(150, 34),
  'AuctionHouseWin/setiing_itemFrame': slot(56),
  ...dullWhenPressed('AuctionHouseWin/auctionBid', button(72, 32, '竞拍')),
  ...dullWhenPressed('AuctionHouseWin/auctionBuy', button(72, 32, '一口价')),
  'AuctionHouseWin/auctionTip_bg': panel(440, 420),
  'AuctionHouseWin/auction_line': divider(380, 4),
  ...dullWhenPressed('AuctionHouseWin/cancel_bid', button(110, 38, '取消')),
  ...dullWhenPressed('AuctionHouseWin/suer_bid', button(110, 38, '确定')),
  'AuctionHouseWin/shelvesItem': row(260, 74),
  ...dullWhenPressed('AuctionHouseWin/auctionMoney_cut', iconButton(30, 30, 'minus')),
  ...dullWhenPressed('AuctionHouseWin/auctionMoney_add', iconButton(30, 30, 'plus')),
  ...dullWhenPressed('AuctionHouseWin/auctionCancelSale', button(110, 38, '取消寄售')),
  ...dullWhenPressed('AuctionHouseWin/auctionWordSale', button(110, 38, '世界寄售')),
  'AuctionHouseWin/auction_select_01': tab(108, 30),
  'AuctionHouseWin/auction_select_02': always('down', tab(108, 30)),
  'AuctionHouseWin/selectBg_1': tab(130, 30),
  'AuctionHouseWin/selectBg_2': always('down', tab(130, 30)),

  // The wallet.
  'crystal/crystal_bg': panel(760, 500),
  'crystal/crytal_dh': words('砂贝兑换', 21),
  'crystal/crystal_title4': words('兑换中心', 18),
  'crystal/crystal_boxtitle': row(320, 34),
  'crystal/crystal_bg1': field(700, 380),
  'crystal/crystal_kuang': field(60, 60),
  'crystal/crystal_icon1': icon(30, 'ingot'),
  'crystal/crystal_icon2': icon(30, 'ore', { second: 'iron' }),
  'crystal/crystal_icon3': icon(30, 'gem', { main: 'ice' }),
  'crystal/crystal_que': painted(30, 30, (g) => {
    g.drawImage(button(30, 30)('up'), 0, 0);
    goldText(g, '?', 15, 15, 20);
  }),
  'crystal/crystal_bg2': panel(440, 330),
  'crystal/crystal_change': icon(36, 'swap'),
  'crystal/crystal_btn': button(110, 38),
  'crystal/crystal_btn1': button(76, 32),
  'crystal/crystal_btn2': button(130, 38),
  'crystal/crystal_title6': words('兑换比例', 18),
  'crystal/crytal_bd': words('绑定钱包', 20),
  'crystal/crytal_yl': words('购买砂贝', 20),
  'crystal/crystal_login_bg': panel(420, 330, { title: '钱包登录' }),
  'crystal/crystal_celllogin_bg': panel(420, 330, { title: '手机登录' }),
  'crystal/crystal_register_bg': panel(420, 400, { title: '钱包注册' }),
  'crystal/crystal_btn_close': closeButton(34),
  'crystal/crystal_btn_login': button(150, 42, '登录'),
  'crystal/crystal_btn_code': button(100, 32, '获取验证码'),
  'crystal/crystal_btn_register': button(150, 42, '注册'),
  'crystal/crystal_title7': words('安全密码', 20),
};
