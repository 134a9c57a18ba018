import { U_Type } from '../../src/defs/enums';
import { refuse } from '../answers';
import { makeItem } from '../items/bag';
import { newcomerClothes, VETERAN_LEVEL, veteranClothes } from '../items/kits.data';
import { serverPacket } from '../server-packet';
import { systemMessage } from '../social/chat-messages';
import type { Character } from '../world/character';
import type { Realm } from '../world/realm';
import { serverConfigMessage } from '../world/server-config';
import { recallGenerals } from './called-general';
import { Hero } from './hero';
import type { HeroState } from './hero-state';

/** Prepares the hero for his first time: he gets his player's level, clothes and a weapon. */
function prepareNewHero(realm: Realm, state: HeroState, level: number) {
  state.level = level;
  const isVeteran = level >= VETERAN_LEVEL;
  const clothes = isVeteran ? veteranClothes : newcomerClothes;
  state.worn[U_Type.DRESS] ??= makeItem(realm, clothes[state.job]?.[state.sex] ?? newcomerClothes[0][0]);
  state.worn[U_Type.WEAPON] ??= makeItem(realm, isVeteran ? '铁剑' : '木剑');
}

/** Brings a player's hero into the world, beside him. */
export function callHero(realm: Realm, character: Character) {
  const { companions: state } = character.savedData;
  const isFirstTime = !state.level;
  if (isFirstTime) prepareNewHero(realm, state, character.level);
  const hero = new Hero(realm, character);
  character.hero = hero;
  state.isOut = true;
  realm.add(hero);
  realm.broadcast(hero, serverPacket('HEROLOGON', { record: hero.id, body: { look: hero.look } }));
  character.send(...hero.introductionMessages());
}

/** Removes the hero from the world. The client gets the message in any case: it may still show him. */
export function dismissHero(realm: Realm, character: Character) {
  const { hero, savedData } = character;
  savedData.companions.isOut = false;
  if (hero) {
    realm.broadcast(hero, serverPacket('HEROLOGOUT', { record: hero.id }));
    realm.remove(hero);
    character.hero = undefined;
  }
  character.send(serverPacket('HEROLOGOUT_OK'));
}

/** The player's button: calls the hero, or sends him away. A hero who has fallen can't be called for a while. */
export function toggleHero(realm: Realm, character: Character) {
  if (character.dead) refuse();
  if (!character.hero) callHero(realm, character);
  else if (!character.hero.dead) dismissHero(realm, character);
  else character.send(systemMessage('你的英雄还没有缓过气来，稍后再召唤。'));
}

/** Decides whether the player's button calls his hero or the generals of his army. */
export function switchCompanions(realm: Realm, character: Character, isHeroChosen: boolean) {
  if (isHeroChosen) recallGenerals(realm, character);
  else if (character.hero) dismissHero(realm, character);
  character.savedData.companions.isCalled = isHeroChosen;
  // The client learns from the configuration which of the two the button calls.
  character.send(serverConfigMessage(character));
}

/** A hero who was out when his player left comes back with him; generals wait to be called. */
export function restoreCompanions(realm: Realm, character: Character) {
  if (character.savedData.companions.isOut) callHero(realm, character);
}
