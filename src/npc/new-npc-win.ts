import { layout } from '../engine/layout';
import type { Node } from '../engine/node';
import { prefab } from '../engine/prefab';
import type { RichText } from '../engine/rich-text';
import { WindowTouchMove } from '../ui/kit/window-touch-move';
import { chooseCommand } from './net/requests';
import { NpcDialogWindow } from './npc-dialog-window';
import { readPage } from './page-links';

/** They leave nothing to talk about. */
const REVIVALS = ['@原地复活', '@安全复活'];

/** Shows pages as text whose links can be tapped. */
export class NewNpcWin extends NpcDialogWindow {
  declare readonly Show_gb: RichText;
  declare readonly but_Close: Node;

  protected override onLoad() {
    this.node.need(WindowTouchMove);
  }

  showContent(page: string) {
    this.Show_gb.setup({ maxWidth: this.node.width - 60, runs: readPage(page, (command) => this.choose(command)) });
  }

  private choose(command: string) {
    const isFarewell = /@exit/i.test(command);
    if (!isFarewell) chooseCommand(command);
    if (isFarewell || REVIVALS.includes(command)) this.close();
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
        richText: { size: 16, lineHeight: 28 },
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
