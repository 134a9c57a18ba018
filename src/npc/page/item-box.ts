import { Config } from '../../defs/config';
import { e_DragItem_Type, OPEN_ITEMINFO_WIN_TYPE, SHOW_SCREEN_TYPE } from '../../defs/enums';
import type { TClientItem } from '../../defs/records/item';
import { Sprite } from '../../engine/pictures/sprite';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { DragItem } from '../../items/cells/drag-item';
import { chooseItem } from '../../items/item-card';
import { returnBoxItem } from '../../items/lists/npc-boxes';
import { closePickerFor, showScreen } from '../../items/picker/screen-win';
import { playMusicFormat } from '../../res/sound/sounds';
import { colours, textOutline } from '../../ui/kit/index';
import { pictures } from '../../ui/kit/pictures';
import { findImg } from '../dialog-pictures';
import type { DrawBox } from '../markup/instructions';
import { closeBubbles } from '../talk/bubble';
import { addTapHandler, addToPage } from './page-nodes';

/** Value of `g_Show_Bag_Type` once a page has shown a box for items. */
export const PAGE_HAS_BOXES = 'npc_dlg_options';

/** A box on a page, into which the player puts an item for the NPC. */
export class ItemBox extends Component {
  BoxId = -1;
  BoxType = '';

  /** Prepares the box, and shows the item that the player has put into it for the NPC, now and after each change. */
  init({ box, accepts: acceptedKinds }: DrawBox) {
    this.BoxId = box;
    this.BoxType = acceptedKinds;
    const { node } = this;
    const cell = node.ensureComponent(DragItem);
    cell.boxType = acceptedKinds;
    const icon = node.child('itemSprite');
    const count = node.child('num');
    if (icon && count) cell.setItemSpriteAndItemNum(icon, count);
    this.showItem(Config.g_boxItemArr[box] ?? null);
    this.listen('DRAW_NPC_ITEMS', (change) => {
      if (change.box === box) this.showItem(change.item);
    });
  }

  /** The page has gone, so the window for choosing an item closes too. */
  protected override onDestroy() {
    closePickerFor(SHOW_SCREEN_TYPE.NPC_DILOG);
  }

  /** Shows the item in the box, or an empty box. */
  private showItem(itemsData: TClientItem | null) {
    // The hint about the item is no longer needed.
    if (itemsData) closeBubbles();
    const npcBox = e_DragItem_Type.OkBar;
    this.node.ensureComponent(DragItem).showItemUI({ itemsData, itemType: npcBox, hasBgFrame: true }, this.BoxId);
  }

  /** Takes the item back, or asks the player for one if the box is empty. */
  onItemBoxClick() {
    const { BoxId, BoxType: acceptedKinds } = this;
    if (Config.g_boxItemArr[BoxId]) {
      returnBoxItem(BoxId);
      this.showItem(null);
    } else if (Config.g_Show_Bag_Type === PAGE_HAS_BOXES) {
      // This is always so here: a page that shows a box sets the value.
      Config.g_npc_opt_boxid = BoxId;
      chooseItem(null, { source: OPEN_ITEMINFO_WIN_TYPE.NPCBOXITEM });
      // Opens the item picker.
      showScreen(acceptedKinds, SHOW_SCREEN_TYPE.NPC_DILOG);
    }
    playMusicFormat(Config.S_BUTTON_3);
  }
}

const itemBoxItem = prefab(
  'prefab/itemBoxItem',
  {
    name: 'lb_img',
    // The size of a box whose picture is missing.
    size: [50, 50],
    blocks: true,
    image: { fixedSize: false },
    children: [
      { name: 'bg', size: [50, 50], image: pictures.slot },
      { name: 'itemSprite', size: [42, 42], image: { fixedSize: true } },
      {
        name: 'num',
        anchor: [1, 0],
        edge: { right: 4, bottom: 2 },
        label: { size: 12, lineHeight: 13, color: colours.white, outline: textOutline },
      },
    ],
  },
  ItemBox,
);

/** Adds a box to a dialog page. The player can put an item for the NPC into it. */
export function drawBox(page: Node, instruction: DrawBox) {
  const { picture, hint } = instruction;
  const node = itemBoxItem.instantiate();
  node.ensureComponent(Sprite).frame = picture && findImg(picture);
  addToPage(page, node, instruction);
  const middle = { x: node.width / 2, y: -node.height / 2 };
  for (const name of ['bg', 'itemSprite']) node.child(name)?.setPosition(middle.x, middle.y);
  const cell = node.ensureComponent(ItemBox);
  cell.init(instruction);
  // A box without a hint is only there to be looked at.
  if (hint === undefined) return;
  addTapHandler(node, [{ kind: 'hint', text: hint }], 'touch-end');
  node.on('touch-end', () => cell.onItemBoxClick());
}
