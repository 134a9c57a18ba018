import type { Label } from '../engine/label';
import { layout } from '../engine/layout';
import type { Node } from '../engine/node';
import { prefab } from '../engine/prefab';
import { WindowTouchMove } from '../ui/kit/window-touch-move';
import { NpcDialogWindow } from './npc-dialog-window';

/** Shows pages as the text that they are. */
export class NewNpcWin extends NpcDialogWindow {
  declare readonly Show_gb: Label;
  declare readonly but_Close: Node;

  protected override onLoad() {
    this.node.need(WindowTouchMove);
  }

  showContent(page: string) {
    this.Show_gb.node.width = this.node.width - 60;
    this.Show_gb.text = page.replaceAll('\\', '\n');
  }

  close() {
    this.node.destroy();
  }
}

export const newNpcWin = prefab(
  'prefab/NewNpcWin',
  layout({
    name: 'NewNpcWin',
    blocks: true,
    image: { fixed: false },
    children: [
      {
        name: 'Show_gb',
        anchor: [0, 1],
        edge: { left: 30, top: 40 },
        label: { size: 16, lineHeight: 24, align: 'left', overflow: 'wrap' },
        bind: 'Show_gb',
      },
      {
        name: 'but_Close',
        edge: { right: -12, top: -12 },
        image: 'SplitResource/Btns/btn_close_new.png',
        onClick: 'close',
        bind: 'but_Close',
      },
    ],
  }),
  NewNpcWin,
);
