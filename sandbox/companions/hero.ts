import { U_Type } from '../../src/defs/enums';
import type { Packet } from '../../src/net/message';
import { _HIWORD, _LOWORD, _MAKEWORD } from '../../src/net/words';
import { heroFashionMessage } from '../character/growth-messages';
import type { Cell } from '../data/maps';
import { type Item, itemRecord, wornRecords } from '../items/item';
import { canHarm, canStrike } from '../play/rights';
import { SKILL } from '../play/skill-ids';
import { mpCostOf, skillOf, skillRecord, trainSkill } from '../play/skills';
import { expForLevel, type Stats, statsOf } from '../play/stats';
import { serverPacket } from '../server-packet';
import { COLOUR_RED, systemMessage } from '../social/chat-messages';
import type { ActionMessage } from '../world/actor';
import type { Character } from '../world/character';
import { STEP_MS } from '../world/creature';
import { directionTo, distance } from '../world/directions';
import {
  applyStats,
  applyStatsAndHeal,
  type EquippedFighter,
  reduceDurability,
  regenerate,
  rollArmour,
  WEAPON_WEAR,
  wearDownArmour,
} from '../world/equipped-fighter';
import type { DamageKind, Fighter } from '../world/fighter';
import { Follower, MAX_OWNER_DISTANCE } from '../world/follower';
import { playerLook } from '../world/looks';
import { Monster } from '../world/monsters';
import { visibleOutfit } from '../world/outfit';
import type { Realm } from '../world/realm';
import { HERO_BAG_SLOTS, type HeroState, heroMoods, MOOD } from './hero-state';

export const CORPSE_MS = 8000;
const BLOW_MS = 1100;
const JOINT_BLOW_FACTOR = 4;
/** While he guards a cell, he attacks enemies up to this distance from it. */
const GUARD_CELLS = 4;
const MAX_ANGER = 100;
const LOYALTY_CHANGE = { levelUp: 2, death: -5 };
const ANGER_GAIN = { perBlow: 4, perHitTaken: 6 };
/** `wRace` of heroes: by it the client offers no friendship with them. */
const HERO_RACE = 1;
/** `Key` of a skill that is switched off. */
export const SWITCHED_OFF_KEY = 112;

interface Blow {
  /** The message that players receive. */
  messageName: ActionMessage;
  damageFactor: number;
  /** Hits every enemy beside him. He uses it only against more than one. */
  isSweep?: true;
}

/** A blow that needs a skill and has a cooldown. */
interface SpecialBlow extends Blow {
  id: number;
  /** Milliseconds until he can do it again. */
  cooldownMs: number;
}

/** His special blows, the best first. */
const specialBlows: readonly SpecialBlow[] = [
  { id: SKILL.skyBlow, messageName: 'HIT66', damageFactor: 3.5, cooldownMs: 12_000 },
  { id: SKILL.fireBlow, messageName: 'FIREHIT', damageFactor: 3, cooldownMs: 8000 },
  { id: SKILL.sweep, messageName: 'WIDEHIT', damageFactor: 1, cooldownMs: 0, isSweep: true },
  { id: SKILL.powerBlow, messageName: 'POWERHIT', damageFactor: 1.5, cooldownMs: 4000 },
];
const plainBlow: Blow = { messageName: 'HIT', damageFactor: 1 };

export const heroBagMessage = ({ bag }: HeroState): Packet =>
  serverPacket('HEROBAGITEMS', { body: bag.map(itemRecord) });

/** A player's hero: a fighter who looks like a player and follows his owner. */
export class Hero extends Follower implements EquippedFighter {
  readonly state: HeroState;
  /** The enemy that his player has named, or that he is fighting. */
  target: Fighter | undefined;
  /** The enemy that his player has named last. He follows it away from the cell that he guards. */
  private namedEnemy: Fighter | undefined;
  /** The cell that he guards. */
  guardedCell: Cell | undefined;
  private anger = 0;
  ticksSinceRegeneration = 0;
  private lastSentWeight = 0;
  private lastSentHp = 0;
  /** When each skill can be used again. */
  private readonly readyAt = new Map<number, number>();

