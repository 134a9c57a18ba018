import { createCanvas, loadImage } from '@napi-rs/canvas';
import { BinaryDataParser } from 'pixi-dragonbones-runtime';
import { expect, test, vi } from 'vitest';
import { allJobs } from '../../../sandbox/art/jobs';
import type { ArtJob } from '../../../sandbox/art/kit/job';
import { type SheetFormat, sheetJob } from '../../../sandbox/art/kit/sheet';
import { dollSize, renderWornItem } from '../../../sandbox/art/ui/doll';
import { itemIcons } from '../../../sandbox/data/item-icons';
import { altPreloadLists, preloadLists } from '../../../src/boot/preload-list.data';
import { HUM_WIN_POS } from '../../../src/defs/doll-offsets';
import { U_Type } from '../../../src/defs/enums';
import { readPlist } from '../../../src/engine/pictures/plist';
import { equipFigure, fashionFigure } from '../../../src/items/doll/dolls';
import { parsePlist } from '../../../src/res/animation/sheet';

// Sculpting the people takes seconds; here only their bones matter.
vi.mock('../../../sandbox/art/sculpt/render', async (importOriginal) => {
  const original = await importOriginal<typeof import('../../../sandbox/art/sculpt/render')>();
  return {
    ...original,
    createDistanceField: () => () => 0,
    renderModel: () => ({ canvas: createCanvas(8, 8), foot: [4, 4] }),
  } satisfies typeof original;
});

const contentsOf = (job: ArtJob | undefined) => {
  if (!job) throw new Error('No such job');
  return new Map(job.make().map((content, i) => [job.paths[i], content]));
};

test('the artwork contains every picture that the client loads at the start', () => {
  const made = allJobs().flatMap((job) => job.paths);
  const lists = [...Object.values(preloadLists), ...Object.values(altPreloadLists)].flat();
  expect(lists.map((path) => `resources/${path}`).filter((path) => !made.includes(path))).toEqual([]);
  expect(Object.values(preloadLists).flat()).toHaveLength(878);
  expect(made.filter((path, i) => made.indexOf(path) !== i)).toEqual([]);
});

test.each([
  [0, false],
  [1, true],
  [2, true],
  [3, true],
] as const)(
  'frames can be read back from a picture sheet of format %i (rotated: %s)',
  async (format: SheetFormat, rotate) => {
    // Wide, with one red corner and an empty border: nothing here looks the same after a turn.
    const canvas = createCanvas(30, 20);
    const g = canvas.getContext('2d');
    g.fillStyle = '#0000ff';
    g.fillRect(4, 3, 20, 8);
    g.fillStyle = '#ff0000';
    g.fillRect(4, 3, 2, 2);
    const files = contentsOf(sheetJob('x', () => [{ name: '000007', canvas, origin: [15, 18] }], { format, rotate }));
    const atlas = parsePlist(readPlist(String(files.get('x.plist'))));
    const frame = atlas ? atlas.get('000007') : undefined;
    expect(frame).toMatchObject({ name: '000007.png', rotated: rotate, offset: { x: -11, y: -15 } });
    const { x, y, width, height } = frame?.rect ?? { x: 0, y: 0, width: 0, height: 0 };
    expect([width, height]).toEqual([20, 8]);
    const image = await loadImage(Buffer.from(files.get('x.png') ?? ''));
    const shown = createCanvas(image.width, image.height);
    shown.getContext('2d').drawImage(image, 0, 0);
    // Clockwise, the upper left corner comes to lie at the upper right.
    const corner = rotate ? [x + height - 1, y] : [x, y];
    expect([...shown.getContext('2d').getImageData(corner[0] ?? 0, corner[1] ?? 0, 1, 1).data]).toEqual([
      255, 0, 0, 255,
    ]);
  },
);

test('a figure of the character selection has a readable skeleton with an endless animation', () => {
  const path = 'resources/Animation/roleAni/MaleZ/MaleZ';
  const files = contentsOf(allJobs().find((job) => job.paths.includes(`${path}_ske.dbbin`)));
  const bytes = Uint8Array.from(files.get(`${path}_ske.dbbin`) as Uint8Array);
  const armature = new BinaryDataParser().parseDragonBonesData(bytes.buffer, 1)?.getArmature('Armature');
  expect(armature?.sortedBones.map((bone) => bone.name)).toContain('head');
  expect(armature?.animations['newAnimation']).toMatchObject({ playTimes: 0 });
  expect(Object.keys(armature?.animations['newAnimation']?.boneTimelines ?? {})).toContain('head');
});

test.each([
  ['重锁铠', 'EQUIP_CLOTHES', equipFigure, U_Type.DRESS],
  ['铁剑', 'EQUIP_WEAPON', equipFigure, U_Type.WEAPON],
  ['圆盾', 'EQUIP_SHIELD', equipFigure, U_Type.SHIELD],
  ['青铜头盔', 'EQUIP_HAT', equipFigure, U_Type.HELMET],
  ['紫霞时装', 'FASHION_CLOTHES', fashionFigure, U_Type.FASHIONDRESS],
  ['花翎冠', 'FASHION_HAT', fashionFigure, U_Type.FASHIONHELMET],
] as const)('the worn item %s is drawn in the right place on the doll', (name, part, figure, slot) => {
  const [left, top] = renderWornItem(itemIcons.indexOf(name))?.origin ?? [0, 0];
  const { x = 0, y = 0 } = figure.instantiate().find(`figure/${slot}`) ?? {};
  // The upper left corner of the whole picture lies on that of the doll, since both have the same size.
  const corner = [x + HUM_WIN_POS[`${part}_POSX`] - left, y + HUM_WIN_POS[`${part}_POSY`] + top];
  expect(corner).toEqual([-dollSize[0] / 2, dollSize[1] / 2]);
});
