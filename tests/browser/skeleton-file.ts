import { createCanvas } from '@napi-rs/canvas';
import { encodeSkeleton, type SkeletonSource } from '../../sandbox/art/world/skeleton/encode';

const PICTURE = { width: 128, height: 64 };

/** A man of three parts whose arm, which lies on its side in the picture, swings. */
const man: SkeletonSource = {
  frameRate: 24,
  name: 'man',
  version: '5.5',
  compatibleVersion: '5.5',
  armature: [
    {
      type: 'Armature',
      frameRate: 24,
      name: 'Armature',
      aabb: { x: -40, y: -80, width: 80, height: 80 },
      bone: [
        { name: 'body' },
        { name: 'arm', parent: 'body', transform: { x: 12, y: -44 } },
        { name: 'head', parent: 'body', transform: { x: 0, y: -50 } },
      ],
      slot: [
        { name: 'torso', parent: 'body' },
        { name: 'head', parent: 'head' },
        { name: 'arm', parent: 'arm' },
      ],
      skin: [
        {
          slot: [
            { name: 'torso', display: [{ name: 'torso', transform: { x: 0, y: -25 } }] },
            { name: 'arm', display: [{ name: 'arm', transform: { x: 0, y: 18 } }] },
            { name: 'head', display: [{ name: 'head', transform: { x: 0, y: -12 } }] },
          ],
        },
      ],
      animation: [
        {
          name: 'newAnimation',
          duration: 24,
          playTimes: 0,
          bone: [
            {
              name: 'arm',
              rotateFrame: [
                { duration: 12, tweenEasing: 0, rotate: 0 },
                { duration: 12, tweenEasing: 0, rotate: -120 },
                { duration: 0, rotate: 0 },
              ],
            },
          ],
        },
      ],
      defaultActions: [],
    },
  ],
};

function picture() {
  const canvas = createCanvas(PICTURE.width, PICTURE.height);
  const g = canvas.getContext('2d');
  const fill = (colour: string, ...box: [number, number, number, number]) => {
    g.fillStyle = colour;
    g.fillRect(...box);
  };
  fill('#a33030', 0, 0, 30, 50);
  // The arm points down when it is upright; its white shoulder is up.
  fill('#3080c0', 40, 0, 40, 14);
  fill('#ffffff', 74, 0, 6, 14);
  fill('#e8b080', 40, 20, 28, 28);
  return canvas.toBuffer('image/png');
}

/** The three files of a skeleton, by the endings of their names. */
export const skeletonFiles = () =>
  new Map<string, Buffer>([
    ['_ske.dbbin', Buffer.from(encodeSkeleton(man))],
    ['_tex.png', picture()],
    [
      '_tex.json',
      Buffer.from(
        JSON.stringify({
          name: 'man',
          imagePath: 'man_tex.png',
          ...PICTURE,
          SubTexture: [
            { name: 'torso', x: 0, y: 0, width: 30, height: 50 },
            { name: 'arm', x: 40, y: 0, width: 40, height: 14, rotated: true },
            { name: 'head', x: 40, y: 20, width: 28, height: 28 },
          ],
        }),
      ),
    ],
  ]);
