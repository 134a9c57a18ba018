import type { Canvas } from '@napi-rs/canvas';
import { clamp } from '../../kit/interpolation';
import { bronzeGradient, drawGoldText, drawLacquer } from '../../kit/lacquer';
import { type Context, FULL_CIRCLE, linearGradient, paintAndRestore, radialGradient } from '../../kit/paint';
import { frameName } from '../../kit/sheet';
import { drawSymbol } from '../../kit/symbol';
import type { SymbolName } from '../../kit/symbols.data';
import { pictureJobs } from '../picture-jobs';
import { createRecipe, type Recipe } from '../recipes';
import { heroHall, SCREEN_HEIGHT, SCREEN_WIDTH } from '../scenes';
import { monsterPickedAnimation, playerPickedAnimation } from './skill-pad';

/** Red, green and blue from 0 to 255, such as "255,140,50". The opacity is added where it is used. */
type RgbComponents = string;

/** Draws one frame of an animation. `progress` runs from 0 to just below 1 over the frames. */
type FrameRecipe = (progress: number, frame: number) => Recipe;

/** The recipes of an animation with one file for each frame, numbered from `firstNumber` to `lastNumber`. */
const createFrameRecipes = (folder: string, firstNumber: number, lastNumber: number, frameRecipe: FrameRecipe) => {
  const frameCount = lastNumber - firstNumber + 1;
  return Object.fromEntries(
    Array.from({ length: frameCount }, (_, frame) => [
      `Animation/${folder}/${frameName(firstNumber + frame)}`,
      frameRecipe(frame / frameCount, frame),
    ]),
  );
};

/** A comet with a tail on a circle; it goes around once while `progress` rises by 1. */
const drawComet = (
  g: Context,
  x: number,
  y: number,
  radius: number,
  progress: number,
  width: number,
  color: RgbComponents,
) => {
  const tailSegments = 22;
  g.lineCap = 'round';
  for (let i = 0; i < tailSegments; i++) {
    // From the faint end of the tail to the head.
    const strength = i / tailSegments;
    const segmentStart = progress - 0.55 * (1 - strength);
    g.beginPath();
    g.arc(x, y, radius, segmentStart * FULL_CIRCLE, (segmentStart + 0.03) * FULL_CIRCLE);
    g.strokeStyle = `rgba(${color},${(strength ** 2).toFixed(3)})`;
    g.lineWidth = width * (0.25 + strength * 0.75);
    g.stroke();
  }
  const headX = x + Math.cos(progress * FULL_CIRCLE) * radius;
  const headY = y + Math.sin(progress * FULL_CIRCLE) * radius;
  g.fillStyle = radialGradient(
    g,
    headX,
    headY,
    width * 2.2,
    [0, 'rgba(255,255,235,1)'],
    [0.35, `rgba(${color},.8)`],
    [1, `rgba(${color},0)`],
  );
  g.fillRect(headX - width * 3, headY - width * 3, width * 6, width * 6);
};

/** Two comets that run around a button. */
const circlingCometsAnimation =
  (size: number, color: RgbComponents): FrameRecipe =>
  (progress) =>
    createRecipe(size, size, (g) => {
      const radius = size / 2 - 7;
      // Half a turn is a whole loop, since the two look alike.
      drawComet(g, size / 2, size / 2, radius, progress / 2, 4.5, color);
      drawComet(g, size / 2, size / 2, radius, progress / 2 + 0.5, 4.5, color);
    });

/** Two rings, one after the other, that widen and fade. */
const rippleAnimation =
  (size: number, color: RgbComponents): FrameRecipe =>
  (progress) =>
    createRecipe(size, size, (g) => {
      for (const delay of [0, 0.3]) {
        const age = progress - delay;
        if (age < 0) continue;
        g.beginPath();
        g.arc(size / 2, size / 2, (0.15 + age * 0.75) * (size / 2 - 3), 0, FULL_CIRCLE);
        g.lineWidth = 5 * (1 - age) + 0.5;
        g.strokeStyle = `rgba(${color},${((1 - progress) * 0.95).toFixed(2)})`;
        g.stroke();
      }
    });

