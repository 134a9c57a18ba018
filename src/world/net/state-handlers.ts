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
import { levelup, SetAttribute, setObjectName, setObjectNameColor, updateObjectHp } from '../registry/actor-updates';
import { updateQueuedSteps } from '../registry/message-queue';
import { findobject } from '../registry/object-list';
import { ObjectManage } from '../registry/object-manage';

declare module '../../engine/event-bus' {
  interface GameEvents {
    /** Current health of an actor, and by how much his health and magic points have changed. */
    HEALTH_CHANGED: { actor: ObjectRole; hp: number; hpChange: number; mpChange: number };
  }
}

type HealthBody = ReceivedBodies[typeof SM.STRUCK];

/** How long a walk to a goal on the map pauses after the player has teleported with a stone. */
const WALK_PAUSE_MS = 500;

/** The unsigned number in the header: the damage of a hit or, in a health message, the magic points. */
const readHeaderNumber = ({ param, tag }: Message<HealthBody>) => _MAKELONG(param, tag) >>> 0;

/** Whether the full ability record has arrived. */
const isFullAbility = (abilities: Partial<TAbility>): abilities is TAbility => abilities.Exp !== undefined;

/** Stores and shows new health values. Returns by how much they have changed. */
function updateHealth(actor: ObjectRole, values: { hp: number; maxHp: number; mp?: number; level?: number }) {
  const { m_Abil: abilities } = actor;
  const { hp, maxHp, mp = abilities.MP, level } = values;
  const hpChange = abilities.HP === undefined ? 0 : hp - abilities.HP;
  const mpChange = abilities.MP === undefined || mp === undefined ? 0 : mp - abilities.MP;
  // Messages about a hit contain no magic points.
  if (mp !== undefined) abilities.MP = mp;
  if (level) abilities.Level = level;
  updateObjectHp(actor.id, {
    hp,
    maxHp,
    ...(mp !== undefined && { mp }),
    ...(abilities.MaxMP !== undefined && { maxMp: abilities.MaxMP }),
  });
  EventMgr.raiseEvent('HEALTH_CHANGED', { actor, hp, hpChange, mpChange });
  if (actor.isMe) showOwnAbilities(actor);
  return { hpChange, mpChange };
}

/** Updates the windows that show the own abilities. */
export function showOwnAbilities({ m_Abil }: ObjectRole) {
  if (isFullAbility(m_Abil)) EventMgr.raiseEvent('UPDATE_ROLE_INFO', m_Abil);
  EventMgr.raiseEvent('UPDATEHUM');
}

/** Someone has hit an actor, or an NPC has changed his health. */
const onStruck = (message: Message<HealthBody>) => {
  const { ident, record, param, tag, series } = message;
  const actor = findobject(record);
  if (!actor?.data?.fea) return;
  const { HP: hp, MaxHP: maxHp } = message.body;
  const { HP: hpBefore = hp, MaxHP: maxHpBefore = 0 } = actor.m_Abil;
  ObjectManage.ChangeState({ ident, record, param, tag, series, fea: actor.data.fea });
  updateHealth(actor, { hp, maxHp });
  const damage = readHeaderNumber(message);
  // An NPC who heals an actor in full health shows no number.
  if (ident !== SM.NPCHSPELLCHANGED) actor.labels?.showvaule(ident, -damage);
  else if (hpBefore < maxHpBefore) actor.labels?.showvaule(ident, hp - hpBefore);
};

/** Health and magic points of an actor, who may not have been created yet. */
const onHealth = (message: Message<HealthBody>) =>
  ObjectManage.putTask(message.record, (actor) => applyHealth(actor, message), message.ident);

/** Applies a health message. For the own actor, 0 means unknown. */
function applyHealth(actor: ObjectRole, message: Message<HealthBody>) {
  const { body, series: magicShield } = message;
  const { HP, MaxHP, Level: level } = body;
  const mp = readHeaderNumber(message);
  const { m_Abil: abilities, isMe } = actor;
  const hp = isMe && !HP ? (abilities.HP ?? 0) : HP;
  const maxHp = isMe && !MaxHP ? (abilities.MaxHP ?? 0) : MaxHP;
  const isMpKnown = mp > 0 || !isMe;
  actor.boMagicShield = magicShield === 1;
  const { hpChange, mpChange } = updateHealth(actor, { hp, maxHp, level, ...(isMpKnown && { mp }) });
  if (!isMe) return;
  if (hpChange) actor.labels?.showvaule(ACTOR_EFFECT.E_ROLE_CHANGE_HP, hpChange);
  if (mpChange) actor.labels?.showvaule(ACTOR_EFFECT.E_ROLE_CHANGE_MP, mpChange);
}

/** All abilities of the own actor, and three of his currencies. */
const onAbility = (message: Message<TAbility>) => {
  const { own } = ObjectRole;
  const { record: coins, param: jobWord, tag: lowGoldWord, series: highGoldWord, body: abilities } = message;
  setCurrency(GOLD_TYPE.g_GameCionNum, coins);
  setCurrency(GOLD_TYPE.g_GameGoldNum, _MAKELONG(lowGoldWord, highGoldWord));
  setCurrency(GOLD_TYPE.g_gamePopNum, abilities.CreditPoint);
  EventMgr.raiseEvent('UPDATE_ROLE_INFO', abilities);
  if (own) {
    SetAttribute(own.id, abilities);
    updateObjectHp(own.id, { hp: abilities.HP, maxHp: abilities.MaxHP, mp: abilities.MP, maxMp: abilities.MaxMP });
    own.labels?.addJobAndLevel(abilities.Level);
    const job = _LOBYTE(jobWord);
    EventMgr.raiseEvent('RESET_HEAD_ICON', [own.playerLook?.btGender ?? 0, job]);
  }
  EventMgr.raiseEvent('UPDATEHUM');
  EventMgr.raiseEvent('UPDATE_BAG');
};

