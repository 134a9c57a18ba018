import { createCanvas } from '@napi-rs/canvas';
import { type Context, FULL_CIRCLE, paintAndRestore, radialGradient } from '../../kit/paint';
import { createMaterial, type Material } from '../../sculpt/material';
import type { ModelPart } from '../../sculpt/render';
import { FEMALE, type Sex, sides } from './hero';

/** What tells one face from another. */
export interface Face {
  skinColor: string;
  irisColor: string;
  browColor: string;
  /** How much the brows rise towards the temples; less than 0 is mild. */
  sternness: number;
  browThickness: number;
  lipColor: string;
  /** An old face, with wrinkles at the eyes. */
  isOld?: boolean;
}

/** By the number of the job (`JOB`). */
const faces: readonly (readonly [man: Face, woman: Face])[] = [
  [
    {
      skinColor: '#d99c72',
      irisColor: '#6a3c1c',
      browColor: '#20141a',
      sternness: 0.5,
      browThickness: 1.05,
      lipColor: '#b06350',
    },
    {
      skinColor: '#efbd96',
      irisColor: '#7c4420',
      browColor: '#2a181c',
      sternness: 0.45,
      browThickness: 0.6,
      lipColor: '#cc4038',
    },
  ],
  [
    {
      skinColor: '#dcab86',
      irisColor: '#38589c',
      browColor: '#d4ced6',
      sternness: -0.25,
      browThickness: 1.05,
      lipColor: '#ac6a58',
      isOld: true,
    },
    {
      skinColor: '#f7cfb2',
      irisColor: '#6a48b4',
      browColor: '#2c1c34',
      sternness: 0.05,
      browThickness: 0.5,
      lipColor: '#c42c50',
    },
  ],
  [
    {
      skinColor: '#e4b088',
      irisColor: '#3c5a3c',
      browColor: '#1c141a',
      sternness: 0.15,
      browThickness: 0.8,
      lipColor: '#b56a58',
    },
    {
      skinColor: '#f8d2b4',
      irisColor: '#2f7a5e',
      browColor: '#30222a',
      sternness: -0.3,
      browThickness: 0.5,
      lipColor: '#d4545c',
    },
  ],
];
export const getFace = (job: number, sex: Sex): Face => {
  const [man, woman] = faces[job] ?? faces[0] ?? [];
  const face = sex === FEMALE ? woman : man;
  if (!face) throw new Error(`No face for job ${job}`);
  return face;
};

/** The part of the head on which the face is painted, in centimetres. */
const paintedArea = { left: -9, right: 9, bottom: 154, top: 179, pixelsPerCentimeter: 12 };

/** Skin with eyes, brows and mouth on its front side. */
export const createFaceMaterial = (face: Face, sex: Sex): ModelPart['material'] => {
  const skin = createMaterial(face.skinColor);
  const width = (paintedArea.right - paintedArea.left) * paintedArea.pixelsPerCentimeter;
  const height = (paintedArea.top - paintedArea.bottom) * paintedArea.pixelsPerCentimeter;
  const canvas = createCanvas(width, height);
  const g = canvas.getContext('2d');
  g.fillStyle = face.skinColor;
  g.fillRect(0, 0, width, height);
  g.scale(paintedArea.pixelsPerCentimeter, -paintedArea.pixelsPerCentimeter);
  g.translate(-paintedArea.left, -paintedArea.top);
  drawFacialFeatures(g, face, sex);
  const { data } = g.getImageData(0, 0, width, height);
  const getChannel = (column: number, row: number, channel: number) => data[(row * width + column) * 4 + channel] ?? 0;
  return (x, y, z): Material => {
    const column = (x - paintedArea.left) * paintedArea.pixelsPerCentimeter - 0.5;
    const row = (paintedArea.top - y) * paintedArea.pixelsPerCentimeter - 0.5;
    if (z < 1 || column < 0 || row < 0 || column >= width - 1 || row >= height - 1) return skin;
    const left = Math.floor(column);
    const top = Math.floor(row);
    const columnFraction = column - left;
    const rowFraction = row - top;
    const lerpInRow = (pixelRow: number, channel: number) =>
      getChannel(left, pixelRow, channel) * (1 - columnFraction) +
      getChannel(left + 1, pixelRow, channel) * columnFraction;
    const lerpChannel = (channel: number) =>
      lerpInRow(top, channel) * (1 - rowFraction) + lerpInRow(top + 1, channel) * rowFraction;
    const isEye = Math.hypot((Math.abs(x) - EYE_CENTER_X_CM) / 2.3, (y - EYE_CENTER_Y_CM) / 1.7) < 1;
    // The glow keeps the face readable in the shadow, above all the eyes.
    return { color: [lerpChannel(0), lerpChannel(1), lerpChannel(2)], shininess: 0, glow: isEye ? 0.45 : 0.24 };
  };
};

