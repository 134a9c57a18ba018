import { ObjectDataParser } from '@cocos/dragonbones-js';
import { createCanvas } from '@napi-rs/canvas';

const PICTURE = { width: 128, height: 64 };

/** A man of three parts whose arm, which lies on its side in the picture, swings. */
const man = {
  frameRate: 24,
  name: 'man',
  version: '5.5',
  compatibleVersion: '5.5',
  armature: [
    {
      type: 'Armature',
      frameRate: 24,
      name: 'Armature',
      bone: [
        { name: 'body' },
        { name: 'arm', parent: 'body', transform: { x: 12, y: -44 } },
        { name: 'head', parent: 'body', transform: { y: -50 } },
      ],
      slot: [
        { name: 'torso', parent: 'body' },
        { name: 'head', parent: 'head' },
        { name: 'arm', parent: 'arm' },
      ],
      skin: [
        {
          slot: [
            { name: 'torso', display: [{ name: 'torso', transform: { y: -25 } }] },
            { name: 'arm', display: [{ name: 'arm', transform: { y: 18 } }] },
            { name: 'head', display: [{ name: 'head', transform: { y: -12 } }] },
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
    },
  ],
};

const padded = (bytes: Buffer, fill: number) => Buffer.concat([bytes, Buffer.alloc(-bytes.length & 3, fill)]);

/** The binary form: a head in JSON, then the numbers that it points into. */
function binary() {
  const data = new ObjectDataParser().parseDragonBonesData(man, 1);
  if (!data) throw new Error('the skeleton cannot be read');
  const { intArray, floatArray, frameIntArray, frameFloatArray, frameArray, timelineArray } = data;
  const parts = [intArray, floatArray, frameIntArray, frameFloatArray, frameArray, timelineArray].map((part) => {
    if (!ArrayBuffer.isView(part)) throw new Error('plain numbers');
    return Buffer.from(part.buffer, part.byteOffset, part.byteLength);
  });
  const offset: number[] = [];
  let end = 0;
  for (const part of parts) {
    offset.push(end, part.length);
    end += padded(part, 0).length;
  }
  const lines = (timelines: { [name: string]: { type: number; offset: number }[] }) =>
    Object.fromEntries(
      Object.entries(timelines).map(([name, all]) => [name, all.flatMap((line) => [line.type, line.offset])]),
    );
  const armature = man.armature.map((one) => ({
    ...one,
    animation: one.animation.map(({ name, duration, playTimes }) => {
      const made = data.getArmature(one.name)?.animations[name];
      if (!made) throw new Error(`no movement ${name}`);
      const { frameIntOffset, frameFloatOffset, frameOffset, boneTimelines, slotTimelines } = made;
      const places = [frameIntOffset, frameFloatOffset, frameOffset];
      return { name, duration, playTimes, offset: places, bone: lines(boneTimelines), slot: lines(slotTimelines) };
    }),
  }));
  const head = padded(Buffer.from(JSON.stringify({ ...man, armature, offset })), 32);
  const start = Buffer.alloc(12);
  start.write('DBDT');
  start.writeUInt32LE(head.length, 8);
  return Buffer.concat([start, head, ...parts.map((part) => padded(part, 0))]);
}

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
    ['_ske.dbbin', binary()],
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
