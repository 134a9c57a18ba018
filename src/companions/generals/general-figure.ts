import { U_Type } from '../../defs/enums';
import type { ItemSlot } from '../../defs/records/item';
import { Sprite } from '../../engine/pictures/sprite';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { showIcon } from '../../items/cells/item-pictures';
import type { Doll } from '../../items/doll/doll';
import { equipFigure } from '../../items/doll/dolls';
import { colours, group, text } from '../../ui/kit/index';
import { pictures } from '../../ui/kit/pictures';
import { parts } from './parts';

const SIDE = 140;
const STEP = 84;

const partCell = ({ cell, name: label }: (typeof parts)[number], index: number) =>
  ({
    name: cell,
    at: [index < 3 ? -SIDE : SIDE, STEP * (1 - (index % 3))],
    size: [60, 60],
    image: { image: pictures.slot, fixed: true },
    onClick: 'tapCell',
    children: [text('bg', 0, 0, { text: label, color: colours.off }), { name: 'Sprite', image: {} }],
  }) as const;

const figureLayout = group('GeneralFigure', [
  { name: 'doll', prefab: equipFigure, bind: 'doll' },
  group('equipment', parts.map(partCell), { bind: 'equipment' }),
]);

/** A general with what he wears. */
export class GeneralFigure extends Component {
  declare readonly doll: Doll;
  declare readonly equipment: Node;
  tapped: (part: number) => void = () => {};

  /** Hides the figure if `sex` is undefined. */
  showBody(sex: number | undefined) {
    this.doll.node.active = sex !== undefined;
    if (sex !== undefined) this.doll.setBodySprite(sex, 0);
  }

  /** Shows the worn items. `worn` has one entry for each of `parts`. */
  wear(worn: readonly ItemSlot[]) {
    const bySlot: ItemSlot[] = [];
    for (const [part, item] of worn.entries()) {
      const slot = parts[part]?.slots[0];
      if (slot !== undefined) bySlot[slot] = item;
      const node = this.equipment.children[part];
      const icon = node?.child('Sprite')?.need(Sprite);
      if (icon) showIcon(icon, item);
      const name = node?.child('bg');
      if (name) name.active = !item;
    }
    this.doll.initEquipData(bySlot);
    // Generals always show their helmets.
    const helmet = this.doll.figure.child(`${U_Type.HELMET}`);
    if (helmet) helmet.active = true;
  }

  tapCell({ siblingIndex }: Node) {
    this.tapped(siblingIndex);
  }
}

export const generalFigure = prefab('prefab/newHero/GeneralFigure', figureLayout, GeneralFigure);