  constructor(realm: Realm, owner: Character, state = owner.savedData.companions) {
    // Every creature begins with the look of a monster and some health. Both are replaced below.
    super(realm, 'guard', owner, { level: state.level, hp: 1, name: `${state.name}\\${owner.name}的英雄` });
    this.state = state;
    applyStatsAndHeal(this);
    this.updateLook();
  }

  get stats(): Stats {
    return statsOf(this.state, this.state);
  }

  get role() {
    return this.state;
  }

  get items() {
    return this.state;
  }

  override get letsPlayersPass() {
    return true;
  }

  protected override get isToldToStay() {
    return this.state.mood === MOOD.rest || this.guardedCell !== undefined;
  }

  // ---- his state

  private updateLook() {
    const { sex, job, worn } = this.state;
    const outfit = visibleOutfit(worn, this.owner.savedData.character.heroShowsFashion);
    this.look = playerLook({ sex, job, ...outfit, wRace: HERO_RACE });
  }

  refreshLook() {
    this.updateLook();
    this.realm.broadcast(this, this.lookChangedMessage());
  }

  /** Called when his equipment has changed. His player gets the new abilities first. */
  onEquipmentChange() {
    applyStats(this);
    this.owner.send(this.abilityMessage());
    this.refreshLook();
    this.realm.broadcast(this, this.healthMessage());
  }

  abilityMessage(): Packet {
    const { id: record, hp: HP, mp: MP, state, stats } = this;
    return serverPacket('HEROABILITY', { record, body: { ...stats, HP, MP, Exp: state.exp } });
  }

  /** All that the client must know when he comes. */
  introductionMessages(): Packet[] {
    const { id: record, state, stats } = this;
    const { worn, skills, name, loyalty, mood } = state;
    this.lastSentWeight = stats.Weight;
    const magicResistance = 1;
    const accuracyAndAgility = _MAKEWORD(5 + skills.length, 15);
    const poisonResistanceAndRecovery = _MAKEWORD(1, 1);
    const healthAndMagicRecovery = _MAKEWORD(2, 1);
    return [
      this.abilityMessage(),
      serverPacket('HEROSUBABILITY', {
        record: magicResistance,
        param: accuracyAndAgility,
        tag: poisonResistanceAndRecovery,
        series: healthAndMagicRecovery,
      }),
      serverPacket('SENDHEROUSEITEMS', { body: wornRecords(worn) }),
      serverPacket('SENDMYHEROMAGIC', { body: skills.map(skillRecord) }),
      serverPacket('HEROBAGCOUNT', { param: HERO_BAG_SLOTS }),
      heroBagMessage(state),
      serverPacket('HEROLOGON_OK', { record, body: `${loyalty}%\\${name}` }),
      this.angerMessage(),
      heroFashionMessage(this.owner),
      systemMessage(`(英雄) 状态：${mood}`),
    ];
  }

  private angerMessage = () => serverPacket('HEROANGERVALUE', { param: this.anger, tag: MAX_ANGER });

  /** Each hit in a fight makes him angrier. When his anger is full, he and his player can strike together. */
  private raiseAnger(amount: number) {
    const anger = Math.min(MAX_ANGER, this.anger + amount);
    if (anger === this.anger) return;
    this.anger = anger;
    this.owner.send(this.angerMessage());
  }

  /** The loyalty of a hero has no effect. His player sees it on the hero's card. */
  private changeLoyalty(amount: number) {
    const { state, id: record, owner } = this;
    state.loyalty = Math.max(0, Math.min(100, state.loyalty + amount));
    owner.send(serverPacket('HEROLOYAL', { record, body: `${state.loyalty}%` }));
  }

  /** Switches to the next mood. */
  switchMood() {
    const { state, owner } = this;
    state.mood = heroMoods[(heroMoods.indexOf(state.mood) + 1) % heroMoods.length] ?? MOOD.attack;
    this.guardedCell = this.target = undefined;
    owner.send(systemMessage(`(英雄) 状态：${state.mood}`));
  }

