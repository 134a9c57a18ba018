import { U_Type } from '../../src/defs/enums';
import type { Packet } from '../../src/net/message';
import { _HIWORD, _LOWORD, _MAKEWORD } from '../../src/net/words';
import { heroFashionNews } from '../character/growth-news';
import type { Cell } from '../data/maps';
import { type Item, itemRecord, wornRecords } from '../items/item';
import { canHarm, canStrike } from '../play/rights';
import { costOf, practise, skillOf, skillRecord } from '../play/skills';
import { expFor, type Strength, strengthOf } from '../play/strength';
import { notice } from '../social/speech';
import { tell } from '../tell';
import type { Action } from '../world/actor';
import type { Character } from '../world/character';
import { STEP_TIME } from '../world/creature';
import { distance, towards } from '../world/directions';
import type { Fighter, Harm } from '../world/fighter';
import { Follower, LOST } from '../world/follower';
import { playerLook } from '../world/looks';
import { Monster } from '../world/monsters';
import { outfitOf } from '../world/outfit';
import {
  armourOf,
  measure,
  measureAndHeal,
  type Person,
  recoverSlowly,
  wearDown,
  wearDownByHit,
} from '../world/person';
import type { Realm } from '../world/realm';
import { HERO_BAG, type HeroState, moods } from './hero-state';

export const BODY_LIES = 8000;
const BLOW_TIME = 1100;
/** While he guards a cell, he attacks enemies up to this distance from it. */
const WATCH = 4;
const MOST_ANGER = 100;
const ANGER = { strikes: 4, suffers: 6 };
/** `wRace` of heroes: by it the client offers no friendship with them. */
const RACE = 1;
/** `Key` of a skill that is switched off. */
export const OFF = 112;

interface Trick {
  id: number;
  news: Action;
  strength: number;
  /** Milliseconds until he can do it again. */
  rest: number;
  /** Hits every enemy beside him. He uses it only against more than one. */
  isSweep?: true;
}

/** His special blows, the best first. */
const tricks: readonly Trick[] = [
  { id: 95, news: 'HIT66', strength: 3.5, rest: 12_000 },
  { id: 26, news: 'FIREHIT', strength: 3, rest: 8000 },
  { id: 25, news: 'WIDEHIT', strength: 1, rest: 0, isSweep: true },
  { id: 7, news: 'POWERHIT', strength: 1.5, rest: 4000 },
];
const plainBlow: Pick<Trick, 'news' | 'strength' | 'isSweep'> = { news: 'HIT', strength: 1 };

export const heroBag = ({ bag }: HeroState): Packet => tell('HEROBAGITEMS', { body: bag.map(itemRecord) });

/** A player's hero: a fighter who looks like a player and follows his owner. */
export class Hero extends Follower implements Person {
  readonly state: HeroState;
  /** The enemy that his player has named, or that he is fighting. */
  prey: Fighter | undefined;
  /** The cell that he guards. */
  guarded: Cell | undefined;
  private anger = 0;
  restedTicks = 0;
  private toldWeight = 0;
  private toldHp = 0;
  /** When each skill can be used again. */
  private readonly ready = new Map<number, number>();

  constructor(realm: Realm, owner: Character, state = owner.parts.companions) {
    super(realm, 'guard', owner, { level: state.level, hp: 1, name: `${state.name}\\${owner.name}的英雄` });
    this.state = state;
    measureAndHeal(this);
    this.updateLook();
  }

  get strength(): Strength {
    return strengthOf(this.state, this.state);
  }

  get role() {
    return this.state;
  }

  get items() {
    return this.state;
  }

  protected override get stays() {
    return this.state.mood === '休息' || this.guarded !== undefined;
  }

  // ---- his state

  private updateLook() {
    const { sex, job, worn } = this.state;
    const outfit = outfitOf(worn, this.owner.parts.character.heroShowsFashion);
    this.look = playerLook({ sex, job, ...outfit, wRace: RACE });
  }

  showDress() {
    this.updateLook();
    this.realm.tellAll(this, this.changedLook());
  }

