import type { ReceivedBodies } from '../../defs/bodies';
import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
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
import { pointOf } from '../map/grid';
import { getMapLayerScript } from '../map/map-layer';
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

const header = ({ ident, record, param, tag, series }: Message): ActorRecord => ({ ident, record, param, tag, series });

/** Header, look, status and name of an actor message. */
function readActor(message: Message<ActorBody>): ActorRecord & { fea: TFeature } {
  const { look, status, name } = message.body;
  return { ...header(message), fea: { buffer: look }, state: status, str: name };
}

const applyAction = (message: Message<ActorBody>) =>
  ObjectManage.ChangeState(hasLook(message) ? readActor(message) : header(message));

const turned = (message: Message<ActorBody>) => {
  if (!hasLook(message)) return;
  const record = readActor(message);
  const map = getMapLayerScript();
  const { record: id, param: x, tag: y } = record;
  if (map && id === Config.playerID) {
    map.cur_x = x;
    map.cur_y = y;
  }
  ObjectManage.ChangeState(record);
};

const walked = (message: Message<ActorBody>) => {
  const { record: id, param: x } = message;
  const actor = findobject(id);
  // A step of the own pet is ignored if it leads two or more columns away.
  const isOwnPet = Config.g_babyList.includes(id);
  if (isOwnPet && actor && Math.abs(x - actor.grid.x) >= 2) return;
  applyAction(message);
};

const pushed = (message: Message<ActorBody>) => {
  walked(message);
  const { record: id, param: x, tag: y } = message;
  const answer = () => EventMgr.raiseEvent('MSG_MOVE_RESULT', [id, x, y]);
  if (message.ident === SM.RUSHKUNG) findobject(id)?.later(200, answer);
};

const hit = (message: Message<string>) => ObjectManage.ChangeState(header(message), message.number);

/** Mining; plays dust when something was found. */
const mined = (message: Message<string>) => {
  hit(message);
  if (message.number !== 1) return;
  const { param: x, tag: y, series: direction } = message;
  const start = 8 * direction;
  Animationmodule.playframe({
    root: getMapLayerNode(),
    path: 'data/Effect/',
    start,
    end: start + 2,
    time: 80,
    loop: false,
    position: pointOf({ x, y }),
  });
};

const died = (message: Message<ActorBody>) => {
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
const corpseChanged = (message: Message<ActorBody>) => {
  const { ident, record: id } = message;
  const actor = findobject(id);
  ObjectManage.ChangeState(readActor(message));
  if (!actor) return;
  if (Config.lockingID === id) ownPlay.delhalo(id);
  if (ident === SM.ALIVE) actor.labels?.showvaule(ACTOR_EFFECT.E_ROLE_ALIVE);
  actor.node.active = true;
};

/** Look of the last monster that came out of the ground. Used if a monster sinks before its own look is known. */
let risen: TFeature | undefined;

const cast = (message: Message<string>) => {
  const number = message.number;
  const magicid = _LOWORD(number);
  const newlv = _HIWORD(number);
  if (isCustomMagic(magicid)) skillEffects.applyCustomSkillForOther({ ...header(message), magicid, newlv });
  else ObjectManage.ChangeState({ ...header(message), magicid, newlv }, newlv);
};

/** Skill animation of an actor that teleports. */
const TELEPORT = { effect: 19, magic: 4 };

/** An actor teleports out of view. */
const teleportedAway = (message: Message) => {
  const actor = findobject(message.record);
  // The actor has only just arrived and isn't created yet.
  if (!actor) return ObjectManage.delobject(message.record);
  if (message.ident === SM.SPACEMOVE_HIDE2 && actor.type !== OBJECT_Type.PLAYER) return;
  const { tag: x, series: y } = message;
  skillEffects.playself(TELEPORT.effect, TELEPORT.magic, actor, { x, y }, actor.id);
  if (!actor.isMe) ObjectManage.delobject(actor.id);
};

const arrived = (message: Message<ActorBody>) => {
  const record = readActor(message);
  if (!record.str) return;
  const actor = findobject(record.record);
  const { str, ...withoutName } = record;
  ObjectManage.ChangeState(actor ? withoutName : record);
  if (!actor) return;
  const cell = { x: record.param, y: record.tag };
  if (!actor.isMe) {
    // Queued steps are dropped, since they belong to the old place.
    actor.msg_list.length = 0;
    return actor.standOn(cell);
  }
  teleport(actor, cell);
  resetLockID();
  if (Config.autohookstate) EventMgr.raiseEvent('ONHOOK', '0');
};

const changedLook = (message: Message<ActorBody>) => {
  const record = { ...readActor(message), level: message.body.feature };
  const change = (actor: ObjectRole) => {
    ObjectManage.ChangeState(record);
    if (actor.type !== OBJECT_Type.PLAYER) return;
    const stall = actor.humLook?.boShopStall ?? 0;
    EventMgr.raiseEvent('ONSURECOMFIRMFROMSVR', { id: actor.id, data: stall });
    // For the own actor this also locks or unlocks his actions.
    actor.labels?.stallssetting(stall !== 0);
  };
  ObjectManage.putTask(message.record, change);
};

const gone = ({ record: id }: Message) => {
  if (id !== Config.playerID) ObjectManage.delobject(id);
};

const each = <Ident extends keyof ReceivedBodies>(
  idents: readonly Ident[],
  handler: (message: Message<ReceivedBodies[Ident]>) => void,
): Handlers => Object.fromEntries(idents.map((ident) => [ident, handler]));

/** Messages about actions of actors. */
export const actorHandlers: Handlers = {
  ...each([SM.TURN, SM.BACKSTEP], turned),
  ...each([SM.WALK, SM.HIT100], walked),
  ...each([SM.RUSH, SM.RUSHKUNG], pushed),
  ...each([SM.RUN, SM.HORSERUN], applyAction),
  ...each([SM.HIT, SM.HIT_2, SM.HIT_3, SM.HIT_4, SM.HIT_5, SM.BIGHIT, SM.HIT60, SM.HIT61, SM.HIT62, SM.HIT66], hit),
  ...each([SM.POWERHIT, SM.LONGHIT, SM.WIDEHIT, SM.FIREHIT, SM.TWNHIT, SM.CRSHIT, SM.HIT43, SM.SWORDHIT], hit),
  ...each([SM.HIT101, SM.HIT102, SM.HIT103], hit),
  [SM.HEAVYHIT]: mined,
  [SM.SPELL]: cast,
  ...each([SM.BUTCH, SM.SITDOWN], (message) => {
    if (message.record !== Config.playerID) ObjectManage.ChangeState(header(message));
  }),
  [SM.DIGUP]: (message) => {
    const record = readActor(message);
    risen = record.fea;
    ObjectManage.ChangeState(record);
  },
  [SM.DIGDOWN]: (message) => {
    const fea = findobject(message.record)?.data?.fea ?? risen;
    ObjectManage.ChangeState({ ...header(message), ...(fea && { fea }) });
  },
  ...each([SM.DEATH, SM.NOWDEATH], died),
  ...each([SM.SKELETON, SM.ALIVE], corpseChanged),
  [SM.FEATURECHANGED]: changedLook,
  [SM.SPACEMOVE_SHOW]: arrived,
  ...each([SM.SPACEMOVE_HIDE, SM.SPACEMOVE_HIDE2], teleportedAway),
  ...each([SM.DISAPPEAR, SM.HIDE], gone),
  [SM.MOVEFAIL]: (message) => {
    const { record: id, param: x, tag: y } = message;
    if (hasLook(message)) EventMgr.raiseEvent('MSG_MOVE_RESULT', [id, x, y]);
  },
};
