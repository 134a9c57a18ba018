import type { SpriteFrame } from '../engine/pictures/frame';
import { Sprite } from '../engine/pictures/sprite';
import { Component } from '../engine/tree/component';
import type { Node } from '../engine/tree/node';
import { prefabs } from '../engine/tree/prefab';
import { resourcesMgr } from '../res/loading/resources-mgr';
import { LoginSceneProgressBar } from '../ui/login-scene-progress-bar';

const COVER_PICTURE = 'LoginScene/login2.png';
const PROGRESS_INTERVAL_SECONDS = 0.05;
const FIRST_PERCENT = 10;

/** Fills the node's parent with a picture without distorting it. */
export function fillParent(node: Node | null, frame: SpriteFrame) {
  if (!node?.parent) return;
  const { width, height } = node.parent;
  const scale = Math.max(width / frame.width, height / frame.height);
  node.setSize(frame.width * scale, frame.height * scale);
  const sprite = node.ensureComponent(Sprite);
  sprite.hasFixedSize = true;
  sprite.frame = frame;
}

/** Covers the world for the first few seconds, while map and actors appear. */
export class EntryCover extends Component {
  /** Hides the world behind a picture with a progress bar, until the bar is full. */
  protected override onLoad() {
    const frame = resourcesMgr.getRes(COVER_PICTURE);
    if (frame) fillParent(this.node.child('Sprite'), frame);
    prefabs.load('prefab/loading/LoginSceneProgressBar', (barPrefab) => {
      if (!this.isValid) return;
      const node = barPrefab?.instantiate();
      const bar = node?.getComponent(LoginSceneProgressBar);
      if (!node || !bar) return this.removeCover();
      this.node.addChild(node).setPosition(0, -236);
      // The bar only shows the time: it doesn't know what is loaded.
      let percent = FIRST_PERCENT;
      this.schedule(() => {
        percent += 1;
        bar.handleProgress('游戏加载中', percent / 100);
        if (percent >= 100) this.removeCover();
      }, PROGRESS_INTERVAL_SECONDS);
    });
  }

  /** Shows the world, which the cover has hidden so far. */
  private removeCover() {
    this.node.destroy();
    resourcesMgr.resClean(COVER_PICTURE);
  }
}
