import type { SM } from '../../src/defs/ids';
import type { ActorMessageName, actorBodies } from '../../src/defs/provisional/bodies';
import type { Packet } from '../../src/net/message';
import { toParamAndTag } from '../../src/net/words';
import type { Cell, GameMap } from '../data/maps';
import { serverPacket } from '../server-packet';
import { CONDITION_BITS, type Condition } from './conditions';
import { DOWN } from './directions';

/** Messages about what an actor does, with only a number for a body. */
export type ActionMessage = Exclude<keyof typeof SM, keyof typeof actorBodies>;

export interface ActorOptions extends Cell {
  /** In the client's format: lines with "\" between them, and a palette colour after a "/". */
  name: string;
  map: GameMap;
  /** Look record of a player, a monster or an NPC. */
  look: Uint8Array;
  level?: number;
  maxHp?: number;
  dir?: number;
}

/** An actor on a map, and the messages that the server sends about him. */
export class Actor implements Cell {
  name: string;
  map: GameMap;
  x: number;
  y: number;
  /** Eight directions, clockwise from up. */
  dir: number;
  look: Uint8Array;
  level: number;
  maxHp: number;
  private currentHp: number;
  mp = 0;
  /** The actor's conditions, and when each of them ends. */
  readonly conditions = new Map<Condition, number>();

  constructor(
    readonly id: number,
    { name, map, x, y, dir = DOWN, look, level = 1, maxHp = 1 }: ActorOptions,
  ) {
    this.name = name;
    this.map = map;
    this.x = x;
    this.y = y;
    this.dir = dir;
    this.look = look;
    this.level = level;
    this.maxHp = this.currentHp = maxHp;
  }

  get dead(): boolean {
    return this.currentHp <= 0;
  }

  get hp(): number {
    return this.currentHp;
  }

  /** Changes nothing for a dead actor: only `revive` brings him back to life. */
  set hp(hp: number) {
    if (!this.dead) this.currentHp = hp;
  }

  protected revive(hp: number) {
    this.currentHp = hp;
  }

  /** The text over his head, in the client's format. */
  get nameTag(): string {
    return this.name;
  }

  /** Whether he blocks his cell for others. */
  get blocksCell(): boolean {
    return !this.dead;
  }

  /** Whether players may pass through him. Clients expect it of everyone who looks like a player. */
  get letsPlayersPass(): boolean {
    return false;
  }

  /** Called ten times a second while he is in the world. */
  tick() {
    this.act();
  }

  /** What he does by himself, ten times a second. */
  act() {}

  /** A message without a look, such as a blow: with the level of a player's skill, or with a creature's target. */
  actionMessage(messageName: ActionMessage, levelOrTargetId = 0): Packet {
    return serverPacket(messageName, { ...this.positionFields, body: String(levelOrTargetId) });
  }

  /** A message with his look, such as a step or a turn: it may be the first one that a client receives about him. */
  messageWithLook(messageName: ActorMessageName): Packet {
    // The client shows no name over the dead.
    const nameTag = this.dead ? '' : this.nameTag;
    return serverPacket(messageName, { ...this.positionFields, body: this.bodyWithLook(nameTag) });
  }

  /** The message for a player who comes near him. */
  spawnMessage(): Packet {
    return this.messageWithLook(this.dead ? 'DEATH' : 'TURN');
  }

  /** Further messages that follow `spawnMessage`, such as the name of his stall. */
  extraSpawnMessages(): Packet[] {
    return [];
  }

  lookChangedMessage(): Packet {
    return serverPacket('FEATURECHANGED', {
      ...this.positionFields,
      body: this.bodyWithLook(this.nameTag, this.level),
    });
  }

  /** His health and magic points, and whether a magic shield surrounds him. */
  healthMessage(): Packet {
    const showsShield = Number(this.conditions.has('shielded'));
    return serverPacket('HEALTHSPELLCHANGED', {
      record: this.id,
      ...toParamAndTag(this.mp),
      series: showsShield,
      body: this.vitals,
    });
  }

  /** A hit. The client shows a joint blow of a player and his hero like a critical hit. */
  damageMessage(damage: number, isJointBlow = false): Packet {
    return serverPacket(isJointBlow ? 'HEROGROUPATTACK' : 'STRUCK', {
      record: this.id,
      ...toParamAndTag(damage),
      body: this.vitals,
    });
  }

  /** Poisons, shields and the like. The client shows them by colours and signs. */
  conditionsMessage(): Packet {
    return serverPacket('CHARSTATUSCHANGED', { record: this.id, ...toParamAndTag(this.statusBits) });
  }

  despawnMessage(): Packet {
    return serverPacket('DISAPPEAR', { record: this.id });
  }

  private get statusBits(): number {
    return [...this.conditions.keys()].reduce((bits, condition) => bits | CONDITION_BITS[condition], 0);
  }

  private get positionFields() {
    return { record: this.id, param: this.x, tag: this.y, series: this.dir };
  }

  /** In a message about a changed look, `feature` holds the level. In all others the client doesn't read it. */
  private bodyWithLook(name: string, level = 0) {
    return { feature: level, status: this.statusBits, look: this.look, name };
  }

  private get vitals() {
    return { HP: this.hp, MaxHP: this.maxHp, Level: this.level };
  }
}
