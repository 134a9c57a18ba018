import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import { EventMgr } from '../../engine/event-bus';
import { readDirection } from '../../net/words';
import { weaponAttackSound } from '../../res/sound/sounds';
import { END_EVENT, PLAYER_STATE, STATE_WALK } from '../actors/actor-fields';
import type { ActorRecord } from '../actors/actor-record';
import { ObjectRole } from '../actors/object-role';
import { ACTION_ROW, type ActionHandler, setCustomMonsterRow } from './action';
import { applyBigHit, applyHit, applySkillHit, applySpell, HIT_IDENTS } from './blows';
import { applyDigDown, applyDigUp } from './digging';
import { applyBackstep, applyCharge, applyStep, applyTurn } from './steps';
import { applyBlast, applyDeath, applyRevival, applySkeleton, applyStruck } from './wounds';

/** Draws the actor with its new look. Its current action goes on. */
const applyLookChange: ActionHandler = ({ actor, record }) => {
  const oldLook = actor.data?.fea?.buffer;
  const newLook = record.fea?.buffer;
  if (!newLook) return;
  const isSame = oldLook?.length === newLook.length && newLook.every((byte, i) => byte === oldLook[i]);
  if (isSame) return;
  setCustomMonsterRow(actor, ACTION_ROW.stand);
  actor.updateskin({ record, endEvent: actor.call_str });
};

const applySit: ActionHandler = ({ actor, dir }) =>
  actor.changestate(PLAYER_STATE.SIT, dir, { endEvent: END_EVENT.STAND });

const applyMining: ActionHandler = ({ actor, dir }) =>
  actor.changestate(PLAYER_STATE.HEAVY_HIT, dir, { endEvent: END_EVENT.GUARD_AFTER_MINING });

/** Table rows that give several messages the same action. */
const forIdents = (idents: readonly number[], action: ActionHandler) => idents.map((ident) => [ident, action] as const);
const { HIT60, HIT61, HIT62, CRSHIT, HIT43, HIT101, HIT102, HIT103, FLYAXE } = SM;

/** What an actor does on each message. The numbers are the effect and the id of the skill with which it strikes. */
const actionByIdent = new Map<number, ActionHandler>([
  [SM.BACKSTEP, applyBackstep],
  ...forIdents([SM.TURN, SM.SPACEMOVE_SHOW], applyTurn),
  ...forIdents([SM.RUSH, SM.RUSHKUNG], applyCharge),
  // Despite its name, HIT100 is a step.
  ...forIdents([SM.WALK, SM.HIT100], applyStep({ state: STATE_WALK, maxCells: 1 })),
  ...forIdents([SM.RUN, SM.HORSERUN], applyStep({ state: PLAYER_STATE.RUN, maxCells: 2 })),
  [SM.POWERHIT, applySkillHit({ effect: 5, magicId: 7 })],
  [SM.LONGHIT, applySkillHit({ effect: 13, magicId: 12 })],
  [SM.WIDEHIT, applySkillHit({ effect: 23, magicId: 25 })],
  [SM.FIREHIT, applySkillHit({ effect: 24, magicId: 26 })],
  [SM.HIT66, applySkillHit({ effect: 43, magicId: 95 })],
  [SM.TWNHIT, applySkillHit({ effect: 38, magicId: 43 })],
  [SM.SWORDHIT, applySkillHit({ effect: 53, magicId: 76 })],
  [SM.HEAVYHIT, applyMining],
  ...forIdents([...HIT_IDENTS, HIT60, HIT61, HIT62, CRSHIT, HIT43, HIT101, HIT102, HIT103, FLYAXE], applyHit),
  [SM.BIGHIT, applyBigHit],
  [SM.STRUCK, applyStruck],
  ...forIdents([SM.STRUCK_BLAST, SM.HEROGROUPATTACK, SM.REBOUND], applyBlast),
  ...forIdents([SM.DEATH, SM.NOWDEATH], applyDeath),
  [SM.FEATURECHANGED, applyLookChange],
  [SM.DIGUP, applyDigUp],
  [SM.DIGDOWN, applyDigDown],
  ...forIdents([SM.BUTCH, SM.SITDOWN], applySit),
  [SM.SKELETON, applySkeleton],
  [SM.ALIVE, applyRevival],
  [SM.SPELL, applySpell],
]);

/** Changes an actor's name and registers own pets, which carry their owner's name. */
function updateName(actor: ObjectRole, name: string) {
  // Movement messages repeat the name; an unchanged one must not reset a later colour.
  if (name !== actor.labels?.cur_name) actor.labels?.changename(name);
  const { own } = ObjectRole;
  if (!actor.OwnerID || !own) return;
  const { g_RoleNameOnly, g_babyList } = Config;
  const ownName = own.labels?.text;
  const isPet = (g_RoleNameOnly && name.includes(g_RoleNameOnly)) || (ownName && name.includes(`${ownName}的宝宝`));
  if (!isPet) return;
  if (!g_babyList.includes(actor.id)) g_babyList.push(actor.id);
  EventMgr.raiseEvent('show_petBtn');
}

/** Position of `btZhaoMuCount` in the bytes of a player's look. */
const RECRUIT_COUNT_BYTE = 14;

/** Applies a server action to an existing actor. `levelOrTargetId`: see `ActionDetails`. */
export function changeState(actor: ObjectRole, record: ActorRecord, levelOrTargetId?: number) {
  if (record.level !== undefined) {
    if (actor.level !== record.level) actor.labels?.addJobAndLevel(record.level);
    actor.level = record.level;
  }
  if (record.fea) actor.boisZmuCount = record.fea.buffer[RECRUIT_COUNT_BYTE] || 1; // kept for its name, never read
  const changesCorpse = record.ident === SM.ALIVE || record.ident === SM.SKELETON;
  if (actor.is_die && !changesCorpse) {
    // A corpse keeps its picture, but the new look is stored.
    if (record.ident === SM.FEATURECHANGED) actor.syndata(record);
    return;
  }
  // This comes first, because the name of a dead actor can't be changed.
  if (record.ident === SM.ALIVE) actor.is_die = false;
  if (record.str) updateName(actor, record.str);
  const { playerLook } = actor;
  if (playerLook) weaponAttackSound(record.ident, playerLook.wWeapon, playerLook.btGender, playerLook.wDress);
  actionByIdent.get(record.ident)?.({
    actor,
    record,
    dir: readDirection(record.series),
    look: actor.monsterLook,
    levelOrTarget: levelOrTargetId,
  });
}
