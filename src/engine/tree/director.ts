import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../device/screen';
import { motion } from '../time/motion';
import { scheduler } from '../time/scheduler';
import { TICKS } from '../time/ticks';
import { tweens } from '../time/tween';
import { updates } from '../time/updates';
import { buryDestroyed, Node } from './node';
import { prefabs } from './prefab';

/** Runs one scene at a time, tick by tick. */
class Director {
  /** The parent of all scenes. Its origin is the lower left corner of the screen. */
  readonly root = new Node('Root');
  scene: Node | null = null;
  sceneName = '';
  /** Ticks since the program began. */
  ticks = 0;
  private sceneChange: (() => void) | null = null;

  constructor() {
    this.root.setAnchor(0, 0);
    this.root.isRoot = true;
  }

  /** Moves the node out of its scene to the root, so that it survives a change of scene. */
  addPersistRootNode(node: Node) {
    this.root.addChild(node);
  }

  preloadScene(name: string, onProgress: (ratio: number) => void, done: (ok: boolean) => void) {
    prefabs.load(name, (found) => {
      if (found) onProgress(1);
      done(found !== null);
    });
  }

  /** Changes the scene at the end of the tick. The old one is completely destroyed before the new one is built. */
  loadScene(name: string, launched?: () => void) {
    prefabs.load(name, (found) => {
      if (!found) {
        console.error(`no scene ${name}`);
        return;
      }
      this.sceneChange = () => {
        this.scene?.destroy();
        buryDestroyed();
        const scene = new Node(name);
        scene.setAnchor(0, 0);
        this.scene = scene;
        this.sceneName = name;
        const canvas = found.make();
        scene.addChild(canvas);
        this.fit(canvas);
        this.root.addChild(scene, 0);
        launched?.();
      };
    });
  }

  /** Finds a node by its path within the scene, such as "Canvas/UIBox/BagWin". */
  find(path: string) {
    return this.scene?.find(path) ?? null;
  }

  /** Called with the screen's new size in design units. */
  resize(width: number, height: number) {
    this.root.setSize(width, height);
    this.root.view.position.set(0, height);
    for (const canvas of this.scene?.children ?? []) this.fit(canvas);
  }

  tick() {
    const dt = 1 / TICKS;
    this.ticks += 1;
    motion.beginTick();
    scheduler.beginTick();
    updates.tick(dt);
    scheduler.tick(dt);
    tweens.tick(dt);
    buryDestroyed();
    const { sceneChange } = this;
    this.sceneChange = null;
    sceneChange?.();
    motion.endTick();
  }

  private fit(canvas: Node) {
    const { width, height } = this.root;
    canvas.setSize(width, height);
    canvas.setPosition(width * canvas.anchorX, height * canvas.anchorY);
  }
}

export const director = new Director();
director.resize(DESIGN_WIDTH, DESIGN_HEIGHT);
