import type { TClientItem } from '../../defs/records/item';
import type { Button } from '../../engine/controls/button';
import type { VirtualList } from '../../engine/controls/virtual-list';
import { Sprite } from '../../engine/pictures/sprite';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import { showIcon } from '../../items/cells/item-pictures';
import { clothesTypeInfo, equipmentInfos, weaponInfos } from '../../items/descriptions/equipment';
import { duraLine, type InfoText, textLine, weightLine } from '../../items/descriptions/info-line';
import { itemsMakeInf } from '../../items/descriptions/origin';
import { colours, fontSizes, group, list, panel, setLabelText, text, textButton } from '../../ui/kit/index';
import { backgrounds, pictures } from '../../ui/kit/pictures';
import { equipParts, partIndexOf, WEAPON_PART } from './equip-parts';

const LEFT_ALIGNED = { anchor: [0, 0.5] } as const;
const SOURCE_LINE = textLine('获取途径: 野外掉落', '#FEDB25');

const lineRow = {
  name: 'attribute',
  size: [300, 22],
  children: [text('Label', -146, 0, {}, { ...LEFT_ALIGNED, bind: 'Label' })],
} as const;

const equipDetailsLayout = group(
  'EquipDetails',
  [
    { name: 'slot', at: [-128, 176], size: [64, 64], image: { image: pictures.ornateSlot, fixedSize: true } },
    { name: 'sp_icon', at: [-128, 176], image: {}, bind: 'sp_icon' },
    text('lab_name', -84, 192, { size: fontSizes.large, color: colours.gold }, { ...LEFT_ALIGNED, bind: 'lab_name' }),
    text('lab_position', -84, 166, { color: colours.muted }, { ...LEFT_ALIGNED, bind: 'lab_position' }),
    text('lab_status', -40, 166, { color: colours.good }, { ...LEFT_ALIGNED, bind: 'lab_status' }),
    { name: 'sp_appr', at: [128, 176], size: [60, 60], image: { fixedSize: true }, bind: 'sp_appr' },
    text('lab_owner', 128, 136, {}, { bind: 'lab_owner' }),
    text('lab_weight', -156, 124, {}, { ...LEFT_ALIGNED, bind: 'lab_weight' }),
    text('lab_durability', -60, 124, {}, { ...LEFT_ALIGNED, bind: 'lab_durability' }),
    panel('lines', [0, -24], [320, 262], [list('attri_list', [0, 0], [300, 246], lineRow, 'drawLine')]),
    textButton('btn_equipReplace', '穿戴', [0, -184], 'onEquipReplace', 130, { bind: 'btn_equipReplace' }),
    textButton('btn_equip_take_off', '卸下', [0, -184], 'onEquipTakeOff', 130, { bind: 'btn_equip_take_off' }),
  ],
  { size: [360, 440], image: backgrounds.frame, blocks: true },
);

/** Caption of the button: put the item on, replace the worn one, swap items between two generals, take it off. */
export type EquipAction = '穿戴' | '更换' | '互换' | '卸下';

/** What the popup shows about an item. */
export interface EquipDetailsData {
  readonly item: TClientItem;
  readonly action: EquipAction;
  /** Name and portrait of the general who wears the item. */
  readonly owner: { readonly name: string; readonly appr: number } | null;
  /** The chosen general already wears an item in this place, or another general wears this item. */
  readonly isInUse: boolean;
}

/** Removes repeated lines. */
const removeDuplicates = (lines: readonly InfoText[]) =>
  lines.filter(
    ({ text, color }, index) =>
      lines.findIndex((otherLine) => otherLine.text === text && otherLine.color === color) === index,
  );

/** All about an item that a general wears or could wear. */
export class EquipDetails extends Component {
  declare readonly sp_icon: Node;
  declare readonly sp_appr: Node;
  declare readonly lab_name: Label;
  declare readonly lab_position: Label;
  declare readonly lab_status: Label;
  declare readonly lab_owner: Label;
  declare readonly lab_weight: Label;
  declare readonly lab_durability: Label;
  declare readonly attri_list: VirtualList;
  declare readonly btn_equipReplace: Button;
  declare readonly btn_equip_take_off: Button;
  /** Called when the player presses the button. */
  private onConfirm: () => void = () => {};
  private lines: readonly InfoText[] = [];

  /** Opens the popup about an item. `onConfirm` is called when the player presses its only button. */
  show(details: EquipDetailsData, onConfirm: () => void) {
    const { item, owner } = details;
    this.onConfirm = onConfirm;
    this.node.active = true;
    const canTakeOff = details.action === '卸下';
    this.btn_equip_take_off.node.active = canTakeOff;
    this.btn_equipReplace.node.active = !canTakeOff;
    setLabelText(this.btn_equipReplace.node, details.action);
    showIcon(this.sp_icon.ensureComponent(Sprite), item);
    this.lab_name.text = item.s.Name;
    this.lab_position.text = equipParts[partIndexOf(item)]?.name ?? '';
    this.lab_status.node.active = details.isInUse;
    this.lab_status.text = owner ? '已装备' : '此处已有装备';
    this.lab_owner.text = owner?.name ?? '';
    this.sp_appr.active = owner !== null;
    if (owner) this.sp_appr.ensureComponent(Sprite).image = `data/heroui/${owner.appr}.png`;
    this.showLines(item);
  }

  /** Describes the item: weight and durability at the top, everything else in the list below. */
  private showLines(item: TClientItem) {
    const itemLines = [
      ...(partIndexOf(item) === WEAPON_PART ? weaponInfos(item) : []),
      ...clothesTypeInfo(item),
      ...equipmentInfos(item),
    ];
    // The first two lines are always weight and durability. Some items have no others.
    const [weight, durability, ...otherLines] = itemLines.length ? itemLines : [weightLine(item), duraLine(item)];
    this.lab_weight.text = weight?.text ?? '';
    this.lab_durability.text = durability?.text ?? '';
    this.lab_durability.color = durability?.color ?? colours.text;
    this.lines = removeDuplicates([...otherLines, ...itemsMakeInf(item.ItemSrc), SOURCE_LINE]);
    this.attri_list.scrollToTop();
    this.attri_list.numItems = this.lines.length;
  }

  /** Draws a line of the item's description. */
  drawLine({ Label }: RowOf<typeof lineRow>, index: number) {
    const infoText = this.lines[index];
    Label.text = infoText?.text ?? '';
    Label.color = infoText?.color ?? colours.text;
  }

  onEquipReplace() {
    this.onConfirm();
  }
  onEquipTakeOff() {
    this.onConfirm();
  }
}

export const equipDetails = prefab('prefab/newHero/EquipDetails', equipDetailsLayout, EquipDetails);
