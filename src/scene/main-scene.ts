import { Config } from '../defs/config';
import type { MainSceneSlot } from '../defs/state/slots';
import { Button } from '../engine/button';
import { Component } from '../engine/component';
import { EventMgr } from '../engine/event-bus';
import type { Node } from '../engine/node';
import { prefabs } from '../engine/prefab';
import { send } from '../net/send';
import { GetShopItems, GetStrangeItems, requestRankDataByType, sendHeroTreasureFindList } from './net/requests';
import { WINDOWS, type WindowName, windowContents } from './windows';

/** Tab of the alternate shop that shows what is paid with money. */
const RECHARGE_TAB = 4;
const SHOP_TABS = [0, 1, 2, 3, 4];

/** Opens and closes windows by name and keeps their order. What a window shows is its own matter. */
export class MainScene extends Component implements MainSceneSlot {
  openRole = false;
  openHero = false;
  openRank = false;
  openShop = false;
  openRecharge = false;
  openGuild = false;
  openWordlGuild = false;
  openMiniMap = false;
  openNewItemInfo = false;
  openScreen = false;
  openShouShi = false;
  openShouS = false;
  openLookShouShi = false;
  openLookShouS = false;
  openHumTab = 1;

  protected override onLoad() {
    Config.MainScene = this;
    this.initMgr();
    this.initButtons();
  }

  protected override onDestroy() {
    if (Config.MainScene === this) Config.MainScene = null;
  }

  private initMgr() {
    this.listen('OPEN_NEW_ITEM_INFO', (data) => {
      if (data[0]) windowContents.openNewItemInfoWin(data);
    });
    this.listen('OPEN_SCREENWIN', ([slot, mode, extra]) => {
      const window = this.open('ScreenWin');
      if (window) windowContents.SearchItems(window, slot, mode, extra);
    });
    this.listen('OPENAUCTIONWIN', () => this.openAuctionHouseWin());
    this.listen('OPEN_LOOK_HUM', ([state]) => {
      const window = this.instanceOfMem('LookHum') ?? this.open('LookHum');
      if (window) windowContents.showPlayer(window, state);
    });
    this.listen('GAME_DLG_CMD', ({ id }) => {
      if (id === 'show_hanghui') this.onClickGuildBtn();
      if (id === 'show_hanghui_world') this.onClickGuildWorld();
    });
    this.listen('OPEN_SHOWDRUGWIN', () => this.open('DrugSetupWin'));
    this.listen('OPENUIRANKWIN', () => this.onClickRankBtn());
    this.listen('GET_HERO_TREASURE_FIND_LIST', ([items, info]) => {
      const window = this.open('HeroTreasureWin');
      if (window) windowContents.initFindView(window, items, info);
    });
    this.listen('ARMY_MATERIAL_OPEN_STORE', () => this.onClicShopBtn());
  }

  /** The buttons of the main screen that open windows. */
  private initButtons() {
    const role = () => this.onClickRole();
    const rank = () => this.onClickRankBtn();
    const bag = () => windowContents.showNewBag(!Config.g_OpenBag);
    const buttons: Record<string, () => void> = {
      'UIMain/typeH5/funBtn/btn_bag0': bag,
      'UIMain/typeH5/funBtn/bnt_role': role,
      'UIMain/typeH5/funBtn/LayoutNode/newHeroTreasure': () => send(sendHeroTreasureFindList()),
      'UIMain/typeH5/RankButton': rank,
      'UIMain/typePC/pcBottom/pc_bag': bag,
      'UIMain/typePC/pcBottom/pc_char': role,
      'UIMain/typePC/pcBottom/pc_rank_list': rank,
      'UIMain/typePC/pcBottom/pc_shop': () => this.onClicShopBtn(),
    };
    for (const [path, run] of Object.entries(buttons)) {
      const button = this.node.find(path)?.need(Button);
      if (button) button.clicked = run;
    }
  }

  // ---- the window layer

  private get UIBox() {
    return this.node.child('UIBox');
  }

  openWindow(window: Node) {
    this.UIBox?.addChild(window);
    this.bottomLayer();
  }

