// Pictures, animations, skeletons, particles and sounds of the resource package, side by side.
import { AudioSource } from '../src/engine/audio';
import { CameraTexture } from '../src/engine/camera-texture';
import { director } from '../src/engine/director';
import { Node } from '../src/engine/node';
import { ParticleSystem } from '../src/engine/particles';
import { Skeleton } from '../src/engine/skeleton';
import { Sprite } from '../src/engine/sprite';
import { Animationmodule } from '../src/res/animation-module';
import { audioManager } from '../src/res/audio-manager';
import { forgetImageSets } from '../src/res/image-sets';
import { start } from '../src/res/index';
import { particleEffects } from '../src/res/particles.data';
import { resourcesMgr } from '../src/res/resources-mgr';
import { load, loadByItself, readPictureTables, startApp } from './page';

await startApp();
start();

const place = (name: string, x: number, y: number, parent: Node = director.root) => {
  const node = parent.addChild(new Node(name));
  node.setPosition(x, y);
  return node;
};
const world = place('World', 0, 0);
world.setAnchor(0, 0);

/** For the browser test. */
const media = {
  load,
  picture(path: string) {
    place('picture', 250, 430, world).add(Sprite).image = path;
  },
  async animation(path: string, start: number, end: number) {
    await readPictureTables();
    forgetImageSets(true);
    const ani = Animationmodule.playframe({ root: place('animation', 550, 350, world), path, start, end });
    return () => ani?.node.get(Sprite)?.frame?.texture.frame.x;
  },
  async skeleton(path: `${string}.dragon`, armature: string, animation: string) {
    const record = await new Promise<Parameters<Skeleton['play']>[0] | false>((done) =>
      resourcesMgr.handleLoad(path, (result) => done(result)),
    );
    const node = place('skeleton', 800, 300, world);
    node.scale = 2;
    return record !== false && node.add(Skeleton).play(record, armature, animation);
  },
  particles(name: string) {
    const effect = particleEffects.get(name);
    if (effect) place('particles', 568, 620, world).add(ParticleSystem).play(effect);
  },
  camera() {
    const node = place('camera', 1040, 500);
    node.setSize(180, 180);
    const camera = node.add(CameraTexture);
    Object.assign(camera, { target: world, x: 800, y: 350, zoom: 0.8 });
  },
  music(path: string) {
    const source = place('sound', 0, 0).add(AudioSource);
    audioManager.init(source);
    audioManager.playMusic(path);
    return source;
  },
};
loadByItself();
export type Media = typeof media;
Object.assign(window, { media });
