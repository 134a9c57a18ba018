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
  [SM.SUBABILITY]: ({ record, param, tag, series }) => {
    Config.g_nMyHitPoint = _LOBYTE(param);
    Config.g_nMySpeedPoint = _HIBYTE(param);
    Config.g_nMyAntiPoison = _LOBYTE(tag);
    Config.g_nMyPoisonRecover = _HIBYTE(tag);
    Config.g_nMyHealthRecover = _LOBYTE(series);
    Config.g_nMySpellRecover = _HIBYTE(series);
    Config.g_nMyAntiMagic = _LOBYTE(record);
    EventMgr.raiseEvent('UPDATEHUM');
  },

  [SM.SHOWFASHION]: ({ param, tag, series }) => {
    if (tag === OWNER_HERO) {
      Config.g_Show_Hero_Fashion = series;
      EventMgr.raiseEvent('UPDATE_SELFVASKCASKETSTATE');
      return;
    }
    Config.g_btSelfVaskcasketState = _HIBYTE(param);
    Config.g_btSelfShowGodBless = _LOBYTE(param);
    Config.g_show_fashion = series;
    if (ObjectRole.own) setBodyColor(ObjectRole.own, Config.g_RoleBodyState);
    EventMgr.raiseEvent('UPDATE_SELFVASKCASKETSTATE');
  },

  [SM.SENDUSERSTATE]: ({ series, body }) => {
    if (series === REASON_NEARBY && isStillWanted('LookHum')) showLookHum(body);
    else if (series === REASON_RANKING) EventMgr.raiseEvent('UPDATERANKROLE', body);
  },

  [SM.NEWRANKING]: ({ record, body }) => EventMgr.raiseEvent('UPDATERANKDATA', [body, record]),

  [SM.ADJUST_BONUS]: (message) => {
    if (!message.raw) return;
    const { record, body } = message;
    Config.g_nBonusPoint = record;
    Config.g_BonusTick = body.step;
    Config.g_BonusAbil = body.invested;
    Config.g_NakedAbil = body.base;
    // No points are pending yet: all fields are 0.
    Config.g_BonusAbilChg = TNakedAbility.read(TNakedAbility.write({}));
    EventMgr.raiseEvent('SHOWBONUS', record > 0);
  },
};
