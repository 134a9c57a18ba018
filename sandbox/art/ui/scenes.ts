import { drawGoldText } from '../kit/lacquer';
import { type Context, FULL_CIRCLE, linearGradient, paintAndRestore, radialGradient } from '../kit/paint';
import { drawSymbol } from '../kit/symbol';
import type { SymbolName } from '../kit/symbols.data';
import { createRecipe, type Recipe } from './recipes';
import {
  drawBuildingFloor,
  drawClouds,
  drawLantern,
  drawMist,
  drawMoon,
  drawMountainRidge,
  drawPine,
  drawRoof,
  drawSky,
  drawSparks,
  drawStars,
  drawStoneWall,
  drawVignette,
} from './scenery';

/** Full-screen paintings behind login, loading and the choice of a role. */

export const SCREEN_WIDTH = 1136;
export const SCREEN_HEIGHT = 600;
const CENTER_X = SCREEN_WIDTH / 2;

/** The mountain gate at night, behind the login. "night" is darker, so that the loading bar stands out. */
export const mountainGate = (light: 'moon' | 'night'): Recipe =>
  createRecipe(SCREEN_WIDTH, SCREEN_HEIGHT, (g) => {
    drawSky(
      g,
      SCREEN_WIDTH,
      SCREEN_HEIGHT,
      [0, '#0b1030'],
      [0.35, '#2b2350'],
      [0.62, '#7a3d58'],
      [0.8, '#cf7350'],
      [1, '#e0935a'],
    );
    drawStars(g, SCREEN_WIDTH, 260, 260);
    drawMoon(g, 800, 128, 62);
    drawClouds(g, SCREEN_WIDTH, { seed: 'high', centerY: 150, height: 150, color: '255,190,160', alpha: 0.22 });
    drawClouds(g, SCREEN_WIDTH, { seed: 'low', centerY: 250, height: 90, color: '250,150,130', alpha: 0.25 });
    drawMountainRidge(g, SCREEN_WIDTH, {
      seed: 'far',
      topY: 130,
      footY: 400,
      peakCount: 7,
      rockColor: '#5d4570',
      litColor: '#ffc9a0',
      hazeColor: '#b5677055',
    });
    drawMist(g, 300, 350, 900, 110, '244,160,130', 0.4);
    drawMist(g, 880, 340, 800, 120, '244,160,130', 0.42);
    drawMountainRidge(g, SCREEN_WIDTH, {
      seed: 'mid',
      topY: 170,
      footY: 450,
      peakCount: 5,
      rockColor: '#372b52',
      litColor: '#f0a68c',
      hazeColor: '#7d475c88',
    });
    drawMist(g, 568, 410, 1300, 130, '214,120,110', 0.5);
    drawMountainRidge(g, SCREEN_WIDTH, {
      seed: 'near',
      topY: 300,
      footY: 520,
      peakCount: 4,
      rockColor: '#1f1a38',
      litColor: '#b0708a',
      hazeColor: '#3a2440',
    });
    drawMist(g, 200, 470, 800, 100, '170,90,100', 0.4);
    drawMist(g, 960, 470, 800, 100, '170,90,100', 0.4);
    drawFortress(g, 500);
    drawStairs(g, 500);
    drawMist(g, 130, 540, 640, 70, '150,90,110', 0.35);
    drawMist(g, 1010, 540, 640, 70, '150,90,110', 0.35);
    drawPine(g, -10, 640, 520, 0.5, 'left');
    drawPine(g, SCREEN_WIDTH + 14, 640, 470, -0.5, 'right');
    drawSparks(g, 'air', 180, 250, 780, 330, 46);
    drawVignette(g, SCREEN_WIDTH, SCREEN_HEIGHT, 0.7);
    if (light === 'night') {
      g.fillStyle = 'rgba(8,4,14,.35)';
      g.fillRect(0, 0, SCREEN_WIDTH, SCREEN_HEIGHT);
    }
  });

