import type { TAbility } from '../../defs/records/ability';
import { makeBigNum } from '../../res/rules/numbers';
import { picture } from '../../ui/kit/index';

/** Height of a ball, and of its cover when nothing is left. */
const BALL_HEIGHT = 80;

/** A ball of life or mana; its cover grows from the top as the points fall. */
export const vitalsBall = <const Name extends string, const CoverName extends string>(
  name: Name,
  cover: CoverName,
  at: readonly [x: number, y: number],
) =>
  ({
    name,
    at,
    size: [84, BALL_HEIGHT],
    image: `GameScene/${name}.png`,
    mask: { shape: 'ellipse' },
    bind: name,
    children: [
      {
        ...picture(cover, 'GameScene/000000', 0, BALL_HEIGHT / 2, { anchor: [0.5, 1], size: [84, 0] }),
        image: { image: 'GameScene/000000.png', fixedSize: true },
        bind: cover,
      },
    ],
  }) as const;

/** The part of a whole, from 0 to 1. If the whole isn't known, any part above 0 counts as 1. */
export function fractionOf(part: number, whole: number) {
  if (part === 0) return 0;
  return whole > 0 ? Math.min(1, part / whole) : 1;
}

/** The part of a whole in percent. It is multiplied first: 29 of 100 are 29, not 28.99. */
export function percentOf(part: number, whole: number) {
  if (part === 0) return 0;
  return whole > 0 ? Math.min(100, (100 * part) / whole) : 100;
}

/** The player's health, mana and experience as the balls and bars show them. */
export const vitals = ({ Exp, MaxExp, HP, MaxHP, MP, MaxMP }: TAbility) => ({
  hp: makeBigNum(HP),
  mp: makeBigNum(MP),
  /** Heights of the covers that hide the empty part of the two balls. */
  hpCover: BALL_HEIGHT * (1 - fractionOf(HP, MaxHP)),
  mpCover: BALL_HEIGHT * (1 - fractionOf(MP, MaxMP)),
  /** From 0 to 1. */
  exp: MaxExp > 0 ? fractionOf(Exp, MaxExp) : 0,
  /** May be more than 100. */
  expPercent: MaxExp > 0 ? (100 * Exp) / MaxExp : 0,
});
