import { layout } from '../../engine/tree/layout';
import { backdrop, caption, closeButton, colours, textButton, textOutline } from '../../ui/kit/index';
import { skinOptions, skinPath } from '../skin-pictures';

/** One value of a deleted role, in the list from which the player can restore one. */
const deletedRoleColumn = <const N extends string>(name: N, x: number, width: number) =>
  ({
    name,
    at: [x, 0],
    size: [width, 28],
    label: { size: 17, color: colours.text, outline: textOutline, overflow: 'shrink' },
    bind: name,
  }) as const;

export const deletedRoleRow = layout({
  name: 'rrItem',
  size: [390, 42],
  image: skinPath('bg_rritem'),
  children: [
    {
      name: 'selected',
      size: [390, 42],
      image: 'HumWin/role_editor_skill_item_bg2.png',
      hidden: true,
      bind: 'selected',
    },
    deletedRoleColumn('name', -110, 150),
    deletedRoleColumn('sex', 8, 50),
    deletedRoleColumn('level', 76, 60),
    deletedRoleColumn('job', 148, 70),
  ],
});

export const restoreRoleLayout = layout({
  name: 'img_hf',
  hidden: true,
  children: [
    backdrop,
    {
      name: 'panel',
      size: [460, 400],
      image: skinPath('00732'),
      blocks: true,
      children: [
        caption('角色名字', -110, 122),
        caption('性别', 8, 122),
        caption('等级', 76, 122),
        caption('职业', 148, 122),
        {
          name: 'list_rr',
          at: [0, -6],
          size: [396, 218],
          list: { gap: 4 },
          onRender: 'rrRender',
          onSelect: 'rrSelect',
          bind: 'list_rr',
          children: [deletedRoleRow],
        },
        textButton('btn_hf_ok', '恢复角色', [0, -156], 'rrSend', 150, skinOptions.button),
        closeButton('btn_hf_qx', [212, 182], 'rrClose', skinOptions.close),
      ],
    },
  ],
});
