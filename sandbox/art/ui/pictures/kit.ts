import { blend, type Context, glow, roundRect, within } from '../../kit/paint';
import { painted, type Recipe } from '../recipes';

/** The grounds of windows of any size: what lies between the corners is stretched, so it is plain there. */

const ink = '#120705';
const round = 2 * Math.PI;

type Colors = readonly [light: string, middle: string, dark: string];

const bronze: Colors = ['#f6dc9c', '#a87631', '#4a2d10'];
const dullBronze: Colors = ['#b99a68', '#77552b', '#35210e'];
const greyMetal: Colors = ['#a39c92', '#6a645c', '#34302c'];

/** A rim with rounded edges, lit from above; its sides are the same all the way down. */
const rim = (g: Context, x: number, y: number, w: number, h: number, wide: number, radius: number, colors = bronze) => {
  const [light, middle, dark] = colors;
  const band = (inset: number, line: number, color: string | CanvasGradient) => {
    roundRect(g, x + inset, y + inset, w - 2 * inset, h - 2 * inset, radius - inset * 0.7);
    g.lineWidth = line;
    g.strokeStyle = color;
    g.stroke();
  };
  const part = Math.min(0.5, (wide + 3) / h);
  const from = (a: string, b: string, c: string) => blend(g, 0, y, 0, y + h, [0, a], [part, b], [1 - part, b], [1, c]);
  band(0.5, 1, ink);
  band(0.5 + wide / 2, wide, from(light, middle, dark));
  band(1.5, 1, from('#fff3c8', light, middle));
  if (wide > 5) {
    band(wide * 0.55, 1.4, 'rgba(30,12,4,.75)');
    band(wide * 0.55 + 1.2, 0.8, 'rgba(255,232,170,.5)');
  }
  band(wide, 1, 'rgba(20,8,4,.9)');
};

/** A bronze mount over a corner, with a rivet and a curl. */
const mount = (g: Context) => {
  g.beginPath();
  g.moveTo(1, 1);
  g.lineTo(19.5, 1);
  g.bezierCurveTo(20, 6, 17, 9, 12.6, 8.6);
  g.bezierCurveTo(13.6, 12.6, 12.6, 13.6, 8.6, 12.6);
  g.bezierCurveTo(9, 17, 6, 20, 1, 19.5);
  g.closePath();
  g.lineWidth = 2;
  g.strokeStyle = ink;
  g.stroke();
  g.fillStyle = blend(g, 0, 0, 16, 16, [0, '#fbe7ae'], [0.45, '#c48d3b'], [1, '#6b4417']);
  g.fill();
  g.lineWidth = 0.9;
  g.strokeStyle = 'rgba(255,244,206,.8)';
  g.stroke();
  g.beginPath();
  g.arc(6.4, 6.4, 2.7, 0, round);
  g.fillStyle = glow(g, 5.6, 5.4, 3.4, [0, '#ff9a72'], [0.5, '#b52a1c'], [1, '#4a0d0a']);
  g.fill();
  g.lineWidth = 1;
  g.strokeStyle = '#3c210a';
  g.stroke();
};

const inCorners = (g: Context, w: number, h: number, paint: () => void) => {
  for (const [sx, sy] of [
    [1, 1],
    [-1, 1],
    [1, -1],
    [-1, -1],
  ] as const)
    within(g, () => {
      g.translate(sx > 0 ? 0 : w, sy > 0 ? 0 : h);
      g.scale(sx, sy);
      paint();
    });
};

/** Shade that falls from a rim on what lies below it. */
const sunken = (g: Context, x: number, y: number, w: number, h: number, radius: number, deep: number) =>
  within(g, () => {
    roundRect(g, x, y, w, h, radius);
    g.clip();
    for (let i = 0; i < deep; i++) {
      roundRect(g, x + i - 0.5, y + i * 0.7, w - 2 * i + 1, h - i + deep, radius);
      g.lineWidth = 1.6;
      g.strokeStyle = `rgba(6,2,2,${(0.5 * (1 - i / deep) ** 1.6).toFixed(3)})`;
      g.stroke();
    }
  });

const frame = painted(160, 160, (g) => {
  roundRect(g, 3, 3, 154, 154, 8);
  g.fillStyle = blend(g, 0, 8, 0, 152, [0, '#45201a'], [0.25, '#331713'], [0.75, '#26110f'], [1, '#1c0c0c']);
  g.fill();
  sunken(g, 7, 7, 146, 146, 4, 12);
  roundRect(g, 11.5, 11.5, 137, 137, 3);
  g.lineWidth = 1;
  g.strokeStyle = 'rgba(226,178,98,.34)';
  g.stroke();
  rim(g, 0, 0, 160, 160, 8, 9);
  inCorners(g, 160, 160, () => mount(g));
});

