import { refuse } from '../answers';
import { needLife } from '../items/handing';
import { Pet } from '../play/pets';
import { notice } from '../social/speech';
import { tell } from '../tell';
import type { Character } from '../world/character';
import type { Harm } from '../world/fighter';
import { playerLook } from '../world/looks';
import { outfitOf } from '../world/outfit';
import type { Realm } from '../world/realm';
import { armyOf, attributesOf, natureOf } from './army';
import type { GeneralState } from './general-state';

/** By which the client tells generals from players. */
const GENERAL = 220;

/**
 * Whose call button calls the generals back. The client turns it over at every `ARMY_FIGHT_ONOFF_ALL`, and by itself when
 * its player dies, comes into the world or changes the formation.
 */
const callers = new WeakSet<Character>();

const fightAll = (status: 0 | 1) => tell('ARMY_FIGHT_ONOFF_ALL', { body: { status } });

/** A general who has been called out goes with his player and fights for him. */
class CalledGeneral extends Pet {
  constructor(
    realm: Realm,
    owner: Character,
    readonly state: GeneralState,
  ) {
    super(realm, 'guard', owner);
    this.name = `${state.name}\\${owner.name}的武将#0${JSON.stringify({ OwnerID: owner.id })}`;
    this.measure();
    this.hp = this.maxHp;
  }

  /** Looks and is as strong as his level and his things make him. */
  private measure() {
    const { state } = this;
    const { sex, job } = natureOf(state.name);
    this.look = playerLook({ sex, job, ...outfitOf(state.worn, false), wRace: GENERAL });
    this.level = state.level;
    this.maxHp = attributesOf(state).maxHP;
    this.hp = Math.min(this.hp, this.maxHp);
  }

  changed() {
    this.measure();
    this.realm.tellAll(this, this.changedLook(), this.health());
  }

  protected override get power() {
    const { DC, maxDC, MC, maxMC, SC, maxSC } = attributesOf(this.state);
    return Math.max(DC + maxDC, MC + maxMC, SC + maxSC) / 2;
  }

  protected override defence(kind: Harm) {
    const { AC, maxAC, MAC, maxMAC } = attributesOf(this.state);
    const [least, most] = kind === 'magic' ? [MAC, maxMAC] : [AC, maxAC];
    return kind === 'poison' ? 0 : this.vary((least + most) / 2);
  }

  /** Ten of them would soon shut the player in. */
  override get solid() {
    return false;
  }

  protected override die() {
    super.die();
    const { realm, owner, state } = this;
    owner.send(notice(`你的武将${state.name}倒下了。`, 249));
    // After the last one there is nobody left to call back.
    if (!owner.dead && !isAnyOut(realm, owner) && callers.delete(owner)) owner.send(fightAll(0));
  }
}

const generalsOf = (realm: Realm, owner: Character) =>
  [...realm.actors.values()].filter(
    (one): one is CalledGeneral => one instanceof CalledGeneral && one.master === owner,
  );

const isAnyOut = (realm: Realm, owner: Character) => generalsOf(realm, owner).some(({ dead }) => !dead);

/** He wears something else, or has risen. */
export function generalChanged(realm: Realm, owner: Character, state: GeneralState) {
  for (const one of generalsOf(realm, owner)) if (one.state === state && !one.dead) one.changed();
}

/** The formation is another one. The client's button calls again from now on. */
export function formationChanged(realm: Realm, owner: Character, state: GeneralState) {
  callers.delete(owner);
  if (!state.isOnStage) for (const one of generalsOf(realm, owner)) if (one.state === state) realm.remove(one);
}

/** They go without a word to his client. */
export function sendAway(realm: Realm, owner: Character) {
  callers.delete(owner);
  for (const one of generalsOf(realm, owner)) realm.remove(one);
}

/** They go, and the player's button calls them again, unless it does so already. */
export function recall(realm: Realm, owner: Character) {
  const turns = !owner.dead && callers.has(owner) && isAnyOut(realm, owner);
  sendAway(realm, owner);
  if (turns) owner.send(fightAll(0));
}

/** All who are on stage come. */
export function callOut(realm: Realm, owner: Character) {
  const onStage = armyOf(owner).filter(({ isOnStage }) => isOnStage);
  needLife(owner);
  if (!onStage.length) refuse();
  sendAway(realm, owner);
  for (const state of onStage) realm.add(new CalledGeneral(realm, owner, state));
  callers.add(owner);
  owner.send(fightAll(1));
}
