import { RichText } from '../../engine/text/rich-text';
import { Component } from '../../engine/tree/component';
import { layout } from '../../engine/tree/layout';
import { prefab } from '../../engine/tree/prefab';
import { parseMessage } from './message-markup';

/** One line of an announcement, in the colours that its marks ask for. The node takes the line's size. */
export class Content extends Component {
  /** Shows a text with its markup. The colours are indexes of the palette. */
  msgFmt(text: string, fcolor?: number, bcolor?: number, size = 16) {
    this.node.ensureComponent(RichText).setup({ runs: parseMessage(text, fcolor, bcolor), size });
  }
}

export const contentPrefab = prefab(
  'prefab/BroadCastMsg/content',
  layout({ name: 'content', anchor: [0, 0.5] }),
  Content,
);

/** Makes a line of an announcement. The caller adds the node. */
export function createMessageLine(text: string, fcolor?: number, bcolor?: number, size?: number) {
  const line = contentPrefab.instantiate();
  line.getComponent(Content)?.msgFmt(text, fcolor, bcolor, size);
  return line;
}
