import { U_Type } from '../../src/defs/enums';
import type { Role } from '../accounts';
import type { ServerMessage } from '../answers';
import { addBonusPoints } from '../character/growth';
import { type CharacterData, freshCharacterData } from '../character-data';
import { maps, town } from '../data/maps';
import { guildOfMember, titleOfMember } from '../guild/guild';
import { type Item, iconNumberOf, kindOf } from '../items/item';
import { revivalMessages } from '../npc/revival';
import { abilityMessage } from '../play/ability';
import { SKILL } from '../play/skill-ids';
import { combatPower, type Stats, statsOf } from '../play/stats';
import { serverPacket } from '../server-packet';
import { applyStatsAndHeal, type EquippedFighter, regenerate, rollArmour, wearDownArmour } from './equipped-fighter';
import { type DamageKind, Fighter } from './fighter';
import { playerLook } from './looks';
import type { OnlinePlayer } from './online-player';
import { visibleOutfit, wornShape } from './outfit';
import type { Realm } from './realm';
import type { Session } from './session';

/** Ticks after which a dead character is revived in the town if his player hasn't chosen how to rise. */
const AUTO_REVIVE_TICKS = 200;

/** A character's hero: he follows the character and gains experience from fights. */
interface Companion extends Fighter {
  gainExperience(amount: number): void;
  /** Shows other players his new clothes. */
  refreshLook(): void;
}

/** A player's character in the world. It stays in memory while the player is away. */
export class Character extends Fighter implements OnlinePlayer, EquippedFighter {
  /** The player who has logged in with this character. */
  session: Session | undefined;
  /** When the last player left, on the world's clock. */
  lastLeftAt = 0;
  readonly visibleIds = new Set<number>();
  readonly savedData: CharacterData;
  readonly items: CharacterData['items'];
  /** The hero, while he is called out. */
  hero: Companion | undefined;
  isRiding = false;
  /** Gold that he offers in a deal. */
  offeredGold = 0;
  /** Items of his bag that are in a deal or at his stall. Until that is over he can do nothing else with them. */
  readonly offeredItems = new Set<Item>();
  /** Name of his stall; empty when he has none. */
  stallName = '';
  /** His pets stay where they are and leave everyone alone. */
  arePetsResting = false;
  /** Whether he may use the warehouse. Once opened, it stays open everywhere until his player leaves. */
  mayUseWarehouse = false;
  /** Items that he has put into the boxes of an NPC's dialog: box number to item id. */
  readonly dialogBoxes = new Map<number, number>();
  /**
   * Warrior skills that change the next blow or all of them, and when they were armed. The client takes the thrust as
   * switched on at first.
   */
  readonly armedSkills = new Map<number, number>([[SKILL.thrust, 0]]);
  /** When he may walk, strike, cast or use each single skill again. */
  readonly cooldowns = new Map<string | number, number>();
  ticksSinceRegeneration = 0;
  private deadTicks = 0;
  /** Weight of the bag, and combat power, that the player was sent last. */
  private lastSentWeight = 0;
  lastSentPower = 0;
  /** Numbers of the main screen's buttons that shine. */
  readonly shiningButtons = new Set<number>();

  constructor(
    realm: Realm,
    readonly role: Role,
    /** Revives him in the town when he doesn't choose how to rise. */
    private readonly reviveInTown: (character: Character) => void,
  ) {
    role.parts ??= freshCharacterData(role.job);
    const { map, x, y, dir, hp, mp } = role.parts.place;
    const position = { map: maps.find(({ file }) => file === map) ?? town, x, y, dir };
    super(realm, { ...position, name: role.name, look: new Uint8Array(), level: role.level });
    this.savedData = role.parts;
    this.items = role.parts.items;
    applyStatsAndHeal(this);
    this.hp = Math.min(this.maxHp, hp ?? this.maxHp);
    this.mp = Math.min(this.maxMp, mp ?? this.maxMp);
    this.updateLook();
  }