/** A ripple on the ground, which is flat because the ground is seen at an angle. */
const groundRippleAnimation: FrameRecipe = (progress, frame) =>
  createRecipe(72, 40, (g, state) => {
    const circle = rippleAnimation(72, '255,214,110')(progress, frame)(state);
    g.drawImage(circle, 0, 0, 72, 40);
  });

/** A symbol that shines and fades. */
const pulsingSymbolAnimation =
  (size: number, symbolName: SymbolName, color: RgbComponents): FrameRecipe =>
  (progress) =>
    createRecipe(size, size, (g) => {
      const strength = 0.5 - Math.cos(progress * FULL_CIRCLE) / 2;
      const center = size / 2;
      g.fillStyle = radialGradient(
        g,
        center,
        center,
        center,
        [0, `rgba(${color},${strength})`],
        [0.5, `rgba(${color},${strength * 0.6})`],
        [1, `rgba(${color},0)`],
      );
      g.fillRect(0, 0, size, size);
      const symbolSize = size * (0.56 + strength * 0.08);
      drawSymbol(g, symbolName, center - symbolSize / 2, center - symbolSize / 2, symbolSize);
    });

/** Words whose letters hop one after another. */
const hoppingLettersAnimation =
  (text: string): FrameRecipe =>
  (progress) =>
    createRecipe(240, 56, (g) => {
      const letters = [...text];
      const letterSpacing = 26;
      letters.forEach((letter, i) => {
        const hop = Math.max(0, Math.sin((progress - i / (letters.length + 3)) * FULL_CIRCLE));
        drawGoldText(g, letter, 120 + (i - (letters.length - 1) / 2) * letterSpacing, 32 - hop * 8, 24);
      });
    });

/** A ring of lights that go on one after another while the player waits. */
const busyWheelAnimation =
  (drawCenter: (g: Context) => void): FrameRecipe =>
  (_progress, frame) =>
    createRecipe(120, 120, (g) => {
      const lightCount = 8;
      g.beginPath();
      g.arc(60, 60, 55, 0, FULL_CIRCLE);
      g.fillStyle = 'rgba(14,7,6,.72)';
      g.fill();
      g.lineWidth = 3;
      g.strokeStyle = bronzeGradient(g, 4, 116);
      g.stroke();
      for (let i = 0; i < lightCount; i++) {
        const age = (frame - i + lightCount) % lightCount;
        const x = 60 + Math.sin((i / lightCount) * FULL_CIRCLE) * 41;
        const y = 60 - Math.cos((i / lightCount) * FULL_CIRCLE) * 41;
        const strength = 1 - age / lightCount;
        g.fillStyle = radialGradient(
          g,
          x,
          y,
          15,
          [0, `rgba(255,${190 + strength * 60},120,${strength})`],
          [0.3, `rgba(240,130,40,${strength * 0.7})`],
          [1, 'rgba(200,70,10,0)'],
        );
        g.fillRect(x - 15, y - 15, 30, 30);
        g.beginPath();
        g.arc(x, y, 3.6, 0, FULL_CIRCLE);
        g.fillStyle = `rgba(255,226,150,${0.3 + strength * 0.7})`;
        g.fill();
      }
      drawCenter(g);
    });

/** The hall of the role view, seen behind the opening door: the change to the real view then goes unnoticed. */
let cachedHeroHall: Canvas | undefined;

/** The opening door covers the whole screen. */
const DOOR_LEAF_WIDTH = SCREEN_WIDTH / 2;

