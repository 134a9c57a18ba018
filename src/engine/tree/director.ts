import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../device/screen';
import { interpolation } from '../time/interpolation';
import { scheduler } from '../time/scheduler';
import { TICKS_PER_SECOND } from '../time/ticks';
import { tweens } from '../time/tween';
import { updateLoop } from '../time/update-loop';
import { disposeDestroyedNodes, Node } from './node';
import { prefabs } from './prefab';

/** Runs one scene at a time, tick by tick. */
class Director {
  /** The parent of all scenes. Its origin is the lower left corner of the screen. */
  readonly root = new Node('Root');
  scene: Node | null = null;
  sceneName = '';
  /** Ticks since the program began. */
  tickCount = 0;
  private pendingSceneChange: (() => void) | null = null;

  constructor() {
    this.root.setAnchor(0, 0);
    // Makes the root active, for which other nodes need an active parent.
    this.root.isRoot = true;
  }

  /** Moves the node out of its scene to the root, so that it survives a change of scene. */
  addPersistRootNode(node: Node) {
    this.root.addChild(node);
  }

  /** Loads the code of a scene before `loadScene` needs it. It reports progress only once, when all of it has come. */
  preloadScene(name: string, onProgress: (ratio: number) => void, onComplete: (isFound: boolean) => void) {
    prefabs.load(name, (prefab) => {
      if (prefab) onProgress(1);
      onComplete(prefab !== null);
    });
  }

  /** Changes the scene at the end of the tick. The old one is completely destroyed before the new one is built. */
  loadScene(name: string, onLaunched?: () => void) {
    prefabs.load(name, (prefab) => {
      if (!prefab) {
        console.error(`no scene ${name}`);
        return;
      }
      this.pendingSceneChange = () => {
        this.scene?.destroy();
        disposeDestroyedNodes();
        const scene = new Node(name);
        scene.setAnchor(0, 0);
        this.scene = scene;
        this.sceneName = name;
        const canvas = prefab.instantiate();
        scene.addChild(canvas);
        this.fitToScreen(canvas);
        this.root.addChild(scene, 0);
        onLaunched?.();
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
    // The renderer counts from the top, but the root's origin is the lower left corner of the screen.
    this.root.view.position.set(0, height);
    for (const canvas of this.scene?.children ?? []) this.fitToScreen(canvas);
  }

  /** One step of the game logic. */
  tick() {
    const dt = 1 / TICKS_PER_SECOND;
    this.tickCount += 1;
    interpolation.beginTick();
    scheduler.beginTick();
    updateLoop.tick(dt);
    scheduler.tick(dt);
    tweens.tick(dt);
    disposeDestroyedNodes();
    const { pendingSceneChange } = this;
    this.pendingSceneChange = null;
    pendingSceneChange?.();
    interpolation.endTick();
  }

  private fitToScreen(canvas: Node) {
    const { width, height } = this.root;
    canvas.setSize(width, height);
    canvas.setPosition(width * canvas.anchorX, height * canvas.anchorY);
  }
}

export const director = new Director();
director.resize(DESIGN_WIDTH, DESIGN_HEIGHT);
