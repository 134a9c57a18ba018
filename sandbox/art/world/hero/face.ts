import { createCanvas } from '@napi-rs/canvas';
import { type Context, FULL_CIRCLE, paintAndRestore, radialGradient } from '../../kit/paint';
import { type Look, look } from '../../sculpt/look';
import type { Piece } from '../../sculpt/trace';
import { type Sex, sides } from './hero';

/** What tells one face from another. */
export interface Face {
  skin: string;
  iris: string;
  brows: string;
  /** How much the brows rise towards the temples; less than 0 is mild. */
  stern: number;
  thick: number;
  lips: string;
  /** An old face, with wrinkles at the eyes. */
  isOld?: boolean;
}

/** By the number of the job. */
const faces: readonly (readonly [man: Face, woman: Face])[] = [
  [
    { skin: '#d99c72', iris: '#6a3c1c', brows: '#20141a', stern: 0.5, thick: 1.05, lips: '#b06350' },
    { skin: '#efbd96', iris: '#7c4420', brows: '#2a181c', stern: 0.45, thick: 0.6, lips: '#cc4038' },
  ],
  [
    { skin: '#dcab86', iris: '#38589c', brows: '#d4ced6', stern: -0.25, thick: 1.05, lips: '#ac6a58', isOld: true },
    { skin: '#f7cfb2', iris: '#6a48b4', brows: '#2c1c34', stern: 0.05, thick: 0.5, lips: '#c42c50' },
  ],
  [
    { skin: '#e4b088', iris: '#3c5a3c', brows: '#1c141a', stern: 0.15, thick: 0.8, lips: '#b56a58' },
    { skin: '#f8d2b4', iris: '#2f7a5e', brows: '#30222a', stern: -0.3, thick: 0.5, lips: '#d4545c' },
  ],
];
export const faceOf = (job: number, sex: Sex): Face => {
  const [man, woman] = faces[job] ?? faces[0] ?? [];
  const face = sex ? woman : man;
  if (!face) throw new Error(`No face for job ${job}`);
  return face;
};

/** The part of the head on which the face is painted, in centimetres; `fine` is the pixels for each. */
const area = { left: -9, right: 9, bottom: 154, top: 179, fine: 12 };

/** Skin with eyes, brows and mouth on its front side. */
export const faceLook = (face: Face, sex: Sex): Piece['look'] => {
  const skin = look(face.skin);
  const width = (area.right - area.left) * area.fine;
  const height = (area.top - area.bottom) * area.fine;
  const canvas = createCanvas(width, height);
  const g = canvas.getContext('2d');
  g.fillStyle = face.skin;
  g.fillRect(0, 0, width, height);
  g.scale(area.fine, -area.fine);
  g.translate(-area.left, -area.top);
  features(g, face, sex);
  const { data } = g.getImageData(0, 0, width, height);
  const pixel = (column: number, row: number, channel: number) => data[(row * width + column) * 4 + channel] ?? 0;
  return (x, y, z): Look => {
    const column = (x - area.left) * area.fine - 0.5;
    const row = (area.top - y) * area.fine - 0.5;
    if (z < 1 || column < 0 || row < 0 || column >= width - 1 || row >= height - 1) return skin;
    const left = Math.floor(column);
    const top = Math.floor(row);
    const toRight = column - left;
    const down = row - top;
    const mixInRow = (y: number, channel: number) =>
      pixel(left, y, channel) * (1 - toRight) + pixel(left + 1, y, channel) * toRight;
    const mix = (channel: number) => mixInRow(top, channel) * (1 - down) + mixInRow(top + 1, channel) * down;
    const isEye = Math.hypot((Math.abs(x) - eyeMiddle) / 2.3, (y - eyeLine) / 1.7) < 1;
    return { base: [mix(0), mix(1), mix(2)], shine: 0, glow: isEye ? 0.45 : 0.24 };
  };
};

/** Height of the eyes, and how far each is from the middle of the face. */
const eyeLine = 165.4;
const eyeMiddle = 3.7;

/** The context counts in centimetres, y up. */
const features = (g: Context, face: Face, sex: Sex) => {
  g.lineCap = 'round';
  g.lineJoin = 'round';
  for (const s of sides)
    paintAndRestore(g, () => {
      g.scale(s, 1);
      cheek(g, sex);
      eye(g, face, sex);
      brow(g, face);
      if (face.isOld) wrinkles(g);
    });
  nose(g);
  mouth(g, face, sex);
};

const cheek = (g: Context, sex: Sex) => {
  g.fillStyle = radialGradient(g, 5, 161.4, 3.1, [0, `rgba(226,84,64,${sex ? 0.34 : 0.2})`], [1, 'rgba(226,84,64,0)']);
  g.fillRect(1.5, 158, 7, 7);
};

