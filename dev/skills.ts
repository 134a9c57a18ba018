// Shows every skill of the sandbox, one after another: another player casts it at a monster, through messages as a
// server sends them.
// Add &only=1/1 for one skill by effect and magic id, &level=8 for a stronger form, &wait to cast by hand:
// skills.cast(0).
import { dresses, monsters, NO_HAT, weapons } from '../sandbox/data/cast';
import { packs } from '../sandbox/data/packs';
import { GROUND_EVENT } from '../sandbox/play/ground-event';
import { SPELL_DISPLAY } from '../sandbox/play/skills.data';
import { serverPacket } from '../sandbox/server-packet';
import { CONDITION_BITS } from '../sandbox/world/conditions';
import { Config } from '../src/defs/config';
import { THumFeature, TMonFeature } from '../src/defs/records/actor';
import { loadFont } from '../src/engine/text/font';
import { Label } from '../src/engine/text/label';
import { Component } from '../src/engine/tree/component';
import { director } from '../src/engine/tree/director';
import { layout } from '../src/engine/tree/layout';
import { Node } from '../src/engine/tree/node';
import { prefab, prefabs } from '../src/engine/tree/prefab';
import { GameMessage } from '../src/net/dispatcher';
import { encodePacket, type Packet } from '../src/net/message';
import { _MAKELONG, _MAKEWORD } from '../src/net/words';
import * as play from '../src/play/index';
import { start as startResources } from '../src/res/index';
import { resourcesMgr } from '../src/res/loading/resources-mgr';
import { customSkills, isCustomMagic } from '../src/res/rules/custom-skills';
import { type SkillDataRow, skillTable } from '../src/res/rules/skill-table';
import { audioManager } from '../src/res/sound/audio-manager';
import * as world from '../src/world/index';
import { addMapLayers } from '../src/world/map/map-layers';
import { ObjectManage } from '../src/world/registry/object-manage';
import { readStartFiles, startApp } from './page';

/** Ids of the player's own actor, of the player who casts, and of the monster at which he casts. */
const OWN_ID = 1;
const CASTER_ID = 2;
const TARGET_ID = 3;
/** Id of the first of three effects on the ground. */
const FIRST_GROUND_EVENT_ID = 900;
const CASTER_CELL = { x: 9, y: 11 };
const TARGET_CELL = { x: 14, y: 9 };
const CAST_INTERVAL_MS = 2500;
/** Fields of a message about a cast at the target. */
const CAST_AT_TARGET = { record: CASTER_ID, param: TARGET_CELL.x, tag: TARGET_CELL.y };
const effectNumbers = { repel: 6, bonds: 14, fireWall: 20, magicShield: 29 };

const options = new URLSearchParams(location.search);
const skillLevel = Number(options.get('level') ?? 3);
/** The client halves the level that it receives for most skills. */
const doubledLevel = 2 * skillLevel;
const app = await startApp();
app.renderer.background.color = 0x5c6b45;
startResources();
for (const { handlers, start } of [world, play]) {
  GameMessage.add(...handlers);
  start();
}
await Promise.all([readStartFiles(), loadFont('UiSans', `${resourcesMgr.httpUrl}fonts/ui.woff2`)]);
// This page plays no sounds.
audioManager.isStop = true;
Config.g_pak_list = [...packs];
Config.g_ClientConfig = { Params: new Array<number>(10).fill(0) };
Config.playerID = OWN_ID;

const receiveMessage = (message: Packet) => GameMessage.onMsgFromSvr(encodePacket(message));

function showActor(id: number, look: Uint8Array, { x, y }: { x: number; y: number }, direction: number, status = 0) {
  receiveMessage(
    serverPacket('TURN', {
      record: id,
      param: x,
      tag: y,
      series: direction,
      body: { feature: 0, status, look, name: '' },
    }),
  );
}

const NO_GLOW = 65535;
const casterLook = THumFeature.write({
  nWeaponEffectIndex: NO_GLOW,
  nDressEffectIndex: NO_GLOW,
  nShieldEffectIndex: NO_GLOW,
  btHat: NO_HAT,
  nIcon: -1,
  btJob: 1,
  wDress: 2 * dresses.星纹法袍,
  wWeapon: 2 * weapons.铁剑,
});
const { race, look } = monsters.brute;
const monsterLook = TMonFeature.write({ wRaceImg: race, wAppr: look });

/** How a server would let the client draw the skill. It depends on the pictures that the skill has. */
function chooseSpellDisplay({ type: effect, fly_frame, gethit_frame }: SkillDataRow) {
  if (effect === effectNumbers.repel) return SPELL_DISPLAY.pushes;
  if (fly_frame && gethit_frame) return SPELL_DISPLAY.flies;
  return fly_frame ? SPELL_DISPLAY.runs : SPELL_DISPLAY.appears;
}

