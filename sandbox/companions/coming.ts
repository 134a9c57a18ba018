import { U_Type } from '../../src/defs/enums';
import { refuse } from '../answers';
import { makeItem } from '../items/handing';
import { firstClothes, VETERAN_LEVEL, veteranClothes } from '../items/kits.data';
import { notice } from '../social/speech';
import { tell } from '../tell';
import type { Character } from '../world/character';
import type { Realm } from '../world/realm';
import { serverConfig } from '../world/server-config';
import { recallGenerals, sendGeneralsAway } from './called-general';
import { Hero } from './hero';
import type { HeroState } from './hero-state';

/** Prepares the hero for his first time: he gets his player's level, clothes and a weapon. */
function join(realm: Realm, state: HeroState, level: number) {
  state.level = level;
  const isVeteran = level >= VETERAN_LEVEL;
  const clothes = isVeteran ? veteranClothes : firstClothes;
  state.worn[U_Type.DRESS] ??= makeItem(realm, clothes[state.job]?.[state.sex] ?? firstClothes[0][0]);
  state.worn[U_Type.WEAPON] ??= makeItem(realm, isVeteran ? '铁剑' : '木剑');
}

export function callHero(realm: Realm, character: Character) {
  const { companions: state } = character.parts;
  if (!state.level) join(realm, state, character.level);
  const hero = new Hero(realm, character);
  character.hero = hero;
  state.isOut = true;
  realm.add(hero);
  realm.tellAll(hero, tell('HEROLOGON', { record: hero.id, body: { look: hero.look } }));
  character.send(...hero.presentation());
}

/** Removes the hero from the world. The client gets the message in any case: it may still show him. */
export function sendHeroAway(realm: Realm, character: Character) {
  const { hero, parts } = character;
  parts.companions.isOut = false;
  if (hero) {
    realm.tellAll(hero, tell('HEROLOGOUT', { record: hero.id }));
    realm.remove(hero);
    character.hero = undefined;
  }
  character.send(tell('HEROLOGOUT_OK'));
}

/** The player's button: calls the hero, or sends him away. A hero who has fallen can't be called for a while. */
export function callOrRecall(realm: Realm, character: Character) {
  if (character.dead) refuse();
  if (!character.hero) callHero(realm, character);
  else if (!character.hero.dead) sendHeroAway(realm, character);
  else character.send(notice('你的英雄还没有缓过气来，稍后再召唤。'));
}

/** Decides whether the player's button calls his hero or the generals of his army. */
export function changeCompanions(realm: Realm, character: Character, isHero: boolean) {
  if (isHero) recallGenerals(realm, character);
  else if (character.hero) sendHeroAway(realm, character);
  character.parts.companions.isCalled = isHero;
  character.send(serverConfig(character));
}

/** A hero who was out when his player left comes back with him; generals wait to be called. */
export function returnWithHero(realm: Realm, character: Character) {
  sendGeneralsAway(realm, character);
  if (character.parts.companions.isOut) callHero(realm, character);
}
