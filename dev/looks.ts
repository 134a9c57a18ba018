// Shows all kinds of actors in the sandbox, built by the game's own code, with a column for each direction or each
// action.
// Add &who=people|riders|actions|creatures, and &play to let them move.
import {
  dresses,
  HAIR_STYLE_COUNT,
  HORSE_NUMBER,
  hats,
  monsters,
  NO_HAT,
  npcs,
  SHIELD_NUMBER,
  weapons,
} from '../sandbox/data/cast';
import { Config } from '../src/defs/config';
import { OBJECT_Type } from '../src/defs/enums';
import { SM } from '../src/defs/ids';
import { THumFeature, TMonFeature } from '../src/defs/records/actor';
import { director } from '../src/engine/tree/director';
import { Node } from '../src/engine/tree/node';
import { start as startResources } from '../src/res/index';
import { MONSTER_STATE, PLAYER_STATE, STATE_STAND, STATE_WALK } from '../src/world/actors/actor-fields';
import { ObjectRole, objectRole } from '../src/world/actors/object-role';
import { addMapLayers, mapLayer } from '../src/world/map/map-layers';
import { loadFilesContinuously, readPictureTables, startApp } from './page';

const app = await startApp();
app.renderer.background.color = 0x7a8a5c;
startResources();

loadFilesContinuously();
await readPictureTables();

const node = director.root.addChild(new Node('Scene'));
const maplayer = node.addChild(new Node('MapLayer'));
maplayer.setPosition(0, 600);
addMapLayers(maplayer);
Config.CurScene = { node, maplayer };
// The dots of the minimap aren't needed here.
const minimapDots = mapLayer('roleMarkLayer');
if (minimapDots) minimapDots.active = false;

const options = new URLSearchParams(location.search);
const shownActors = options.get('who') ?? 'people';
const roles: ObjectRole[] = [];

interface Placement {
  x: number;
  y: number;
  action: number;
  direction: number;
}

function addActor(type: OBJECT_Type, look: Uint8Array, { x, y, action, direction }: Placement) {
  const actor = objectRole.instantiate();
  mapLayer('roleImgLayer')?.addChild(actor);
  const role = actor.getComponent(ObjectRole);
  if (!role) return;
  const record = {
    ident: SM.TURN,
    record: roles.length + 1,
    param: 0,
    tag: 0,
    series: direction,
    fea: { buffer: look },
  };
  role.initdata(record, type);
  role.updatePos(x, -y);
  role.changestate(action, direction, { loop: true });
  roles.push(role);
}

const WARRIOR = 0;
const WIZARD = 1;
const TAOIST = 2;

interface Outfit {
  job: number;
  weapon?: number;
  shield?: number;
  hat?: number;
}
const outfits: Record<keyof typeof dresses, Outfit> = {
  布衣: { job: WARRIOR },
  皮甲: { job: WARRIOR, weapon: weapons.木剑 },
  重锁铠: { job: WARRIOR, weapon: weapons.铁剑, shield: SHIELD_NUMBER, hat: hats.战盔 },
  星纹法袍: { job: WIZARD, weapon: weapons.战斧, hat: hats.法师帽 },
  清风道袍: { job: TAOIST, weapon: weapons.赤炎刀, hat: hats.道冠 },
  龙鳞甲: { job: WARRIOR, weapon: weapons.流云剑, shield: SHIELD_NUMBER },
  紫霞袍: { job: WIZARD, weapon: weapons.凝霜杖 },
  碧波道袍: { job: TAOIST, weapon: weapons.铁剑 },
  学徒法衣: { job: WIZARD },
  青布道衣: { job: TAOIST },
};

/** Looks of a man and a woman in each dress, with the equipment that belongs to it. */
const personLooks = Object.entries(dresses).flatMap(([name, dress], i) => {
  const { job, weapon = 0, shield = 0, hat = NO_HAT } = outfits[name as keyof typeof dresses];
  return [0, 1].map((sex) => ({
    btGender: sex,
    btJob: job,
    wDress: 2 * dress + sex,
    wWeapon: 2 * weapon + sex,
    wShield: shield,
    btHair: (i + sex) % HAIR_STYLE_COUNT,
    btHat: hat,
  }));
});

const directions = [0, 1, 2, 3, 4, 5, 6, 7];
const { MONSTER, NPC, PLAYER } = OBJECT_Type;

/** All people, some standing and some walking, with a column for each direction. */
function addPeople({ isRiding = false } = {}) {
  const horse = isRiding ? { btHorseType: HORSE_NUMBER } : {};
  personLooks.forEach((look, i) => {
    for (const direction of directions) {
      const bytes = THumFeature.write({ ...look, ...horse });
      addActor(PLAYER, bytes, {
        x: 45 + 70 * direction + 568 * (i % 2),
        y: 70 + 71 * Math.floor(i / 2),
        action: i % 4 < 2 ? STATE_STAND : STATE_WALK,
        direction,
      });
    }
  });
}

/** A person of each job, with a column for each action. */
function addPeopleInAction() {
  const oneOfEachJob = [personLooks[4], personLooks[7], personLooks[9]].filter((look) => look !== undefined);
  oneOfEachJob.forEach((look, i) => {
    for (const [row, direction] of [5, 3].entries())
      for (let action = STATE_STAND; action <= PLAYER_STATE.DIE; action++)
        addActor(PLAYER, THumFeature.write(look), {
          x: 50 + 78 * (action - 1),
          y: 90 + 95 * (2 * i + row),
          action,
          direction,
        });
  });
}

/** Monsters with a column for each direction, and a column of NPCs. */
function addCreatures() {
  Object.values(monsters).forEach(({ race, look }, i) => {
    const bytes = TMonFeature.write({ wRaceImg: race, wAppr: look });
    for (const direction of directions)
      addActor(MONSTER, bytes, {
        x: 45 + 62 * direction + 530 * (i % 2),
        y: 60 + 110 * Math.floor(i / 2),
        action: i % 4 < 2 ? STATE_STAND : MONSTER_STATE.ATTACK,
        direction,
      });
  });
  Object.values(npcs).forEach(({ race, look }, i) => {
    const bytes = TMonFeature.write({ wRaceImg: race, wAppr: look });
    addActor(NPC, bytes, { x: 1070, y: 85 + 90 * i, action: STATE_STAND, direction: i % 3 });
  });
}

if (shownActors === 'people') addPeople();
if (shownActors === 'riders') addPeople({ isRiding: true });
if (shownActors === 'actions') addPeopleInAction();
if (shownActors === 'creatures') addCreatures();

const FRAME_MS = 120;
const looks = {
  roles,
  app,
  showFrame(index: number) {
    for (const role of roles) {
      role.cur_frame_index = index;
      role.updateselfskin(false);
    }
  },
  countLoadingPictures: () =>
    roles
      .flatMap(({ parts }) => [parts.sp, parts.obj_hair, parts.obj_weapon, parts.obj_shield, parts.obj_hores])
      .filter((part) => part.frames.length > 0 && !part.strip.frameAt(0)).length,
};
Object.assign(window, { looks });
if (options.has('play'))
  setInterval(() => {
    for (const role of roles) role.updateselfskin(false);
  }, FRAME_MS);
else {
  const loadingCheck = setInterval(() => {
    looks.showFrame(Number(options.get('frame') ?? 0));
    if (looks.countLoadingPictures() === 0) clearInterval(loadingCheck);
  }, FRAME_MS);
}
