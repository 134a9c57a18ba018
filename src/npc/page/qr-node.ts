import makeCode from 'qrcode-generator';
import type { Drawing } from '../../engine/pictures/drawing';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { onShowTip } from '../../ui/alert';
import { ground } from '../../ui/kit/pictures';
import type { DrawCode } from '../markup/instructions';
import { putOnPage } from './place';

const WHITE = '#ffffff';
/** The most bytes that a QR code can hold. */
const MOST_BYTES = 2953;
/** Cameras need an empty border around a code. */
const BORDER = -10;

/** The link with one character per byte. UTF-8 is only used if a character doesn't fit into one byte. */
const bytesOf = (link: string) =>
  /[^\0-\xff]/.test(link) ? String.fromCharCode(...new TextEncoder().encode(link)) : link;

/** The QR code of a link. The player can also tap it to open the link. */
export class QRNode extends Component {
  declare readonly surface: Drawing;
  private url = '';

  createQR(url: string) {
    const bytes = bytesOf(url);
    if (bytes.length > MOST_BYTES) return;
    this.url = url;
    const code = makeCode(0, 'L');
    code.addData(bytes, 'Byte');
    code.make();
    const { surface, node } = this;
    const side = node.width;
    const modules = code.getModuleCount();
    const step = side / modules;
    const length = (index: number) => Math.ceil((index + 1) * step) - Math.floor(index * step);
    const start = (index: number) => Math.round(index * step) - side / 2;
    surface.clear();
    for (let row = 0; row < modules; row++)
      for (let column = 0; column < modules; column++)
        if (code.isDark(row, column)) surface.rect(start(column), start(row), length(column), length(row), WHITE);
  }

  onbtn() {
    // The link on a page may start any program. Only links to web pages are opened.
    if (!/^https?:/i.test(this.url)) return;
    onShowTip('如希望识别二维码，请点击【确定】', 2, () => window.open(this.url, '_blank', 'noopener,noreferrer'));
  }
}

const qrnode = prefab(
  'prefab/qrnode',
  {
    name: 'qrnode',
    onClick: 'onbtn',
    children: [
      { name: 'ground', image: ground.panel, edge: { left: BORDER, right: BORDER, top: BORDER, bottom: BORDER } },
      { name: 'surface', drawing: {}, bind: 'surface' },
    ],
  },
  QRNode,
);

export function parseQRCodeByLink(page: Node, instruction: DrawCode) {
  const { x, y, size, link } = instruction;
  const node = qrnode.make();
  node.setSize(size, size);
  putOnPage(page, node, { x: x + size / 2, y: y + size / 2, centred: true });
  if (link) node.get(QRNode)?.createQR(link);
}
