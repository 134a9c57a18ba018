import { Config } from '../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE as From, U_Type } from '../defs/enums';
import type { ItemSlot, TClientItem } from '../defs/records/item';
import type { VirtualList } from '../engine/controls/virtual-list';
import { Sprite } from '../engine/pictures/sprite';
import type { Label } from '../engine/text/label';
import { Component } from '../engine/tree/component';
import type { Node } from '../engine/tree/node';
import { prefab, type RowOf } from '../engine/tree/prefab';
import { showPicture } from '../items/cells/item-pictures';
import { itemIn } from '../items/doll/worn-things';
import { tapItem } from '../items/item-card';
import { getItemType } from '../items/rules/slots';
import { emptyText, fontSizes, list, panel, row, text } from '../ui/kit/index';

/** A title has several pictures with successive numbers: one for the list, and one for the title that is worn. */
const IN_LIST = 1;
const WORN = 3;

const titleItem = row(
  'HumTitleItem',
  [372, 52],
  [
    { name: 'TitlePic', at: [-130, 0], image: {}, bind: 'TitlePic' },
    text('TitleName', -60, 0, { size: fontSizes.text }, { anchor: [0, 0.5], bind: 'TitleName' }),
  ],
);

/** The titles of a player, and the one that he wears. */
export class TitleView extends Component {
  declare readonly titleContent: VirtualList;
  declare readonly titleShowSprite: Node;
  declare readonly noTitle: Label;
  private titles: readonly TClientItem[] = [];
  private worn: TClientItem | null = null;
  private isOwn = true;
  private selected = -1;

  /** `isOwn`: they can be put on and taken off. */
  show(titles: readonly TClientItem[], worn: readonly ItemSlot[], { isOwn }: { isOwn: boolean }) {
    const selectedId = this.titles[this.selected]?.MakeIndex;
    this.titles = titles;
    this.selected = titles.findIndex(({ MakeIndex }) => MakeIndex === selectedId);
    this.worn = itemIn(worn, U_Type.ICON);
    this.isOwn = isOwn;
    this.titleContent.numItems = titles.length;
    this.noTitle.node.active = !this.worn;
    showPicture(this.titleShowSprite.need(Sprite), this.worn && this.pictureOf(this.worn, WORN));
  }

  private pictureOf({ s }: TClientItem, which: number) {
    const pack = Config.g_pak_list[Config.g_ClientConfig.nShowUserIcon ?? -1];
    return { id: s.Looks + which, kind: pack ?? (this.isOwn ? 'items' : 'stateitem') };
  }

  draw({ TitlePic, TitleName, chosen }: RowOf<typeof titleItem>, index: number) {
    const title = this.titles[index];
    if (!title) return;
    TitleName.text = title.s.Name;
    showPicture(TitlePic.need(Sprite), this.pictureOf(title, IN_LIST));
    chosen.active = index === this.selected;
  }

  onTitleItemClicked(_row: unknown, index: number) {
    this.selected = index;
    this.titleContent.updateAll();
    const title = this.titles[index];
    if (title) this.showCard(title, index, From.TITLESELECT);
  }

  onClickShowTitle() {
    if (this.worn) this.showCard(this.worn, U_Type.ICON, From.TITLE);
  }

  private showCard(title: TClientItem, index: number, from: From) {
    if (this.isOwn) tapItem(title, { from, slot: getItemType(title.s), index });
    else tapItem(title, { from: From.LOOKHUMWIN, index, inspected: true });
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
