import { layout } from '../../engine/tree/layout';
import { caption, closeButton, colours, textButton, textField, textOutline } from '../../ui/kit/index';
import { skinOptions, skinPath } from '../skin-pictures';

const wholeScreen = { left: 0, right: 0, top: 0, bottom: 0 } as const;

/** Room for the widest window and its close button. */
const windowArea = { size: [820, 540], edge: { minParentWidth: 820 } } as const;
/**
 * Also leaves room for the buttons at the sides, which stay visible and usable. Windows in it stand on its lower edge,
 * so that they cover the start button on narrow screens too.
 */
const noticeArea = { at: [0, -250], size: [1000, 540], edge: { minParentWidth: 1000 } } as const;

const loginPanel = {
  name: 'imageLogin',
  at: [0, -76],
  size: [460, 320],
  image: skinPath('public_bg1'),
  hidden: true,
  blocks: true,
  bind: 'imageLogin',
  children: [
    { name: 'z', at: [-176, 62], size: [30, 30], image: skinPath('icon_z') },
    textField(
      'tex_name',
      [18, 62],
      330,
      '请输入用户名',
      { maxLength: 40 },
      { ...skinOptions.field, onEnter: 'onNameEntered' },
    ),
    { name: 'z2', at: [-176, 8], size: [30, 30], image: skinPath('icon_z2') },
    textField(
      'tex_psw',
      [18, 8],
      330,
      '请输入密码',
      { password: true, maxLength: 40 },
      { ...skinOptions.field, onEnter: 'onLoginClick' },
    ),
    textButton('btn_login', '登录', [-82, -56], 'onLoginClick', 150, skinOptions.button),
    textButton('btn_zc1', '快速注册', [92, -56], 'onQuickRegist', 150, skinOptions.button),
    { name: 'btn_zc', at: [0, -112], size: [82, 26], image: skinPath('regist_new_use'), onClick: 'onShowRegist' },
    closeButton('login_close', [212, 142], 'onClickBtnLoginCloseHandle', skinOptions.close),
  ],
} as const;

const newAccountPanel = {
  name: 'img_register',
  at: [0, -76],
  size: [460, 320],
  image: skinPath('public_bg4'),
  hidden: true,
  blocks: true,
  bind: 'img_register',
  children: [
    {
      name: 'hint',
      at: [0, 76],
      size: [400, 28],
      label: { text: '系统已自动为您生成账号密码，请截图保存', size: 16, color: colours.muted, overflow: 'shrink' },
    },
    caption('账号：', -112, 28, 20),
    {
      name: 'register_name',
      at: [38, 28],
      size: [230, 30],
      label: { size: 22, bold: true, color: '#ffffff', outline: textOutline, overflow: 'shrink' },
      bind: 'register_name',
    },
    caption('密码：', -112, -18, 20),
    {
      name: 'register_psw',
      at: [38, -18],
      size: [230, 30],
      label: { size: 22, bold: true, color: '#ffffff', outline: textOutline, overflow: 'shrink' },
      bind: 'register_psw',
    },
    textButton('btn_register', '登录', [0, -86], 'onLoginClick', 160, {
      image: skinPath('btn_login_1'),
      button: { pressed: skinPath('btn_login_2') },
    }),
  ],
} as const;

const agreementWindow = {
  name: 'agreement_bg',
  at: [0, 250],
  size: [760, 500],
  image: 'LoginScene/userAgreement_bg.png',
  hidden: true,
  blocks: true,
  bind: 'agreement_bg',
  children: [
    {
      name: 'agreement_content',
      at: [0, -10],
      size: [680, 390],
      label: { size: 16, color: colours.text, align: 'left', valign: 'top', overflow: 'clip' },
      bind: 'agreement_content',
    },
    closeButton('btn_agreementClose', [362, 232], 'onCloseAgreement', skinOptions.close),
  ],
} as const;

const agreementCheck = {
  name: 'agreed',
  edge: { bottom: 8 },
  size: [360, 28],
  bind: 'agreed',
  children: [
    {
      name: 'tog_agreenment',
      at: [-150, 0],
      size: [26, 26],
      image: skinPath('tog_btn_2'),
      toggle: { isChecked: true },
      children: [{ name: 'Checkmark', size: [26, 26], image: skinPath('tog_btn_1') }],
    },
    { name: 'read', at: [-76, 0], label: { text: '我已阅读并同意', size: 15, color: colours.muted } },
    {
      name: 'user',
      at: [14, 0],
      size: [64, 24],
      label: { text: '用户协议', size: 15, color: colours.highlight, overflow: 'shrink' },
      onClick: 'onShowAgreement',
    },
    { name: 'and', at: [56, 0], label: { text: '和', size: 15, color: colours.muted } },
    {
      name: 'privacy',
      at: [98, 0],
      size: [64, 24],
      label: { text: '隐私政策', size: 15, color: colours.highlight, overflow: 'shrink' },
      onClick: 'onShowAgreement',
    },
  ],
} as const;

export const loginLayout = layout({
  name: 'Login',
  size: [1136, 600],
  edge: wholeScreen,
  children: [
    { name: 'login_bg', size: [1136, 600], edge: { maxParentWidth: 1136 }, image: skinPath('login_bg') },
    { name: 'Sprite', size: [1136, 90], edge: { left: 0, right: 0, bottom: 0 }, image: skinPath('tm') },
    { name: 'sp_icon', at: [0, 196], size: [460, 170], image: skinPath('logo') },
    { name: 'notic_show1', size: [64, 82], edge: { left: 16, top: 16 }, image: skinPath('icon_age') },
    {
      name: 'btn_showNotice',
      size: [56, 92],
      edge: { right: 16, top: 16 },
      image: skinPath('notic_btn (3)'),
      onClick: 'onShowNotice',
    },
    {
      name: 'btn_showAgreement',
      size: [56, 92],
      edge: { right: 16, top: 118 },
      image: skinPath('btn_xy_1'),
      onClick: 'onShowAgreement',
    },
    agreementCheck,
    {
      name: 'txt_tip',
      at: [0, -69],
      label: { size: 18, color: colours.text, outline: textOutline },
      bind: 'txt_tip',
    },
    { name: 'servers', ...windowArea, bind: 'servers' },
    loginPanel,
    newAccountPanel,
    { name: 'papers', ...noticeArea, bind: 'papers', children: [agreementWindow] },
    { name: 'notice', ...noticeArea, bind: 'notice' },
    { name: 'openDoor', edge: wholeScreen, hidden: true, bind: 'openDoor' },
  ],
});
