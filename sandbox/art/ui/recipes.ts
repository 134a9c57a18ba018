import type { Canvas } from '@napi-rs/canvas';
import {
  type ButtonColor,
  bronzeGradient,
  type ControlState,
  drawButton,
  drawGoldText,
  drawInsetField,
  drawLacquer,
  drawMedallion,
  drawPanel,
  drawTitleBanner,
  drawVerticalGoldText,
  drawWindowFrame,
} from '../kit/lacquer';
import { bronzeColors, OUTLINE_COLOR } from '../kit/metal';
import {
  type Context,
  FULL_CIRCLE,
  linearGradient,
  paintAndRestore,
  radialGradient,
  renderCanvas,
  traceRoundRect,
} from '../kit/paint';
import { drawSymbol, type SymbolStyle } from '../kit/symbol';
import type { SymbolName } from '../kit/symbols.data';

/** Draws one picture; `state` is "down" for its pressed, ticked or chosen version. */
export type Recipe = (state: ControlState) => Canvas;

/** A recipe from a painting function; `w` and `h` are the picture's size in pixels. */
export const createRecipe =
  (w: number, h: number, paint: (g: Context, state: ControlState) => void): Recipe =>
  (state) =>
    renderCanvas(w, h, (g) => paint(g, state));

/** Always draws the same state, whatever the file's name says: for pairs that aren't named "…" and "… (2)". */
export const withFixedState =
  (state: ControlState, recipe: Recipe): Recipe =>
  () =>
    recipe(state);

/** A button whose two files end in "_select" at rest and "_disable" while pressed. */
export const buttonStateFiles = (path: string, recipe: Recipe) => ({
  [`${path}_select`]: withFixedState('up', recipe),
  [`${path}_disable`]: withFixedState('down', recipe),
});

/** A tab whose two files end in "_disable" at rest and "_select" when chosen. */
export const tabStateFiles = (path: string, recipe: Recipe) => ({
  [`${path}_disable`]: withFixedState('up', recipe),
  [`${path}_select`]: withFixedState('down', recipe),
});

// Windows and their fields.

export interface WindowPanelOptions {
  /** Words on the banner; an empty text leaves the banner free for a label. */
  title?: string;
  /** Inset fields for text or lists. */
  fields?: readonly (readonly [x: number, y: number, width: number, height: number])[];
}

export const windowPanel = (w: number, h: number, { title, fields = [] }: WindowPanelOptions = {}): Recipe =>
  createRecipe(w, h, (g) => {
    drawWindowFrame(g, w, h);
    for (const [x, y, width, height] of fields) drawInsetField(g, x, y, width, height);
    if (title !== undefined) drawTitleBanner(g, w / 2, 2, title, Math.min(20, 12 + w / 60));
  });

/** A small framed plate, made to be stretched. */
export const card = (w: number, h: number): Recipe => createRecipe(w, h, (g) => drawPanel(g, 0, 0, w, h, 2.5, 5));

/** The dark field behind a text or a list. */
export const insetField = (w: number, h: number): Recipe =>
  createRecipe(w, h, (g) => drawInsetField(g, 1, 1, w - 2, h - 2, 4));

/** A row of a list; lit when chosen. */
export const listRow = (w: number, h: number): Recipe =>
  createRecipe(w, h, (g, state) => {
    drawLacquer(g, 1, 1, w - 2, h - 2, 4);
    traceRoundRect(g, 1.5, 1.5, w - 3, h - 3, 4);
    g.fillStyle = state === 'down' ? 'rgba(226,140,50,.3)' : 'rgba(255,200,140,.05)';
    g.fill();
    g.lineWidth = state === 'down' ? 2 : 1;
    g.strokeStyle = state === 'down' ? '#ffd277' : '#70502a';
    g.stroke();
  });

/** A bright frame that lies over a chosen slot or row. */
export const selectionFrame = (w: number, h: number): Recipe =>
  createRecipe(w, h, (g) => {
    traceRoundRect(g, 2, 2, w - 4, h - 4, 5);
    g.fillStyle = linearGradient(
      g,
      0,
      0,
      0,
      h,
      [0, 'rgba(255,210,110,.28)'],
      [0.5, 'rgba(255,170,60,.10)'],
      [1, 'rgba(255,200,100,.25)'],
    );
    g.fill();
    g.lineWidth = 3;
    g.strokeStyle = 'rgba(60,20,5,.8)';
    g.stroke();
    g.lineWidth = 1.8;
    g.strokeStyle = '#ffdc82';
    g.stroke();
  });

/** A line that fades at both ends. */
export const divider = (w: number, h: number): Recipe =>
  createRecipe(w, h, (g) => {
    const isHorizontal = w >= h;
    const fadingGradient = (color: string) =>
      linearGradient(
        g,
        0,
        0,
        isHorizontal ? w : 0,
        isHorizontal ? 0 : h,
        [0, `rgba(${color},0)`],
        [0.15, `rgba(${color},.9)`],
        [0.85, `rgba(${color},.9)`],
        [1, `rgba(${color},0)`],
      );
    g.fillStyle = fadingGradient('20,8,5');
    g.fillRect(0, 0, w, h);
    g.fillStyle = fadingGradient('205,155,75');
    if (isHorizontal) g.fillRect(0, (h - 1) / 2, w, 1.2);
    else g.fillRect((w - 1) / 2, 0, 1.2, h);
  });

