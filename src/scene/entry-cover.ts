import type { SpriteFrame } from '../engine/pictures/frame';
import { Sprite } from '../engine/pictures/sprite';
import { Component } from '../engine/tree/component';
import type { Node } from '../engine/tree/node';
import { prefabs } from '../engine/tree/prefab';
import { resourcesMgr } from '../res/loading/resources-mgr';
import { LoginSceneProgressBar } from '../ui/login-scene-progress-bar';

const PICTURE = 'LoginScene/login2.png';
const TICK = 0.05;
const FIRST = 10;

/** Fills the node's parent with a picture without distorting it. */
export function fillParent(node: Node | null, frame: SpriteFrame) {
  if (!node?.parent) return;
  const { width, height } = node.parent;
  const scale = Math.max(width / frame.width, height / frame.height);
  node.setSize(frame.width * scale, frame.height * scale);
  const sprite = node.need(Sprite);
  sprite.fixed = true;
  sprite.frame = frame;
}

/** Covers the world for the first few seconds, while map and actors appear. */
export class EntryCover extends Component {
  protected override onLoad() {
    const frame = resourcesMgr.getRes(PICTURE);
    if (frame) fillParent(this.node.child('Sprite'), frame);
    prefabs.load('prefab/loading/LoginSceneProgressBar', (found) => {
      if (!this.isValid) return;
      const node = found?.make();
      const bar = node?.get(LoginSceneProgressBar);
      if (!node || !bar) return this.removeCover();
      this.node.addChild(node).setPosition(0, -236);
      let percent = FIRST;
      this.schedule(() => {
        percent += 1;
        bar.handleProgress('游戏加载中', percent / 100);
        if (percent >= 100) this.removeCover();
      }, TICK);
    });
  }

  private removeCover() {
    this.node.destroy();
    resourcesMgr.resClean(PICTURE);
  }
}
