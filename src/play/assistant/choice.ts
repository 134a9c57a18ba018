import { DOUBLE_TAP_DISTANCE, DOUBLE_TAP_MS, input } from '../../engine/controls/input';
import type { VirtualList } from '../../engine/controls/virtual-list';
import { Sprite } from '../../engine/pictures/sprite';
import { clock } from '../../engine/time/clock';
import { director } from '../../engine/tree/director';
import { Node } from '../../engine/tree/node';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import { showPicture } from '../../items/cells/item-pictures';
import { colours, fontSizes, GameWindow, list, listRow, text, windowFrame } from '../../ui/kit/index';
import { pictures } from '../../ui/kit/pictures';

/** Something to choose: its picture, its name and a line about it. */
export interface Choice {
  readonly name: string;
  readonly icon: { id: number; kind: string } | null;
  readonly desc: string;
}

const choiceRow = listRow(
  'choice',
  [356, 58],
  [
    { name: 'slot', at: [-148, 0], size: [46, 46], image: pictures.slot },
    { name: 'sp_Icon', at: [-148, 0], size: [38, 38], image: { fixedSize: true }, bind: 'sp_Icon' },
    text('lab_Name', -112, 12, { size: fontSizes.normal }, { anchor: [0, 0.5], bind: 'lab_Name' }),
    text(
      'lab_Desc',
      -112,
      -12,
      { color: colours.muted, align: 'left', overflow: 'shrink' },
      { anchor: [0, 0.5], size: [280, 20], bind: 'lab_Desc' },
    ),
  ],
);

const choiceLayout = windowFrame('SetingItem', { title: '药品设置', size: [400, 440] }, [
  list('choices', [0, -22], [364, 360], choiceRow, 'RenderItemHandler', { onSelect: 'onClickRenderItemHandler' }),
]);

/** Covers the place of the last tap with an invisible node for as long as the second tap of a double tap may follow. */
function blockSecondTap(window: Node) {
  const tapCatcher = window.addChild(new Node('secondTap'));
  const { x, y } = window.toLocal(input.lastTouch);
  tapCatcher.setPosition(x, y);
  tapCatcher.setSize(2 * DOUBLE_TAP_DISTANCE, 2 * DOUBLE_TAP_DISTANCE);
  tapCatcher.on('touch-move', (touch) => touch.stopPropagation());
  clock.after(DOUBLE_TAP_MS, () => tapCatcher.destroy());
}

/** The window in which the player chooses an item or a skill for one of the assistant's rules. */
export class SetingItem extends GameWindow {
  declare readonly choices: VirtualList;
  private availableChoices: readonly Choice[] = [];
  private onPick: (choice: Choice) => void = () => {};
  /** When the slot was pressed for which the list has opened. */
  private readonly slotPressedAt = input.pressedAt;

  /** Lists the choices. `onPick` is called with the one that the player taps. */
  updateView(title: string, availableChoices: readonly Choice[], onPick: (choice: Choice) => void) {
    this.titleText.text = title;
    this.availableChoices = availableChoices;
    this.onPick = onPick;
    this.choices.numItems = availableChoices.length;
  }

  /** Shows one of the choices in its row. */
  RenderItemHandler({ lab_Name, lab_Desc, sp_Icon }: RowOf<typeof choiceRow>, index: number) {
    const choice = this.availableChoices[index];
    if (!choice) return;
    lab_Name.text = choice.name;
    lab_Desc.text = choice.desc;
    showPicture(sp_Icon.ensureComponent(Sprite), choice.icon);
  }

  /** Called when the player taps a row. */
  onClickRenderItemHandler(_row: unknown, index: number) {
    // A double tap on a slot must not choose from the list.
    const msSinceSlot = input.pressedAt - this.slotPressedAt;
    if (msSinceSlot > 0 && msSinceSlot < DOUBLE_TAP_MS) return;
    const choice = this.availableChoices[index];
    this.close();
    if (choice) this.onPick(choice);
  }

  override close() {
    const { parent } = this.node;
    super.close();
    // A double tap on a row must not press what lies under it.
    if (parent) blockSecondTap(parent);
  }
}

export const setingItem = prefab('prefab/Auxiliary/SetingItem', choiceLayout, SetingItem);

/** Opens a list over the assistant's window, from which the player chooses an item or a skill for a rule. */
export function openChoiceWindow(title: string, availableChoices: readonly Choice[], onPick: (choice: Choice) => void) {
  const assistant = director.find('Canvas/UIBox/MainAuxiliary');
  assistant?.child('SetingItem')?.destroy();
  assistant?.addChild(setingItem.instantiate()).getComponent(SetingItem)?.updateView(title, availableChoices, onPick);
}
