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
  fontSizes,
  GameWindow,
  list,
  listRow,
  text,
  textButton,
  textField,
  windowFrame,
} from '../../ui/kit/index';
import type { WindowDefinition } from '../../ui/windows';
import { findobject } from '../../world/registry/object-list';
import { ownName } from '../../world/registry/targets';
import { leftAlignedText, listBackground } from '../panel';
import { currencyNameOf, findOpenedPacket, getAreaName, isFullyTaken, listTakenShares } from './packets';
import { sendRedPackMsg } from './requests';

/** The server keeps 30 bytes of a note. */
const MAX_NOTE_LENGTH = 15;

const shareRow = listRow(
  'ItemRedPacketSend',
  [472, 54],
  [
    leftAlignedText('lab_name', -222, 12, 180),
    leftAlignedText('lab_note', -222, -13, 270, colours.muted),
    text(
      'lab_gold',
      222,
      12,
      { size: fontSizes.normal, color: colours.highlight },
      { anchor: [1, 0.5], bind: 'lab_gold' },
    ),
    text('lab_time', 222, -13, { color: colours.muted }, { anchor: [1, 0.5], bind: 'lab_time' }),
    text('best', 14, 12, { text: '最佳手气!', color: colours.good }, { hidden: true, bind: 'best' }),
  ],
);

const sendLayout = windowFrame('RedPacketSend', { title: '领取详情', size: [520, 470], onClose: 'onCloseView' }, [
  leftAlignedText('lab_head', -226, 164, 250, colours.highlight),
  text('lab_number', 226, 164, { size: fontSizes.normal }, { anchor: [1, 0.5], bind: 'lab_number' }),
  leftAlignedText('lab_msg', -226, 138, 452, colours.muted),
  listBackground([480, 280], 0, -26),
  list('listRedMsg', [0, -26], [480, 280], shareRow, 'RenderItemHandler'),
  caption('留言内容：', -190, -196),
  textField('edit_msg', [-8, -196], 270, '', { maxLength: MAX_NOTE_LENGTH }),
  textButton('btn_sendMsg', '留言', [190, -196], 'onClickSendMsgHandler', 90, { bind: 'btn_sendMsg' }),
]);

/** Shows who has taken how much of the red packet that the player opened last. */
class RedPacketSend extends GameWindow {
  declare readonly lab_head: Label;
  declare readonly lab_number: Label;
  declare readonly lab_msg: Label;
  declare readonly listRedMsg: VirtualList;
  declare readonly edit_msg: EditBox;
  declare readonly btn_sendMsg: Button;
  /** The shares that are listed. */
  private _sendList: readonly TOpenRedPacket[] = [];
  private currency = '';
  /** Name of the player with the largest share. Empty until all shares have been taken. */
  private luckiestName = '';

  /** Each answer about the opened red packet updates the list of those who have taken a share. */
  protected override onLoad() {
    this.listen('SEND_GETREDPACKLIST', () => this.getRedPackList());
    this.getRedPackList();
  }

  /** Shows who has taken how much of the red packet that the player opened last. */
  private getRedPackList() {
    const entry = findOpenedPacket();
    if (!entry) return;
    const { sUserName, nType, nRedPacketCount, sMsg, nGoldType } = entry;
    const takenShares = listTakenShares(entry);
    const largestAmount = Math.max(0, ...takenShares.map(({ nGoldValue }) => nGoldValue));
    const largestShare = takenShares.find(({ nGoldValue }) => nGoldValue > 0 && nGoldValue === largestAmount);
    this.luckiestName = isFullyTaken(entry) ? (largestShare?.sUserName ?? '') : '';
    this.lab_head.text = `${sUserName} 的红包 ${getAreaName(nType)}`;
    this.lab_number.text = `${nRedPacketCount} 个红包，已分派了 ${takenShares.length} 个`;
    this.lab_msg.text = sMsg;
    this.currency = currencyNameOf(nGoldType);
    this._sendList = takenShares.filter(({ nGoldValue, sTime }) => nGoldValue !== 0 && sTime !== '');
    const hasLeftNote = takenShares.some((share) => share.sUserName === ownName() && share.sNote);
    if (hasLeftNote) this.edit_msg.text = '';
    this.edit_msg.interactable = this.btn_sendMsg.interactable = !hasLeftNote;
    this.listRedMsg.numItems = this._sendList.length;
  }

  /** Draws the share that a player has taken of the red packet. The largest one is marked when none is left. */
  RenderItemHandler({ lab_name, lab_note, lab_gold, lab_time, best }: RowOf<typeof shareRow>, index: number) {
    const share = this._sendList[index];
    if (!share) return;
    lab_name.text = share.sUserName;
    lab_note.text = `留言：${share.sNote}`;
    lab_gold.text = `获得 ${share.nGoldValue}${this.currency}`;
    lab_time.text = share.sTime;
    best.node.active = this.luckiestName !== '' && share.sUserName === this.luckiestName;
  }

  /** Sends the note, with the player's name before it. */
  onClickSendMsgHandler() {
    const { text } = this.edit_msg;
    if (!text) return onShowTip('留言不能为空！');
    const entry = findOpenedPacket();
    const name = findobject(Config.playerID)?.labels?.text;
    if (entry && name) send(sendRedPackMsg(entry.nRedRecog, `${name} ${text}`));
  }

  onCloseView() {
    this.close();
  }
}

export const redPacketSend: WindowDefinition = {
  prefab: prefab('prefab/socialize/RedPacketSend', sendLayout, RedPacketSend),
  over: 'RedPacketOpen',
};