/** Status bits of an actor. For the own one the message also contains his speed. */
const onStatus = (message: Message<string>) => {
  const { record: id, param: lowStatusWord, tag: highStatusWord, series: speedWithoutText } = message;
  const bodyState = _MAKELONG(lowStatusWord, highStatusWord);
  if (id === Config.playerID) {
    Config.g_RoleBodyState = bodyState;
    const speed = Number.parseInt(message.body, 10);
    Config.rolespeed = Number.isNaN(speed) ? speedWithoutText : speed;
  }
  const actor = findobject(id);
  if (actor) setBodyColor(actor, bodyState);
};

/** Returns a handler that plays a word, such as "poisoned", over an actor unless it is playing already. */
const statusWordHandler =
  (kind: number, animationName: string) =>
  ({ record: id }: Message) => {
    const actor = findobject(id);
    if (!actor) return;
    const isParalysis = kind === ACTOR_EFFECT.E_ROLE_LULL;
    if (isParalysis && actor.isMe) actor.paralysis_state = true;
    if (!Animationmodule.hasAni(actor.node, animationName)) actor.labels?.showvaule(kind);
  };

/** The buffs of an actor have changed. */
const onBuffs = (message: Message<ReceivedBodies[typeof SM.NEWCHARSTATUSCHANGED]>) => {
  const { record: id, body } = message;
  const actor = findobject(id);
  if (!actor) return;
  actor.buff_list = body.buffs.map((buff) => [buff.value, buff.seconds, buff.kind]);
  actor.buff_time = clock.now();
  actor.isNewBuff = true;
  const isShownInPanel = id === Config.g_buffOnwerId;
  if (isShownInPanel) EventMgr.raiseEvent('UPDATEBUFFINFO', id);
};

/** Places the own actor on another cell at once and drops his queued actions. */
export function teleport(own: ObjectRole, { x, y }: Cell) {
  own.msg_list.length = 0;
  own.placeOnCell({ x, y });
  ownPlay.onTeleported();
  getMapLayerScript()?.drawmap(x, y);
  EventMgr.raiseEvent('UPDATEPOS');
}

/** Teleport within the same map. */
const onSelfTeleport = ({ param: x, tag: y }: Message) => {
  Config.selfPlayerTransfer = true;
  if (ObjectRole.own) teleport(ObjectRole.own, { x, y });
  // After a random teleport, the player walks on to the place that he has chosen on the map.
  if (!Config.g_suijiStone) return;
  Config.g_suijiStone = false;
  clock.after(WALK_PAUSE_MS, () => EventMgr.raiseEvent('keepGo'));
};

/** Messages about health, names and status of actors. */
export const stateHandlers: Handlers = {
  [SM.STRUCK]: onStruck,
  [SM.STRUCK_BLAST]: onStruck,
  [SM.HEROGROUPATTACK]: onStruck,
  [SM.REBOUND]: onStruck,
  [SM.NPCHSPELLCHANGED]: onStruck,
  [SM.HEALTHSPELLCHANGED]: onHealth,
  [SM.ABILITY]: onAbility,
  [SM.CHARSTATUSCHANGED]: onStatus,
  [SM.NEWCHARSTATUSCHANGED]: onBuffs,
  [SM.POISON_DECHEALTH]: statusWordHandler(ACTOR_EFFECT.E_ROLE_POISONING_GRE, 'lvdu'),
  [SM.POISON_DAMAGEARMOR]: statusWordHandler(ACTOR_EFFECT.E_ROLE_POISONING_RED, 'hongdu'),
  [SM.POISON_STONE]: statusWordHandler(ACTOR_EFFECT.E_ROLE_LULL, 'mabi'),
  [SM.SELF_TELEPORT]: onSelfTeleport,

  [SM.WINEXP]: ({ record: experience, series: kind }) => {
    const { own } = ObjectRole;
    const containsOwnExp = kind === 0 || kind === 3;
    // Before the abilities have arrived this message isn't needed, since they contain the experience too.
    if (!own || !isFullAbility(own.m_Abil) || !containsOwnExp) return;
    own.m_Abil.Exp = experience >>> 0;
    showOwnAbilities(own);
  },

  [SM.LEVELUP]: ({ record: id }) => {
    levelup(id);
    EventMgr.raiseEvent('UPDATEHUM');
  },

  [SM.USERNAME]: ({ record: id, param: colour, body: name }) => {
    if (id === Config.playerID) Config.g_RoleName = name;
    ObjectManage.putTask(id, (actor) => {
      setObjectName(id, name, colour);
      updateQueuedSteps(actor, { name });
    });
  },

  [SM.SENDUSERICON]: ({ record: id, body: icons }) => ObjectManage.putTask(id, ({ labels }) => labels?.SetIcon(icons)),
  [SM.SENDUSERICONGIF]: ({ record: id, body: icons }) =>
    ObjectManage.putTask(id, ({ labels }) => labels?.SetIconGif(icons)),
  [SM.SENDSHOPNAME]: ({ record: id, body: name }) => ObjectManage.putTask(id, ({ labels }) => labels?.stallsname(name)),

  [SM.CHANGENAMECOLOR]: ({ record: id, param: colour }) => {
    ObjectManage.putTask(id, () => setObjectNameColor(id, colour));
    if (id === Config.playerID) EventMgr.raiseEvent('UPDATE_NAME_COLOR', colour);
  },
};
