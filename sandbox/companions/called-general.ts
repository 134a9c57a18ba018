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

/** `wRace` of generals: by it the client tells them from players. */
const GENERAL = 220;

/**
 * Players whose button now calls the generals back. The client switches the button at every `ARMY_FIGHT_ONOFF_ALL`, and
 * by itself when its player dies, enters the world or changes the formation.
 */
const callers = new WeakSet<Character>();

const CALLED_BACK = 0;
const CALLED_OUT = 1;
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

  /** Sets his look, level and health by his state and his equipment. */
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
    if (kind === 'poison') return 0;
    const { AC, maxAC, MAC, maxMAC } = attributesOf(this.state);
    const [least, most] = kind === 'magic' ? [MAC, maxMAC] : [AC, maxAC];
    return this.vary((least + most) / 2);
  }

  /** Otherwise ten generals would soon block the player's way. */
  override get solid() {
    return false;
  }

  protected override die() {
    super.die();
    const { realm, owner, state } = this;
    owner.send(notice(`你的武将${state.name}倒下了。`, 249));
    if (owner.dead || isAnyOut(realm, owner) || !callers.has(owner)) return;
    // The last general has fallen. The button must call them out again, not back.
    callers.delete(owner);
    owner.send(fightAll(CALLED_BACK));
  }
}

const generalsOf = (realm: Realm, owner: Character) =>
  [...realm.actors.values()].filter(
    (one): one is CalledGeneral => one instanceof CalledGeneral && one.master === owner,
  );

const isAnyOut = (realm: Realm, owner: Character) => generalsOf(realm, owner).some(({ dead }) => !dead);

/** Shows a general's new equipment or level, if he is out. */
export function generalChanged(realm: Realm, owner: Character, state: GeneralState) {
  for (const one of generalsOf(realm, owner)) if (one.state === state && !one.dead) one.changed();
}

/** Called when the formation has changed: the client has switched its button to calling the generals out. */
export function formationChanged(realm: Realm, owner: Character, state: GeneralState) {
  callers.delete(owner);
  if (!state.isOnStage) for (const one of generalsOf(realm, owner)) if (one.state === state) realm.remove(one);
}

/** Removes the generals, without a message that would switch the client's button. */
export function sendGeneralsAway(realm: Realm, owner: Character) {
  callers.delete(owner);
  for (const one of generalsOf(realm, owner)) realm.remove(one);
}

/** Removes the generals, and switches the player's button to calling them out, unless it does so already. */
export function recallGenerals(realm: Realm, owner: Character) {
  const mustSwitchButton = !owner.dead && callers.has(owner) && isAnyOut(realm, owner);
  sendGeneralsAway(realm, owner);
  if (mustSwitchButton) owner.send(fightAll(CALLED_BACK));
}

/** Calls out all generals of the formation. */
export function callGenerals(realm: Realm, owner: Character) {
  const onStage = armyOf(owner).filter(({ isOnStage }) => isOnStage);
  needLife(owner);
  if (!onStage.length) refuse();
  sendGeneralsAway(realm, owner);
  for (const state of onStage) realm.add(new CalledGeneral(realm, owner, state));
  callers.add(owner);
  owner.send(fightAll(CALLED_OUT));
}
