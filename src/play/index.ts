import { bind } from '../engine/bind';
import type { Prefab } from '../engine/prefab';
import { GameMessage } from '../net/dispatcher';
import { ownPlay } from '../world/actors/own-play';
import { targetRules } from '../world/registry/targets';
import { sendresult } from './action-replies';
import { Fightmodule } from './fight-module';
import { Movemodule } from './move-module';
import { playHandlers } from './net/handlers';
import { actionEndChain, onStepEnd } from './play-loop';
import { Objectcontrol } from './player-control';
import { doubleRocker } from './rockers/double-rocker';
import { singleRocker } from './rockers/single-rocker';

export { Fightmodule, Movemodule, Objectcontrol };

export const prefabs: readonly Prefab[] = [singleRocker, doubleRocker];

export const handlers = [playHandlers];

export function start() {
  bind(GameMessage, { sendresult });
  bind(targetRules, { isGivenUp: (id) => Fightmodule.AttOff_list.has(id) });
  bind(ownPlay, {
    actionEndChain,
    onStepEnd,
    actionOver() {
      Objectcontrol.use_attack = false;
      Objectcontrol.use_skill = false;
    },
    stopmove() {
      Movemodule.end_point = null;
      Movemodule.stopmove();
    },
  });
}
