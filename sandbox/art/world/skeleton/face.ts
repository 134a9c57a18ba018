import { type Context, glow, within } from '../../kit/paint';
import type { Sex } from '../figure/person';

/** Eyes, brows, nose and mouth; `at` tells where a point of the face lies, in the model's units from its middle. */
export const paintFace = (g: Context, sex: Sex, at: (right: number, up: number) => readonly [number, number]) => {
  const [left] = at(-1, 0);
  const [right] = at(1, 0);
  const unit = Math.abs(right - left) / 2;
  for (const side of [-1, 1] as const) {
    const [x, y] = at(side * 2.7, 2.1);
    blush(g, at(side * 3.9, -0.6), unit * 2, sex ? 0.42 : 0.22);
    within(g, () => {
      g.translate(x, y);
      // The viewer's left eye is the mirrored one.
      g.scale(unit * (x < at(0, 0)[0] ? -1 : 1), unit);
      eye(g, sex);
    });
  }
  const [noseX, noseY] = at(0, 0.2);
  g.lineCap = 'round';
  g.lineWidth = unit * 0.34;
  g.strokeStyle = 'rgba(150,80,56,.6)';
  g.beginPath();
  g.moveTo(noseX + unit * 0.2, noseY - unit * 0.8);
  g.quadraticCurveTo(noseX + unit * 0.9, noseY + unit * 0.5, noseX - unit * 0.3, noseY + unit * 0.55);
  g.stroke();
  mouth(g, at(0, -2.6), unit, sex);
};

const eye = (g: Context, sex: Sex) => {
  const high = sex ? 1.15 : 0.85;
  const shape = () => {
    g.beginPath();
    g.moveTo(-1.5, 0.25);
    g.quadraticCurveTo(-0.2, -high * 1.5, 1.7, -0.3);
    g.quadraticCurveTo(0.4, high, -1.5, 0.25);
  };
  shape();
  g.fillStyle = '#fbf4ea';
  g.fill();
  within(g, () => {
    shape();
    g.clip();
    g.fillStyle = '#3a2218';
    g.beginPath();
    g.arc(0.05, -0.12, high * 0.78, 0, 7);
    g.fill();
    g.fillStyle = '#120a0a';
    g.beginPath();
    g.arc(0.05, -0.12, high * 0.42, 0, 7);
    g.fill();
    g.fillStyle = '#fff';
    g.beginPath();
    g.arc(-0.25, -0.45, 0.2, 0, 7);
    g.fill();
  });
  g.lineCap = 'round';
  g.strokeStyle = '#1c1014';
  g.lineWidth = sex ? 0.42 : 0.34;
  g.beginPath();
  g.moveTo(-1.5, 0.2);
  g.quadraticCurveTo(-0.2, -high * 1.5, sex ? 2.1 : 1.7, sex ? -0.75 : -0.3);
  g.stroke();
  g.lineWidth = sex ? 0.36 : 0.66;
  g.beginPath();
  g.moveTo(-1.5, sex ? -1.9 : -1.55);
  g.quadraticCurveTo(0.4, sex ? -2.9 : -2.7, 2.2, sex ? -1.9 : -2.1);
  g.stroke();
};

const mouth = (g: Context, [x, y]: readonly [number, number], unit: number, sex: Sex) =>
  within(g, () => {
    g.translate(x, y);
    g.scale(unit, unit);
    if (sex) {
      g.fillStyle = '#c8443e';
      g.beginPath();
      g.moveTo(-1.2, 0);
      g.quadraticCurveTo(-0.5, -0.75, 0, -0.35);
      g.quadraticCurveTo(0.5, -0.75, 1.2, 0);
      g.quadraticCurveTo(0, 1.1, -1.2, 0);
      g.fill();
    }
    g.strokeStyle = sex ? '#7c2220' : '#8a4634';
    g.lineWidth = 0.3;
    g.lineCap = 'round';
    g.beginPath();
    g.moveTo(-1.3, -0.05);
    g.quadraticCurveTo(0, 0.4, 1.3, -0.05);
    g.stroke();
  });

const blush = (g: Context, [x, y]: readonly [number, number], radius: number, strength: number) => {
  g.fillStyle = glow(g, x, y, radius, [0, `rgba(238,110,90,${strength})`], [1, 'rgba(238,110,90,0)']);
  g.fillRect(x - radius, y - radius, radius * 2, radius * 2);
};
