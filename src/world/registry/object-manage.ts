import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import { SM } from '../../defs/ids';
import { TMonFeature } from '../../defs/records/actor';
import { EventMgr } from '../../engine/event-bus';
import { clock } from '../../engine/time/clock';
import { send } from '../../net/send';
import { directionIn } from '../../net/words';
import { actionEnds } from '../actions/action-ends';
import { changeState } from '../actions/change-state';
import { chargeTrail } from '../actions/charge-trail';
import { sinksForGood } from '../actions/digging';
import { STAND } from '../actors/actor-fields';
import type { ActorRecord } from '../actors/actor-record';
import type { ObjectRole } from '../actors/object-role';
import { sheetRequests } from '../actors/sheet-requests';
import { NPC_RACE } from '../looks/monster-models';
import { is_in_safezone } from '../map/safe-zone';
import { getObjState } from '../net/requests';
import { clickNPC } from './click-npc';
import { CreationQueue } from './creation-queue';
import { heartbeat } from './heartbeat';
import { nodePool } from './node-pool';
import { addActor, findobject, object_list, takeActor, takeActors } from './object-list';
import { resetLockID } from './targets';

declare module '../../engine/event-bus' {
  interface GameEvents {
    /** An NPC has come into view. */
    NPC_APPEARS: ObjectRole;
  }
}

const SWEEP_EVERY = 180_000;
const SINKS_FOR = 1000;
const BLOWS = new Set<number>([SM.STRUCK, SM.STRUCK_BLAST, SM.HEROGROUPATTACK, SM.REBOUND]);
/** Races that count as players: newcomers, players, captains and generals of an army. */
const PLAYER_RACES = new Set([0, 1, 150, 220]);

function typeOf({ fea }: ActorRecord): OBJECT_Type {
  const race = fea ? TMonFeature.read(fea.buffer).wRaceImg : 0;
  if (PLAYER_RACES.has(race)) return OBJECT_Type.PLAYER;
  return race === NPC_RACE ? OBJECT_Type.NPC : OBJECT_Type.MONSTER;
}

/** Registry of all actors: creates them, applies server actions and removes them. */
class ObjectManager {
  /** The heartbeat runs; set when the own actor exists. */
  isStartHB = false;
  readonly clickNPC = clickNPC;
  readonly is_in_safezone = is_in_safezone;

  private readonly queue = new CreationQueue((id, dataList) => this.create(id, dataList));
  /** Ids of actors that will be removed after sinking, with the functions that cancel it. */
  private readonly sinking = new Map<number, () => void>();
  private stopSweep = () => {};

  init() {
    for (const [event, handler] of actionEnds) EventMgr.addEventListener(event, handler, this);
    this.stopSweep();
    this.stopSweep = clock.every(SWEEP_EVERY, () => nodePool.clearNodeHandler());
  }

  update() {
    if (!this.isStartHB) return;
    this.queue.runFirst();
    heartbeat.run();
  }

  /** Empties the registry when the scene is destroyed. */
  resetData() {
    for (const [event, handler] of actionEnds) EventMgr.removeEventListener(event, handler, this);
    this.stopSweep();
    this.cancelAllSinking();
    takeActors(() => true);
    nodePool.forget();
    this.queue.clear();
    sheetRequests.forget();
    resetLockID();
    heartbeat.play_count = 0;
    chargeTrail.end();
    this.isStartHB = false;
  }

  // ---- arrival

  /** Creates the own actor at once and queues all others. Ignores records without a look. */
  newobject(record: ActorRecord): ObjectRole | null {
    if (!record.fea) return null;
    if (record.record !== Config.playerID) {
      this.queue.announce(record);
      return null;
    }
    const actor = nodePool.make();
    this.introduce(actor, record);
    return actor;
  }

  /** Runs a call at once when the actor exists, else after his creation; only the last call of a `kind` waits. */
  putTask(id: number, run: (actor: ObjectRole) => void, kind?: number) {
    this.queue.putTask(id, run, kind);
  }

  private create(id: number, dataList: readonly ActorRecord[]) {
    const [first, ...more] = dataList;
    if (!first) return;
    if (findobject(id)) this.ChangeState(first);
    else this.introduce(nodePool.take(id), first);
    for (const record of more) this.ChangeState(record);
  }

  private introduce(actor: ObjectRole, record: ActorRecord) {
    const type = typeOf(record);
    actor.initdata(record, type);
    if (actor.isMe) actor.changestate(STAND, directionIn(record.series), { record, loop: true });
    addActor(actor);
    if (actor.humLook?.boShopStall) actor.labels?.stallssetting(true);
    if (type === OBJECT_Type.NPC) EventMgr.raiseEvent('NPC_APPEARS', actor);
    if (!actor.isMe) {
      if (type !== OBJECT_Type.NPC) send(getObjState(record.record));
      this.ChangeState(record);
    }
    actor.isFirstCreate = false;
  }

  // ---- actions

  /** Applies one server action. `number` is the level of a skill or the target of a monster's attack. */
  ChangeState(record: ActorRecord, number?: number) {
    const id = record.record;
    const actor = findobject(id);
    if (!actor) {
      this.newobject(record);
      return;
    }
    // A new action cancels the removal. A late message about a hit does not.
    if (!BLOWS.has(record.ident)) this.cancelSinking(id);
    changeState(actor, record, number);
    if (!sinksForGood(record)) return;
    const cancel = clock.after(SINKS_FOR, () => {
      this.sinking.delete(id);
      this.delobject(id);
    });
    this.sinking.set(id, cancel);
  }

  // ---- removal

  /** Removes one actor, or without an id all but the own one. If these `comeBack` at once, their sheets stay loaded. */
  delobject(id?: number, comeBack = false) {
    if (id === undefined) return this.clear(comeBack);
    this.cancelSinking(id);
    const actor = findobject(id);
    if (!actor) return this.queue.drop(id);
    // This comes first, since the lock on an actor can only be released while he is in the list.
    nodePool.put(actor);
    takeActor(id);
  }

  private clear(comeBack: boolean) {
    this.cancelAllSinking();
    this.queue.clear();
    const isOther = ({ isMe }: ObjectRole) => !isMe;
    for (const actor of object_list.filter(isOther)) nodePool.put(actor);
    takeActors(isOther);
    for (const own of object_list) own.useDefaultRes = true;
    if (comeBack) sheetRequests.keep();
    else sheetRequests.release();
  }

  private cancelSinking(id: number) {
    const cancel = this.sinking.get(id);
    this.sinking.delete(id);
    cancel?.();
  }

  private cancelAllSinking() {
    for (const id of [...this.sinking.keys()]) this.cancelSinking(id);
  }
}

export const ObjectManage = new ObjectManager();