// Buttons.

const buttonFontSize = (h: number) => Math.min(22, Math.max(12, Math.round(h * 0.5)));

/** A button with its label, or without one where the window puts a text on it. */
export const button = (w: number, h: number, label = '', color: ButtonColor = 'red'): Recipe =>
  createRecipe(w, h, (g, state) => {
    drawButton(g, w, h, state, color);
    const isSunken = state === 'down' && color === 'red';
    if (label)
      drawGoldText(g, label, w / 2, h / 2 + (isSunken ? 1 : 0), buttonFontSize(h), { dim: isSunken, maxWidth: w - 14 });
  });

/** A tab is dark until it is chosen. */
export const tab = (w: number, h: number, label = ''): Recipe =>
  createRecipe(w, h, (g, state) => {
    drawButton(g, w, h, state, 'dark');
    if (!label) return;
    const textStyle = { dim: state === 'up', maxWidth: w - 12 };
    const isVertical = h > w * 1.4;
    if (isVertical) {
      const fontSize = Math.min(18, Math.floor((h - 12) / (label.length * 1.14)), w - 11);
      drawVerticalGoldText(g, label, w / 2, h / 2, fontSize, textStyle);
    } else drawGoldText(g, label, w / 2, h / 2, buttonFontSize(h), textStyle);
  });

interface RotatedSymbolStyle extends SymbolStyle {
  /** In degrees, clockwise. */
  rotationDegrees?: number;
}

/** A square button with a symbol. */
export const iconButton = (
  w: number,
  h: number,
  symbol: SymbolName,
  style: RotatedSymbolStyle & { buttonColor?: ButtonColor } = {},
): Recipe =>
  createRecipe(w, h, (g, state) => {
    drawButton(g, w, h, state, style.buttonColor);
    const size = Math.min(w, h) * 0.58;
    paintAndRestore(g, () => {
      g.translate(w / 2, h / 2 + (state === 'down' ? 1 : 0));
      g.rotate(((style.rotationDegrees ?? 0) * Math.PI) / 180);
      // A dark button lights up when chosen, so its symbol isn't dimmed.
      if (state === 'down' && style.buttonColor !== 'dark') g.globalAlpha = 0.75;
      drawSymbol(g, symbol, -size / 2, -size / 2, size, style);
    });
  });

/** A round button of the screen's edge: a symbol on a medallion, its label on the lower rim. */
export const roundButton = (size: number, symbol: SymbolName, label = '', style: SymbolStyle = {}): Recipe =>
  createRecipe(size, size + (label ? 6 : 0), (g, state) => {
    const center = size / 2;
    drawMedallion(g, center, center, center - 1, state);
    const symbolSize = size * (label ? 0.52 : 0.58);
    if (state === 'down') g.globalAlpha = 0.8;
    const symbolLeft = center - symbolSize / 2;
    drawSymbol(g, symbol, symbolLeft, symbolLeft - (label ? size * 0.07 : 0), symbolSize, style);
    if (label) drawGoldText(g, label, center, size - 6, Math.min(16, Math.max(12, size * 0.24)), { maxWidth: size });
  });

/** A symbol alone. */
export const icon = (size: number, symbol: SymbolName, style: RotatedSymbolStyle = {}): Recipe =>
  createRecipe(size, size, (g) => {
    g.translate(size / 2, size / 2);
    g.rotate(((style.rotationDegrees ?? 0) * Math.PI) / 180);
    drawSymbol(g, symbol, 2 - size / 2, 2 - size / 2, size - 4, style);
  });

/** Golden words without a background. */
export const textLabel = (text: string, fontSize: number, width = text.length * fontSize * 1.06 + 10): Recipe =>
  createRecipe(width, fontSize * 1.5, (g, state) =>
    drawGoldText(g, text, width / 2, fontSize * 0.75, fontSize, { dim: state === 'down' }),
  );

export const checkBox = (size: number): Recipe =>
  createRecipe(size, size, (g, state) => {
    traceRoundRect(g, 0.5, 0.5, size - 1, size - 1, 4);
    g.fillStyle = bronzeGradient(g, 0, size);
    g.fill();
    drawInsetField(g, 2.5, 2.5, size - 5, size - 5, 2.5, '#1b0d0b');
    if (state === 'down') drawSymbol(g, 'tick', size * 0.12, size * 0.08, size * 0.8);
  });

