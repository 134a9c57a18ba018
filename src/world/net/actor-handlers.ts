import type { ReceivedBodies } from '../../defs/bodies';
import { Config } from '../../defs/config';
import { HOOK_STATE, OBJECT_Type } from '../../defs/enums';
import { ACTOR_EFFECT, SM } from '../../defs/ids';
import { type ActorBody, hasLook } from '../../defs/provisional/bodies';
import type { TFeature } from '../../defs/records/actor';
import { EventMgr } from '../../engine/event-bus';
import type { Handlers } from '../../net/dispatcher';
import type { Message } from '../../net/message';
import { _HIWORD, _LOWORD } from '../../net/words';
import { Animationmodule } from '../../res/animation/animation-module';
import { isCustomMagic } from '../../res/rules/custom-skills';
import { getMapLayerNode } from '../../res/scene-nodes';
import { deleteToast } from '../../ui/messages/toast';
import type { ActorRecord } from '../actors/actor-record';
import type { ObjectRole } from '../actors/object-role';
import { ownPlay } from '../actors/own-play';
import { skillEffects } from '../actors/skill-effects';
import { cellToPixels } from '../map/grid';
import { getMapLayerScript } from '../map/map-layer';
import { updateQueuedSteps } from '../registry/message-queue';
import { findobject } from '../registry/object-list';
import { ObjectManage } from '../registry/object-manage';
import { resetLockID } from '../registry/targets';
import { showOwnAbilities, teleport } from './state-handlers';

declare module '../../engine/event-bus' {
  interface GameEvents {
    /** Id of an actor that has died. */
    ACTOR_DIES: number;
  }
}

/** Record of a message that contains neither look nor name. */
const headerRecord = ({ ident, record, param, tag, series }: Message): ActorRecord => ({
  ident,
  record,
  param,
  tag,
  series,
});

/** Header, look, status and name of an actor message. */
function readActor(message: Message<ActorBody>): ActorRecord & { fea: TFeature } {
  const { look, status, name } = message.body;
  return { ...headerRecord(message), fea: { buffer: look }, state: status, str: name };
}

/** Applies any action. Only some of its messages contain a look. */
const onAction = (message: Message<ActorBody>) =>
  ObjectManage.ChangeState(hasLook(message) ? readActor(message) : headerRecord(message));

/** An actor turns, is pushed back or comes into view. */
const onTurn = (message: Message<ActorBody>) => {
  if (!hasLook(message)) return;
  const record = readActor(message);
  const map = getMapLayerScript();
  const { record: id, param: x, tag: y } = record;
  // The map is drawn around the own actor.
  if (map && id === Config.playerID) {
    map.cur_x = x;
    map.cur_y = y;
  }
  ObjectManage.ChangeState(record);
};

/** An actor takes a step. */
const onWalk = (message: Message<ActorBody>) => {
  const { record: id, param: x } = message;
  const actor = findobject(id);
  // A walk covers one cell. For the own pet, one that leads two or more columns away is ignored.
  const isOwnPet = Config.g_babyList.includes(id);
  if (isOwnPet && actor && Math.abs(x - actor.grid.x) >= 2) return;
  onAction(message);
};

const CORRECTION_DELAY_MS = 200;

/**
 * An actor charges. With `RUSHKUNG` he pushes others. Something in the way may have stopped him here, so he is put on
 * the server's cell a moment later.
 */
const onCharge = (message: Message<ActorBody>) => {
  onWalk(message);
  const { record: id, param: x, tag: y } = message;
  const map = getMapLayerScript();
  const mapFile = map?.sceneid;
  const correctPosition = () => {
    // The own actor may have come to another map meanwhile.
    if (map?.sceneid === mapFile) EventMgr.raiseEvent('MSG_MOVE_RESULT', [id, x, y]);
  };
  if (message.ident === SM.RUSHKUNG) findobject(id)?.runLater(CORRECTION_DELAY_MS, correctPosition);
};

/** An actor strikes. The body is the level of the skill, or the target of a monster's attack. */
const onHit = (message: Message<string>) => ObjectManage.ChangeState(headerRecord(message), message.numericBody);

