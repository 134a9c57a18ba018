import type { Canvas } from '@napi-rs/canvas';
import {
  banner,
  bronze,
  buttonBody,
  type Face,
  goldColumn,
  goldText,
  hollow,
  lacquer,
  medallion,
  plate,
  type State,
  windowFrame,
} from '../kit/lacquer';
import { bronzeRim, ink } from '../kit/metal';
import {
  type Context,
  draw,
  FULL_CIRCLE,
  linearGradient,
  paintAndRestore,
  radialGradient,
  roundRect,
} from '../kit/paint';
import { type SymbolLook, symbol } from '../kit/symbol';
import type { SymbolName } from '../kit/symbols.data';

/** Draws one picture; `state` is "down" for the pressed, ticked or chosen twin. */
export type Recipe = (state: State) => Canvas;

/** A recipe from a painting function; `w` and `h` are the picture's size in pixels. */
export const painted =
  (w: number, h: number, paint: (g: Context, state: State) => void): Recipe =>
  (state) =>
    draw(w, h, (g) => paint(g, state));

/** Always draws the same state, whatever the file's name says: for pairs that aren't named "…" and "… (2)". */
export const always =
  (state: State, recipe: Recipe): Recipe =>
  () =>
    recipe(state);

/** A button whose two files end in "_select" at rest and "_disable" while pressed. */
export const dullWhenPressed = (path: string, recipe: Recipe) => ({
  [`${path}_select`]: always('up', recipe),
  [`${path}_disable`]: always('down', recipe),
});

/** A tab whose two files end in "_disable" at rest and "_select" when chosen. */
export const litWhenChosen = (path: string, recipe: Recipe) => ({
  [`${path}_disable`]: always('up', recipe),
  [`${path}_select`]: always('down', recipe),
});

// Windows and their fields.

export interface PanelLook {
  /** Words on the banner; an empty text leaves the banner free for a label. */
  title?: string;
  /** Sunken fields: x, y, width, height. */
  fields?: readonly (readonly [number, number, number, number])[];
}

export const panel = (w: number, h: number, { title, fields = [] }: PanelLook = {}): Recipe =>
  painted(w, h, (g) => {
    windowFrame(g, w, h);
    for (const [x, y, width, height] of fields) hollow(g, x, y, width, height);
    if (title !== undefined) banner(g, w / 2, 2, title, Math.min(20, 12 + w / 60));
  });

/** A small framed plate, made to be stretched. */
export const card = (w: number, h: number): Recipe => painted(w, h, (g) => plate(g, 0, 0, w, h, 2.5, 5));

/** A sunken field for text or a list. */
export const field = (w: number, h: number): Recipe => painted(w, h, (g) => hollow(g, 1, 1, w - 2, h - 2, 4));

/** A row of a list; lit when chosen. */
export const row = (w: number, h: number): Recipe =>
  painted(w, h, (g, state) => {
    lacquer(g, 1, 1, w - 2, h - 2, 4);
    roundRect(g, 1.5, 1.5, w - 3, h - 3, 4);
    g.fillStyle = state === 'down' ? 'rgba(226,140,50,.3)' : 'rgba(255,200,140,.05)';
    g.fill();
    g.lineWidth = state === 'down' ? 2 : 1;
    g.strokeStyle = state === 'down' ? '#ffd277' : '#70502a';
    g.stroke();
  });

