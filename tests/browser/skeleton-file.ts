import { createCanvas } from '@napi-rs/canvas';
import { encodeSkeleton } from '../../sandbox/art/world/skeleton/encode';

const PICTURE = { width: 128, height: 64 };

/** The scarf is a mesh of five rows, with a left and a right corner each. */
const meshRows = [0, 1, 2, 3, 4];

/** A man whose arm swings and whose scarf bends. Arm and scarf are stored rotated in the picture. */
const swingingMan = {
  frameRate: 24,
  name: 'man',
  version: '5.5',
  compatibleVersion: '5.5',
  armature: [
    {
      type: 'Armature' as const,
      frameRate: 24,
      name: 'Armature',
      aabb: { x: -40, y: -80, width: 80, height: 80 },
      bone: [
        { name: 'body' },
        { name: 'arm', parent: 'body', transform: { x: 12, y: -44 } },
        { name: 'head', parent: 'body', transform: { x: 0, y: -50 } },
        { name: 'scarf', parent: 'body', transform: { x: -24, y: -44 } },
      ],
      slot: [
        { name: 'torso', parent: 'body' },
        { name: 'head', parent: 'head' },
        { name: 'arm', parent: 'arm' },
        { name: 'scarf', parent: 'scarf' },
      ],
      skin: [
        {
          slot: [
            { name: 'torso', display: [{ name: 'torso', transform: { x: 0, y: -25 } }] },
            { name: 'arm', display: [{ name: 'arm', transform: { x: 0, y: 18 } }] },
            { name: 'head', display: [{ name: 'head', transform: { x: 0, y: -12 } }] },
            {
              name: 'scarf',
              display: [
                {
                  type: 'mesh',
                  name: 'scarf',
                  vertices: meshRows.flatMap((row) => [-6, row * 15, 6, row * 15]),
                  uvs: meshRows.flatMap((row) => [0, row / 4, 1, row / 4]),
                  // Two triangles between each row and the one before.
                  triangles: meshRows
                    .slice(1)
                    .flatMap((row) => [-2, -1, 0, -1, 0, 1].map((corner) => row * 2 + corner)),
                },
              ],
            },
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
          ffd: [
            {
              slot: 'scarf',
              name: 'scarf',
              frame: [
                { duration: 12, tweenEasing: 0 },
                {
                  duration: 12,
                  tweenEasing: 0,
                  vertices: meshRows.flatMap((row) => {
                    const dx = Math.min(0, (2 - row) * 20);
                    return [dx, 0, dx, 0];
                  }),
                },
                { duration: 0 },
              ],
            },
          ],
        },
      ],
      defaultActions: [],
    },
  ],
};

function drawPicture() {
  const canvas = createCanvas(PICTURE.width, PICTURE.height);
  const g = canvas.getContext('2d');
  const fill = (color: string, ...box: [number, number, number, number]) => {
    g.fillStyle = color;
    g.fillRect(...box);
  };
  fill('#a33030', 0, 0, 30, 50);
  // The arm's upper end is the white shoulder, here on the right since the arm is stored rotated.
  fill('#3080c0', 40, 0, 40, 14);
  fill('#ffffff', 74, 0, 6, 14);
  fill('#e8b080', 40, 20, 28, 28);
  // The same holds for the white knot of the scarf.
  fill('#30a050', 0, 52, 60, 12);
  fill('#ffffff', 52, 52, 8, 12);
  return canvas.toBuffer('image/png');
}

/** The three files of a skeleton, by the endings of their names. */
export const skeletonFiles = () =>
  new Map<string, Buffer>([
    ['_ske.dbbin', Buffer.from(encodeSkeleton(swingingMan))],
    ['_tex.png', drawPicture()],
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
            { name: 'scarf', x: 0, y: 52, width: 60, height: 12, rotated: true },
          ],
        }),
      ),
    ],
  ]);
