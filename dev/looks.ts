// Shows all kinds of actors in the sandbox, built by the game's own code, with a column for each direction or each
// action.
// Add &who=people|riders|actions|creatures, and &play to let them move.
import { dresses, hats, horseNumber, monsters, noHat, npcs, shieldNumber, weapons } from '../sandbox/data/cast';
import { Config } from '../src/defs/config';
import { OBJECT_Type } from '../src/defs/enums';
import { THumFeature, TMonFeature } from '../src/defs/records/actor';
import { director } from '../src/engine/tree/director';
import { Node } from '../src/engine/tree/node';
import { start } from '../src/res/index';
import { ObjectRole, objectRole } from '../src/world/actors/object-role';
import { addMapLayers, mapLayer } from '../src/world/map/map-layers';
import { loadByItself, readPictureTables, startApp } from './page';

const app = await startApp();
app.renderer.background.color = 0x7a8a5c;
start();

loadByItself();
await readPictureTables();

const node = director.root.addChild(new Node('Scene'));
const maplayer = node.addChild(new Node('MapLayer'));
maplayer.setPosition(0, 600);
addMapLayers(maplayer);
Config.CurScene = { node, maplayer };
// The dots of the minimap aren't needed here.
const marks = mapLayer('roleMarkLayer');
if (marks) marks.active = false;

const options = new URLSearchParams(location.search);
const who = options.get('who') ?? 'people';
const roles: ObjectRole[] = [];

function place(type: OBJECT_Type, look: Uint8Array, x: number, y: number, state: number, dir: number) {
  const actor = objectRole.make();
  mapLayer('roleImgLayer')?.addChild(actor);
  const role = actor.get(ObjectRole);
  if (!role) return;
  const record = { ident: 10, record: roles.length + 1, param: 0, tag: 0, series: dir, fea: { buffer: look } };
  role.initdata(record, type);
  role.updatePos(x, -y);
  role.changestate(state, dir, { loop: true });
  roles.push(role);
}

type Hum = Parameters<typeof THumFeature.write>[0];
const plain: Hum = { btHat: noHat };

/** A man and a woman for each dress, with different weapons, shields and hats. */
const people: Hum[] = Object.values(dresses).flatMap((dress, i) =>
  [0, 1].map((btGender) => ({
    ...plain,
    btGender,
    btJob: [0, 0, 0, 1, 2, 0, 1, 2][i] ?? 0,
    wDress: 2 * dress + btGender,
    wWeapon: 2 * ([0, ...Object.values(weapons), weapons.铁剑][i] ?? 0) + btGender,
    wShield: i === 2 || i === 5 ? shieldNumber : 0,
    btHair: (i + btGender) % 3,
    btHat: [noHat, noHat, hats.战盔, hats.法师帽, hats.道冠, noHat, noHat, noHat][i] ?? noHat,
  })),
);

const directions = [0, 1, 2, 3, 4, 5, 6, 7];
const { MONSTER, NPC, PLAYER } = OBJECT_Type;

if (who === 'people' || who === 'riders') {
  const rider = who === 'riders' ? { btHorseType: horseNumber } : {};
  people.forEach((look, i) => {
    for (const dir of directions) {
      const bytes = THumFeature.write({ ...look, ...rider });
      place(PLAYER, bytes, 45 + 70 * dir + 568 * (i % 2), 70 + 71 * Math.floor(i / 2), i % 4 < 2 ? 1 : 2, dir);
    }
  });
}
if (who === 'actions') {
  const warriors = [people[4], people[7], people[9]].filter((look) => look !== undefined);
  warriors.forEach((look, i) => {
    for (const half of [0, 1])
      for (let state = 1; state <= 14; state++)
        place(PLAYER, THumFeature.write(look), 50 + 78 * (state - 1), 90 + 95 * (2 * i + half), state, half ? 3 : 5);
  });
}
if (who === 'creatures') {
  Object.values(monsters).forEach(({ race, look }, i) => {
    const bytes = TMonFeature.write({ wRaceImg: race, wAppr: look });
    const y = 60 + 110 * Math.floor(i / 2);
    for (const dir of directions) place(MONSTER, bytes, 45 + 62 * dir + 530 * (i % 2), y, i % 4 < 2 ? 1 : 3, dir);
  });
  Object.values(npcs).forEach(({ race, look }, i) => {
    place(NPC, TMonFeature.write({ wRaceImg: race, wAppr: look }), 1070, 85 + 90 * i, 1, i % 3);
  });
}

const looks = {
  roles,
  app,
  /** Shows frame `index` of all actors. */
  show(index: number) {
    for (const role of roles) {
      role.cur_frame_index = index;
      role.updateselfskin(false);
    }
  },
  /** Number of pictures that are still loading. */
  missing: () =>
    roles
      .flatMap(({ parts }) => [parts.sp, parts.obj_hair, parts.obj_weapon, parts.obj_shield, parts.obj_hores])
      .filter((part) => part.frames.length > 0 && !part.strip.at(0)).length,
};
Object.assign(window, { looks });
if (options.has('play'))
  setInterval(() => {
    for (const role of roles) role.updateselfskin(false);
  }, 120);
else {
  const wait = setInterval(() => {
    looks.show(Number(options.get('frame') ?? 0));
    if (looks.missing() === 0) clearInterval(wait);
  }, 120);
}
