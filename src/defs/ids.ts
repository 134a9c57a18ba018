import { CM_PROVISIONAL, SM_PROVISIONAL } from './provisional/ids';

/** Message ids, client to server. */
export const CM = {
  QUERYBAGITEMS: 81,
  /** Looks at another player's equipment. */
  QUERYUSERSTATE: 82,
  /** Asks for the account's characters. */
  QUERYCHR: 100,
  NEWCHR: 101,
  DELCHR: 102,
  SELCHR: 103,
  SELECTSERVER: 104,
  QUERYDELCHR: 105,
  GETBACKDELCHR: 106,
  /** Asks another guild to take the player in. */
  NEWGUILD: 823,
  /** Shows or hides the fashion clothes. */
  SHOWFASHION: 933,
  DROPITEM: 1000,
  PICKUP: 1001,
  OPENDOOR: 1002,
  TAKEONITEM: 1003,
  TAKEOFFITEM: 1004,
  /** Uses an item. */
  EAT: 1006,
  /** Cuts up a dead monster. */
  BUTCH: 1007,
  /** Puts a skill on the skill pad, or takes it off. */
  MAGICKEYCHANGE: 1008,
  /** Leaves the world. */
  SOFTCLOSE: 1009,
  CLICKNPC: 1010,
  /** Chooses a line in an NPC dialog. */
  MERCHANTDLGSELECT: 1011,
  /** Asks what an NPC pays for an item. */
  MERCHANTQUERYSELLPRICE: 1012,
  USERSELLITEM: 1013,
  DROPGOLD: 1016,
  /** Accepts or refuses team invitations. */
  GROUPMODE: 1019,
  CREATEGROUP: 1020,
  ADDGROUPMEMBER: 1021,
  DELGROUPMEMBER: 1022,
  USERREPAIRITEM: 1023,
  MERCHANTQUERYREPAIRCOST: 1024,
  DEALTRY: 1025,
  DEALADDITEM: 1026,
  DEALDELITEM: 1027,
  DEALCANCEL: 1028,
  /** Changes the gold that the player offers in a deal. */
  DEALCHGGOLD: 1029,
  /** Confirms a deal. */
  DEALEND: 1030,
  WANTMINIMAP: 1033,
  GUILDUPDATENOTICE: 1040,
  /** Invests bonus points. */
  ADJUST_BONUS: 1043,
  /** Calls the hero, or sends him away. */
  HEROLOGON: 1050,
  OPENNEWGUILDDLG: 1065,
  GUILDMANAGEEDIT: 1066,
  GUILDMANAGERECRUIT: 1067,
  /** Accepts or refuses players who want to join. */
  GUILDMANAGEADD: 1068,
  /** Gives an item to the hero. */
  MASTERBAGTOHEROBAG: 1100,
  /** Takes an item from the hero. */
  HEROBAGTOMASTERBAG: 1101,
  HEROTAKEONITEM: 1102,
  HEROTAKEOFFITEM: 1103,
  HEROEAT: 1104,
  /** Tells the hero whom to attack. */
  HEROTARGET: 1105,
  HERODROPITEM: 1106,
  /** Player and hero strike together. */
  HEROGROUPATTACK: 1108,
  /** Switches a skill of the hero on or off. */
  HEROMAGICKEYCHANGE: 1109,
  /** Tells the hero which cell to guard. */
  HEROPROTECT: 1110,
  /** Asks for the missions of one tab. */
  GETMISSITEM: 1111,
  /** Tells whether the hero is to come, before `HEROLOGON`. */
  CONFIG: 1399,
  OPENREDPACK: 1512,
  /** Invites players, gives titles, and changes relations to other guilds. */
  GUILDOPERATE: 1786,
  /** Founds a guild. */
  GUILNEWCREATE: 1787,
  /** Asks what founding a guild costs. */
  GUILOPENNEWCREATE: 1788,
  /** Tells the pets whom to attack. */
  SLAVETARGET: 1801,
  SERVER_VERSION: 1994,
  /** Logs in with account and password. */
  IDPASSWORD: 2001,
  ADDNEWUSER: 2002,
  /** Logs in with an account of the host. */
  WECHATANDQQ: 2012,
  /** Logs in with a token. */
  CM_TEST: 2022,
  HORSERUN: 3009,
  TURN: 3010,
  WALK: 3011,
  RUN: 3013,
  HIT: 3014,
  /** Digs for ore. */
  HEAVYHIT: 3015,
  SPELL: 3017,
  /** A strong blow. */
  POWERHIT: 3018,
  /** A thrust, which reaches two cells. */
  LONGHIT: 3019,
  /** A half-moon sweep, which hits several cells. */
  WIDEHIT: 3024,
  /** A blow with the fire sword. */
  FIREHIT: 3025,
  SAY: 3030,
  /** A blow with the skill 龙影剑法. */
  TWNHIT: 3037,
  /** A blow with the skill 逐日剑法. */
  SWORDHIT: 3039,
  /** A blow with the skill 开天斩. */
  HIT66: 3066,
  GETSHOPITEMS: 5002,
  BUYSHOPITEM: 5003,
  /** Puts an item on a stack. */
  OVERLAPITEM: 5052,
  HEROOVERLAPITEM: 5053,
  /** Splits a stack. */
  PACKAGEITEM: 5058,
  HEROPACKAGEITEM: 5059,
  /** Looks at the stall of another player. */
  QUERYSELECTSHOPINFO: 5095,
  /** Gives an item to an NPC. */
  UPGRADEDLGITEM: 5105,
  /** Offers an item for sale through an NPC. */
  SELLOFFITEM: 5216,
  /** Sends the script command of a button that the server has defined. */
  GUI: 5239,
  /** Moves an item into or out of the warehouse, or asks for one more place. */
  STORAGEVIEW: 5245,
  /** Puts a potion on a stack. */
  OVERLAPDRUG: 5258,
  H5ATTACKMODE: 5573,
  GETSERVERLIST: 7280,
  /** Prepares a stall. */
  OPENMYBAITAN: 7550,
  /** Closes the stall. */
  STOPBAITAN: 7552,
  /** Puts an item into the stall. */
  ADDPAIMAIITEM: 7553,
  /** Opens the stall. */
  STARTBAITAN: 7559,
  /** Buys an item at a stall. */
  BUYBAITANITEM: 7562,
  /** Asks for the list of generals. */
  HEROLIST: 9001,
  /** Chooses a general for fights, or no longer. */
  HERO_BATTLE_ONOFF: 9003,
  /** Calls the chosen generals, or sends them away. */
  ARMY_FIGHT_ONOFF_ALL: 9009,
  /** Asks for one general in detail. */
  ARMY_ATTR: 9011,
  ARMY_TAKEONOFF_ITEM: 9013,
  /** Asks what all generals wear. */
  ARMY_TAKEON_ITEM_LIST: 9015,
  /** Opens the treasure hunt. */
  HERO_TREASURE_FIND_LIST: 9021,
  /** Draws prizes. */
  HERO_TREASURE_FIND_EXCHANGE: 9023,
  HERO_TREASURE_WAREHOUSE_LIST: 9025,
  /** Takes all prizes out of the treasure warehouse. */
  HERO_TREASURE_WAREHOUSE_ONKEY_GET: 9027,
  /** Asks what can be bought with the score of the treasure hunt. */
  HERO_TREASURE_SOCRE_LIST: 9029,
  /** Buys an item with the score of the treasure hunt. */
  HERO_TREASURE_SCORE_EXCHANGE: 9031,
  /** Asks for the materials that raise a general's level. */
  ARMY_MATERIAL_LIST: 9041,
  /** Feeds one material to a general. */
  ARMY_MATERIAL_SPECIAL: 9043,
  /** Raises a general by several levels. */
  ARMY_MATERIAL_LEVEL: 9045,
  /** Travels to the map where a material is found. */
  ARMY_MATERIAL_MOVE: 9047,
  /** Joins a player who looks for team members. */
  ZHAOMU: 10210,
  CHECK_MAP_ITEM: 12315,
  /** Gives a red packet. */
  SENDREDPACKED: 15613,
  /** Thanks for a red packet. */
  SENDREDPACKEDREPLY: 15614,
  /** Has an NPC melt an item down. */
  OPENITEMBOXEX: 16000,
  /** Changes the friends or the black list, or asks for them (`FRIEND_REQUEST`). */
  FRIENDS: 20005,
  /** Puts an item into a box of an NPC dialog, or takes it out. */
  BOXITEM: 20009,
  /** Exchanges ore for tokens of the wallet. */
  BUYCRISTAL: 25010,
  /** Exchanges tokens of the wallet for diamonds. */
  SELLCRISTAL: 25012,
  QUERYCRISTALINFO: 25015,
  /** Asks for the teams nearby. */
  GROUPLIST: 45001,
  GROUPAPPLY: 45003,
  GROUPACCEPT: 45005,
  GROUPREFUSE: 45006,
  GROUPLEAVE: 45009,
  /** Offers an item in the auction house. */
  PUTONTHESHELF: 45101,
  /** Takes an item back from the auction house. */
  OFFTHESHELF: 45102,
  /** Bids for an item. */
  PLUSAUCTIONPRICE: 45103,
  AUCTIONBUYOUT: 45104,
  AUCTIONLIST: 45105,
  /** Asks for the details of an item in the auction house. */
  AUCTIONCLIENTITEM: 45114,
  NEWRANKING: 45200,
  /** Looks at a player of a ranking. */
  RANKINGUSERSTATE: 45202,
  SERVERUNIXTIME: 45206,
  /** Asks for an actor's status. */
  GETSTATUSCHANGED: 45208,
  /** Follows a task. */
  NEWTASKOPERATE: 65080,
  GETMAIL: 65089,
  GETMAILCONTENT: 65092,
  GETMAILITEM: 65094,
  GETALLMAIL: 65096,
  DELETEMAIL: 65097,
  DELETEALLMAIL: 65098,
  /** Asks for one more place in the bag. */
  EXTENDLOCKEDBAGSLOT: 65106,
  ...CM_PROVISIONAL,
} as const;