  /** Called when his equipment has changed. His player gets the new abilities first. */
  changed() {
    measure(this);
    this.owner.send(this.ability());
    this.showDress();
    this.realm.tellAll(this, this.health());
  }

  ability(): Packet {
    const { id: record, hp: HP, mp: MP, state, strength } = this;
    return tell('HEROABILITY', { record, body: { ...strength, HP, MP, Exp: state.exp } });
  }

  /** All that the client must know when he comes. */
  presentation(): Packet[] {
    const { id: record, state, strength } = this;
    const { worn, skills, name, loyalty, mood } = state;
    this.toldWeight = strength.Weight;
    const points = { param: _MAKEWORD(5 + skills.length, 15), tag: _MAKEWORD(1, 1), series: _MAKEWORD(2, 1) };
    return [
      this.ability(),
      tell('HEROSUBABILITY', { record: 1, ...points }),
      tell('SENDHEROUSEITEMS', { body: wornRecords(worn) }),
      tell('SENDMYHEROMAGIC', { body: skills.map(skillRecord) }),
      tell('HEROBAGCOUNT', { param: HERO_BAG }),
      heroBag(state),
      tell('HEROLOGON_OK', { record, body: `${loyalty}%\\${name}` }),
      this.angerNews(),
      heroFashionNews(this.owner),
      notice(`(英雄) 状态：${mood}`),
    ];
  }

  private angerNews = () => tell('HEROANGERVALUE', { param: this.anger, tag: MOST_ANGER });

  private raiseAnger(by: number) {
    const anger = Math.min(MOST_ANGER, this.anger + by);
    if (anger === this.anger) return;
    this.anger = anger;
    this.owner.send(this.angerNews());
  }

  private changeLoyalty(by: number) {
    const { state, id: record, owner } = this;
    state.loyalty = Math.max(0, Math.min(100, state.loyalty + by));
    owner.send(tell('HEROLOYAL', { record, body: `${state.loyalty}%` }));
  }

  /** Switches to the next mood. */
  changeMood() {
    const { state, owner } = this;
    state.mood = moods[(moods.indexOf(state.mood) + 1) % moods.length] ?? '攻击';
    this.guarded = this.prey = undefined;
    owner.send(notice(`(英雄) 状态：${state.mood}`));
  }

  gain(won: number) {
    const { state, owner, id: record } = this;
    if (this.dead) return;
    state.exp += won;
    const isGrown = state.exp >= expFor(state.level);
    while (state.exp >= expFor(state.level)) {
      state.exp -= expFor(state.level);
      state.level++;
    }
    if (isGrown) {
      measureAndHeal(this);
      owner.send(this.ability(), tell('HEROLEVELUP', { record }));
      this.realm.tellAll(this, this.health());
      this.changeLoyalty(2);
    }
    owner.send(tell('HEROWINEXP', { record: state.exp }));
  }

  // ---- his actions

  override act() {
    this.reportFromAfar();
    super.act();
    if (this.dead) return;
    const { Weight, WearWeight, HandWeight } = this.strength;
    if (Weight !== this.toldWeight)
      this.owner.send(tell('HEROWEIGHTCHANGED', { record: Weight, param: WearWeight, tag: HandWeight }));
    this.toldWeight = Weight;
    recoverSlowly(this);
  }

  /** For a player too far away to see his hero. The message about loyalty makes the client redraw the hero's card. */
  private reportFromAfar() {
    const { hp, toldHp, owner, id } = this;
    this.toldHp = hp;
    if (hp === toldHp || owner.seen.has(id)) return;
    owner.send(this.ability());
    this.changeLoyalty(0);
  }

  /** Puts him beside his player. His orders for the old place end. */
  protected override rejoin() {
    this.guarded = this.prey = undefined;
    return super.rejoin();
  }

  protected override serve() {
    const { guarded, state } = this;
    if (state.mood === '休息') return STEP_TIME;
    const enemy = this.chooseEnemy();
    if (enemy) return canStrike(this, enemy) ? this.attack(enemy) : this.goTo(enemy);
    if (!guarded) return this.follow();
    return distance(this, guarded) > 0 ? this.goTo(guarded) : STEP_TIME;
  }

