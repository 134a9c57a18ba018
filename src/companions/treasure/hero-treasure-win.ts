import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import type { TClientItem } from '../../defs/records/item';
import type { TreasureHunt } from '../../defs/records/treasure';
import type { Toggle, ToggleGroup } from '../../engine/controls/toggle';
import { prefab } from '../../engine/tree/prefab';
import type { Handlers } from '../../net/dispatcher';
import { send } from '../../net/send';
import { GameWindow, tabs, windowFrame } from '../../ui/kit/index';
import { isStillWanted } from '../../ui/opening';
import type { WindowDefinition } from '../../ui/windows';
import { refreshBalances } from './draws';
import { type FindView, findView } from './find-view';
import { sendHeroTreasureFindList, sendHeroTreasureScoreList, sendHeroTreasureWarehouseList } from './requests';
import { type ScoreView, scoreView } from './score-view';
import { type WarehouseView, warehouseView } from './warehouse-view';

/** Indexes of the three tabs and their views. */
const HUNT_VIEW = 0;
const WAREHOUSE_VIEW = 1;
const SCORE_VIEW = 2;

const treasureLayout = windowFrame('HeroTreasureWin', { title: '新 服 活 动', size: [930, 532] }, [
  tabs('tabs', ['英雄寻宝', '英雄仓库', '积分兑换'], [-381, 196], 'tabbarButtonClick', { width: 120 }),
  { name: 'findView', prefab: findView, at: [0, -30], bind: 'findView' },
  { name: 'warehouseView', prefab: warehouseView, at: [0, -30], hidden: true, bind: 'warehouseView' },
  { name: 'scoreView', prefab: scoreView, at: [0, -30], hidden: true, bind: 'scoreView' },
]);

/** Creates the request for the list that a view shows. */
const createListRequest = (view: number) =>
  view === WAREHOUSE_VIEW ? sendHeroTreasureWarehouseList() : sendHeroTreasureScoreList();

/** The treasure hunt, the warehouse with its prizes, and the shop where its score is spent. */
class HeroTreasureWin extends GameWindow {
  declare readonly tabs: ToggleGroup;
  declare readonly findView: FindView;
  declare readonly warehouseView: WarehouseView;
  declare readonly scoreView: ScoreView;
  private shownView = HUNT_VIEW;
  /** The tab that the player has tapped last. */
  private chosenView: number | null = null;
  /** The player's score in the hunt. */
  private score_num = 0;

  /**
   * Passes the server's news to the three views: the treasure hunt with its draws, the warehouse with the prizes, and
   * the shop where the player spends his score.
   */
  protected override onLoad() {
    this.listen('UPDATE_FIND_EXCHANGE_DATA', ([result, draws]) => {
      this.score_num = result.point;
      this.findView.updateFindExchange(result, draws);
      // The player opened the warehouse before his prizes came: its list is outdated.
      if (draws && this.shownView === WAREHOUSE_VIEW) send(createListRequest(WAREHOUSE_VIEW));
    });
    this.listen('GET_HERO_TREASURE_WAREHOUSE_LIST', ([items]) => {
      this.showIfChosen(WAREHOUSE_VIEW);
      this.warehouseView.initWarehouse(items);
    });
    // The player has tried to take all prizes, but not every one may fit into his bag.
    this.listen('GET_HERO_TREASURE_WEAR_HOUSE_GET', () => send(sendHeroTreasureWarehouseList()));
    this.listen('GET_HERO_TREASURE_SCORE_LIST', ([items, entries]) => {
      this.showIfChosen(SCORE_VIEW);
      this.scoreView.showGoods(items, entries, this.score_num);
    });
    this.listen('GET_HERO_TREASURE_SCORE_EXCHANGE', ([result]) => {
      this.score_num = result.point;
      this.scoreView.updateScore(result);
    });
  }

  /** Shows the prizes and prices of the hunt, and requests the player's diamonds, tickets and score. */
  initFindView(items: readonly TClientItem[], info: TreasureHunt) {
    refreshBalances();
    this.score_num = info.point;
    this.findView.initFindView(items, info);
  }

  /** Called when a tab is tapped. Views other than the hunt are shown when their lists arrive. */
  tabbarButtonClick(_tab: Toggle, index: number) {
    this.chosenView = index;
    if (index === this.shownView) return;
    if (index === HUNT_VIEW) return this.showView(HUNT_VIEW);
    this.selectShownTab();
    send(createListRequest(index));
  }

  /** The request for the list that the window shows; none while it shows the hunt. */
  get requestsForShownList() {
    const view = this.chosenView ?? this.shownView;
    return view === HUNT_VIEW ? [] : [createListRequest(view)];
  }

  /** Called when the list of a view has arrived. Shows the view unless the player has chosen another one meanwhile. */
  private showIfChosen(view: number) {
    if (this.chosenView === null || this.chosenView === view) this.showView(view);
  }

  /** Shows one of the three views: the hunt, the warehouse or the shop. */
  private showView(view: number) {
    this.shownView = view;
    for (const [index, { node }] of [this.findView, this.warehouseView, this.scoreView].entries())
      node.active = index === view;
    this.selectShownTab();
  }

  private selectShownTab() {
    this.tabs.toggles[this.shownView]?.setIsCheckedWithoutNotify(true);
  }
}

/** The list of prizes opens the window of the treasure hunt. */
const handlers: Handlers = {
  [SM.HERO_TREASURE_FIND_LIST]: ({ body: { items, info } }) => {
    if (!info || !isStillWanted('HeroTreasureWin')) return;
    Config.MainScene?.open('HeroTreasureWin')?.getComponent(HeroTreasureWin)?.initFindView(items, info);
  },
};

/** The window of the treasure hunt, in which the player draws prizes. It opens when their list has arrived. */
export const heroTreasureWin: WindowDefinition = {
  prefab: prefab('prefab/HeroTreasureWin', treasureLayout, HeroTreasureWin),
  buttons: ['newHeroTreasure'],
  ignoresQuickPresses: true,
  ask: (open) => {
    const requests = open?.getComponent(HeroTreasureWin)?.requestsForShownList ?? [];
    return [sendHeroTreasureFindList(), ...requests];
  },
  opensOnAnswer: true,
  handlers,
};
