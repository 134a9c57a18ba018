import { Sprite, Texture, TextureSource, Ticker } from 'pixi.js';
import { expect, test } from 'vitest';
import { encodeSkeleton } from '../../../sandbox/art/world/skeleton/encode';
import { Picture } from '../../../src/engine/pictures/frame';
import { Skeleton } from '../../../src/engine/pictures/skeleton';
import { SkeletonAtlas } from '../../../src/engine/pictures/skeleton-atlas';
import { Node } from '../../../src/engine/tree/node';
import { stage, useStage } from '../stage';

useStage();

const common = {
  type: 'Armature' as const,
  frameRate: 24,
  aabb: { x: 0, y: 0, width: 8, height: 8 },
  defaultActions: [{ gotoAndPlay: 'fly' }],
};
const flyAnimation = (bone: string, distance: number) => ({
  name: 'fly',
  duration: 24,
  playTimes: 0,
  bone: [
    {
      name: bone,
      translateFrame: [
        { duration: 24, tweenEasing: 0, x: 10 },
        { duration: 0, x: 10 + distance },
      ],
    },
  ],
});
/** The curve overshoots both its first and its last value. */
const glow = [
  { duration: 24, curve: [0.3, -1, 0.6, 2], value: { rM: 100, gM: 50, bM: 0 } },
  { duration: 0, value: { rM: 50, gM: 100, bM: 50 } },
];
const square = { vertices: [0, 0, 8, 0, 8, 8, 0, 8], uvs: [0, 0, 1, 0, 1, 1, 0, 1], triangles: [0, 1, 2, 0, 2, 3] };

/** A lamp of a picture and a mesh, and a moth in it, which is a skeleton of its own. */
const lamp = {
  frameRate: 24,
  name: 'lamp',
  version: '5.5',
  compatibleVersion: '5.5',
  armature: [
    {
      ...common,
      name: 'lamp',
      bone: [{ name: 'hook' }],
      slot: [
        { name: 'glass', parent: 'hook' },
        { name: 'light', parent: 'hook', blendMode: 'add' as const },
        { name: 'moth', parent: 'hook', blendMode: 'add' as const },
      ],
      skin: [
        {
          slot: [
            { name: 'glass', display: [{ name: 'glass' }] },
            { name: 'light', display: [{ type: 'mesh', name: 'glass', ...square }] },
            { name: 'moth', display: [{ type: 'armature', name: 'moth' }] },
          ],
        },
      ],
      animation: [
        { ...flyAnimation('hook', 100), slot: ['glass', 'light', 'moth'].map((name) => ({ name, colorFrame: glow })) },
      ],
    },
    {
      ...common,
      name: 'moth',
      bone: [{ name: 'wing' }],
      slot: [{ name: 'wing', parent: 'wing' }],
      skin: [{ slot: [{ name: 'wing', display: [{ name: 'glass' }] }] }],
      animation: [flyAnimation('wing', 40)],
    },
  ],
};
const atlas = JSON.stringify({ name: 'lamp', SubTexture: [{ name: 'glass', x: 0, y: 0, width: 8, height: 8 }] });

const createLamp = () => {
  const source = new TextureSource({ width: 16, height: 16 });
  const record = { asset: encodeSkeleton(lamp), atlasAsset: new SkeletonAtlas(atlas, new Picture(source)) };
  const play = (figure = stage.canvas.addChild(new Node()).addComponent(Skeleton)) => {
    expect(figure.play(record, 'lamp', 'fly')).toBe(true);
    return figure;
  };
  return { source, play };
};
const partsOf = ({ node }: Skeleton) => node.view.children.flatMap(({ children }) => children);

test('pictures, meshes and nested skeletons in a skeleton are coloured and blended alike', () => {
  const figure = createLamp().play();
  const tints = () => partsOf(figure).map(({ tint }) => tint.toString(16));
  expect(partsOf(figure).map(({ blendMode }) => blendMode)).toEqual(['inherit', 'add', 'add']);
  expect(tints()).toEqual(Array(3).fill('ff8000'));
  stage.run(0.2);
  expect(tints()).toEqual(Array(3).fill('ff6c00'));
});

test('a skeleton is animated with all its parts, and frees everything when it is cleared', () => {
  const { source, play } = createLamp();
  const positionsOf = (figure: Skeleton) => {
    const [, light, moth] = partsOf(figure);
    return [light, moth?.children[0]].map((part) => Math.round((part?.getGlobalPosition().x ?? 0) - 568));
  };
  const [firstSkeleton, secondSkeleton] = [play(), play()];
  expect(positionsOf(firstSkeleton)).toEqual([10, 16]);
  stage.run(0.5);
  expect(positionsOf(firstSkeleton)).toEqual([61, 87]);

  const count = () => [source, Texture.EMPTY.source].map((textureSource) => textureSource.listenerCount('resize'));
  const before = count();
  for (let i = 0; i < 3; i++) play(firstSkeleton);
  firstSkeleton.clear();
  expect([firstSkeleton.node.view.children.length, count(), Ticker.shared.count]).toEqual([0, before, 0]);
  // The other skeleton still shows the same picture.
  stage.run(0.25);
  const [glass] = partsOf(secondSkeleton);
  expect(positionsOf(secondSkeleton)).toEqual([86, 123]);
  expect(glass instanceof Sprite && glass.texture.source).toBe(source);
});
