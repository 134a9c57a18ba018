import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import { TNakedAbility } from '../../defs/records/ability';
import { EventMgr } from '../../engine/event-bus';
import type { Handlers } from '../../net/dispatcher';
import { _HIBYTE, _LOBYTE } from '../../net/words';
import { isStillWanted } from '../../ui/opening';
import { ObjectRole } from '../../world/actors/object-role';
import { setBodyColor } from '../../world/actors/status-colours';
import { showLookHum } from '../look/look-hum';

/** In a message about fashion, this `tag` means the hero, any other the player. */
const OWNER_HERO = 1;
/** Why the server sends the data of another player: he stands near, or he was chosen in the ranking. */
const REASON_NEARBY = 0;
const REASON_RANKING = 1;

/** Messages about the player's own character, and about players that he looks at. */
export const characterHandlers: Handlers = {
  [SM.SUBABILITY]: ({ record: magicResistance, param: hitAndAgility, tag: poison, series: recovery }) => {
    Config.g_nMyHitPoint = _LOBYTE(hitAndAgility);
    Config.g_nMySpeedPoint = _HIBYTE(hitAndAgility);
    Config.g_nMyAntiPoison = _LOBYTE(poison);
    Config.g_nMyPoisonRecover = _HIBYTE(poison);
    Config.g_nMyHealthRecover = _LOBYTE(recovery);
    Config.g_nMySpellRecover = _HIBYTE(recovery);
    Config.g_nMyAntiMagic = _LOBYTE(magicResistance);
    EventMgr.raiseEvent('UPDATEHUM');
  },

  /** Whether fashion clothes are shown, and which boxes for more worn items the player has. */
  [SM.SHOWFASHION]: ({ param: boxStates, tag: owner, series: showsFashion }) => {
    if (owner === OWNER_HERO) {
      Config.g_Show_Hero_Fashion = showsFashion;
      EventMgr.raiseEvent('UPDATE_SELFVASKCASKETSTATE');
      return;
    }
    Config.g_btSelfVaskcasketState = _HIBYTE(boxStates); // the jewellery box
    Config.g_btSelfShowGodBless = _LOBYTE(boxStates);
    Config.g_show_fashion = showsFashion;
    if (ObjectRole.own) setBodyColor(ObjectRole.own, Config.g_RoleBodyState);
    EventMgr.raiseEvent('UPDATE_SELFVASKCASKETSTATE');
  },

  [SM.SENDUSERSTATE]: ({ series: reason, body: otherPlayer }) => {
    if (reason === REASON_NEARBY && isStillWanted('LookHum')) showLookHum(otherPlayer);
    else if (reason === REASON_RANKING) EventMgr.raiseEvent('UPDATERANKROLE', otherPlayer);
  },

  [SM.NEWRANKING]: ({ record: ranking, body: rows }) => EventMgr.raiseEvent('UPDATERANKDATA', [rows, ranking]),

  [SM.ADJUST_BONUS]: (message) => {
    if (!message.raw) return;
    const { record: freePoints, body } = message;
    Config.g_nBonusPoint = freePoints;
    Config.g_BonusTick = body.step;
    Config.g_BonusAbil = body.invested;
    Config.g_NakedAbil = body.base;
    // No points are pending yet: all fields are 0.
    Config.g_BonusAbilChg = TNakedAbility.read(TNakedAbility.write({}));
    EventMgr.raiseEvent('SHOWBONUS', freePoints > 0);
  },
};
