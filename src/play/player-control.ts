import { useskill } from './fight/casting';
import { fight, storm } from './fight/fighting';
import { player } from './player';

/** All that the player can be asked to do: steps, blows and spells. */
export const Objectcontrol = Object.assign(player, { fight, storm, useskill });
