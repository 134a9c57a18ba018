import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import { SM } from '../../defs/ids';
import { EventMgr } from '../../engine/event-bus';
import { Animationmodule } from '../../res/animation/animation-module';
import { playMusicFormat } from '../../res/sound/sounds';
import { MONSTER_ACTION, PLAYER_ACTION } from '../actors/actor-fields';
import { breakOffStep } from '../actors/actor-steps';
import type { ObjectRole } from '../actors/object-role';
import { ownPlay } from '../actors/own-play';
import { skillEffects } from '../actors/skill-effects';
import { setBodyColor } from '../actors/status-colours';
import { type Action, cellOf, groan, playCry, ROW, setGate, setRow } from './action';
import { CRY } from './monster-sounds';

const { PLAYER, MONSTER } = OBJECT_Type;

export const struck: Action = (details) => {
  const { actor, record } = details;
  if (!record.fea) return;
  // A value other than 0 disables the struck animation.
  const [disabledForAll, disabledForPlayers] = Config.g_ClientConfig.Params ?? [];
  if (disabledForAll !== 0) return;
  if (actor.type === MONSTER) {
    setRow(actor, ROW.struck);
    actor.changestate(MONSTER_ACTION.STRUCK, actor.cur_dir);
    playCry(details, CRY.struck);
  } else if (actor.type === PLAYER && disabledForPlayers === 0) {
    // During a step, the struck animation would make the player jump to the step's goal.
    if (!actor.is_moveing) actor.changestate(PLAYER_ACTION.STRUCK, actor.cur_dir);
    groan(actor);
    skillEffects.playEQsecurestruck(actor);
  }
};

export const burst: Action = (details) => {
  const { actor, record } = details;
  if (!record.fea) return;
  const hasCry = playCry(details, CRY.struck);
  if (!hasCry) groan(actor);
  if (record.ident !== SM.STRUCK_BLAST) return;
  Animationmodule.playframe({
    root: actor.node,
    path: 'Animation/struck/',
    start: 0,
    end: 5,
    time: 80,
    loop: false,
    position: { x: 20, y: -20 },
  });
};

/** Marks an actor as dead and hides its name and health bar. */
function die(actor: ObjectRole) {
  actor.is_die = true;
  actor.labels?.visibleObjectBlood();
}

export const death: Action = (details) => {
  const { actor, record, dir } = details;
  setRow(actor, ROW.die);
  die(actor);
  if (Config.lockingID === actor.id) ownPlay.delhalo(actor.id);
  actor.is_born = false;
  // Steps that haven't been shown yet are skipped: the corpse lies on the cell that the server names.
  actor.target_pos = cellOf(record);
  breakOffStep(actor);
  const state = actor.type === PLAYER ? PLAYER_ACTION.DIE : MONSTER_ACTION.DIE;
  if (actor.cur_state === 0 && actor.cur_dir === null) {
    // The actor was just created: it lies dead without animation and sound.
    actor.changestate(state, dir, { record, keepFrame: 'last' });
  } else {
    actor.changestate(state, dir, { record, endEvent: 'play_by_die_effects', raiseNow: true });
    if (actor.type === MONSTER) playCry(details, CRY.death);
    else if (actor.humLook) playMusicFormat(actor.humLook.btGender === 0 ? Config.s_role_die_m : Config.s_role_die_w);
  }
  setGate(details, Config.dsBroken);
};

export const skeleton: Action = ({ actor, record }) => {
  actor.parts.sp.glows = true;
  setRow(actor, ROW.ground);
  actor.changestate(MONSTER_ACTION.GROUND, 0, { record });
  die(actor);
};

export const revive: Action = (details) => {
  const { actor, record } = details;
  if (!actor.node.active) actor.setCorpseHidden(false);
  actor.labels?.AliveBlood();
  actor.parts.sp.glows = false;
  setRow(actor, ROW.ground);
  // A freeze from before the death has ended.
  actor.ddl_state = 0;
  actor.syndata(record);
  actor.changestate(MONSTER_ACTION.GROUND, 0);
  setBodyColor(actor, record.state);
  actor.labels?.stallssetting(Boolean(actor.humLook?.boShopStall));
  if (actor.isMe) EventMgr.raiseEvent('ROLE_ALIVE');
  setGate(details, Config.dsClose);
};
