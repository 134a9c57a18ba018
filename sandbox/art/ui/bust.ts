import { draw, radialGradient } from '../kit/paint';
import { daylight } from '../sculpt/light';
import { look } from '../sculpt/look';
import { type Piece, project, trace } from '../sculpt/trace';
import { armourSuit } from '../world/hero/armour-suit';
import { head, neck, onHead, personOf } from '../world/hero/body';
import { headgear } from '../world/hero/gear';
import { gownSuit } from '../world/hero/gown-suit';
import type { Sex } from '../world/hero/hero';
import { robeSuit } from '../world/hero/robe-suit';
import { hairOf } from '../world/hero/wardrobe';

/** A person whose portrait is painted. Job and sex decide on the face and the cut of the clothes. */
export interface Sitter {
  readonly job: number;
  readonly sex: Sex;
  readonly main: string;
  readonly second: string;
  readonly ground: string;
  /** Style of the hair, as on the paper doll. */
  readonly hair?: number;
  /** Other things on the head, such as a beard, modelled for a head of life size. */
  readonly more?: readonly Piece[];
  /** Covers the hair. */
  readonly hat?: 'helmet';
}

const suits = [armourSuit, robeSuit, gownSuit];
/** Number of a hair style. */
const WHITE_HAIR = 2;
const BLACK_BROWS = '#19141c';
const gold = look('#b5842f', 0.6);

const pieces = ({ job, sex, main, second, hair = 0, more = [], hat }: Sitter): Piece[] => {
  const usual = personOf(job, sex);
  // Only people with white hair have white eyebrows.
  const who = hair === WHITE_HAIR ? usual : { ...usual, face: { ...usual.face, brows: BLACK_BROWS } };
  const build = { sex, wide: sex ? 16 : 20, waist: sex ? 11 : 14, stance: 11 };
  const hatPieces = hat ? headgear[hat]?.(look(main, 0.75), gold) : undefined;
  const colours = { main: look(main, job === 0 ? 0.7 : 0), second: look(second), trim: gold };
  return [
    neck(who),
    ...(suits[job] ?? armourSuit)(colours, build).trunk,
    ...onHead([head(who), ...more]),
    ...hairOf(hair, sex).filter(({ isUnseen }) => !isUnseen),
    ...(hatPieces ?? []),
  ];
};

const SIZE = 110;
const camera = { scale: 2.5, turn: -0.22, tilt: 0.04, lighting: daylight };

/** Head and shoulders in front of a coloured background. */
export const bust = (sitter: Sitter) =>
  draw(SIZE, SIZE, (g) => {
    g.fillStyle = radialGradient(g, SIZE * 0.5, SIZE * 0.42, SIZE * 0.72, [0, sitter.ground], [1, '#20120f']);
    g.fillRect(0, 0, SIZE, SIZE);
    const { canvas, foot } = trace(pieces(sitter), camera);
    const [chinX, chinY] = project([0, 154, 4], camera);
    g.drawImage(canvas, SIZE / 2 - foot[0] - chinX, SIZE * 0.81 - foot[1] - chinY);
  });