/** A banner of red lacquer whose ends run out in a bronze cloud. */
const title = painted(200, 40, (g) => {
  const body = (grow: number) => {
    g.beginPath();
    g.moveTo(26 - grow, 3 - grow);
    g.lineTo(174 + grow, 3 - grow);
    for (const s of [1, -1]) {
      const end = (x: number) => 100 + s * (x + grow * 0.8);
      const go = s > 0 ? [0, 1, 2] : [2, 1, 0];
      const y = [3 - grow, 20, 37 + grow];
      const [a = 0, b = 0, c = 0] = go.map((i) => y[i]);
      g.lineTo(end(74), a);
      g.bezierCurveTo(end(84), a, end(80), (a + b) / 2, end(94), b);
      g.bezierCurveTo(end(80), (b + c) / 2, end(84), c, end(74), c);
    }
    g.closePath();
  };
  body(2);
  g.fillStyle = ink;
  g.fill();
  body(1);
  g.fillStyle = blend(g, 0, 2, 0, 38, [0, bronze[0]], [0.4, bronze[1]], [1, bronze[2]]);
  g.fill();
  body(-2);
  g.fillStyle = blend(g, 0, 5, 0, 35, [0, '#a8382a'], [0.48, '#79201a'], [0.52, '#661914'], [1, '#3d0d0d']);
  g.fill();
  g.lineWidth = 1;
  g.strokeStyle = ink;
  g.stroke();
  g.fillStyle = 'rgba(255,214,170,.3)';
  g.fillRect(30, 6, 140, 1);
  for (const x of [30, 170]) {
    g.beginPath();
    g.moveTo(x - 5, 20);
    g.lineTo(x, 14);
    g.lineTo(x + 5, 20);
    g.lineTo(x, 26);
    g.closePath();
    g.fillStyle = blend(g, 0, 14, 0, 26, [0, '#ffeeb8'], [1, '#a06c28']);
    g.fill();
    g.strokeStyle = '#3a0e0a';
    g.stroke();
  }
});

const panel = painted(64, 64, (g) => {
  roundRect(g, 1, 1, 62, 62, 4);
  g.fillStyle = 'rgba(9,4,4,.58)';
  g.fill();
  sunken(g, 1, 1, 62, 62, 4, 7);
  roundRect(g, 1, 1.5, 62, 62, 4);
  g.lineWidth = 1;
  g.strokeStyle = 'rgba(255,206,140,.2)';
  g.stroke();
  roundRect(g, 0.7, 0.7, 62.6, 62, 4);
  g.lineWidth = 1.4;
  g.strokeStyle = '#71501f';
  g.stroke();
});

/** A raised plate that may be stretched between its corners. */
export const plainGround = (w: number, h: number): Recipe =>
  painted(w, h, (g) => {
    roundRect(g, 1, 1, w - 2, h - 2, 5);
    g.fillStyle = blend(g, 0, 0, 0, h, [0, '#57291f'], [0.3, '#42201a'], [0.7, '#381a16'], [1, '#2a1311']);
    g.fill();
    rim(g, 0, 0, w, h, 3, 5);
    roundRect(g, 5.5, 5.5, w - 11, h - 11, 2);
    g.lineWidth = 1;
    g.strokeStyle = 'rgba(255,214,150,.2)';
    g.stroke();
  });

type Face = readonly [top: string, upper: string, lower: string, bottom: string, rim: Colors, shine: number];

/** A raised key: its face is bright above and dark below, pressed the other way round. */
const key = ([top, upper, lower, bottom, metal, shine]: Face, w = 120, h = 40): Recipe =>
  painted(w, h, (g) => {
    roundRect(g, 1, 1, w - 2, h - 2, 6);
    g.fillStyle = blend(g, 0, 3, 0, h - 3, [0, top], [0.46, upper], [0.54, lower], [1, bottom]);
    g.fill();
    if (shine < 0) sunken(g, 4, 4, w - 8, h - 8, 3, 6);
    rim(g, 0, 0, w, h, 3.6, 6, metal);
    if (shine > 0) {
      g.fillStyle = `rgba(255,232,196,${shine})`;
      g.fillRect(7, 5, w - 14, 1);
    }
    inCorners(g, w, h, () => {
      g.beginPath();
      g.moveTo(3.6, 10);
      g.lineTo(10, 3.6);
      g.lineTo(3.6, 3.6);
      g.closePath();
      g.fillStyle = metal[1];
      g.fill();
      g.lineWidth = 0.8;
      g.strokeStyle = 'rgba(20,8,4,.6)';
      g.stroke();
    });
  });

