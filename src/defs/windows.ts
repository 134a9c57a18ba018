/** Every window of the game screen, by the name of its root node. Code that opens any other name doesn't compile. */
const windowNames = [
  // items
  'BagWin',
  'warehouseBg',
  'ScreenWin',
  'DrugSetupWin',
  'BuyGoods',
  // main screen
  'SetSkill',
  'MiniMapWin',
  'TargetBox',
  'MainAuxiliary',
  // character
  'HumWin',
  'StatebonusWin',
  'ShouShiWin',
  'ShousWin',
  'LookHum',
  'LookShouShi',
  'LookShous',
  'RankWin',
  // companions
  'HeroWin',
  'HeroBagWin',
  'NewHero',
  'HeroTreasureWin',
  // NPCs
  'NewNpcWin',
  // social
  'ChatWin',
  'chatconfigWin',
  'MainSocialize',
  'Mail',
  'GiveRedPacket',
  'RedPacketOpen',
  'RedPacketSend',
  // guild
  'GuildWin',
  'GuildWorldWin',
  // trade
  'MakeDeal',
  'MyShop',
  'OtherShop',
  'SetShopItemPrice',
  'AuctionhouseWin',
  'ShopWin',
  'RechargeWin',
  'CrystalBg',
] as const;
export type WindowName = (typeof windowNames)[number];

/** Flags that tell whether a window is open. They are never set, but read from the windows on the screen. */
export const openFlags = {
  scene: {
    openRole: 'HumWin',
    openHero: 'HeroWin',
    openRank: 'RankWin',
    openShop: 'ShopWin',
    openRecharge: 'RechargeWin',
    openGuild: 'GuildWin',
    openWordlGuild: 'GuildWorldWin',
    openMiniMap: 'MiniMapWin',
    openScreen: 'ScreenWin',
    openShouShi: 'ShouShiWin',
    openShouS: 'ShousWin',
    openLookShouShi: 'LookShouShi',
    openLookShouS: 'LookShous',
  },
  config: {
    g_OpenBag: 'BagWin',
    g_OpenStore: 'warehouseBg',
    g_OpenState: 'HumWin',
    g_OpenHeroState: 'HeroWin',
    g_OpenHeroBag: 'HeroBagWin',
    g_OpenJiaoYi: 'MakeDeal',
    g_OpenMyShop: 'MyShop',
  },
} as const satisfies Record<string, Record<string, WindowName>>;

/** Where a window opens: by itself, or in the row of windows that stand side by side, such as a shop and the bag. */
export type WindowPlace = 'alone' | 'row';

/** The same keys, each with a flag. */
type Flags<T> = { readonly [F in keyof T]: boolean };
export type SceneFlags = Flags<typeof openFlags.scene>;
export type ConfigFlags = Flags<typeof openFlags.config>;

/**
 * Property descriptors for flags such as `g_OpenBag`. These flags are never set: reading one asks whether its window is
 * open.
 */
export const flagGetters = (flags: Readonly<Record<string, WindowName>>, isOpen: (name: WindowName) => boolean) =>
  Object.fromEntries(
    Object.entries(flags).map(([flag, name]) => [flag, { get: () => isOpen(name), enumerable: true }]),
  );

/** Buttons of the main screen that open and close a window. */
export type WindowButton =
  | 'btn_bag0'
  | 'bnt_role'
  | 'btn_target_box'
  | 'RankButton'
  | 'newHeroTreasure'
  | 'btn_social'
  | 'btn_jiaoyi'
  | 'btn_hanghui'
  | 'btn_set'
  | 'btn_baitan'
  | 'btn_mail'
  | 'bnt_shop'
  | `pc_${'bag' | 'char' | 'skill_show' | 'baitan' | 'jiaoyi' | 'rank_list' | 'social' | 'hanghui'}`
  | `pc_${'mail' | 'auction' | 'set' | 'shop' | 'newHero'}`
  | 'newHero';
