import { refuse } from '../answers';
import { requireAlive } from '../items/bag';
import { Pet, petNameTag } from '../play/pets';
import { serverPacket } from '../server-packet';
import { COLOUR_RED, systemMessage } from '../social/chat-messages';
import type { Character } from '../world/character';
import type { DamageKind } from '../world/fighter';
import { playerLook } from '../world/looks';
import { visibleOutfit } from '../world/outfit';
import type { Realm } from '../world/realm';
import { armyOf, attributesOf, profileOf } from './army';
import type { GeneralState } from './general-state';

/** `wRace` of generals: by it the client tells them from players. */
const GENERAL_RACE = 220;

/**
 * Players whose button now calls the generals back. The client switches the button at every `ARMY_FIGHT_ONOFF_ALL`, and
 * by itself when its player dies, enters the world or changes the formation.
 */
const playersWithRecallButton = new WeakSet<Character>();

const ALL_RECALLED = 0;
const ALL_CALLED = 1;
const fightStatusMessage = (status: 0 | 1) => serverPacket('ARMY_FIGHT_ONOFF_ALL', { body: { status } });

/** A general who has been called out goes with his player and fights for him. */
class CalledGeneral extends Pet {
  constructor(
    realm: Realm,
    owner: Character,
    readonly state: GeneralState,
  ) {
    // Every creature has the kind of a monster. `updateStats` replaces the look of that monster.
    super(realm, 'guard', owner);
    this.name = petNameTag(state.name, '武将', owner);
    this.updateStats();
    this.hp = this.maxHp;
  }

  /** Sets his look, level and health by his state and his equipment. */
  private updateStats() {
    const { state } = this;
    const { sex, job } = profileOf(state.name);
    // Generals can't wear fashion.
    const showsFashion = false;
    this.look = playerLook({ sex, job, ...visibleOutfit(state.worn, showsFashion), wRace: GENERAL_RACE });
    this.level = state.level;
    this.maxHp = attributesOf(state).maxHP;
    this.hp = Math.min(this.hp, this.maxHp);
  }

  /** Called when his equipment or his level has changed. */
  refresh() {
    this.updateStats();
    this.realm.broadcast(this, this.lookChangedMessage(), this.healthMessage());
  }

  protected override get power() {
    const { DC, maxDC, MC, maxMC, SC, maxSC } = attributesOf(this.state);
    return Math.max(DC + maxDC, MC + maxMC, SC + maxSC) / 2;
  }

  protected override rollDefence(damageKind: DamageKind) {
    if (damageKind === 'poison') return 0;
    const { AC, maxAC, MAC, maxMAC } = attributesOf(this.state);
    const [min, max] = damageKind === 'magic' ? [MAC, maxMAC] : [AC, maxAC];
    return this.randomizePower((min + max) / 2);
  }

  /** Otherwise ten generals would soon block the player's way. */
  override get blocksCell() {
    return false;
  }

  protected override onDeath() {
    super.onDeath();
    const { realm, owner, state } = this;
    owner.send(systemMessage(`你的武将${state.name}倒下了。`, COLOUR_RED));
    // The client of a dead player has switched the button by itself.
    if (owner.dead || hasLivingGeneral(realm, owner) || !playersWithRecallButton.has(owner)) return;
    // The last general has fallen. The button must call them out again, not back.
    playersWithRecallButton.delete(owner);
    owner.send(fightStatusMessage(ALL_RECALLED));
  }
}

const calledGeneralsOf = (realm: Realm, owner: Character) =>
  [...realm.actors.values()].filter(
    (actor): actor is CalledGeneral => actor instanceof CalledGeneral && actor.master === owner,
  );

const hasLivingGeneral = (realm: Realm, owner: Character) => calledGeneralsOf(realm, owner).some(({ dead }) => !dead);

/** Shows a general's new equipment or level, if he is out. */
export function refreshGeneral(realm: Realm, owner: Character, state: GeneralState) {
  for (const general of calledGeneralsOf(realm, owner)) if (general.state === state && !general.dead) general.refresh();
}

/**
 * Called when a general has joined or left the formation. The client has switched its button by itself: the next press
 * calls the generals out.
 */
export function onFormationChange(realm: Realm, owner: Character, state: GeneralState) {
  playersWithRecallButton.delete(owner);
  if (!state.isOnStage)
    for (const general of calledGeneralsOf(realm, owner)) if (general.state === state) realm.remove(general);
}

/** Removes the called generals from the world. If the player's button for them must change, the caller tells his client. */
export function removeGenerals(realm: Realm, owner: Character) {
  playersWithRecallButton.delete(owner);
  for (const general of calledGeneralsOf(realm, owner)) realm.remove(general);
}

/** Removes the generals, and switches the player's button to calling them out, unless it does so already. */
export function recallGenerals(realm: Realm, owner: Character) {
  // When a player dies, his generals vanish, and his client switches the button by itself.
  const mustSwitchButton = !owner.dead && playersWithRecallButton.has(owner) && hasLivingGeneral(realm, owner);
  removeGenerals(realm, owner);
  if (mustSwitchButton) owner.send(fightStatusMessage(ALL_RECALLED));
}

/** Calls out all generals of the formation. */
export function callGenerals(realm: Realm, owner: Character) {
  const formation = armyOf(owner).filter(({ isOnStage }) => isOnStage);
  requireAlive(owner);
  if (!formation.length) refuse();
  removeGenerals(realm, owner);
  for (const state of formation) realm.add(new CalledGeneral(realm, owner, state));
  playersWithRecallButton.add(owner);
  owner.send(fightStatusMessage(ALL_CALLED));
}