/** Center of the eye on the right of the picture; the left one is its mirror image. */
const EYE_CENTER_Y_CM = 165.4;
const EYE_CENTER_X_CM = 3.7;

/** The context's unit is a centimetre, and its y axis points up. */
const drawFacialFeatures = (g: Context, face: Face, sex: Sex) => {
  g.lineCap = 'round';
  g.lineJoin = 'round';
  for (const side of sides)
    paintAndRestore(g, () => {
      g.scale(side, 1);
      drawCheek(g, sex);
      drawEye(g, face, sex);
      drawBrow(g, face);
      if (face.isOld) drawWrinkles(g);
    });
  drawNostrils(g);
  drawMouth(g, face, sex);
};

const drawCheek = (g: Context, sex: Sex) => {
  g.fillStyle = radialGradient(
    g,
    5,
    161.4,
    3.1,
    [0, `rgba(226,84,64,${sex === FEMALE ? 0.34 : 0.2})`],
    [1, 'rgba(226,84,64,0)'],
  );
  g.fillRect(1.5, 158, 7, 7);
};

const drawEye = (g: Context, { irisColor, isOld }: Face, sex: Sex) => {
  const eyeHeight = sex === FEMALE ? 1.62 : isOld ? 0.95 : 1.2;
  const x = EYE_CENTER_X_CM;
  const y = EYE_CENTER_Y_CM;
  const traceEyeOutline = () => {
    g.beginPath();
    g.moveTo(x - 1.9, y - 0.35);
    g.bezierCurveTo(x - 1.2, y + eyeHeight * 1.15, x + 1, y + eyeHeight * 1.3, x + 2, y + 0.35);
    g.bezierCurveTo(x + 1.3, y - eyeHeight * 0.95, x - 0.9, y - eyeHeight * 1.05, x - 1.9, y - 0.35);
  };
  // The shadow of the eye socket.
  g.fillStyle = radialGradient(g, x, y + 0.9, 3, [0, 'rgba(140,56,40,.3)'], [1, 'rgba(140,56,40,0)']);
  g.fillRect(x - 3, y - 2.5, 6, 6);
  traceEyeOutline();
  g.fillStyle = '#fbf4ee';
  g.fill();
  paintAndRestore(g, () => {
    traceEyeOutline();
    g.clip();
    const drawDisc = (dx: number, dy: number, r: number, fill: string | CanvasGradient) => {
      g.beginPath();
      g.ellipse(x + dx, y + dy, r * 0.92, r, 0, 0, FULL_CIRCLE);
      g.fillStyle = fill;
      g.fill();
    };
    const irisRadius = sex === FEMALE ? 1.42 : 1.12;
    drawDisc(0, 0.1, irisRadius, '#1c0f12');
    drawDisc(0, 0.02, irisRadius * 0.84, irisColor);
    drawDisc(0, -irisRadius * 0.42, irisRadius * 0.46, 'rgba(255,236,200,.35)');
    drawDisc(0, 0.12, irisRadius * 0.46, '#0c0609');
    g.fillStyle = 'rgba(40,14,22,.3)';
    g.fillRect(x - 2.2, y + eyeHeight * 0.45, 4.4, 2);
    drawDisc(-0.42, 0.55, irisRadius * 0.27, '#ffffff');
    drawDisc(0.42, -0.5, irisRadius * 0.14, 'rgba(255,255,255,.8)');
  });
  // Upper lid with lashes at its outer end.
  g.fillStyle = '#1a0c10';
  const lidThickness = sex === FEMALE ? 0.62 : 0.42;
  g.beginPath();
  g.moveTo(x - 2, y - 0.45);
  g.bezierCurveTo(
    x - 1.3,
    y + eyeHeight * 1.2 + lidThickness,
    x + 1,
    y + eyeHeight * 1.35 + lidThickness,
    x + 2.1 + lidThickness * 0.9,
    y + 0.5 + lidThickness,
  );
  g.bezierCurveTo(x + 1.6, y + 0.6, x + 1, y + eyeHeight * 1.28, x, y + eyeHeight * 0.96);
  g.bezierCurveTo(x - 0.8, y + eyeHeight * 0.85, x - 1.4, y + 0.4, x - 2, y - 0.45);
  g.fill();
  g.strokeStyle = 'rgba(90,36,30,.55)';
  g.lineWidth = 0.16;
  g.beginPath();
  g.moveTo(x - 1, y - eyeHeight * 0.78);
  g.quadraticCurveTo(x + 0.6, y - eyeHeight * 0.95, x + 1.7, y - 0.2);
  g.stroke();
};