  gainExperience(amount: number) {
    const { state, owner, id: record } = this;
    if (this.dead) return;
    state.exp += amount;
    const hasLevelledUp = state.exp >= expForLevel(state.level);
    while (state.exp >= expForLevel(state.level)) {
      state.exp -= expForLevel(state.level);
      state.level++;
    }
    if (hasLevelledUp) {
      applyStatsAndHeal(this);
      owner.send(this.abilityMessage(), serverPacket('HEROLEVELUP', { record }));
      this.realm.broadcast(this, this.healthMessage());
      this.changeLoyalty(LOYALTY_CHANGE.levelUp);
    }
    owner.send(serverPacket('HEROWINEXP', { record: state.exp }));
  }

  // ---- his actions

  /** Called ten times a second: informs his player of changes, does the next action and recovers. */
  override act() {
    this.sendStateFromAfar();
    super.act();
    if (this.dead) return;
    const { Weight, WearWeight, HandWeight } = this.stats;
    if (Weight !== this.lastSentWeight)
      this.owner.send(serverPacket('HEROWEIGHTCHANGED', { record: Weight, param: WearWeight, tag: HandWeight }));
    this.lastSentWeight = Weight;
    regenerate(this);
  }

  /** For a player too far away to see his hero. The message about loyalty makes the client redraw the hero's card. */
  private sendStateFromAfar() {
    const { hp, lastSentHp, owner, id } = this;
    this.lastSentHp = hp;
    if (hp === lastSentHp || owner.visibleIds.has(id)) return;
    owner.send(this.abilityMessage());
    this.changeLoyalty(0);
  }

  /** Puts him beside his player. His orders for the old place end. */
  protected override teleportToOwner() {
    this.guardedCell = this.target = undefined;
    return super.teleportToOwner();
  }

  /** Fights, follows his player or guards a cell, as his mood and his orders say. Returns the milliseconds it takes. */
  protected override actNearOwner() {
    const { guardedCell, state } = this;
    if (state.mood === MOOD.rest) return STEP_MS;
    const enemy = this.chooseEnemy();
    if (enemy) return canStrike(this, enemy) ? this.attack(enemy) : this.stepTowards(enemy);
    if (!guardedCell) return this.followOwner();
    return distance(this, guardedCell) > 0 ? this.stepTowards(guardedCell) : STEP_MS;
  }

  /** His player's order to guard a cell. */
  guard(cell: Cell) {
    this.guardedCell = cell;
    this.namedEnemy = undefined;
  }

  /** His player's order to attack. If the enemy is too far from the cell that he guards, he stops guarding it. */
  attackTarget(target: Fighter) {
    if (this.guardedCell && distance(this.guardedCell, target) > GUARD_CELLS) this.guardedCell = undefined;
    this.target = this.namedEnemy = target;
  }

  /** The enemy that his player has named, else, if his mood is to attack, one who fights either of them. */
  private chooseEnemy(): Fighter | undefined {
    const { target, owner, currentOpponent, state } = this;
    if (target && this.canFight(target)) return target;
    // He keeps to this enemy until it is dead or out of reach.
    this.target =
      state.mood === MOOD.attack
        ? [owner.currentOpponent, currentOpponent].find((fighter) => fighter && this.canFight(fighter))
        : undefined;
    return this.target;
  }

  /** Whether he may fight somebody: an enemy near his player, or near the cell that he guards. */
  private canFight(fighter: Fighter) {
    const { owner, map, guardedCell } = this;
    const isNearPost = guardedCell !== undefined && distance(guardedCell, fighter) <= GUARD_CELLS;
    const mayLeavePost = !guardedCell || fighter === this.namedEnemy;
    const isNear = isNearPost || (mayLeavePost && distance(owner, fighter) <= MAX_OWNER_DISTANCE);
    return fighter.map === map && isNear && canHarm(owner, fighter);
  }

