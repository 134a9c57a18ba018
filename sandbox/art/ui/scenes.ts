import { goldText } from '../kit/lacquer';
import { type Context, FULL_CIRCLE, linearGradient, paintAndRestore, radialGradient } from '../kit/paint';
import { symbol } from '../kit/symbol';
import type { SymbolName } from '../kit/symbols.data';
import { painted, type Recipe } from './recipes';
import {
  clouds,
  lantern,
  mist,
  moon,
  pine,
  ridge,
  roof,
  sky,
  sparks,
  stars,
  stoneWall,
  storey,
  vignette,
} from './scenery';

/** Full-screen paintings behind login, loading and the choice of a role. */

const width = 1136;
const height = 600;
const middle = width / 2;

/** The mountain gate at night, behind the login. "night" is darker, so that the loading bar stands out. */
export const mountainGate = (light: 'moon' | 'night'): Recipe =>
  painted(width, height, (g) => {
    sky(g, width, height, [0, '#0b1030'], [0.35, '#2b2350'], [0.62, '#7a3d58'], [0.8, '#cf7350'], [1, '#e0935a']);
    stars(g, width, 260, 260);
    moon(g, 800, 128, 62);
    clouds(g, width, { seed: 'high', y: 150, spread: 150, color: '255,190,160', alpha: 0.22 });
    clouds(g, width, { seed: 'low', y: 250, spread: 90, color: '250,150,130', alpha: 0.25 });
    ridge(g, width, {
      seed: 'far',
      top: 130,
      foot: 400,
      peaks: 7,
      rock: '#5d4570',
      light: '#ffc9a0',
      haze: '#b5677055',
    });
    mist(g, 300, 350, 900, 110, '244,160,130', 0.4);
    mist(g, 880, 340, 800, 120, '244,160,130', 0.42);
    ridge(g, width, {
      seed: 'mid',
      top: 170,
      foot: 450,
      peaks: 5,
      rock: '#372b52',
      light: '#f0a68c',
      haze: '#7d475c88',
    });
    mist(g, 568, 410, 1300, 130, '214,120,110', 0.5);
    ridge(g, width, {
      seed: 'near',
      top: 300,
      foot: 520,
      peaks: 4,
      rock: '#1f1a38',
      light: '#b0708a',
      haze: '#3a2440',
    });
    mist(g, 200, 470, 800, 100, '170,90,100', 0.4);
    mist(g, 960, 470, 800, 100, '170,90,100', 0.4);
    fortress(g, 500);
    stairs(g, 500);
    mist(g, 130, 540, 640, 70, '150,90,110', 0.35);
    mist(g, 1010, 540, 640, 70, '150,90,110', 0.35);
    pine(g, -10, 640, 520, 0.5, 'left');
    pine(g, width + 14, 640, 470, -0.5, 'right');
    sparks(g, 'air', 180, 250, 780, 330, 46);
    vignette(g, width, height, 0.7);
    if (light === 'night') {
      g.fillStyle = 'rgba(8,4,14,.35)';
      g.fillRect(0, 0, width, height);
    }
  });