/** A red stone in a bronze ring, with a cross. */
export const closeButton = (size: number): Recipe =>
  createRecipe(size, size, (g, state) => {
    const isDown = state === 'down';
    const fillDisc = (radius: number, fillStyle: string | CanvasGradient) => {
      g.beginPath();
      g.arc(20, 20, radius, 0, FULL_CIRCLE);
      g.fillStyle = fillStyle;
      g.fill();
    };
    // The numbers below are for a button of 40 by 40 pixels.
    g.scale(size / 40, size / 40);
    fillDisc(19, OUTLINE_COLOR);
    fillDisc(18, linearGradient(g, 0, 2, 0, 38, [0, bronzeColors[0]], [0.5, bronzeColors[1]], [1, bronzeColors[2]]));
    fillDisc(14.4, OUTLINE_COLOR);
    fillDisc(
      13.6,
      isDown
        ? radialGradient(g, 20, 24, 15, [0, '#7a1c16'], [1, '#2c0809'])
        : radialGradient(g, 16, 13, 20, [0, '#d8513a'], [0.55, '#8f2219'], [1, '#4c0e0d']),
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

// Slots.

/** An item's slot; an empty one may show the outline of what belongs there. */
export const itemSlot = (size: number, placeholderSymbol?: SymbolName): Recipe =>
  createRecipe(size, size, (g, state) => {
    traceRoundRect(g, 0.5, 0.5, size - 1, size - 1, 5);
    g.fillStyle = OUTLINE_COLOR;
    g.fill();
    traceRoundRect(g, 1.5, 1.5, size - 3, size - 3, 4);
    g.fillStyle =
      state === 'down'
        ? linearGradient(g, 0, 0, 0, size, [0, '#fff3bf'], [0.5, '#ffb63e'], [1, '#ffe49a'])
        : bronzeGradient(g, 0, size);
    g.fill();
    traceRoundRect(g, 4, 4, size - 8, size - 8, 2.5);
    g.fillStyle = radialGradient(
      g,
      size / 2,
      size * 0.4,
      size * 0.75,
      [0, '#3d2722'],
      [0.7, '#1d100f'],
      [1, '#100808'],
    );
    g.fill();
    g.lineWidth = 1;
    g.strokeStyle = 'rgba(0,0,0,.8)';
    g.stroke();
    if (placeholderSymbol) drawSymbol(g, placeholderSymbol, size * 0.2, size * 0.2, size * 0.6, { engraved: true });
  });

/** A slot that is not open yet. */
export const lockedItemSlot = (size: number): Recipe =>
  createRecipe(size, size, (g) => {
    g.drawImage(itemSlot(size)('up'), 0, 0);
    g.fillStyle = 'rgba(0,0,0,.4)';
    g.fillRect(4, 4, size - 8, size - 8);
    drawSymbol(g, 'lock', size * 0.28, size * 0.26, size * 0.44, { main: 'copper', second: 'iron' });
  });

// Bars.

const liquidColors = {
  red: ['#ff9a82', '#d42f22', '#7d0e10'],
  blue: ['#9bd0ff', '#2c74d6', '#123076'],
  green: ['#c4f5a0', '#48a53c', '#1b5420'],
  gold: ['#fff0b0', '#e5a536', '#8a5312'],
  purple: ['#e9b9ff', '#9a3fd0', '#431468'],
} as const;
export type LiquidColor = keyof typeof liquidColors;

/** The filled part of a bar, without a border so that any width looks right. */
export const barFill = (w: number, h: number, color: LiquidColor): Recipe =>
  createRecipe(w, h, (g) => {
    const [highlight, base, shadow] = liquidColors[color];
    g.fillStyle = linearGradient(g, 0, 0, 0, h, [0, base], [0.22, highlight], [0.5, base], [1, shadow]);
    traceRoundRect(g, 0, 0, w, h, Math.min(3, h / 3));
    g.fill();
  });

/** The empty bar behind a fill. */
export const barTrack = (w: number, h: number): Recipe =>
  createRecipe(w, h, (g) => {
    traceRoundRect(g, 0.5, 0.5, w - 1, h - 1, Math.min(6, h / 2));
    g.fillStyle = bronzeGradient(g, 0, h);
    g.fill();
    const borderWidth = Math.min(2.5, h * 0.2);
    drawInsetField(
      g,
      borderWidth,
      borderWidth,
      w - 2 * borderWidth,
      h - 2 * borderWidth,
      Math.min(4, h / 2),
      '#140a09',
    );
  });

/** The knob of a slider. */
export const sliderKnob = (size: number): Recipe =>
  createRecipe(size, size, (g, state) => {
    drawMedallion(g, size / 2, size / 2, size / 2 - 0.5, state);
    drawSymbol(g, 'gem', size * 0.3, size * 0.32, size * 0.4, { main: state === 'up' ? 'red' : 'fire' });
  });

/** A ball of liquid that fills its square: the bronze frame in front of it cuts it round. */
export const liquidOrb = (size: number, color: LiquidColor): Recipe =>
  createRecipe(size, size, (g) => {
    const [highlight, base, shadow] = liquidColors[color];
    g.fillStyle = radialGradient(
      g,
      size * 0.4,
      size * 0.36,
      size * 0.72,
      [0, highlight],
      [0.3, base],
      [0.8, shadow],
      [1, '#12060a'],
    );
    g.fillRect(0, 0, size, size);
    g.fillStyle = 'rgba(255,255,255,.3)';
    g.beginPath();
    g.ellipse(size * 0.36, size * 0.22, size * 0.2, size * 0.09, -0.5, 0, FULL_CIRCLE);
    g.fill();
  });
