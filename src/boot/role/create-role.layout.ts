import { layout } from '../../engine/tree/layout';
import { caption, textField, titleStyle } from '../../ui/kit/index';
import { skinOptions, skinPath } from '../skin-pictures';

/** A button of the form for a new role, with which the player chooses a job or a sex. */
const jobOrSexButton = <const N extends string, const P extends string, const M extends string>(
  name: N,
  picture: P,
  onClick: M,
) =>
  ({
    name,
    size: [76, 90],
    image: skinPath(`${picture}_1`),
    toggle: { pressed: skinPath(`${picture}_2`), hover: skinPath(`${picture}_2`) },
    onClick,
    bind: name,
    children: [{ name: 'Checkmark', size: [76, 90], image: skinPath(`${picture}_2`) }],
  }) as const;

const buttonRow = { size: [0, 90], toggleGroup: {}, arrange: { type: 'horizontal', gap: 10, resize: true } } as const;

export const createRoleLayout = layout({
  name: 'img_create',
  size: [1136, 600],
  edge: { minParentWidth: 1136 },
  hidden: true,
  children: [
    {
      name: 'board',
      at: [392, 48],
      size: [300, 392],
      image: { image: skinPath('icon_cj_2'), mode: 'sliced' },
      children: [
        caption('角色名称', 0, 166),
        textField('tex_name', [-24, 128], 204, '角色名字', { maxLength: Number.POSITIVE_INFINITY }, skinOptions.field),
        { name: 'randomName', at: [106, 128], size: [40, 40], image: skinPath('randomName'), onClick: 'RandomName' },
        caption('职业', 0, 86),
        {
          name: 'jobs',
          at: [0, 26],
          ...buttonRow,
          children: [
            jobOrSexButton('btn_c_zs', 'tog_zs', 'creatSetZS'),
            jobOrSexButton('btn_c_fs', 'tog_fs', 'creatSetFS'),
            jobOrSexButton('btn_c_ds', 'tog_ds', 'creatSetDS'),
          ],
        },
        caption('性别', 0, -42),
        {
          name: 'sexes',
          at: [0, -102],
          ...buttonRow,
          children: [
            jobOrSexButton('btn_c_nan', 'icon_nan', 'creatSetMan'),
            jobOrSexButton('btn_c_nv', 'icon_nv', 'creatSetWomen'),
          ],
        },
      ],
    },
    {
      name: 'btn_c_ok',
      at: [392, -190],
      size: [200, 60],
      image: skinPath('btn_djks_1'),
      button: { pressed: skinPath('btn_djks_1') },
      onClick: 'confirm',
      children: [{ name: 'word', label: { ...titleStyle, text: '创建角色', size: 24 } }],
    },
    {
      name: 'btn_c_qx',
      at: [392, -250],
      size: [110, 42],
      image: skinPath('btn_fh_1'),
      button: { pressed: skinPath('btn_fh_2') },
      onClick: 'cancel',
    },
  ],
});
