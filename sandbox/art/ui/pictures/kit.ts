import { drawButton, drawInsetField, drawRibbon, drawWindowFrame } from '../../kit/lacquer';
import {
  type ButtonStyle,
  bronzeColors,
  type ColorRamp,
  drawButtonBody,
  drawInnerShadow,
  drawRim,
  dullBronzeColors,
  grayMetalColors,
  OUTLINE_COLOR,
} from '../../kit/metal';
import { FULL_CIRCLE, linearGradient, radialGradient, traceRoundRect } from '../../kit/paint';
import { pictureJobs } from '../picture-jobs';
import { card, closeButton, createRecipe, type Recipe, withFixedState } from '../recipes';

/** Parts of windows of any size. The client stretches what lies between the corners, so there are no details there. */

const brightBronzeColors: ColorRamp = ['#fff0bc', '#d49b45', '#6b4417'];

const windowFrame = createRecipe(160, 160, (g) => drawWindowFrame(g, 160, 160));
const titleRibbon = createRecipe(200, 40, (g) => drawRibbon(g, 0, 0, 200, 40));
const insetPanel = createRecipe(64, 64, (g) => drawInsetField(g, 0.5, 0.5, 63, 62, 4));

const tab = (topColor: string, bottomColor: string, rimColors: ColorRamp, underlineColor: string): Recipe =>
  createRecipe(96, 36, (g) => {
    traceRoundRect(g, 1, 1, 94, 34, 5);
    g.fillStyle = linearGradient(g, 0, 2, 0, 34, [0, topColor], [1, bottomColor]);
    g.fill();
    drawRim(g, 0, 0, 96, 36, 2.6, 5, rimColors);
    g.fillStyle = underlineColor;
    g.fillRect(8, 31, 80, 1.6);
  });

const textField = createRecipe(64, 36, (g) => {
  traceRoundRect(g, 1, 1, 62, 34, 4);
  g.fillStyle = 'rgba(6,3,4,.78)';
  g.fill();
  drawInnerShadow(g, 1, 1, 62, 34, 4, 5);
  traceRoundRect(g, 0.7, 0.7, 62.6, 34.6, 4);
  g.lineWidth = 1.4;
  g.strokeStyle = linearGradient(g, 0, 0, 0, 36, [0, '#5c3f1a'], [1, '#a97c3c']);
  g.stroke();
});

const listRow = createRecipe(120, 40, (g) => {
  traceRoundRect(g, 0.5, 1.5, 119, 37, 4);
  g.fillStyle = linearGradient(
    g,
    0,
    0,
    0,
    40,
    [0, 'rgba(126,66,44,.5)'],
    [0.5, 'rgba(80,38,28,.46)'],
    [1, 'rgba(46,20,17,.5)'],
  );
  g.fill();
  g.lineWidth = 1;
  g.strokeStyle = 'rgba(170,122,62,.42)';
  g.stroke();
});

const selectedListRow = createRecipe(120, 40, (g) => {
  traceRoundRect(g, 2, 2, 116, 36, 4);
  g.fillStyle = 'rgba(255,186,80,.1)';
  g.fill();
  for (const [width, color] of [
    [4, 'rgba(255,160,60,.28)'],
    [2, '#ffd987'],
  ] as const) {
    traceRoundRect(g, 2, 2, 116, 36, 4);
    g.lineWidth = width;
    g.strokeStyle = color;
    g.stroke();
  }
});

const itemSlot = createRecipe(56, 56, (g) => {
  traceRoundRect(g, 1, 1, 54, 54, 5);
  g.fillStyle = radialGradient(g, 28, 24, 38, [0, '#3a211c'], [0.7, '#1f1010'], [1, '#130909']);
  g.fill();
  drawInnerShadow(g, 3, 3, 50, 50, 3, 7);
  drawRim(g, 0, 0, 56, 56, 3, 5, dullBronzeColors);
  traceRoundRect(g, 4.5, 4.5, 47, 47, 2);
  g.lineWidth = 1;
  g.strokeStyle = 'rgba(255,214,150,.16)';
  g.stroke();
});

/** The slot for the picture on an item's card: it has a broad rim with studs. */
const ornateItemSlot = createRecipe(60, 60, (g) => {
  traceRoundRect(g, 1, 1, 58, 58, 6);
  g.fillStyle = radialGradient(g, 30, 26, 42, [0, '#57301f'], [0.6, '#2a1513'], [1, '#150a0a']);
  g.fill();
  drawInnerShadow(g, 5, 5, 50, 50, 3, 8);
  drawRim(g, 0, 0, 60, 60, 5.4, 6);
  for (const [x, y] of [
    [5, 5],
    [55, 5],
    [5, 55],
    [55, 55],
  ] as const) {
    g.beginPath();
    g.arc(x, y, 3, 0, FULL_CIRCLE);
    g.fillStyle = radialGradient(g, x - 1, y - 1, 3.4, [0, '#ff9a72'], [0.5, '#b52a1c'], [1, '#4a0d0a']);
    g.fill();
    g.lineWidth = 1;
    g.strokeStyle = '#3c210a';
    g.stroke();
  }
});

const checkBoxFrame = createRecipe(26, 26, (g) => {
  traceRoundRect(g, 1, 1, 24, 24, 4);
  g.fillStyle = 'rgba(8,4,4,.85)';
  g.fill();
  drawInnerShadow(g, 2, 2, 22, 22, 3, 5);
  drawRim(g, 0, 0, 26, 26, 2.6, 4);
});

