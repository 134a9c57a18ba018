import { type General, generals } from '../../data/generals';
import { type ArtJob, picture } from '../kit/job';
import { draw, glow } from '../kit/paint';
import { daylight } from '../sculpt/light';
import { look } from '../sculpt/look';
import { type Piece, project, trace } from '../sculpt/trace';
import { armourSuit } from '../world/hero/armour-suit';
import { head, neck, onHead, personOf } from '../world/hero/body';
import { headgear } from '../world/hero/gear';
import { gownSuit } from '../world/hero/gown-suit';
import { beard, crown, falling, knot, locks, pinned, ponytail, scalp } from '../world/hero/hair';
import { robeSuit } from '../world/hero/robe-suit';

/** How a general differs from others of the same job. */
interface Likeness {
  hair: string;
  main: string;
  second: string;
  ground: string;
  helmet?: string;
}

const likenesses: Record<General, Likeness> = {
  铁山: { hair: '#1a141a', main: '#5c6474', second: '#5a2420', ground: '#7a5a40', helmet: '#6a7484' },
  红缨: { hair: '#2a1418', main: '#a8b4c4', second: '#b02a24', ground: '#a04a34' },
  霜叟: { hair: '#dcdce4', main: '#3a6aa0', second: '#a8d0e4', ground: '#4a7ca8' },
  流萤: { hair: '#7a3a1c', main: '#b06a1c', second: '#ffd070', ground: '#b08030' },
  青松子: { hair: '#1c1820', main: '#d8d4c4', second: '#2c6c4c', ground: '#4c8058' },
  素问: { hair: '#241c24', main: '#e8d8d8', second: '#b05a7c', ground: '#a86a80' },
  金甲虎: { hair: '#3a2414', main: '#c8922c', second: '#3c2a5a', ground: '#a87c28', helmet: '#d09a34' },
  墨鸢: { hair: '#14141c', main: '#34343e', second: '#54306c', ground: '#54486c' },
  炎君: { hair: '#8c2c18', main: '#7c1c1c', second: '#ff9a3c', ground: '#b0482c' },
  冰绡: { hair: '#b8c8e4', main: '#7ca8d4', second: '#e8f0fc', ground: '#6c98c0' },
  白鹤: { hair: '#e4e0dc', main: '#ece8e0', second: '#34405c', ground: '#6c7c94' },
  碧萝: { hair: '#2c4430', main: '#bcd4b0', second: '#2c7c5c', ground: '#4c946c' },
};

const suits = [armourSuit, robeSuit, gownSuit];
const camera = { scale: 2.5, turn: -0.22, tilt: 0.04, lighting: daylight };
const size = 110;

const bust = ({ name, job, sex }: (typeof generals)[number]): Piece[] => {
  const { hair, main, second, helmet } = likenesses[name];
  const plain = personOf(job, sex);
  // White brows would not suit red hair.
  const who = job === 1 && !sex ? { ...plain, face: { ...plain.face, brows: hair } } : plain;
  const mane = look(hair, 0.25);
  const gold = look('#b5842f', 0.6);
  const build = { sex, wide: sex ? 16 : 20, waist: sex ? 11 : 14, stance: 11 };
  const colours = { main: look(main, job === 0 ? 0.7 : 0), second: look(second), trim: gold };
  const top = [0, 183, -3] as const;
  const own = [
    [beard(4, true, mane), knot(top, 4, mane), pinned([0, 181.4, -3], 4.3, 7)],
    [ponytail(56, mane), locks(156, mane)],
    [beard(12, true, mane), falling(36, 6, mane), locks(150, mane), knot(top, 4, mane)],
    [falling(52, 6, mane), locks(143, mane), knot(top, 4.2, mane), pinned([0, 181.4, -3], 4.4, 7)],
    [locks(154, mane), ...crown(gold, [0, 180, 0.6]), knot(top, 3.8, mane)],
    [falling(56, 6, mane), locks(146, mane), ...crown(look(second, 0.4), [0, 180, 0.6])],
  ][job * 2 + sex];
  return [
    neck(who),
    ...(suits[job] ?? armourSuit)(colours, build).trunk,
    ...onHead([
      head(who),
      scalp(sex ? (job ? 'parted' : 'fringe') : 'back', mane),
      ...(helmet ? [beard(4, true, mane)] : (own ?? [])),
    ]),
    ...(helmet ? (headgear['helmet']?.(look(helmet, 0.75), gold) ?? []) : []),
  ];
};

const portrait = (general: (typeof generals)[number]) =>
  draw(size, size, (g) => {
    const { ground } = likenesses[general.name];
    g.fillStyle = glow(g, size * 0.5, size * 0.42, size * 0.72, [0, ground], [1, '#20120f']);
    g.fillRect(0, 0, size, size);
    const { canvas, foot } = trace(bust(general), camera);
    const [x, y] = project([0, 154, 4], camera);
    g.drawImage(canvas, size / 2 - foot[0] - x, size * 0.76 - foot[1] - y);
  });

export const generalPortraits: readonly ArtJob[] = generals.map((general, i) =>
  picture(`data/heroui/${i}.png`, () => portrait(general), 700),
);
