import { U_Type } from '../../src/defs/enums';
import type { Role } from '../accounts';
import type { News } from '../answers';
import { withPoints } from '../character/growth';
import { maps, town } from '../data/maps';
import { guildOf, titleOf } from '../guild/guild';
import { type Item, kindOf, looksOf } from '../items/item';
import { askToRise } from '../npc/revival';
import { freshParts, type Parts } from '../parts';
import { ability } from '../play/ability';
import { powerOf, type Strength, strengthOf } from '../play/strength';
import { tell } from '../tell';
import { Fighter, type Harm } from './fighter';
import { playerLook } from './looks';
import { outfitOf, shapeIn } from './outfit';
import { armourOf, grow, type Person, rest, wearByHit } from './person';
import type { Player } from './player';
import type { Realm } from './realm';
import type { Watcher } from './watcher';

/** Ticks that the dead may think about it. */
const PATIENCE = 200;
/** The client takes this one as switched on at first. */
const THRUST = 12;

/** A fighter who goes with a character and learns from what he fights. */
interface Companion extends Fighter {
  gain(won: number): void;
  /** Others see him in other clothes. */
  showDress(): void;
}

/** Someone's role in the world. It stays as it is while its player is away. */
export class Character extends Fighter implements Watcher, Person {
  /** Whoever plays it now. */
  player: Player | undefined;
  /** When the last one went. */
  leftAt = 0;
  readonly seen = new Set<number>();
  readonly parts: Parts;
  readonly items: Parts['items'];
  /** Who goes with him, when he has been called out. */
  hero: Companion | undefined;
  riding = false;
  /** Of his gold, what he offers in a deal. */
  staked = 0;
  /** Of his bag, what he offers in a deal or sells at his stall: nothing else happens to it until that is over. */
  readonly pledged = new Set<Item>();
  /** While he sells in the street. */
  stallName = '';
  /** His pets stay where they are and leave everyone alone. */
  petsRest = false;
  /** The warehouse is open to him, wherever he goes, until his player leaves: he closes it himself. */
  atWarehouse = false;
  /** What he has put into the boxes of a dialog, by their numbers. */
  readonly boxes = new Map<number, number>();
  /** Warrior skills that change the next blow or all of them, and when they were armed. */
  readonly armed = new Map<number, number>([[THRUST, 0]]);
  /** Until when he is busy with his steps, his blows, his spells and each single skill. */
  readonly busy = new Map<string | number, number>();
  rested = 0;
  private fallenFor = 0;
  /** What the player was told last of the weight of his bag and of his power. */
  private toldWeight = 0;
  toldPower = 0;
  /** Buttons of the screen that shine. */
  readonly lit = new Set<number>();

  constructor(
    realm: Realm,
    readonly role: Role,
    /** Carries him home when he does not say how he wants to rise. */
    private readonly rescue: (fallen: Character) => void,
  ) {
    role.parts ??= freshParts(role.job);
    const { map, x, y, dir, hp, mp } = role.parts.place;
    const facts = { map: maps.find(({ file }) => file === map) ?? town, x, y, dir };
    super(realm, { ...facts, name: role.name, look: new Uint8Array(), level: role.level });
    this.parts = role.parts;
    this.items = role.parts.items;
    grow(this);
    this.hp = Math.min(this.maxHp, hp ?? this.maxHp);
    this.mp = Math.min(this.maxMp, mp ?? this.maxMp);
    this.dress();
  }

  override get crossable() {
    return true;
  }

  /** His guild and title stand over his name. */
  override get label() {
    const guild = guildOf(this.realm.shared.guilds, this.name);
    return guild ? `${this.name}\\${guild.name}[${titleOf(guild, this.name)?.name}]` : this.name;
  }

  /** The dead, the paralysed and keepers of stalls neither walk nor fight. */
  get isHeld() {
    return this.dead || this.conditions.has('paralysed') || this.stallName !== '';
  }

  /** What of his bag he can use, give away or change. */
  get disposable(): Item[] {
    return this.items.bag.filter((item) => !this.pledged.has(item));
  }

  get strength(): Strength {
    return withPoints(strengthOf(this.role, this.items), this.role, this.parts.character.invested);
  }

  override act() {
    this.tellStrength();
    if (this.dead) {
      if (++this.fallenFor === PATIENCE) this.rescue(this);
      return;
    }
    rest(this);
  }

  /** Whatever comes into the bag or leaves it changes what he carries, and what he wears how well he fights. */
  private tellStrength() {
    const { strength } = this;
    const power = powerOf(strength);
    if (power !== this.toldPower) this.send(tell('COMBATPOWER', { record: power }));
    if (strength.Weight !== this.toldWeight) this.send(ability(this));
    this.toldPower = power;
    this.toldWeight = strength.Weight;
  }

  send(...news: News[]) {
    for (const one of news) this.player?.send(one);
  }

  override signs() {
    return this.stallName ? [tell('SENDSHOPNAME', { record: this.id, body: this.stallName })] : [];
  }

  /** Makes the look fit what is worn. */
  dress() {
    const { sex, job } = this.role;
    const title = this.items.worn[U_Type.ICON];
    this.look = playerLook({
      ...{ sex, job, ...outfitOf(this.items.worn, this.parts.character.showsFashion) },
      boShopStall: Number(this.stallName !== ''),
      btHorseType: this.riding ? shapeIn(this.items.worn, U_Type.HORSE) : 0,
      title: title && { text: title.name, icon: looksOf(kindOf(title)) },
    });
  }

  tellWear(slot: number, { dura, duraMax }: Item) {
    this.send(tell('DURACHANGE', { record: dura, param: slot, tag: duraMax }));
  }

  protected override defence(kind: Harm) {
    return armourOf(this, kind);
  }

  protected override hurtBy() {
    wearByHit(this);
  }

  protected override die() {
    this.askToRise();
    this.fallenFor = 0;
  }

  protected override dismount() {
    if (!this.riding) return;
    this.riding = false;
    this.dress();
    this.realm.tellAll(this, this.changedLook());
  }

  askToRise() {
    this.send(...askToRise(this.id));
  }

  /** Comes back to life where he lies. */
  rise(hp: number) {
    this.revive(Math.ceil(hp));
    this.send(tell('MERCHANTDLGCLOSE', { record: this.id }));
    this.realm.tellAll(this, this.appearance('ALIVE'), this.health(), this.condition());
  }

  /** Notes where he is, for the file. */
  remember() {
    const { map, x, y, dir, hp, mp } = this;
    this.parts.place = { map: map.file, x, y, dir, hp: this.dead ? 1 : hp, mp };
  }
}