/** Walls, towers and the gate house, standing on the line `ground`. */
const fortress = (g: Context, ground: number) => {
  for (const side of [-1, 1]) {
    const tower = middle + side * 330;
    stoneWall(g, side < 0 ? -12 : middle + 170, ground - 74, 412, 84, `wall${side}`);
    stoneWall(g, tower - 48, ground - 112, 96, 122, `tower${side}`);
    storey(g, tower, ground - 112, 84, 30, 3);
    roof(g, tower, ground - 142, 136, 38);
    lantern(g, tower - 36, ground - 96, 5);
    lantern(g, tower + 36, ground - 96, 5);
  }
  stoneWall(g, middle - 172, ground - 128, 344, 140, 'gate');
  storey(g, middle, ground - 128, 280, 42, 7);
  roof(g, middle, ground - 170, 390, 52);
  storey(g, middle, ground - 216, 180, 32, 5);
  roof(g, middle, ground - 248, 276, 58);
  // The arch, with light from inside.
  const archPath = (grow: number) => {
    g.beginPath();
    g.moveTo(middle - 38 - grow, ground + 12);
    g.lineTo(middle - 38 - grow, ground - 48);
    g.arc(middle, ground - 48, 38 + grow, Math.PI, 0);
    g.lineTo(middle + 38 + grow, ground + 12);
    g.closePath();
  };
  archPath(8);
  g.fillStyle = '#6e5a52';
  g.fill();
  archPath(0);
  g.fillStyle = radialGradient(
    g,
    middle,
    ground - 14,
    90,
    [0, '#ffe9a0'],
    [0.3, '#ffae46'],
    [0.75, '#b8491c'],
    [1, '#4a1710'],
  );
  g.fill();
  g.fillStyle = '#2a1012';
  g.fillRect(middle - 46, ground - 118, 92, 22);
  g.strokeStyle = '#d8a24c';
  g.lineWidth = 1.6;
  g.strokeRect(middle - 46, ground - 118, 92, 22);
  goldText(g, '岚石', middle, ground - 107, 17);
  for (const side of [-1, 1]) {
    lantern(g, middle + side * 74, ground - 62, 9);
    lantern(g, middle + side * 150, ground - 154, 6);
    banner(g, middle + side * 118, ground - 116);
  }
};

const banner = (g: Context, x: number, y: number) => {
  g.fillStyle = linearGradient(g, x - 12, 0, x + 12, 0, [0, '#c93a26'], [0.5, '#95231a'], [1, '#5a1212']);
  g.beginPath();
  g.moveTo(x - 12, y);
  g.lineTo(x + 12, y);
  g.lineTo(x + 12, y + 84);
  g.lineTo(x, y + 74);
  g.lineTo(x - 12, y + 84);
  g.closePath();
  g.fill();
  g.strokeStyle = '#d8a24c';
  g.lineWidth = 1.2;
  g.stroke();
  symbol(g, 'flame', x - 8, y + 22, 16, { main: 'gold' });
};

/** Broad steps from the gate down to the viewer, warm where the light falls. */
const stairs = (g: Context, ground: number) => {
  g.fillStyle = linearGradient(g, 0, ground, 0, height, [0, '#2b2233'], [1, '#0d0912']);
  g.fillRect(0, ground + 8, width, height);
  const steps = 13;
  for (let i = 0; i < steps; i++) {
    // Steps look higher and wider the nearer they are.
    const near = i / steps;
    const next = (i + 1) / steps;
    const top = ground + 8 + near ** 1.5 * 100;
    const bottom = ground + 8 + next ** 1.5 * 100;
    const half = 62 + near ** 1.3 * 260;
    g.fillStyle = linearGradient(
      g,
      middle - half,
      0,
      middle + half,
      0,
      [0, '#1c1520'],
      [0.3, '#4a3436'],
      [0.5, i < 7 ? '#d98a48' : '#8d5a40'],
      [0.7, '#4a3436'],
      [1, '#1c1520'],
    );
    g.fillRect(middle - half, top, half * 2, bottom - top + 1);
    g.fillStyle = 'rgba(10,6,12,.65)';
    const riser = (bottom - top) * 0.35;
    g.fillRect(middle - half, bottom - riser, half * 2, riser);
    g.fillStyle = 'rgba(255,214,150,.3)';
    g.fillRect(middle - half, top, half * 2, 1);
  }
  for (const side of [-1, 1])
    for (const [near, size] of [
      [0.2, 6],
      [0.62, 10],
    ] as const) {
      const x = middle + side * (84 + near ** 1.3 * 262);
      const y = ground + 10 + near ** 1.5 * 100;
      g.fillStyle = '#17111b';
      g.fillRect(x - size * 0.6, y - size * 3, size * 1.2, size * 4);
      lantern(g, x, y - size * 3.4, size);
    }
};