/** Walls, towers and the gate house. */
const drawFortress = (g: Context, groundY: number) => {
  for (const side of [-1, 1]) {
    const towerX = CENTER_X + side * 330;
    drawStoneWall(g, side < 0 ? -12 : CENTER_X + 170, groundY - 74, 412, 84, `wall${side}`);
    drawStoneWall(g, towerX - 48, groundY - 112, 96, 122, `tower${side}`);
    drawBuildingFloor(g, towerX, groundY - 112, 84, 30, 3);
    drawRoof(g, towerX, groundY - 142, 136, 38);
    drawLantern(g, towerX - 36, groundY - 96, 5);
    drawLantern(g, towerX + 36, groundY - 96, 5);
  }
  drawStoneWall(g, CENTER_X - 172, groundY - 128, 344, 140, 'gate');
  drawBuildingFloor(g, CENTER_X, groundY - 128, 280, 42, 7);
  drawRoof(g, CENTER_X, groundY - 170, 390, 52);
  drawBuildingFloor(g, CENTER_X, groundY - 216, 180, 32, 5);
  drawRoof(g, CENTER_X, groundY - 248, 276, 58);
  // The arch, with light from inside.
  const traceArch = (margin: number) => {
    g.beginPath();
    g.moveTo(CENTER_X - 38 - margin, groundY + 12);
    g.lineTo(CENTER_X - 38 - margin, groundY - 48);
    g.arc(CENTER_X, groundY - 48, 38 + margin, Math.PI, 0);
    g.lineTo(CENTER_X + 38 + margin, groundY + 12);
    g.closePath();
  };
  traceArch(8);
  g.fillStyle = '#6e5a52';
  g.fill();
  traceArch(0);
  g.fillStyle = radialGradient(
    g,
    CENTER_X,
    groundY - 14,
    90,
    [0, '#ffe9a0'],
    [0.3, '#ffae46'],
    [0.75, '#b8491c'],
    [1, '#4a1710'],
  );
  g.fill();
  g.fillStyle = '#2a1012';
  g.fillRect(CENTER_X - 46, groundY - 118, 92, 22);
  g.strokeStyle = '#d8a24c';
  g.lineWidth = 1.6;
  g.strokeRect(CENTER_X - 46, groundY - 118, 92, 22);
  drawGoldText(g, '岚石', CENTER_X, groundY - 107, 17);
  for (const side of [-1, 1]) {
    drawLantern(g, CENTER_X + side * 74, groundY - 62, 9);
    drawLantern(g, CENTER_X + side * 150, groundY - 154, 6);
    drawBanner(g, CENTER_X + side * 118, groundY - 116);
  }
};

const drawBanner = (g: Context, x: number, y: number) => {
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
  drawSymbol(g, 'flame', x - 8, y + 22, 16, { main: 'gold' });
};

/** Broad steps from the gate down to the viewer, warm where the light falls. */
const drawStairs = (g: Context, groundY: number) => {
  g.fillStyle = linearGradient(g, 0, groundY, 0, SCREEN_HEIGHT, [0, '#2b2233'], [1, '#0d0912']);
  g.fillRect(0, groundY + 8, SCREEN_WIDTH, SCREEN_HEIGHT);
  const stepCount = 13;
  for (let i = 0; i < stepCount; i++) {
    // Steps look higher and wider the nearer they are: 0 is at the gate, 1 at the viewer.
    const nearness = i / stepCount;
    const nextNearness = (i + 1) / stepCount;
    const top = groundY + 8 + nearness ** 1.5 * 100;
    const bottom = groundY + 8 + nextNearness ** 1.5 * 100;
    const halfWidth = 62 + nearness ** 1.3 * 260;
    g.fillStyle = linearGradient(
      g,
      CENTER_X - halfWidth,
      0,
      CENTER_X + halfWidth,
      0,
      [0, '#1c1520'],
      [0.3, '#4a3436'],
      [0.5, i < 7 ? '#d98a48' : '#8d5a40'],
      [0.7, '#4a3436'],
      [1, '#1c1520'],
    );
    g.fillRect(CENTER_X - halfWidth, top, halfWidth * 2, bottom - top + 1);
    g.fillStyle = 'rgba(10,6,12,.65)';
    const riserHeight = (bottom - top) * 0.35;
    g.fillRect(CENTER_X - halfWidth, bottom - riserHeight, halfWidth * 2, riserHeight);
    g.fillStyle = 'rgba(255,214,150,.3)';
    g.fillRect(CENTER_X - halfWidth, top, halfWidth * 2, 1);
  }
  for (const side of [-1, 1])
    for (const [nearness, size] of [
      [0.2, 6],
      [0.62, 10],
    ] as const) {
      const x = CENTER_X + side * (84 + nearness ** 1.3 * 262);
      const y = groundY + 10 + nearness ** 1.5 * 100;
      g.fillStyle = '#17111b';
      g.fillRect(x - size * 0.6, y - size * 3, size * 1.2, size * 4);
      drawLantern(g, x, y - size * 3.4, size);
    }
};

