import { Config } from '../../defs/config';
import type { Button } from '../../engine/controls/button';
import type { EditBox } from '../../engine/controls/edit-box';
import { prefab } from '../../engine/tree/prefab';
import { GameWindow, textButton, textField, windowFrame } from '../../ui/kit/index';
import { findTipNode } from '../panel';

const tipLayout = windowFrame('AddFriendTip', { title: '请输入玩家昵称', size: [400, 200] }, [
  textField('edit_FriendName', [-32, 14], 230, '请输入好友昵称', {}, { onEnter: 'onClickBtnConfirmHandler' }),
  textButton('lab_Paste', '复制', [128, 14], 'onClickPasteHandler', 70, { bind: 'lab_Paste' }),
  textButton('btn_Confirm', '确认', [-70, -50], 'onClickBtnConfirmHandler'),
  textButton('btn_Cancel', '取消', [70, -50], 'close'),
]);

/** Asks for a player's name. */
export class AddFriendTip extends GameWindow {
  declare readonly edit_FriendName: EditBox;
  declare readonly lab_Paste: Button;
  private onConfirm: (name: string) => void = () => {};

  /** Called when the window has opened. A name that was copied in another window can be pasted. */
  upDateView(title: string, onConfirm: (name: string) => void) {
    this.titleText.text = title;
    if (Config.isAlt) this.edit_FriendName.setup({ placeholder: '请输入玩家名称' });
    this.onConfirm = onConfirm;
    this.lab_Paste.node.active = Config.g_copyName !== '';
    this.edit_FriendName.focus();
  }

  onClickPasteHandler() {
    this.edit_FriendName.text = Config.g_copyName;
  }

  /** Hands the typed name to the function for which the form was opened. */
  onClickBtnConfirmHandler() {
    const { text } = this.edit_FriendName;
    this.close();
    this.onConfirm(text);
  }
}

const addFriendTip = prefab('prefab/socialize/AddFriendTip', tipLayout, AddFriendTip);

/** Asks for a name in a small window over the social window. */
export function openNameForm(title: string, onConfirm: (name: string) => void) {
  const popupLayer = findTipNode();
  popupLayer?.child(addFriendTip.name)?.destroy();
  popupLayer?.addChild(addFriendTip.instantiate()).getComponent(AddFriendTip)?.upDateView(title, onConfirm);
}