  /** Tells the window before it goes, so that it can end its animations. */
  closeWindow(name: string) {
    const window = this.instanceOfMem(name);
    if (!window) return;
    EventMgr.raiseEvent('REMOEV_ANI', [name]);
    window.destroy();
  }

  closeAll() {
    for (const { name } of [...(this.UIBox?.children ?? [])]) if (name !== 'dragLayer') this.closeWindow(name);
  }

  instanceOfMem(name: string): Node | undefined {
    return this.UIBox?.child(name) ?? undefined;
  }

  touchStartSetIndex(window: Node | null) {
    if (window) window.siblingIndex = -1;
    this.bottomLayer();
  }

  /** What is dragged lies over all windows. */
  private bottomLayer() {
    const layer = this.instanceOfMem('dragLayer');
    if (layer) layer.siblingIndex = -1;
  }

  private make(name: WindowName) {
    const window = prefabs.get(WINDOWS[name])?.make();
    if (!window) console.error(`no window ${name}`);
    return window;
  }

  private open(name: WindowName) {
    const window = this.make(name);
    if (window) this.openWindow(window);
    return window;
  }

  // ---- windows that buttons, keys and the server ask for

  onClickRole() {
    if (this.openRole) this.closeWindow('HumWin');
    else this.open('HumWin');
  }

  /** Opens the character window on a tab, or hides it. */
  showNewLogo(open: boolean, tab?: string) {
    const window = this.instanceOfMem('HumWin');
    if (!open) {
      if (window) window.active = false;
    } else if (window) {
      const wasHidden = !window.active;
      window.active = true;
      windowContents.showHum(window, wasHidden || !tab ? undefined : Number(tab));
    } else {
      if (tab) this.openHumTab = Number(tab);
      this.onClickRole();
    }
  }

  onClickRankBtn() {
    if (Config.isAlt) return this.onClickNewRankBtn();
    if (this.openRank) return this.closeWindow('RankWin');
    if (!this.open('RankWin')) return;
    this.openRank = true;
    send(requestRankDataByType(0));
  }

  private onClickNewRankBtn() {
    if (this.instanceOfMem('NewRankWin')) return this.closeWindow('NewRankWin');
    if (this.open('NewRankWin')) send(requestRankDataByType(0));
  }

  onClicShopBtn() {
    if (Config.isAlt) return this.onClickNewShop();
    if (this.openShop) return this.closeWindow('ShopWin');
    Config.ShopItemList = SHOP_TABS.map(() => []);
    for (const tab of SHOP_TABS) send(GetShopItems(tab));
    send(GetStrangeItems());
    this.openShop = this.open('ShopWin') !== undefined;
  }

  private onClickNewShop() {
    if (this.instanceOfMem('NewShopWin')) this.closeWindow('NewShopWin');
    else this.open('NewShopWin');
  }

  onClickRecharge(product: string) {
    const name = Config.isAlt ? 'NewShopWin' : 'RechargeWin';
    if (Config.isAlt ? this.instanceOfMem(name) : this.openRecharge) return this.closeWindow(name);
    const window = this.open(name);
    if (window) windowContents.update2Money(window, product, Config.isAlt ? RECHARGE_TAB : undefined);
  }

  /** The guild window closes itself. */
  private onClickGuildBtn() {
    console.log('openGuild', this.openGuild);
    if (this.openGuild) return;
    this.openGuild = this.open('GuildWin') !== undefined;
  }

  private onClickGuildWorld() {
    if (this.openWordlGuild) return this.closeWindow('GuildWorldWin');
    this.openWordlGuild = this.open('GuildWorldWin') !== undefined;
  }

  private openAuctionHouseWin() {
    if (!Config.g_customItemAttr?.AuctionEnable) return;
    let window = this.instanceOfMem('AuctionhouseWin');
    if (!window) {
      window = this.make(Config.isAlt ? 'AltAuctionhouseWin' : 'AuctionhouseWin');
      if (!window) return;
      this.UIBox?.addChild(window);
    }
    window.active = true;
    EventMgr.raiseEvent('AUCTION_CREATE_CURRENCY');
    EventMgr.raiseEvent('UPDATE_ALL_AUCTIONDATA');
  }

  openBonus() {
    this.open('StatebonusWin');
  }
}