/** Body of a mining message when something was found. */
const ORE_FOUND = 1;
const DUST_FRAMES_PER_DIR = 8;

/** Mining; plays dust when something was found. */
const onMining = (message: Message<string>) => {
  onHit(message);
  if (message.numericBody !== ORE_FOUND) return;
  const { param: x, tag: y, series: direction } = message;
  const start = DUST_FRAMES_PER_DIR * direction;
  Animationmodule.playframe({
    root: getMapLayerNode(),
    path: 'data/Effect/',
    start,
    end: start + 2,
    time: 80,
    loop: false,
    position: cellToPixels({ x, y }),
  });
};

/** An actor dies, or comes into view as a corpse. */
const onDeath = (message: Message<ActorBody>) => {
  const { record: id } = message;
  ObjectManage.ChangeState(readActor(message));
  EventMgr.raiseEvent('ACTOR_DIES', id);
  if (id !== Config.playerID) return;
  deleteToast();
  EventMgr.raiseEvent('ROLE_DIE');
  // A health message with 0 doesn't change the stored health, so it is set here.
  const own = findobject(id);
  if (!own) return;
  own.m_Abil.HP = 0;
  showOwnAbilities(own);
};

/** A dead actor has become a skeleton or lives again. */
const onCorpseChange = (message: Message<ActorBody>) => {
  const { ident, record: id } = message;
  const actor = findobject(id);
  ObjectManage.ChangeState(readActor(message));
  if (!actor) return;
  // The player's lock on this target ends.
  if (Config.lockingID === id) ownPlay.delhalo(id);
  if (ident === SM.ALIVE) actor.labels?.showvaule(ACTOR_EFFECT.E_ROLE_ALIVE);
  actor.node.active = true;
};

/** Look of the last monster that came out of the ground. Used if a monster sinks before its own look is known. */
let lastRisenLook: TFeature | undefined;

/** An actor casts a spell, which may be one that the server defines. The body contains the skill's id and its level. */
const onSpell = (message: Message<string>) => {
  const { numericBody } = message;
  const magicid = _LOWORD(numericBody);
  const newlv = _HIWORD(numericBody);
  if (isCustomMagic(magicid)) skillEffects.applyCustomSkillForOther({ ...headerRecord(message), magicid, newlv });
  else ObjectManage.ChangeState({ ...headerRecord(message), magicid, newlv }, newlv);
};

/** Skill animation of an actor that teleports. */
const TELEPORT_EFFECT = { effect: 19, magic: 4 };

/** An actor teleports out of view. */
const onTeleportAway = ({ ident, record: id, tag: x, series: y }: Message) => {
  const actor = findobject(id);
  // The actor has only just arrived and isn't created yet.
  if (!actor) return ObjectManage.delobject(id);
  // This message only removes players.
  if (ident === SM.SPACEMOVE_HIDE2 && actor.type !== OBJECT_Type.PLAYER) return;
  skillEffects.playself(TELEPORT_EFFECT.effect, TELEPORT_EFFECT.magic, actor, { x, y }, actor.id);
  if (!actor.isMe) ObjectManage.delobject(actor.id);
};

/** An actor has been teleported to a cell in view. */
const onArrival = (message: Message<ActorBody>) => {
  const record = readActor(message);
  // A short message contains neither look nor name, so there is nothing to show.
  if (!record.str) return;
  const { record: id, param: x, tag: y } = record;
  const actor = findobject(id);
  // An actor who is on the map already keeps his name.
  const { str, ...withoutName } = record;
  ObjectManage.ChangeState(actor ? withoutName : record);
  if (!actor) return;
  const cell = { x, y };
  if (!actor.isMe) {
    // Queued steps are dropped, since they belong to the old place.
    actor.msg_list.length = 0;
    return actor.placeOnCell(cell);
  }
  teleport(actor, cell);
  resetLockID();
  if (Config.autohookstate) EventMgr.raiseEvent('ONHOOK', HOOK_STATE.OFF);
};

