/** Slots of worn items, and places that an item can be put into. */
export enum U_Type {
  DRESS = 0,
  WEAPON = 1,
  RIGHTHAND = 2,
  NECKLACE = 3,
  HELMET = 4,
  ARMRINGL = 5,
  ARMRINGR = 6,
  RINGL = 7,
  RINGR = 8,
  BUJUK = 9,
  BELT = 10,
  BOOTS = 11,
  CHARM = 12,
  HAT = 13,
  DRUM = 14,
  HORSE = 15,
  SHIELD = 16,
  JADE = 17,
  FASHIONDRESS = 18,
  FASHIONWEAPON = 19,
  FASHIONNECKLACE = 20,
  FASHIONHELMET = 21,
  FASHIONARMRINGL = 22,
  FASHIONARMRINGR = 23,
  FASHIONRINGL = 24,
  FASHIONRINGR = 25,
  FASHIONRIGHTHAND = 26,
  FASHIONBELT = 27,
  FASHIONBOOTS = 28,
  FASHIONCHARM = 29,
  JEWELRY1 = 30,
  JEWELRY2 = 31,
  JEWELRY3 = 32,
  JEWELRY4 = 33,
  JEWELRY5 = 34,
  JEWELRY6 = 35,
  JEWELRY7 = 36,
  JEWELRY8 = 37,
  JEWELRY9 = 38,
  JEWELRY10 = 39,
  GODBLESS1 = 40,
  GODBLESS2 = 41,
  GODBLESS3 = 42,
  GODBLESS4 = 43,
  GODBLESS5 = 44,
  GODBLESS6 = 45,
  GODBLESS7 = 46,
  GODBLESS8 = 47,
  GODBLESS9 = 48,
  GODBLESS10 = 49,
  GODBLESS11 = 50,
  GODBLESS12 = 51,
  ICON = 52,
  /** These are no slots. They stand for any slot of both boxes, any place, and any slot of the jewellery box. */
  JEWELRYGODBLESSANYPOS = 207,
  ANYPOS = 208,
  JEWELRYRandom = 209,
}

/** Contexts of the item window, kept in `g_OpenIdx`; they decide its buttons. */
export enum OPEN_ITEMINFO_WIN_TYPE {
  BAG = 0,
  HUMWIN = 1,
  STOREWIN = 2,
  SCREENWIN = 3,
  SHOP = 4,
  LOOKHUMWIN = 5,
  DRUGSET = 6,
  NPCBOXITEM = 7,
  REPAIRITEM = 8,
  SOLE = 9,
  SKILL = 11,
  DEALITEM = 12,
  SUBMITITEM = 13,
  HERO = 14,
  HEROEQUIP = 15,
  TITLESELECT = 16,
  TITLE = 17,
  SHOUSHIWIN = 18,
  OPENBOXITEM = 19,
  SHOUSWIN = 20,
  AUCTIONSALE = 25,
}

/** What the item picker is opened for. */
export enum SHOW_SCREEN_TYPE {
  HUM = 1,
  DRUG = 2,
  NPC_DILOG = 3,
  REPAIR = 4,
  SALE = 5,
  NPC_SUBMIT = 6,
  HERO = 7,
  NPC_RESOLVE = 8,
  SHENS = 9,
  JEWELRY = 10,
  MY_STORE = 11,
  ON_HOOK_DRUG = 12,
  AUCTION = 13,
  UP_GRADE_EQUIP = 14,
  UP_GRADE_GEM = 15,
  UP_GRADE_ADD_GEM = 16,
}

/** Actions of the guild's warehouse. */
export enum NEW_INFO_TYPE {
  SAVE = 1,
  EXCHANGE = 2,
}

/** Kinds of item cells. */
export enum e_DragItem_Type {
  bagItem = 0,
  wareHouseItem = 1,
  jiaoyiItem = 2,
  shortcutBar = 3,
  OkBar = 4,
  HumanItem = 5,
  Shoushi = 6,
  shenyou = 7,
  fashion = 8,
}

/** Clockwise from up. */
export enum DIR_Type {
  UP = 0,
  RIGHT_UP = 1,
  RIGHT = 2,
  RIGHT_DOWN = 3,
  DOWN = 4,
  LEFT_DOWN = 5,
  LEFT = 6,
  LEFT_UP = 7,
}

/** Kinds of actors. */
export enum OBJECT_Type {
  MONSTER = 1,
  NPC = 2,
  PLAYER = 3,
}

/** What the server may allow a paralysed player to do. */
export enum PARALYSISACTIVE_Type {
  WALK = 'walk',
  RUN = 'run',
  ATTACK = 'attack',
  MAGIC = 'magic',
}

/** Layouts of the skill pad. */
export enum SKILLPAN_Type {
  MATRIX = '1',
  ROLL = '2',
}

/** Whether the generals are called out. */
export enum HEROSUMMON_Type {
  NOSTAGE = 0,
  ONSTAGE = 1,
  NOHERO = 2,
}

/** Whether one general is on stage. */
export enum HEROBATTLESTATUS_Type {
  NOSTAGE = 0,
  ONSTAGE = 1,
}

/** State of the jewellery casket. */
export enum VASKCASKETSTATE_Type {
  DISABLED = 0,
  ACTIVE = 1,
  SHOW = 2,
}

/** Kinds of `item_hint` that are not about an item. */
export enum HINT {
  experience = 1,
  practice = 2,
  skill = 3,
  attribute = 4,
}

export enum UPDATE_ATTR_TYPE {
  MINUS = 0,
  PULS = 1,
}

export enum CHAT_TYPE {
  PUBLIC = -1,
  SYSTEM = 0,
  TEAM = 1,
  PRIVATE = 2,
  GUILD = 3,
  NEARBY = 4,
  SHOUT = 6,
}

/** What the player has tapped in a chat line. */
export enum CHAT_CLICK_TYPE {
  NAME = 0,
  ITEM = 1,
  POS = 2,
}

/** Currencies; each member is the name of its field in `Config`. */
export enum GOLD_TYPE {
  g_GameCionNum = 1,
  g_bindCionNum = 2,
  g_GameGoldNum = 3,
  g_bindGoldNum = 4,
  g_GamePointNum = 5,
  g_nGameDiamond = 6,
  g_nGameGird = 7,
  g_gameGlory = 8,
  g_gamePopNum = 9,
}

/** Currencies as the shop numbers them. */
export enum SHOP_MONEY_TYPE {
  g_GameGoldNum = 0,
  g_GameCionNum = 1,
  g_GamePointNum = 2,
  g_bindCionNum = 3,
  g_bindGoldNum = 4,
  g_nGameDiamond = 5,
  g_nGameGird = 6,
}

/** Currencies as red packets number them: the index gives the `GOLD_TYPE`. */
export const REDPACK_MONEY_TYPE: readonly GOLD_TYPE[] = [
  GOLD_TYPE.g_GameGoldNum,
  GOLD_TYPE.g_GameCionNum,
  GOLD_TYPE.g_GamePointNum,
  GOLD_TYPE.g_nGameDiamond,
  GOLD_TYPE.g_nGameGird,
  GOLD_TYPE.g_gameGlory,
];

/** What the player can do with a guild in the list of all guilds. */
export enum GUILD_OPERATION_TYPE {
  apply = 0,
  join = 1,
}

/** Relation of another guild to the player's own. */
export enum RELATION_TYPE {
  NEUTRAL = 0,
  FOLLOW = 1,
  WAR = 2,
  ALLIANCE = 3,
  APPLY_ALLIACE = 4,
}

export enum PRODUCT_TYPE {
  NORMAL = 0,
  CUSTOM = 1,
}
