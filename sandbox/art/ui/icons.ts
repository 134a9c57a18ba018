import type { Canvas } from '@napi-rs/canvas';
import { itemIcons } from '../../data/item-icons';
import { hashText } from '../../data/random';
import { bronzeGradient } from '../kit/lacquer';
import { type Context, FULL_CIRCLE, radialGradient, renderCanvas, traceRoundRect } from '../kit/paint';
import { drawSymbol } from '../kit/symbol';
import type { SymbolName } from '../kit/symbols.data';
import { type ItemIconStyle, itemIconStyles } from './items.data';
import { type SkillElement, type SkillIconStyle, skillIconStyles } from './skills.data';

/** Icons of items and skills, for sheets and for single pictures. */

export const renderItemIcon = (
  { symbol, glowColor, overlaySymbol, ...symbolStyle }: ItemIconStyle,
  size = 50,
): Canvas =>
  renderCanvas(size, size, (g) => {
    if (glowColor) {
      const center = size / 2;
      g.fillStyle = radialGradient(
        g,
        center,
        center,
        center,
        [0, `rgba(${glowColor},.62)`],
        [0.55, `rgba(${glowColor},.3)`],
        [1, `rgba(${glowColor},0)`],
      );
      g.fillRect(0, 0, size, size);
    }
    drawSymbol(g, symbol, size * 0.06, size * 0.06, size * 0.88, symbolStyle);
    if (overlaySymbol) drawSymbol(g, overlaySymbol, size * 0.24, size * 0.24, size * 0.52, { main: 'gold' });
  });

/** The icon of an item by its `Looks`. */
export const renderItemIconByLooks = (looks: number, size?: number) => {
  const name = itemIcons[looks];
  return name && renderItemIcon(itemIconStyles[name], size);
};

const elementBackgrounds: Record<SkillElement, readonly [center: string, edge: string]> = {
  steel: ['#7b8796', '#1d232c'],
  fire: ['#c4471c', '#2e0a06'],
  ice: ['#2c79b8', '#071d38'],
  thunder: ['#6a4fc0', '#140c38'],
  life: ['#3c9150', '#07260f'],
  venom: ['#6c8a22', '#141f05'],
  spirit: ['#8a3c9c', '#220a2c'],
  earth: ['#a06a2c', '#2a1506'],
};
const elements = Object.keys(elementBackgrounds) as SkillElement[];
/** For skills that aren't in `skillIconStyles`. */
const fallbackSymbols = [
  'burst',
  'slash',
  'wind',
  'flame',
  'bolt',
  'shards',
  'soul',
  'ward',
  'crescent',
  'star',
] as const;

/** A skill that isn't in `skillIconStyles` gets a random icon, but always the same. */
const getSkillIconStyle = (effectNumber: number): SkillIconStyle =>
  skillIconStyles[effectNumber] ?? {
    symbol: fallbackSymbols[hashText(`sign${effectNumber}`) % fallbackSymbols.length] ?? 'burst',
    element: elements[hashText(`ground${effectNumber}`) % elements.length] ?? 'steel',
  };

/** Icon number = 2 × effect number. The odd number after it is the same icon, darkened for the cooldown. */
export const renderSkillIcon = (iconNumber: number, shape: IconShape, size: number): Canvas => {
  const style = getSkillIconStyle(Math.floor(iconNumber / 2));
  return renderFramedIcon(style, { shape, size, isDarkened: iconNumber % 2 === 1 });
};

export const renderBuffIcon = (symbol: SymbolName, element: SkillElement) =>
  renderFramedIcon({ symbol, element }, { shape: 'square', size: 40, isDarkened: false });

type IconShape = 'round' | 'square';

interface IconFrame {
  shape: IconShape;
  size: number;
  isDarkened: boolean;
}

/** A symbol on the colours of its element, in a bronze frame. */
const renderFramedIcon = (
  { symbol, element, main: mainMaterial }: SkillIconStyle,
  { shape, size, isDarkened }: IconFrame,
): Canvas =>
  renderCanvas(size, size, (g) => {
    const [centerColor, edgeColor] = elementBackgrounds[element];
    const center = size / 2;
    const traceOutline = (inset: number) => {
      if (shape === 'round') {
        g.beginPath();
        g.arc(center, center, center - inset, 0, FULL_CIRCLE);
      } else traceRoundRect(g, inset, inset, size - 2 * inset, size - 2 * inset, 7 - inset);
    };
    traceOutline(0.5);
    g.fillStyle = '#150906';
    g.fill();
    traceOutline(1.5);
    g.fillStyle = bronzeGradient(g, 0, size);
    g.fill();
    traceOutline(3.5);
    g.fillStyle = radialGradient(g, size * 0.4, size * 0.34, size * 0.72, [0, centerColor], [1, edgeColor]);
    g.fill();
    g.save();
    g.clip();
    drawRays(g, center, size);
    const symbolSize = size * (shape === 'round' ? 0.62 : 0.7);
    const symbolLeft = center - symbolSize / 2;
    drawSymbol(g, symbol, symbolLeft, symbolLeft, symbolSize, mainMaterial ? { main: mainMaterial } : {});
    if (isDarkened) {
      g.fillStyle = 'rgba(12,8,12,.58)';
      g.fillRect(0, 0, size, size);
    }
    g.restore();
  });

const drawRays = (g: Context, center: number, length: number) => {
  const rayCount = 8;
  const rayWidthRadians = 0.36;
  g.fillStyle = 'rgba(255,240,210,.07)';
  for (let i = 0; i < rayCount; i++) {
    const angle = (i / rayCount) * FULL_CIRCLE;
    g.beginPath();
    g.moveTo(center, center);
    g.lineTo(center + Math.cos(angle) * length, center + Math.sin(angle) * length);
    g.lineTo(center + Math.cos(angle + rayWidthRadians) * length, center + Math.sin(angle + rayWidthRadians) * length);
    g.fill();
  }
};
