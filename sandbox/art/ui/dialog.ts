import { type NpcKind, npcs } from '../../data/cast';
import { type DialogFilm, type DialogPicture, dialogFilms, dialogPictures } from '../../data/dialog-pictures';
import { type GameMap, town } from '../../data/maps';
import type { ImageSet } from '../kit/image-set';
import { hollow, plate } from '../kit/lacquer';
import { glow, roundRect } from '../kit/paint';
import { paintMap } from '../world/land/map-pictures';
import { blaze, light, spray, tints } from '../world/magic/brushes';
import { likeness } from '../world/people';
import { always, button, fill, painted, panel, type Recipe, slot, trough } from './recipes';

/** Pixels of a cell on the map. */
const CELL = [48, 32] as const;
const VIEW = [128, 76] as const;
const ZOOM = 0.25;

/** A look at a place, as it is on its map. */
const view = (map: GameMap, x: number, y: number): Recipe =>
  painted(VIEW[0] + 8, VIEW[1] + 8, (g) => {
    const [width, height] = [VIEW[0] / ZOOM, VIEW[1] / ZOOM];
    const seen = paintMap(map, {
      left: x * CELL[0] - width / 2,
      top: y * CELL[1] - height / 2,
      width,
      height,
      zoom: 2 * ZOOM,
    });
    plate(g, 0, 0, VIEW[0] + 8, VIEW[1] + 8, 3, 5);
    roundRect(g, 4, 4, VIEW[0], VIEW[1], 3);
    g.clip();
    g.drawImage(seen, 4, 4, VIEW[0], VIEW[1]);
  });

const recipes: Record<DialogPicture, Recipe> = {
  slot: slot(58),
  button: always('up', button(96, 34)),
  buttonDown: always('down', button(96, 34)),
  track: trough(180, 14),
  fill: fill(174, 8, 'gold'),
  tab: always('up', button(124, 38, '', 'dark')),
  tabOn: painted(124, 38, (g) => {
    roundRect(g, 2, 2, 120, 34, 5);
    g.lineWidth = 2.5;
    g.strokeStyle = '#ffdc82';
    g.stroke();
  }),
  scroll: panel(620, 400, { title: '猎魔榜' }),
  meadow: view(town, 51, 62),
  lake: view(town, 27, 60),
  cave: view(town, 74, 10),
  fallen: panel(380, 176, { title: '倒下' }),
  riseHere: button(130, 40, '原地复活'),
  riseHome: button(130, 40, '安全复活'),
};
const names = Object.keys(recipes) as DialogPicture[];

const FILM = 72;
/** Fire in the forge, and sparks of a firework, at a time from 0 to 1. */
const films: Record<DialogFilm, (t: number) => Recipe> = {
  forge: (t) =>
    painted(FILM, FILM, (g) => {
      g.translate(FILM / 2, FILM - 10);
      light(g, 0, -14, 34, tints.fire, 0.5);
      blaze(g, t, 18, 40, 5, tints.fire);
    }),
  sparks: (t) =>
    painted(FILM, FILM, (g) => {
      g.translate(FILM / 2, FILM / 2);
      spray(g, t, 34, 18, tints.holy, 'festival');
    }),
};

function pictureOf(frame: number): Recipe | undefined {
  const name = names.find((one) => dialogPictures[one] === frame);
  if (name) return recipes[name];
  for (const film of Object.keys(films) as DialogFilm[]) {
    const [first, count] = dialogFilms[film];
    if (frame >= first && frame < first + count) return films[film]((frame - first) / count);
  }
  return undefined;
}

const FACE = 76;
const SIZE = 2.1;

/** Face and shoulders in a frame. */
const face = (kind: NpcKind): Recipe =>
  painted(FACE, FACE, (g) => {
    const { canvas, foot } = likeness(kind, SIZE);
    plate(g, 0, 0, FACE, FACE, 3, 5);
    hollow(g, 4, 4, FACE - 8, FACE - 8, 3);
    roundRect(g, 5, 5, FACE - 10, FACE - 10, 3);
    g.clip();
    g.fillStyle = glow(g, FACE / 2, FACE * 0.4, FACE * 0.7, [0, '#b98a5c'], [0.6, '#6a3c2a'], [1, '#2c1410']);
    g.fillRect(0, 0, FACE, FACE);
    g.drawImage(canvas, FACE / 2 - foot[0], FACE * 0.5 - foot[1] + 62 * SIZE);
  });
const faces = Object.keys(npcs) as NpcKind[];

export const imageSets: readonly ImageSet[] = [
  {
    folder: 'data/dialog',
    first: 0,
    last: 39,
    step: 40,
    draw: (frame) => {
      const recipe = pictureOf(frame);
      return recipe && { canvas: recipe('up') };
    },
    options: { trim: false },
    frameCost: 20,
  },
  {
    folder: 'data/npcface',
    first: 0,
    last: faces.length - 1,
    step: faces.length,
    draw: (frame) => {
      const kind = faces.find((one) => npcs[one].look === frame);
      return kind && { canvas: face(kind)('up') };
    },
    options: { trim: false },
    frameCost: 10,
  },
];
