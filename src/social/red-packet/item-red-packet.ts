import { Config } from '../../defs/config';
import type { RedPackEntry } from '../../defs/records/red-packet';
import type { Button } from '../../engine/controls/button';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { send } from '../../net/send';
import { colours, listRow, picture, textButton } from '../../ui/kit/index';
import { leftAlignedText, PANEL_SIZE } from '../panel';
import { currencyNameOf, getAreaColor, getAreaName, isFullyTaken, listTakenShares } from './packets';
import { sendOpenRedPack } from './requests';

/** Opacities go up to 255. */
const INVISIBLE_OPACITY = 1;
const itemLayout = listRow(
  'ItemRedPacket',
  [PANEL_SIZE.width - 8, 64],
  [
    picture('closed', 'Socialize/redpak_redbag0', -300, 0, { size: [52, 52], bind: 'closed' }),
    picture('opened', 'Socialize/redpak_redbag1', -300, 0, { size: [52, 52], hidden: true, bind: 'opened' }),
    leftAlignedText('lab_area', -262, 13, 52, colours.white),
    leftAlignedText('lab_gift', -208, 13, 290, colours.highlight),
    leftAlignedText('lab_msg', -262, -14, 300, colours.muted),
    leftAlignedText('lab_left', 96, 13, 110, colours.text),
    leftAlignedText('lab_time', 46, -14, 166, colours.text),
    textButton('btn_Open', '抢', [270, 0], 'onClickOpen', 96, { bind: 'btn_Open' }),
    picture('had', 'Socialize/redPack_had', 270, 0, { hidden: true, bind: 'had' }),
  ],
);

/** The row of one red packet. */
export class ItemRedPacket extends Component {
  declare readonly chosen: Node;
  declare readonly closed: Node;
  declare readonly opened: Node;
  declare readonly lab_area: Label;
  declare readonly lab_gift: Label;
  declare readonly lab_msg: Label;
  declare readonly lab_left: Label;
  declare readonly lab_time: Label;
  declare readonly btn_Open: Button;
  declare readonly had: Node;
  /** Called when the player taps anywhere on the row, to choose it. */
  onItemClick = () => {};
  private entry: RedPackEntry | null = null;

  protected override onLoad() {
    this.onPointer(this.node, 'touch-end', () => this.onItemClick());
  }

  /** Shows a red packet in this row of the list. */
  setData(entry: RedPackEntry) {
    this.entry = entry;
    const { nType, sUserName, nGoldNum, nGoldType, sMsg, bOpened, nRedPacketCount, redPackNum } = entry;
    this.closed.active = !bOpened;
    this.opened.active = bOpened;
    this.lab_area.text = getAreaName(nType);
    this.lab_area.color = getAreaColor(nType);
    this.lab_gift.text = `${sUserName}发了${nGoldNum}${currencyNameOf(nGoldType)}的红包`;
    this.lab_msg.text = sMsg || '[ 祝福 ]';
    this.lab_time.text = entry.nRedPacketTime;
    this.lab_time.color = bOpened ? colours.muted : colours.highlight;
    // `nRedPacketCount` is 0 until the server has sent the details of the packet.
    const remaining = nRedPacketCount > 0 ? nRedPacketCount - listTakenShares(entry).length : redPackNum || 0;
    this.lab_left.text = `剩余:${remaining}个`;
    // An empty packet shows a stamp. Its button is invisible, but still requests who has taken what.
    this.had.active = isFullyTaken(entry);
    this.btn_Open.node.opacity = this.had.active ? INVISIBLE_OPACITY : 255;
  }

  /** Marks the row as the chosen one, or removes the mark. */
  onShowBg(isChosen: boolean) {
    this.chosen.active = isChosen;
  }

  /** Requests the player's share of the red packet. The answer opens a window that shows it. */
  onClickOpen() {
    const { entry } = this;
    if (!entry || !send(sendOpenRedPack(entry.nRedRecog))) return;
    entry.bOpened = true;
    // Read when the answer arrives.
    Config.selectedData = entry;
    Config.openRed = true;
    Config.g_RedPackOpen = entry.nRedRecog;
    // The details of an earlier packet would cover this one.
    Config.MainScene?.closeWindow('RedPacketSend');
    // The press also chooses the row.
    this.onItemClick();
  }
}

export const itemRedPacket = prefab('prefab/socialize/ItemRedPacket', itemLayout, ItemRedPacket);
