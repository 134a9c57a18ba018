import { type Context, within } from '../../kit/paint';
import type { Point } from '../../sculpt/form';
import { type Camera, project } from '../../sculpt/trace';
import { headAt, type Sex, sides } from './body';

/** Eyes, brows and lips, painted on the head of a picture whose foot is at the context's zero. */
export const paintFace = (g: Context, sex: Sex, camera: Camera) => {
  const at = (right: number, up: number): readonly [number, number] => {
    const front: Point = [right, headAt[1] + up, 8.6 - right * right * 0.075];
    return project(front, camera);
  };
  const unit = camera.scale;
  for (const s of sides) {
    const [inner, outer] = [at(s * 1.7, -1.7), at(s * 5.1, sex ? -1.1 : -1.4)];
    eye(g, inner, outer, unit, sex);
    brow(
      g,
      at(s * 1.5, sex ? 1 : 0.7),
      at(s * 3.6, sex ? 2.5 : 2.2),
      at(s * 6, sex ? 1.6 : 1.9),
      unit * (sex ? 0.55 : 0.95),
    );
  }
  mouth(g, at(-2, -8.6), at(0, -8.5), at(2, -8.6), unit, sex);
};

type Spot = readonly [number, number];

const eye = (g: Context, [ix, iy]: Spot, [ox, oy]: Spot, unit: number, sex: Sex) => {
  const high = unit * (sex ? 1.5 : 1.1);
  const [mx, my] = [(ix + ox) / 2, (iy + oy) / 2];
  const shape = () => {
    g.beginPath();
    g.moveTo(ix, iy + unit * 0.2);
    g.quadraticCurveTo(mx, my - high * 1.5, ox, oy);
    g.quadraticCurveTo(mx, my + high * 0.9, ix, iy + unit * 0.2);
  };
  shape();
  g.fillStyle = '#efe4dc';
  g.fill();
  within(g, () => {
    shape();
    g.clip();
    g.fillStyle = sex ? '#3b211a' : '#2e1c18';
    g.beginPath();
    g.arc(mx, my - high * 0.15, high * 0.78, 0, 7);
    g.fill();
    g.fillStyle = '#0d0708';
    g.beginPath();
    g.arc(mx, my - high * 0.15, high * 0.4, 0, 7);
    g.fill();
    g.fillStyle = 'rgba(30,12,14,.35)';
    g.fillRect(Math.min(ix, ox), my - high * 1.3, Math.abs(ox - ix), high * 0.75);
    g.fillStyle = '#fff';
    g.beginPath();
    g.arc(mx - unit * 0.3, my - high * 0.4, unit * 0.26, 0, 7);
    g.fill();
  });
  g.lineCap = 'round';
  g.strokeStyle = '#190c10';
  g.lineWidth = unit * (sex ? 0.55 : 0.45);
  g.beginPath();
  g.moveTo(ix, iy + unit * 0.1);
  g.quadraticCurveTo(mx, my - high * 1.5, ox + (ox - ix) * (sex ? 0.14 : 0.04), oy - unit * (sex ? 0.35 : 0.05));
  g.stroke();
};

/** Thick at the nose, running out in a point. */
const brow = (g: Context, [ix, iy]: Spot, [mx, my]: Spot, [ox, oy]: Spot, thick: number) => {
  g.fillStyle = '#20141a';
  g.beginPath();
  g.moveTo(ix, iy - thick * 0.5);
  g.quadraticCurveTo(mx, my - thick, ox, oy);
  g.quadraticCurveTo(mx, my + thick * 0.4, ix, iy + thick * 0.7);
  g.closePath();
  g.fill();
};

const mouth = (g: Context, [lx, ly]: Spot, [mx, my]: Spot, [rx, ry]: Spot, unit: number, sex: Sex) => {
  g.fillStyle = sex ? '#b8323a' : 'rgba(150,74,60,.75)';
  g.beginPath();
  g.moveTo(lx, ly);
  g.quadraticCurveTo(mx - unit * 0.7, my - unit * (sex ? 1.1 : 0.7), mx, my - unit * 0.45);
  g.quadraticCurveTo(mx + unit * 0.7, my - unit * (sex ? 1.1 : 0.7), rx, ry);
  g.quadraticCurveTo(mx, my + unit * (sex ? 1.5 : 1), lx, ly);
  g.fill();
  g.strokeStyle = sex ? '#6e1820' : '#6a3228';
  g.lineWidth = unit * 0.28;
  g.lineCap = 'round';
  g.beginPath();
  g.moveTo(lx, ly);
  g.quadraticCurveTo(mx, my + unit * 0.3, rx, ry);
  g.stroke();
};
