import type { GOLD_TYPE, NEW_INFO_TYPE, UPDATE_ATTR_TYPE } from './enums';
import type { TAbility } from './records/ability';
import type { TFeature } from './records/actor';
import type { ChatData, ChatMsgData } from './records/chat';
import type { TDropItem } from './records/drop-item';
import type { GeneralAttributes, GeneralDetail, GeneralLevel, GeneralRecord, MaterialSource } from './records/general';
import type { TClientItem } from './records/item';
import type { TClientMagic } from './records/magic';
import type { TClientMailViewInf } from './records/mail';
import type { ScoreExchange, ScoreGood, TreasureDraw } from './records/treasure';
import type { mainMiniMapData } from './records/ui';
import type { TSimpleRankingData, TUserStateInfo } from './records/user-state';
import type { GameConfigWeb } from './state/server-config.types';

/** Header of a server message, for events that pass it on. */
export interface MessageHead {
  ident: number;
  record: number;
  param: number;
  tag: number;
  series: number;
}
type Answer = [head: MessageHead, body: string];

/** A bid or a purchase that the player has yet to confirm. */
export interface BidRecord {
  title: string;
  itemData?: TClientItem;
  itemName: string;
  itemNameColor: string;
  priceMoney: number;
  onceMoney?: number;
  orderID: number;
  moneyColor: string;
  moneyType: GOLD_TYPE;
  isBid: boolean;
}

type Worn = [list: (TClientItem | null)[]];
type None = undefined;

/**
 * Event name to event data. An event whose data has a type of another folder, such as an actor, is declared in that
 * folder in the same way. An event marked "unheard" is kept for its name: nothing in the client listens to it.
 */
declare module '../engine/event-bus' {
  interface GameEvents {
    // ---- start-up
    ENTER_GAME_FUNCTION: GameConfigWeb;
    SHOW_CHANGE_SERVER_BAR: None;
    LOGINVIEW_CHANGETO_ROLEVIEW: None;
    onGetPhotoURL: [address: string];

    // ---- world
    /** Requests now go through another connection. Those sent over the last one may be lost. */
    GATE_CHANGED: None;
    /** The player enters the world over a new connection. What depended on the last one, such as a deal, has ended. */
    ENTERS_ANEW: None;
    /** The player leaves the world, in whatever way. `Config` has not been reset yet. */
    LEAVES_WORLD: None;
    CREATE_PLAYER: Omit<MessageHead, 'ident'> & { fea: TFeature; lParam2: number };
    UPDATA_MAP: [map: string, x: number, y: number, series: number];
    LocationLoad: [x: number, y: number];
    UPDATEPOS: None;
    PLAYMAPMUSIC: None;
    UPDATE_MAP_ITEMS: TDropItem;
    /** `ALL_ITEMS` in place of an id removes all items. */
    DELETE_MAP_ITEMS: [id: number, pickedByMe?: boolean];
    update_pick_item: TDropItem; // unheard
    del_pick_item: number | null; // unheard
    MSG_MOVE_RESULT: [id: number, x: number, y: number];
    ROLE_DIE: None;
    ROLE_ALIVE: None;
    show_petBtn: None;
    CLOSE_PETBTN: None; // never raised
    show_target_head: boolean;
    updateTargetHp: [hp: number, maxHp: number, isPlayer?: boolean];

    // ---- play
    /** Automatic fighting: "1" turns it on, "0" off, "3" toggles it. */
    ONHOOK: string | [state: string];
    ONDRAGEND: None;
    UPDATEROCKER: None;
    SWITCH_ROCKER: true | None;
    startCalPosTrue: None;
    SPELLUSESKILLSTART: None;
    clearSpellUseSkillTimer: None;
    UPDATE_AUTOSKILL: None;
    UPDATE_SERVERSET: None;
    SETAUTOSKILLANI: None;
    DELAY_SHOW: unknown;

    // ---- main screen
    GAME_DLG_CMD: { id: string; [detail: string]: unknown };
    /** Something waits for the player: "friend", "team", "red" (a red packet) or "guild". Its sign is shown. */
    REDHINTCHECK: string;
    /** Both write a line into the game log. */
    SHOW_LOG: [line: { txt: string; color?: string }];
    show_log: [line: { txt: string; color?: string }];
    item_hint: [what: TClientItem | string, change: number | 'skill', kind?: number, least?: number];
    /** The latency in milliseconds. */
    DELAY_TIME: number;
    UPDATE_ROLE_INFO: TAbility;
    RESET_HEAD_ICON: [gender: number, job: number];
    UPDATEBUFFINFO: number;
    buffCountDown: None;
    UPDATE_ATT_MODE: number;
    UPDATE_POWERNUM: number;
    TOPEFFECT: [record: number, param: number, series: number];
    OTHERBTNHANDLER: [record: number, param: number, series: number];
    SHOW_BTNHERO: None;
    HEAD_SHOW: None; // unheard
    close_target_menu: None;
    REFRESH_TARGET_HP: number; // unheard
    INIT_MINI_MAP_WIN: number;
    /** Number of the map's picture, −1 for none. */
    DRAWMINIMAP: number;
    CLOSE_MINIMAP: None;
    UPDATE_MAIN_MINI_MAP_INFO: [x: number, y: number];
    UPDATEPOS_SAFE: mainMiniMapData;
    keepGo: None;
    setToCtiyStone_labContent: None;
    setRandomStone_labContent: None;
    /** A window with animations is about to close. */
    REMOEV_ANI: [window: string];

