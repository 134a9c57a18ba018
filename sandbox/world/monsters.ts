import { isSafe } from '../data/maps';
import { makeItem } from '../items/bag';
import { dropOnGround } from '../items/ground';
import { ITEM_ORIGIN } from '../items/item';
import { mineralsMessage } from '../items/purse';
import { countHunt } from '../npc/bounty';
import { countTaskKill } from '../npc/story';
import { shareExperience } from '../play/experience';
import { serverPacket } from '../server-packet';
import { Character } from './character';
import { Creature, STEP_MS } from './creature';
import { DIRECTION_COUNT, directionTo, distance } from './directions';
import type { Fighter } from './fighter';
import { type MonsterStats, monsterStats, type SpawnArea, spawnAreas } from './monsters.data';
import type { Realm } from './realm';

/** How long a body lies there, and how long after that the next monster comes. */
const CORPSE_MS = 12_000;
const RESPAWN_MS = 15_000;
/** How far it sees prey, and how far from home it follows. */
const SIGHT_CELLS = 7;
const MAX_CHASE_CELLS = 10;
const CAST_MS = 1800;
const MAX_REST_MS = 4000;

/** Roams near its home, hunts players who come near, and defends itself. */
export class Monster extends Creature {
  private enemy: Fighter | undefined;
  private isButchered = false;

  constructor(
    realm: Realm,
    private readonly spawnArea: SpawnArea,
    readonly stats: MonsterStats,
  ) {
    // Safe zones are free of monsters.
    const cell = realm.findFreeCell(
      spawnArea.map,
      spawnArea,
      spawnArea.radius,
      ({ x, y }) => !isSafe(spawnArea.map, x, y),
    );
    super(realm, spawnArea.kind, { map: spawnArea.map, ...cell }, stats);
  }

  /** Whether it ever strikes back. */
  get isDangerous(): boolean {
    return this.stats.power > 0;
  }

  /** Fights or chases an enemy, or else roams near its home. Returns the milliseconds until its next turn. */
  protected override takeTurn() {
    const { stats, realm } = this;
    const enemy = this.isDangerous ? this.findTarget() : undefined;
    this.enemy = enemy;
    if (enemy) {
      const distanceToEnemy = distance(this, enemy);
      if (distanceToEnemy <= 1) return this.strike(enemy, stats.power);
      // Two times out of three it attacks from afar, otherwise it comes nearer.
      if (stats.castsMagic && distanceToEnemy <= SIGHT_CELLS && realm.randomInt(3)) return this.castDarkMagic(enemy);
      return this.stepInDirection(directionTo(this, enemy), this.isOutsideSafeZone);
    }
    const isAstray = distance(this, this.spawnArea) > this.spawnArea.radius;
    this.stepInDirection(
      isAstray ? directionTo(this, this.spawnArea) : realm.randomInt(DIRECTION_COUNT),
      this.isOutsideSafeZone,
    );
    const isResting = !isAstray && realm.randomInt(3) === 0;
    return isResting ? STEP_MS + realm.randomInt(MAX_REST_MS) : STEP_MS;
  }

  private isOutsideSafeZone = ({ x, y }: { x: number; y: number }) => !isSafe(this.map, x, y);

  private canAttack(fighter: Fighter): boolean {
    const isInReach =
      fighter.map === this.map &&
      this.realm.actors.has(fighter.id) &&
      distance(this.spawnArea, fighter) <= MAX_CHASE_CELLS;
    return isInReach && !fighter.dead && !fighter.conditions.has('invisible') && this.isOutsideSafeZone(fighter);
  }

  /** The fighter whom it is fighting already, else the nearest player in sight. */
  private findTarget(): Fighter | undefined {
    if (this.enemy && this.canAttack(this.enemy)) return this.enemy;
    // In a peaceful world, which only tests ask for, monsters don't begin a fight.
    if (this.realm.isPeaceful) return undefined;
    let nearest: Character | undefined;
    for (const actor of this.realm.actorsOn(this.map)) {
      if (!(actor instanceof Character) || !this.canAttack(actor) || distance(this, actor) > SIGHT_CELLS) continue;
      if (!nearest || distance(this, actor) < distance(this, nearest)) nearest = actor;
    }
    return nearest;
  }

  /** Throws dark magic from afar. Returns the milliseconds it takes. */
  private castDarkMagic(enemy: Fighter): number {
    const { x: param, y: tag, id } = enemy;
    this.dir = directionTo(this, enemy);
    this.realm.broadcastToOthers(
      this,
      serverPacket('LIGHTING', { record: this.id, param, tag, series: this.dir, body: String(id) }),
    );
    enemy.takeDamage(this.randomizePower(this.stats.power), this, 'magic');
    return CAST_MS;
  }

  /** The item that can be cut off its body; none the second time. */
  butcher(): string | undefined {
    if (this.isButchered) return undefined;
    this.isButchered = true;
    // Players near it see bones from now on.
    this.realm.broadcastToOthers(this, this.spawnMessage());
    return this.stats.meat;
  }

  /** A body that has been cut up is shown as bones. */
  override spawnMessage() {
    return this.isButchered ? this.messageWithLook('SKELETON') : super.spawnMessage();
  }

  protected override onHurt(attacker: Fighter | undefined) {
    if (attacker) this.enemy = attacker;
  }

  protected override onDeath(killer: Fighter | undefined) {
    const { realm, spawnArea, stats } = this;
    const killerName = shareExperience(killer, this.level);
    const hunter = killer?.master;
    if (hunter instanceof Character) this.rewardHunter(hunter);
    this.dropLoot(killerName ?? '');
    realm.after(CORPSE_MS, () => realm.remove(this));
    realm.after(CORPSE_MS + RESPAWN_MS, () => realm.add(new Monster(realm, spawnArea, stats)));
  }

  /** Counts the kill for the player's tasks, and gives him ore. */
  private rewardHunter(hunter: Character) {
    const { realm, spawnArea, stats } = this;
    countTaskKill(realm, hunter, spawnArea.kind);
    countHunt(hunter, spawnArea.kind);
    if (!stats.ore) return;
    hunter.items.ore += stats.ore;
    hunter.send(mineralsMessage(hunter));
  }

  private dropLoot(killerName: string) {
    const { realm, stats, map } = this;
    const origin = { how: ITEM_ORIGIN.monster, what: this.name, where: map.name, whose: killerName };
    for (const [item, chance] of stats.drops) {
      if (realm.randomInt(100) < chance) dropOnGround(realm, map, this, makeItem(realm, item, 1, origin));
    }
    const leavesGold = realm.randomInt(2) === 1;
    const gold = realm.randomInt(stats.maxGold + 1);
    if (leavesGold && gold > 0) dropOnGround(realm, map, this, gold);
  }
}

export function spawnMonsters(realm: Realm) {
  for (const area of spawnAreas) {
    const stats = monsterStats[area.kind];
    if (!stats) continue;
    for (let i = 0; i < area.count; i++) realm.add(new Monster(realm, area, stats));
  }
}
