import { bind } from '../engine/bind';
import type { Prefab } from '../engine/tree/prefab';
import { itemHost } from '../items/host';
import { GameMessage } from '../net/dispatcher';
import { skillTable } from '../res/rules/skill-table';
import type { WindowDefinition } from '../ui/windows';
import { ownPlay } from '../world/actors/own-play';
import { skillEffects } from '../world/actors/skill-effects';
import { targetRules } from '../world/registry/targets';
import { sendresult } from './action-replies';
import { setingItem } from './assistant/choice';
import { generalTab } from './assistant/general';
import { mainAuxiliary } from './assistant/main-auxiliary';
import { pickUpTab, setingPickUp } from './assistant/pick-up';
import { professionTab } from './assistant/profession';
import { protectionTab } from './assistant/protection';
import { attackIfSkillFailed, getattfasttime } from './fight/fighting';
import { delhalo } from './fight/target-lock';
import { Fightmodule } from './fight-module';
import { Movemodule } from './move-module';
import { playHandlers } from './net/handlers';
import { spellHandlers } from './net/spell-handlers';
import { actionEndChain, onStepEnd } from './play-loop';
import { Objectcontrol } from './player-control';
import { doubleRocker } from './rockers/double-rocker';
import { singleRocker } from './rockers/single-rocker';
import { showMagicShield } from './skills/lasting-effects';
import { diyMonSpecilHit } from './skills/monster-hits';
import { skillIcon } from './skills/skill-icon';
import { Skillmodule } from './skills/skill-module';

export { Fightmodule, Movemodule, Objectcontrol, Skillmodule };

export const prefabs: readonly Prefab[] = [
  singleRocker,
  doubleRocker,
  generalTab,
  professionTab,
  protectionTab,
  pickUpTab,
  setingItem,
  setingPickUp,
];

export const windows: readonly WindowDefinition[] = [mainAuxiliary];

export const handlers = [playHandlers, spellHandlers];

/** Called once. Gives the lower folders those functions of this one that they call. */
export function start() {
  bind(GameMessage, { sendresult });
  bind(targetRules, { isUnreachable: (id) => Fightmodule.AttOff_list.has(id) });
  const { playself, applyCustomSkillForOther, playEQsecurestruck } = Skillmodule;
  bind(skillEffects, { playself, applyCustomSkillForOther, playEQsecurestruck, diyMonSpecilHit });
  bind(itemHost, { skillIcon, skillName: (id) => skillTable.skill_data?.find((row) => row.id === id)?.name });
  bind(ownPlay, {
    delhalo,
    attackIntervalMs: getattfasttime,
    isSpellPending: () => Objectcontrol.use_skill,
    attackIfSkillFailed,
    showMagicShield,
    actionEndChain,
    onStepEnd,
    onTeleported() {
      Fightmodule.leavefight();
      Movemodule.stopmove(true);
      Objectcontrol.allowNextAction();
    },
    stopmove() {
      Movemodule.end_point = null;
      Movemodule.stopmove();
    },
  });
}
