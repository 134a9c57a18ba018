import type { ReceivedBodies } from '../../defs/bodies';
import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import { AXE_THROWERS, castOfMonster, type MonsterCast, parseGroundAnimation } from '../../defs/provisional/spells';
import { EFFECT, MAGIC_ID } from '../../defs/skill-numbers';
import { Node } from '../../engine/tree/node';
import type { Handlers } from '../../net/dispatcher';
import type { Message } from '../../net/message';
import { _HIBYTE, _LOBYTE } from '../../net/words';
import { Animationmodule } from '../../res/animation/animation-module';
import { isCustomMagic } from '../../res/rules/custom-skills';
import { getMapLayerNode } from '../../res/scene-nodes';
import { effectForJob } from '../../world/actions/blows';
import type { ObjectRole } from '../../world/actors/object-role';
import { cellToPixels } from '../../world/map/grid';
import { findobject } from '../../world/registry/object-list';
import { ObjectManage } from '../../world/registry/object-manage';
import { delayedEffects, playFrames } from '../skills/effects';
import { Skillmodule } from '../skills/skill-module';

/** Effects of the spells that a player casts together with his hero. */
const JOINT_SPELL_EFFECTS = new Set([61, 62, 64]);
/** Events on the ground, by the `kind` of the server's message, and the skill whose effect they show. */
const BINDING_EVENT = { effect: EFFECT.BINDING, kind: 4 };
const FIRE_EVENT = { effect: EFFECT.FIRE_WALL, kinds: new Set([5, 115, 116, 117]) };
/** A strike is shown after this many frames of the caster's gesture, and earlier if his speed is high. */
const GESTURE_FRAMES = 3;
const MS_PER_SPEED = 2.5;
/** Number of the map layer under the actors. */
const GROUND_LAYER = 1;

const messageCell = ({ param: x, tag: y }: Message) => ({ x, y });

/** Shows how a spell strikes. The caster's gesture has already been shown. */
const magicfire = (message: Message<ReceivedBodies[typeof SM.MAGICFIRE]>) => {
  // After any actor's spell, the assistant may repeat the player's last one.
  Config.g_boMagicGood = true;
  const { record: casterId, series: kindAndEffect } = message;
  const caster = findobject(casterId);
  if (!caster) return;
  const { feature, status: targetId } = message.body;
  // The lowest bit of `feature` tells the colour of a poison.
  const level = Math.floor(feature / 2);
  const cell = messageCell(message);
  const magicId = caster.currMagicId;
  if (isCustomMagic(magicId)) {
    caster.currMagicId = 0;
    return Skillmodule.playCustomSkillMagicfire(caster, magicId, {
      tx: cell.x,
      ty: cell.y,
      lv: level,
      targetid: targetId,
    });
  }
  const kind = _LOBYTE(kindAndEffect);
  const effect = _HIBYTE(kindAndEffect);
  // A caster who came into view during his spell has no magic id. Any skill with the same effect is shown then.
  const strike = {
    caster: casterId,
    kind,
    cell,
    target: targetId,
    level,
    isRed: feature % 2 !== 0,
    ...(magicId && { magicId }),
  };
  const isJointSpell = Config.g_myHero && JOINT_SPELL_EFFECTS.has(effect);
  if (isJointSpell) {
    // Player and hero each show the effect of their own job.
    const ownEffect = effectForJob(caster, effect);
    if (ownEffect !== undefined) Skillmodule.play2skill({ ...strike, effect: ownEffect });
    return;
  }
  const delayMs = Math.max(1, GESTURE_FRAMES * caster.ftime - MS_PER_SPEED * caster.skillsp);
  delayedEffects().runLater(caster, delayMs, () => Skillmodule.play2skill({ ...strike, effect }));
};

