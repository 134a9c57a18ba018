import { Config } from '../../defs/config';
import type { Button } from '../../engine/controls/button';
import type { EditBox } from '../../engine/controls/edit-box';
import { prefab } from '../../engine/tree/prefab';
import { field, GameWindow, window, wordButton } from '../../ui/kit/index';
import { tipNode } from '../panel';

const tipLayout = window('AddFriendTip', { title: '请输入玩家昵称', size: [400, 200] }, [
  field('edit_FriendName', [-32, 14], 230, '请输入玩家名称', {}, { onEnter: 'onClickBtnConfirmHandler' }),
  wordButton('lab_Paste', '复制', [128, 14], 'onClickPasteHandler', 70, { bind: 'lab_Paste' }),
  wordButton('btn_Confirm', '确认', [-70, -50], 'onClickBtnConfirmHandler'),
  wordButton('btn_Cancel', '取消', [70, -50], 'close'),
]);

/** Asks for a player's name. A name that was copied in another window can be pasted. */
export class AddFriendTip extends GameWindow {
  declare readonly edit_FriendName: EditBox;
  declare readonly lab_Paste: Button;
  private onName: (name: string) => void = () => {};

  upDateView(title: string, onName: (name: string) => void) {
    this.titleText.text = title;
    this.onName = onName;
    this.lab_Paste.node.active = Config.g_copyName !== '';
    this.edit_FriendName.focus();
  }

  onClickPasteHandler() {
    this.edit_FriendName.text = Config.g_copyName;
  }

  onClickBtnConfirmHandler() {
    const { text } = this.edit_FriendName;
    this.close();
    this.onName(text);
  }
}

const addFriendTip = prefab('prefab/socialize/AddFriendTip', tipLayout, AddFriendTip);

/** Asks for a name in a small window over the social window. */
export function askForName(title: string, onName: (name: string) => void) {
  const place = tipNode();
  place?.child(addFriendTip.name)?.destroy();
  place?.addChild(addFriendTip.make()).get(AddFriendTip)?.upDateView(title, onName);
}
