/** A server of the list that the web service gives. */
export interface ServerEntry {
  id: number | string;
  serverName: string;
  groupName?: string;
  gameId?: number | string | null;
  serverAddr?: string;
  /** 2 for a server that accepts no logins. */
  isConnection?: number;
  selfId?: number | string;
  currencyInfos?: { curId?: number | string }[];
  [other: string]: unknown;
}

type Flag = number | string | boolean;

/** A currency line as the web service describes it. */
export interface GoldEntry {
  open?: Flag;
  id?: number;
  x?: number;
  y?: number;
  showUI?: string;
  varName?: string;
  goldName?: string;
  /** 1: also at the top of the main screen. */
  topDsp?: Flag;
}

export interface ButtonEntry {
  open?: Flag;
  color?: number;
  id?: number;
  size?: number;
  x?: number;
  y?: number;
  cmd?: string;
  name?: string;
}

export interface FunActivity {
  acty?: Record<string, Flag>;
  /** Function switches by name, such as `jiaoYi` or `hangHui`. */
  fun?: Record<string, Flag>;
  /** Defaults of the per-character settings. */
  gameConfig?: Record<string, Flag>;
  atkRange?: number;
  maxPackSize?: number;
  npcX?: number;
  npcY?: number;
  [setting: string]: unknown;
}

/** The configuration of one server, from the web service. */
export interface GameConfigWeb {
  id?: number | string;
  serverName?: string;
  port?: number | string;
  /** Key of the run-login line. */
  passWord?: string;
  funActivity?: FunActivity;
  h5DIYButtons?: ButtonEntry[] | Record<string, ButtonEntry>;
  h5DIYGolds?: GoldEntry[];
  h5NEWButtons?: { dsp?: Flag; picPath?: string; cmd?: string }[];
  /** Switches of the server's buttons on the main screen; added by the client. */
  btFun?: number[];
  serverAddr?: string;
  nListIdx?: number;
}

/** Settings of a server, copied from its `funActivity` as they came. */
export interface ServerSettings {
  /** 1 if helmets are drawn. */
  nHelmet?: number;
  nAutohook?: number | string;
  nUimode?: number;
  nSimScreen?: number | string;
  /** 1 if the main screen has a button that picks up items. */
  nAutopick?: number;
  nNpcTxtSize?: number;
  nAppTxtSize?: number;
  nH5TxtSize?: number;
  /** How fast actors move. */
  nSpeed?: number;
  /** Where photos of the chat are stored. */
  sPicUrl?: string;
  /** Who can be created: 1 everyone, 0 male warriors, 2 female warriors, others all warriors. */
  nJobmode?: number;
  nCollect?: number;
  /** Host of the voice chat. */
  sVoiceIP?: string;
  nVoicePort?: number | string;
  /** Players can send photos in the chat. */
  boPic?: Flag;
  nQuickregister?: Flag;
  nAtkRange?: number;
  boSmoot?: Flag;
  boVirtual?: Flag;
  /** The server has a voice chat. */
  boVoice?: Flag;
}

export interface CustomButton {
  boOpen: Flag;
  nColor: number;
  nIdx: number;
  nSize: number;
  nX: number;
  nY: number;
  sCmd: string;
  sName: string;
}

export interface GameGold {
  boOpen: Flag;
  nIdx: number;
  nX: number;
  nY: number;
  sShowUI: string;
  /** Name of the currency's field in `Config`. */
  sVarName: string;
  sGoldName: string;
}

/** Settings that come with the client configuration after the logon. Lists by currency have no entry 0. */
export interface CustomItemAttr {
  GameBuff?: { Name: string; Describe: string; FileIndex: number; StartIndex: number }[];
  /** Names of custom attributes. */
  CustomItemAttr?: string[];
  /** Names of the nine currencies. */
  DiyCurrencyName?: string[];
  AuctionEnable?: Flag;
  AuctionEnabledMoneyType?: Flag[];
  AuctionNeedLevel?: number[];
  AuctionNeedRenewLevel?: number[];
  AuctionTax?: number[];
  AuctionPlusPrice?: number[];
  AuctionMaxItemsPersonalLimited?: number;
  AuctionShelvesTimeLimited?: number;
}

/** Frames of one action of a model. */
export interface ActionFrames {
  start: number;
  frame: number;
  skip: number;
  ftime: number;
}
