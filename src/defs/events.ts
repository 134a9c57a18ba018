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
  /** The buy-out price. Only set for a bid. */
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
    /** The configuration of the chosen server has arrived. */
    ENTER_GAME_FUNCTION: GameConfigWeb;
    /** Opens the server list. */
    SHOW_CHANGE_SERVER_BAR: None;
    /** The login was accepted: the character selection follows. */
    LOGINVIEW_CHANGETO_ROLEVIEW: None;
    /** The host has uploaded a photo for the chat. */
    onGetPhotoURL: [address: string];

    // ---- world
    /** Requests now go through another connection. Those sent over the last one may be lost. */
    GATE_CHANGED: None;
    /** The player enters the world over a new connection. What depended on the last one, such as a deal, has ended. */
    ENTERS_ANEW: None;
    /** The player leaves the world, in whatever way. `Config` has not been reset yet. */
    LEAVES_WORLD: None;
    /** The own actor has entered the world. */
    CREATE_PLAYER: Omit<MessageHead, 'ident'> & { fea: TFeature; lParam2: number };
    /** The player is on another map. */
    UPDATA_MAP: [map: string, x: number, y: number, series: number];
    /** The map has loaded around the player's cell. */
    LocationLoad: [x: number, y: number];
    /** The player has reached a cell. */
    UPDATEPOS: None;
    PLAYMAPMUSIC: None;
    /** An item lies on the map. */
    UPDATE_MAP_ITEMS: TDropItem;
    /** `ALL_ITEMS_ID` in place of an id removes all items. */
    DELETE_MAP_ITEMS: [id: number, pickedByMe?: boolean];
    update_pick_item: TDropItem; // unheard
    del_pick_item: number | null; // unheard
    /** The server says on which cell an actor stands. */
    MSG_MOVE_RESULT: [id: number, x: number, y: number];
    /** The player has died. */
    ROLE_DIE: None;
    /** The player lives again. */
    ROLE_ALIVE: None;
    /** The player has a pet: its buttons appear. */
    show_petBtn: None;
    CLOSE_PETBTN: None; // never raised
    /** The player has locked a target, or released it. */
    show_target_head: boolean;
    updateTargetHp: [hp: number, maxHp: number, isPlayer?: boolean];

    // ---- play
    /** Automatic fighting: "1" turns it on, "0" off, "3" toggles it. */
    ONHOOK: string | [state: string];
    /** The last finger has left the screen. */
    ONDRAGEND: None;
    UPDATEROCKER: None;
    /** Changes between one and two joysticks. True when the settings have just been loaded. */
    SWITCH_ROCKER: true | None;
    /** The player sets out along a path: the big map draws it. */
    startCalPosTrue: None;
    /** The assistant begins to repeat the last spell. */
    SPELLUSESKILLSTART: None;
    clearSpellUseSkillTimer: None;
    /** The list of skills has changed: the assistant chooses anew. */
    UPDATE_AUTOSKILL: None;
    /** The server's settings for the assistant have arrived. */
    UPDATE_SERVERSET: None;
    /** Marks the skills that the assistant uses. */
    SETAUTOSKILLANI: None;
    /** The setting `delayShow` has changed. */
    DELAY_SHOW: unknown;

    // ---- main screen
    /** A command for the game screen, such as "exit_to_role". */
    GAME_DLG_CMD: { id: string; [detail: string]: unknown };
    /** Something waits for the player: "friend", "team", "red" (a red packet) or "guild". Its sign is shown. */
    REDHINTCHECK: string;
    /** Writes a line into the game log, as `show_log` does. */
    SHOW_LOG: [line: { txt: string; color?: string }];
    /** Writes a line into the game log. */
    show_log: [line: { txt: string; color?: string }];
    /** A line that rises on the main screen: what has changed, by how much, and a `HINT` if it is no item. */
    item_hint: [what: TClientItem | string, change: number | 'skill', kind?: number, minGain?: number];
    /** The latency in milliseconds. */
    DELAY_TIME: number;
    /** The player's abilities have changed. */
    UPDATE_ROLE_INFO: TAbility;
    RESET_HEAD_ICON: [gender: number, job: number];
    /** Buffs of the shown actor have changed; its id. */
    UPDATEBUFFINFO: number;
    /** The shown buffs count down by a second. */
    buffCountDown: None;
    UPDATE_ATT_MODE: number;
    /** The player's combat power. */
    UPDATE_POWERNUM: number;
    /** A button at the top of the main screen begins or ends to glow. */
    TOPEFFECT: [record: number, param: number, series: number];
    /** A button at the side of the main screen begins or ends to glow. */
    OTHERBTNHANDLER: [record: number, param: number, series: number];
    /** Shows the buttons for hero and generals, if the server has them. */
    SHOW_BTNHERO: None;
    HEAD_SHOW: None; // unheard
    close_target_menu: None;
    REFRESH_TARGET_HP: number; // unheard
    /** Opens the big map with this picture. */
    INIT_MINI_MAP_WIN: number;
    /** Number of the map's picture, −1 for none. */
    DRAWMINIMAP: number;
    CLOSE_MINIMAP: None;
    /** The player's cell on the minimap. */
    UPDATE_MAIN_MINI_MAP_INFO: [x: number, y: number];
    /** The player's cell, and whether it lies in a safe zone. */
    UPDATEPOS_SAFE: mainMiniMapData;
    /** After a random teleport the player walks on to the marked goal. */
    keepGo: None;
    /** The number of town stones in the bag has changed. */
    setToCtiyStone_labContent: None;
    /** The number of random teleport stones in the bag has changed. */
    setRandomStone_labContent: None;
    /** A window with animations is about to close. */
    REMOEV_ANI: [window: string];

    // ---- skill pad
    /** Loads the skill pad. */
    LOAD_MAINSKILL_PREF: None;
    /** Opens or closes the setup window of the skill pad. */
    ADD_SETSKILL_PREF: None;
    /** The skill in that slot begins to cool down. */
    SKILL_CD_ANI: number;
    /** The skills on the skill pad have changed. */
    UPDATE_ICON: [slot: number] | None;
    /** Empties the skill pad before it is drawn again. */
    REMOVE_MAGIC: None;
    /** Layout of the skill pad, a `SKILLPAN_Type`. */
    CHANGE_TYPE: string;
    /** The player's skills have changed. */
    MAGIC_REFRESH: None;

    // ---- items
    /** The player has lost an item for good; its `MakeIndex`. */
    ITEM_GONE: number;
    /** Opens the card of an item or a skill. `x` and `extra` have no effect. */
    OPEN_NEW_ITEM_INFO: [
      item: TClientItem | TClientMagic | null | undefined,
      inspected?: number | boolean,
      x?: number,
      extra?: unknown,
      buttons?: NEW_INFO_TYPE,
    ];
    CLOSE_NEW_ITEM_INFO: None;
    /** Amounts of currencies have changed. */
    UPDATE_BAG: None;
    /** All items of the bag are drawn again. */
    SHOW_BAG_ITEM_ICO: None;
    /** An item has come into the bag, or was dropped: the bag may be full, or have room again. */
    SHOW_BAG_HINT: None;
    /** Items of the warehouse have changed. */
    SHOW_STORE_ITEM_ICO: number;
    /** The potions on the main screen are drawn again. */
    SHOWDRUG_ITEMS: None;
    /** A new item that beats what is worn in that slot. */
    OFFER_EQUIPMENT: [item: TClientItem, slot: number];
    /** Both make the setup window of the drug bar draw its slots again. */
    Drug_Item_ico: None;
    Drug_Set_Items: number;
    /** One place of the bag is drawn again. The number is missing when the bag had no such item. */
    updateItemByIndex: number | None;
    updateWareHouseItemByIndex: number | string;
    /** A stack in the bag has another count. */
    CHANGE_COUNT_TEXT: TClientItem;
    /** Closes the warehouse, and the picker if it was open for an NPC. */
    CLOSEWAREHOUSE: None;
    /** The item picker searches the bag again. */
    SCREEN_REFRESH_SEARCHITEMS: None;
    /** The item picker draws its items again. */
    SCREEN_REFRESH_ITEMS: None;
    /** The item picker shows one more item. */
    SCREEN_ADD_ITEMS: TClientItem;
    /** An item leaves the item picker; its `MakeIndex`. */
    Screen_Del_Items: number;

    // ---- character
    /** What the character window shows has changed. */
    UPDATEHUM: None;
    /** The player's titles have changed. */
    UPDATEHUMICON: None;
    /** The character window turns to a tab, by its number. */
    SHOW_HUM_TAB: number;
    /** The player's fashion clothes have changed. */
    UPDATEHUMNEWDRESS: None;
    UPDATE_NAME_COLOR: number;
    UPDATE_HUMWIN_GUILDNAME: string;
    /** −1 for all slots. */
    SHOW_ITEM_ICO: number | None;
    /** Durability of a worn item has changed. */
    showDuraHum: None;
    /** The player has got or lost the jewellery box or the god-bless bag. */
    UPDATE_SELFVASKCASKETSTATE: None;
    /** Items in the jewellery box have changed. */
    SHOW_SHOUSHI_BOX: Worn;
    /** Items in the god-bless bag have changed. */
    UPDATE_SHENGXIAO: Worn;
    /** The player adds a bonus point to the attribute in that row, or takes one away. */
    UPDATE_ATTR: [row: number, change: UPDATE_ATTR_TYPE];
    /** Whether bonus points are left. */
    SHOWBONUS: boolean;
    /** The open look window shows another player. */
    OPEN_LOOK_HUM: [state: TUserStateInfo];
    UPDATERANKDATA: [rows: TSimpleRankingData[], type: number];
    /** The player of a ranking who is shown beside it. */
    UPDATERANKROLE: TUserStateInfo;

    // ---- companions
    /** The hero has come. */
    HEROCALL_OK: Answer;
    /** The hero has gone. */
    HEROEXIT_OK: None;
    UPDATE_HERO_INFO: TAbility;
    UPDATE_ANGRYVALUE: None;
    /** How the hero behaves, in the server's words. */
    HEROSTATE: string;
    /** The player presses the button that calls the generals. */
    UPDATE_CALL_INFO: None;
    /** What the hero wears has changed. */
    SHOW_HEROITEM_ICO: number;
    /** Items in the hero's bag have changed. */
    Show_HeroBag_Item_ico: number | None;
    HEROMAGIC_REFRESH: None;
    UPDATEHERO: None;
    /** The hero's fashion clothes have changed. */
    UPDATEHERONEWDRESS: None;
    GET_HERO_LIST: GeneralRecord[];
    /** A general was chosen for fights, or no longer. */
    HERO_BATTLE_ONOFF: GeneralRecord;
    /** The chosen generals were called or sent away. */
    HERO_FIGHT_ONOFF: unknown;
    /** Asks for the list of generals and opens their window. */
    HERO_CREATE: None;
    /** One general in detail. */
    ARMY_ATTR: GeneralDetail;
    /** `reqS` is the requested step: 1 puts the item on, 0 takes it off. `respS` is 1 if it was done. */
    ARMY_TAKEONOFF_ITEM: { reqS: number; respS: number; itemId: number; armyID?: number };
    /** What all generals wear. */
    ARMY_TAKEON_ITEM_LIST: GeneralDetail[];
    ARMY_PROPERTY_CHANGE: { attri: GeneralAttributes; armyID: number };
    UPDATE_HERO_BASE_INFO: GeneralLevel & { aid?: number };
    /** Materials that raise a general's level, and where to find them. */
    ARMY_MATERIAL_LIST: { items: TClientItem[]; mapList: MaterialSource[] };
    /** A general has got one material. */
    ARMY_MATERIAL_SPECIAL: GeneralLevel & { aid?: number; slot?: number };
    /** A general was raised by several levels. */
    ARMY_MATERIAL_LEVEL: GeneralLevel & { aid?: number };
    /** The player travels to the map where a material is found. */
    ARMY_MATERIAL_MOVE: None;
    /** Opens the shop, which sells the material. */
    ARMY_MATERIAL_OPEN_STORE: None;
    UPDATE_ARMY_BAG: None;
    /** Prizes were drawn in the treasure hunt. */
    UPDATE_FIND_EXCHANGE_DATA: [result: TreasureDraw, draws: number];
    /** Tickets for the treasure hunt that the player owns. */
    UPDATE_FIND_TICKET_DATA: number;
    GET_HERO_TREASURE_WAREHOUSE_LIST: [items: TClientItem[]];
    /** All prizes were taken out of the treasure warehouse. */
    GET_HERO_TREASURE_WEAR_HOUSE_GET: None;
    /** A prize was taken out of the treasure warehouse. */
    GET_HERO_TREASURE_WAREHOUSE_RECEIVE: [item: TClientItem];
    /** A prize in the treasure warehouse has another count. */
    GET_HERO_TREASURE_WAREHOUSE_RECEIVE_UPDATE: [item: TClientItem];
    GET_HERO_TREASURE_SCORE_LIST: [items: TClientItem[], entries: ScoreGood[]];
    GET_HERO_TREASURE_SCORE_EXCHANGE: [result: ScoreExchange];

    // ---- NPC dialogs and tasks
    /** The new item in a box of the dialog, or none. */
    DRAW_NPC_ITEMS: { box: number; item: TClientItem | null };

    // ---- chat and social
    /** A new line for the chat. With `seconds` it is pinned at the top for that time. */
    NEW_CHAT_MSG: [line: ChatMsgData, seconds?: number];
    /** A chat line was stored and can be shown. */
    CHAT_LINE: ChatData;
    HIDE_CHAT_WIN: None;
    /** The chat commands have arrived. */
    SETCMDLIST: None;
    /** The player has tapped a name in the chat: he writes to that player. */
    GET_CHAT_NAME: string;
    /** Opens the chat with the beginning of a whisper. */
    SHOW_CHAT_DLG: { name: string; is: boolean };
    SHOW_CHAT_NODE: boolean;
    VOICE_EVENT: string;
    UPDATE_FRIEND_LIST: None;
    /** The player opens the requests for friendship. */
    FRIEND_APPLY: None;
    UPDATE_TEAMLIST: None;
    /** The player opens the requests to join his team. */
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
    /** The text of a mail has arrived (`isAnswer`), or its attachments have changed. */
    GET_MAIL_CONTENT: { mail: TClientMailViewInf; isAnswer: boolean };
    UPDATE_MAIL_STATE: { mail: TClientMailViewInf; tag: number };
    DELETE_ALL_MAIL: number[];
    /** The red packets have changed, for the list. */
    MAIN_GETREDPACKLIST: None;
    /** The red packets have changed, for the window that gives them. */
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
    /** The auction house shows its currencies. */
    AUCTION_CREATE_CURRENCY: None;
    /** All items of the auction house were received. */
    UPDATE_ALL_AUCTIONDATA: None;
    /** A bid or a purchase of the player was accepted. */
    UPDATEWORDAUCITON: None;
    /** Items for which the player bids have changed. */
    UPDATEMYAUCTIONWIN: None;
    /** The player's own offers have changed. */
    UPDATEMYSHELVESINFO: None;
    /** The bag has changed: other items can be offered. */
    UPDATEBAGLISTONMYSHELVES: None;
    /** The player has another amount of this currency. */
    UPDATEAUCTIONHOUSEMONEY: GOLD_TYPE;
    OPEN_BIDORBUY_WIN: BidRecord;
    /** Offers of the auction house count down by a second. */
    AUCTIONITEM_COUNTDOWN: None;
    /** The player's own offers count down by a second. */
    SHELVESITEM_COUNTDOWN: None;
    /** Prices that the player can't pay get another colour. */
    AUCTIONITEM_UPDATEBUYCOLOR: None;
    /** Offers of the auction house are drawn again. */
    UPDATEITEMDATA: None;
    /** The player's own offers are drawn again. */
    UPDATESHELVESITEMDATA: None;
    UPDATESALEAUCTIONITEM: None;
    CLOSEAUCTIONBIDTIP: None;
    CLOSESALEAUCTIONTIP: None;
    /** A stack was split for the auction house; `MakeIndex` of the new one. */
    SENDWORDSHELVESONITEMBREAKUP: number;
    /** The other player's offer in a deal has changed. */
    UPDATE_HUM_LIST_REFRESH: None;
    /** The player's own offer in a deal has changed. */
    UPDATE_ME_LIST_REFRESH: None;
    /** Gold that the player offers in a deal. */
    SHOW_ME_GOLD: number;
    /** Gold that the other player offers in a deal. */
    SHOW_HUM_GOLD: number;
    /** Items at the player's own stall have changed. */
    UPDATE_SHOP_LIST: None;
    /** Items at another player's stall have changed. */
    Update_Look_S_List: None;
    /** An actor's stall has opened or closed. */
    ONSURECOMFIRMFROMSVR: { id: number; data: number };
    /** The server has answered the request to put an item into the stall. */
    ADDSHOPITEMCONFIRMFROMSVR: { code: number; record: number };
    /** Goods of the shop have arrived; `kind` is their page. */
    UPDATE_ITEMS: { kind: number };
    UPDATE_CRYSTAL: [info: string];
    /** The wallet's amounts have changed, or its texts. */
    UPDATE_KXNINFO: [text: string, kind: number] | None;
  }
}