  override get letsPlayersPass() {
    return true;
  }

  /** His guild and title stand over his name. */
  override get nameTag() {
    const guild = guildOfMember(this.realm.shared.guilds, this.name);
    return guild ? `${this.name}\\${guild.name}[${titleOfMember(guild, this.name)?.name}]` : this.name;
  }

  /** The dead, the paralysed and keepers of stalls neither walk nor fight. */
  get cannotAct() {
    return this.dead || this.conditions.has('paralysed') || this.stallName !== '';
  }

  /** Items of his bag that he can use, give away or change. */
  get availableItems(): Item[] {
    return this.items.bag.filter((item) => !this.offeredItems.has(item));
  }

  get stats(): Stats {
    return addBonusPoints(statsOf(this.role, this.items), this.role, this.savedData.character.invested);
  }

  /** Called ten times a second. A dead character rises in the town if his player doesn't choose how to rise in time. */
  override act() {
    this.sendChangedStats();
    if (!this.dead) return regenerate(this);
    this.deadTicks++;
    if (this.deadTicks === AUTO_REVIVE_TICKS) this.reviveInTown(this);
  }

  /** Sends the weight of his bag and his combat power when they have changed. */
  private sendChangedStats() {
    const { stats } = this;
    const power = combatPower(stats);
    if (power !== this.lastSentPower) this.send(serverPacket('COMBATPOWER', { record: power }));
    if (stats.Weight !== this.lastSentWeight) this.send(abilityMessage(this));
    this.lastSentPower = power;
    this.lastSentWeight = stats.Weight;
  }

  send(...messages: ServerMessage[]) {
    for (const message of messages) this.session?.send(message);
  }

  override extraSpawnMessages() {
    return this.stallName ? [serverPacket('SENDSHOPNAME', { record: this.id, body: this.stallName })] : [];
  }

  /** Makes the look fit what he wears, whether he rides, and whether he keeps a stall. */
  updateLook() {
    const { sex, job } = this.role;
    const title = this.items.worn[U_Type.ICON];
    this.look = playerLook({
      sex,
      job,
      ...visibleOutfit(this.items.worn, this.savedData.character.showsFashion),
      boShopStall: Number(this.stallName !== ''),
      btHorseType: this.isRiding ? wornShape(this.items.worn, U_Type.HORSE) : 0,
      title: title && { text: title.name, icon: iconNumberOf(kindOf(title)) },
    });
  }

  sendDurability(slot: number, { dura, duraMax }: Item) {
    this.send(serverPacket('DURACHANGE', { record: dura, param: slot, tag: duraMax }));
  }

  protected override rollDefence(kind: DamageKind) {
    return rollArmour(this, kind);
  }

  protected override onHurt() {
    wearDownArmour(this);
  }

  protected override onDeath() {
    this.offerRevival();
    // `act` counts how long he waits until he rises in the town by himself.
    this.deadTicks = 0;
  }

  protected override dismount() {
    if (!this.isRiding) return;
    this.isRiding = false;
    this.updateLook();
    this.realm.broadcast(this, this.lookChangedMessage());
  }

  offerRevival() {
    this.send(...revivalMessages(this.id));
  }

  /** Comes back to life where he lies. */
  reviveInPlace(hp: number) {
    this.revive(Math.ceil(hp));
    // His client may still show the page on which a dead player chooses how to rise.
    this.send(serverPacket('MERCHANTDLGCLOSE', { record: this.id }));
    this.realm.broadcast(this, this.messageWithLook('ALIVE'), this.healthMessage(), this.conditionsMessage());
  }

  /** Stores where he is and his health, to be saved in the file. */
  savePosition() {
    const { map, x, y, dir, mp } = this;
    // Whoever was dead is alive after a restart, but weak.
    const hp = this.dead ? 1 : this.hp;
    this.savedData.place = { map: map.file, x, y, dir, hp, mp };
  }
}
