import { RichText } from '../../engine/text/rich-text';
import { Component } from '../../engine/tree/component';
import { layout } from '../../engine/tree/layout';
import { prefab } from '../../engine/tree/prefab';
import { readMessage } from './message-markup';

/** One line of an announcement, in the colours that its marks ask for. The node takes the line's size. */
export class Content extends Component {
  msgFmt(text: string, fcolor?: number, bcolor?: number, size = 16) {
    this.node.need(RichText).setup({ runs: readMessage(text, fcolor, bcolor), size });
  }
}

export const contentPrefab = prefab(
  'prefab/BroadCastMsg/content',
  layout({ name: 'content', anchor: [0, 0.5] }),
  Content,
);

/** Makes a line of an announcement. The caller adds the node. */
export function messageLine(text: string, fcolor?: number, bcolor?: number, size?: number) {
  const line = contentPrefab.make();
  line.get(Content)?.msgFmt(text, fcolor, bcolor, size);
  return line;
}
