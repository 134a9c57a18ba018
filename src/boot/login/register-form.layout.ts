import { layout } from '../../engine/tree/layout';
import { backdrop, caption, colours, textField } from '../../ui/kit/index';
import { skinOptions } from '../skin-pictures';

const HELP_TEXT =
  '账号由字母和数字组成，至少四个字符，最好不要与角色名相同。请牢记密码、生日和密保问题，它们可以帮您找回账号。';

const panel = {
  name: 'panel',
  at: [0, -10],
  size: [520, 500],
  image: 'LoginScene/img_regbg.png',
  children: [
    caption('账　　号', -190, 174),
    textField('username', [44, 174], 360, '请输入用户名...', { maxLength: 20 }, skinOptions.field),
    caption('密　　码', -190, 130),
    textField('password', [44, 130], 360, '请输入密码...', { password: true, maxLength: 20 }, skinOptions.field),
    caption('确认密码', -190, 86),
    textField(
      'confirmpassword',
      [44, 86],
      360,
      '请再次输入密码...',
      { password: true, maxLength: 20 },
      skinOptions.field,
    ),
    caption('生　　日', -190, 42),
    textField('reg_birthday', [44, 42], 360, '年/月/日，例如 1990/01/01', { maxLength: 10 }, skinOptions.field),
    caption('密保问题', -190, -2),
    textField('reg_que1', [-48, -2], 176, '请输入问题一...', { maxLength: 20 }, skinOptions.field),
    textField('reg_ans1', [136, -2], 176, '请输入答案一...', { maxLength: 12 }, skinOptions.field),
    caption('密保问题', -190, -46),
    textField('reg_que2', [-48, -46], 176, '请输入问题二...', { maxLength: 20 }, skinOptions.field),
    textField('reg_ans2', [136, -46], 176, '请输入答案二...', { maxLength: 12 }, skinOptions.field),
    {
      name: 'help',
      at: [0, -108],
      size: [440, 0],
      label: { text: HELP_TEXT, size: 14, lineHeight: 21, color: colours.muted, align: 'left', overflow: 'wrap' },
    },
    {
      name: 'btn_reg',
      at: [-84, -184],
      size: [140, 42],
      image: 'LoginScene/btn_reg_submit.png',
      onClick: 'onRegistOk',
    },
    {
      name: 'btn_reback',
      at: [84, -184],
      size: [140, 42],
      image: 'LoginScene/btn_reg_cancel.png',
      onClick: 'onCloseRegist',
    },
  ],
} as const;

export const registerFormLayout = layout({
  name: 'reg_bg',
  hidden: true,
  children: [backdrop, panel],
});
