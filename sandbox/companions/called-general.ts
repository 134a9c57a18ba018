import { U_Type } from '../../src/defs/enums';
import { refuse } from '../answers';
import { kindOf } from '../items/item';
import { Pet } from '../play/pets';
import type { Character } from '../world/character';
import { playerLook } from '../world/looks';
import type { Realm } from '../world/realm';
import { armyOf, attributesOf, natureOf } from './army';
import type { GeneralState } from './general-state';

/** By which the client tells generals from players. */
const GENERAL = 220;

/** A general who has been called out goes with his player and fights for him. */
class CalledGeneral extends Pet {
  constructor(
    realm: Realm,
    owner: Character,
    readonly state: GeneralState,
  ) {
    super(realm, 'guard', owner);
    const { sex, job } = natureOf(state.name);
    const shape = (slot: U_Type) => {
      const item = state.worn[slot];
      return item ? (kindOf(item).Shape ?? 0) : 0;
    };
    this.name = `${state.name}\\${owner.name}的武将#0${JSON.stringify({ OwnerID: owner.id })}`;
    this.look = playerLook({ sex, job, dress: shape(U_Type.DRESS), weapon: shape(U_Type.WEAPON), wRace: GENERAL });
    this.level = state.level;
    this.maxHp = attributesOf(state).maxHP;
    this.hp = this.maxHp;
  }

  /** Ten of them would soon shut the player in. */
  override get solid() {
    return false;
  }
}

/** Sends the generals back, or only one of them. */
export function recall(realm: Realm, owner: Character, state?: GeneralState) {
  for (const one of [...realm.actors.values()])
    if (one instanceof CalledGeneral && one.master === owner && (!state || one.state === state)) realm.remove(one);
}

/** All who are on stage come. */
export function callOut(realm: Realm, owner: Character) {
  const onStage = armyOf(owner).filter(({ isOnStage }) => isOnStage);
  if (owner.dead || !onStage.length) refuse();
  recall(realm, owner);
  for (const state of onStage) realm.add(new CalledGeneral(realm, owner, state));
}
