import { CHAT_CLICK_TYPE } from '../../defs/enums';
import type { TClientItem } from '../../defs/records/item';
import { Sprite } from '../../engine/pictures/sprite';
import { TextPage } from '../../engine/text/text-page';
import { Component } from '../../engine/tree/component';
import { Node } from '../../engine/tree/node';
import type { Prefab } from '../../engine/tree/prefab';
import { findEmoji, loadEmojis } from '../../res/emojis';
import {
  type CanvasTextStyle,
  type InlineElement,
  layOutPages,
  type PageLimits,
  pageHeight,
  rowHeight,
} from './lay-pages';

/** Size of a picture's node, which is then scaled down. */
const IMAGE_SIZE = 30;
const IMAGE_SCALE = 0.7;
/** Greatest height of a page. A page is one texture, and graphics cards limit the height of textures. */
const MAX_PAGE_HEIGHT = 1000;
/** Stands before and after the words of a link. */
const LINK_CODE = '\\p';

/** A link between the words, which can be tapped. */
export interface TextLink extends Component {
  initData(
    text: string,
    kind: CHAT_CLICK_TYPE,
    name: string,
    item: TClientItem | null,
    mapPosition: readonly string[] | undefined,
  ): void;
  /** Width before scaling. */
  getwidth(): number;
}

const DEFAULT_STYLE: CanvasTextStyle = {
  color: '#ffffff',
  strokeWidth: 0,
  strokeColor: '#000000',
  fontName: 'Arial',
  fontSize: 50,
  rowDis: 10,
};

/**
 * A text with formatting codes, drawn as pages of the node's size, one below the other. A text of many colours is as
 * cheap to draw as one of a single colour.
 */
export class CanvasText extends Component {
  /** The targets of links in the text: a player, an item or a place. */
  privateUserName = '';
  show_item: TClientItem | null = null;
  pos_info: readonly string[] | undefined;
  /** Texts of the links to an item and to a place. */
  item_str = '';
  pos_str = '';
  /** Builds the links. Without it a link code draws nothing. */
  onclickPrefab: Prefab<TextLink> | null = null;
  /** The node's height follows the number of rows. */
  autoHeight = false;
  /** A longer text is cut off after this many rows. */
  maxRows = Infinity;
  /** Width of the widest row. */
  contentWidth = 0;
  private isLayingOut = false;
  private style = DEFAULT_STYLE;
  private content = '';

  /** Changes the given settings and keeps the others. */
  setup({ string = this.content, ...style }: Partial<CanvasTextStyle> & { readonly string?: string }) {
    this.content = string;
    this.style = { ...this.style, ...style };
    this.updateContent();
  }

  get string() {
    return this.content;
  }
  set string(string: string) {
    this.setup({ string });
  }

  protected override onResized() {
    if (!this.isLayingOut) this.updateContent();
  }

  /** Draws the text anew. */
  updateContent() {
    const { node, style, content } = this;
    node.removeAllChildren();
    this.contentWidth = 0;
    if (!content) return;
    const maxHeight = this.autoHeight ? MAX_PAGE_HEIGHT : Math.min(MAX_PAGE_HEIGHT, node.height);
    const limits: PageLimits = { width: node.width, height: maxHeight, maxRows: this.maxRows };
    const { pages, rowCount, usedWidth } = layOutPages(content, style, limits, this.measureLink());
    this.contentWidth = usedWidth;
    if (this.autoHeight) {
      this.isLayingOut = true;
      node.height = rowCount * rowHeight(style);
      this.isLayingOut = false;
    }
    const height = pageHeight(style, Math.min(MAX_PAGE_HEIGHT, node.height));
    for (const [index, { elements, inserts }] of pages.entries()) {
      const page = new Node(`page${index}`);
      page.setAnchor(0, 1);
      page.setSize(node.width, height);
      page.setPosition(node.left, node.top - height * index);
      page.layer = node.layer;
      node.addChild(page);
      page.addComponent(TextPage).drawElements(elements);
      for (const insert of inserts) this.addInsert(page, insert);
    }
  }

  /** Puts a link or a picture between the words of a page. */
  private addInsert(page: Node, { kind, content, x, bottomY }: InlineElement) {
    const node = kind === 'link' ? this.makeLink()?.node : this.makeImage(content);
    if (!node) return;
    node.setAnchor(0, 0);
    node.setPosition(x, -bottomY);
    page.addChild(node);
  }

  /** A node for a picture in the text. Only emojis ("Atlas/…") are shown, any other path leaves a gap. */
  private makeImage(path: string) {
    const imageNode = new Node('image');
    imageNode.setSize(IMAGE_SIZE, IMAGE_SIZE);
    imageNode.scale = IMAGE_SCALE;
    const sprite = imageNode.addComponent(Sprite);
    sprite.hasFixedSize = true;
    const showEmoji = () => {
      if (sprite.isValid) sprite.frame = findEmoji(path.slice(path.lastIndexOf('/') + 1));
    };
    if (path.startsWith('Atlas')) {
      showEmoji();
      loadEmojis(showEmoji);
    }
    return imageNode;
  }

  /**
   * Makes a link to a player ("\pName…\p"), an item or a place. All links of a text are of one kind: the first of
   * "Name", "Item" and "Pos" that occurs in the text.
   */
  private makeLink(): TextLink | null {
    const { content, onclickPrefab, privateUserName, show_item, pos_info, item_str, pos_str } = this;
    const playerName = content.slice(content.lastIndexOf('Name') + 'Name'.length, content.lastIndexOf(LINK_CODE));
    const linkKinds = [
      { keyword: 'Name', kind: CHAT_CLICK_TYPE.NAME, text: playerName },
      { keyword: 'Item', kind: CHAT_CLICK_TYPE.ITEM, text: item_str },
      { keyword: 'Pos', kind: CHAT_CLICK_TYPE.POS, text: pos_str },
    ];
    const linkKind = linkKinds.find(({ keyword }) => content.includes(keyword));
    if (!onclickPrefab || !linkKind) return null;
    const link = onclickPrefab.instantiate().ensureComponent(onclickPrefab.ComponentType);
    // It leads to this player, item or place.
    link.initData(linkKind.text, linkKind.kind, privateUserName, show_item, pos_info);
    return link;
  }

  /** Width of the text's links, which are all alike; 0 without a link. */
  private measureLink() {
    const sampleLink = this.content.includes(LINK_CODE) ? this.makeLink() : null;
    const width = sampleLink ? sampleLink.getwidth() * sampleLink.node.scaleX : 0;
    sampleLink?.node.destroy();
    return width;
  }
}
