import { type NpcKind, npcs } from '../../data/cast';
import { type DialogAnimation, type DialogPicture, dialogAnimations, dialogPictures } from '../../data/dialog-pictures';
import { type GameMap, town } from '../../data/maps';
import type { ImageSet } from '../kit/image-set';
import { hollow, plate } from '../kit/lacquer';
import { roundRect } from '../kit/paint';
import { beard, silver } from '../world/hero/hair';
import { paintMap } from '../world/land/map-pictures';
import { blaze, light, spray, tints } from '../world/magic/brushes';
import { bust, type Sitter } from './bust';
import { always, button, fill, painted, panel, type Recipe, slot, trough } from './recipes';

/** Pixels of a cell on the map. */
const CELL = { width: 48, height: 32 };
const VIEW = { width: 128, height: 76 };
const ZOOM = 0.25;

/** A small framed view of a place, cut out of its map; (x, y) is the cell in the middle. */
const view = (map: GameMap, x: number, y: number): Recipe =>
  painted(VIEW.width + 8, VIEW.height + 8, (g) => {
    const width = VIEW.width / ZOOM;
    const height = VIEW.height / ZOOM;
    const place = paintMap(map, {
      left: x * CELL.width - width / 2,
      top: y * CELL.height - height / 2,
      width,
      height,
      // Painted twice as large as it is shown.
      zoom: 2 * ZOOM,
    });
    plate(g, 0, 0, VIEW.width + 8, VIEW.height + 8, 3, 5);
    roundRect(g, 4, 4, VIEW.width, VIEW.height, 3);
    g.clip();
    g.drawImage(place, 4, 4, VIEW.width, VIEW.height);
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
const pictureNames = Object.keys(recipes) as DialogPicture[];

const FILM_SIZE = 72;
/** Animations in dialogs: the fire in the forge and the sparks of a firework. `t` runs from 0 to 1. */
const films: Record<DialogAnimation, (t: number) => Recipe> = {
  forge: (t) =>
    painted(FILM_SIZE, FILM_SIZE, (g) => {
      g.translate(FILM_SIZE / 2, FILM_SIZE - 10);
      light(g, 0, -14, 34, tints.fire, 0.5);
      blaze(g, t, 18, 40, 5, tints.fire);
    }),
  sparks: (t) =>
    painted(FILM_SIZE, FILM_SIZE, (g) => {
      g.translate(FILM_SIZE / 2, FILM_SIZE / 2);
      spray(g, t, 34, 18, tints.holy, 'festival');
    }),
};

function pictureOf(frame: number): Recipe | undefined {
  const picture = pictureNames.find((name) => dialogPictures[name] === frame);
  if (picture) return recipes[picture];
  for (const film of Object.keys(films) as DialogAnimation[]) {
    const [first, count] = dialogAnimations[film];
    if (frame >= first && frame < first + count) return films[film]((frame - first) / count);
  }
  return undefined;
}

const FACE_SIZE = 76;

/** The NPCs in the colours that they wear on the map. */
const sitters: Record<NpcKind, Sitter> = {
  smith: { job: 0, sex: 0, main: '#7a4a2c', second: '#3c3a3e', ground: '#a0603c', hair: 1, more: [beard(4, 'full')] },
  tailor: { job: 2, sex: 1, main: '#d86a8a', second: '#f6e2c8', ground: '#b0707c' },
  apothecary: { job: 1, sex: 0, main: '#7c9a5a', second: '#e8e0c8', ground: '#7c8c54', hair: 2 },
  keeper: { job: 2, sex: 0, main: '#8a5a30', second: '#4a3424', ground: '#9c7444' },
  elder: {
    job: 1,
    sex: 0,
    main: '#8c2a2a',
    second: '#3a2430',
    ground: '#a0583c',
    hair: 2,
    more: [beard(12, 'full', silver)],
  },
  captain: { job: 0, sex: 0, main: '#b08a3c', second: '#2c4a7a', ground: '#5c7494', hat: 'helmet' },
  guide: { job: 2, sex: 1, main: '#3c8a7c', second: '#f2ecd8', ground: '#5c9484', hair: 1 },
  coachman: { job: 0, sex: 0, main: '#5a6a3a', second: '#7a4a2c', ground: '#84804c', hair: 3 },
  trader: { job: 2, sex: 0, main: '#a04a8a', second: '#2c3a5a', ground: '#94608c', more: [beard(4, 'thin')] },
  herald: { job: 0, sex: 1, main: '#e0a030', second: '#8c2420', ground: '#b07c34' },
};

/** Face and shoulders in a frame. */
const face = (kind: NpcKind): Recipe =>
  painted(FACE_SIZE, FACE_SIZE, (g) => {
    plate(g, 0, 0, FACE_SIZE, FACE_SIZE, 3, 5);
    hollow(g, 4, 4, FACE_SIZE - 8, FACE_SIZE - 8, 3);
    roundRect(g, 5, 5, FACE_SIZE - 10, FACE_SIZE - 10, 3);
    g.clip();
    g.drawImage(bust(sitters[kind]), 5, 5, FACE_SIZE - 10, FACE_SIZE - 10);
  });
const npcKinds = Object.keys(npcs) as NpcKind[];

export const imageSets: readonly ImageSet[] = [
  {
    folder: 'data/dialog',
    first: 0,
    last: 39,
    framesPerSheet: 40,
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
    last: npcKinds.length - 1,
    framesPerSheet: npcKinds.length,
    draw: (frame) => {
      const npc = npcKinds.find((kind) => npcs[kind].look === frame);
      return npc && { canvas: face(npc)('up') };
    },
    options: { trim: false },
    frameCost: 10,
  },
];
