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
import { equipParts } from './equip-parts';

/** Number of the hairstyle that all generals have. */
const GENERAL_HAIR = 0;
/** The cells stand in two columns, on the left and on the right of the figure. */
const COLUMN_X = 140;
const CELLS_PER_COLUMN = 3;
const CELL_DISTANCE = 84;

/** A cell beside the figure for one kind of equipment, with its name while it is empty. */
const partCell = ({ cell: cellName, name: label }: (typeof equipParts)[number], index: number) =>
  ({
    name: cellName,
    at: [index < CELLS_PER_COLUMN ? -COLUMN_X : COLUMN_X, CELL_DISTANCE * (1 - (index % CELLS_PER_COLUMN))],
    size: [60, 60],
    image: { image: pictures.slot, fixedSize: true },
    onClick: 'tapCell',
    children: [text('bg', 0, 0, { text: label, color: colours.disabled }), { name: 'Sprite', image: {} }],
  }) as const;

const figureLayout = group('GeneralFigure', [
  { name: 'doll', prefab: equipFigure, bind: 'doll' },
  group('equipment', equipParts.map(partCell), { bind: 'equipment' }),
]);

/** The figure of a general, with cells for the items that he wears. */
export class GeneralFigure extends Component {
  declare readonly doll: Doll;
  declare readonly equipment: Node;
  /** Called when the player has tapped a cell. */
  onPartTapped: (part: number) => void = () => {};

  /** Shows the body of a general, or none if `sex` is undefined. */
  showBody(sex: number | undefined) {
    this.doll.node.active = sex !== undefined;
    if (sex !== undefined) this.doll.setBodySprite(sex, GENERAL_HAIR);
  }

  /** Shows the worn items. `wornItems` has one entry for each kind of equipment. */
  showItems(wornItems: readonly ItemSlot[]) {
    const itemsBySlot: ItemSlot[] = [];
    for (const [part, item] of wornItems.entries()) {
      const slot = equipParts[part]?.slots[0];
      if (slot !== undefined) itemsBySlot[slot] = item;
      const node = this.equipment.children[part];
      const icon = node?.child('Sprite')?.ensureComponent(Sprite);
      if (icon) showIcon(icon, item);
      const caption = node?.child('bg');
      if (caption) caption.active = !item;
    }
    this.doll.initEquipData(itemsBySlot);
    // Generals always show their helmets.
    const helmet = this.doll.figure.child(`${U_Type.HELMET}`);
    if (helmet) helmet.active = true;
  }

  tapCell({ siblingIndex }: Node) {
    this.onPartTapped(siblingIndex);
  }
}

export const generalFigure = prefab('prefab/newHero/GeneralFigure', figureLayout, GeneralFigure);
