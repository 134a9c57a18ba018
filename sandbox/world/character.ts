import { U_Type } from '../../src/defs/enums';
import type { Packet } from '../../src/net/message';
import type { Role } from '../accounts';
import { town } from '../data/maps';
import { Actor } from './actor';
import type { Item } from './items';
import { playerLook } from './looks';
import type { Player } from './player';

/** Hit points and magic at the first level and for each further one, by job. */
const GROWTH = [
  [50, 15, 15, 4],
  [35, 5, 40, 12],
  [40, 8, 30, 8],
] as const;

/** Ticks from one rest to the next. */
const REST = 30;
/** The client takes this one as switched on at first. */
const THRUST = 12;

/** Someone's role in the world. It stays as it is while its player is away. */
export class Character extends Actor {
  /** Whoever plays it now. */
  player: Player | undefined;
  /** Ids of the actors and things that its player knows to be near. */
  readonly seen = new Set<number>();
  readonly bag: Item[] = [];
  /** By slot. */
  readonly worn = new Map<number, Item>();
  gold = 1000;
  exp = 0;
  maxMp = 0;
  riding = false;
  /** Warrior skills that change the next blow or all of them. */
  readonly armed = new Set<number>([THRUST]);
  /** Steps that may follow one another at once; the walking rule caps them, and they come back with time. */
  stepsLeft = Number.POSITIVE_INFINITY;
  countedAt = 0;
  private rested = 0;

  constructor(
    id: number,
    readonly role: Role,
  ) {
    super(id, { name: role.name, map: town, ...town.start, look: new Uint8Array(), level: role.level });
    this.grow();
    this.dress();
  }

  override get crossable() {
    return true;
  }

  /** Strength and magic come back by themselves. */
  override act() {
    if (++this.rested < REST || this.dead) return;
    this.rested = 0;
    if (this.mp === this.maxMp && this.hp === this.maxHp) return;
    this.mp = Math.min(this.maxMp, this.mp + Math.ceil(this.maxMp / 25));
    this.hp = Math.min(this.maxHp, this.hp + Math.ceil(this.maxHp / 50));
    this.send(this.health());
  }

  send(...news: Packet[]) {
    for (const one of news) this.player?.send(one);
  }

  /** Sets what the level gives, and heals. */
  grow() {
    const [hp, hpStep, mp, mpStep] = GROWTH[this.role.job] ?? GROWTH[0];
    this.level = this.role.level;
    this.maxHp = this.hp = hp + hpStep * this.level;
    this.maxMp = this.mp = mp + mpStep * this.level;
  }

  /** Makes the look fit what is worn. */
  dress() {
    const { sex, job } = this.role;
    const shape = (slot: U_Type) => this.worn.get(slot)?.kind.shape ?? 0;
    const btHorseType = this.riding ? shape(U_Type.HORSE) : 0;
    this.look = playerLook({ sex, job, dress: shape(U_Type.DRESS), weapon: shape(U_Type.WEAPON), btHorseType });
  }
}