/** A valley at dawn, seen while the world loads. */
export const valley: Recipe = painted(width, height, (g) => {
  sky(g, width, height, [0, '#27406b'], [0.4, '#8a8aa0'], [0.62, '#eab98a'], [1, '#f3d3a0']);
  moon(g, 330, 190, 44);
  clouds(g, width, { seed: 'dawn', y: 170, spread: 170, color: '255,232,205', alpha: 0.32 });
  ridge(g, width, { seed: 'd1', top: 140, foot: 400, peaks: 8, rock: '#71809c', light: '#ffe6c0', haze: '#e0bb9c66' });
  mist(g, 568, 380, 1400, 120, '255,224,190', 0.55);
  ridge(g, width, { seed: 'd2', top: 190, foot: 480, peaks: 5, rock: '#3f5470', light: '#ffd9a8', haze: '#b1a09a88' });
  mist(g, 500, 460, 1400, 130, '250,216,184', 0.55);
  ridge(g, width, { seed: 'd3', top: 330, foot: 590, peaks: 4, rock: '#1f3040', light: '#c99a78', haze: '#2c333c' });
  mist(g, 568, 600, 1700, 210, '60,66,80', 0.95);
  storey(g, 806, 424, 60, 22, 3);
  roof(g, 806, 402, 104, 30);
  storey(g, 806, 372, 40, 16, 3);
  roof(g, 806, 356, 74, 26);
  mist(g, 820, 470, 700, 90, '230,196,170', 0.5);
  mist(g, 240, 560, 900, 90, '190,170,160', 0.4);
  pine(g, 60, 640, 440, 0.4, 'v1');
  pine(g, width - 20, 650, 400, -0.5, 'v2');
  vignette(g, width, height, 0.65);
});

const emblems: readonly SymbolName[] = ['sword', 'flame', 'talisman'];
const tints = ['rgba(150,30,10,.22)', 'rgba(30,70,170,.28)', 'rgba(20,130,80,.22)'];

/** A pillared hall with a round window, in which the emblem of `job` hangs if one is given. */
export const hallOfHeroes = (job?: number): Recipe =>
  painted(width, height, (g) => {
    sky(g, width, height, [0, '#120a12'], [0.6, '#2c1418'], [1, '#120a0e']);
    // Round window with the mountains outside.
    paintAndRestore(g, () => {
      g.beginPath();
      g.arc(middle, 225, 178, 0, FULL_CIRCLE);
      g.clip();
      sky(g, width, 430, [0, '#141c48'], [0.5, '#5b3a66'], [1, '#d98258']);
      stars(g, width, 240, 300);
      moon(g, middle + 66, 130, 34);
      ridge(g, width, {
        seed: 'window',
        top: 190,
        foot: 400,
        peaks: 9,
        rock: '#3c2f57',
        light: '#ffb996',
        haze: '#a8607066',
      });
      mist(g, middle, 360, 420, 90, '240,150,120', 0.5);
    });
    for (const [radius, line, color] of [
      [186, 18, '#1b0c0a'],
      [186, 12, '#8a5a26'],
      [181, 2, '#f0c878'],
      [192, 2, '#3d2410'],
    ] as const) {
      g.beginPath();
      g.arc(middle, 225, radius, 0, FULL_CIRCLE);
      g.lineWidth = line;
      g.strokeStyle = color;
      g.stroke();
    }
    if (job !== undefined) symbol(g, emblems[job] ?? 'sword', middle - 110, 115, 220);
    floor(g, 430);
    for (const side of [-1, 1])
      for (const [away, thick, foot] of [
        [250, 34, 430],
        [372, 46, 470],
        [528, 62, 530],
      ] as const) {
        pillar(g, middle + side * away, foot, thick);
        if (away < 500) lantern(g, middle + side * (away + thick * 0.5 + 18), 130 + away * 0.1, thick * 0.3);
      }
    sparks(g, 'hall', 200, 120, 740, 420, 40);
    if (job !== undefined) {
      g.fillStyle = tints[job] ?? '';
      g.fillRect(0, 0, width, height);
    }
    vignette(g, width, height, 0.75);
  });