/** A bright frame that lies over a chosen slot or row. */
export const marker = (w: number, h: number): Recipe =>
  painted(w, h, (g) => {
    roundRect(g, 2, 2, w - 4, h - 4, 5);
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
  painted(w, h, (g) => {
    const isLevel = w >= h;
    const fade = (color: string) =>
      linearGradient(
        g,
        0,
        0,
        isLevel ? w : 0,
        isLevel ? 0 : h,
        [0, `rgba(${color},0)`],
        [0.15, `rgba(${color},.9)`],
        [0.85, `rgba(${color},.9)`],
        [1, `rgba(${color},0)`],
      );
    g.fillStyle = fade('20,8,5');
    g.fillRect(0, 0, w, h);
    g.fillStyle = fade('205,155,75');
    if (isLevel) g.fillRect(0, (h - 1) / 2, w, 1.2);
    else g.fillRect((w - 1) / 2, 0, 1.2, h);
  });

// Buttons.

const textSize = (h: number) => Math.min(22, Math.max(12, Math.round(h * 0.5)));

/** A button with its word, or without one where a label lies on it. */
export const button = (w: number, h: number, word = '', face: Face = 'red'): Recipe =>
  painted(w, h, (g, state) => {
    buttonBody(g, w, h, state, face);
    const isSunken = state === 'down' && face === 'red';
    if (word) goldText(g, word, w / 2, h / 2 + (isSunken ? 1 : 0), textSize(h), { dim: isSunken, maxWidth: w - 14 });
  });

/** A tab is dark until it is chosen. */
export const tab = (w: number, h: number, word = ''): Recipe =>
  painted(w, h, (g, state) => {
    buttonBody(g, w, h, state, 'dark');
    if (!word) return;
    const look = { dim: state === 'up', within: w - 12 };
    const isUpright = h > w * 1.4;
    if (isUpright) {
      const size = Math.min(18, Math.floor((h - 12) / (word.length * 1.14)), w - 11);
      goldColumn(g, word, w / 2, h / 2, size, look);
    } else goldText(g, word, w / 2, h / 2, textSize(h), look);
  });

interface TurnedSymbol extends SymbolLook {
  /** In degrees, clockwise. */
  turn?: number;
}

/** A square button with a symbol. */
export const iconButton = (w: number, h: number, name: SymbolName, look: TurnedSymbol & { face?: Face } = {}): Recipe =>
  painted(w, h, (g, state) => {
    buttonBody(g, w, h, state, look.face);
    const size = Math.min(w, h) * 0.58;
    paintAndRestore(g, () => {
      g.translate(w / 2, h / 2 + (state === 'down' ? 1 : 0));
      g.rotate(((look.turn ?? 0) * Math.PI) / 180);
      if (state === 'down' && look.face !== 'dark') g.globalAlpha = 0.75;
      symbol(g, name, -size / 2, -size / 2, size, look);
    });
  });

/** A round button of the screen's edge: a symbol on a medallion, its word on the lower rim. */
export const roundButton = (size: number, name: SymbolName, word = '', look: SymbolLook = {}): Recipe =>
  painted(size, size + (word ? 6 : 0), (g, state) => {
    const middle = size / 2;
    medallion(g, middle, middle, middle - 1, state);
    const symbolSize = size * (word ? 0.52 : 0.58);
    if (state === 'down') g.globalAlpha = 0.8;
    const corner = middle - symbolSize / 2;
    symbol(g, name, corner, corner - (word ? size * 0.07 : 0), symbolSize, look);
    if (word) goldText(g, word, middle, size - 6, Math.min(16, Math.max(12, size * 0.24)), { maxWidth: size });
  });

/** A symbol alone. */
export const icon = (size: number, name: SymbolName, look: TurnedSymbol = {}): Recipe =>
  painted(size, size, (g) => {
    g.translate(size / 2, size / 2);
    g.rotate(((look.turn ?? 0) * Math.PI) / 180);
    symbol(g, name, 2 - size / 2, 2 - size / 2, size - 4, look);
  });

/** Golden words without a background. */
export const words = (text: string, size: number, width = text.length * size * 1.06 + 10): Recipe =>
  painted(width, size * 1.5, (g, state) => goldText(g, text, width / 2, size * 0.75, size, { dim: state === 'down' }));

export const checkBox = (size: number): Recipe =>
  painted(size, size, (g, state) => {
    roundRect(g, 0.5, 0.5, size - 1, size - 1, 4);
    g.fillStyle = bronze(g, 0, size);
    g.fill();
    hollow(g, 2.5, 2.5, size - 5, size - 5, 2.5, '#1b0d0b');
    if (state === 'down') symbol(g, 'tick', size * 0.12, size * 0.08, size * 0.8);
  });

/** A red stone in a bronze ring, with a cross. */
export const closeButton = (size: number): Recipe =>
  painted(size, size, (g, state) => {
    const isDown = state === 'down';
    const disc = (radius: number, fill: string | CanvasGradient) => {
      g.beginPath();
      g.arc(20, 20, radius, 0, FULL_CIRCLE);
      g.fillStyle = fill;
      g.fill();
    };
    // The numbers below are for a button of 40 by 40 pixels.
    g.scale(size / 40, size / 40);
    disc(19, ink);
    disc(18, linearGradient(g, 0, 2, 0, 38, [0, bronzeRim[0]], [0.5, bronzeRim[1]], [1, bronzeRim[2]]));
    disc(14.4, ink);
    disc(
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
export const slot = (size: number, name?: SymbolName): Recipe =>
  painted(size, size, (g, state) => {
    roundRect(g, 0.5, 0.5, size - 1, size - 1, 5);
    g.fillStyle = '#120705';
    g.fill();
    roundRect(g, 1.5, 1.5, size - 3, size - 3, 4);
    g.fillStyle =
      state === 'down'
        ? linearGradient(g, 0, 0, 0, size, [0, '#fff3bf'], [0.5, '#ffb63e'], [1, '#ffe49a'])
        : bronze(g, 0, size);
    g.fill();
    roundRect(g, 4, 4, size - 8, size - 8, 2.5);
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
    if (name) symbol(g, name, size * 0.2, size * 0.2, size * 0.6, { engraved: true });
  });

/** A slot that is not open yet. */
export const lockedSlot = (size: number): Recipe =>
  painted(size, size, (g) => {
    g.drawImage(slot(size)('up'), 0, 0);
    g.fillStyle = 'rgba(0,0,0,.4)';
    g.fillRect(4, 4, size - 8, size - 8);
    symbol(g, 'lock', size * 0.28, size * 0.26, size * 0.44, { main: 'copper', second: 'iron' });
  });

// Bars.

const liquids = {
  red: ['#ff9a82', '#d42f22', '#7d0e10'],
  blue: ['#9bd0ff', '#2c74d6', '#123076'],
  green: ['#c4f5a0', '#48a53c', '#1b5420'],
  gold: ['#fff0b0', '#e5a536', '#8a5312'],
  purple: ['#e9b9ff', '#9a3fd0', '#431468'],
} as const;
export type Liquid = keyof typeof liquids;

/** The filled part of a bar, without a border so that any width looks right. */
export const fill = (w: number, h: number, liquid: Liquid): Recipe =>
  painted(w, h, (g) => {
    const [lit, base, shade] = liquids[liquid];
    g.fillStyle = linearGradient(g, 0, 0, 0, h, [0, base], [0.22, lit], [0.5, base], [1, shade]);
    roundRect(g, 0, 0, w, h, Math.min(3, h / 3));
    g.fill();
  });

/** The empty bar behind a fill. */
export const trough = (w: number, h: number): Recipe =>
  painted(w, h, (g) => {
    roundRect(g, 0.5, 0.5, w - 1, h - 1, Math.min(6, h / 2));
    g.fillStyle = bronze(g, 0, h);
    g.fill();
    const edge = Math.min(2.5, h * 0.2);
    hollow(g, edge, edge, w - 2 * edge, h - 2 * edge, Math.min(4, h / 2), '#140a09');
  });

/** The knob of a slider. */
export const knob = (size: number): Recipe =>
  painted(size, size, (g, state) => {
    medallion(g, size / 2, size / 2, size / 2 - 0.5, state);
    symbol(g, 'gem', size * 0.3, size * 0.32, size * 0.4, { main: state === 'up' ? 'red' : 'fire' });
  });

/** A ball of liquid that fills its square: the bronze frame in front of it cuts it round. */
export const globe = (size: number, liquid: Liquid): Recipe =>
  painted(size, size, (g) => {
    const [lit, base, shade] = liquids[liquid];
    g.fillStyle = radialGradient(
      g,
      size * 0.4,
      size * 0.36,
      size * 0.72,
      [0, lit],
      [0.3, base],
      [0.8, shade],
      [1, '#12060a'],
    );
    g.fillRect(0, 0, size, size);
    g.fillStyle = 'rgba(255,255,255,.3)';
    g.beginPath();
    g.ellipse(size * 0.36, size * 0.22, size * 0.2, size * 0.09, -0.5, 0, FULL_CIRCLE);
    g.fill();
  });
