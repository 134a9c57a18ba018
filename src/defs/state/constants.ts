import { emojiKeys } from '../emoji.data';
import { U_Type } from '../enums';

/** Image packs of NPC dialogs by index; 27 has none. */
const npcPackNames =
  'Icon Items DnItems Prguse Prguse2 Prguse3 Items1 DoItems1 UI1 UI3 GamePlan Magic Magic2 Magic3 Magic4 Magic5 Magic6 Magic7 Magic8 Magic9 Magic10 magic7-16 Magic8-16 Magicico UI2 StateEffect Face  Npcface';

/** Fixed values that are read through `Config`. */
export const constants = {
  // Kept for their names: the client itself uses `U_Type`.
  U_DRESS: U_Type.DRESS,
  U_WEAPON: U_Type.WEAPON,
  U_HELMET: U_Type.HELMET,
  U_ARMRINGL: U_Type.ARMRINGL,
  U_ARMRINGR: U_Type.ARMRINGR,
  U_RINGL: U_Type.RINGL,
  U_RINGR: U_Type.RINGR,
  U_SHIELD: U_Type.SHIELD,
  U_FASHIONDRESS: U_Type.FASHIONDRESS,
  U_FASHIONWEAPON: U_Type.FASHIONWEAPON,
  U_FASHIONHELMET: U_Type.FASHIONHELMET,
  U_FASHIONARMRINGL: U_Type.FASHIONARMRINGL,
  U_FASHIONARMRINGR: U_Type.FASHIONARMRINGR,
  U_FASHIONRINGL: U_Type.FASHIONRINGL,
  U_FASHIONRINGR: U_Type.FASHIONRINGR,
  U_ICON: U_Type.ICON,

  /** Door states of a castle gate. */
  dsOpen: 0,
  dsClose: 1,
  dsBroken: 2,
  clLime: '#00FF00',
  clAqua: '#00FFFF',
  clYellow: '#FFFF00',
  clGray: '#808080',
  clWhite: '#FFFFFF',

  /** Bytes of an item in the server's lists. */
  g_itemSize: 1160,
  /** Slots of the list of generals. */
  maxTakeHero: 10,
  /** Most generals that can be called at once. */
  maxHeroOnStage: 10,
  /** Least rows of a general's equipment list. */
  maxWujBagL: 30,
  /** Frames between two rounds of the chat queues. */
  CHAT_TASK_NUM: 10,
  /** Layer bit of what is drawn on the map. */
  canvas_19: 1 << 19,

  defaultPath: 'data/',
  /** Replaces `defaultPath` for default looks while `openDefaultRes` is set. */
  defaultResPath: 'DefaultRes/',
  npc_img_name: 'gameres/png/npc_di.png',
  g_imgNpcPak: npcPackNames.split(' '),
  /** Keys of the 47 emoji, which are also the frames of their sheet. */
  g_face_list: [...emojiKeys],

  /** Buttons of the main screen and the command that each sends. */
  g_GameMainBtnResList: {
    btn_vip: '会员',
    bnt_new_user: '藏宝阁',
    btn_rank_list: '排行榜',
    bnt_chongzi: '充值链接',
    bnt_game_hd: '活动介绍',
    bnt_game_fl: '福利大厅',
    btn_recharge_reward: '首冲奖励',
    bnt_bysc: '钻石商城',
    onLine: '在线领奖',
  },
  g_GameMainOtherBtns: {
    btn_other1: '限时活动',
    btn_other2: '红包',
    btn_other3: '充值',
    btn_other4: '首领',
    btn_other5: '召唤令',
  },
} as const;
