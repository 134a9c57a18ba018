import type { ReceivedBodies } from '../../defs/bodies';
import { Config } from '../../defs/config';
import { GOLD_TYPE } from '../../defs/enums';
import { ACTOR_EFFECT, SM } from '../../defs/ids';
import type { TAbility } from '../../defs/records/ability';
import { EventMgr } from '../../engine/event-bus';
import { clock } from '../../engine/time/clock';
import type { Handlers } from '../../net/dispatcher';
import type { Message } from '../../net/message';
import { _LOBYTE, _MAKELONG } from '../../net/words';
import { Animationmodule } from '../../res/animation/animation-module';
import { setCurrency } from '../../res/rules/currencies';
import { ObjectRole } from '../actors/object-role';
import { ownPlay } from '../actors/own-play';
import { setBodyColor } from '../actors/status-colours';
import type { Cell } from '../map/directions';
import { getMapLayerScript } from '../map/map-layer';
import { levelup, SetAttribute, setObjectName, setObjectNameColor, updateObjectHp } from '../registry/actor-news';
import { findobject } from '../registry/object-list';
import { ObjectManage } from '../registry/object-manage';

declare module '../../engine/event-bus' {
  interface GameEvents {
    /** Current health of an actor, and by how much his health and magic points have changed. */
    HEALTH_CHANGED: { actor: ObjectRole; hp: number; hpChange: number; mpChange: number };
  }
}

type Health = ReceivedBodies[typeof SM.STRUCK];

const AFTER_STONE = 500;

/** Health or magic points in a message header, read as an unsigned number. */
const pointsIn = ({ param, tag }: Message<Health>) => _MAKELONG(param, tag) >>> 0;

/** Whether the full ability record has arrived. */
const isComplete = (known: Partial<TAbility>): known is TAbility => known.Exp !== undefined;

function changeHealth(actor: ObjectRole, news: { hp: number; maxHp: number; mp?: number; level?: number }) {
  const { m_Abil: known } = actor;
  const { hp, maxHp, mp = known.MP, level } = news;
  const hpChange = known.HP === undefined ? 0 : hp - known.HP;
  const mpChange = known.MP === undefined || mp === undefined ? 0 : mp - known.MP;
  // Messages about a hit contain no magic points.
  if (mp !== undefined) known.MP = mp;
  if (level) known.Level = level;
  updateObjectHp(actor.id, {
    hp,
    maxHp,
    ...(mp !== undefined && { mp }),
    ...(known.MaxMP !== undefined && { maxMp: known.MaxMP }),
  });
  EventMgr.raiseEvent('HEALTH_CHANGED', { actor, hp, hpChange, mpChange });
  if (actor.isMe) showOwnAbilities(actor);
  return { hpChange, mpChange };
}

/** Updates the windows that show the own abilities. */
export function showOwnAbilities({ m_Abil }: ObjectRole) {
  if (isComplete(m_Abil)) EventMgr.raiseEvent('UPDATE_ROLE_INFO', m_Abil);
  EventMgr.raiseEvent('UPDATEHUM');
}

const struck = (message: Message<Health>) => {
  const { ident, record, param, tag } = message;
  const actor = findobject(record);
  if (!actor?.data?.fea) return;
  const { HP: hp, MaxHP: maxHp } = message.body;
  const { HP: hpBefore = hp, MaxHP: maxHpBefore = 0 } = actor.m_Abil;
  ObjectManage.ChangeState({ ident, record, param, tag, series: message.series, fea: actor.data.fea });
  changeHealth(actor, { hp, maxHp });
  if (ident !== SM.NPCHSPELLCHANGED) actor.labels?.showvaule(ident, -pointsIn(message));
  else if (hpBefore < maxHpBefore) actor.labels?.showvaule(ident, hp - hpBefore);
};

/** Health and magic of an actor. For the own one, 0 means unknown. */
const health = (message: Message<Health>) =>
  ObjectManage.putTask(message.record, (actor) => setHealth(actor, message), message.ident);

function setHealth(actor: ObjectRole, message: Message<Health>) {
  const { HP, MaxHP, Level: level } = message.body;
  const mp = pointsIn(message);
  const { m_Abil: known, isMe } = actor;
  const hp = isMe && !HP ? (known.HP ?? 0) : HP;
  const maxHp = isMe && !MaxHP ? (known.MaxHP ?? 0) : MaxHP;
  const isMpKnown = mp > 0 || !isMe;
  actor.boMagicShield = message.series === 1;
  const { hpChange, mpChange } = changeHealth(actor, { hp, maxHp, level, ...(isMpKnown && { mp }) });
  if (!isMe) return;
  if (hpChange) actor.labels?.showvaule(ACTOR_EFFECT.E_ROLE_CHANGE_HP, hpChange);
  if (mpChange) actor.labels?.showvaule(ACTOR_EFFECT.E_ROLE_CHANGE_MP, mpChange);
}