/** Shows the gesture of a monster's spell, and after it the strike. */
function showMonsterSpell(message: Message<string>, monster: ObjectRole, spell: MonsterCast) {
  const { effect, strikeDelayMs, nextEffect } = spell;
  const cell = messageCell(message);
  const targetId = message.numericBody;
  // Some monsters have a second effect, for the spell after one that has struck (`is_call`).
  const shownEffect = monster.is_call && nextEffect ? nextEffect : effect;
  monster.is_call = false;
  // Monsters' spells have no magic id and no kind of their own: the effect's number stands for both.
  Skillmodule.playself(shownEffect, shownEffect, monster, cell);
  const strike = { caster: monster.id, effect: shownEffect, kind: shownEffect, cell, target: targetId, level: 0 };
  delayedEffects().runLater(monster, strikeDelayMs, () => Skillmodule.play2skill(strike));
}

/** Shows a monster's spell. Which one it is follows from the monster's appearance. */
const onMonsterSpell = (message: Message<string>) => {
  const { record: monsterId } = message;
  const monster = findobject(monsterId);
  if (!monster) return;
  // `LIGHTINGEX` announces another spell of the same monster.
  const isExtended = message.ident === SM.LIGHTINGEX;
  showMonsterSpell(message, monster, castOfMonster(monster.monsterLook?.wAppr ?? 0, isExtended));
};

/** Shows a thrown axe. Other monsters use the same message for an ordinary action. */
const onAxeThrown = (message: Message<string>) => {
  const { ident, record: throwerId, param, tag, series } = message;
  const thrower = findobject(throwerId);
  if (!thrower) return;
  const { wRaceImg, wAppr = 0 } = thrower.monsterLook ?? {};
  const { race, appearances: looks, cast } = AXE_THROWERS;
  if (wRaceImg === race && looks.has(wAppr)) showMonsterSpell(message, thrower, cast);
  else ObjectManage.ChangeState({ ident, record: throwerId, param, tag, series }, message.numericBody);
};

const eventNodeName = (eventId: number) => `MapEveEff${eventId}`;

/** Shows an effect on a cell, such as fire, until the server ends it. */
const showmapevent = (message: Message<string>) => {
  const { record: eventId, series: kind } = message;
  const cell = messageCell(message);
  if (FIRE_EVENT.kinds.has(kind)) Skillmodule.firewall(eventId, FIRE_EVENT.effect, kind, cell);
  else if (kind === BINDING_EVENT.kind) Skillmodule.firewall(eventId, BINDING_EVENT.effect, kind, cell);
  // The message may also name an animation of its own.
  const groundLayer = getMapLayerNode(GROUND_LAYER);
  const name = eventNodeName(eventId);
  const frames = parseGroundAnimation(message.body);
  const packName = frames && Config.g_pak_list[frames.pack];
  if (!groundLayer || !packName || groundLayer.child(name)) return;
  const node = groundLayer.addChild(new Node(name));
  const { x, y } = cellToPixels(cell);
  node.setPosition(x, y);
  playFrames(node, { path: `data/${packName}/`, ...frames }, { loop: true, time: frames.time });
};

/** Removes the effect of `showmapevent`. */
const hidemapevent = ({ record: eventId }: Message) => {
  Animationmodule.removeAniname(`${eventId}`);
  getMapLayerNode(GROUND_LAYER)?.child(eventNodeName(eventId))?.destroy();
};

/** Messages about the spells of all actors in view. */
export const spellHandlers: Handlers = {
  [SM.MAGICFIRE]: magicfire,
  [SM.MAGICFIRE_FAIL]: () => {
    // The assistant doesn't repeat a spell that has failed.
    Config.g_boMagicGood = false;
  },
  [SM.LIGHTING]: onMonsterSpell,
  [SM.LIGHTINGEX]: onMonsterSpell,
  [SM.FLYAXE]: onAxeThrown,
  [SM.SENDSUPERSHILEDEFFECT]: ({ record: actorId }) => {
    const actor = findobject(actorId);
    // This shield has no effect number of its own.
    if (actor) Skillmodule.playself(0, MAGIC_ID.SACRED_SHIELD, actor, actor.grid);
  },
  [SM.SHOWEVENT]: showmapevent,
  [SM.HIDEEVENT]: hidemapevent,
};
