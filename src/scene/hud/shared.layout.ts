import { button, group, picture, text } from '../../ui/kit/nodes';

const currency = (suffix: string, y: number) => [
  { name: `img_showgold${suffix}`, at: [-24, y], size: [20, 20] } as const,
  text(`txt_showgoldname${suffix}`, -10, y, { size: 12 }, { anchor: [0, 0.5] }),
  text(`txt_showgold${suffix}`, 48, y, { size: 12, color: '#ffffff' }, { anchor: [0, 0.5] }),
];

const targetMenu = [
  ['menu_info', '查看信息'],
  ['menu_chat', '私聊'],
  ['menu_friend', '加为好友'],
  ['menu_team', '邀请组队'],
  ['menu_guild', '邀请入会'],
  ['menu_shield', '屏敝发言'],
] as const;

/** The own head with two currencies, and beside it the target's. */
export const roleHead = group(
  'role_head',
  [
    picture('Sprite', 'GameScene/img_main_goldbg', 117, -39, {
      children: [
        button('headinfo_img', 'GameScene/head_img-00', -76, 0),
        ...currency('', 14),
        ...currency('1', -12),
        button('btn_selfbuff', 'GameScene/btn_buff', 98, 22),
      ],
    }),
    group(
      'targethead_bg',
      [
        button('target_head', 'GameScene/target_head'),
        picture('target_job', 'GameScene/target_mon', -73, 0),
        text('target_name', 20, 13, { size: 13 }),
        {
          name: 'target_hpBar',
          at: [-37, -9],
          anchor: [0, 0.5],
          image: { image: 'GameScene/target_blood.png' },
        },
        text('target_hpNum', 28, -9, { size: 11 }),
        text('target_level', -73, -24, { size: 11 }),
        button('btn_tarbuff', 'GameScene/btn_buff', 92, 22),
      ],
      { at: [410, -120], size: [210, 64], hidden: true },
    ),
    picture('target_menu', 'GameScene/target_menu', 410, -284, {
      hidden: true,
      children: [
        text('target_menu_name', 0, 106, { size: 13 }),
        ...targetMenu.map(([name, words], index) =>
          button(name, 'public/btn_ok', 0, 74 - 35 * index, {
            size: [106, 32],
            children: [text('Label', 0, 0, { text: words, size: 13 })],
          }),
        ),
      ],
    }),
  ],
  { anchor: [0, 1], edge: { left: 4, top: 4 } },
);

/** The buttons that the server shows, five to a row, from right to left. */
const SERVER_BUTTONS = [
  ['btn_vip', 'GameScene/btn_vip'],
  ['bnt_game_fl', 'GameScene/btn_fuli'],
  ['bnt_bysc', 'GameScene/btn_shop'],
  ['bnt_game_hd', 'GameScene/btn_active'],
  ['bnt_shop', 'GameScene/btn_shagnc'],
  ['btn_rank_list', 'GameScene/btn_new'],
  ['bnt_chongzi', 'GameScene/btn_recherage'],
  ['bnt_new_user', 'GameScene/btn_new_user'],
  ['btn_recharge_reward', 'GameScene/btn_recharge_first'],
  ['onLine', 'GameScene/btn_online'],
  ['btn_other1', 'GameScene/xshd1'],
  ['btn_other2', 'GameScene/zchb1'],
  ['btn_other3', 'GameScene/cz1'],
  ['btn_other4', 'GameScene/btn_active'],
  ['btn_other5', 'targetBox/zhl1'],
] as const;

/** Upper right: where the player is, the server's buttons left of it, and the list of buffs. */
export const panelNode = group(
  'panel_node',
  [
    button('bnt_show', 'GameScene/map_showbtn1', -198, -26),
    group(
      'btn_list',
      SERVER_BUTTONS.map(([name, image], index) =>
        button(name, image, -240 - 56 * (index % 5), -32 - 57 * Math.floor(index / 5), { hidden: true }),
      ),
    ),
    picture('bg_buff', 'GameScene/auctionTip_bg', -360, -200, {
      hidden: true,
      children: [
        group('list_buffinfo', [], { size: [260, 200] }),
        button('btn_closebuff', 'resources/public/btn_close (2)', 124, 104),
      ],
    }),
  ],
  { anchor: [1, 1], edge: { right: 0, top: 0 } },
);

export const miniMap = group(
  'MainTopMiniMap',
  [
    picture('miniMapNode', 'MinMapWin/minimapkuang', -92, -34, {
      size: [180, 60],
      children: [
        text('mapName', 0, 13, { size: 15 }),
        text('mapGrid', -38, -12, { size: 13, color: '#ffffff' }),
        text('mapSafe', 38, -12, { size: 13 }),
      ],
    }),
  ],
  { anchor: [1, 1], edge: { right: 0, top: 0 } },
);

const filter = (name: string, image: string, x: number) =>
  picture(name, `GameScene/${image}`, x, 92, {
    toggle: { pressed: `GameScene/${image} (2).png` },
    children: [picture('Checkmark', `GameScene/${image} (2)`)],
  });

/** The list of who and what is near, at the left edge. */
export const nearbyPanel = group(
  'simpleScreen',
  [
    group(
      'bg',
      [
        group('ToggleGroup1', [filter('btn_task', 'btn_ss_task', -64), filter('btn_hum', 'btn_ss_hum', 8)], {
          toggleGroup: {},
        }),
        group('ToggleGroup2', [filter('btn_circum', 'btn_ss_monster', -64), filter('btn_item', 'btn_ss_item', 8)], {
          toggleGroup: {},
          hidden: true,
        }),
        picture('btn_change', 'GameScene/btn_ss_change', 64, 92, {
          button: { pressed: 'GameScene/btn_ss_change (2).png' },
        }),
        group('img_screen', [
          picture('box0', 'GameScene/chat_chat'),
          picture('box1', 'GameScene/chat_chat', 0, 0, { hidden: true }),
          picture('box2', 'GameScene/chat_chat', 0, 0, { hidden: true }),
        ]),
        group('panel_task', [], { size: [196, 146] }),
      ],
      { at: [102, 0] },
    ),
    button('btn_hide', 'GameScene/btn_ss_hide', 216, 0),
    button('btn_show', 'GameScene/btn_ss_show', 14, 0, { hidden: true }),
  ],
  // Nothing lists anybody yet.
  { anchor: [0, 0.5], edge: { left: 0 }, at: [0, 86], hidden: true },
);

const attackModes = ['all', 'peace', 'couple', 'mentor', 'team', 'guild', 'red'];
export const attackModePanel = group(
  'panel_att_type',
  attackModes.map((mode, index) => button(`atttype_${mode}`, `GameScene/atttype_${mode}`, 0, 90 - 30 * index)),
  { at: [-209, -119], hidden: true },
);

/** Small signs that something waits to be read. */
export const notices = group(
  'hint_bg',
  ['showbonus', 'img_red_hint', 'img_friend_hint', 'img_team_hint', 'img_guild_hint', 'img_mail_Logo'].map(
    (name, index) => ({ name, at: [-125 + 50 * index, 0], size: [44, 44], hidden: true }) as const,
  ),
  { at: [0, -112] },
);

/** Rising hints: of items and experience, and of the character's own values. */
export const hints = [group('hintTXT', [], { at: [-135, -118] }), group('hintTXT1', [], { at: [60, -118] })];

export const ping = group(
  'ping',
  [text('caption', 0, 0, { text: 'PING：', size: 12 }, { anchor: [0, 0.5] }), text('delayLab', 64, 0, { size: 12 })],
  { anchor: [0, 1], edge: { left: 8, top: 92 }, hidden: true },
);