const tabOf = (face: readonly [string, string], metal: Colors, line: string): Recipe =>
  painted(96, 36, (g) => {
    roundRect(g, 1, 1, 94, 34, 5);
    g.fillStyle = blend(g, 0, 2, 0, 34, [0, face[0]], [1, face[1]]);
    g.fill();
    rim(g, 0, 0, 96, 36, 2.6, 5, metal);
    g.fillStyle = line;
    g.fillRect(8, 31, 80, 1.6);
  });

const field = painted(64, 36, (g) => {
  roundRect(g, 1, 1, 62, 34, 4);
  g.fillStyle = 'rgba(6,3,4,.78)';
  g.fill();
  sunken(g, 1, 1, 62, 34, 4, 5);
  roundRect(g, 0.7, 0.7, 62.6, 34.6, 4);
  g.lineWidth = 1.4;
  g.strokeStyle = blend(g, 0, 0, 0, 36, [0, '#5c3f1a'], [1, '#a97c3c']);
  g.stroke();
});

const row = painted(120, 40, (g) => {
  roundRect(g, 0.5, 1.5, 119, 37, 4);
  g.fillStyle = blend(g, 0, 0, 0, 40, [0, 'rgba(126,66,44,.5)'], [0.5, 'rgba(80,38,28,.46)'], [1, 'rgba(46,20,17,.5)']);
  g.fill();
  g.lineWidth = 1;
  g.strokeStyle = 'rgba(170,122,62,.42)';
  g.stroke();
});

const rowOn = painted(120, 40, (g) => {
  roundRect(g, 2, 2, 116, 36, 4);
  g.fillStyle = 'rgba(255,186,80,.1)';
  g.fill();
  for (const [line, color] of [
    [4, 'rgba(255,160,60,.28)'],
    [2, '#ffd987'],
  ] as const) {
    roundRect(g, 2, 2, 116, 36, 4);
    g.lineWidth = line;
    g.strokeStyle = color;
    g.stroke();
  }
});

const slot = painted(56, 56, (g) => {
  roundRect(g, 1, 1, 54, 54, 5);
  g.fillStyle = glow(g, 28, 24, 38, [0, '#3a211c'], [0.7, '#1f1010'], [1, '#130909']);
  g.fill();
  sunken(g, 3, 3, 50, 50, 3, 7);
  rim(g, 0, 0, 56, 56, 3, 5, dullBronze);
  roundRect(g, 4.5, 4.5, 47, 47, 2);
  g.lineWidth = 1;
  g.strokeStyle = 'rgba(255,214,150,.16)';
  g.stroke();
});

const close = (isDown: boolean) =>
  painted(40, 40, (g) => {
    const disc = (radius: number, fill: string | CanvasGradient) => {
      g.beginPath();
      g.arc(20, 20, radius, 0, round);
      g.fillStyle = fill;
      g.fill();
    };
    disc(19, ink);
    disc(18, blend(g, 0, 2, 0, 38, [0, bronze[0]], [0.5, bronze[1]], [1, bronze[2]]));
    disc(14.4, ink);
    disc(
      13.6,
      isDown
        ? glow(g, 20, 24, 15, [0, '#7a1c16'], [1, '#2c0809'])
        : glow(g, 16, 13, 20, [0, '#d8513a'], [0.55, '#8f2219'], [1, '#4c0e0d']),
    );
    for (const [width, color] of [
      [6, '#240806'],
      [3.2, isDown ? '#c9a05c' : '#ffe6a8'],
    ] as const) {
      g.lineWidth = width;
      g.lineCap = 'round';
      g.strokeStyle = color;
      g.beginPath();
      g.moveTo(15, 15);
      g.lineTo(25, 25);
      g.moveTo(25, 15);
      g.lineTo(15, 25);
      g.stroke();
    }
  });

const check = painted(26, 26, (g) => {
  roundRect(g, 1, 1, 24, 24, 4);
  g.fillStyle = 'rgba(8,4,4,.85)';
  g.fill();
  sunken(g, 2, 2, 22, 22, 3, 5);
  rim(g, 0, 0, 26, 26, 2.6, 4);
});

const checkOn = painted(26, 26, (g) => {
  for (const [width, color] of [
    [7, '#2a1004'],
    [4, blend(g, 0, 4, 0, 22, [0, '#fff1bc'], [1, '#e09a34'])],
  ] as const) {
    g.lineWidth = width;
    g.lineCap = 'round';
    g.lineJoin = 'round';
    g.strokeStyle = color;
    g.beginPath();
    g.moveTo(6.5, 13.5);
    g.lineTo(11.5, 18.5);
    g.lineTo(20, 7.5);
    g.stroke();
  }
});

