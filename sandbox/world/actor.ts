import { SM } from '../../src/defs/ids';
import { joinActorBody, TCharDesc, THealthDesc } from '../../src/defs/provisional/bodies';
import { type Packet, packet } from '../../src/net/message';
import { EncodeString, encode6Bit } from '../../src/net/sixbit';
import { longInParamTag } from '../../src/net/words';
import type { Cell, GameMap } from '../data/maps';
import { tell } from '../tell';
import { CONDITION, type Condition } from './conditions';

export interface ActorFacts extends Cell {
  /** As the client takes it: lines with "\" between them, and a palette colour after a "/". */
  name: string;
  map: GameMap;
  /** Look record of a player, a monster or a townsman. */
  look: Uint8Array;
  level?: number;
  maxHp?: number;
  dir?: number;
}

/** Someone who stands on a map, and what the server tells about him. */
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
  hp: number;
  mp = 0;
  readonly conditions = new Set<Condition>();

  constructor(
    readonly id: number,
    { name, map, x, y, dir = 4, look, level = 1, maxHp = 1 }: ActorFacts,
  ) {
    this.name = name;
    this.map = map;
    this.x = x;
    this.y = y;
    this.dir = dir;
    this.look = look;
    this.level = level;
    this.maxHp = this.hp = maxHp;
  }

  get dead(): boolean {
    return this.hp <= 0;
  }

  /** Whether others bump into him. */
  get solid(): boolean {
    return !this.dead;
  }

  /** Whether players may pass through him, as they do through one another. */
  get crossable(): boolean {
    return false;
  }

  /** One move of his own on each tick of the world. */
  act() {}

  /** An action without a look, such as a blow; the number in the body is a level or a target. */
  action(ident: number, number = 0): Packet {
    return packet(ident, { ...this.place, text: String(number) });
  }

  /** A step, a turn or anything else that may be the first that a client hears of him. */
  appearance(ident: number): Packet {
    return packet(ident, { ...this.place, raw: this.body(0, this.dead ? '' : this.name) });
  }

  /** How he is found by someone who comes near. */
  found(): Packet {
    return this.appearance(this.dead ? SM.DEATH : SM.TURN);
  }

  changedLook(): Packet {
    return packet(SM.FEATURECHANGED, { ...this.place, raw: this.body(this.level, this.name) });
  }

  health(): Packet {
    const series = Number(this.conditions.has('shielded'));
    const bytes = this.healthBytes();
    return packet(SM.HEALTHSPELLCHANGED, { record: this.id, ...longInParamTag(this.mp), series, bytes });
  }

  struck(damage: number): Packet {
    return packet(SM.STRUCK, { record: this.id, ...longInParamTag(damage), bytes: this.healthBytes() });
  }

  /** Poisons, shields and the like, as colours and signs show them. */
  condition(): Packet {
    return tell('CHARSTATUSCHANGED', { record: this.id, ...longInParamTag(this.status) });
  }

  gone(): Packet {
    return tell('DISAPPEAR', { record: this.id });
  }

  private get status(): number {
    return [...this.conditions].reduce((word, one) => word | CONDITION[one], 0);
  }

  private get place() {
    return { record: this.id, param: this.x, tag: this.y, series: this.dir };
  }

  private body(feature: number, name: string): string {
    const desc = TCharDesc.write({ feature, status: this.status });
    return joinActorBody(encode6Bit(desc), encode6Bit(this.look), EncodeString(name));
  }

  private healthBytes() {
    return THealthDesc.write({ HP: this.hp, MaxHP: this.maxHp, Level: this.level });
  }
}