const drawBrow = (g: Context, { browColor, sternness, browThickness }: Face) => {
  const y = EYE_CENTER_Y_CM + 3.1;
  g.fillStyle = browColor;
  g.beginPath();
  const innerEndY = y - 0.1 - sternness * 0.9;
  g.moveTo(1.4, innerEndY);
  g.bezierCurveTo(
    2.6,
    y + 0.5 + browThickness * 0.4,
    4.6,
    y + 1 + sternness * 0.7 + browThickness * 0.3,
    6.7,
    y - 0.2 + sternness * 0.9,
  );
  g.bezierCurveTo(
    4.8,
    y + 0.2 + sternness * 0.4,
    3,
    y - browThickness * 0.4 - 0.1,
    1.5,
    innerEndY - browThickness * 0.75,
  );
  g.quadraticCurveTo(1.1, innerEndY - browThickness * 0.3, 1.4, innerEndY);
  g.fill();
};

const drawWrinkles = (g: Context) => {
  g.strokeStyle = 'rgba(110,50,36,.4)';
  g.lineWidth = 0.22;
  for (const [y, endX] of [
    [EYE_CENTER_Y_CM + 0.3, 7.3],
    [EYE_CENTER_Y_CM - 0.5, 7.2],
  ] as const) {
    g.beginPath();
    g.moveTo(6.2, y - 0.1);
    g.lineTo(endX, y + (y - EYE_CENTER_Y_CM) * 1.1);
    g.stroke();
  }
};

const drawNostrils = (g: Context) => {
  g.fillStyle = 'rgba(120,44,34,.5)';
  for (const side of sides) {
    g.beginPath();
    g.ellipse(side * 0.62, 162.35, 0.32, 0.2, side * 0.4, 0, FULL_CIRCLE);
    g.fill();
  }
};

const drawMouth = (g: Context, { lipColor }: Face, sex: Sex) => {
  const y = 159.6;
  const halfWidth = sex === FEMALE ? 1.7 : 2.2;
  g.fillStyle = lipColor;
  g.beginPath();
  g.moveTo(-halfWidth, y + 0.3);
  g.quadraticCurveTo(-0.7, y + (sex === FEMALE ? 0.85 : 0.5), 0, y + (sex === FEMALE ? 0.42 : 0.24));
  g.quadraticCurveTo(0.7, y + (sex === FEMALE ? 0.85 : 0.5), halfWidth, y + 0.3);
  g.quadraticCurveTo(0, y - (sex === FEMALE ? 1.7 : 1.1), -halfWidth, y + 0.3);
  g.fill();
  g.strokeStyle = 'rgba(92,18,22,.85)';
  g.lineWidth = 0.2;
  g.beginPath();
  g.moveTo(-halfWidth - 0.25, y + 0.5);
  g.quadraticCurveTo(0, y - 0.62, halfWidth + 0.25, y + 0.5);
  g.stroke();
  g.fillStyle = 'rgba(255,235,225,.4)';
  g.beginPath();
  g.ellipse(0.1, y - 0.52, halfWidth * 0.34, 0.14, 0, 0, FULL_CIRCLE);
  g.fill();
};
