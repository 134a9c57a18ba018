import type { Prefab } from '../engine/tree/prefab';
import type { WindowDefinition } from '../ui/windows';
import { generalHandlers } from './generals/handlers';
import { newHero } from './generals/new-hero';
import { heroBagWin } from './hero/hero-bag-win';
import { heroWin } from './hero/hero-win';
import { mainHeroItem } from './hero/main-hero-item';
import { heroHandlers } from './hero/net/hero-handlers';
import { heroItemHandlers } from './hero/net/hero-item-handlers';
import { listenToHero } from './hero/own-hero';
import { treasureHandlers } from './treasure/handlers';
import { heroTreasureWin } from './treasure/hero-treasure-win';

export const prefabs: readonly Prefab[] = [mainHeroItem];

export const windows: readonly WindowDefinition[] = [heroWin, heroBagWin, newHero, heroTreasureWin];

export const handlers = [heroHandlers, heroItemHandlers, generalHandlers, treasureHandlers];

export const listen = listenToHero;
