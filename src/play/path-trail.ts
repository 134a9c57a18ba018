import { Component } from '../engine/tree/component';
import { layout } from '../engine/tree/layout';
import type { Node } from '../engine/tree/node';
import { prefab } from '../engine/tree/prefab';
import { Animationmodule } from '../res/animation/animation-module';
import { frameMgr } from '../res/animation/frame-mgr';
import { nodeMgr } from '../res/node-mgr';
import { showActivityIndicator } from '../ui/activity-indicator';
import type { Cell } from '../world/map/directions';
import { cellToPixels } from '../world/map/grid';
import { mapLayer } from '../world/map/map-layers';

/** This many cells ahead have a dot. The very next cell has none. */
const MAX_DOTS = 15;
const DRAW_QUEUE = 'drawXunluPoint';
const DOT_POOL = 'xunluPoint';
const DOT_LAYER = 'xunluLayer';
const INDICATOR_NAME = 'moveing';
const INDICATOR_FRAMES = { path: 'Animation/moveing/', start: 1, end: 12 };

const xunLuPt = prefab('xunLuPt', layout({ name: 'xunLuPt', image: 'gameres/ui/xunlu_point.png' }), Component);

/** Marks the path of a walk with dots on the map, and shows on the screen that the player walks by himself. */
export class PathTrail {
  /** The next dot comes first. */
  readonly dots: Node[] = [];

  preloadIndicator() {
    Animationmodule.preload(INDICATOR_FRAMES);
  }

  /** Puts dots on the path ahead, one in each frame. */
  drawPath(path: readonly Cell[]) {
    this.removeDots();
    for (const { x, y } of path.slice(1, MAX_DOTS + 1)) frameMgr.putTask(DRAW_QUEUE, () => this.addDot(x, y));
  }

  /** Marks a cell of the path. */
  addDot(x: number, y: number) {
    const layer = mapLayer(DOT_LAYER);
    const dot = layer && nodeMgr.getNode(xunLuPt, layer, DOT_POOL);
    if (!dot) return;
    layer.active = true;
    const point = cellToPixels({ x, y });
    dot.setPosition(point.x, point.y);
    this.dots.push(dot);
  }

  /** Removes the dots of the last `stepCount` cells and adds as many ahead. `index` is the player's next cell. */
  advance(path: readonly Cell[], index: number, stepCount: number) {
    for (let step = 0; step < stepCount; step++) {
      const dot = this.dots.shift();
      if (dot) nodeMgr.putNode(dot, DOT_POOL);
      const cell = path[index + MAX_DOTS + step];
      if (cell) this.addDot(cell.x, cell.y);
    }
  }

  /** Removes the dots of the path, also those that are yet to be drawn. */
  removeDots() {
    frameMgr.clearTask(DRAW_QUEUE);
    for (const dot of this.dots.splice(0)) nodeMgr.putNode(dot, DOT_POOL);
    const layer = mapLayer(DOT_LAYER);
    if (layer) layer.active = false;
  }

  showIndicator() {
    showActivityIndicator(INDICATOR_NAME, INDICATOR_FRAMES);
  }

  hideIndicator() {
    Animationmodule.removeAniname(INDICATOR_NAME);
  }

  /** Called when the scene has ended. The dots were removed with it. */
  resetDots() {
    this.dots.length = 0;
  }
}
