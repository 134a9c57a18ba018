import { colours, dialog, fontSizes, text, textButton, textField } from '../../ui/kit/index';

const DIALOG_WIDTH = 420;

/** A text that opens another form when it is tapped. */
const link = <const N extends string, const F extends string>(
  name: N,
  label: string,
  x: number,
  y: number,
  handler: F,
) => ({
  ...text(name, x, y, { text: label, size: fontSizes.normal, color: colours.highlight }),
  onClick: handler,
});

const phoneInput = { maxLength: 20 } as const;
const codeInput = { maxLength: 8 } as const;

/** The forms to register and to log in at the wallet service. */
export const accountLayout = {
  name: 'WalletAccount',
  children: [
    dialog('bg_bind', '绑定钱包', [DIALOG_WIDTH, 220], 'closePopup', [
      text('hint', 0, 20, { text: '登录钱包账户后可进行操作。', size: fontSizes.normal }),
      textButton('btn_bind_ok', '前往绑定', [-76, -54], 'bindAccount', 130),
      textButton('btn_bind_close', '取消', [76, -54], 'closePopup', 130),
    ]),
    dialog('bg_login', '密码登录', [DIALOG_WIDTH, 300], 'closePopup', [
      textField('loginName', [0, 62], 330, '请输入您的账号', phoneInput),
      textField('loginPassword', [0, 14], 330, '请输入您的密码', { password: true, maxLength: 20 }),
      textButton('btn_login', '登录', [0, -46], 'sendLogin', 150),
      link('txt_login_mail', '短信登录', -110, -104, 'bindAccount'),
      link('txt_login_register', '账号注册>>', 110, -104, 'openRegister'),
    ]),
    dialog('bg_cell', '短信登录', [DIALOG_WIDTH, 300], 'closePopup', [
      textField('cellPhone', [0, 62], 330, '请输入您的账号', phoneInput),
      textField('cellCode', [-68, 14], 194, '请输入验证码', codeInput),
      textButton('btn_cell_code', '获取验证码', [102, 14], 'requestLoginCode', 128),
      textButton('btn_cell', '登录', [0, -46], 'sendCellLogin', 150),
      link('txt_login_psw', '密码登录', -110, -104, 'usePassword'),
      link('txt_cell_register', '账号注册>>', 110, -104, 'openRegister'),
    ]),
    dialog('bg_register', '账号注册', [DIALOG_WIDTH, 396], 'closePopup', [
      textField('registerPhone', [0, 110], 330, '请输入您的账号', phoneInput),
      textField('registerCode', [-68, 62], 194, '请输入验证码', codeInput),
      textButton('btn_register_code', '获取验证码', [102, 62], 'requestRegisterCode', 128),
      textField('registerPassword', [0, 14], 330, '请输入6-12位密码', { password: true, maxLength: 12 }),
      textField('registerInviter', [0, -34], 330, '请输入邀请码', { maxLength: 20 }),
      textButton('btn_register', '注册', [0, -94], 'sendRegister', 150),
      link('btn_register_back', '短信登录', 0, -152, 'bindAccount'),
    ]),
  ],
} as const;
