import { Config } from '../../defs/config';
import type { RollMsgEntry } from '../../defs/records/chat';
import { Component } from '../../engine/tree/component';
import { layout } from '../../engine/tree/layout';
import type { Node } from '../../engine/tree/node';
import { prefab, prefabs } from '../../engine/tree/prefab';
import { messageLine } from './message-line';

/** Units a second. */
const PACE = 150;

/** Channels whose banner is on the screen or on its way. */
const running = new Set<number>();

/** A banner on which the announcements of one channel pass from right to left. It closes after the last one. */
export class BroadCastMsg extends Component {
  declare readonly bg: Node;
  private channel = 0;
  /** How often the first announcement of the queue has passed already. */
  private reapetC = 0;

  showBroadCast(queue: RollMsgEntry[], channel: number) {
    this.channel = channel;
    const [entry] = queue;
    if (!entry) {
      this.node.destroy();
      return;
    }
    const { node } = this;
    const line = node.addChild(messageLine(entry.txt, entry.fcolor, entry.bcolor));
    line.x = node.right;
    const way = node.width + line.width;
    this.tween(line)
      .by(way / PACE, { x: -way })
      .call(() => {
        line.destroy();
        this.reapetC += 1;
        if (this.reapetC > (entry.count || 0)) {
          this.reapetC = 0;
          queue.shift();
        }
        this.showBroadCast(queue, channel);
      })
      .start();
  }

  protected override onDestroy() {
    running.delete(this.channel);
  }
}

export const broadCastPrefab = prefab(
  'prefab/BroadCastMsg/BroadCastMsg',
  layout({
    name: 'BroadCastMsg',
    size: [1136, 30],
    children: [
      {
        name: 'bg',
        edge: { left: 0, right: 0, top: 0, bottom: 0 },
        image: { image: 'public/img_mask.png', fixed: true },
        opacity: 190,
        bind: 'bg',
      },
      { name: 'upper', size: [1136, 3], edge: { left: 0, right: 0, top: -1 }, image: 'public/xt.png' },
      { name: 'lower', size: [1136, 3], edge: { left: 0, right: 0, bottom: -1 }, image: 'public/xt.png' },
    ],
  }),
  BroadCastMsg,
);

/** Starts the banner of a channel; a banner that runs already reaches new entries by itself. */
export function showBroadCast(queue: RollMsgEntry[], channel: number) {
  if (running.has(channel)) return;
  running.add(channel);
  prefabs.load(broadCastPrefab.path, (found) => {
    const root = Config.CurScene?.node;
    const banner = found && root?.isValid ? found.make() : null;
    if (!root || !banner) {
      running.delete(channel);
      queue.shift();
      if (queue.length) showBroadCast(queue, channel);
      return;
    }
    banner.width = root.width;
    banner.setPosition(0, root.height / 2 + banner.height / 2 - channel);
    root.addChild(banner).get(BroadCastMsg)?.showBroadCast(queue, channel);
  });
}
