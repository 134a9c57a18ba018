import type { SM } from '../../src/defs/ids';
import type { actorBodies, ShowingMessage } from '../../src/defs/provisional/bodies';
import type { Packet } from '../../src/net/message';
import { longInParamTag } from '../../src/net/words';
import type { Cell, GameMap } from '../data/maps';
import { tell } from '../tell';
import { CONDITION, type Condition } from './conditions';

/** Messages about what an actor does, with only a number for a body. */
export type Action = Exclude<keyof typeof SM, keyof typeof actorBodies>;

export interface ActorFacts extends Cell {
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
  private life: number;
  mp = 0;
  /** The actor's conditions, and when each of them ends. */
  readonly conditions = new Map<Condition, number>();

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
    this.maxHp = this.life = maxHp;
  }

  get dead(): boolean {
    return this.life <= 0;
  }

  get hp(): number {
    return this.life;
  }

  /** Changes nothing for a dead actor: only `revive` brings him back to life. */
  set hp(hp: number) {
    if (!this.dead) this.life = hp;
  }

  protected revive(hp: number) {
    this.life = hp;
  }

  /** The text over his head, in the client's format. */
  get label(): string {
    return this.name;
  }

  /** Whether he blocks his cell for others. */
  get solid(): boolean {
    return !this.dead;
  }

  /** Whether players may pass through him, as they do through one another. */
  get crossable(): boolean {
    return false;
  }

  /** Called at each tick of the world while he is in it. */
  live() {
    this.act();
  }

  /** What he does by himself at a tick. */
  act() {}

  /** A message without a look, such as a blow; the number in the body is a level or a target. */
  action(ident: Action, number = 0): Packet {
    return tell(ident, { ...this.place, body: String(number) });
  }

  /** A message with his look, such as a step or a turn: it may be the first one that a client receives about him. */
  appearance(ident: ShowingMessage): Packet {
    return tell(ident, { ...this.place, body: this.body(0, this.dead ? '' : this.label) });
  }

  /** The message for a player who comes near him. */
  currentAppearance(): Packet {
    return this.appearance(this.dead ? 'DEATH' : 'TURN');
  }

  /** Further messages that follow `currentAppearance`, such as the name of his stall. */
  signs(): Packet[] {
    return [];
  }

  changedLook(): Packet {
    return tell('FEATURECHANGED', { ...this.place, body: this.body(this.level, this.label) });
  }

  health(): Packet {
    const series = Number(this.conditions.has('shielded'));
    return tell('HEALTHSPELLCHANGED', { record: this.id, ...longInParamTag(this.mp), series, body: this.vitals });
  }

  struck(damage: number, isJoint = false): Packet {
    return tell(isJoint ? 'HEROGROUPATTACK' : 'STRUCK', {
      record: this.id,
      ...longInParamTag(damage),
      body: this.vitals,
    });
  }

  /** Poisons, shields and the like. The client shows them by colours and signs. */
  condition(): Packet {
    return tell('CHARSTATUSCHANGED', { record: this.id, ...longInParamTag(this.status) });
  }

  gone(): Packet {
    return tell('DISAPPEAR', { record: this.id });
  }

  private get status(): number {
    return [...this.conditions.keys()].reduce((word, one) => word | CONDITION[one], 0);
  }

  private get place() {
    return { record: this.id, param: this.x, tag: this.y, series: this.dir };
  }

  private body(feature: number, name: string) {
    return { feature, status: this.status, look: this.look, name };
  }

  private get vitals() {
    return { HP: this.hp, MaxHP: this.maxHp, Level: this.level };
  }
}
