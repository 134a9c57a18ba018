import { freshGrowth } from './character/growth';
import type { GeneralState } from './companions/general-state';
import { freshHeroState } from './companions/hero-state';
import { freshTreasureState } from './companions/treasure';
import type { MonsterKind } from './data/cast';
import { freshInventory } from './items/inventory';
import { isKindKnown, removeUnknownItems } from './items/item';
import { freshProgress } from './npc/progress';
import { addMissingSkills, freshSkills } from './play/skills';
import { freshSceneState } from './scene/scene-state';
import { freshSocialData } from './social/acquaintance';
import { freshPosition } from './world/saved-position';

/** What each folder keeps of a character. All of it is plain data and lasts over a restart. */
export const freshCharacterData = (job: number) => ({
  place: freshPosition(),
  items: freshInventory(),
  character: freshGrowth(),
  companions: freshHeroState(),
  army: [] as GeneralState[],
  treasure: freshTreasureState(),
  play: { exp: 0, skills: freshSkills(job), pets: [] as MonsterKind[] },
  scene: freshSceneState(),
  npc: freshProgress(),
  social: freshSocialData(),
});
export type CharacterData = ReturnType<typeof freshCharacterData>;

/** Completes the parts of a file from an older version, and removes items that no longer exist. */
export function completeCharacterData(job: number, saved: CharacterData): CharacterData {
  const defaults = freshCharacterData(job);
  const items = { ...defaults.items, ...saved.items };
  const treasure = { ...defaults.treasure, ...saved.treasure };
  const companions = { ...defaults.companions, ...saved.companions };
  const army = saved.army ?? [];
  for (const itemList of [items.bag, items.warehouse, items.titles, treasure.warehouse, companions.bag])
    removeUnknownItems(itemList);
  for (const { worn } of [items, companions, ...army]) {
    for (const [slot, item] of Object.entries(worn)) if (!isKindKnown(item)) delete worn[Number(slot)];
  }
  return {
    place: { ...defaults.place, ...saved.place },
    items,
    character: { ...defaults.character, ...saved.character },
    companions,
    army,
    treasure,
    play: { ...defaults.play, ...saved.play, skills: addMissingSkills(job, saved.play.skills) },
    scene: { ...defaults.scene, ...saved.scene },
    npc: { ...defaults.npc, ...saved.npc },
    social: { ...defaults.social, ...saved.social },
  };
}
