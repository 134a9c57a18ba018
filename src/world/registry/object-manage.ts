import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import { SM } from '../../defs/ids';
import { TMonFeature } from '../../defs/records/actor';
import { EventMgr } from '../../engine/event-bus';
import { clock } from '../../engine/time/clock';
import { send } from '../../net/send';
import { readDirection } from '../../net/words';
import { actionEndHandlers } from '../actions/action-ends';
import { changeState } from '../actions/change-state';
import { chargeTrail } from '../actions/charge-trail';
import { isRemovedAfterSinking } from '../actions/digging';
import { STATE_STAND } from '../actors/actor-fields';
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
import { addActor, findobject, object_list, removeActor, removeActors } from './object-list';
import { resetLockID } from './targets';

declare module '../../engine/event-bus' {
  interface GameEvents {
    /** An NPC has come into view. */
    NPC_APPEARS: ObjectRole;
  }
}

/** How often unused nodes are destroyed. */
const POOL_SWEEP_INTERVAL_MS = 180_000;
/** How long a monster needs to sink into the ground. */
const SINK_DURATION_MS = 1000;
/** Messages about hits that an actor takes. */
const DAMAGE_IDENTS = new Set<number>([SM.STRUCK, SM.STRUCK_BLAST, SM.HEROGROUPATTACK, SM.REBOUND]);
/** Races that count as players: players, heroes, monsters in human shape, and generals of an army. */
const PLAYER_RACES = new Set([0, 1, 150, 220]);

/** Type of the actor, found by the race in its look. */
function actorType({ fea }: ActorRecord): OBJECT_Type {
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

  /** Actors that are not created yet: one of them is created in each tick. */
  private readonly queue = new CreationQueue((id, dataList) => this.create(id, dataList));
  /** Ids of actors that will be removed after sinking, with the functions that cancel it. */
  private readonly cancelRemovalById = new Map<number, () => void>();
  private stopSweep = () => {};

  /** Called when the game screen begins. */
  init() {
    for (const [event, handler] of actionEndHandlers) EventMgr.addEventListener(event, handler, this);
    this.stopSweep();
    this.stopSweep = clock.every(POOL_SWEEP_INTERVAL_MS, () => nodePool.clearNodeHandler());
  }

  /** Called in each tick. Nothing moves before the own actor has been created. */
  update() {
    if (!this.isStartHB) return;
    this.queue.runFirst();
    heartbeat.run();
  }

  /** Empties the registry when the scene is destroyed. */
  resetData() {
    for (const [event, handler] of actionEndHandlers) EventMgr.removeEventListener(event, handler, this);
    this.stopSweep();
    this.cancelAllRemovalsAfterSinking();
    removeActors(() => true);
    nodePool.clear();
    this.queue.clear();
    sheetRequests.reset();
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
      this.queue.addRecord(record);
      return null;
    }
    const actor = nodePool.create();
    this.setUpActor(actor, record);
    return actor;
  }

  /** Runs a call at once when the actor exists, else after his creation; only the last call of a `kind` waits. */
  putTask(id: number, run: (actor: ObjectRole) => void, kind?: number) {
    this.queue.putTask(id, run, kind);
  }

  /** Creates a queued actor and applies all messages that have arrived for it. */
  private create(id: number, dataList: readonly ActorRecord[]) {
    const [firstRecord, ...laterRecords] = dataList;
    if (!firstRecord) return;
    if (findobject(id)) this.ChangeState(firstRecord);
    else this.setUpActor(nodePool.acquire(id), firstRecord);
    for (const record of laterRecords) this.ChangeState(record);
  }

  /** Sets up a node for its actor and adds the actor to the list. */
  private setUpActor(actor: ObjectRole, record: ActorRecord) {
    const type = actorType(record);
    actor.initdata(record, type);
    if (actor.isMe) actor.changestate(STATE_STAND, readDirection(record.series), { record, loop: true });
    addActor(actor);
    if (actor.playerLook?.boShopStall) actor.labels?.stallssetting(true);
    if (type === OBJECT_Type.NPC) EventMgr.raiseEvent('NPC_APPEARS', actor);
    if (!actor.isMe) {
      if (type !== OBJECT_Type.NPC) send(getObjState(record.record));
      // The message with which an actor appears also tells what he is doing.
      this.ChangeState(record);
    }
    actor.isFirstCreate = false;
  }

  // ---- actions

  /** Applies one server action. `levelOrTargetId` is the level of a skill or the target of a monster's attack. */
  ChangeState(record: ActorRecord, levelOrTargetId?: number) {
    const id = record.record;
    const actor = findobject(id);
    if (!actor) {
      this.newobject(record);
      return;
    }
    // A new action cancels the removal. A late message about a hit does not.
    if (!DAMAGE_IDENTS.has(record.ident)) this.cancelRemovalAfterSinking(id);
    changeState(actor, record, levelOrTargetId);
    if (!isRemovedAfterSinking(record)) return;
    const cancel = clock.after(SINK_DURATION_MS, () => {
      this.cancelRemovalById.delete(id);
      this.delobject(id);
    });
    this.cancelRemovalById.set(id, cancel);
  }

  // ---- removal

  /** Removes one actor, or without an id all but the own one. If these come back at once, their pictures stay loaded. */
  delobject(id?: number, willComeBack = false) {
    if (id === undefined) return this.removeOthers(willComeBack);
    this.cancelRemovalAfterSinking(id);
    const actor = findobject(id);
    // The actor may still wait to be created.
    if (!actor) return this.queue.removeTasks(id);
    // This comes first, since the lock on an actor can only be released while he is in the list.
    nodePool.release(actor);
    removeActor(id);
  }

  /** Removes all actors but the own one. */
  private removeOthers(willComeBack: boolean) {
    this.cancelAllRemovalsAfterSinking();
    this.queue.clear();
    const isOther = ({ isMe }: ObjectRole) => !isMe;
    for (const actor of object_list.filter(isOther)) nodePool.release(actor);
    removeActors(isOther);
    // If sheets of the own actor are missing, he wears default clothes until they are loaded.
    for (const own of object_list) own.useDefaultRes = true;
    if (willComeBack) sheetRequests.keepLoaded();
    else sheetRequests.releaseOthers();
  }

  /** Cancels the removal of a monster that has sunk into the ground. */
  private cancelRemovalAfterSinking(id: number) {
    const cancel = this.cancelRemovalById.get(id);
    this.cancelRemovalById.delete(id);
    cancel?.();
  }

  private cancelAllRemovalsAfterSinking() {
    for (const id of [...this.cancelRemovalById.keys()]) this.cancelRemovalAfterSinking(id);
  }
}

export const ObjectManage = new ObjectManager();
