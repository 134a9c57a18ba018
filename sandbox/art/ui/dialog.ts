import { type NpcKind, npcs } from '../../data/cast';
import { type DialogAnimation, type DialogPicture, dialogAnimations, dialogPictures } from '../../data/dialog-pictures';
import { type GameMap, town } from '../../data/maps';
import type { ImageSet } from '../kit/image-set';
import { drawInsetField, drawPanel } from '../kit/lacquer';
import { traceRoundRect } from '../kit/paint';
import { createBeard, silverHair } from '../world/hero/hair';
import { renderMapRegion } from '../world/land/map-pictures';
import { drawFire, drawGlow, drawSparkBurst, tints } from '../world/magic/brushes';
import { type PortraitSubject, renderBust } from './bust';
import { barFill, barTrack, button, createRecipe, itemSlot, type Recipe, windowPanel, withFixedState } from './recipes';

/** Sizes in pixels. */
const mapCellSize = { width: 48, height: 32 };
const mapViewSize = { width: 128, height: 76 };
const MAP_VIEW_BORDER = 4;
const MAP_VIEW_ZOOM = 0.25;

/** A small framed view of a place, cut out of its map around the given cell. */
const framedMapView = (map: GameMap, centerColumn: number, centerRow: number): Recipe => {
  const framedWidth = mapViewSize.width + 2 * MAP_VIEW_BORDER;
  const framedHeight = mapViewSize.height + 2 * MAP_VIEW_BORDER;
  return createRecipe(framedWidth, framedHeight, (g) => {
    const width = mapViewSize.width / MAP_VIEW_ZOOM;
    const height = mapViewSize.height / MAP_VIEW_ZOOM;
    const mapImage = renderMapRegion(map, {
      left: centerColumn * mapCellSize.width - width / 2,
      top: centerRow * mapCellSize.height - height / 2,
      width,
      height,
      // Painted twice as large as it is shown.
      zoom: 2 * MAP_VIEW_ZOOM,
    });
    drawPanel(g, 0, 0, framedWidth, framedHeight, 3, 5);
    traceRoundRect(g, MAP_VIEW_BORDER, MAP_VIEW_BORDER, mapViewSize.width, mapViewSize.height, 3);
    g.clip();
    g.drawImage(mapImage, MAP_VIEW_BORDER, MAP_VIEW_BORDER, mapViewSize.width, mapViewSize.height);
  });
};

const pictureRecipes: Record<DialogPicture, Recipe> = {
  slot: itemSlot(58),
  button: withFixedState('up', button(96, 34)),
  buttonDown: withFixedState('down', button(96, 34)),
  track: barTrack(180, 14),
  fill: barFill(174, 8, 'gold'),
  tab: withFixedState('up', button(124, 38, '', 'dark')),
  tabOn: createRecipe(124, 38, (g) => {
    traceRoundRect(g, 2, 2, 120, 34, 5);
    g.lineWidth = 2.5;
    g.strokeStyle = '#ffdc82';
    g.stroke();
  }),
  scroll: windowPanel(620, 400, { title: '猎魔榜' }),
  meadow: framedMapView(town, 51, 62),
  lake: framedMapView(town, 27, 60),
  cave: framedMapView(town, 74, 10),
  fallen: windowPanel(380, 176, { title: '倒下' }),
  riseHere: button(130, 40, '原地复活'),
  riseHome: button(130, 40, '安全复活'),
};
const pictureNames = Object.keys(pictureRecipes) as DialogPicture[];

/** Width and height in pixels. */
const ANIMATION_SIZE = 72;
/** Recipes for a frame of each animation, by its progress from 0 to 1. */
const animationRecipes: Record<DialogAnimation, (progress: number) => Recipe> = {
  forge: (progress) =>
    createRecipe(ANIMATION_SIZE, ANIMATION_SIZE, (g) => {
      g.translate(ANIMATION_SIZE / 2, ANIMATION_SIZE - 10);
      drawGlow(g, 0, -14, 34, tints.fire, 0.5);
      drawFire(g, progress, { halfWidth: 18, height: 40, flameCount: 5 }, tints.fire);
    }),
  sparks: (progress) =>
    createRecipe(ANIMATION_SIZE, ANIMATION_SIZE, (g) => {
      g.translate(ANIMATION_SIZE / 2, ANIMATION_SIZE / 2);
      drawSparkBurst(g, progress, 34, 18, tints.holy, 'festival');
    }),
};

