import type { ReceivedBodies } from '../../defs/bodies';
import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import { AXE_THROWERS, type MonsterCast, monsterCast, readEventPictures } from '../../defs/provisional/spells';
import { Node } from '../../engine/tree/node';
import type { Handlers } from '../../net/dispatcher';
import type { Message } from '../../net/message';
import { _HIBYTE, _LOBYTE } from '../../net/words';
import { Animationmodule } from '../../res/animation/animation-module';
import { isCustomMagic } from '../../res/rules/custom-skills';
import { getMapLayerNode } from '../../res/scene-nodes';
import { effectOf } from '../../world/actions/blows';
import type { ObjectRole } from '../../world/actors/object-role';
import { pointOf } from '../../world/map/grid';
import { findobject } from '../../world/registry/object-list';
import { ObjectManage } from '../../world/registry/object-manage';
import { effectPlans, show } from '../skills/effects';
import { Skillmodule } from '../skills/skill-module';

/** Spells of a player and his hero together. */
const JOINT = new Set([61, 62, 64]);
const SHOCK = { effect: 14, event: 4 };
const FIRE = { effect: 20, events: new Set([5, 115, 116, 117]) };
const SUPER_SHIELD = 75;

const cellOf = ({ param: x, tag: y }: Message) => ({ x, y });

/** A spell strikes. The caster's gesture has already been shown. */
const magicfire = (message: Message<ReceivedBodies[typeof SM.MAGICFIRE]>) => {
  Config.g_boMagicGood = true;
  const { record, series } = message;
  const caster = findobject(record);
  if (!caster) return;
  const { feature, status: target } = message.body;
  const level = Math.floor(feature / 2);
  const cell = cellOf(message);
  const magic = caster.currMagicId;
  if (isCustomMagic(magic)) {
    caster.currMagicId = 0;
    return Skillmodule.playCustomSkillMagicfire(caster, magic, { tx: cell.x, ty: cell.y, lv: level, targetid: target });
  }
  const kind = _LOBYTE(series);
  const effect = _HIBYTE(series);
  // A caster who came into view during his spell has no magic id. Any skill with the same effect is shown then.
  const strike = { caster: record, kind, cell, target, level, isRed: feature % 2 !== 0, ...(magic && { magic }) };
  if (Config.g_myHero && JOINT.has(effect)) {
    const joint = effectOf(caster, effect);
    if (joint !== undefined) Skillmodule.play2skill({ ...strike, effect: joint });
    return;
  }
  const pause = Math.max(1, 3 * caster.ftime - 2.5 * caster.skillsp);
  effectPlans().later(caster, pause, () => Skillmodule.play2skill({ ...strike, effect }));
};

function monsterCasts(message: Message<string>, monster: ObjectRole, { effect, pause, next }: MonsterCast) {
  const cell = cellOf(message);
  const target = message.number;
  const shown = monster.is_call && next ? next : effect;
  monster.is_call = false;
  Skillmodule.playself(shown, shown, monster, cell);
  const strike = { caster: monster.id, effect: shown, kind: shown, cell, target, level: 0 };
  effectPlans().later(monster, pause, () => Skillmodule.play2skill(strike));
}

const lightning = (message: Message<string>) => {
  const monster = findobject(message.record);
  if (!monster) return;
  const isEx = message.ident === SM.LIGHTINGEX;
  monsterCasts(message, monster, monsterCast(monster.monLook?.wAppr ?? 0, isEx));
};

const throwsAxe = (message: Message<string>) => {
  const { ident, record, param, tag, series } = message;
  const thrower = findobject(record);
  if (!thrower) return;
  const { wRaceImg, wAppr = 0 } = thrower.monLook ?? {};
  const { race, looks, cast } = AXE_THROWERS;
  if (wRaceImg === race && looks.has(wAppr)) monsterCasts(message, thrower, cast);
  else ObjectManage.ChangeState({ ident, record, param, tag, series }, message.number);
};

const pictureName = (event: number) => `MapEveEff${event}`;

/** Shows an effect on a cell, such as fire, until the server ends it. */
const showmapevent = (message: Message<string>) => {
  const { record: event, series: kind } = message;
  const cell = cellOf(message);
  if (FIRE.events.has(kind)) Skillmodule.firewall(event, FIRE.effect, kind, cell);
  else if (kind === SHOCK.event) Skillmodule.firewall(event, SHOCK.effect, 0, cell);
  const ground = getMapLayerNode(1);
  const name = pictureName(event);
  const pictures = readEventPictures(message.body);
  const pack = pictures && Config.g_pak_list[pictures.pack];
  if (!ground || !pack || ground.child(name)) return;
  const place = ground.addChild(new Node(name));
  const { x, y } = pointOf(cell);
  place.setPosition(x, y);
  show(place, { path: `data/${pack}/`, ...pictures }, { loop: true, time: pictures.time });
};

const hidemapevent = ({ record: event }: Message) => {
  Animationmodule.removeAniname(`${event}`);
  getMapLayerNode(1)?.child(pictureName(event))?.destroy();
};

/** Messages about the spells of all actors in view. */
export const spellHandlers: Handlers = {
  [SM.MAGICFIRE]: magicfire,
  [SM.MAGICFIRE_FAIL]: () => {
    Config.g_boMagicGood = false;
  },
  [SM.LIGHTING]: lightning,
  [SM.LIGHTINGEX]: lightning,
  [SM.FLYAXE]: throwsAxe,
  [SM.SENDSUPERSHILEDEFFECT]: ({ record }) => {
    const actor = findobject(record);
    if (actor) Skillmodule.playself(0, SUPER_SHIELD, actor, actor.grid);
  },
  [SM.SHOWEVENT]: showmapevent,
  [SM.HIDEEVENT]: hidemapevent,
};
