import { Config } from '../../defs/config';
import { HEROSUMMON_Type, OBJECT_Type } from '../../defs/enums';
import { EventMgr } from '../../engine/event-bus';
import { send } from '../../net/send';
import { SendHeroCall, sendConfig } from '../../play/net/requests';
import { Animationmodule } from '../../res/animation/animation-module';
import { confirm } from '../../ui/kit/index';
import { findobject, object_list } from '../../world/registry/object-list';
import { HeroLock, sendHeroAtk, sendHeroSummonOnStage, sendPetLock, sendSay } from '../net/requests';

const lockedTarget = () => (Config.lockingID ? findobject(Config.lockingID) : null);
const POWER_BAR = 'MainHeroItem/OpenNode/herohead_bg/LayoutNode/PowerProgressBar';

/** Whether a living pet of the player is in sight. */
export const hasPet = () =>
  object_list.some(({ id, type, OwnerID, is_die }) => {
    const isOwnMonster = type === OBJECT_Type.MONSTER && OwnerID === Config.playerID;
    return !is_die && (isOwnMonster || Config.g_babyList.includes(id));
  });

/** The orders to hero, generals and pets that the player gives by buttons. */
export const companionOrders = {
  /** Calls the hero or sends him back. On servers with generals instead, this goes for all of them. */
  call() {
    if (Config.g_ClientConfig.DOpenHeroButton) {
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

  heroLock() {
    const actor = lockedTarget();
    if (!Config.g_myHero || !actor) return;
    send(HeroLock(actor.id, actor.grid, Config.g_HeroLockType));
    Config.g_HeroLockType = Config.g_HeroLockType === 0 ? 1 : 0;
  },

  /** Hero and player strike together. */
  heroAttack() {
    if (!Config.g_myHero || !Config.lockingID) return;
    const power = Config.CurScene?.UIMain?.find(POWER_BAR);
    if (power && Animationmodule.hasAni(power, 'poweMax')) companionOrders.heroLock();
    send(sendHeroAtk());
  },

  petRest() {
    send(sendSay('@rest'));
  },

  petLock() {
    const actor = lockedTarget();
    if (actor) send(sendPetLock(actor.id, actor.grid));
  },
};
