import { Component } from '../engine/tree/component';
import { layout } from '../engine/tree/layout';
import type { Node } from '../engine/tree/node';
import { prefab } from '../engine/tree/prefab';
import { Animationmodule } from '../res/animation/animation-module';
import { frameMgr } from '../res/animation/frame-mgr';
import { nodeMgr } from '../res/node-mgr';
import { showSign } from '../ui/sign';
import type { Cell } from '../world/map/directions';
import { pointOf } from '../world/map/grid';
import { mapLayer } from '../world/map/map-layers';

/** How many cells ahead have a dot. The very next cell has none. */
const DOTS = 15;
const QUEUE = 'drawXunluPoint';
const POOL = 'xunluPoint';
const CURSOR = 'moveing';
const CURSOR_PICTURES = { path: 'Animation/moveing/', start: 1, end: 12 };

const xunLuPt = prefab('xunLuPt', layout({ name: 'xunLuPt', image: 'gameres/ui/xunlu_point.png' }), Component);

/** Marks the path of a walk with dots on the map, and shows a sign on the screen during the walk. */
export class PathTrail {
  /** The next dot comes first. */
  readonly dots: Node[] = [];

  prepare() {
    Animationmodule.prepare(CURSOR_PICTURES);
  }

  /** Puts dots on the path ahead, one in each frame. */
  draw(path: readonly Cell[]) {
    this.clear();
    for (const { x, y } of path.slice(1, DOTS + 1)) frameMgr.putTask(QUEUE, () => this.add(x, y));
  }

  add(x: number, y: number) {
    const layer = mapLayer('xunluLayer');
    const dot = layer && nodeMgr.getNode(xunLuPt, layer, POOL);
    if (!dot) return;
    layer.active = true;
    const point = pointOf({ x, y });
    dot.setPosition(point.x, point.y);
    this.dots.push(dot);
  }

  /** Removes the dots of the `passed` cells and adds as many ahead. `index` is the player's position on the path. */
  moveOn(path: readonly Cell[], index: number, passed: number) {
    for (let step = 0; step < passed; step++) {
      const dot = this.dots.shift();
      if (dot) nodeMgr.putNode(dot, POOL);
      const cell = path[index + DOTS + step];
      if (cell) this.add(cell.x, cell.y);
    }
  }

  clear() {
    frameMgr.clearTask(QUEUE);
    for (const dot of this.dots.splice(0)) nodeMgr.putNode(dot, POOL);
    const layer = mapLayer('xunluLayer');
    if (layer) layer.active = false;
  }

  showCursor() {
    showSign(CURSOR, CURSOR_PICTURES);
  }

  hideCursor() {
    Animationmodule.removeAniname(CURSOR);
  }

  /** Called when the scene has ended. The dots were removed with it. */
  forget() {
    this.dots.length = 0;
  }
}