  /** Strikes an enemy, or with a sweep all enemies beside him. Returns the milliseconds it takes. */
  private attack(target: Fighter): number {
    const { realm } = this;
    // The master of a pet or hero is its player. Players who have no part in this fight are not hit.
    const isInThisFight = (fighter: Fighter) => fighter instanceof Monster || fighter.master === target.master;
    const enemiesBeside = [...realm.actorsOn(this.map)].filter(
      (fighter): fighter is Fighter => canStrike(this, fighter) && isInThisFight(fighter),
    );
    const { messageName, damageFactor, isSweep } = this.useSpecialBlow(enemiesBeside.length) ?? plainBlow;
    this.dir = directionTo(this, target);
    realm.broadcastToOthers(this, this.actionMessage(messageName));
    for (const fighter of isSweep ? enemiesBeside : [target]) fighter.takeDamage(this.rollPower() * damageFactor, this);
    reduceDurability(this, U_Type.WEAPON, WEAPON_WEAR);
    this.raiseAnger(ANGER_GAIN.perBlow);
    return BLOW_MS;
  }

  /** The strength of one blow: a random value between his least and his greatest attack. */
  rollPower() {
    const { DC, MaxDC } = this.stats;
    return DC + this.realm.randomInt(MaxDC - DC + 1);
  }

  /** The best special blow that he can use now. Takes its magic points and starts its cooldown. */
  private useSpecialBlow(enemyCount: number): SpecialBlow | undefined {
    const { now } = this.realm;
    for (const blow of specialBlows) {
      const learnedSkill = this.state.skills.find(({ id }) => id === blow.id);
      const skill = skillOf(blow.id);
      if (!learnedSkill || !skill || learnedSkill.key === SWITCHED_OFF_KEY || (blow.isSweep && enemyCount < 2))
        continue;
      const cost = mpCostOf(skill, learnedSkill.level);
      if (this.mp < cost || now < (this.readyAt.get(blow.id) ?? 0)) continue;
      this.mp -= cost;
      this.readyAt.set(blow.id, now + blow.cooldownMs);
      this.owner.send(trainSkill(learnedSkill, 'HEROMAGIC_LVEXP'));
      if (cost) this.realm.broadcast(this, this.healthMessage());
      return blow;
    }
    return undefined;
  }

  /** Strikes together with his player, which uses up his anger. False when he isn't angry enough or is far away. */
  strikeTogether(target: Fighter): boolean {
    const { realm, owner } = this;
    if (this.anger < MAX_ANGER || this.dead || distance(this, target) > MAX_OWNER_DISTANCE || !canHarm(this, target))
      return false;
    this.anger = 0;
    owner.send(this.angerMessage());
    this.dir = directionTo(this, target);
    realm.broadcastToOthers(this, this.actionMessage('FIREHIT'));
    // Attack, magic or Taoism, whichever is the strongest of his player.
    const { DC, MaxDC, MC, MaxMC, SC, MaxSC } = owner.stats;
    const ownerPower = Math.max(DC + MaxDC, MC + MaxMC, SC + MaxSC) / 2;
    target.takeDamage(JOINT_BLOW_FACTOR * (this.rollPower() + ownerPower), this, 'joint');
    return true;
  }

  // ---- damage and death

  protected override rollDefence(damageKind: DamageKind) {
    return rollArmour(this, damageKind);
  }

  sendDurability(slot: number, { dura, duraMax }: Item) {
    const tag = _LOWORD(duraMax);
    const series = _HIWORD(duraMax);
    this.owner.send(serverPacket('HERODURACHANGE', { record: dura, param: slot, tag, series }));
  }

  protected override onHurt() {
    this.raiseAnger(ANGER_GAIN.perHitTaken);
    wearDownArmour(this);
  }

  protected override onDeath() {
    this.state.isOut = false;
    this.changeLoyalty(LOYALTY_CHANGE.death);
    this.owner.send(systemMessage('你的英雄倒下了。', COLOUR_RED));
    this.realm.after(CORPSE_MS, () => {
      this.realm.remove(this);
      // His player may have sent him away and called him again meanwhile.
      if (this.owner.hero !== this) return;
      this.owner.hero = undefined;
      this.owner.send(serverPacket('HEROLOGOUT_OK'));
    });
  }
}
