import { Config } from '../../defs/config';
import { e_DragItem_Type as Cell, OPEN_ITEMINFO_WIN_TYPE } from '../../defs/enums';
import type { EditBox } from '../../engine/controls/edit-box';
import { input } from '../../engine/controls/input';
import type { Label } from '../../engine/text/label';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { CommonClickItem } from '../../items/cells/common-click-item';
import { DragItem } from '../../items/cells/drag-item';
import { hideItemCard, showItemCard, showUnderMouse, tapItem } from '../../items/item-card';
import { placeBesideBag } from '../../items/side-by-side';
import { send } from '../../net/send';
import { StartTrade } from '../../scene/net/requests';
import { onShowTip } from '../../ui/alert';
import { colours, GameWindow } from '../../ui/kit/index';
import type { WindowRow } from '../../ui/windows';
import { ownName } from '../../world/registry/targets';
import { makeDealLayout } from './make-deal.layout';
import { CancelTrade, SubmitTrade, TradeGold } from './requests';

/** Items in the other player's last slots are never shown. */
const SHOWN = 10;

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

  protected override onLoad() {
    this.listen('UPDATE_HUM_LIST_REFRESH', () => this.evtMgrUpdateHumListRefreshHandler());
    this.listen('UPDATE_ME_LIST_REFRESH', () => this.initMeList());
    // Once the server has accepted an amount, it can't be changed. As long as it is 0, the player can enter one.
    this.listen('SHOW_ME_GOLD', (amount) => {
      this.showMeGold(amount);
      this.lockGold(amount > 0);
    });
    this.listen('SHOW_HUM_GOLD', (amount) => {
      this.lab_Hum_Gold.text = `${amount}`;
    });
    this.listen('REMOEV_ANI', ([name]) => {
      // However the window is closed, the deal must be cancelled on the server.
      if (name === this.node.name) send(CancelTrade());
    });
    for (const [place, { node }] of this.lay_MeList.all(DragItem).entries()) {
      this.onPointer(node, 'touch-end', () => this.onClickMetemHandler(place, tapItem));
      showUnderMouse(node, () => this.onClickMetemHandler(place, showItemCard));
    }
    placeBesideBag();
  }

  protected override onDestroy() {
    hideItemCard();
  }

  /** Shows a new deal. */
  updateView() {
    this.lab_HumName.text = Config.G_Trade_Other_Name;
    this.lab_MeName.text = ownName();
    this.lab_Hum_Gold.text = '0';
    this.showMeGold(0);
    this.lockGold(false);
    this.initMeList();
    this.evtMgrUpdateHumListRefreshHandler();
  }

  // ---- what is offered

  initMeList() {
    const data = { itemsData: Config.g_MyJiaoYiList, selectIndex: -1, hasBgFrame: true, itemType: Cell.jiaoyiItem };
    for (const [place, cell] of this.lay_MeList.all(DragItem).entries()) cell.showItemUI(data, place);
  }

  evtMgrUpdateHumListRefreshHandler() {
    const cells = this.lay_HumList.all(CommonClickItem).slice(0, SHOWN);
    for (const [place, cell] of cells.entries()) cell.init(Config.g_HumJiaoYiList[place] ?? null);
  }

  private onClickMetemHandler(place: number, showCard: typeof tapItem | typeof showItemCard) {
    const item = Config.g_MyJiaoYiList[place];
    if (item) showCard(item, { from: OPEN_ITEMINFO_WIN_TYPE.DEALITEM });
  }

  private showMeGold(amount: number) {
    this.Edit_Me_Gold.text = `${amount}`;
  }

  private lockGold(isLocked: boolean) {
    this.Edit_Me_Gold.interactable = !isLocked;
    this.Edit_Me_Gold.setup({ color: isLocked ? colours.off : colours.text });
  }

  // ---- buttons

  /** Gold can be offered once in a deal. */
  onClickBtnQRHandler() {
    if (input.isStrayTap) return;
    const { Edit_Me_Gold: box } = this;
    const amount = Number.parseInt(box.text, 10) || 0;
    if (amount > Config.g_GameCionNum.value) {
      onShowTip('金币不足，请重新输入！');
      this.showMeGold(Config.g_MyJiaoYiSum);
      return;
    }
    if (amount <= 0) this.showMeGold(amount);
    else if (!send(TradeGold(amount))) return;
    this.lockGold(true);
  }

  onClickOkHandler() {
    if (input.isStrayTap) return;
    if (send(SubmitTrade())) this.lockGold(true);
  }

  override close() {
    Config.MainScene?.closeWindow('MakeDeal');
  }
}

export const makeDeal: WindowRow = {
  prefab: prefab('prefab/makeDeal/MakeDeal', makeDealLayout, MakeDeal),
  buttons: ['btn_jiaoyi', 'pc_jiaoyi'],
  key: 'KeyT',
  ask: () => [StartTrade()],
  opensOnAnswer: true,
  opensOnly: true,
};
