import { Config } from '../../defs/config';
import type { TOpenRedPacket } from '../../defs/records/red-packet';
import type { Button } from '../../engine/controls/button';
import type { EditBox } from '../../engine/controls/edit-box';
import type { VirtualList } from '../../engine/controls/virtual-list';
import type { Label } from '../../engine/text/label';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import { send } from '../../net/send';
import { onShowTip } from '../../ui/alert';
import {
  caption,
  colours,
  field,
  fontSizes,
  GameWindow,
  list,
  row,
  text,
  window,
  wordButton,
} from '../../ui/kit/index';
import type { WindowRow } from '../../ui/windows';
import { findobject } from '../../world/registry/object-list';
import { ownName } from '../../world/registry/targets';
import { leftText, listGround } from '../panel';
import { currencyOf, getAreaName, grabsOf, isEmpty, openedEntry } from './packets';
import { sendRedPackMsg } from './requests';

/** The server keeps 30 bytes of a note. */
const LONGEST_NOTE = 15;

const grabRow = row(
  'ItemRedPacketSend',
  [472, 54],
  [
    leftText('lab_name', -222, 12, 180),
    leftText('lab_note', -222, -13, 270, colours.dim),
    text('lab_gold', 222, 12, { size: fontSizes.text, color: colours.bright }, { anchor: [1, 0.5], bind: 'lab_gold' }),
    text('lab_time', 222, -13, { color: colours.dim }, { anchor: [1, 0.5], bind: 'lab_time' }),
    text('best', 14, 12, { text: '最佳手气!', color: colours.good }, { hidden: true, bind: 'best' }),
  ],
);

const sendLayout = window('RedPacketSend', { title: '领取详情', size: [520, 470], onClose: 'onCloseView' }, [
  leftText('lab_head', -226, 164, 250, colours.bright),
  text('lab_number', 226, 164, { size: fontSizes.text }, { anchor: [1, 0.5], bind: 'lab_number' }),
  leftText('lab_msg', -226, 138, 452, colours.dim),
  listGround([480, 280], 0, -26),
  list('listRedMsg', [0, -26], [480, 280], grabRow, 'RenderItemHandler'),
  caption('留言内容：', -190, -196),
  field('edit_msg', [-8, -196], 270, '', { maxLength: LONGEST_NOTE }),
  wordButton('btn_sendMsg', '留言', [190, -196], 'onClickSendMsgHandler', 90, { bind: 'btn_sendMsg' }),
]);

/** Shows who has taken how much of the red packet that the player opened last. */
class RedPacketSend extends GameWindow {
  declare readonly lab_head: Label;
  declare readonly lab_number: Label;
  declare readonly lab_msg: Label;
  declare readonly listRedMsg: VirtualList;
  declare readonly edit_msg: EditBox;
  declare readonly btn_sendMsg: Button;
  private _sendList: readonly TOpenRedPacket[] = [];
  private currency = '';
  /** Name of the player with the largest share. Empty until all shares have been taken. */
  private luckiest = '';

  protected override onLoad() {
    this.listen('SEND_GETREDPACKLIST', () => this.getRedPackList());
    this.getRedPackList();
  }

  private getRedPackList() {
    const entry = openedEntry();
    if (!entry) return;
    const { sUserName, nType, nRedPacketCount, sMsg, nGoldType } = entry;
    const grabs = grabsOf(entry);
    const most = Math.max(0, ...grabs.map(({ nGoldValue }) => nGoldValue));
    const best = grabs.find(({ nGoldValue }) => nGoldValue > 0 && nGoldValue === most);
    this.luckiest = isEmpty(entry) ? (best?.sUserName ?? '') : '';
    this.lab_head.text = `${sUserName} 的红包 ${getAreaName(nType)}`;
    this.lab_number.text = `${nRedPacketCount} 个红包，已分派了 ${grabs.length} 个`;
    this.lab_msg.text = sMsg;
    this.currency = currencyOf(nGoldType);
    this._sendList = grabs.filter(({ nGoldValue, sTime }) => nGoldValue !== 0 && sTime !== '');
    const hasSpoken = grabs.some((grab) => grab.sUserName === ownName() && grab.sNote);
    if (hasSpoken) this.edit_msg.text = '';
    this.edit_msg.interactable = this.btn_sendMsg.interactable = !hasSpoken;
    this.listRedMsg.numItems = this._sendList.length;
  }

  RenderItemHandler({ lab_name, lab_note, lab_gold, lab_time, best }: RowOf<typeof grabRow>, index: number) {
    const grab = this._sendList[index];
    if (!grab) return;
    lab_name.text = grab.sUserName;
    lab_note.text = `留言：${grab.sNote}`;
    lab_gold.text = `获得 ${grab.nGoldValue}${this.currency}`;
    lab_time.text = grab.sTime;
    best.node.active = this.luckiest !== '' && grab.sUserName === this.luckiest;
  }

  /** Sends the note, with the player's name before it. */
  onClickSendMsgHandler() {
    const { text } = this.edit_msg;
    if (!text) return onShowTip('留言不能为空！');
    const entry = openedEntry();
    const name = findobject(Config.playerID)?.labels?.text;
    if (entry && name) send(sendRedPackMsg(entry.nRedRecog, `${name} ${text}`));
  }

  onCloseView() {
    this.close();
  }
}

export const redPacketSend: WindowRow = {
  prefab: prefab('prefab/socialize/RedPacketSend', sendLayout, RedPacketSend),
  over: 'RedPacketOpen',
};
