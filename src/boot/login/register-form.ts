import type { EditBox } from '../../engine/controls/edit-box';
import { toAsciiDigits } from '../../engine/text/plain-digits';
import { Component } from '../../engine/tree/component';
import { prefab } from '../../engine/tree/prefab';
import { onShowTip } from '../../ui/alert';
import { registerFormLayout } from './register-form.layout';
import { findFormError, type NewAccount } from './registration';

/** Texts of a registration form that was open when the connection was lost. The next form starts with them. */
let unfinishedRegistration: readonly string[] = [];
/**
 * Forgets what was typed into the registration form. Called at each login too: the next user of the device must not see
 * it.
 */
export function clearUnfinishedRegistration() {
  unfinishedRegistration = [];
}

/** The form for an account whose name and password the player chooses. Its texts stay until the account is created. */
export class RegisterForm extends Component {
  declare readonly username: EditBox;
  declare readonly password: EditBox;
  declare readonly confirmpassword: EditBox;
  declare readonly reg_birthday: EditBox;
  declare readonly reg_que1: EditBox;
  declare readonly reg_ans1: EditBox;
  declare readonly reg_que2: EditBox;
  declare readonly reg_ans2: EditBox;
  onSubmit: (account: NewAccount) => void = () => {};

  /** The form starts with the texts of one that was open when the connection was lost. */
  protected override onLoad() {
    for (const [index, field] of this.fields.entries()) field.text = unfinishedRegistration[index] ?? '';
    clearUnfinishedRegistration();
  }

  protected override onDestroy() {
    if (this.node.active) unfinishedRegistration = this.fields.map(({ text }) => text);
  }

  private get fields() {
    const { username, password, confirmpassword, reg_birthday, reg_que1, reg_ans1, reg_que2, reg_ans2 } = this;
    return [username, password, confirmpassword, reg_birthday, reg_que1, reg_ans1, reg_que2, reg_ans2];
  }

  onCloseRegist() {
    this.node.active = false;
  }

  /** Called by the button that creates the account. */
  onRegistOk() {
    const form = {
      username: this.username.text,
      password: this.password.text,
      confirmpassword: this.confirmpassword.text,
      birthday: toAsciiDigits(this.reg_birthday.text),
      question1: this.reg_que1.text,
      answer1: this.reg_ans1.text,
      question2: this.reg_que2.text,
      answer2: this.reg_ans2.text,
    };
    const error = findFormError(form);
    if (error) onShowTip(error);
    else this.onSubmit(form);
  }

  /** Called when an account was created. Texts that the player has typed for another one meanwhile stay. */
  onAccountCreated({ username }: NewAccount) {
    this.node.active = false;
    if (this.username.text !== username) return;
    for (const field of this.fields) field.text = '';
  }
}

export const registerForm = prefab('prefab/loginScene/Register', registerFormLayout, RegisterForm);
