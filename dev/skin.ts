/** Draws one of the pictures for the page "controls". They are made here, so that the page needs no game server. */
type Recipe = (g: CanvasRenderingContext2D, w: number, h: number) => void;

function createVerticalGradient(g: CanvasRenderingContext2D, h: number, ...colors: string[]) {
  const gradient = g.createLinearGradient(0, 0, 0, h);
  for (const [i, color] of colors.entries()) gradient.addColorStop(i / (colors.length - 1), color);
  return gradient;
}

const createBoxRecipe =
  (radius: number, fill: readonly string[], border: readonly string[]): Recipe =>
  (g, w, h) => {
    g.beginPath();
    g.roundRect(0, 0, w, h, radius);
    g.fillStyle = '#120c09';
    g.fill();
    g.beginPath();
    g.roundRect(1, 1, w - 2, h - 2, radius);
    g.fillStyle = createVerticalGradient(g, h, ...border);
    g.fill();
    g.beginPath();
    g.roundRect(2.5, 2.5, w - 5, h - 5, Math.max(0, radius - 1.5));
    g.fillStyle = createVerticalGradient(g, h, ...fill);
    g.fill();
  };

const goldBorder = ['#f2d48a', '#8f6426'];
const dullBorder = ['#6d5638', '#3c2d1c'];

const createButtonRecipe = (...fill: string[]): Recipe => createBoxRecipe(5, fill, goldBorder);

const createGemRecipe =
  (color: string, shadow: string): Recipe =>
  (g, w, h) => {
    createBoxRecipe(6, ['#2c1d15', '#1a110c'], goldBorder)(g, w, h);
    const gradient = g.createRadialGradient(w * 0.4, h * 0.35, 1, w / 2, h / 2, w * 0.42);
    gradient.addColorStop(0, '#ffffff');
    gradient.addColorStop(0.25, color);
    gradient.addColorStop(1, shadow);
    g.fillStyle = gradient;
    g.beginPath();
    g.moveTo(w / 2, h * 0.14);
    for (const [x, y] of [[0.82, 0.36], [0.82, 0.64], [0.5, 0.86], [0.18, 0.64], [0.18, 0.36]] as const) // biome-ignore format: corners
      g.lineTo(w * x, h * y);
    g.closePath();
    g.fill();
  };

const recipes = new Map<string, readonly [width: number, height: number, draw: Recipe]>([
  ['panel', [64, 64, createBoxRecipe(7, ['#3d231a', '#24150f'], goldBorder)]],
  ['inset', [40, 40, createBoxRecipe(4, ['#130d0a', '#1d1410'], dullBorder)]],
  ['row', [40, 40, createBoxRecipe(4, ['#35231a', '#2a1b14'], dullBorder)]],
  ['button', [40, 36, createButtonRecipe('#a33522', '#6b1a12', '#5a130d')]],
  ['hover', [40, 36, createButtonRecipe('#c5492f', '#852417', '#6f1a11')]],
  ['pressed', [40, 36, createButtonRecipe('#4f110b', '#6b1a12')]],
  ['disabled', [40, 36, createBoxRecipe(5, ['#4c453e', '#332d28'], ['#8a8176', '#4e473f'])]],
  ['tab', [40, 30, createBoxRecipe(4, ['#3b281e', '#2b1b14'], dullBorder)]],
  ['tab-on', [40, 30, createBoxRecipe(4, ['#8d5a1e', '#5a3410'], goldBorder)]],
  ['track', [40, 12, createBoxRecipe(5, ['#0e0907', '#1c130e'], dullBorder)]],
  ['fill', [40, 12, createBoxRecipe(5, ['#ff9a6a', '#c22c17'], ['#ffc79a', '#8a1c0e'])]],
  [
    'knob',
    [
      22,
      22,
      (g, w, h) => {
        g.beginPath();
        g.arc(w / 2, h / 2, w / 2 - 1, 0, 2 * Math.PI);
        g.fillStyle = createVerticalGradient(g, h, '#fff0bf', '#a67a33');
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
  ['ruby', [96, 96, createGemRecipe('#ff6a52', '#6e0f0f')]],
  ['jade', [96, 96, createGemRecipe('#6ee08a', '#0d4a2a')]],
  ['sapphire', [96, 96, createGemRecipe('#6fb0ff', '#12306e')]],
]);

/** Draws a picture and returns it as a data URL. */
export function createPictureUrl(name: string) {
  const entry = recipes.get(name);
  if (!entry) throw new Error(`no picture ${name}`);
  const [width, height, draw] = entry;
  const canvas = document.createElement('canvas');
  canvas.width = width;
  canvas.height = height;
  const g = canvas.getContext('2d');
  if (g) draw(g, width, height);
  return canvas.toDataURL();
}