/** The left leaf of the door, with bronze edges, studs and a ring as its handle. `shade` is how dark it is, 0 to 1. */
const drawDoorLeaf = (g: Context, shade: number) => {
  drawLacquer(g, 0, -60, DOOR_LEAF_WIDTH, 720, 0);
  g.fillStyle = 'rgba(150,30,16,.5)';
  g.fillRect(0, -60, DOOR_LEAF_WIDTH, 720);
  for (const x of [0, 544]) {
    g.fillStyle = linearGradient(
      g,
      x,
      0,
      x + 24,
      0,
      [0, '#5a3512'],
      [0.4, '#ffdc8c'],
      [0.7, '#a26d28'],
      [1, '#3b220c'],
    );
    g.fillRect(x, -60, 24, 720);
  }
  for (let row = 0; row < 7; row++)
    for (let column = 0; column < 6; column++) {
      const x = 74 + column * 84;
      const y = 18 + row * 94;
      g.fillStyle = radialGradient(
        g,
        x - 5,
        y - 6,
        26,
        [0, '#fff0bd'],
        [0.35, '#d8a042'],
        [0.8, '#6f4414'],
        [1, '#2b1608'],
      );
      g.beginPath();
      g.arc(x, y, 18, 0, FULL_CIRCLE);
      g.fill();
    }
  g.lineWidth = 9;
  g.strokeStyle = '#4a2a0c';
  g.beginPath();
  g.arc(500, 330, 34, 0, FULL_CIRCLE);
  g.stroke();
  g.lineWidth = 5;
  g.strokeStyle = '#f0c468';
  g.stroke();
  g.fillStyle = `rgba(0,0,0,${shade})`;
  g.fillRect(0, -60, DOOR_LEAF_WIDTH, 720);
};

/** Two lacquered leaves that swing away, from closed to wide open. */
const openingDoorAnimation: FrameRecipe = (_progress, frame) =>
  createRecipe(SCREEN_WIDTH, SCREEN_HEIGHT, (g) => {
    const lastFrame = 9;
    const openFraction = (frame / lastFrame) ** 1.5;
    const visibleLeafWidth = DOOR_LEAF_WIDTH * (1 - openFraction);
    cachedHeroHall ??= heroHall()('up');
    g.drawImage(cachedHeroHall, 0, 0);
    g.fillStyle = `rgba(255,214,140,${(0.75 * (1 - openFraction)).toFixed(2)})`;
    g.fillRect(0, 0, SCREEN_WIDTH, SCREEN_HEIGHT);
    if (visibleLeafWidth < 2) return;
    for (const isRightLeaf of [false, true])
      paintAndRestore(g, () => {
        if (isRightLeaf) {
          g.translate(SCREEN_WIDTH, 0);
          g.scale(-1, 1);
        }
        // The free edge comes towards the viewer while it turns.
        g.transform(visibleLeafWidth / DOOR_LEAF_WIDTH, (-openFraction * 36) / DOOR_LEAF_WIDTH, 0, 1, 0, 0);
        drawDoorLeaf(g, openFraction * 0.5);
      });
  });

/** Where the dots of a die are, by their number: -1, 0 or 1 from the middle in both directions. */
const pipPositions: Record<number, readonly (readonly [number, number])[]> = {
  1: [[0, 0]],
  2: [
    [-1, -1],
    [1, 1],
  ],
  3: [
    [-1, -1],
    [0, 0],
    [1, 1],
  ],
  4: [
    [-1, -1],
    [1, -1],
    [-1, 1],
    [1, 1],
  ],
  5: [
    [-1, -1],
    [1, -1],
    [0, 0],
    [-1, 1],
    [1, 1],
  ],
  6: [
    [-1, -1],
    [1, -1],
    [-1, 0],
    [1, 0],
    [-1, 1],
    [1, 1],
  ],
};

/** A die seen from above. As on Chinese dice, the one and the four are red, and the one is large. */
const diceFace = (value: number, rotation: number): Recipe =>
  createRecipe(64, 64, (g) => {
    g.translate(32, 32);
    g.rotate(rotation);
    g.beginPath();
    g.roundRect(-21, -21, 42, 42, 8);
    g.lineWidth = 4;
    g.strokeStyle = '#2b140b';
    g.stroke();
    g.fillStyle = linearGradient(g, -20, -20, 20, 20, [0, '#fffdf2'], [0.6, '#ecd9ae'], [1, '#a98a58']);
    g.fill();
    for (const [x, y] of pipPositions[value] ?? []) {
      g.beginPath();
      g.arc(x * 11, y * 11, value === 1 ? 7 : 4.3, 0, FULL_CIRCLE);
      g.fillStyle = value === 1 || value === 4 ? '#c0241a' : '#2a1a20';
      g.fill();
    }
  });

