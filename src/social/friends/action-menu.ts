import { input } from '../../engine/controls/input';
import type { Label } from '../../engine/text/label';
import type { Arrange } from '../../engine/tree/arrange';
import { build } from '../../engine/tree/layout';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { closeButton, GameWindow, golden, wordButton } from '../../ui/kit/index';
import { ground } from '../../ui/kit/pictures';
import { tipNode } from '../panel';

const WIDTH = 190;
/** Height of the frame above and below the buttons. */
const HEAD = 54;
const FOOT = 20;
/** Distance from the middle, away from the finger: a second tap there could block a friend or remove a member. */
const BESIDE = 130;

export interface Action {
  /** Name of the button's node. */
  readonly name: string;
  readonly word: string;
  /** If false, the menu has no button for this action. */
  readonly isOffered: boolean;
  readonly run: () => void;
  /** Whether the menu closes after this action. */
  readonly closes?: boolean;
}

/** Anchored at its upper edge, so that it grows downwards with the number of buttons. */
const menuLayout = {
  name: 'ActionMenu',
  anchor: [0.5, 1],
  size: [WIDTH, HEAD + FOOT],
  image: ground.frame,
  blocks: true,
  children: [
    {
      name: 'lab_Title',
      at: [-10, -28],
      size: [WIDTH - 64, 26],
      label: { ...golden, overflow: 'shrink' },
      bind: 'lab_Title',
    },
    {
      name: 'lay_BtnContent',
      at: [0, -HEAD],
      anchor: [0.5, 1],
      size: [WIDTH, 0],
      arrange: { type: 'vertical', gap: 5, resize: true },
      bind: 'lay_BtnContent',
    },
    closeButton('btn_Close', [WIDTH / 2 - 24, -26], 'close'),
  ],
} as const;

/** A menu of actions for another player, with his name as the title. */
export class ActionMenu extends GameWindow {
  declare readonly lab_Title: Label;
  declare readonly lay_BtnContent: Arrange;
  private actions: readonly Action[] = [];

  updateView(title: string, actions: readonly Action[]) {
    const { node, lay_BtnContent } = this;
    this.lab_Title.text = title;
    this.actions = actions.filter(({ isOffered }) => isOffered);
    for (const { name, word } of this.actions)
      lay_BtnContent.node.addChild(build(wordButton(name, word, [0, 0], 'onClickOperationBtn', 140), this));
    lay_BtnContent.updateLayout();
    node.height = lay_BtnContent.node.height + HEAD + FOOT;
    const { x: touchX } = node.parent?.toLocal(input.lastTouch) ?? { x: 0 };
    node.setPosition(touchX > 0 ? -BESIDE : BESIDE, node.height / 2);
  }

  onClickOperationBtn({ name }: Node) {
    const action = this.actions.find((one) => one.name === name);
    action?.run();
    if (action?.closes) this.close();
  }
}

const actionMenu = prefab('prefab/socialize/ActionMenu', menuLayout, ActionMenu);

/** Opens a menu over the social window. An older menu below it closes, so that no further tap hits its buttons. */
export function openMenu(name: string, title: string, actions: readonly Action[]) {
  const tips = tipNode();
  if (!tips) return;
  const olderMenus = tips.all(ActionMenu);
  const menu = tips.addChild(actionMenu.make());
  menu.name = name;
  menu.need(ActionMenu).updateView(title, actions);
  for (const older of olderMenus) if (older.node.x === menu.x) older.close();
}
