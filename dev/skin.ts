/** Pictures for the page "controls", drawn here so that it needs no game server. */
type Draw = (g: CanvasRenderingContext2D, w: number, h: number) => void;

function verticalGradient(g: CanvasRenderingContext2D, h: number, ...colours: string[]) {
  const gradient = g.createLinearGradient(0, 0, 0, h);
  for (const [i, colour] of colours.entries()) gradient.addColorStop(i / (colours.length - 1), colour);
  return gradient;
}

const box =
  (radius: number, fill: readonly string[], border: readonly string[]): Draw =>
  (g, w, h) => {
    g.beginPath();
    g.roundRect(0, 0, w, h, radius);
    g.fillStyle = '#120c09';
    g.fill();
    g.beginPath();
    g.roundRect(1, 1, w - 2, h - 2, radius);
    g.fillStyle = verticalGradient(g, h, ...border);
    g.fill();
    g.beginPath();
    g.roundRect(2.5, 2.5, w - 5, h - 5, Math.max(0, radius - 1.5));
    g.fillStyle = verticalGradient(g, h, ...fill);
    g.fill();
  };

const gold = ['#f2d48a', '#8f6426'];
const dull = ['#6d5638', '#3c2d1c'];

const button = (...fill: string[]): Draw => box(5, fill, gold);

const gem =
  (light: string, dark: string): Draw =>
  (g, w, h) => {
    box(6, ['#2c1d15', '#1a110c'], gold)(g, w, h);
    const glow = g.createRadialGradient(w * 0.4, h * 0.35, 1, w / 2, h / 2, w * 0.42);
    glow.addColorStop(0, '#ffffff');
    glow.addColorStop(0.25, light);
    glow.addColorStop(1, dark);
    g.fillStyle = glow;
    g.beginPath();
    g.moveTo(w / 2, h * 0.14);
    for (const [x, y] of [[0.82, 0.36], [0.82, 0.64], [0.5, 0.86], [0.18, 0.64], [0.18, 0.36]] as const) // biome-ignore format: corners
      g.lineTo(w * x, h * y);
    g.closePath();
    g.fill();
  };

const pictures = new Map<string, readonly [number, number, Draw]>([
  ['panel', [64, 64, box(7, ['#3d231a', '#24150f'], gold)]],
  ['inset', [40, 40, box(4, ['#130d0a', '#1d1410'], dull)]],
  ['row', [40, 40, box(4, ['#35231a', '#2a1b14'], dull)]],
  ['button', [40, 36, button('#a33522', '#6b1a12', '#5a130d')]],
  ['hover', [40, 36, button('#c5492f', '#852417', '#6f1a11')]],
  ['pressed', [40, 36, button('#4f110b', '#6b1a12')]],
  ['disabled', [40, 36, box(5, ['#4c453e', '#332d28'], ['#8a8176', '#4e473f'])]],
  ['tab', [40, 30, box(4, ['#3b281e', '#2b1b14'], dull)]],
  ['tab-on', [40, 30, box(4, ['#8d5a1e', '#5a3410'], gold)]],
  ['track', [40, 12, box(5, ['#0e0907', '#1c130e'], dull)]],
  ['fill', [40, 12, box(5, ['#ff9a6a', '#c22c17'], ['#ffc79a', '#8a1c0e'])]],
  [
    'knob',
    [
      22,
      22,
      (g, w, h) => {
        g.beginPath();
        g.arc(w / 2, h / 2, w / 2 - 1, 0, 2 * Math.PI);
        g.fillStyle = verticalGradient(g, h, '#fff0bf', '#a67a33');
        g.fill();
        g.strokeStyle = '#2a1a0d';
        g.lineWidth = 1.5;
        g.stroke();
      },
    ],
  ],
  [
    'check',
    [
      22,
      22,
      (g, w, h) => {
        g.strokeStyle = '#ffd873';
        g.lineWidth = 3.5;
        g.lineCap = 'round';
        g.lineJoin = 'round';
        g.beginPath();
        g.moveTo(w * 0.25, h * 0.52);
        g.lineTo(w * 0.44, h * 0.72);
        g.lineTo(w * 0.77, h * 0.28);
        g.stroke();
      },
    ],
  ],
  ['ruby', [96, 96, gem('#ff6a52', '#6e0f0f')]],
  ['jade', [96, 96, gem('#6ee08a', '#0d4a2a')]],
  ['sapphire', [96, 96, gem('#6fb0ff', '#12306e')]],
]);

/** Draws a picture and returns it as a data URL. */
export function pictureUrl(name: string) {
  const known = pictures.get(name);
  if (!known) throw new Error(`no picture ${name}`);
  const [width, height, draw] = known;
  const canvas = document.createElement('canvas');
  canvas.width = width;
  canvas.height = height;
  const g = canvas.getContext('2d');
  if (g) draw(g, width, height);
  return canvas.toDataURL();
}