/** Polished boards that mirror the window. */
const floor = (g: Context, top: number) => {
  g.fillStyle = linearGradient(g, 0, top, 0, height, [0, '#3a1b18'], [0.3, '#2a1214'], [1, '#100809']);
  g.fillRect(0, top, width, height - top);
  paintAndRestore(g, () => {
    g.beginPath();
    g.rect(0, top, width, height - top);
    g.clip();
    for (let i = -16; i <= 16; i++) {
      g.beginPath();
      g.moveTo(middle + i * 44, top);
      g.lineTo(middle + i * 128, height);
      g.strokeStyle = 'rgba(0,0,0,.45)';
      g.lineWidth = 1.5;
      g.stroke();
    }
    mist(g, middle, top + 40, 620, 150, '255,160,100', 0.34);
    mist(g, middle - 170, top + 86, 260, 60, '255,200,130', 0.3);
    mist(g, middle + 170, top + 86, 260, 60, '255,200,130', 0.3);
  });
  g.fillStyle = '#a8762f';
  g.fillRect(0, top - 2, width, 3);
};

const pillar = (g: Context, x: number, foot: number, thick: number) => {
  const left = x - thick / 2;
  g.fillStyle = linearGradient(
    g,
    left,
    0,
    left + thick,
    0,
    [0, '#3b0d0c'],
    [0.25, '#a8321f'],
    [0.42, '#c94a2c'],
    [0.7, '#6d1a14'],
    [1, '#240809'],
  );
  g.fillRect(left, 0, thick, foot);
  for (const y of [46, 62, foot - 40]) {
    g.fillStyle = linearGradient(
      g,
      left,
      0,
      left + thick,
      0,
      [0, '#5a3512'],
      [0.35, '#ffdc8c'],
      [0.7, '#a26d28'],
      [1, '#3b220c'],
    );
    g.fillRect(left - 1, y, thick + 2, 6);
  }
  g.fillStyle = linearGradient(g, left, 0, left + thick, 0, [0, '#2b2730'], [0.35, '#8c8490'], [1, '#18151c']);
  g.fillRect(left - 7, foot - 16, thick + 14, 20);
};

/** The player's own town, seen from above its walls: the background of the city screen. */
export const cityMap: Recipe = painted(width, height, (g) => {
  sky(g, width, height, [0, '#5d7fa8'], [0.3, '#d9c6a4'], [0.42, '#8aa06a'], [1, '#3d5230']);
  ridge(g, width, { seed: 'town', top: 60, foot: 230, peaks: 8, rock: '#6b7c94', light: '#ffe9c8', haze: '#a5b08c88' });
  mist(g, middle, 230, 1400, 90, '240,232,205', 0.5);
  stoneWall(g, 90, 236, 956, 40, 'town');
  for (const [x, y, w, floors] of [
    [250, 340, 130, 1],
    [880, 340, 130, 1],
    [430, 330, 110, 1],
    [710, 330, 110, 1],
    [568, 380, 220, 2],
    [200, 470, 160, 1],
    [930, 470, 160, 1],
    [380, 500, 150, 1],
    [760, 500, 150, 1],
  ] as const) {
    mist(g, x, y + 4, w * 1.5, 26, '20,26,14', 0.7);
    for (let floorNumber = 0; floorNumber < floors; floorNumber++) {
      const floorWidth = w * (1 - floorNumber * 0.3);
      const base = y - floorNumber * w * 0.36;
      storey(g, x, base, floorWidth * 0.74, w * 0.22, Math.max(3, Math.round(floorWidth / 28)));
      roof(g, x, base - w * 0.22, floorWidth, w * 0.22);
    }
  }
  vignette(g, width, height, 0.5);
});
