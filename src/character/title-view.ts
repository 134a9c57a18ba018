import { Config } from '../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE as CardSource, U_Type } from '../defs/enums';
import type { ItemSlot, TClientItem } from '../defs/records/item';
import type { VirtualList } from '../engine/controls/virtual-list';
import { Sprite } from '../engine/pictures/sprite';
import type { Label } from '../engine/text/label';
import { Component } from '../engine/tree/component';
import type { Node } from '../engine/tree/node';
import { prefab, type RowOf } from '../engine/tree/prefab';
import { showPicture } from '../items/cells/item-pictures';
import { findWornItem } from '../items/doll/worn-items';
import { tapItem } from '../items/item-card';
import { getItemType } from '../items/rules/slots';
import { emptyText, fontSizes, list, listRow, panel, text } from '../ui/kit/index';

/**
 * A title has several pictures with successive numbers. These are the offsets of the one for the list, and of the one for
 * the title that is worn.
 */
const LIST_PICTURE = 1;
const WORN_PICTURE = 3;

const titleItem = listRow(
  'HumTitleItem',
  [372, 52],
  [
    { name: 'TitlePic', at: [-130, 0], image: {}, bind: 'TitlePic' },
    text('TitleName', -60, 0, { size: fontSizes.normal }, { anchor: [0, 0.5], bind: 'TitleName' }),
  ],
);

/** The titles of a player, and the one that he wears. */
export class TitleView extends Component {
  declare readonly titleContent: VirtualList;
  declare readonly titleShowSprite: Node;
  declare readonly noTitle: Label;
  private titles: readonly TClientItem[] = [];
  private wornTitle: TClientItem | null = null;
  private isOwn = true;
  private selectedIndex = -1;

  /** Shows a player's titles. His own ones (`isOwn`) can be put on and taken off. */
  show(titles: readonly TClientItem[], wornItems: readonly ItemSlot[], { isOwn }: { isOwn: boolean }) {
    const selectedId = this.titles[this.selectedIndex]?.MakeIndex;
    this.titles = titles;
    this.selectedIndex = titles.findIndex(({ MakeIndex }) => MakeIndex === selectedId);
    this.wornTitle = findWornItem(wornItems, U_Type.ICON);
    this.isOwn = isOwn;
    this.titleContent.numItems = titles.length;
    this.noTitle.node.active = !this.wornTitle;
    showPicture(
      this.titleShowSprite.ensureComponent(Sprite),
      this.wornTitle && this.findPicture(this.wornTitle, WORN_PICTURE),
    );
  }

  /**
   * Finds one of the pictures of a title: its folder (`kind`) and its number there. If the server names no folder, it is
   * that of items for the player's own titles, and that of worn items for those of others.
   */
  private findPicture({ s }: TClientItem, pictureOffset: number) {
    const folderOfServer = Config.g_pak_list[Config.g_ClientConfig.nShowUserIcon ?? -1];
    return { id: s.Looks + pictureOffset, kind: folderOfServer ?? (this.isOwn ? 'items' : 'stateitem') };
  }

  /** Shows a title in its row of the list. */
  draw({ TitlePic, TitleName, chosen }: RowOf<typeof titleItem>, index: number) {
    const title = this.titles[index];
    if (!title) return;
    TitleName.text = title.s.Name;
    showPicture(TitlePic.ensureComponent(Sprite), this.findPicture(title, LIST_PICTURE));
    chosen.active = index === this.selectedIndex;
  }

  onTitleItemClicked(_row: unknown, index: number) {
    this.selectedIndex = index;
    this.titleContent.updateAll();
    const title = this.titles[index];
    if (title) this.showCard(title, index, CardSource.TITLESELECT);
  }

  onClickShowTitle() {
    if (this.wornTitle) this.showCard(this.wornTitle, U_Type.ICON, CardSource.TITLE);
  }

  /**
   * Opens the card of a title. On the card of his own titles, the player can put them on or take them off. `place` is the
   * row of the title, or the slot in which it is worn.
   */
  private showCard(title: TClientItem, place: number, source: CardSource) {
    if (this.isOwn) tapItem(title, { source, targetSlot: getItemType(title.s), wornSlot: place });
    else tapItem(title, { source: CardSource.LOOKHUMWIN, wornSlot: place, isInspected: true });
  }
}

export const titleView = prefab(
  'prefab/HumWin/TitleView',
  {
    name: 'titleView',
    children: [
      panel(
        'icon_k',
        [0, 142],
        [220, 64],
        [{ name: 'titleShowSprite', image: {}, bind: 'titleShowSprite' }, emptyText('noTitle', '未佩戴称号')],
        {
          onClick: 'onClickShowTitle',
        },
      ),
      list('titleContent', [0, -64], [372, 332], titleItem, 'draw', { onSelect: 'onTitleItemClicked' }),
    ],
  },
  TitleView,
);
