import type { Canvas } from '@napi-rs/canvas';
import { itemIcons } from '../../data/item-icons';
import { hashText } from '../../data/random';
import { bronze } from '../kit/lacquer';
import { type Context, draw, FULL_CIRCLE, radialGradient, roundRect } from '../kit/paint';
import { symbol } from '../kit/symbol';
import type { SymbolName } from '../kit/symbols.data';
import { type ItemLook, itemLooks } from './items.data';
import { type Element, type SkillLook, skillLooks } from './skills.data';

/** Icons of items and skills, for sheets and for single pictures. */

export const itemIcon = ({ symbol: name, aura, sign, ...look }: ItemLook, size = 50): Canvas =>
  draw(size, size, (g) => {
    if (aura) {
      const c = size / 2;
      g.fillStyle = radialGradient(
        g,
        c,
        c,
        c,
        [0, `rgba(${aura},.62)`],
        [0.55, `rgba(${aura},.3)`],
        [1, `rgba(${aura},0)`],
      );
      g.fillRect(0, 0, size, size);
    }
    symbol(g, name, size * 0.06, size * 0.06, size * 0.88, look);
    if (sign) symbol(g, sign, size * 0.24, size * 0.24, size * 0.52, { main: 'gold' });
  });

/** The icon of an item by its `Looks`. */
export const itemIconByLooks = (looks: number, size?: number) => {
  const name = itemIcons[looks];
  return name && itemIcon(itemLooks[name], size);
};

const grounds: Record<Element, readonly [lit: string, dark: string]> = {
  steel: ['#7b8796', '#1d232c'],
  fire: ['#c4471c', '#2e0a06'],
  ice: ['#2c79b8', '#071d38'],
  thunder: ['#6a4fc0', '#140c38'],
  life: ['#3c9150', '#07260f'],
  venom: ['#6c8a22', '#141f05'],
  spirit: ['#8a3c9c', '#220a2c'],
  earth: ['#a06a2c', '#2a1506'],
};
const elements = Object.keys(grounds) as Element[];
/** Symbols for skills that have no look of their own. */
const spareSymbols = ['burst', 'slash', 'wind', 'flame', 'bolt', 'shards', 'soul', 'ward', 'crescent', 'star'] as const;

/** The look of a skill's icon. A skill without a look of its own gets a random one, but always the same. */
const skillLookOf = (effect: number): SkillLook =>
  skillLooks[effect] ?? {
    symbol: spareSymbols[hashText(`sign${effect}`) % spareSymbols.length] ?? 'burst',
    element: elements[hashText(`ground${effect}`) % elements.length] ?? 'steel',
  };

/** Icon number = 2 × effect number. The odd number after it is the same icon, darkened for the cooldown. */
export const skillIcon = (number: number, shape: Shape, size: number): Canvas => {
  const look = skillLookOf(Math.floor(number / 2));
  return badge(look, { shape, size, isDarkened: number % 2 === 1 });
};

export const buffIcon = (name: SymbolName, element: Element) =>
  badge({ symbol: name, element }, { shape: 'square', size: 40, isDarkened: false });

type Shape = 'round' | 'square';

interface Badge {
  shape: Shape;
  size: number;
  isDarkened: boolean;
}

const badge = ({ symbol: name, element, main }: SkillLook, { shape, size, isDarkened }: Badge): Canvas =>
  draw(size, size, (g) => {
    const [lit, dark] = grounds[element];
    const middle = size / 2;
    const outline = (inset: number) => {
      if (shape === 'round') {
        g.beginPath();
        g.arc(middle, middle, middle - inset, 0, FULL_CIRCLE);
      } else roundRect(g, inset, inset, size - 2 * inset, size - 2 * inset, 7 - inset);
    };
    outline(0.5);
    g.fillStyle = '#150906';
    g.fill();
    outline(1.5);
    g.fillStyle = bronze(g, 0, size);
    g.fill();
    outline(3.5);
    g.fillStyle = radialGradient(g, size * 0.4, size * 0.34, size * 0.72, [0, lit], [1, dark]);
    g.fill();
    g.save();
    g.clip();
    rays(g, middle, size);
    const symbolSize = size * (shape === 'round' ? 0.62 : 0.7);
    const corner = middle - symbolSize / 2;
    symbol(g, name, corner, corner, symbolSize, main ? { main } : {});
    if (isDarkened) {
      g.fillStyle = 'rgba(12,8,12,.58)';
      g.fillRect(0, 0, size, size);
    }
    g.restore();
  });

const rays = (g: Context, centre: number, size: number) => {
  g.fillStyle = 'rgba(255,240,210,.07)';
  for (let i = 0; i < 8; i++) {
    const angle = (i / 8) * Math.PI * 2;
    g.beginPath();
    g.moveTo(centre, centre);
    g.lineTo(centre + Math.cos(angle) * size, centre + Math.sin(angle) * size);
    g.lineTo(centre + Math.cos(angle + 0.36) * size, centre + Math.sin(angle + 0.36) * size);
    g.fill();
  }
};
