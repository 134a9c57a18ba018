import { Config } from '../../defs/config';
import { HEROSUMMON_Type, OBJECT_Type } from '../../defs/enums';
import { EventMgr } from '../../engine/event-bus';
import { send } from '../../net/send';
import { SendHeroCall, sendConfig } from '../../play/net/requests';
import { Animationmodule } from '../../res/animation/animation-module';
import { confirm } from '../../ui/kit/index';
import { findobject, object_list } from '../../world/registry/object-list';
import { HeroLock, sendHeroAtk, sendHeroSummonOnStage, sendPetLock, sendSay } from '../net/requests';

const findLockedTarget = () => (Config.lockingID ? findobject(Config.lockingID) : null);
const POWER_BAR_PATH = 'MainHeroItem/OpenNode/herohead_bg/LayoutNode/PowerProgressBar';

/** Whether a living pet of the player is in sight. */
export const hasPet = () =>
  object_list.some(({ id, type, OwnerID, is_die }) => {
    const isOwnMonster = type === OBJECT_Type.MONSTER && OwnerID === Config.playerID;
    return !is_die && (isOwnMonster || Config.g_babyList.includes(id));
  });

/** What the buttons for hero, generals and pets do. */
export const companionOrders = {
  /** Calls the hero, or sends him back. On servers with generals instead, it does so with all of them. */
  callOrDismiss() {
    if (Config.g_ClientConfig.DOpenHeroButton) {
      // Announces the call to the server.
      send(sendConfig(true));
      send(SendHeroCall());
      return;
    }
    EventMgr.raiseEvent('UPDATE_CALL_INFO');
    if (Config.isSummon === HEROSUMMON_Type.NOHERO) {
      confirm('未设置上阵武将, 请前往设置!', () => EventMgr.raiseEvent('HERO_CREATE'));
      return;
    }
    const areCalledOut = Config.isSummon === HEROSUMMON_Type.ONSTAGE;
    send(sendHeroSummonOnStage(areCalledOut ? HEROSUMMON_Type.NOSTAGE : HEROSUMMON_Type.ONSTAGE));
  },

  /** Sends the hero against the player's target. The orders are marked with 0 and 1 by turns. */
  heroLock() {
    const actor = findLockedTarget();
    if (!Config.g_myHero || !actor) return;
    send(HeroLock(actor.id, actor.grid, Config.g_HeroLockType));
    Config.g_HeroLockType = Config.g_HeroLockType === 0 ? 1 : 0;
  },

  /** Orders the joint attack of hero and player. If the hero's power is full, he gets the target first. */
  heroAttack() {
    if (!Config.g_myHero || !Config.lockingID) return;
    const powerBar = Config.CurScene?.UIMain?.find(POWER_BAR_PATH);
    if (powerBar && Animationmodule.hasAni(powerBar, 'poweMax')) companionOrders.heroLock();
    send(sendHeroAtk());
  },

  /** Lets the pets rest, or follow again. */
  togglePetRest() {
    send(sendSay('@rest'));
  },

  /** Sends the pets against the player's target. */
  petLock() {
    const actor = findLockedTarget();
    if (actor) send(sendPetLock(actor.id, actor.grid));
  },
};
