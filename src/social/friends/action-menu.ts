import { input } from '../../engine/controls/input';
import type { Label } from '../../engine/text/label';
import { buildLayout } from '../../engine/tree/layout';
import type { LayoutGroup } from '../../engine/tree/layout-group';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { closeButton, GameWindow, textButton, titleStyle } from '../../ui/kit/index';
import { backgrounds } from '../../ui/kit/pictures';
import { findTipNode } from '../panel';

const WIDTH = 190;
/** Height of the frame above and below the buttons. */
const HEADER_HEIGHT = 54;
const FOOTER_HEIGHT = 20;
/** Distance of the menu from the middle of the window. */
const SIDE_DISTANCE = 130;

export interface MenuAction {
  /** Name of the button's node. */
  readonly name: string;
  readonly label: string;
  /** If false, the menu has no button for this action. */
  readonly isVisible: boolean;
  readonly onSelect: () => void;
  /** Whether the menu closes after this action. */
  readonly closesMenu?: boolean;
}

/** Anchored at its upper edge, so that it grows downwards with the number of buttons. */
const menuLayout = {
  name: 'ActionMenu',
  anchor: [0.5, 1],
  size: [WIDTH, HEADER_HEIGHT + FOOTER_HEIGHT],
  image: backgrounds.frame,
  blocks: true,
  children: [
    {
      name: 'lab_Title',
      at: [-10, -28],
      size: [WIDTH - 64, 26],
      label: { ...titleStyle, overflow: 'shrink' },
      bind: 'lab_Title',
    },
    {
      name: 'lay_BtnContent',
      at: [0, -HEADER_HEIGHT],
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
  declare readonly lay_BtnContent: LayoutGroup;
  private actions: readonly MenuAction[] = [];

  /** Fills the menu about another player: his name as the title, and a button for each action that applies to him. */
  updateView(title: string, actions: readonly MenuAction[]) {
    const { node, lay_BtnContent } = this;
    this.lab_Title.text = title;
    this.actions = actions.filter((action) => action.isVisible);
    for (const action of this.actions) {
      const button = textButton(action.name, action.label, [0, 0], 'onClickOperationBtn', 140);
      lay_BtnContent.node.addChild(buildLayout(button, this));
    }
    lay_BtnContent.updateLayout();
    node.height = lay_BtnContent.node.height + HEADER_HEIGHT + FOOTER_HEIGHT;
    // Away from the finger, whose second tap could block a friend or remove a member.
    const { x: touchX } = node.parent?.toLocal(input.lastTouch) ?? { x: 0 };
    node.setPosition(touchX > 0 ? -SIDE_DISTANCE : SIDE_DISTANCE, node.height / 2);
  }

  onClickOperationBtn({ name }: Node) {
    const action = this.actions.find((entry) => entry.name === name);
    action?.onSelect();
    if (action?.closesMenu) this.close();
  }
}

const actionMenu = prefab('prefab/socialize/ActionMenu', menuLayout, ActionMenu);

const openMenus = () => findTipNode()?.findComponents(ActionMenu) ?? [];

/** Closes the menus over the social window, but not the form for a name, in which the player may be typing. */
export function closeActionMenus() {
  for (const menu of openMenus()) menu.close();
}

/** Opens a menu over the social window. An older menu below it closes, so that no further tap hits its buttons. */
export function openActionMenu(name: string, title: string, actions: readonly MenuAction[]) {
  const popupLayer = findTipNode();
  if (!popupLayer) return;
  const olderMenus = openMenus();
  const menu = popupLayer.addChild(actionMenu.instantiate());
  menu.name = name;
  menu.ensureComponent(ActionMenu).updateView(title, actions);
  for (const olderMenu of olderMenus) if (olderMenu.node.x === menu.x) olderMenu.close();
}