    // ---- skill pad
    LOAD_MAINSKILL_PREF: None;
    ADD_SETSKILL_PREF: None;
    SKILL_CD_ANI: number;
    UPDATE_ICON: [slot: number] | None;
    REMOVE_MAGIC: None;
    CHANGE_TYPE: string;
    MAGIC_REFRESH: None;

    // ---- items
    /** The player has lost an item for good; its `MakeIndex`. */
    ITEM_GONE: number;
    OPEN_NEW_ITEM_INFO: [
      item: TClientItem | TClientMagic | null | undefined,
      inspected?: number | boolean,
      x?: number,
      extra?: unknown,
      buttons?: NEW_INFO_TYPE,
    ];
    CLOSE_NEW_ITEM_INFO: None;
    UPDATE_BAG: None;
    SHOW_BAG_ITEM_ICO: None;
    SHOW_BAG_HINT: None;
    SHOW_STORE_ITEM_ICO: number;
    SHOWDRUG_ITEMS: None;
    /** A new item that beats what is worn in that slot. */
    OFFER_EQUIPMENT: [item: TClientItem, slot: number];
    /** Both make the setup window of the drug bar draw its slots again. */
    Drug_Item_ico: None;
    Drug_Set_Items: number;
    updateItemByIndex: number | None;
    updateWareHouseItemByIndex: number | string;
    CHANGE_COUNT_TEXT: TClientItem;
    CLOSEWAREHOUSE: None;
    SCREEN_REFRESH_SEARCHITEMS: None;
    SCREEN_REFRESH_ITEMS: None;
    SCREEN_ADD_ITEMS: TClientItem;
    Screen_Del_Items: number;

    // ---- character
    UPDATEHUM: None;
    UPDATEHUMICON: None;
    /** The character window turns to a tab, by its number. */
    SHOW_HUM_TAB: number;
    UPDATEHUMNEWDRESS: None;
    UPDATE_NAME_COLOR: number;
    UPDATE_HUMWIN_GUILDNAME: string;
    /** −1 for all slots. */
    SHOW_ITEM_ICO: number | None;
    showDuraHum: None;
    UPDATE_SELFVASKCASKETSTATE: None;
    SHOW_SHOUSHI_BOX: Worn;
    UPDATE_SHENGXIAO: Worn;
    UPDATE_ATTR: [row: number, change: UPDATE_ATTR_TYPE];
    SHOWBONUS: boolean;
    OPEN_LOOK_HUM: [state: TUserStateInfo];
    UPDATERANKDATA: [rows: TSimpleRankingData[], type: number];
    UPDATERANKROLE: TUserStateInfo;

    // ---- companions
    HEROCALL_OK: Answer;
    HEROEXIT_OK: None;
    UPDATE_HERO_INFO: TAbility;
    UPDATE_ANGRYVALUE: None;
    HEROSTATE: string;
    UPDATE_CALL_INFO: None;
    SHOW_HEROITEM_ICO: number;
    Show_HeroBag_Item_ico: number | None;
    HEROMAGIC_REFRESH: None;
    UPDATEHERO: None;
    UPDATEHERONEWDRESS: None;
    GET_HERO_LIST: GeneralRecord[];
    HERO_BATTLE_ONOFF: GeneralRecord;
    HERO_FIGHT_ONOFF: unknown;
    HERO_CREATE: None;
    ARMY_ATTR: GeneralDetail;
    /** `reqS` is the requested step: 1 puts the item on, 0 takes it off. `respS` is 1 if it was done. */
    ARMY_TAKEONOFF_ITEM: { reqS: number; respS: number; itemId: number; armyID?: number };
    ARMY_TAKEON_ITEM_LIST: GeneralDetail[];
    ARMY_PROPERTY_CHANGE: { attri: GeneralAttributes; armyID: number };
    UPDATE_HERO_BASE_INFO: GeneralLevel & { aid?: number };
    ARMY_MATERIAL_LIST: { items: TClientItem[]; mapList: MaterialSource[] };
    ARMY_MATERIAL_SPECIAL: GeneralLevel & { aid?: number; slot?: number };
    ARMY_MATERIAL_LEVEL: GeneralLevel & { aid?: number };
    ARMY_MATERIAL_MOVE: None;
    ARMY_MATERIAL_OPEN_STORE: None;
    UPDATE_ARMY_BAG: None;
    UPDATE_FIND_EXCHANGE_DATA: [result: TreasureDraw, draws: number];
    UPDATE_FIND_TICKET_DATA: number;
    GET_HERO_TREASURE_WAREHOUSE_LIST: [items: TClientItem[]];
    GET_HERO_TREASURE_WEAR_HOUSE_GET: None;
    GET_HERO_TREASURE_WAREHOUSE_RECEIVE: [item: TClientItem];
    GET_HERO_TREASURE_WAREHOUSE_RECEIVE_UPDATE: [item: TClientItem];
    GET_HERO_TREASURE_SCORE_LIST: [items: TClientItem[], entries: ScoreGood[]];
    GET_HERO_TREASURE_SCORE_EXCHANGE: [result: ScoreExchange];