/** The recipe of a frame in the pack "dialog": a picture, or a moment of an animation. Some numbers have none. */
function findDialogRecipe(frame: number): Recipe | undefined {
  const picture = pictureNames.find((name) => dialogPictures[name] === frame);
  if (picture) return pictureRecipes[picture];
  for (const animation of Object.keys(animationRecipes) as DialogAnimation[]) {
    const [firstFrame, frameCount] = dialogAnimations[animation];
    if (frame >= firstFrame && frame < firstFrame + frameCount)
      return animationRecipes[animation]((frame - firstFrame) / frameCount);
  }
  return undefined;
}

/** Width and height in pixels. */
const NPC_PORTRAIT_SIZE = 76;

/** The NPCs in the colours that they wear on the map. */
const npcAppearances: Record<NpcKind, PortraitSubject> = {
  smith: {
    job: 0,
    sex: 0,
    mainColor: '#7a4a2c',
    secondColor: '#3c3a3e',
    backgroundColor: '#a0603c',
    hairStyle: 1,
    headParts: [createBeard(4, 'full')],
  },
  tailor: { job: 2, sex: 1, mainColor: '#d86a8a', secondColor: '#f6e2c8', backgroundColor: '#b0707c' },
  apothecary: {
    job: 1,
    sex: 0,
    mainColor: '#7c9a5a',
    secondColor: '#e8e0c8',
    backgroundColor: '#7c8c54',
    hairStyle: 2,
  },
  keeper: { job: 2, sex: 0, mainColor: '#8a5a30', secondColor: '#4a3424', backgroundColor: '#9c7444' },
  elder: {
    job: 1,
    sex: 0,
    mainColor: '#8c2a2a',
    secondColor: '#3a2430',
    backgroundColor: '#a0583c',
    hairStyle: 2,
    headParts: [createBeard(12, 'full', silverHair)],
  },
  captain: { job: 0, sex: 0, mainColor: '#b08a3c', secondColor: '#2c4a7a', backgroundColor: '#5c7494', hat: 'helmet' },
  guide: { job: 2, sex: 1, mainColor: '#3c8a7c', secondColor: '#f2ecd8', backgroundColor: '#5c9484', hairStyle: 1 },
  coachman: { job: 0, sex: 0, mainColor: '#5a6a3a', secondColor: '#7a4a2c', backgroundColor: '#84804c', hairStyle: 3 },
  trader: {
    job: 2,
    sex: 0,
    mainColor: '#a04a8a',
    secondColor: '#2c3a5a',
    backgroundColor: '#94608c',
    headParts: [createBeard(4, 'thin')],
  },
  herald: { job: 0, sex: 1, mainColor: '#e0a030', secondColor: '#8c2420', backgroundColor: '#b07c34' },
};

/** Face and shoulders in a frame. */
const npcPortrait = (kind: NpcKind): Recipe =>
  createRecipe(NPC_PORTRAIT_SIZE, NPC_PORTRAIT_SIZE, (g) => {
    drawPanel(g, 0, 0, NPC_PORTRAIT_SIZE, NPC_PORTRAIT_SIZE, 3, 5);
    drawInsetField(g, 4, 4, NPC_PORTRAIT_SIZE - 8, NPC_PORTRAIT_SIZE - 8, 3);
    traceRoundRect(g, 5, 5, NPC_PORTRAIT_SIZE - 10, NPC_PORTRAIT_SIZE - 10, 3);
    g.clip();
    g.drawImage(renderBust(npcAppearances[kind]), 5, 5, NPC_PORTRAIT_SIZE - 10, NPC_PORTRAIT_SIZE - 10);
  });
const npcKinds = Object.keys(npcs) as NpcKind[];

export const imageSets: readonly ImageSet[] = [
  {
    folder: 'data/dialog',
    first: 0,
    last: 39,
    framesPerSheet: 40,
    draw: (frame) => {
      const recipe = findDialogRecipe(frame);
      return recipe && { canvas: recipe('up') };
    },
    options: { trim: false },
    frameCostMs: 20,
  },
  {
    folder: 'data/npcface',
    first: 0,
    last: npcKinds.length - 1,
    framesPerSheet: npcKinds.length,
    draw: (frame) => {
      const npc = npcKinds.find((kind) => npcs[kind].look === frame);
      return npc && { canvas: npcPortrait(npc)('up') };
    },
    options: { trim: false },
    frameCostMs: 10,
  },
];
