import { Config } from '../../defs/config';
import type { RollMsgEntry } from '../../defs/records/chat';
import { Component } from '../../engine/tree/component';
import { layout } from '../../engine/tree/layout';
import type { Node } from '../../engine/tree/node';
import { prefab, prefabs } from '../../engine/tree/prefab';
import { createMessageLine } from './message-line';

/** How fast an announcement passes, in units a second. */
const SCROLL_SPEED = 150;

/** Channels whose banner is on the screen or on its way. */
const activeChannels = new Set<number>();

/** A banner on which the announcements of one channel pass from right to left. It closes after the last one. */
export class BroadCastMsg extends Component {
  declare readonly bg: Node;
  private channel = 0;
  /** How often the first announcement of the queue has passed already. */
  private reapetC = 0;

  /** Lets the first announcement of the queue pass, then the next one. */
  showBroadCast(queue: RollMsgEntry[], channel: number) {
    this.channel = channel;
    const [announcement] = queue;
    if (!announcement) {
      this.node.destroy();
      return;
    }
    const { node } = this;
    const line = node.addChild(createMessageLine(announcement.txt, announcement.fcolor, announcement.bcolor));
    line.x = node.right;
    const distance = node.width + line.width;
    this.tween(line)
      .by(distance / SCROLL_SPEED, { x: -distance })
      .call(() => {
        line.destroy();
        this.reapetC += 1;
        // `count` doesn't include the first pass.
        if (this.reapetC > (announcement.count || 0)) {
          this.reapetC = 0;
          queue.shift();
        }
        this.showBroadCast(queue, channel);
      })
      .start();
  }

  protected override onDestroy() {
    activeChannels.delete(this.channel);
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
        image: { image: 'public/img_mask.png', fixedSize: true },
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
  if (activeChannels.has(channel)) return;
  activeChannels.add(channel);
  prefabs.load(broadCastPrefab.path, (loadedPrefab) => {
    const sceneNode = Config.CurScene?.node;
    const banner = loadedPrefab && sceneNode?.isValid ? loadedPrefab.instantiate() : null;
    if (!sceneNode || !banner) {
      activeChannels.delete(channel);
      queue.shift();
      if (queue.length) showBroadCast(queue, channel);
      return;
    }
    banner.width = sceneNode.width;
    // The channel is also the distance of the banner's lower edge from the top of the screen.
    banner.setPosition(0, sceneNode.height / 2 + banner.height / 2 - channel);
    sceneNode.addChild(banner).getComponent(BroadCastMsg)?.showBroadCast(queue, channel);
  });
}
