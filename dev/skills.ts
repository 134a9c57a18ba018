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

/** Ids of the actors, and the first id of the effects on the ground. */
const OWN = 1;
const CASTER = 2;
const PREY = 3;
const FIRST_EVENT = 900;
const CASTER_CELL = { x: 9, y: 11 };
const PREY_CELL = { x: 14, y: 9 };
const CAST_AT_PREY = { record: CASTER, param: PREY_CELL.x, tag: PREY_CELL.y };
const EFFECT = { repel: 6, bonds: 14, fireWall: 20, magicShield: 29 };

const options = new URLSearchParams(location.search);
const level = Number(options.get('level') ?? 3);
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
Config.playerID = OWN;

const receive = (message: Packet) => GameMessage.onMsgFromSvr(encodePacket(message));

function showActor(id: number, look: Uint8Array, { x, y }: { x: number; y: number }, dir: number, status = 0) {
  receive(
    serverPacket('TURN', { record: id, param: x, tag: y, series: dir, body: { feature: 0, status, look, name: '' } }),
  );
}

const NO_GLOW = 65535;
const person = THumFeature.write({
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
const beast = TMonFeature.write({ wRaceImg: race, wAppr: look });

/** How a server would let the client draw the skill. It depends on the pictures that the skill has. */
function shownAs({ type: effect, fly_frame, gethit_frame }: SkillDataRow) {
  if (effect === EFFECT.repel) return SPELL_DISPLAY.pushes;
  if (fly_frame && gethit_frame) return SPELL_DISPLAY.flies;
  return fly_frame ? SPELL_DISPLAY.runs : SPELL_DISPLAY.appears;
}

function castCustom(id: number) {
  receive(serverPacket('SPELL', { ...CAST_AT_PREY, body: `${_MAKELONG(id, level)}` }));
  receive(
    serverPacket('MAGICFIRE', {
      ...CAST_AT_PREY,
      series: _MAKEWORD(SPELL_DISPLAY.flies, 1),
      body: { feature: 2 * level, status: PREY },
    }),
  );
}

function cast(skill: SkillDataRow) {
  const { type: effect, id, fly_frame, gethit_frame } = skill;
  const isMonsterSpell = effect >= 999 && effect < 2000;
  if (isMonsterSpell) {
    play.Skillmodule.play2skill({ caster: PREY, effect, kind: effect, cell: CASTER_CELL, target: CASTER, level: 0 });
    return;
  }
  receive(serverPacket('SPELL', { ...CAST_AT_PREY, series: effect, body: `${_MAKELONG(id, 2 * level)}` }));
  if (effect === EFFECT.magicShield) showActor(CASTER, person, CASTER_CELL, 2, CONDITION_BITS.shielded);
  else if (effect === EFFECT.fireWall || effect === EFFECT.bonds) {
    const kind = effect === EFFECT.fireWall ? GROUND_EVENT.fire : GROUND_EVENT.bonds;
    for (const [i, x] of [PREY_CELL.x - 1, PREY_CELL.x, PREY_CELL.x + 1].entries())
      receive(serverPacket('SHOWEVENT', { record: FIRST_EVENT + i, param: x, tag: PREY_CELL.y, series: kind }));
  } else if (gethit_frame || fly_frame) {
    receive(
      serverPacket('MAGICFIRE', {
        ...CAST_AT_PREY,
        series: _MAKEWORD(shownAs(skill), effect),
        body: { feature: 2 * level, status: PREY },
      }),
    );
  }
}

/** Removes what the last skill has left on the ground and around its caster. */
function clear() {
  for (const i of [0, 1, 2]) receive(serverPacket('HIDEEVENT', { record: FIRST_EVENT + i }));
  play.Skillmodule.closeEQsecure(CASTER);
}

class Ground extends Component {
  protected override onLoad() {
    const maplayer = this.node.addChild(new Node('MapLayer'));
    maplayer.setPosition(-568, 300);
    addMapLayers(maplayer);
    const marks = maplayer.child('roleMarkLayer');
    if (marks) marks.active = false;
    Config.CurScene = { node: this.node, maplayer };
  }
  protected override update() {
    resourcesMgr.update();
    ObjectManage.update();
  }
}
prefabs.add([prefab('SkillScene', layout({ name: 'Canvas' }), Ground)]);
director.loadScene('SkillScene', () => {
  const title = director.root.addChild(new Node('title'));
  title.setPosition(568, 560);
  const label = title.addComponent(Label);
  const wanted = options.get('only');
  const list = [
    ...(skillTable.skill_data ?? []).map((skill) => ({ ...skill, run: () => cast(skill) })),
    ...customSkills.customSkill
      .filter((entry) => entry.levelIndex === 0 && isCustomMagic(entry.id))
      .map(({ id, type }) => ({ type, id, name: '自定义', run: () => castCustom(id) })),
  ].filter(({ type, id }) => !wanted || wanted === `${type}/${id}`);

  ObjectManage.init();
  ObjectManage.newobject({
    ident: 0,
    record: OWN,
    param: 3,
    tag: 16,
    series: 2,
    fea: { buffer: person },
    str: '',
  });
  ObjectManage.isStartHB = true;
  showActor(CASTER, person, CASTER_CELL, 2);
  showActor(PREY, beast, PREY_CELL, 6);

  let next = 0;
  const skills = {
    names: list.map(({ type, id, name }) => `${type}/${id} ${name}`),
    cast(index: number) {
      clear();
      label.setup({ size: 22, text: skills.names[index] ?? '' });
      list[index]?.run();
    },
  };
  Object.assign(window, { skills });
  const castNext = () => skills.cast(next++ % list.length);
  if (!options.has('wait')) setInterval(castNext, 2500);
});
