import type { LabelSpec } from '../../engine/label';
import type { NodeSpec } from '../../engine/layout';

/** Short ways to write what the main screen has most of. Places are those of the node's middle. */

export const picture = (name: string, image: string, x = 0, y = 0, more: Partial<NodeSpec> = {}): NodeSpec => ({
  name,
  image: `${image}.png`,
  at: [x, y],
  ...more,
});

/** A picture that can be pressed. */
export const button = (name: string, image: string, x = 0, y = 0, more: Partial<NodeSpec> = {}): NodeSpec =>
  picture(name, image, x, y, { button: {}, ...more });

const outline = { color: '#1d0a05', width: 3 };

export const text = (name: string, x: number, y: number, label: LabelSpec, more: Partial<NodeSpec> = {}): NodeSpec => ({
  name,
  at: [x, y],
  label: { size: 14, color: '#f2dcae', outline, ...label },
  ...more,
});

export const group = (name: string, children: readonly NodeSpec[], more: Partial<NodeSpec> = {}): NodeSpec => ({
  name,
  children,
  ...more,
});

/** A strip at the lower edge, measured from a point 300 above it: the middle of the smallest screen. */
export const atBottom = { size: [1136, 600], edge: { bottom: 0 } } as const;

/** A ball of life or mana; its cover grows from the top as the points fall. */
export const ball = (name: string, image: string, cover: string, x: number, y: number): NodeSpec =>
  picture(name, image, x, y, {
    size: [84, 80],
    mask: { shape: 'ellipse' },
    children: [
      {
        name: cover,
        at: [0, 40],
        anchor: [0.5, 1],
        size: [84, 0],
        image: { image: 'GameScene/000000.png', fixed: true },
      },
    ],
  });

/** The six places of the drug bar. */
export const drugBar = (name: string, image: string, x: number, y: number): NodeSpec =>
  group(
    name,
    Array.from({ length: 6 }, (_, index) => picture(`Drug_${index}`, image, -125 + 50 * index)),
    { at: [x, y] },
  );