/** Message ids, server to client. */
export const SM = {
  HORSERUN: 5,
  /** An actor charges. */
  RUSH: 6,
  /** An actor charges, and 200 ms later stands on the given cell. */
  RUSHKUNG: 7,
  /** An actor steps back. */
  BACKSTEP: 9,
  TURN: 10,
  WALK: 11,
  SITDOWN: 12,
  RUN: 13,
  HIT: 14,
  /** A player digs for ore. */
  HEAVYHIT: 15,
  BIGHIT: 16,
  SPELL: 17,
  /** A strong blow. */
  POWERHIT: 18,
  /** A thrust. */
  LONGHIT: 19,
  /** A monster comes out of the ground. */
  DIGUP: 20,
  /** A monster sinks into the ground. */
  DIGDOWN: 21,
  /** A monster throws an axe. */
  FLYAXE: 22,
  /** A monster casts a spell. */
  LIGHTING: 23,
  /** A half-moon sweep. */
  WIDEHIT: 24,
  /** A blow with the fire sword. */
  FIREHIT: 25,
  CRSHIT: 26,
  /** A dead actor lives again. */
  ALIVE: 27,
  /** The server refuses a step, and tells where the actor stands. */
  MOVEFAIL: 28,
  HIDE: 29,
  DISAPPEAR: 30,
  /** An actor was hit. */
  STRUCK: 31,
  /** An actor is dead. */
  DEATH: 32,
  /** A dead actor has become a skeleton. */
  SKELETON: 33,
  /** An actor dies. */
  NOWDEATH: 34,
  /** A blow with the skill 龙影剑法. */
  TWNHIT: 37,
  HIT43: 38,
  /** A blow with the skill 逐日剑法. */
  SWORDHIT: 39,
  /** An actor nearby says something. */
  HEAR: 40,
  /** An actor's look has changed. */
  FEATURECHANGED: 41,
  USERNAME: 42,
  /** The player has gained experience. */
  WINEXP: 44,
  LEVELUP: 45,
  /** The own actor enters the world. */
  LOGON: 50,
  NEWMAP: 51,
  ABILITY: 52,
  /** Health or mana of an actor has changed. */
  HEALTHSPELLCHANGED: 53,
  MAPDESCRIPTION: 54,
  /** How much 元宝 and how many game points the player has. */
  GAMEGOLDNAME: 55,
  /** How many diamonds and how much 灵符 the player has. */
  GAMEPOINTNAME: 56,
  HIT60: 60,
  HIT61: 61,
  HIT62: 62,
  /** A blow with the skill 开天斩. */
  HIT66: 66,
  /** An actor walks. */
  HIT100: 67,
  HIT101: 68,
  HIT102: 69,
  HIT103: 70,
  SYSMESSAGE: 100,
  GROUPMESSAGE: 101,
  /** Someone shouts. */
  CRY: 102,
  WHISPER: 103,
  GUILDMESSAGE: 104,
  /** A line that moves across the screen. */
  MOVEMESSAGE: 105,
  /** A line that stays on the screen for some seconds. */
  DELAYMESSAGE: 106,
  /** A line that is pinned at the top of the chat. */
  TOPCHATBOARDMESSAGE: 108,
  /** Lines that rise near the top of the screen. */
  MOVEUPMESSAGE: 109,
  /** A line in large letters. */
  SENDNEWLINEMSG: 110,
  ADDITEM: 200,
  BAGITEMS: 201,
  DELITEM: 202,
  UPDATEITEM: 203,
  /** An item in the treasure warehouse has changed. */
  UPDATE_XUNBAOITEM: 204,
  /** An item has left the treasure warehouse. */
  DELETE_XUNBAOITEM: 205,
  ADDMAGIC: 210,
  SENDMYMAGIC: 211,
  DELMAGIC: 212,
  PASSWD_FAIL: 503,
  NEWID_SUCCESS: 504,
  NEWID_FAIL: 505,
  GETBACKPASSWD_SUCCESS: 508,
  GETBACKPASSWD_FAIL: 509,
  QUERYCHR: 520,
  NEWCHR_SUCCESS: 521,
  NEWCHR_FAIL: 522,
  DELCHR_SUCCESS: 523,
  DELCHR_FAIL: 524,
  STARTPLAY: 525,
  STARTFAIL: 526,
  QUERYCHR_FAIL: 527,
  OUTOFCONNECTION: 528,
  /** The login was accepted. */
  PASSOK_SELECTSERVER: 529,
  /** The address and the code for the role gate. */
  SELECTSERVER_OK: 530,
  NEEDUPDATE_ACCOUNT: 531,
  UPDATEID_SUCCESS: 532,
  UPDATEID_FAIL: 533,
  QUERYDELCHR: 534,
  /** A deleted character was restored. */
  GETBAKCHAR_SUCCESS: 535,
  GETBAKCHAR_FAIL: 536,
  DROPITEM_SUCCESS: 600,
  DROPITEM_FAIL: 601,
  /** An item lies on the map. */
  ITEMSHOW: 610,
  /** An item no longer lies on the map. */
  ITEMHIDE: 611,
  OPENDOOR_OK: 612,
  OPENDOOR_LOCK: 613,
  CLOSEDOOR: 614,
  TAKEON_OK: 615,
  TAKEON_FAIL: 616,
  TAKEOFF_OK: 619,
  TAKEOFF_FAIL: 620,
  /** What the player wears. */
  SENDUSEITEMS: 621,
  /** The player leaves the map; `CHANGEMAP` follows. */
  CLEAROBJECTS: 633,
  CHANGEMAP: 634,
  /** An item was used. */
  EAT_OK: 635,
  EAT_FAIL: 636,
  /** A player cuts up a dead monster. */
  BUTCH: 637,
  /** A spell reaches its target. */
  MAGICFIRE: 638,
  MAGICFIRE_FAIL: 639,
  /** Level and training of a skill have changed. */
  MAGIC_LVEXP: 640,
  /** Durability of a worn item has changed. */
  DURACHANGE: 642,
  /** A page of an NPC dialog. */
  MERCHANTSAY: 643,
  MERCHANTDLGCLOSE: 644,
  /** An NPC asks what the player wants to sell. */
  SENDUSERSELL: 646,
  USERSELLITEM_FAIL: 649,
  SENDDETAILGOODSLIST: 652,
  CHANGENAMECOLOR: 656,
  CHARSTATUSCHANGED: 657,
  SENDNOTICE: 658,
  GROUPMODECHANGED: 659,
  CREATEGROUP_OK: 660,
  CREATEGROUP_FAIL: 661,
  GROUPADDMEM_OK: 662,
  GROUPDELMEM_OK: 663,
  GROUPADDMEM_FAIL: 664,
  GROUPDELMEM_FAIL: 665,
  GROUPCANCEL: 666,
  GROUPMEMBERS: 667,
  /** An NPC asks what he is to repair. */
  SENDUSERREPAIR: 668,
  USERREPAIRITEM_OK: 669,
  /** A deal begins. */
  DEALMENU: 673,
  DEALTRY_FAIL: 674,
  DEALADDITEM_OK: 675,
  DEALADDITEM_FAIL: 676,
  DEALDELITEM_OK: 677,
  DEALDELITEM_FAIL: 678,
  DEALCANCEL: 681,
  /** The other player offers an item in a deal. */
  DEALREMOTEADDITEM: 682,
  DEALREMOTEDELITEM: 683,
  DEALCHGGOLD_OK: 684,
  DEALCHGGOLD_FAIL: 685,
  /** The other player offers another amount of gold in a deal. */
  DEALREMOTECHGGOLD: 686,
  DEALSUCCESS: 687,
  DELITEMS: 709,
  /** Number of the minimap's picture. */
  READMINIMAP_OK: 710,
  READMINIMAP_FAIL: 711,
  CHANGEGUILDNAME: 750,
  /** The equipment of another player. */
  SENDUSERSTATE: 751,
  /** The player's accuracy, agility, evasion and recovery. */
  SUBABILITY: 752,
  OPENGUILDDLG_FAIL: 754,
  SENDGUILDMEMBERLIST: 756,
  GUILDADDMEMBER_OK: 757,
  GUILDADDMEMBER_FAIL: 758,
  GUILDDELMEMBER_OK: 759,
  GUILDDELMEMBER_FAIL: 760,
  GUILDRANKUPDATE_FAIL: 761,
  BUILDGUILD_OK: 762,
  BUILDGUILD_FAIL: 763,
  GUILDMAKEALLY_FAIL: 769,
  GUILDBREAKALLY_FAIL: 771,
  /** One of the lists of the guild window. */
  OPENNEWGUILDDLG: 785,
  OPENGUILDINFO: 786,
  /** An actor teleports out of view. */
  SPACEMOVE_HIDE: 800,
  /** An actor has teleported into view. */
  SPACEMOVE_SHOW: 801,
  /** An effect on the ground begins, such as fire. */
  SHOWEVENT: 804,
  /** An effect on the ground ends. */
  HIDEEVENT: 805,
  SPACEMOVE_HIDE2: 806,
  /** The player's bonus points. */
  ADJUST_BONUS: 811,
  /** Titles that the player owns. */
  USERICONLIST: 812,
  MASTERBAGTOHEROBAG_OK: 817,
  MASTERBAGTOHEROBAG_FAIL: 818,
  HEROBAGTOMASTERBAG_OK: 819,
  HEROBAGTOMASTERBAG_FAIL: 820,
  HEROBAGCOUNT: 821,
  /** The hero leaves the world. */
  HEROLOGOUT: 896,
  /** The hero enters the world. */
  HEROLOGON: 897,
  /** Loyalty of the hero. */
  HEROLOYAL: 898,
  HEROABILITY: 900,
  /** The hero's accuracy, agility, evasion and recovery. */
  HEROSUBABILITY: 901,
  HEROBAGITEMS: 902,
  SENDHEROUSEITEMS: 903,
  SENDMYHEROMAGIC: 904,
  HEROADDITEM: 905,
  HERODELITEM: 906,
  HEROTAKEON_OK: 907,
  HEROTAKEON_FAIL: 908,
  HEROTAKEOFF_OK: 909,
  HEROTAKEOFF_FAIL: 910,
  HEROEAT_OK: 911,
  HEROEAT_FAIL: 912,
  HEROADDMAGIC: 913,
  HERODELMAGIC: 914,
  /** The hero's anger has changed. */
  HEROANGERVALUE: 916,
  HEROLOGOUT_OK: 918,
  HERODURACHANGE: 919,
  HERODROPITEM_SUCCESS: 920,
  HERODROPITEM_FAIL: 921,
  HEROLEVELUP: 922,
  HEROWINEXP: 923,
  HEROWEIGHTCHANGED: 924,
  HEROMAGIC_LVEXP: 925,
  HEROUPDATEITEM: 927,
  HERODELITEMS: 928,
  HEROCHANGEITEM: 929,
  HEROLOGON_OK: 930,
  DELETEDELAYMESSAGE: 932,
  SHOWFASHION: 934,
  /** Names that are written on the map. */
  NAVIGATIONINFO: 1507,
  /** A red packet is announced. */
  REDPACK: 1510,
  /** The details of a red packet. */
  OPENREDPAC: 1511,
  PROGRESSBARDLG: 1516,
  /** Automatic fighting is turned on. */
  HANGUP: 1519,
  /** Automatic fighting is turned off. */
  HANGUPCLOSE: 1520,
  /** Items that an NPC dialog shows. */
  NPCITEMSHOW: 1521,
  SENDGUILDCREATESTUFF: 1789,
  SENDLEAVEGUILD: 1790,
  SERVER_VERSION: 1994,
  RANDOMCODE: 2008,
  WECHATANDQQ: 2013,
  /** The player's own charge has ended. */
  RUSHKUNG_STOP: 3007,
  /** The NPC that answers questions about missions, and the tabs of his list. */
  MISSIONNPC: 5000,
  ATTATCKMODE: 5001,
  BUYSHOPITEM_FAIL: 5005,
  SENGSHOPITEMS: 5006,
  SHOWBOX: 5011,
  OPENBOX_FAIL: 5014,
  TAKEONITEM: 5025,
  TAKEOFFITEM: 5026,
  /** Makes the player walk to a cell. */
  AUTOGOTOXY: 5027,
  /** The image packs by their index. */
  EFFECTIMAGELIST: 5049,
  SCREENEFFECT: 5051,
  OVERLAPITEM_OK: 5054,
  OVERLAPITEM_FAIL: 5055,
  HEROOVERLAPITEM_OK: 5056,
  HEROOVERLAPITEM_FAIL: 5057,
  PACKAGEITEM_OK: 5060,
  PACKAGEITEM_FAIL: 5061,
  HEROPACKAGEITEM_OK: 5062,
  HEROPACKAGEITEM_FAIL: 5063,
  /** An NPC dialog in a window of its own size. */
  OPENBIGMERCHANTBIGDLG: 5065,
  CLOSEBIGMERCHANTBIGDLG: 5066,
  /** An item has left the bag for the stall. */
  SENDADDTOMYSHOP_OK: 5087,
  QUERYSELECTSHOPINFO: 5096,
  QUERYSELECTSHOPINFO_FAIL: 5097,
  /** An NPC asks for an item. */
  OPENUPGRADEDLG: 5108,
  /** Small animations beside an actor. */
  SENDUSERICON: 5109,
  /** Address at which the player can pay. */
  SENDWEBBROWSER: 5110,
  /** An actor's shield lights up. */
  SENDSUPERSHILEDEFFECT: 5112,
  /** Chat commands that the server offers. */
  SPECIALCMD: 5118,
  /** The player returns to the character selection. */
  SOFTCLOSE: 5159,
  HEROABILITYNG: 5189,
  HEROABILITYALCOHOL: 5190,
  HEROABILITYMERIDIANS: 5191,
  /** A monster casts a spell of the second kind. */
  LIGHTINGEX: 5194,
  /** Name of a player's stall. */
  SENDSHOPNAME: 5212,
  /** An NPC asks what the player wants to offer for sale. */
  SELLOFFITEM: 5217,
  /** Nothing more can be offered for sale. */
  SELLITEM_FULL: 5219,
  SELLITEM_FAIL: 5220,
  HIT_2: 5232,
  HIT_3: 5233,
  HIT_4: 5234,
  HIT_5: 5235,
  /** How the health and mana stones work. */
  STONEVALUE: 5236,
  STORAGEVIEW: 5246,
  GETFRIENDINFO: 5249,
  ITEMDESCLIST: 5252,
  BINDGOLDCHANGED: 5256,
  /** Health of an actor has changed, with a number over its head for both gains and losses. */
  NPCHSPELLCHANGED: 5257,
  OVERLAPDRUG_OK: 5259,
  OVERLAPDRUG_FAIL: 5260,
  UPDATEITEMSCORE: 5265,
  COMBATPOWER: 5266,
  SAFEPOINT: 5298,
  SENDUSERICONGIF: 5309,
  UPDATIDCARD: 5330,
  UPDATIDCARD_FAIL: 5331,
  /** Descriptions of all sets of items. */
  TZDESCLIST: 5352,
  /** A gem was put into an item. */
  SENDSETTINGGEM_OK: 5550,
  /** Puts the player back onto the cell where the server sees him. */
  CORRECTPOINT: 5566,
  /** The login gate's first message. */
  WEBH5VERSION: 5567,
  /** A button of the main screen begins or ends to glow. */
  SENDH5TOPEFFECT: 5667,
  /** An NPC asks what he is to melt down. */
  OPENITEMBOXEX: 6000,
  /** A message of the server's scripts, such as those about sets of items. */
  LUASOCKET: 6017,
  /** Buffs of an actor. */
  NEWCHARSTATUSCHANGED: 6021,
  AUTOPICKUPITEMS: 6255,
  GETSERVERLIST: 7280,
  GETH5CONFIG: 7281,
  OPENMYBAITAN: 7551,
  ADDPAIMAIITEMFAIL: 7554,
  /** The item was put into the stall. */
  ADDPAIMAIITEMOK: 7555,
  /** A stall that the player looks at. */
  VIEWBAITAN: 7561,
  BUYBAITANITEM: 7563,
  STOPBAITAN: 7566,
  /** Opens or closes a window. */
  H5FUNCBTN: 8882,
  /** A widget for the next page of an NPC dialog. */
  OPENNEWGUI: 8886,
  /** Items that a widget of an NPC dialog shows. */
  NEWGUIITEMSHOW: 8887,
  HEROLIST: 9002,
  HERO_BATTLE_ONOFF: 9004,
  /** The player has a new general. */
  HERO_CREATE: 9008,
  ARMY_FIGHT_ONOFF_ALL: 9010,
  ARMY_ATTR: 9012,
  ARMY_TAKEONOFF_ITEM: 9014,
  ARMY_TAKEON_ITEM_LIST: 9016,
  ARMY_PROPERTY_CHANGE: 9017,
  HERO_TREASURE_FIND_LIST: 9022,
  HERO_TREASURE_FIND_EXCHANGE: 9024,
  HERO_TREASURE_WAREHOUSE_LIST: 9026,
  HERO_TREASURE_WAREHOUSE_ONKEY_GET: 9028,
  HERO_TREASURE_SOCRE_LIST: 9030,
  HERO_TREASURE_SCORE_EXCHANGE: 9032,
  ARMY_MATERIAL_LIST: 9042,
  ARMY_MATERIAL_SPECIAL: 9044,
  ARMY_MATERIAL_LEVEL: 9046,
  ARMY_MATERIAL_MOVE: 9048,
  ITEMSCORE: 9098,
  /** Base scores of items. */
  ITEMSCORETEXT: 9100,
  SERVERCLOSE: 10011,
  /** An item doesn't lie on the map any more. */
  IS_FALSE_ARTICLE: 12316,
  /** Looks of NPCs that the server has defined itself. */
  BIGDATA: 15548,
  /** An actor has green poison. */
  POISON_DECHEALTH: 17001,
  /** An actor has red poison. */
  POISON_DAMAGEARMOR: 17003,
  /** An actor is paralysed. */
  POISON_STONE: 17007,
  /** An actor took a critical hit. */
  STRUCK_BLAST: 17019,
  /** An actor was hit by the joint blow of player and hero. */
  HEROGROUPATTACK: 17022,
  /** An actor was hurt by reflected damage. */
  REBOUND: 17023,
  SERVERCONFIG: 20002,
  /** An item that a chat line links to. */
  GETITEMINFO: 20004,
  FRIENDS: 20006,
  BOXITEM: 20010,
  BUYCRISTAL: 25011,
  SELLCRISTAL: 25013,
  CRISTALINFO: 25014,
  /** Opens the wallet. */
  OPENCRISTALFORM: 25019,
  GROUPLIST: 45002,
  GROUPAPPLY: 45004,
  GROUPAPPLY_FAIL: 45007,
  GROUPACCEPT_FAIL: 45008,
  AUCTIONLIST: 45106,
  AUCTIONITEMADD: 45107,
  AUCTIONITEMREMOVE: 45108,
  AUCTIONITEMUPDATE: 45109,
  AUCTIONPUTONTHESHELF: 45110,
  AUCTIONOFFTHESHELF: 45111,
  AUCTIONPLUSPRICE: 45112,
  AUCTIONBUYOUT: 45113,
  AUCTIONCLIENTITEM: 45115,
  NEWRANKING: 45201,
  /** All items on the ground are sent again. */
  REFRESHVIEWRANGE: 45205,
  SERVERUNIXTIME: 45207,
  THROW: 65069,
  /** Global counters of the missions. */
  OPENMISSIONWINDOW: 65071,
  /** Global counters of the missions. The client may have to ask for the missions of all tabs again. */
  OPENMISSIONWINDOWEX: 65076,
  NEWTASKLIST: 65079,
  NEWTASKOPERATE: 65081,
  SENDMAILSTATE: 65090,
  SENDUSERMAIL: 65091,
  SENDUSERMAILCONTENT: 65093,
  UPDATEUSERMAILITEM: 65095,
  MAIL_OK: 65101,
  MAIL_FAIL: 65102,
  DELETEALLMAIL: 65103,
  ADDNEWMAIL: 65104,
  EXTENDBAGSLOT: 65105,
  ...SM_PROVISIONAL,
} as const;

/** Kinds of floating numbers and status words over an actor. They are never sent. */
export const ACTOR_EFFECT = {
  E_ROLE_CHANGE_HP: 100001,
  E_ROLE_CHANGE_MP: 100002,
  E_ROLE_POISONING_RED: 100003,
  E_ROLE_POISONING_GRE: 100004,
  E_ROLE_ALIVE: 100005,
  E_ROLE_LULL: 100006,
} as const;
