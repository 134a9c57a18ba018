import { Config } from '../../defs/config';
import { HOOK_STATE } from '../../defs/enums';
import { SM } from '../../defs/ids';
import { holdUntilMapReady } from '../../defs/may-act';
import { THumFeature } from '../../defs/records/actor';
import { EventMgr } from '../../engine/event-bus';
import { resetItemRequests } from '../../items/lists/requests-in-flight';
import type { Handlers } from '../../net/dispatcher';
import { hideConnectionOverlay } from '../../net/host';
import { send } from '../../net/send';
import { applyDisplaySettings } from '../../play/assistant/general';
import { initRoleSet } from '../../play/settings/role-settings';
import { setCurrencyKey } from '../../res/rules/currencies';
import { deleteAlertWin } from '../../ui/alert';
import { deleteToast } from '../../ui/messages/toast';
import { checkAndDestroyNewNpcWin } from '../../ui/npc-window';
import { ObjectManage } from '../../world/registry/object-manage';
import { answerNotice } from './requests';

/** Messages about entering and leaving the world. */
export const entryHandlers: Handlers = {
  /** The player enters the world as soon as the client has confirmed this notice, which it does by itself. */
  [SM.SENDNOTICE]: () => {
    checkAndDestroyNewNpcWin();
    deleteAlertWin();
    deleteToast();
    hideConnectionOverlay();
    if (Config.autohookstate) EventMgr.raiseEvent('ONHOOK', HOOK_STATE.OFF);
    holdUntilMapReady();
    resetItemRequests();
    Config.g_SetupMagicList.fill(null);
    EventMgr.raiseEvent('LOAD_MAINSKILL_PREF');
    send(answerNotice());
  },

  [SM.SERVERCONFIG]: ({ body: { config, own } }) => {
    Config.g_ClientConfig = config;
    if (own) Config.g_customItemAttr = own;
    setCurrencyKey(own?.DiyCurrencyName);
    initRoleSet();
    // Some actors may have come before these settings.
    applyDisplaySettings();
    EventMgr.raiseEvent('UPDATE_SERVERSET');
    EventMgr.raiseEvent('SPELLUSESKILLSTART');
    EventMgr.raiseEvent('SHOW_BTNHERO');
  },

  /** The player is in the world: replaces the former own actor by the new one. */
  [SM.LOGON]: (message) => {
    const { record: playerId, param: x, tag: y, series: direction, body } = message;
    const { lParam2, lTag1, look } = body;
    const fea = { buffer: look };
    // If the look can't be read, this throws before the former own actor is removed.
    THumFeature.read(fea.buffer);
    // After a restart, the server may give the player the id that another actor had before.
    for (const id of new Set([Config.playerID, playerId])) if (id) ObjectManage.delobject(id);
    Config.playerID = playerId;
    Config.g_GameInitFinish = true;
    const [invitationSetting] = Config.G_BaseSetList;
    const acceptsInvitations = (lTag1 & 255) === 1;
    if (invitationSetting) invitationSetting.val = acceptsInvitations;
    EventMgr.raiseEvent('CREATE_PLAYER', { record: playerId, param: x, tag: y, series: direction, fea, lParam2 });
  },

  /** The server sends the player back to role select. */
  [SM.SOFTCLOSE]: () => EventMgr.raiseEvent('GAME_DLG_CMD', { id: 'exit_to_role' }),
};
