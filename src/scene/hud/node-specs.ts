import { group, picture } from '../../ui/kit/nodes';

/** A strip at the lower edge, measured from a point 300 above it: the middle of the smallest screen. */
export const atBottom = { size: [1136, 600], edge: { bottom: 0 } } as const;

/** A ball of life or mana; its cover grows from the top as the points fall. */
export const ball = (name: string, image: string, cover: string, x: number, y: number) =>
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
export const drugBar = (name: string, image: string, x: number, y: number) =>
  group(
    name,
    Array.from({ length: 6 }, (_, index) => picture(`Drug_${index}`, image, -125 + 50 * index)),
    { at: [x, y] },
  );
