import { OPEN_ITEMINFO_WIN_TYPE } from '../../defs/enums';
import type { TClientItem } from '../../defs/records/item';
import type { TreasureDraw, TreasureHunt, TreasureLogEntry } from '../../defs/records/treasure';
import type { Toggle } from '../../engine/controls/toggle';
import type { VirtualList } from '../../engine/controls/virtual-list';
import { EventMgr } from '../../engine/event-bus';
import { Sprite } from '../../engine/pictures/sprite';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import type { CommonClickItem } from '../../items/cells/common-click-item';
import { showIcon } from '../../items/cells/item-pictures';
import { showItemCard } from '../../items/item-card';
import { colours } from '../../ui/kit/index';
import { findViewLayout, type logRow } from './find-view.layout';
import { FindViewCostItem } from './find-view-cost-item';

/** How many draws each of the three buttons buys. */
const DRAW_COUNTS = [1, 10, 20];
/** How far the text about a prize rises, in pixels. */
const TIP_RISE = 50;

/** A prize and the player who has won it. */
interface Award {
  readonly item: TClientItem;
  readonly playerName: string;
  readonly time: number;
}

/** The page of the treasure hunt, with its prizes, draws and logs. */
export class FindView extends Component {
  declare readonly leftPrizes: VirtualList;
  declare readonly rightPrizes: VirtualList;
  declare readonly bigPrize: CommonClickItem;
  declare readonly tip: Label;
  declare readonly costs: Node;
  declare readonly costTip: Label;
  declare readonly diamondIcon: Node;
  declare readonly diamonds: Label;
  declare readonly score: Label;
  declare readonly log: VirtualList;
  declare readonly noLog: Label;
  /** Every item that the hunt names. */
  private find_item_data: readonly TClientItem[] = [];
  private prizeColumns: readonly (readonly TClientItem[])[] = [[], []];
  private logs: readonly (readonly Award[])[] = [[], []];
  /** 0 shows the player's own log, 1 that of all players. */
  private selectIndex = 0;
  /** Texts about the player's prizes that are still to be shown. */
  private readonly get_award_arr: string[] = [];
  /** Whether such a text is being shown. */
  private isShowTips = false;

  /** Shows the prizes and prices of the hunt. */
  initFindView(items: readonly TClientItem[], info: TreasureHunt) {
    this.find_item_data = items;
    const { bigId, previewIds, ticketId, diamondId } = info;
    const previewItems = previewIds.filter((id) => id !== bigId).flatMap((id) => this.findItem(id) ?? []);
    const leftCount = Math.ceil(previewItems.length / 2);
    this.prizeColumns = [previewItems.slice(0, leftCount), previewItems.slice(leftCount)];
    this.leftPrizes.numItems = leftCount;
    this.rightPrizes.numItems = previewItems.length - leftCount;
    this.bigPrize.init(previewIds.includes(bigId) ? this.findItem(bigId) : null);

    const ticket = items.findLast(({ s }) => s.nIdx === ticketId);
    // An item that is both counts as the ticket.
    const diamond = items.findLast(({ s }) => s.nIdx === diamondId && s.nIdx !== ticketId);
    showIcon(this.diamondIcon.ensureComponent(Sprite), diamond ?? null);
    this.diamonds.text = `${info.diamond}`;
    this.score.text = `${info.point}`;
    if (ticket && diamond) this.showCosts(info, diamond, ticket);
  }

  private findItem(id: number): TClientItem | null {
    return this.find_item_data.find(({ s }) => s.nIdx === id) ?? null;
  }

  /** Shows on each of the three buttons what its draws cost in diamonds, or in tickets. */
  private showCosts({ diamondCost, ticketCost, ticketNum }: TreasureHunt, diamond: TClientItem, ticket: TClientItem) {
    this.costs.active = true;
    for (const [index, costItem] of this.costs.findComponents(FindViewCostItem).entries()) {
      const draws = DRAW_COUNTS[index] ?? 1;
      costItem.init({ draws, diamonds: diamondCost * draws, tickets: ticketCost * draws }, index, diamond, ticket);
      costItem.showTickets(ticketNum);
    }
    this.costTip.text = `每花费${diamondCost}金刚石可购买1个经验丹，并赠送1次抽奖`;
  }

  drawLeft(cell: CommonClickItem, index: number) {
    cell.init(this.prizeColumns[0]?.[index] ?? null);
  }
  drawRight(cell: CommonClickItem, index: number) {
    cell.init(this.prizeColumns[1]?.[index] ?? null);
  }

  // ---- draws

  /** Shows the result of `draws` draws, and the new logs. */
  updateFindExchange({ diamond, point, ticketNum, log, sysLog }: TreasureDraw, draws: number) {
    this.diamonds.text = `${diamond}`;
    this.score.text = `${point}`;
    EventMgr.raiseEvent('UPDATE_FIND_TICKET_DATA', ticketNum);
    const ownAwards = this.toAwards(log);
    this.logs = [ownAwards, this.toAwards(sysLog)];
    this.showLog();
    this.get_award_arr.push(...ownAwards.slice(0, draws).map(({ item }) => `获得${item.s.DBName}`));
    this.showTips();
  }

  /** Converts the entries of a log, and sorts them: the latest comes first. */
  private toAwards(entries: readonly TreasureLogEntry[]): Award[] {
    const awards = entries.flatMap(({ itemId, playerName, time }) => {
      const item = this.findItem(itemId);
      return item ? [{ item, playerName, time }] : [];
    });
    return awards.toSorted((a, b) => b.time - a.time);
  }

  /** Shows the player's prizes one after another, each rising and fading. Those of the latest draws come first. */
  private showTips() {
    if (this.isShowTips) return;
    const text = this.get_award_arr.pop();
    if (text === undefined) return;
    this.isShowTips = true;
    const { node } = this.tip;
    const { y } = node;
    this.tip.text = text;
    node.active = true;
    node.opacity = 255;
    this.tween(node)
      .to(0.8, { y: y + TIP_RISE })
      .to(0.2, { opacity: 0 })
      .call(() => {
        node.active = false;
        node.y = y;
        this.isShowTips = false;
        this.showTips();
      })
      .start();
  }

  // ---- logs

  /** Called when the player has chosen one of the two logs. */
  findTabbarButtonClick(_tab: Toggle, index: number) {
    if (index === this.selectIndex) return;
    this.selectIndex = index;
    this.log.scrollToTop();
    this.showLog();
  }

  private get shownLog() {
    return this.logs[this.selectIndex] ?? [];
  }

  /** Shows the chosen log: who has won which prize. */
  private showLog() {
    this.log.numItems = this.shownLog.length;
    this.noLog.node.active = !this.shownLog.length;
  }

  /** Draws a row of the log. */
  RenderItemHandler({ line }: RowOf<typeof logRow>, index: number) {
    const award = this.shownLog[index];
    if (!award) return;
    const isOwnLog = this.selectIndex === 0;
    const winner = isOwnLog
      ? [{ text: '恭喜您' }]
      : [{ text: '恭喜' }, { text: award.playerName, color: colours.good }];
    line.runs = [...winner, { text: '获得' }, { text: award.item.s.DBName, color: colours.highlight }];
  }

  /** Called when an entry of the log is tapped: describes its prize. */
  onClickItem(_row: unknown, index: number) {
    const award = this.shownLog[index];
    // The prize may be somebody else's, so the card has no buttons.
    if (award) showItemCard(award.item, { source: OPEN_ITEMINFO_WIN_TYPE.LOOKHUMWIN });
  }
}

export const findView = prefab('prefab/HeroTreasure/FindView', findViewLayout, FindView);
