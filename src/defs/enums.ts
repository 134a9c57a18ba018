/** Slots of worn items, and places that an item can be put into. */
export enum U_Type {
  /** Clothes. */
  DRESS = 0,
  WEAPON = 1,
  /** Medal. */
  RIGHTHAND = 2,
  NECKLACE = 3,
  HELMET = 4,
  /** Left bracelet. */
  ARMRINGL = 5,
  /** Right bracelet. */
  ARMRINGR = 6,
  /** Left ring. */
  RINGL = 7,
  /** Right ring. */
  RINGR = 8,
  /** Amulet or poison. */
  BUJUK = 9,
  BELT = 10,
  BOOTS = 11,
  /** Gem. */
  CHARM = 12,
  /** Bamboo hat. */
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
  /** The jewellery box: 30 to 39. */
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
  /** The god-bless bag: 40 to 51. */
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
  /** Title. */
  ICON = 52,
  /** No slot: stands for any slot of the jewellery box or the god-bless bag. */
  JEWELRYGODBLESSANYPOS = 207,
  /** No slot: stands for any place. */
  ANYPOS = 208,
  /** No slot: stands for any slot of the jewellery box. */
  JEWELRYRandom = 209,
}

/** Contexts of the item window, kept in `g_OpenIdx`; they decide its buttons. */
export enum OPEN_ITEMINFO_WIN_TYPE {
  BAG = 0,
  /** Something that the player wears. */
  HUMWIN = 1,
  /** An item of the warehouse. */
  STOREWIN = 2,
  /** Chosen in the item picker, to be worn. */
  SCREENWIN = 3,
  SHOP = 4,
  /** Something that another player wears, or any other item that can only be looked at. */
  LOOKHUMWIN = 5,
  /** A potion for the main screen. */
  DRUGSET = 6,
  /** In a box of an NPC dialog. */
  NPCBOXITEM = 7,
  /** To be repaired by an NPC. */
  REPAIRITEM = 8,
  /** To be sold to an NPC. */
  SOLE = 9,
  SKILL = 11,
  /** In a deal. */
  DEALITEM = 12,
  /** To be given to an NPC. */
  SUBMITITEM = 13,
  /** An item of the hero's bag. */
  HERO = 14,
  /** Something that the hero wears. */
  HEROEQUIP = 15,
  /** A title that the player could wear. */
  TITLESELECT = 16,
  /** The title that the player wears. */
  TITLE = 17,
  /** In the jewellery box. */
  SHOUSHIWIN = 18,
  /** To be melted down by an NPC. */
  OPENBOXITEM = 19,
  /** In the god-bless bag. */
  SHOUSWIN = 20,
  /** To be offered in the auction house. */
  AUCTIONSALE = 25,
}

/** What the item picker is opened for. */
export enum SHOW_SCREEN_TYPE {
  /** Something to wear. */
  HUM = 1,
  /** A potion for the main screen. */
  DRUG = 2,
  /** An item for a box of an NPC dialog. */
  NPC_DILOG = 3,
  /** An item that an NPC repairs. */
  REPAIR = 4,
  /** An item that an NPC buys. */
  SALE = 5,
  /** An item that an NPC asks for. */
  NPC_SUBMIT = 6,
  /** Something for the hero to wear. */
  HERO = 7,
  /** An item that an NPC melts down. */
  NPC_RESOLVE = 8,
  /** An item for the god-bless bag. */
  SHENS = 9,
  /** An item for the jewellery box. */
  JEWELRY = 10,
  MY_STORE = 11,
  ON_HOOK_DRUG = 12,
  /** An item to offer for sale. */
  AUCTION = 13,
  UP_GRADE_EQUIP = 14,
  UP_GRADE_GEM = 15,
  UP_GRADE_ADD_GEM = 16,
}

/** Actions of the guild's warehouse. */
export enum NEW_INFO_TYPE {
  SAVE = 1,
  /** Takes an item out. */
  EXCHANGE = 2,
}

/** Kinds of item cells. */
export enum e_DragItem_Type {
  bagItem = 0,
  /** Warehouse. */
  wareHouseItem = 1,
  /** Deal. */
  jiaoyiItem = 2,
  /** Potions on the main screen. */
  shortcutBar = 3,
  /** Box of an NPC dialog. */
  OkBar = 4,
  /** Worn equipment. */
  HumanItem = 5,
  /** Jewellery box. */
  Shoushi = 6,
  /** God-bless bag. */
  shenyou = 7,
  /** Worn fashion clothes. */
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
  /** Rows. */
  MATRIX = '1',
  /** A wheel that the player turns. */
  ROLL = '2',
}

/** Whether the generals are called out. */
export enum HEROSUMMON_Type {
  /** Generals are chosen for fights, but not called. */
  NOSTAGE = 0,
  /** The chosen generals are called. */
  ONSTAGE = 1,
  /** No general is chosen for fights. */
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
  /** Training of a skill. */
  practice = 2,
  skill = 3,
  attribute = 4,
}

export enum UPDATE_ATTR_TYPE {
  MINUS = 0,
  /** Plus. */
  PULS = 1,
}

export enum CHAT_TYPE {
  /** All lines. */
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

/** Values of the event `ONHOOK`. Only the player's own button raises `TOGGLE`, of which the server is informed. */
export const HOOK_STATE = { OFF: '0', ON: '1', TOGGLE: '3' } as const;

/** Values of `nJobmode`. With the first and the last one, all characters are warriors of one sex. */
export const JOB_MODE = { men: 0, allJobs: 1, women: 2 } as const;
