import { createCanvas } from '@napi-rs/canvas';
import { beforeEach, expect, test, vi } from 'vitest';
import { allJobs, imageSets } from '../../../sandbox/art/jobs';
import { createFrameTable } from '../../../sandbox/art/world/frame-table';
import { customChief, monsters, npcs } from '../../../sandbox/data/cast';
import { packs } from '../../../sandbox/data/packs';
import { PICTURES_PER_TITLE } from '../../../sandbox/data/titles';
import { ownMonsterFile } from '../../../sandbox/files/own-monsters';
import { isTitle } from '../../../sandbox/items/item-kind';
import { itemKinds } from '../../../sandbox/items/item-kinds';
import { sandboxBuffs } from '../../../sandbox/scene/buffs';
import { createWorld } from '../../../sandbox/world/index';
import { creatureLook } from '../../../sandbox/world/looks';
import { Config } from '../../../src/defs/config';
import { OBJECT_Type, U_Type } from '../../../src/defs/enums';
import { CM, SM } from '../../../src/defs/ids';
import { THumFeature, TMonFeature } from '../../../src/defs/records/actor';
import { TClientSmartMonster } from '../../../src/defs/records/smart-monster';
import { getItemType } from '../../../src/items/rules/slots';
import { buildMonsterFrames, buildPlayerFrames } from '../../../src/world/actors/actor-frames';
import type { LayerFrames } from '../../../src/world/looks/frames';
import { Owner } from './owner';

// Sculpting clothes takes long; here only their numbers matter.
vi.mock('../../../sandbox/art/sculpt/render', async (importOriginal) => {
  const original = await importOriginal<typeof import('../../../sandbox/art/sculpt/render')>();
  return {
    ...original,
    renderModel: () => ({ canvas: createCanvas(8, 8), foot: [4, 4] }),
  } satisfies typeof original;
});

beforeEach(() => {
  Config.obj_config = createFrameTable();
  Config.g_pak_list = packs;
  Config.g_diymonsterlist = [TClientSmartMonster.read(ownMonsterFile)];
});

const seen = new Map<string, boolean>();
function isDrawn(folder: string, frame: number) {
  const name = `${folder}/${frame}`;
  const set = imageSets.find((one) => one.folder === `data/${folder}` && frame >= one.first && frame <= one.last);
  const found = seen.get(name) ?? (set?.draw(frame)?.canvas.width ?? 0) > 1;
  seen.set(name, found);
  return found;
}

/** First and last pictures of the runs that aren't drawn. If both ends of a run exist, it has no gap. */
const undrawn = (layers: (LayerFrames | undefined)[]) =>
  layers.flatMap((layer) => {
    if (!layer) return [];
    const { file, frames } = layer;
    const shown = frames.filter(Boolean);
    if (!shown.length) return [`${file}: nothing`];
    return [shown[0], shown.at(-1)].filter((name) => !isDrawn(file, Number(name))).map((name) => `${file}/${name}`);
  });

const STATES = Array.from({ length: 14 }, (_, i) => i + 1);
const VISIBLE: readonly number[] = [U_Type.DRESS, U_Type.WEAPON, U_Type.SHIELD, U_Type.HORSE];

test('all visible equipment has pictures, for players on foot and on a horse', () => {
  const world = createWorld({ seed: 'looks' });
  const lacking = new Set<string>();
  const looks = new Set<string>();
  for (const [job, sex] of [0, 1, 2].flatMap((one) => [[one, 0] as const, [one, 1] as const])) {
    const person = new Owner(world, { name: `试衣${job}${sex}`, job, sex, level: 60 });
    const look = () => {
      const bytes = person.last(SM.FEATURECHANGED).body.look;
      const coded = `${bytes}`;
      if (looks.has(coded)) return;
      looks.add(coded);
      const feature = THumFeature.read(bytes);
      for (const state of STATES)
        for (const dir of [0, 7]) {
          const { hasBodyEffect: _effect, ...layers } = buildPlayerFrames(feature, state, dir, true);
          if (!layers.body || !layers.hair) lacking.add(`job ${job}, sex ${sex}: no body`);
          for (const name of undrawn(Object.values(layers))) lacking.add(name);
        }
    };
    for (const { Name } of itemKinds.values()) {
      person.emptyBags();
      const item = person.addItem(Name);
      const slot = getItemType(item.s);
      if (!VISIBLE.includes(slot)) continue;
      person.ask(CM.TAKEONITEM, { record: item.MakeIndex, param: slot });
      look();
      if (slot !== U_Type.HORSE) continue;
      Config.g_UserItemList[slot] = item;
      person.ask(CM.SAY, { text: '@骑马' });
      look();
      person.ask(CM.SAY, { text: '@下马' });
    }
  }
  expect(looks.size).toBeGreaterThan(30);
  expect([...lacking]).toEqual([]);
});

test('every monster and NPC of the sandbox has pictures', () => {
  const creatures = [...Object.values(monsters), customChief, ...Object.values(npcs)];
  const asked = creatures.flatMap((creature) => {
    const look = TMonFeature.read(creatureLook(creature));
    const type = creature.race === 50 ? OBJECT_Type.NPC : OBJECT_Type.MONSTER;
    return [1, 2, 3, 4, 5, 6, 7, 8].flatMap((state) =>
      [0, 7].map(
        (dir) =>
          buildMonsterFrames(look, { type, state, dir, series: 0, actionRow: 0 }) ?? {
            file: creature.name,
            ftime: 0,
            frames: [],
          },
      ),
    );
  });
  expect([...new Set(undrawn(asked))]).toEqual([]);
});

test('every item, title and buff of the sandbox has pictures', () => {
  const owner = new Owner();
  const lacking = [...itemKinds.values()].flatMap((kind) => {
    owner.emptyBags();
    const { Looks } = owner.addItem(kind.Name).s;
    const pictures = isTitle(kind)
      ? [
          ['items', Looks] as const,
          ...Array.from({ length: PICTURES_PER_TITLE }, (_, i) => ['title', Looks + i] as const),
        ]
      : ([
          ['items', Looks],
          ['stateitem', Looks],
        ] as const);
    return pictures.filter(([pack, frame]) => !isDrawn(pack, frame)).map(([pack]) => `${kind.Name} in ${pack}`);
  });
  expect(lacking).toEqual([]);
  const files = new Set(allJobs().flatMap(({ paths }) => paths));
  const signs = sandboxBuffs.map(
    ({ FileIndex, StartIndex }) => `data/${packs[FileIndex]}/${`${StartIndex}`.padStart(6, '0')}.png`,
  );
  expect(signs.filter((path) => !files.has(path))).toEqual([]);
});
