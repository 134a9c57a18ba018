import { rgbCode } from '../../defs/palette';
import { Component } from '../../engine/component';
import { Label } from '../../engine/label';
import type { Node } from '../../engine/node';
import { prefab } from '../../engine/prefab';
import type { RichText } from '../../engine/rich-text';
import type { ScrollView } from '../../engine/scroll-view';
import type { VirtualList } from '../../engine/virtual-list';
import { readLabelMarkup } from '../../ui/label-markup';
import { noticeLayout } from './notice.layout';
import { type Notices, readNotices } from './notice-file';

/** Titles of the announcements on the left, the chosen one on the right. */
export class Notice extends Component {
  declare readonly list_notice: VirtualList;
  declare readonly scroll_lab: ScrollView;
  declare readonly lab_title: Label;
  declare readonly richt_content: RichText;
  declare readonly node_styled_notice: Node;
  declare readonly list_styled_notice: VirtualList;
  private notices: Notices = { titles: [], isStyled: false, contents: [] };
  private _preIdx: number | null = null;

  updateView(file: unknown) {
    const notices = readNotices(file);
    if (!notices) return;
    this.notices = notices;
    this.node_styled_notice.active = notices.isStyled;
    this.scroll_lab.node.active = !notices.isStyled;
    this._preIdx = null;
    this.list_notice.scrollTo(-1);
    this.list_notice.numItems = notices.titles.length;
    const first = this.list_notice.rowOf(0);
    if (first) this.onClickListItemHandle(first, 0);
  }

  renderListItemHandle(entry: Node, index: number) {
    const title = entry.child('lab_title')?.get(Label);
    if (title) title.text = this.notices.titles[index] ?? '';
    this.mark(entry, index === this._preIdx);
  }

  onClickListItemHandle(entry: Node, index: number) {
    if (index === this._preIdx) return;
    this.mark(entry, true);
    if (this._preIdx !== null) this.mark(this.list_notice.rowOf(this._preIdx), false);
    this._preIdx = index;
    this.showNoticeDetailsHandle(index);
  }

  showNoticeDetailsHandle(index = 0) {
    const { notices } = this;
    if (notices.isStyled) {
      this.list_styled_notice.numItems = notices.contents[index]?.length ?? 0;
      this.list_styled_notice.scrollTo(-1);
      return;
    }
    const { title = '', content = '' } = notices.contents[index] ?? {};
    this.lab_title.text = title;
    this.richt_content.runs = readLabelMarkup(content);
    this.scroll_lab.scrollToTop(0.2);
  }

  renderStyledListItemHandle(entry: Node, index: number) {
    const label = entry.child('lab')?.get(Label);
    const line = this.notices.isStyled && this.notices.contents[this._preIdx ?? 0]?.[index];
    if (!label || !line) return;
    const size = 2 * line.fontSize;
    label.node.setPosition(line.positionX, 0);
    label.setup({ text: line.content, color: rgbCode.Get2RGB(line.colorValue), size, lineHeight: size });
  }

  onClickBtnCloseViewHandle() {
    this._preIdx = null;
    this.list_notice.scrollTo(-1);
    this.node.active = false;
  }

  private mark(entry: Node | null, isSelected: boolean) {
    const highlight = entry?.child('sp_selected');
    if (highlight) highlight.active = isSelected;
  }
}

export const noticeWindow = prefab('prefab/loginScene/Notice', noticeLayout, Notice);
