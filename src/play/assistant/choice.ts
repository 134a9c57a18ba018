import { director } from '../../engine/director';
import { Label } from '../../engine/label';
import type { Node } from '../../engine/node';
import { prefab } from '../../engine/prefab';
import { Sprite } from '../../engine/sprite';
import type { VirtualList } from '../../engine/virtual-list';
import { showPicture } from '../../items/cells/item-pictures';
import { colours, GameWindow, letters, list, outline, row, window } from '../../ui/kit/index';
import { pictures } from '../../ui/kit/pictures';

/** Something to choose: its picture, its name and a line about it. */
export interface Choice {
  readonly name: string;
  readonly icon: { id: number; kind: string } | null;
  readonly desc: string;
}

const choiceLayout = window('SetingItem', { title: '药品设置', size: [400, 440] }, [
  list(
    'choices',
    [0, -22],
    [364, 360],
    row(
      'choice',
      [356, 58],
      [
        { name: 'slot', at: [-148, 0], size: [46, 46], image: pictures.slot },
        { name: 'sp_Icon', at: [-148, 0], size: [38, 38], image: { fixed: true } },
        {
          name: 'lab_Name',
          at: [-112, 12],
          anchor: [0, 0.5],
          label: { size: letters.text, color: colours.text, outline },
        },
        {
          name: 'lab_Desc',
          at: [-112, -12],
          anchor: [0, 0.5],
          size: [280, 20],
          label: { size: letters.small, color: colours.dim, outline, align: 'left', overflow: 'shrink' },
        },
      ],
    ),
    'RenderItemHandler',
    { onSelect: 'onClickRenderItemHandler' },
  ),
]);

/** Offers what one of the assistant's rules may use. */
export class SetingItem extends GameWindow {
  declare readonly choices: VirtualList;
  private offered: readonly Choice[] = [];
  private picked: (choice: Choice) => void = () => {};

  updateView(title: string, offered: readonly Choice[], picked: (choice: Choice) => void) {
    this.titleText.text = title;
    this.offered = offered;
    this.picked = picked;
    this.choices.numItems = offered.length;
  }

  RenderItemHandler(node: Node, index: number) {
    const choice = this.offered[index];
    const [name, desc, icon] = ['lab_Name', 'lab_Desc', 'sp_Icon'].map((one) => node.child(one));
    if (!choice || !name || !desc || !icon) return;
    name.need(Label).text = choice.name;
    desc.need(Label).text = choice.desc;
    showPicture(icon.need(Sprite), choice.icon);
  }

  onClickRenderItemHandler(_node: Node, index: number) {
    const choice = this.offered[index];
    this.close();
    if (choice) this.picked(choice);
  }
}

export const setingItem = prefab('prefab/Auxiliary/SetingItem', choiceLayout, SetingItem);

/** Opens the list over the assistant's window. */
export function offerChoices(title: string, offered: readonly Choice[], picked: (choice: Choice) => void) {
  const assistant = director.find('Canvas/UIBox/MainAuxiliary');
  assistant?.child('SetingItem')?.destroy();
  assistant?.addChild(setingItem.make()).get(SetingItem)?.updateView(title, offered, picked);
}