const checkMark = createRecipe(26, 26, (g) => {
  for (const [width, color] of [
    [7, '#2a1004'],
    [4, linearGradient(g, 0, 4, 0, 22, [0, '#fff1bc'], [1, '#e09a34'])],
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

const sliderTrack = createRecipe(64, 14, (g) => {
  traceRoundRect(g, 0.7, 0.7, 62.6, 12.6, 6.3);
  g.fillStyle = 'rgba(8,4,5,.86)';
  g.fill();
  g.lineWidth = 1.4;
  g.strokeStyle = linearGradient(g, 0, 0, 0, 14, [0, '#54391a'], [1, '#a97c3c']);
  g.stroke();
});

const sliderFill = createRecipe(64, 14, (g) => {
  traceRoundRect(g, 2, 2, 60, 10, 5);
  g.fillStyle = linearGradient(g, 0, 2, 0, 12, [0, '#ffe08a'], [0.35, '#f0a236'], [0.7, '#c9641c'], [1, '#8a3410']);
  g.fill();
  g.fillStyle = 'rgba(255,255,236,.55)';
  g.fillRect(7, 3.4, 50, 1.2);
});

const sliderKnob = createRecipe(28, 28, (g) => {
  g.beginPath();
  g.arc(14, 14, 13, 0, FULL_CIRCLE);
  g.fillStyle = OUTLINE_COLOR;
  g.fill();
  g.beginPath();
  g.arc(14, 14, 12, 0, FULL_CIRCLE);
  g.fillStyle = linearGradient(g, 4, 2, 20, 26, [0, '#fff0bc'], [0.45, '#c48d3b'], [1, '#5c3a14']);
  g.fill();
  g.beginPath();
  g.arc(14, 14, 6.4, 0, FULL_CIRCLE);
  g.fillStyle = radialGradient(g, 12, 11, 8, [0, '#ff9d70'], [0.45, '#c23422'], [1, '#5a100d']);
  g.fill();
  g.lineWidth = 1.2;
  g.strokeStyle = '#3a2008';
  g.stroke();
});

const dropDownArrow = createRecipe(22, 22, (g) => {
  g.beginPath();
  g.moveTo(4, 7.5);
  g.lineTo(18, 7.5);
  g.lineTo(11, 16.5);
  g.closePath();
  g.lineJoin = 'round';
  g.lineWidth = 3;
  g.strokeStyle = OUTLINE_COLOR;
  g.stroke();
  g.fillStyle = linearGradient(g, 0, 6, 0, 17, [0, '#fff0bc'], [1, '#c48432']);
  g.fill();
});

const dividerLine = createRecipe(200, 4, (g) => {
  const createFadingGradient = (color: string) =>
    linearGradient(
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
  g.fillStyle = createFadingGradient('214,164,86');
  g.fillRect(0, 1, 200, 1);
  g.fillStyle = createFadingGradient('12,4,4');
  g.fillRect(0, 2, 200, 1);
});

const notificationDot = createRecipe(18, 18, (g) => {
  g.beginPath();
  g.arc(9, 9, 8, 0, FULL_CIRCLE);
  g.fillStyle = '#fff0d0';
  g.fill();
  g.beginPath();
  g.arc(9, 9, 6.4, 0, FULL_CIRCLE);
  g.fillStyle = radialGradient(g, 7, 6, 9, [0, '#ff8a70'], [0.5, '#e02a1c'], [1, '#96100e']);
  g.fill();
});

const styledButton = (...style: ButtonStyle) => createRecipe(120, 40, (g) => drawButtonBody(g, 120, 40, style));

const recipesByName: Record<string, Recipe> = {
  frame: windowFrame,
  title: titleRibbon,
  panel: insetPanel,
  card: card(64, 64),
  field: textField,
  row: listRow,
  'row-on': selectedListRow,
  slot: itemSlot,
  'slot-fine': ornateItemSlot,
  check: checkBoxFrame,
  'check-on': checkMark,
  button: createRecipe(120, 40, (g) => drawButton(g, 120, 40, 'up')),
  'button-down': createRecipe(120, 40, (g) => drawButton(g, 120, 40, 'down')),
  'button-over': styledButton('#ec7a52', '#bb4229', '#9c301e', '#6e1a13', brightBronzeColors, 0.75),
  'button-off': styledButton('#6a6058', '#50483f', '#453e37', '#302b27', grayMetalColors, 0.18),
  plain: styledButton('#6b5342', '#47352a', '#3a2b22', '#261b16', bronzeColors, 0.34),
  'plain-down': styledButton('#1c1310', '#2a1e18', '#33251d', '#443227', dullBronzeColors, 0, true),
  'plain-over': styledButton('#8f7158', '#634a39', '#523c2e', '#38281f', brightBronzeColors, 0.5),
  tab: tab('#4a352a', '#2a1c17', dullBronzeColors, 'rgba(0,0,0,0)'),
  'tab-on': tab('#c9523a', '#7c2318', ['#fff0bc', '#d49b45', '#7b5120'], 'rgba(255,220,130,.9)'),
  close: withFixedState('up', closeButton(40)),
  'close-down': withFixedState('down', closeButton(40)),
  track: sliderTrack,
  fill: sliderFill,
  knob: sliderKnob,
  arrow: dropDownArrow,
  line: dividerLine,
  dot: notificationDot,
};

const recipes = Object.fromEntries(Object.entries(recipesByName).map(([name, recipe]) => [`kit/${name}`, recipe]));

export const jobs = pictureJobs(recipes);
