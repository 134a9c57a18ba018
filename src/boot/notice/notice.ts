import { rgbCode } from '../../defs/palette';
import type { ScrollView } from '../../engine/controls/scroll-view';
import type { VirtualList } from '../../engine/controls/virtual-list';
import type { Label } from '../../engine/text/label';
import type { RichText } from '../../engine/text/rich-text';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import { parseLabelMarkup } from '../../ui/label-markup';
import { noticeLayout, type styledRow, type titleRow } from './notice.layout';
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
  /** Index of the chosen announcement. */
  private _preIdx: number | null = null;

  /**
   * Lists the announcements of the notice file, and opens the first one. If the file is unreadable, nothing changes.
   */
  updateView(file: unknown) {
    const notices = readNotices(file);
    if (!notices) return;
    this.notices = notices;
    this.node_styled_notice.active = notices.isStyled;
    this.scroll_lab.node.active = !notices.isStyled;
    this._preIdx = null;
    this.list_notice.scrollToTop();
    this.list_notice.numItems = notices.titles.length;
    if (notices.titles.length > 0) this.onClickListItemHandle(null, 0);
  }

  /** Draws the title of an announcement in the list. */
  renderListItemHandle({ lab_title, sp_selected }: RowOf<typeof titleRow>, index: number) {
    lab_title.text = this.notices.titles[index] ?? '';
    sp_selected.active = index === this._preIdx;
  }

  /** Called when the player taps a title: opens that announcement. */
  onClickListItemHandle(_row: unknown, index: number) {
    if (index === this._preIdx) return;
    this._preIdx = index;
    this.list_notice.updateAll();
    this.showNoticeDetailsHandle(index);
  }

  /** Shows the text of an announcement. */
  showNoticeDetailsHandle(index = 0) {
    const { notices } = this;
    if (notices.isStyled) {
      this.list_styled_notice.numItems = notices.contents[index]?.length ?? 0;
      this.list_styled_notice.scrollToTop();
      return;
    }
    const { title = '', content = '' } = notices.contents[index] ?? {};
    this.lab_title.text = title;
    this.richt_content.runs = parseLabelMarkup(content);
    this.scroll_lab.scrollToTop(0.2);
  }

  /** Draws a line of a notice whose lines have positions, sizes and colours of their own. */
  renderStyledListItemHandle({ lab }: RowOf<typeof styledRow>, index: number) {
    const line = this.notices.isStyled && this.notices.contents[this._preIdx ?? 0]?.[index];
    if (!line) return;
    // The file contains half of each size.
    const size = 2 * line.fontSize;
    lab.node.setPosition(line.positionX, 0);
    lab.setup({ text: line.content, color: rgbCode.Get2RGB(line.colorValue), size, lineHeight: size });
  }

  /** Closes the window. When it opens again, it begins with the first announcement. */
  onClickBtnCloseViewHandle() {
    this._preIdx = null;
    this.list_notice.scrollToTop();
    this.node.active = false;
  }
}

export const noticeWindow = prefab('prefab/loginScene/Notice', noticeLayout, Notice);
