import makeCode from 'qrcode-generator';
import type { Drawing } from '../../engine/pictures/drawing';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { ALERT_TYPE, onShowTip } from '../../ui/alert';
import { backgrounds } from '../../ui/kit/pictures';
import type { DrawQRCode } from '../markup/instructions';
import { addToPage } from './page-nodes';

const WHITE = '#ffffff';
/** The most bytes that a QR code can hold. */
const MAX_BYTES = 2953;
/** The panel is larger than the code, because cameras need an empty border around it. */
const PANEL_EDGE = -10;

/** Writes a link with one character per byte. UTF-8 is only used if a character doesn't fit into one byte. */
const toByteString = (link: string) =>
  /[^\0-\xff]/.test(link) ? String.fromCharCode(...new TextEncoder().encode(link)) : link;

/** The QR code of a link. The player can also tap it to open the link. */
export class QRNode extends Component {
  declare readonly surface: Drawing;
  private url = '';

  /** Draws the QR code of a link. A link that is too long for a code shows none. */
  createQR(url: string) {
    const bytes = toByteString(url);
    if (bytes.length > MAX_BYTES) return;
    this.url = url;
    const code = makeCode(0, 'L');
    code.addData(bytes, 'Byte');
    code.make();
    const { surface, node } = this;
    const side = node.width;
    const moduleCount = code.getModuleCount();
    const moduleSize = side / moduleCount;
    // Rounded up, so that no gap shows between two modules.
    const length = (index: number) => Math.ceil((index + 1) * moduleSize) - Math.floor(index * moduleSize);
    const start = (index: number) => Math.round(index * moduleSize) - side / 2;
    surface.clear();
    for (let row = 0; row < moduleCount; row++)
      for (let column = 0; column < moduleCount; column++)
        if (code.isDark(row, column)) surface.rect(start(column), start(row), length(column), length(row), WHITE);
  }

  /** Called when the player taps the code. */
  onbtn() {
    // The link on a page may start any program. Only links to web pages are opened.
    if (!/^https?:/i.test(this.url)) return;
    onShowTip('如希望识别二维码，请点击【确定】', ALERT_TYPE.QUESTION, () =>
      window.open(this.url, '_blank', 'noopener,noreferrer'),
    );
  }
}

const qrnode = prefab(
  'prefab/qrnode',
  {
    name: 'qrnode',
    onClick: 'onbtn',
    children: [
      {
        name: 'ground',
        image: backgrounds.panel,
        edge: { left: PANEL_EDGE, right: PANEL_EDGE, top: PANEL_EDGE, bottom: PANEL_EDGE },
      },
      { name: 'surface', drawing: {}, bind: 'surface' },
    ],
  },
  QRNode,
);

/** Adds the QR code of a link to a page. */
export function parseQRCodeByLink(page: Node, instruction: DrawQRCode) {
  const { x, y, size, link } = instruction;
  const node = qrnode.instantiate();
  node.setSize(size, size);
  addToPage(page, node, { x: x + size / 2, y: y + size / 2, centred: true });
  if (link) node.getComponent(QRNode)?.createQR(link);
}