/** A valley at dawn, seen while the world loads. */
export const valleyAtDawn: Recipe = createRecipe(SCREEN_WIDTH, SCREEN_HEIGHT, (g) => {
  drawSky(g, SCREEN_WIDTH, SCREEN_HEIGHT, [0, '#27406b'], [0.4, '#8a8aa0'], [0.62, '#eab98a'], [1, '#f3d3a0']);
  drawMoon(g, 330, 190, 44);
  drawClouds(g, SCREEN_WIDTH, { seed: 'dawn', centerY: 170, height: 170, color: '255,232,205', alpha: 0.32 });
  drawMountainRidge(g, SCREEN_WIDTH, {
    seed: 'd1',
    topY: 140,
    footY: 400,
    peakCount: 8,
    rockColor: '#71809c',
    litColor: '#ffe6c0',
    hazeColor: '#e0bb9c66',
  });
  drawMist(g, 568, 380, 1400, 120, '255,224,190', 0.55);
  drawMountainRidge(g, SCREEN_WIDTH, {
    seed: 'd2',
    topY: 190,
    footY: 480,
    peakCount: 5,
    rockColor: '#3f5470',
    litColor: '#ffd9a8',
    hazeColor: '#b1a09a88',
  });
  drawMist(g, 500, 460, 1400, 130, '250,216,184', 0.55);
  drawMountainRidge(g, SCREEN_WIDTH, {
    seed: 'd3',
    topY: 330,
    footY: 590,
    peakCount: 4,
    rockColor: '#1f3040',
    litColor: '#c99a78',
    hazeColor: '#2c333c',
  });
  drawMist(g, 568, 600, 1700, 210, '60,66,80', 0.95);
  drawBuildingFloor(g, 806, 424, 60, 22, 3);
  drawRoof(g, 806, 402, 104, 30);
  drawBuildingFloor(g, 806, 372, 40, 16, 3);
  drawRoof(g, 806, 356, 74, 26);
  drawMist(g, 820, 470, 700, 90, '230,196,170', 0.5);
  drawMist(g, 240, 560, 900, 90, '190,170,160', 0.4);
  drawPine(g, 60, 640, 440, 0.4, 'v1');
  drawPine(g, SCREEN_WIDTH - 20, 650, 400, -0.5, 'v2');
  drawVignette(g, SCREEN_WIDTH, SCREEN_HEIGHT, 0.65);
});

const emblemsByJob: readonly SymbolName[] = ['sword', 'flame', 'talisman'];
const tintsByJob = ['rgba(150,30,10,.22)', 'rgba(30,70,170,.28)', 'rgba(20,130,80,.22)'];

/** A pillared hall with a round window, in which the emblem of `job` hangs if one is given. */
export const heroHall = (job?: number): Recipe =>
  createRecipe(SCREEN_WIDTH, SCREEN_HEIGHT, (g) => {
    drawSky(g, SCREEN_WIDTH, SCREEN_HEIGHT, [0, '#120a12'], [0.6, '#2c1418'], [1, '#120a0e']);
    // Round window with the mountains outside.
    paintAndRestore(g, () => {
      g.beginPath();
      g.arc(CENTER_X, 225, 178, 0, FULL_CIRCLE);
      g.clip();
      drawSky(g, SCREEN_WIDTH, 430, [0, '#141c48'], [0.5, '#5b3a66'], [1, '#d98258']);
      drawStars(g, SCREEN_WIDTH, 240, 300);
      drawMoon(g, CENTER_X + 66, 130, 34);
      drawMountainRidge(g, SCREEN_WIDTH, {
        seed: 'window',
        topY: 190,
        footY: 400,
        peakCount: 9,
        rockColor: '#3c2f57',
        litColor: '#ffb996',
        hazeColor: '#a8607066',
      });
      drawMist(g, CENTER_X, 360, 420, 90, '240,150,120', 0.5);
    });
    for (const [radius, lineWidth, color] of [
      [186, 18, '#1b0c0a'],
      [186, 12, '#8a5a26'],
      [181, 2, '#f0c878'],
      [192, 2, '#3d2410'],
    ] as const) {
      g.beginPath();
      g.arc(CENTER_X, 225, radius, 0, FULL_CIRCLE);
      g.lineWidth = lineWidth;
      g.strokeStyle = color;
      g.stroke();
    }
    if (job !== undefined) drawSymbol(g, emblemsByJob[job] ?? 'sword', CENTER_X - 110, 115, 220);
    drawFloor(g, 430);
    for (const side of [-1, 1])
      for (const [distance, pillarWidth, footY] of [
        [250, 34, 430],
        [372, 46, 470],
        [528, 62, 530],
      ] as const) {
        drawPillar(g, CENTER_X + side * distance, footY, pillarWidth);
        if (distance < 500)
          drawLantern(
            g,
            CENTER_X + side * (distance + pillarWidth * 0.5 + 18),
            130 + distance * 0.1,
            pillarWidth * 0.3,
          );
      }
    drawSparks(g, 'hall', 200, 120, 740, 420, 40);
    if (job !== undefined) {
      g.fillStyle = tintsByJob[job] ?? '';
      g.fillRect(0, 0, SCREEN_WIDTH, SCREEN_HEIGHT);
    }
    drawVignette(g, SCREEN_WIDTH, SCREEN_HEIGHT, 0.75);
  });