const ability = (message: Message<TAbility>) => {
  const { own } = ObjectRole;
  const { body: abilities } = message;
  setCurrency(GOLD_TYPE.g_GameCionNum, message.record);
  setCurrency(GOLD_TYPE.g_GameGoldNum, _MAKELONG(message.tag, message.series));
  setCurrency(GOLD_TYPE.g_gamePopNum, abilities.CreditPoint);
  EventMgr.raiseEvent('UPDATE_ROLE_INFO', abilities);
  if (own) {
    SetAttribute(own.id, abilities);
    updateObjectHp(own.id, { hp: abilities.HP, maxHp: abilities.MaxHP, mp: abilities.MP, maxMp: abilities.MaxMP });
    own.labels?.addJobAndLevel(abilities.Level);
    const job = _LOBYTE(message.param);
    EventMgr.raiseEvent('RESET_HEAD_ICON', [own.humLook?.btGender ?? 0, job]);
  }
  EventMgr.raiseEvent('UPDATEHUM');
  EventMgr.raiseEvent('UPDATE_BAG');
};

const status = (message: Message<string>) => {
  const { record, param, tag, series } = message;
  const bodyState = _MAKELONG(param, tag);
  if (record === Config.playerID) {
    Config.g_RoleBodyState = bodyState;
    const speed = Number.parseInt(message.body, 10);
    Config.rolespeed = Number.isNaN(speed) ? series : speed;
  }
  const actor = findobject(record);
  if (actor) setBodyColor(actor, bodyState);
};

/** Plays a status word over an actor unless it is playing already. */
const suffer = (kind: number, word: string) => (message: Message) => {
  const actor = findobject(message.record);
  if (!actor) return;
  if (kind === ACTOR_EFFECT.E_ROLE_LULL && actor.isMe) actor.paralysis_state = true;
  if (!Animationmodule.hasAni(actor.node, word)) actor.labels?.showvaule(kind);
};

const buffs = (message: Message<ReceivedBodies[typeof SM.NEWCHARSTATUSCHANGED]>) => {
  const actor = findobject(message.record);
  if (!actor) return;
  actor.buff_list = message.body.buffs.map((one) => [one.value, one.seconds, one.kind]);
  actor.buff_time = clock.now();
  actor.isNewBuff = true;
  if (message.record === Config.g_buffOnwerId) EventMgr.raiseEvent('UPDATEBUFFINFO', message.record);
};

/** Places the own actor on another cell at once and drops his queued actions. */
export function teleport(own: ObjectRole, { x, y }: Cell) {
  own.msg_list.length = 0;
  own.standOn({ x, y });
  ownPlay.teleported();
  getMapLayerScript()?.drawmap(x, y);
  EventMgr.raiseEvent('UPDATEPOS');
}

/** Teleport within the same map. */
const teleported = ({ param: x, tag: y }: Message) => {
  Config.selfPlayerTransfer = true;
  if (ObjectRole.own) teleport(ObjectRole.own, { x, y });
  if (!Config.g_suijiStone) return;
  Config.g_suijiStone = false;
  clock.after(AFTER_STONE, () => EventMgr.raiseEvent('keepGo'));
};

/** Messages about health, names and status of actors. */
export const stateHandlers: Handlers = {
  [SM.STRUCK]: struck,
  [SM.STRUCK_BLAST]: struck,
  [SM.HEROGROUPATTACK]: struck,
  [SM.REBOUND]: struck,
  [SM.NPCHSPELLCHANGED]: struck,
  [SM.HEALTHSPELLCHANGED]: health,
  [SM.ABILITY]: ability,
  [SM.CHARSTATUSCHANGED]: status,
  [SM.NEWCHARSTATUSCHANGED]: buffs,
  [SM.POISON_DECHEALTH]: suffer(ACTOR_EFFECT.E_ROLE_POISONING_GRE, 'lvdu'),
  [SM.POISON_DAMAGEARMOR]: suffer(ACTOR_EFFECT.E_ROLE_POISONING_RED, 'hongdu'),
  [SM.POISON_STONE]: suffer(ACTOR_EFFECT.E_ROLE_LULL, 'mabi'),
  [SM.SELF_TELEPORT]: teleported,

  [SM.WINEXP]: ({ record, series }) => {
    const { own } = ObjectRole;
    // Before the abilities have arrived this message isn't needed, since they contain the experience too.
    if (!own || !isComplete(own.m_Abil) || (series !== 0 && series !== 3)) return;
    own.m_Abil.Exp = record >>> 0;
    showOwnAbilities(own);
  },

  [SM.LEVELUP]: ({ record }) => {
    levelup(record);
    EventMgr.raiseEvent('UPDATEHUM');
  },

  [SM.USERNAME]: ({ record: id, param: colour, body: name }) => {
    if (id === Config.playerID) Config.g_RoleName = name;
    ObjectManage.putTask(id, () => setObjectName(id, name, colour));
  },

  [SM.SENDUSERICON]: ({ record, body: icons }) => ObjectManage.putTask(record, ({ labels }) => labels?.SetIcon(icons)),
  [SM.SENDUSERICONGIF]: ({ record, body: icons }) =>
    ObjectManage.putTask(record, ({ labels }) => labels?.SetIconGif(icons)),
  [SM.SENDSHOPNAME]: ({ record, body: name }) => ObjectManage.putTask(record, ({ labels }) => labels?.stallsname(name)),

  [SM.CHANGENAMECOLOR]: ({ record: id, param: colour }) => {
    setObjectNameColor(id, colour);
    if (id === Config.playerID) EventMgr.raiseEvent('UPDATE_NAME_COLOR', colour);
  },
};
