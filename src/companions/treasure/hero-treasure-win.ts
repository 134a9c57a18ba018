import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import type { TClientItem } from '../../defs/records/item';
import type { TreasureHunt } from '../../defs/records/treasure';
import type { Toggle, ToggleGroup } from '../../engine/controls/toggle';
import { prefab } from '../../engine/tree/prefab';
import type { Handlers } from '../../net/dispatcher';
import { send } from '../../net/send';
import { GameWindow, tabs, window } from '../../ui/kit/index';
import { isStillWanted } from '../../ui/opening';
import type { WindowRow } from '../../ui/windows';
import { refreshPurse } from './draws';
import { type FindView, findView } from './find-view';
import { sendHeroTreasureFindList, sendHeroTreasureScoreList, sendHeroTreasureWarehouseList } from './requests';
import { type ScoreView, scoreView } from './score-view';
import { type WarehouseView, warehouseView } from './warehouse-view';

const FIND = 0;
const WAREHOUSE = 1;
const SCORE = 2;

const treasureLayout = window('HeroTreasureWin', { title: '新 服 活 动', size: [930, 532] }, [
  tabs('tabs', ['英雄寻宝', '英雄仓库', '积分兑换'], [-381, 196], 'tabbarButtonClick', { width: 120 }),
  { name: 'findView', prefab: findView, at: [0, -30], bind: 'findView' },
  { name: 'warehouseView', prefab: warehouseView, at: [0, -30], hidden: true, bind: 'warehouseView' },
  { name: 'scoreView', prefab: scoreView, at: [0, -30], hidden: true, bind: 'scoreView' },
]);

const listRequest = (view: number) =>
  view === WAREHOUSE ? sendHeroTreasureWarehouseList() : sendHeroTreasureScoreList();

class HeroTreasureWin extends GameWindow {
  declare readonly tabs: ToggleGroup;
  declare readonly findView: FindView;
  declare readonly warehouseView: WarehouseView;
  declare readonly scoreView: ScoreView;
  private shown = FIND;
  /** The tab that the player has tapped last. */
  private chosen: number | null = null;
  private score_num = 0;

  protected override onLoad() {
    this.listen('UPDATE_FIND_EXCHANGE_DATA', ([result, draws]) => {
      this.score_num = result.point;
      this.findView.updateFindExchange(result, draws);
      // The player opened the warehouse before his prizes came: its list is outdated.
      if (draws && this.shown === WAREHOUSE) send(listRequest(WAREHOUSE));
    });
    this.listen('GET_HERO_TREASURE_WAREHOUSE_LIST', ([items]) => {
      this.showIfWanted(WAREHOUSE);
      this.warehouseView.initWarehouse(items);
    });
    this.listen('GET_HERO_TREASURE_WEAR_HOUSE_GET', () => send(sendHeroTreasureWarehouseList()));
    this.listen('GET_HERO_TREASURE_SCORE_LIST', ([items, entries]) => {
      this.showIfWanted(SCORE);
      this.scoreView.showGoods(items, entries, this.score_num);
    });
    this.listen('GET_HERO_TREASURE_SCORE_EXCHANGE', ([result]) => {
      this.score_num = result.point;
      this.scoreView.updateScore(result);
    });
  }

  initFindView(items: readonly TClientItem[], info: TreasureHunt) {
    refreshPurse();
    this.score_num = info.point;
    this.findView.initFindView(items, info);
  }

  /** Views other than the hunt are shown when their lists arrive. */
  tabbarButtonClick(_tab: Toggle, index: number) {
    this.chosen = index;
    if (index === this.shown) return;
    if (index === FIND) return this.show(FIND);
    this.markShown();
    send(listRequest(index));
  }

  /** The request for the list that the window shows; none while it shows the hunt. */
  get requestsForShownList() {
    const view = this.chosen ?? this.shown;
    return view === FIND ? [] : [listRequest(view)];
  }

  /** The list of a view has arrived. The view is shown unless the player has chosen another one meanwhile. */
  private showIfWanted(view: number) {
    if (this.chosen === null || this.chosen === view) this.show(view);
  }

  private show(view: number) {
    this.shown = view;
    for (const [index, { node }] of [this.findView, this.warehouseView, this.scoreView].entries())
      node.active = index === view;
    this.markShown();
  }

  private markShown() {
    this.tabs.toggles[this.shown]?.setIsCheckedWithoutNotify(true);
  }
}

const handlers: Handlers = {
  [SM.HERO_TREASURE_FIND_LIST]: ({ body: { items, info } }) => {
    if (!info || !isStillWanted('HeroTreasureWin')) return;
    Config.MainScene?.open('HeroTreasureWin')?.get(HeroTreasureWin)?.initFindView(items, info);
  },
};

export const heroTreasureWin: WindowRow = {
  prefab: prefab('prefab/HeroTreasureWin', treasureLayout, HeroTreasureWin),
  buttons: ['newHeroTreasure'],
  ignoresQuickPresses: true,
  ask: (open) => {
    const requests = open?.get(HeroTreasureWin)?.requestsForShownList ?? [];
    return [sendHeroTreasureFindList(), ...requests];
  },
  opensOnAnswer: true,
  handlers,
};