const eye = (g: Context, { iris, isOld }: Face, sex: Sex) => {
  const high = sex ? 1.62 : isOld ? 0.95 : 1.2;
  const x = eyeMiddle;
  const y = eyeLine;
  const shape = () => {
    g.beginPath();
    g.moveTo(x - 1.9, y - 0.35);
    g.bezierCurveTo(x - 1.2, y + high * 1.15, x + 1, y + high * 1.3, x + 2, y + 0.35);
    g.bezierCurveTo(x + 1.3, y - high * 0.95, x - 0.9, y - high * 1.05, x - 1.9, y - 0.35);
  };
  // The shadow of the eye socket.
  g.fillStyle = radialGradient(g, x, y + 0.9, 3, [0, 'rgba(140,56,40,.3)'], [1, 'rgba(140,56,40,0)']);
  g.fillRect(x - 3, y - 2.5, 6, 6);
  shape();
  g.fillStyle = '#fbf4ee';
  g.fill();
  paintAndRestore(g, () => {
    shape();
    g.clip();
    const disc = (dx: number, dy: number, r: number, fill: string | CanvasGradient) => {
      g.beginPath();
      g.ellipse(x + dx, y + dy, r * 0.92, r, 0, 0, FULL_CIRCLE);
      g.fillStyle = fill;
      g.fill();
    };
    const size = sex ? 1.42 : 1.12;
    disc(0, 0.1, size, '#1c0f12');
    disc(0, 0.02, size * 0.84, iris);
    disc(0, -size * 0.42, size * 0.46, 'rgba(255,236,200,.35)');
    disc(0, 0.12, size * 0.46, '#0c0609');
    g.fillStyle = 'rgba(40,14,22,.3)';
    g.fillRect(x - 2.2, y + high * 0.45, 4.4, 2);
    disc(-0.42, 0.55, size * 0.27, '#ffffff');
    disc(0.42, -0.5, size * 0.14, 'rgba(255,255,255,.8)');
  });
  // Upper lid with lashes at its outer end.
  g.fillStyle = '#1a0c10';
  const lid = sex ? 0.62 : 0.42;
  g.beginPath();
  g.moveTo(x - 2, y - 0.45);
  g.bezierCurveTo(x - 1.3, y + high * 1.2 + lid, x + 1, y + high * 1.35 + lid, x + 2.1 + lid * 0.9, y + 0.5 + lid);
  g.bezierCurveTo(x + 1.6, y + 0.6, x + 1, y + high * 1.28, x, y + high * 0.96);
  g.bezierCurveTo(x - 0.8, y + high * 0.85, x - 1.4, y + 0.4, x - 2, y - 0.45);
  g.fill();
  g.strokeStyle = 'rgba(90,36,30,.55)';
  g.lineWidth = 0.16;
  g.beginPath();
  g.moveTo(x - 1, y - high * 0.78);
  g.quadraticCurveTo(x + 0.6, y - high * 0.95, x + 1.7, y - 0.2);
  g.stroke();
};

const brow = (g: Context, { brows, stern, thick }: Face) => {
  const y = eyeLine + 3.1;
  g.fillStyle = brows;
  g.beginPath();
  const start = y - 0.1 - stern * 0.9;
  g.moveTo(1.4, start);
  g.bezierCurveTo(2.6, y + 0.5 + thick * 0.4, 4.6, y + 1 + stern * 0.7 + thick * 0.3, 6.7, y - 0.2 + stern * 0.9);
  g.bezierCurveTo(4.8, y + 0.2 + stern * 0.4, 3, y - thick * 0.4 - 0.1, 1.5, start - thick * 0.75);
  g.quadraticCurveTo(1.1, start - thick * 0.3, 1.4, start);
  g.fill();
};

const wrinkles = (g: Context) => {
  g.strokeStyle = 'rgba(110,50,36,.4)';
  g.lineWidth = 0.22;
  for (const [y, reach] of [
    [eyeLine + 0.3, 7.3],
    [eyeLine - 0.5, 7.2],
  ] as const) {
    g.beginPath();
    g.moveTo(6.2, y - 0.1);
    g.lineTo(reach, y + (y - eyeLine) * 1.1);
    g.stroke();
  }
};

const nose = (g: Context) => {
  g.fillStyle = 'rgba(120,44,34,.5)';
  for (const s of sides) {
    g.beginPath();
    g.ellipse(s * 0.62, 162.35, 0.32, 0.2, s * 0.4, 0, FULL_CIRCLE);
    g.fill();
  }
};

const mouth = (g: Context, { lips }: Face, sex: Sex) => {
  const y = 159.6;
  const wide = sex ? 1.7 : 2.2;
  g.fillStyle = lips;
  g.beginPath();
  g.moveTo(-wide, y + 0.3);
  g.quadraticCurveTo(-0.7, y + (sex ? 0.85 : 0.5), 0, y + (sex ? 0.42 : 0.24));
  g.quadraticCurveTo(0.7, y + (sex ? 0.85 : 0.5), wide, y + 0.3);
  g.quadraticCurveTo(0, y - (sex ? 1.7 : 1.1), -wide, y + 0.3);
  g.fill();
  g.strokeStyle = 'rgba(92,18,22,.85)';
  g.lineWidth = 0.2;
  g.beginPath();
  g.moveTo(-wide - 0.25, y + 0.5);
  g.quadraticCurveTo(0, y - 0.62, wide + 0.25, y + 0.5);
  g.stroke();
  g.fillStyle = 'rgba(255,235,225,.4)';
  g.beginPath();
  g.ellipse(0.1, y - 0.52, wide * 0.34, 0.14, 0, 0, FULL_CIRCLE);
  g.fill();
};
