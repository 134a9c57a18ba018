import { button, group, picture, text } from '../../ui/kit/nodes';
import { atBottom, ball, drugBar } from './node-specs';

/** Beside the skill pad: what the player presses most. */
const funBtn = group(
  'funBtn',
  [
    button('btn_bag0', 'GameScene/btn_bag', -32, -164, {
      children: [picture('full', 'public/hd', 20, 20, { hidden: true })],
    }),
    button('bnt_role', 'GameScene/btn_juese', -90, -164),
    button('btn_autohook', 'GameScene/guaji', -148, -164),
    button('auto_pick', 'GameScene/btn_pick', -206, -164, { hidden: true }),
    button('btn_lock', 'GameScene/btn_lock', -264, -164, { hidden: true }),
    button('petState_btn', 'GameScene/btn_petstate', -322, -164, { hidden: true }),
    button('pet_lock', 'GameScene/herolock_btn', -380, -164, { hidden: true }),
    group(
      'LayoutNode',
      [
        button('btn_get_item', 'GameScene/humma'),
        button('newHero', 'GameScene/btn_newhero', 0, 0, { hidden: true, alternate: { hidden: false } }),
        button('newHeroTreasure', 'HeroTreasureWin/icon', 0, 0, { hidden: true }),
      ],
      { anchor: [1, 0.5], size: [0, 54], at: [-5, -224], arrange: { type: 'horizontal', gap: 4, resize: true } },
    ),
  ],
  { edge: { right: 0, top: 0 }, anchor: [1, 1] },
);

/** Rows that the drawer brings in when the skill pad goes. */
const markBtnList = group(
  'markBtnList',
  [
    group('btn_btnList', [
      button('btn_social', 'GameScene/btn_shejiao', -150, 30),
      button('btn_jiaoyi', 'GameScene/btn_jiaoyi', -90, 30),
      button('btn_hanghui', 'GameScene/btn_hanghui', -30, 30),
      button('btn_set', 'GameScene/btn_set', -150, -30),
      button('btn_baitan', 'GameScene/btn_baitan', -90, -30),
      button('btn_mail', 'GameScene/btn_mail', -30, -30, { alternate: { hidden: true } }),
    ]),
  ],
  { at: [968, -170] },
);

/** The lower edge: balls, chat, drugs, attack mode. */
const chatNode = group(
  'chat_node',
  [
    picture('Sprite-001', 'GameScene/img_bottombg', -210, -274),
    picture('Sprite', 'GameScene/img_bottombg', 210, -274),
    ball('gamemain_hp_red', 'GameScene/gamemain_hp_red', 'img_hp', -376, -250),
    ball('gamemain_mp_blue', 'GameScene/gamemain_mp_blue', 'img_mp', -284, -250),
    picture('gamemain_hum_blood_bg', 'GameScene/gamemain_hum_blood_bg', -330, -250),
    text('lbl_hp', -376, -250, { size: 13 }),
    text('lbl_mp', -284, -250, { size: 13 }),
    picture('img_charlevel', 'GameScene/img_charlevel', -330, -196, {
      children: [text('lbl_level', 0, 0, { bold: true })],
    }),
    picture('img_fightPower', 'GameScene/zl', -278, -186, {
      children: [text('lbl_fightPower', 30, 0, { text: '0', color: '#ffd982' }, { anchor: [0, 0.5] })],
    }),
    picture('Sprite-002', 'ChatWin/gamemain_chat_bg', 20, -274, {
      size: [380, 18],
      children: [
        group('chatContentNode', [], { at: [0, 46], size: [370, 94] }),
        {
          name: 'img_exp',
          at: [-185, 0],
          anchor: [0, 0.5],
          size: [0, 8],
          image: { image: 'GameScene/pro_base.png', fixed: true },
        },
        text('lbl_exp', 0, 0, { size: 11 }),
      ],
    }),
    drugBar('Drug_bg', 'GameScene/drug_kuang', 0, -165),
    button('lbl_att_type', 'GameScene/atttype_peace', -209, -266),
    button('btn_target_box', 'targetBox/mb1', 240, -256),
    button('img_heroattack', 'GameScene/img_heroattack', 240, -196, { hidden: true }),
    button('heroatt_btn', 'GameScene/btn_heroheji', 296, -196, { hidden: true }),
    button('herocall_btn', 'newHero/icon_herocall', 296, -256, {
      hidden: true,
      children: [
        text('heroCallLabel', 0, -22, { text: '召唤', size: 12 }),
        picture('callMask', 'SetSkill/default_sprite_splash', 0, 0, { hidden: true, opacity: 150 }),
      ],
    }),
  ],
  { ...atBottom, alternate: { hidden: true } },
);

/** What a phone shows: everything lies under a thumb. */
export const touchHud = group(
  'typeH5',
  [
    chatNode,
    button('RankButton', 'GameScene/main_rank', 0, 0, {
      size: [54, 54],
      edge: { left: 240, top: 6 },
      alternate: { hidden: true },
    }),
    // Where skill pad and button list stand, and where they wait beyond the edge.
    group('mark1', [], { edge: { right: 0, bottom: 130 } }),
    group('mark2', [], { edge: { right: -400, bottom: 130 } }),
    group('mark3', [], { edge: { right: -400, bottom: 130 } }),
    group('mark4', [], { edge: { right: 0, bottom: 130 } }),
    group('markMainSKill', [], { at: [568, -170] }),
    markBtnList,
    group('mainBottomNode', [], atBottom),
    funBtn,
  ],
  { edge: { left: 0, right: 0, top: 0, bottom: 0 }, desktop: { hidden: true } },
);
