import { freshGrowth } from './character/growth';
import type { GeneralState } from './companions/general-state';
import { freshHero } from './companions/hero-state';
import { freshTreasure } from './companions/treasure';
import { freshBelongings } from './items/belongings';
import { dropUnknown, isKnown } from './items/item';
import { freshProgress } from './npc/progress';
import { completeSkills, freshSkills } from './play/skills';
import { freshScene } from './scene/scene-state';
import { freshAcquaintance } from './social/acquaintance';
import { freshPlace } from './world/place';

/** What each folder keeps of a character. All of it is plain data and lasts over a restart. */
export const freshParts = (job: number) => ({
  place: freshPlace(),
  items: freshBelongings(),
  character: freshGrowth(),
  companions: freshHero(),
  army: [] as GeneralState[],
  treasure: freshTreasure(),
  play: { exp: 0, skills: freshSkills(job) },
  scene: freshScene(),
  npc: freshProgress(),
  social: freshAcquaintance(),
});
export type Parts = ReturnType<typeof freshParts>;

/** Completes the parts of a file from an older version, and removes items that no longer exist. */
export function completeParts(job: number, kept: Parts): Parts {
  const fresh = freshParts(job);
  const items = { ...fresh.items, ...kept.items };
  const treasure = { ...fresh.treasure, ...kept.treasure };
  const companions = { ...fresh.companions, ...kept.companions };
  const army = kept.army ?? [];
  for (const list of [items.bag, items.warehouse, items.titles, treasure.warehouse, companions.bag]) dropUnknown(list);
  for (const { worn } of [items, companions, ...army]) {
    for (const [slot, item] of Object.entries(worn)) if (!isKnown(item)) delete worn[Number(slot)];
  }
  return {
    place: { ...fresh.place, ...kept.place },
    items,
    character: { ...fresh.character, ...kept.character },
    companions,
    army,
    treasure,
    play: { ...fresh.play, ...kept.play, skills: completeSkills(job, kept.play.skills) },
    scene: { ...fresh.scene, ...kept.scene },
    npc: { ...fresh.npc, ...kept.npc },
    social: { ...fresh.social, ...kept.social },
  };
}
