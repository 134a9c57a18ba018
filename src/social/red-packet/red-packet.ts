import { Config } from '../../defs/config';
import type { Button } from '../../engine/controls/button';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { repeat } from '../../engine/tree/layout';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { emptyText, fontSizes, group, text, wordButton } from '../../ui/kit/index';
import { listGround, PANEL } from '../panel';
import { ItemRedPacket, itemRedPacket } from './item-red-packet';
import { showOpenedPacket } from './red-packet-open';

const { width, height } = PANEL;
const ROWS = 5;
const STEP = 70;
const NONE = -1;
const FOOT = 20 - height / 2;

const packetLayout = group(
  'RedPacket',
  [
    listGround([width, ROWS * STEP], 0, 31),
    group(
      'rows',
      repeat(
        ROWS,
        (slot) => ({ name: `${slot}`, prefab: itemRedPacket, at: [0, height / 2 - 36 - STEP * slot] }) as const,
      ),
      { bind: 'rows' },
    ),
    emptyText('lab_none', '暂无红包', 0, 31),
    text('lab_count', 4 - width / 2, FOOT, { size: fontSizes.text }, { anchor: [0, 0.5], bind: 'lab_count' }),
    wordButton('Btn_Previous', '上一页', [-80, FOOT], 'onClickBtnEvent', 86, { bind: 'Btn_Previous' }),
    text('lab_page', 0, FOOT, { size: fontSizes.text }, { bind: 'lab_page' }),
    wordButton('Btn_Next', '下一页', [80, FOOT], 'onClickBtnEvent', 86, { bind: 'Btn_Next' }),
    wordButton('btn_send', '发红包', [270, FOOT], 'onClickBtnSendRedPacketHandler', 116),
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
    this.listen('OPENREDPACK', (amount) => this.isRunning && showOpenedPacket(amount));
    for (const [slot, item] of this.items.entries()) item.onItemClick = () => this.choose(slot);
  }

  protected override onEnable() {
    this.updateToView();
    this.choose(NONE);
  }

  private get items() {
    return this.rows.children.map((node) => node.need(ItemRedPacket));
  }

  private get pages() {
    return Math.max(1, Math.ceil(Config.g_RedPack_List.length / ROWS));
  }

  private updateToView() {
    // A new packet may have removed the oldest one from the list, so the page is drawn again.
    this.changePage(Math.min(this.curPage, this.pages));
  }

  private changePage(page: number) {
    const list = Config.g_RedPack_List;
    this.curPage = page;
    this.lab_count.text = `红包数量：${list.length}`;
    this.lab_page.text = `${page}/${this.pages}`;
    this.Btn_Previous.interactable = page > 1;
    this.Btn_Next.interactable = page < this.pages;
    this.lab_none.node.active = !list.length;
    for (const [slot, item] of this.items.entries()) {
      const entry = list[(page - 1) * ROWS + slot];
      item.node.active = entry !== undefined;
      if (entry) item.setData(entry);
    }
  }

  /** Chooses a row, not a packet: it stays chosen even if another packet moves into it. */
  private choose(row: number) {
    for (const [slot, item] of this.items.entries()) item.onShowBg(slot === row);
  }

  onClickBtnEvent({ name }: Node) {
    const page = this.curPage + (name === 'Btn_Next' ? 1 : -1);
    if (page >= 1 && page <= this.pages) this.changePage(page);
    this.choose(NONE);
  }

  onClickBtnSendRedPacketHandler() {
    Config.MainScene?.open('GiveRedPacket');
  }
}

export const redPacket = prefab('prefab/socialize/RedPacket', packetLayout, RedPacket);