  /** Makes him attack an enemy. If the enemy is too far from the cell that he guards, he stops guarding it. */
  setOn(prey: Fighter) {
    if (this.guarded && distance(this.guarded, prey) > WATCH) this.guarded = undefined;
    this.prey = prey;
  }

  /** The enemy that his player has named, else one who fights either of them. */
  private chooseEnemy(): Fighter | undefined {
    const { prey, owner, foe, state } = this;
    if (prey && this.canFight(prey)) return prey;
    // He keeps to this enemy until it is dead or out of reach.
    this.prey = state.mood === '攻击' ? [owner.foe, foe].find((one) => one && this.canFight(one)) : undefined;
    return this.prey;
  }

  private canFight(one: Fighter) {
    const { owner, map, guarded } = this;
    const isNear = guarded ? distance(guarded, one) <= WATCH : distance(owner, one) <= LOST;
    return one.map === map && isNear && canHarm(owner, one);
  }

  private attack(target: Fighter): number {
    const { realm } = this;
    // He doesn't hit other players who stand there, as they have no part in the fight.
    const beside = [...realm.on(this.map)].filter(
      (one): one is Fighter => canStrike(this, one) && (one instanceof Monster || one.master === target.master),
    );
    const { news, strength, isSweep } = this.useTrick(beside.length) ?? plainBlow;
    this.dir = towards(this, target);
    realm.tell(this, this.action(news));
    for (const one of isSweep ? beside : [target]) one.suffer(this.power() * strength, this);
    wearDown(this, U_Type.WEAPON, 10);
    this.raiseAnger(ANGER.strikes);
    return BLOW_TIME;
  }

  power() {
    const { DC, MaxDC } = this.strength;
    return DC + this.realm.dice(MaxDC - DC + 1);
  }

  /** The best special blow that he can use now. Takes its magic points and starts its cooldown. */
  private useTrick(foes: number): Trick | undefined {
    const { now } = this.realm;
    for (const trick of tricks) {
      const learned = this.state.skills.find(({ id }) => id === trick.id);
      const skill = skillOf(trick.id);
      if (!learned || !skill || learned.key === OFF || (trick.isSweep && foes < 2)) continue;
      const cost = costOf(skill, learned.level);
      if (this.mp < cost || now < (this.ready.get(trick.id) ?? 0)) continue;
      this.mp -= cost;
      this.ready.set(trick.id, now + trick.rest);
      this.owner.send(practise(learned, 'HEROMAGIC_LVEXP'));
      if (cost) this.realm.tellAll(this, this.health());
      return trick;
    }
    return undefined;
  }

  /** Strikes together with his player, which uses up his anger. False when he isn't angry enough or is far away. */
  strikeTogether(target: Fighter): boolean {
    const { realm, owner } = this;
    if (this.anger < MOST_ANGER || this.dead || distance(this, target) > LOST || !canHarm(this, target)) return false;
    this.anger = 0;
    owner.send(this.angerNews());
    this.dir = towards(this, target);
    realm.tell(this, this.action('FIREHIT'));
    const { DC, MaxDC, MC, MaxMC, SC, MaxSC } = owner.strength;
    target.suffer(4 * (this.power() + Math.max(DC + MaxDC, MC + MaxMC, SC + MaxSC) / 2), this, 'joint');
    return true;
  }

  // ---- damage and death

  protected override defence(kind: Harm) {
    return armourOf(this, kind);
  }

  tellDurability(slot: number, { dura, duraMax }: Item) {
    const tag = _LOWORD(duraMax);
    const series = _HIWORD(duraMax);
    this.owner.send(tell('HERODURACHANGE', { record: dura, param: slot, tag, series }));
  }

  protected override hurtBy() {
    this.raiseAnger(ANGER.suffers);
    wearDownByHit(this);
  }

  protected override die() {
    this.state.isOut = false;
    this.changeLoyalty(-5);
    this.owner.send(notice('你的英雄倒下了。', 249));
    this.realm.after(BODY_LIES, () => {
      this.realm.remove(this);
      if (this.owner.hero !== this) return;
      this.owner.hero = undefined;
      this.owner.send(tell('HEROLOGOUT_OK'));
    });
  }
}