/** Polished boards that mirror the window. */
const drawFloor = (g: Context, topY: number) => {
  g.fillStyle = linearGradient(g, 0, topY, 0, SCREEN_HEIGHT, [0, '#3a1b18'], [0.3, '#2a1214'], [1, '#100809']);
  g.fillRect(0, topY, SCREEN_WIDTH, SCREEN_HEIGHT - topY);
  paintAndRestore(g, () => {
    g.beginPath();
    g.rect(0, topY, SCREEN_WIDTH, SCREEN_HEIGHT - topY);
    g.clip();
    for (let i = -16; i <= 16; i++) {
      g.beginPath();
      g.moveTo(CENTER_X + i * 44, topY);
      g.lineTo(CENTER_X + i * 128, SCREEN_HEIGHT);
      g.strokeStyle = 'rgba(0,0,0,.45)';
      g.lineWidth = 1.5;
      g.stroke();
    }
    drawMist(g, CENTER_X, topY + 40, 620, 150, '255,160,100', 0.34);
    drawMist(g, CENTER_X - 170, topY + 86, 260, 60, '255,200,130', 0.3);
    drawMist(g, CENTER_X + 170, topY + 86, 260, 60, '255,200,130', 0.3);
  });
  g.fillStyle = '#a8762f';
  g.fillRect(0, topY - 2, SCREEN_WIDTH, 3);
};

const drawPillar = (g: Context, x: number, footY: number, width: number) => {
  const left = x - width / 2;
  g.fillStyle = linearGradient(
    g,
    left,
    0,
    left + width,
    0,
    [0, '#3b0d0c'],
    [0.25, '#a8321f'],
    [0.42, '#c94a2c'],
    [0.7, '#6d1a14'],
    [1, '#240809'],
  );
  g.fillRect(left, 0, width, footY);
  for (const y of [46, 62, footY - 40]) {
    g.fillStyle = linearGradient(
      g,
      left,
      0,
      left + width,
      0,
      [0, '#5a3512'],
      [0.35, '#ffdc8c'],
      [0.7, '#a26d28'],
      [1, '#3b220c'],
    );
    g.fillRect(left - 1, y, width + 2, 6);
  }
  g.fillStyle = linearGradient(g, left, 0, left + width, 0, [0, '#2b2730'], [0.35, '#8c8490'], [1, '#18151c']);
  g.fillRect(left - 7, footY - 16, width + 14, 20);
};

/** The player's own town, seen from above its walls: the background of the city screen. */
export const playerTown: Recipe = createRecipe(SCREEN_WIDTH, SCREEN_HEIGHT, (g) => {
  drawSky(g, SCREEN_WIDTH, SCREEN_HEIGHT, [0, '#5d7fa8'], [0.3, '#d9c6a4'], [0.42, '#8aa06a'], [1, '#3d5230']);
  drawMountainRidge(g, SCREEN_WIDTH, {
    seed: 'town',
    topY: 60,
    footY: 230,
    peakCount: 8,
    rockColor: '#6b7c94',
    litColor: '#ffe9c8',
    hazeColor: '#a5b08c88',
  });
  drawMist(g, CENTER_X, 230, 1400, 90, '240,232,205', 0.5);
  drawStoneWall(g, 90, 236, 956, 40, 'town');
  for (const [x, y, w, floorCount] of [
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
    drawMist(g, x, y + 4, w * 1.5, 26, '20,26,14', 0.7);
    for (let floor = 0; floor < floorCount; floor++) {
      const floorWidth = w * (1 - floor * 0.3);
      const floorY = y - floor * w * 0.36;
      drawBuildingFloor(g, x, floorY, floorWidth * 0.74, w * 0.22, Math.max(3, Math.round(floorWidth / 28)));
      drawRoof(g, x, floorY - w * 0.22, floorWidth, w * 0.22);
    }
  }
  drawVignette(g, SCREEN_WIDTH, SCREEN_HEIGHT, 0.5);
});
