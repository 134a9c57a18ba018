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
import { armourOf, measureAndHeal, type Person, recoverSlowly, wearDownByHit } from './person';
import type { Player } from './player';
import type { Realm } from './realm';
import type { Watcher } from './watcher';

/** Ticks after which a dead character is revived in the town if his player hasn't chosen how to rise. */
const PATIENCE = 200;
/** Skill that the client takes as switched on at first. */
const THRUST = 12;

/** A character's hero: he follows the character and gains experience from fights. */
interface Companion extends Fighter {
  gain(won: number): void;
  /** Shows other players his new clothes. */
  showDress(): void;
}

/** A player's character in the world. It stays in memory while the player is away. */
export class Character extends Fighter implements Watcher, Person {
  /** The player who has logged in with this character. */
  player: Player | undefined;
  /** When the last player left, on the world's clock. */
  leftAt = 0;
  readonly seen = new Set<number>();
  readonly parts: Parts;
  readonly items: Parts['items'];
  /** The hero, while he is called out. */
  hero: Companion | undefined;
  riding = false;
  /** Gold that he offers in a deal. */
  staked = 0;
  /** Items of his bag that are in a deal or at his stall. Until that is over he can do nothing else with them. */
  readonly pledged = new Set<Item>();
  /** Name of his stall; empty when he has none. */
  stallName = '';
  /** His pets stay where they are and leave everyone alone. */
  petsRest = false;
  /** Whether he may use the warehouse. Once opened, it stays open everywhere until his player leaves. */
  mayUseWarehouse = false;
  /** Items that he has put into the boxes of an NPC's dialog: box number to item id. */
  readonly boxes = new Map<number, number>();
  /** Warrior skills that change the next blow or all of them, and when they were armed. */
  readonly armed = new Map<number, number>([[THRUST, 0]]);
  /** When he may walk, strike, cast or use each single skill again. */
  readonly busy = new Map<string | number, number>();
  restedTicks = 0;
  private fallenFor = 0;
  /** Weight of the bag, and combat power, that the player was sent last. */
  private toldWeight = 0;
  toldPower = 0;
  /** Numbers of the main screen's buttons that shine. */
  readonly shiningButtons = new Set<number>();

  constructor(
    realm: Realm,
    readonly role: Role,
    /** Revives him in the town when he doesn't choose how to rise. */
    private readonly rescue: (fallen: Character) => void,
  ) {
    role.parts ??= freshParts(role.job);
    const { map, x, y, dir, hp, mp } = role.parts.place;
    const facts = { map: maps.find(({ file }) => file === map) ?? town, x, y, dir };
    super(realm, { ...facts, name: role.name, look: new Uint8Array(), level: role.level });
    this.parts = role.parts;
    this.items = role.parts.items;
    measureAndHeal(this);
    this.hp = Math.min(this.maxHp, hp ?? this.maxHp);
    this.mp = Math.min(this.maxMp, mp ?? this.maxMp);
    this.updateLook();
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

  /** Items of his bag that he can use, give away or change. */
  get disposable(): Item[] {
    return this.items.bag.filter((item) => !this.pledged.has(item));
  }

  get strength(): Strength {
    return withPoints(strengthOf(this.role, this.items), this.role, this.parts.character.invested);
  }

  override act() {
    this.tellStrength();
    if (!this.dead) return recoverSlowly(this);
    this.fallenFor++;
    if (this.fallenFor === PATIENCE) this.rescue(this);
  }

  /** Sends the weight of his bag and his combat power when they have changed. */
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

  /** Makes the look fit what he wears, whether he rides, and whether he keeps a stall. */
  updateLook() {
    const { sex, job } = this.role;
    const title = this.items.worn[U_Type.ICON];
    this.look = playerLook({
      sex,
      job,
      ...outfitOf(this.items.worn, this.parts.character.showsFashion),
      boShopStall: Number(this.stallName !== ''),
      btHorseType: this.riding ? shapeIn(this.items.worn, U_Type.HORSE) : 0,
      title: title && { text: title.name, icon: looksOf(kindOf(title)) },
    });
  }

  tellDurability(slot: number, { dura, duraMax }: Item) {
    this.send(tell('DURACHANGE', { record: dura, param: slot, tag: duraMax }));
  }

  protected override defence(kind: Harm) {
    return armourOf(this, kind);
  }

  protected override hurtBy() {
    wearDownByHit(this);
  }

  protected override die() {
    this.askToRise();
    this.fallenFor = 0;
  }

  protected override dismount() {
    if (!this.riding) return;
    this.riding = false;
    this.updateLook();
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

  /** Stores where he is and his health, to be saved in the file. */
  remember() {
    const { map, x, y, dir, hp, mp } = this;
    this.parts.place = { map: map.file, x, y, dir, hp: this.dead ? 1 : hp, mp };
  }
}