/** The mark of worn-out equipment: an anvil that blinks. */
const wornEquipmentAnimation =
  (color: RgbComponents, symbolColor: 'gold' | 'red'): FrameRecipe =>
  (progress) =>
    createRecipe(30, 30, (g) => {
      const strength = 0.5 - Math.cos(progress * FULL_CIRCLE) / 2;
      g.fillStyle = radialGradient(g, 15, 15, 15, [0, `rgba(${color},${strength})`], [1, `rgba(${color},0)`]);
      g.fillRect(0, 0, 30, 30);
      drawSymbol(g, 'anvil', 5, 5, 20, { main: symbolColor });
    });

/** A picture that moves up and down. */
const bobbingAnimation =
  (size: number, paint: (g: Context) => void, travelDistance: number): FrameRecipe =>
  (progress) =>
    createRecipe(size, size + travelDistance, (g) => {
      g.translate(0, travelDistance * (0.5 + Math.sin(progress * FULL_CIRCLE) / 2));
      paint(g);
    });

/** A frame around a row of the task list, with a gleam that runs from left to right. */
const taskFrameAnimation =
  (color: RgbComponents): FrameRecipe =>
  (progress) =>
    createRecipe(200, 62, (g) => {
      const gleam = progress * 1.4 - 0.2;
      g.lineWidth = 3;
      g.strokeStyle = linearGradient(
        g,
        0,
        0,
        200,
        0,
        [0, `rgba(${color},.45)`],
        [clamp(gleam - 0.2), `rgba(${color},.45)`],
        [clamp(gleam), 'rgba(255,255,240,1)'],
        [clamp(gleam + 0.2), `rgba(${color},.45)`],
        [1, `rgba(${color},.45)`],
      );
      g.beginPath();
      g.roundRect(3, 3, 194, 56, 7);
      g.stroke();
    });

/** A shining "！" or "？" above an NPC who has a task for the player. */
const drawTaskMark = (g: Context, text: string, color: RgbComponents) => {
  g.fillStyle = radialGradient(g, 22, 22, 22, [0, `rgba(${color},.55)`], [1, `rgba(${color},0)`]);
  g.fillRect(0, 0, 44, 44);
  drawGoldText(g, text, 22, 22, 38);
};

/** Flames along the hero's power bar when it is full. */
const burningBarAnimation: FrameRecipe = (progress) =>
  createRecipe(130, 26, (g) => {
    for (let i = 0; i < 16; i++) {
      const height = 8 + 12 * (0.5 + Math.sin(i * 2.3 + progress * FULL_CIRCLE) / 2);
      const x = 5 + i * 8;
      g.fillStyle = linearGradient(
        g,
        0,
        24 - height,
        0,
        24,
        [0, 'rgba(255,120,40,0)'],
        [0.5, 'rgba(255,150,50,.8)'],
        [1, 'rgba(255,240,170,.95)'],
      );
      g.beginPath();
      g.moveTo(x - 6, 24);
      g.quadraticCurveTo(x - 3, 24 - height * 0.5, x, 24 - height);
      g.quadraticCurveTo(x + 3, 24 - height * 0.5, x + 6, 24);
      g.fill();
    }
  });

const bonusAnimation: FrameRecipe = pulsingSymbolAnimation(60, 'gift', '255,200,80');

