import { Config } from '../../defs/config';
import { e_DragItem_Type as CellType, OPEN_ITEMINFO_WIN_TYPE } from '../../defs/enums';
import type { EditBox } from '../../engine/controls/edit-box';
import { input } from '../../engine/controls/input';
import type { Label } from '../../engine/text/label';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { arrangeBagWindows } from '../../items/arrange-windows';
import { CommonClickItem } from '../../items/cells/common-click-item';
import { DragItem } from '../../items/cells/drag-item';
import { stackText } from '../../items/cells/item-pictures';
import { hideItemCard, showItemCard, showOnHover, tapItem } from '../../items/item-card';
import { send } from '../../net/send';
import { StartTrade } from '../../scene/net/requests';
import { onShowTip } from '../../ui/alert';
import { colours, GameWindow } from '../../ui/kit/index';
import type { WindowDefinition } from '../../ui/windows';
import { ownName } from '../../world/registry/targets';
import { makeDealLayout } from './make-deal.layout';
import { CancelTrade, SubmitTrade, TradeGold } from './requests';

/** Items in the other player's last slots are never shown. */
const MAX_SHOWN_ITEMS = 10;
const NOT_SELECTED = -1;

/**
 * A deal with the player who stands opposite. The server decides each step, the window only shows it. The buttons ignore
 * stray taps, because the card on which the player has just offered an item may have covered them.
 */
export class MakeDeal extends GameWindow {
  declare readonly lab_HumName: Label;
  declare readonly lab_MeName: Label;
  declare readonly lab_Hum_Gold: Label;
  declare readonly lay_HumList: Node;
  declare readonly lay_MeList: Node;
  declare readonly Edit_Me_Gold: EditBox;

  /** In the names, `Me` is the player and `Hum` the other one. */
  protected override onLoad() {
    this.listen('UPDATE_HUM_LIST_REFRESH', () => this.evtMgrUpdateHumListRefreshHandler());
    this.listen('UPDATE_ME_LIST_REFRESH', () => this.initMeList());
    // Once the server has accepted an amount, it can't be changed. As long as it is 0, the player can enter one.
    this.listen('SHOW_ME_GOLD', (amount) => {
      this.showMeGold(amount);
      this.setGoldLocked(amount > 0);
    });
    this.listen('SHOW_HUM_GOLD', (amount) => {
      this.lab_Hum_Gold.text = `${amount}`;
    });
    this.listen('REMOEV_ANI', ([name]) => {
      // Raised when a window closes, for whatever reason. The deal must then be cancelled on the server.
      if (name === this.node.name) send(CancelTrade());
    });
    for (const [index, { node }] of this.lay_MeList.findComponents(DragItem).entries()) {
      this.onPointer(node, 'touch-end', () => this.onClickMetemHandler(index, tapItem));
      showOnHover(node, () => this.onClickMetemHandler(index, showItemCard));
    }
    arrangeBagWindows();
  }

  protected override onDestroy() {
    hideItemCard();
  }

  /** Shows a new deal, in which nothing is offered yet. */
  updateView() {
    this.lab_HumName.text = Config.G_Trade_Other_Name;
    this.lab_MeName.text = ownName();
    this.lab_Hum_Gold.text = '0';
    this.showMeGold(0);
    this.setGoldLocked(false);
    this.initMeList();
    this.evtMgrUpdateHumListRefreshHandler();
  }

  // ---- what is offered

  /** Shows the items that the player has offered. */
  initMeList() {
    const cellData = {
      itemsData: Config.g_MyJiaoYiList,
      selectIndex: NOT_SELECTED,
      hasBgFrame: true,
      itemType: CellType.jiaoyiItem,
    };
    for (const [index, cell] of this.lay_MeList.findComponents(DragItem).entries()) cell.showItemUI(cellData, index);
  }

  /** Shows the items that the other player has offered in the deal. */
  evtMgrUpdateHumListRefreshHandler() {
    const cells = this.lay_HumList.findComponents(CommonClickItem).slice(0, MAX_SHOWN_ITEMS);
    for (const [index, cell] of cells.entries()) cell.init(Config.g_HumJiaoYiList[index] ?? null, undefined, stackText);
  }

  /**
   * Opens the card of an item that the player has offered. After a tap, `showCard` is `tapItem`, which notices double
   * clicks. Under the mouse it is `showItemCard`.
   */
  private onClickMetemHandler(index: number, showCard: typeof tapItem | typeof showItemCard) {
    const item = Config.g_MyJiaoYiList[index];
    if (item) showCard(item, { source: OPEN_ITEMINFO_WIN_TYPE.DEALITEM });
  }

  /** Writes the gold that the player offers. */
  private showMeGold(amount: number) {
    this.Edit_Me_Gold.text = `${amount}`;
  }

  /** Locks the field for the player's gold: once he has offered an amount, he can't change it. */
  private setGoldLocked(isLocked: boolean) {
    this.Edit_Me_Gold.interactable = !isLocked;
    this.Edit_Me_Gold.setup({ color: isLocked ? colours.disabled : colours.text });
  }

  // ---- buttons

  /** Called by the button "放入". Offers the typed amount of gold, which is possible once in a deal. */
  onClickBtnQRHandler() {
    if (input.isStrayTap) return;
    const { Edit_Me_Gold: goldField } = this;
    const amount = Number.parseInt(goldField.text, 10) || 0;
    if (amount > Config.g_GameCionNum.value) {
      onShowTip('金币不足，请重新输入！');
      this.showMeGold(Config.g_MyJiaoYiSum);
      return;
    }
    // An offer of no gold locks the field too, but the server need not know of it.
    if (amount <= 0) this.showMeGold(amount);
    else if (!send(TradeGold(amount))) return;
    this.setGoldLocked(true);
  }

  /** Called by the button "确认交易". Accepts the deal as it is. */
  onClickOkHandler() {
    if (input.isStrayTap) return;
    if (send(SubmitTrade())) this.setGoldLocked(true);
  }

  override close() {
    Config.MainScene?.closeWindow('MakeDeal');
  }
}

/**
 * The window for a deal. Its button asks the server for a deal with the player opposite, and the answer opens it. The
 * button never closes it (`opensOnly`): that would cancel the deal.
 */
export const makeDeal: WindowDefinition = {
  prefab: prefab('prefab/makeDeal/MakeDeal', makeDealLayout, MakeDeal),
  buttons: ['btn_jiaoyi', 'pc_jiaoyi'],
  key: 'KeyT',
  ask: () => [StartTrade()],
  opensOnAnswer: true,
  opensOnly: true,
};
