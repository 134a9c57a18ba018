import { Sprite } from '../../engine/pictures/sprite';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { layout } from '../../engine/tree/layout';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { colours, textOutline } from '../../ui/kit/index';
import { skinPath } from '../skin-pictures';
import type { Role } from './role-list';

/** Pictures of warrior, wizard and Taoist. */
export const JOB_ICONS = ['RoleScene/z.png', 'RoleScene/f.png', 'RoleScene/d.png'];
const UNSELECTED_COLOUR = '#bbbbbb';

export const roleSlotLayout = layout({
  name: 'role',
  size: [250, 110],
  children: [
    {
      name: 'creat',
      size: [250, 110],
      image: skinPath('icon_cj_2'),
      onClick: 'create',
      bind: 'creat',
      children: [
        { name: 'Sprite', at: [-84, 0], size: [44, 44], image: skinPath('icon_add') },
        {
          name: 'word',
          at: [26, 0],
          size: [160, 30],
          label: { text: '点击创建新角色', size: 19, color: colours.text, outline: textOutline, overflow: 'shrink' },
        },
      ],
    },
    {
      name: 'info',
      size: [250, 110],
      image: skinPath('icon_cj_1'),
      hidden: true,
      onClick: 'select',
      bind: 'info',
      children: [
        { name: 'img_job', at: [-87, 0], size: [50, 50], bind: 'img_job' },
        {
          name: 'lb_name',
          at: [30, 18],
          size: [146, 32],
          label: { size: 21, bold: true, outline: textOutline, overflow: 'shrink' },
          bind: 'lb_name',
        },
        { name: 'lb', at: [8, -18], label: { text: '等级：', size: 17, outline: textOutline }, bind: 'lb' },
        {
          name: 'lb_lvl',
          at: [32, -18],
          anchor: [0, 0.5],
          label: { size: 18, bold: true, outline: textOutline, align: 'left' },
          bind: 'lb_lvl',
        },
      ],
    },
  ],
});

/** One of the account's two slots for a role. It shows the role, or a button to create one. */
export class RoleSlot extends Component {
  declare readonly creat: Node;
  declare readonly info: Node;
  declare readonly img_job: Node;
  declare readonly lb_name: Label;
  declare readonly lb: Label;
  declare readonly lb_lvl: Label;
  onSelect: () => void = () => {};
  onCreate: () => void = () => {};
  role: Role | null = null;

  get isEmpty() {
    return !this.role?.name;
  }

  /** Shows a role in its slot. An empty slot shows a button to create one. */
  show(role: Role) {
    this.role = role;
    this.lb_name.text = role.name;
    this.lb_lvl.text = role.level;
    const icon = JOB_ICONS[role.job ?? -1];
    if (icon) this.img_job.ensureComponent(Sprite).image = icon;
    this.creat.active = this.isEmpty;
    this.info.active = !this.isEmpty;
  }

  /** Shows whether the slot is selected: the selected one has its colours, the other is grey. */
  setSelected(isSelected: boolean) {
    this.info.grey = !isSelected;
    this.lb_name.color = this.lb.color = isSelected ? '#FEFE02' : UNSELECTED_COLOUR;
    this.lb_lvl.color = isSelected ? '#02FE30' : UNSELECTED_COLOUR;
  }

  select() {
    this.onSelect();
  }

  create() {
    this.onCreate();
  }
}

export const roleSlot = prefab('prefab/loginScene/RoleSlot', roleSlotLayout, RoleSlot);
