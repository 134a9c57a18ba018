// Pictures, animations, skeletons, particles and sounds of the resource package, side by side.
import { AudioSource } from '../src/engine/device/audio';
import { CameraTexture } from '../src/engine/pictures/camera-texture';
import { ParticleSystem } from '../src/engine/pictures/particles';
import { Skeleton } from '../src/engine/pictures/skeleton';
import { Sprite } from '../src/engine/pictures/sprite';
import { director } from '../src/engine/tree/director';
import { Node } from '../src/engine/tree/node';
import { Animationmodule } from '../src/res/animation/animation-module';
import { clearImageSetCache } from '../src/res/animation/image-sets';
import { particleEffects } from '../src/res/animation/particles.data';
import { start as startResources } from '../src/res/index';
import { resourcesMgr } from '../src/res/loading/resources-mgr';
import { audioManager } from '../src/res/sound/audio-manager';
import { loadFilesContinuously, loadResource, readPictureTables, startApp } from './page';

await startApp();
startResources();

const addNode = (name: string, x: number, y: number, parent: Node = director.root) => {
  const node = parent.addChild(new Node(name));
  node.setPosition(x, y);
  return node;
};
const world = addNode('World', 0, 0);
world.setAnchor(0, 0);

/** For the browser test. */
const media = {
  loadResource,
  releaseResource: (path: string) => resourcesMgr.resClean(path),
  showPicture(path: string) {
    addNode('picture', 250, 430, world).addComponent(Sprite).image = path;
  },
  /** Returns a function that tells where in its sheet the picture on the screen lies. */
  async playAnimation(path: string, start: number, end: number) {
    await readPictureTables();
    clearImageSetCache(true);
    const ani = Animationmodule.playframe({ root: addNode('animation', 550, 350, world), path, start, end });
    return () => ani?.node.getComponent(Sprite)?.frame?.texture.frame.x;
  },
  async playSkeleton(path: `${string}.dragon`, armature: string, animation: string) {
    const record = await new Promise<Parameters<Skeleton['play']>[0] | false>((done) =>
      resourcesMgr.handleLoad(path, (result) => done(result)),
    );
    const node = addNode('skeleton', 800, 300, world);
    node.scale = 2;
    return record !== false && node.addComponent(Skeleton).play(record, armature, animation);
  },
  showParticles(name: string) {
    const effect = particleEffects.get(name);
    if (effect) addNode('particles', 568, 620, world).addComponent(ParticleSystem).play(effect);
  },
  showCameraView() {
    const node = addNode('camera', 1040, 500);
    node.setSize(180, 180);
    const camera = node.addComponent(CameraTexture);
    Object.assign(camera, { target: world, x: 800, y: 350, zoom: 0.8 });
  },
  playMusic(path: string) {
    const source = addNode('sound', 0, 0).addComponent(AudioSource);
    audioManager.init(source);
    audioManager.playMusic(path);
    return source;
  },
};
loadFilesContinuously();
export type Media = typeof media;
Object.assign(window, { media });
