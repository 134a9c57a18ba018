import { CHAT_CLICK_TYPE } from '../../defs/enums';
import type { TClientItem } from '../../defs/records/item';
import { Sprite } from '../../engine/pictures/sprite';
import { WrittenPage } from '../../engine/text/written-page';
import { Component } from '../../engine/tree/component';
import { Node } from '../../engine/tree/node';
import type { Prefab } from '../../engine/tree/prefab';
import { faceOf, loadFaces } from '../../res/faces';
import { type CanvasLook, type Insert, layPages, pageHeight, rowHeight } from './lay-pages';

const IMAGE = 30;
const IMAGE_SCALE = 0.7;
/** Greatest height of a page. A page is one texture, and graphics cards limit the height of textures. */
const TALLEST = 1000;

/** A link between the words, which can be tapped. */
export interface LinkPiece extends Component {
  initData(
    text: string,
    kind: CHAT_CLICK_TYPE,
    name: string,
    item: TClientItem | null,
    place: readonly string[] | undefined,
  ): void;
  getwidth(): number;
}

const DEFAULTS: CanvasLook = {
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
  item_str = '';
  pos_str = '';
  /** Without it a link code draws nothing. */
  onclickPrefab: Prefab<LinkPiece> | null = null;
  /** The node grows and shrinks with the rows. */
  growsWithText = false;
  /** A longer text is cut off after this many rows. */
  mostRows = Infinity;
  /** Width of the widest row. */
  usedWidth = 0;
  private laying = false;
  private look = DEFAULTS;
  private content = '';

  /** Changes the given settings and keeps the others. */
  setup({ string = this.content, ...look }: Partial<CanvasLook> & { readonly string?: string }) {
    this.content = string;
    this.look = { ...this.look, ...look };
    this.updateContent();
  }

  get string() {
    return this.content;
  }
  set string(string: string) {
    this.setup({ string });
  }

  protected override onResized() {
    if (!this.laying) this.updateContent();
  }

  updateContent() {
    const { node, look, content } = this;
    node.removeAllChildren();
    this.usedWidth = 0;
    if (!content) return;
    const mostHeight = this.growsWithText ? TALLEST : Math.min(TALLEST, node.height);
    const room = { width: node.width, height: mostHeight, mostRows: this.mostRows };
    const { pages, rows, usedWidth } = layPages(content, look, room, this.linkWidth());
    this.usedWidth = usedWidth;
    if (this.growsWithText) {
      this.laying = true;
      node.height = rows * rowHeight(look);
      this.laying = false;
    }
    const height = pageHeight(look, Math.min(TALLEST, node.height));
    for (const [index, { marks, inserts }] of pages.entries()) {
      const page = new Node(`page${index}`);
      page.setAnchor(0, 1);
      page.setSize(node.width, height);
      page.setPosition(node.left, node.top - height * index);
      page.layer = node.layer;
      node.addChild(page);
      page.add(WrittenPage).write(marks);
      for (const insert of inserts) this.put(page, insert);
    }
  }

  private put(page: Node, { kind, word, x, bottom }: Insert) {
    const node = kind === 'link' ? this.makeLink()?.node : this.makeImage(word);
    if (!node) return;
    node.setAnchor(0, 0);
    node.setPosition(x, -bottom);
    page.addChild(node);
  }

  private makeImage(path: string) {
    const image = new Node('image');
    image.setSize(IMAGE, IMAGE);
    image.scale = IMAGE_SCALE;
    const sprite = image.add(Sprite);
    sprite.fixed = true;
    const show = () => {
      if (sprite.isValid) sprite.frame = faceOf(path.slice(path.lastIndexOf('/') + 1));
    };
    if (path.startsWith('Atlas')) {
      show();
      loadFaces(show);
    }
    return image;
  }

  /** All links of a text are of one kind: the first of "Name", "Item" and "Pos" that occurs in the text. */
  private makeLink(): LinkPiece | null {
    const { content, onclickPrefab, privateUserName, show_item, pos_info, item_str, pos_str } = this;
    const name = content.slice(content.lastIndexOf('Name') + 'Name'.length, content.lastIndexOf('\\p'));
    const kinds = [
      { sign: 'Name', kind: CHAT_CLICK_TYPE.NAME, text: name },
      { sign: 'Item', kind: CHAT_CLICK_TYPE.ITEM, text: item_str },
      { sign: 'Pos', kind: CHAT_CLICK_TYPE.POS, text: pos_str },
    ];
    const found = kinds.find(({ sign }) => content.includes(sign));
    if (!onclickPrefab || !found) return null;
    const piece = onclickPrefab.make().need(onclickPrefab.Main);
    piece.initData(found.text, found.kind, privateUserName, show_item, pos_info);
    return piece;
  }

  private linkWidth() {
    const sample = this.content.includes('\\p') ? this.makeLink() : null;
    const width = sample ? sample.getwidth() * sample.node.scaleX : 0;
    sample?.node.destroy();
    return width;
  }
}