/** The look of an actor has changed, or he has opened or closed his stall. */
const onLookChange = (message: Message<ActorBody>) => {
  // Only in this message, `feature` is the actor's level.
  const record = { ...readActor(message), level: message.body.feature };
  const { record: id } = message;
  const applyLook = (actor: ObjectRole) => {
    ObjectManage.ChangeState(record);
    // Steps that wait for their turn still contain the old look.
    updateQueuedSteps(actor, message.body);
    if (actor.type !== OBJECT_Type.PLAYER) return;
    const stallState = actor.playerLook?.boShopStall ?? 0;
    EventMgr.raiseEvent('ONSURECOMFIRMFROMSVR', { id: actor.id, data: stallState });
    // For the own actor this also locks or unlocks his actions.
    actor.labels?.stallssetting(stallState !== 0);
  };
  ObjectManage.putTask(id, applyLook);
};

/** An actor goes out of view. */
const onLeave = ({ record: id }: Message) => {
  if (id !== Config.playerID) ObjectManage.delobject(id);
};

/** Gives several messages the same handler. */
const forIdents = <Ident extends keyof ReceivedBodies>(
  idents: readonly Ident[],
  handler: (message: Message<ReceivedBodies[Ident]>) => void,
): Handlers => Object.fromEntries(idents.map((ident) => [ident, handler]));

/** Messages about actions of actors. */
export const actorHandlers: Handlers = {
  ...forIdents([SM.TURN, SM.BACKSTEP], onTurn),
  // Despite its name, HIT100 is a step.
  ...forIdents([SM.WALK, SM.HIT100], onWalk),
  ...forIdents([SM.RUSH, SM.RUSHKUNG], onCharge),
  ...forIdents([SM.RUN, SM.HORSERUN], onAction),
  ...forIdents(
    [SM.HIT, SM.HIT_2, SM.HIT_3, SM.HIT_4, SM.HIT_5, SM.BIGHIT, SM.HIT60, SM.HIT61, SM.HIT62, SM.HIT66],
    onHit,
  ),
  ...forIdents([SM.POWERHIT, SM.LONGHIT, SM.WIDEHIT, SM.FIREHIT, SM.TWNHIT, SM.CRSHIT, SM.HIT43, SM.SWORDHIT], onHit),
  ...forIdents([SM.HIT101, SM.HIT102, SM.HIT103], onHit),
  [SM.HEAVYHIT]: onMining,
  [SM.SPELL]: onSpell,
  ...forIdents([SM.BUTCH, SM.SITDOWN], (message) => {
    const { record: id } = message;
    // The own actor has sat down already, when the player gave the command.
    if (id !== Config.playerID) ObjectManage.ChangeState(headerRecord(message));
  }),
  [SM.DIGUP]: (message) => {
    const record = readActor(message);
    // The message about sinking contains no look. This one is used if that of the monster isn't known.
    lastRisenLook = record.fea;
    ObjectManage.ChangeState(record);
  },
  [SM.DIGDOWN]: (message) => {
    const { record: id } = message;
    const fea = findobject(id)?.data?.fea ?? lastRisenLook;
    ObjectManage.ChangeState({ ...headerRecord(message), ...(fea && { fea }) });
  },
  ...forIdents([SM.DEATH, SM.NOWDEATH], onDeath),
  ...forIdents([SM.SKELETON, SM.ALIVE], onCorpseChange),
  [SM.FEATURECHANGED]: onLookChange,
  [SM.SPACEMOVE_SHOW]: onArrival,
  ...forIdents([SM.SPACEMOVE_HIDE, SM.SPACEMOVE_HIDE2], onTeleportAway),
  ...forIdents([SM.DISAPPEAR, SM.HIDE], onLeave),
  /** The server has refused a step: the actor is put back on this cell. */
  [SM.MOVEFAIL]: (message) => {
    const { record: id, param: x, tag: y } = message;
    if (hasLook(message)) EventMgr.raiseEvent('MSG_MOVE_RESULT', [id, x, y]);
  },
};
