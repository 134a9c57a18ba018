import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import { SM } from '../../defs/ids';
import { EventMgr } from '../../engine/event-bus';
import { Animationmodule } from '../../res/animation/animation-module';
import { playMusicFormat } from '../../res/sound/sounds';
import { END_EVENT, MONSTER_STATE, PLAYER_STATE, STATE_STAND } from '../actors/actor-fields';
import { interruptStep } from '../actors/actor-steps';
import type { ObjectRole } from '../actors/object-role';
import { ownPlay } from '../actors/own-play';
import { skillEffects } from '../actors/skill-effects';
import { setBodyColor } from '../actors/status-colours';
import {
  ACTION_ROW,
  type ActionHandler,
  cellOfRecord,
  playMonsterSound,
  playStruckSound,
  setCustomMonsterRow,
  updateCellsIfCastleGate,
} from './action';
import { MONSTER_SOUND } from './monster-sounds';

const { PLAYER, MONSTER } = OBJECT_Type;

/** The actor flinches from a hit. */
export const applyStruck: ActionHandler = (details) => {
  const { actor, record } = details;
  // Without a look the actor isn't drawn.
  if (!record.fea) return;
  // A value other than 0 disables the struck animation.
  const [disabledForAll, disabledForPlayers] = Config.g_ClientConfig.Params ?? [];
  if (disabledForAll !== 0) return;
  if (actor.type === MONSTER) {
    setCustomMonsterRow(actor, ACTION_ROW.struck);
    actor.changestate(MONSTER_STATE.STRUCK, actor.cur_dir);
    playMonsterSound(details, MONSTER_SOUND.struck);
  } else if (actor.type === PLAYER && disabledForPlayers === 0) {
    // After each struck animation, the own player gets a chance to act. Otherwise several monsters could hold him on his
    // cell for ever.
    const { cur_state: state, lastState, isMe } = actor;
    const hasJustFlinched = state === STATE_STAND && lastState === PLAYER_STATE.STRUCK;
    const isRecovering = isMe && (state === PLAYER_STATE.STRUCK || hasJustFlinched);
    // During a step, the struck animation would make the player jump to the step's goal.
    if (!actor.is_moveing && !isRecovering) actor.changestate(PLAYER_STATE.STRUCK, actor.cur_dir);
    playStruckSound(actor);
    // The magic shield around him, if there is one, flashes.
    skillEffects.playEQsecurestruck(actor);
  }
};

/** The actor is hit without flinching: by a critical hit, a joint attack or its own reflected damage. */
export const applyBlast: ActionHandler = (details) => {
  const { actor, record } = details;
  // Without a look the actor isn't drawn.
  if (!record.fea) return;
  const hasMonsterSound = playMonsterSound(details, MONSTER_SOUND.struck);
  if (!hasMonsterSound) playStruckSound(actor);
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
function markAsDead(actor: ObjectRole) {
  actor.is_die = true;
  actor.labels?.visibleObjectBlood();
}

/** The actor dies, or comes into view as a corpse. */
export const applyDeath: ActionHandler = (details) => {
  const { actor, record, dir } = details;
  setCustomMonsterRow(actor, ACTION_ROW.die);
  markAsDead(actor);
  // The player's lock on this target ends.
  if (Config.lockingID === actor.id) ownPlay.delhalo(actor.id);
  actor.is_born = false;
  // Steps that haven't been shown yet are skipped: the corpse lies on the cell that the server names.
  actor.target_pos = cellOfRecord(record);
  interruptStep(actor);
  const state = actor.type === PLAYER ? PLAYER_STATE.DIE : MONSTER_STATE.DIE;
  if (actor.cur_state === 0 && actor.cur_dir === null) {
    // The actor was just created: it lies dead without animation and sound.
    actor.changestate(state, dir, { record, keepFrame: 'last' });
  } else {
    actor.changestate(state, dir, { record, endEvent: END_EVENT.DEATH_EFFECT, raiseNow: true });
    if (actor.type === MONSTER) playMonsterSound(details, MONSTER_SOUND.death);
    else if (actor.playerLook)
      playMusicFormat(actor.playerLook.btGender === 0 ? Config.s_role_die_m : Config.s_role_die_w);
  }
  updateCellsIfCastleGate(details, Config.dsBroken);
};

/** A corpse becomes a skeleton. */
export const applySkeleton: ActionHandler = ({ actor, record }) => {
  // The bones glow.
  actor.parts.sp.forcesAdditive = true;
  setCustomMonsterRow(actor, ACTION_ROW.ground);
  actor.changestate(MONSTER_STATE.GROUND, 0, { record });
  markAsDead(actor);
};

/** A dead actor lives again. */
export const applyRevival: ActionHandler = (details) => {
  const { actor, record } = details;
  if (!actor.node.active) actor.setCorpseHidden(false);
  actor.labels?.AliveBlood();
  // The bones of a skeleton glow, a living body does not.
  actor.parts.sp.forcesAdditive = false;
  setCustomMonsterRow(actor, ACTION_ROW.ground);
  // A freeze from before the death has ended.
  actor.ddl_state = 0;
  actor.syndata(record);
  // A monster gets up as if it came out of the ground.
  actor.changestate(MONSTER_STATE.GROUND, 0);
  setBodyColor(actor, record.state);
  actor.labels?.stallssetting(Boolean(actor.playerLook?.boShopStall));
  if (actor.isMe) EventMgr.raiseEvent('ROLE_ALIVE');
  updateCellsIfCastleGate(details, Config.dsClose);
};