/** Casts a skill of the server's own design. The client finds its effect by its id, and not by the effect number. */
function castCustomSkill(id: number) {
  receiveMessage(serverPacket('SPELL', { ...CAST_AT_TARGET, body: `${_MAKELONG(id, skillLevel)}` }));
  receiveMessage(
    serverPacket('MAGICFIRE', {
      ...CAST_AT_TARGET,
      series: _MAKEWORD(SPELL_DISPLAY.flies, 1),
      body: { feature: doubledLevel, status: TARGET_ID },
    }),
  );
}

/** Effect numbers from 999 to 1999 belong to what monsters cast. */
const FIRST_MONSTER_SPELL = 999;
const END_OF_MONSTER_SPELLS = 2000;

function castSkill(skill: SkillDataRow) {
  const { type: effect, id, fly_frame, gethit_frame } = skill;
  const isMonsterSpell = effect >= FIRST_MONSTER_SPELL && effect < END_OF_MONSTER_SPELLS;
  if (isMonsterSpell) {
    play.Skillmodule.play2skill({
      caster: TARGET_ID,
      effect,
      kind: effect,
      cell: CASTER_CELL,
      target: CASTER_ID,
      level: 0,
    });
    return;
  }
  receiveMessage(serverPacket('SPELL', { ...CAST_AT_TARGET, series: effect, body: `${_MAKELONG(id, doubledLevel)}` }));
  if (effect === effectNumbers.magicShield) showActor(CASTER_ID, casterLook, CASTER_CELL, 2, CONDITION_BITS.shielded);
  else if (effect === effectNumbers.fireWall || effect === effectNumbers.bonds) {
    const kind = effect === effectNumbers.fireWall ? GROUND_EVENT.fire : GROUND_EVENT.bonds;
    for (const [i, x] of [TARGET_CELL.x - 1, TARGET_CELL.x, TARGET_CELL.x + 1].entries())
      receiveMessage(
        serverPacket('SHOWEVENT', { record: FIRST_GROUND_EVENT_ID + i, param: x, tag: TARGET_CELL.y, series: kind }),
      );
  } else if (gethit_frame || fly_frame) {
    receiveMessage(
      serverPacket('MAGICFIRE', {
        ...CAST_AT_TARGET,
        series: _MAKEWORD(chooseSpellDisplay(skill), effect),
        body: { feature: doubledLevel, status: TARGET_ID },
      }),
    );
  }
}

/** Removes what the last skill has left on the ground and around its caster. */
function clearEffects() {
  for (const i of [0, 1, 2]) receiveMessage(serverPacket('HIDEEVENT', { record: FIRST_GROUND_EVENT_ID + i }));
  play.Skillmodule.closeEQsecure(CASTER_ID);
}

class SkillScene extends Component {
  protected override onLoad() {
    const maplayer = this.node.addChild(new Node('MapLayer'));
    maplayer.setPosition(-568, 300);
    addMapLayers(maplayer);
    const minimapDots = maplayer.child('roleMarkLayer');
    if (minimapDots) minimapDots.active = false;
    Config.CurScene = { node: this.node, maplayer };
  }
  protected override update() {
    resourcesMgr.update();
    ObjectManage.update();
  }
}
prefabs.add([prefab('SkillScene', layout({ name: 'Canvas' }), SkillScene)]);
director.loadScene('SkillScene', () => {
  const title = director.root.addChild(new Node('title'));
  title.setPosition(568, 560);
  const label = title.addComponent(Label);
  const wantedSkill = options.get('only');
  const shownSkills = [
    ...(skillTable.skill_data ?? []).map((skill) => ({ ...skill, cast: () => castSkill(skill) })),
    ...customSkills.customSkill
      .filter((entry) => entry.levelIndex === 0 && isCustomMagic(entry.id))
      .map(({ id, type }) => ({ type, id, name: '自定义', cast: () => castCustomSkill(id) })),
  ].filter(({ type, id }) => !wantedSkill || wantedSkill === `${type}/${id}`);

  ObjectManage.init();
  ObjectManage.newobject({
    ident: 0,
    record: OWN_ID,
    param: 3,
    tag: 16,
    series: 2,
    fea: { buffer: casterLook },
    str: '',
  });
  ObjectManage.isStartHB = true;
  showActor(CASTER_ID, casterLook, CASTER_CELL, 2);
  showActor(TARGET_ID, monsterLook, TARGET_CELL, 6);

  let nextIndex = 0;
  const skills = {
    names: shownSkills.map(({ type, id, name }) => `${type}/${id} ${name}`),
    cast(index: number) {
      clearEffects();
      label.setup({ size: 22, text: skills.names[index] ?? '' });
      shownSkills[index]?.cast();
    },
  };
  Object.assign(window, { skills });
  const castNext = () => skills.cast(nextIndex++ % shownSkills.length);
  if (!options.has('wait')) setInterval(castNext, CAST_INTERVAL_MS);
});
