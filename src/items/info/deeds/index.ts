import { bagDeeds } from './bag-deeds';
import type { Deeds } from './deed';
import { heroDeeds } from './hero-deeds';
import { npcDeeds } from './npc-deeds';
import { tradeDeeds } from './trade-deeds';
import { wornDeeds } from './worn-deeds';

/** What all buttons of the item window do. */
export const deeds: Deeds = { ...bagDeeds, ...wornDeeds, ...heroDeeds, ...npcDeeds, ...tradeDeeds };