const recipes: Record<string, Recipe> = {
  ...createFrameRecipes(
    'loading',
    1,
    8,
    busyWheelAnimation((g) => drawSymbol(g, 'flame', 38, 36, 44)),
  ),
  ...createFrameRecipes(
    'disconnection',
    1,
    8,
    busyWheelAnimation((g) => {
      drawSymbol(g, 'signal', 38, 34, 44);
      drawSymbol(g, 'cross', 64, 62, 18, { main: 'red' });
    }),
  ),
  ...createFrameRecipes('door', 22, 31, openingDoorAnimation),
  ...createFrameRecipes('dicing', 1, 4, (_progress, frame) => diceFace([2, 5, 3, 6][frame] ?? 1, 0.4 + frame * 0.9)),
  ...createFrameRecipes('dicing', 11, 16, (_progress, frame) => diceFace(frame + 1, 0)),

  ...createFrameRecipes('mouse_click', 1, 9, groundRippleAnimation),
  ...createFrameRecipes('mouse_click', 20, 31, circlingCometsAnimation(74, '255,140,50')),
  ...createFrameRecipes('mouse_click', 41, 52, circlingCometsAnimation(104, '255,210,110')),
  ...createFrameRecipes('skill', 1, 8, rippleAnimation(96, '255,226,150')),
  ...createFrameRecipes('skill', 16, 23, playerPickedAnimation),
  ...createFrameRecipes('skill', 24, 31, monsterPickedAnimation),
  ...createFrameRecipes('autohook', 1, 10, hoppingLettersAnimation('自动战斗中')),
  ...createFrameRecipes('autohook', 12, 21, circlingCometsAnimation(66, '120,255,150')),
  ...createFrameRecipes('bonus', 1, 6, bonusAnimation),
  ...createFrameRecipes('mainhint', 0, 9, pulsingSymbolAnimation(52, 'letter', '255,220,140')),
  ...createFrameRecipes('mainhint', 10, 19, pulsingSymbolAnimation(52, 'figure', '140,220,255')),
  ...createFrameRecipes('mainhint', 20, 29, pulsingSymbolAnimation(52, 'banner', '255,120,90')),
  ...createFrameRecipes('mainhint', 30, 39, pulsingSymbolAnimation(52, 'gift', '255,90,60')),
  ...createFrameRecipes('mainhint', 40, 49, pulsingSymbolAnimation(52, 'pair', '150,255,150')),
  ...createFrameRecipes('equip', 1, 8, wornEquipmentAnimation('255,200,60', 'gold')),
  ...createFrameRecipes('equip', 11, 18, wornEquipmentAnimation('255,60,40', 'red')),
  ...createFrameRecipes(
    'equipment_comparison',
    0,
    3,
    bobbingAnimation(22, (g) => drawSymbol(g, 'up', 1, 1, 20, { main: 'green' }), 6),
  ),
  ...createFrameRecipes(
    'dropDownArrow',
    1,
    10,
    bobbingAnimation(
      36,
      (g) => {
        g.translate(36, 36);
        g.rotate(Math.PI);
        drawSymbol(g, 'up', 2, 2, 32);
      },
      10,
    ),
  ),
  ...createFrameRecipes('hero_power', 1, 6, burningBarAnimation),
  ...createFrameRecipes('task', 72, 83, taskFrameAnimation('255,190,80')),
  ...createFrameRecipes('task', 84, 95, taskFrameAnimation('110,220,120')),
  ...createFrameRecipes('task', 96, 107, taskFrameAnimation('120,180,255')),
  ...createFrameRecipes(
    'tasknpc',
    0,
    7,
    bobbingAnimation(44, (g) => drawTaskMark(g, '！', '255,190,60'), 10),
  ),
  ...createFrameRecipes(
    'tasknpc',
    8,
    15,
    bobbingAnimation(44, (g) => drawTaskMark(g, '？', '120,255,140'), 10),
  ),
  ...createFrameRecipes('minimap', 530, 539, rippleAnimation(36, '120,255,140')),
  ...createFrameRecipes('halo', 0, 7, circlingCometsAnimation(70, '255,200,90')),
  ...createFrameRecipes('otherActivity', 0, 8, circlingCometsAnimation(70, '255,200,90')),
  ...createFrameRecipes('otherRedPack', 0, 8, circlingCometsAnimation(70, '255,90,60')),
  ...createFrameRecipes('otherChongzhi', 0, 8, circlingCometsAnimation(70, '255,220,120')),
  ...createFrameRecipes('halo/otherBoss', 0, 8, circlingCometsAnimation(70, '255,120,50')),
  ...createFrameRecipes('otherSummon', 0, 8, circlingCometsAnimation(70, '200,130,255')),
};

export const jobs = pictureJobs(recipes);
