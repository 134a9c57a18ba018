import { Config } from '../../defs/config';
import type { Button } from '../../engine/controls/button';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { repeat } from '../../engine/tree/layout';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { emptyText, fontSizes, group, text, textButton } from '../../ui/kit/index';
import { listBackground, PANEL_SIZE } from '../panel';
import { ItemRedPacket, itemRedPacket } from './item-red-packet';
import { showOpenedPacket } from './red-packet-open';

const { width, height } = PANEL_SIZE;
const ROW_COUNT = 5;
const ROW_DISTANCE = 70;
const NO_ROW = -1;
const FOOTER_Y = 20 - height / 2;

/** The tab of the social window with the red packets, a page at a time. */
const packetLayout = group(
  'RedPacket',
  [
    listBackground([width, ROW_COUNT * ROW_DISTANCE], 0, 31),
    group(
      'rows',
      repeat(
        ROW_COUNT,
        (slot) => ({ name: `${slot}`, prefab: itemRedPacket, at: [0, height / 2 - 36 - ROW_DISTANCE * slot] }) as const,
      ),
      { bind: 'rows' },
    ),
    emptyText('lab_none', '暂无红包', 0, 31),
    text('lab_count', 4 - width / 2, FOOTER_Y, { size: fontSizes.normal }, { anchor: [0, 0.5], bind: 'lab_count' }),
    textButton('Btn_Previous', '上一页', [-80, FOOTER_Y], 'onClickBtnEvent', 86, { bind: 'Btn_Previous' }),
    text('lab_page', 0, FOOTER_Y, { size: fontSizes.normal }, { bind: 'lab_page' }),
    textButton('Btn_Next', '下一页', [80, FOOTER_Y], 'onClickBtnEvent', 86, { bind: 'Btn_Next' }),
    textButton('btn_send', '发红包', [270, FOOTER_Y], 'onClickBtnSendRedPacketHandler', 116),
  ],
  { size: [width, height] },
);

/** Red packets that were announced, the oldest first. */
export class RedPacket extends Component {
  declare readonly rows: Node;
  declare readonly lab_none: Label;
  declare readonly lab_count: Label;
  declare readonly lab_page: Label;
  declare readonly Btn_Previous: Button;
  declare readonly Btn_Next: Button;
  private curPage = 1;

  protected override onLoad() {
    this.listen('MAIN_GETREDPACKLIST', () => this.updateToView());
    // Only while this tab is open.
    this.listen('OPENREDPACK', (amount) => this.isRunning && showOpenedPacket(amount));
    for (const [slot, item] of this.rowItems.entries()) item.onItemClick = () => this.selectRow(slot);
  }

  /** The player has opened the tab with the red packets. */
  protected override onEnable() {
    this.updateToView();
    this.selectRow(NO_ROW);
  }

  private get rowItems() {
    return this.rows.children.map((node) => node.ensureComponent(ItemRedPacket));
  }

  private get pageCount() {
    return Math.max(1, Math.ceil(Config.g_RedPack_List.length / ROW_COUNT));
  }

  /** The list of red packets has changed. */
  private updateToView() {
    // A new packet may have removed the oldest one from the list, so the page is drawn again.
    this.changePage(Math.min(this.curPage, this.pageCount));
  }

  /** Shows a page of the list of red packets. */
  private changePage(page: number) {
    const list = Config.g_RedPack_List;
    this.curPage = page;
    this.lab_count.text = `红包数量：${list.length}`;
    this.lab_page.text = `${page}/${this.pageCount}`;
    this.Btn_Previous.interactable = page > 1;
    this.Btn_Next.interactable = page < this.pageCount;
    this.lab_none.node.active = !list.length;
    for (const [slot, item] of this.rowItems.entries()) {
      const entry = list[(page - 1) * ROW_COUNT + slot];
      item.node.active = entry !== undefined;
      if (entry) item.setData(entry);
    }
  }

  /** Chooses a row, not a packet: it stays chosen even if another packet moves into it. */
  private selectRow(row: number) {
    for (const [slot, item] of this.rowItems.entries()) item.onShowBg(slot === row);
  }

  /** Turns to the previous or the next page. */
  onClickBtnEvent({ name }: Node) {
    const page = this.curPage + (name === 'Btn_Next' ? 1 : -1);
    if (page >= 1 && page <= this.pageCount) this.changePage(page);
    this.selectRow(NO_ROW);
  }

  onClickBtnSendRedPacketHandler() {
    Config.MainScene?.open('GiveRedPacket');
  }
}

export const redPacket = prefab('prefab/socialize/RedPacket', packetLayout, RedPacket);