    // ---- NPC dialogs and tasks
    /** The new item in a box of the dialog, or none. */
    DRAW_NPC_ITEMS: { box: number; item: TClientItem | null };

    // ---- chat and social
    NEW_CHAT_MSG: [line: ChatMsgData, seconds?: number];
    /** A chat line was stored and can be shown. */
    CHAT_LINE: ChatData;
    HIDE_CHAT_WIN: None;
    SETCMDLIST: None;
    GET_CHAT_NAME: string;
    SHOW_CHAT_DLG: { name: string; is: boolean };
    SHOW_CHAT_NODE: boolean;
    VOICE_EVENT: string;
    UPDATE_FRIEND_LIST: None;
    FRIEND_APPLY: None;
    UPDATE_TEAMLIST: None;
    SHOW_APPLY_TEAM_TIP: None;
    /** The server's reason, and the player whom it is about. */
    CREATETEAM_FAILD: [reason: number, name: string];
    CREATETEAM_OK: None;
    /** How many mails are unread. */
    GET_USER_MAIL: number;
    NEW_MAIL_NOTICE: number;
    /** The list of mails is requested again. */
    MAILS_FORGOTTEN: None;
    ADD_NEW_MAIL: { mail: TClientMailViewInf };
    GET_MAIL_CONTENT: { mail: TClientMailViewInf };
    UPDATE_MAIL_STATE: { mail: TClientMailViewInf; tag: number };
    DELETE_ALL_MAIL: number[];
    MAIN_GETREDPACKLIST: None;
    SEND_GETREDPACKLIST: None;
    /** The player's own share, 0 without one. */
    OPENREDPACK: number;

    // ---- guild
    /** The player has no guild any more. */
    REMOVE_HANGHUI_DLG: None;
    /** Something has changed that the open guild window may be showing. */
    GUILD_NEWS: None;
    UPDATE_GUILD_INFO: None;
    UPDATE_GUILD_CHAT: None;
    UPDATE_GUALD_USER: None;
    UPDATE_GUALD_TITLE: None;
    UPDATE_APPLYLIST: string;
    UPDATA_RELATIONLIST: None;
    UPDATE_WORLD_LIST: None;
    /** Gold, "|" and the item that founding a guild costs. */
    UPDATE_CREATGUILD: string;
    SAVE_ITEM_TO_GUILDWAREHOUSE: TClientItem;
    EXCHANGE_ITEM_OUT_GUILDWAREHOUSE: TClientItem;

    // ---- trade
    OPENAUCTIONWIN: None;
    CLOSEAUCTIONHOUSEWIN: None;
    AUCTION_CREATE_CURRENCY: None;
    UPDATE_ALL_AUCTIONDATA: None;
    UPDATEWORDAUCITON: None;
    UPDATEMYAUCTIONWIN: None;
    UPDATEMYSHELVESINFO: None;
    UPDATEBAGLISTONMYSHELVES: None;
    UPDATEAUCTIONHOUSEMONEY: GOLD_TYPE;
    OPEN_BIDORBUY_WIN: BidRecord;
    AUCTIONITEM_COUNTDOWN: None;
    SHELVESITEM_COUNTDOWN: None;
    AUCTIONITEM_UPDATEBUYCOLOR: None;
    UPDATEITEMDATA: None;
    UPDATESHELVESITEMDATA: None;
    UPDATESALEAUCTIONITEM: None;
    CLOSEAUCTIONBIDTIP: None;
    CLOSESALEAUCTIONTIP: None;
    SENDWORDSHELVESONITEMBREAKUP: number;
    UPDATE_HUM_LIST_REFRESH: None;
    UPDATE_ME_LIST_REFRESH: None;
    SHOW_ME_GOLD: number;
    SHOW_HUM_GOLD: number;
    UPDATE_SHOP_LIST: None;
    Update_Look_S_List: None;
    ONSURECOMFIRMFROMSVR: { id: number; data: number };
    ADDSHOPITEMCONFIRMFROMSVR: { code: number; record: number };
    UPDATE_ITEMS: { kind: number };
    UPDATE_CRYSTAL: [info: string];
    UPDATE_KXNINFO: [text: string, kind: number] | None;
  }
}