const track = painted(64, 14, (g) => {
  roundRect(g, 0.7, 0.7, 62.6, 12.6, 6.3);
  g.fillStyle = 'rgba(8,4,5,.86)';
  g.fill();
  g.lineWidth = 1.4;
  g.strokeStyle = blend(g, 0, 0, 0, 14, [0, '#54391a'], [1, '#a97c3c']);
  g.stroke();
});

const fill = painted(64, 14, (g) => {
  roundRect(g, 2, 2, 60, 10, 5);
  g.fillStyle = blend(g, 0, 2, 0, 12, [0, '#ffe08a'], [0.35, '#f0a236'], [0.7, '#c9641c'], [1, '#8a3410']);
  g.fill();
  g.fillStyle = 'rgba(255,255,236,.55)';
  g.fillRect(7, 3.4, 50, 1.2);
});

const knob = painted(28, 28, (g) => {
  g.beginPath();
  g.arc(14, 14, 13, 0, round);
  g.fillStyle = ink;
  g.fill();
  g.beginPath();
  g.arc(14, 14, 12, 0, round);
  g.fillStyle = blend(g, 4, 2, 20, 26, [0, '#fff0bc'], [0.45, '#c48d3b'], [1, '#5c3a14']);
  g.fill();
  g.beginPath();
  g.arc(14, 14, 6.4, 0, round);
  g.fillStyle = glow(g, 12, 11, 8, [0, '#ff9d70'], [0.45, '#c23422'], [1, '#5a100d']);
  g.fill();
  g.lineWidth = 1.2;
  g.strokeStyle = '#3a2008';
  g.stroke();
});

const arrow = painted(22, 22, (g) => {
  g.beginPath();
  g.moveTo(4, 7.5);
  g.lineTo(18, 7.5);
  g.lineTo(11, 16.5);
  g.closePath();
  g.lineJoin = 'round';
  g.lineWidth = 3;
  g.strokeStyle = ink;
  g.stroke();
  g.fillStyle = blend(g, 0, 6, 0, 17, [0, '#fff0bc'], [1, '#c48432']);
  g.fill();
});

const line = painted(200, 4, (g) => {
  const fade = (color: string) =>
    blend(
      g,
      0,
      0,
      200,
      0,
      [0, `rgba(${color},0)`],
      [0.2, `rgba(${color},.85)`],
      [0.8, `rgba(${color},.85)`],
      [1, `rgba(${color},0)`],
    );
  g.fillStyle = fade('214,164,86');
  g.fillRect(0, 1, 200, 1);
  g.fillStyle = fade('12,4,4');
  g.fillRect(0, 2, 200, 1);
});

const dot = painted(18, 18, (g) => {
  g.beginPath();
  g.arc(9, 9, 8, 0, round);
  g.fillStyle = '#fff0d0';
  g.fill();
  g.beginPath();
  g.arc(9, 9, 6.4, 0, round);
  g.fillStyle = glow(g, 7, 6, 9, [0, '#ff8a70'], [0.5, '#e02a1c'], [1, '#96100e']);
  g.fill();
});

const faces = {
  button: ['#c9523a', '#96301f', '#7c2318', '#54120f', bronze, 0.5],
  'button-down': ['#3d0f0d', '#571913', '#651f16', '#7c2c1e', dullBronze, -1],
  'button-over': ['#ec7a52', '#bb4229', '#9c301e', '#6e1a13', ['#fff0bc', '#d49b45', '#6b4417'], 0.75],
  'button-off': ['#6a6058', '#50483f', '#453e37', '#302b27', greyMetal, 0.18],
  plain: ['#6b5342', '#47352a', '#3a2b22', '#261b16', bronze, 0.34],
  'plain-down': ['#1c1310', '#2a1e18', '#33251d', '#443227', dullBronze, -1],
  'plain-over': ['#8f7158', '#634a39', '#523c2e', '#38281f', ['#fff0bc', '#d49b45', '#6b4417'], 0.5],
} as const satisfies Record<string, Face>;

export const kit: Record<string, Recipe> = Object.fromEntries(
  Object.entries({
    ...{
      frame,
      title,
      panel,
      card: plainGround(64, 64),
      field,
      row,
      'row-on': rowOn,
      slot,
      check,
      'check-on': checkOn,
    },
    ...Object.fromEntries(Object.entries(faces).map(([name, face]) => [name, key(face)])),
    tab: tabOf(['#4a352a', '#2a1c17'], dullBronze, 'rgba(0,0,0,0)'),
    'tab-on': tabOf(['#c9523a', '#7c2318'], ['#fff0bc', '#d49b45', '#7b5120'], 'rgba(255,220,130,.9)'),
    close: close(false),
    'close-down': close(true),
    ...{ track, fill, knob, arrow, line, dot },
  }).map(([name, recipe]) => [`kit/${name}`, recipe]),
);
