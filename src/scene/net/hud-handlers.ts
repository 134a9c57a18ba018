import { Config } from '../../defs/config';
import { GOLD_TYPE } from '../../defs/enums';
import { SM } from '../../defs/ids';
import type { WindowName } from '../../defs/windows';
import { EventMgr } from '../../engine/event-bus';
import type { Handlers } from '../../net/dispatcher';
import { send } from '../../net/send';
import { _MAKELONG } from '../../net/words';
import { setCurrency } from '../../res/rules/currencies';
import { onShowTip } from '../../ui/alert';
import { isStillWanted } from '../../ui/opening';
import { sendOpenMinimap } from './requests';

/** Number of the first button after the ten of the upper rows. */
const FIRST_SIDE_BUTTON = 10;

/** Opens and closes a window for the server. */
function openOrClose(name: WindowName, on: boolean) {
  if (!on) Config.MainScene?.closeWindow(name);
  else if (isStillWanted(name)) Config.MainScene?.open(name);
}

/** What the server can open and close on the screen, by the number in its message. */
const serverOpens = new Map<number, (on: boolean, tab: number) => void>([
  [1, (on) => openOrClose('BagWin', on)],
  [
    4,
    (on) => {
      if (!on) EventMgr.raiseEvent('REMOVE_HANGHUI_DLG');
      else if (!Config.MainScene?.isOpen('GuildWin')) Config.MainScene?.toggle('GuildWin');
    },
  ],
  [
    9,
    (on, tab) => {
      const windows = Config.MainScene;
      if (!windows) return;
      if (!on) return windows.closeWindow('HumWin');
      if (!isStillWanted('HumWin')) return;
      if (tab > 0 || !windows.isOpen('HumWin')) windows.openHumTab = tab;
      windows.open('HumWin');
      if (tab > 0) EventMgr.raiseEvent('SHOW_HUM_TAB', tab);
    },
  ],
  [10, (on) => on && openOrClose('ShopWin', on)],
  [12, (on) => openOrClose('RankWin', on)],
  [
    8,
    (on) => {
      if (!on) return Config.MainScene?.closeWindow('MiniMapWin');
      // The answer opens the window.
      Config.open_minimap = true;
      send(sendOpenMinimap());
    },
  ],
  [
    11,
    (on) => {
      if (!on) EventMgr.raiseEvent('CLOSEAUCTIONHOUSEWIN');
      else if (isStillWanted('AuctionhouseWin')) EventMgr.raiseEvent('OPENAUCTIONWIN');
    },
  ],
]);

function updateShownPurse() {
  EventMgr.raiseEvent('UPDATEHUM');
  EventMgr.raiseEvent('UPDATE_BAG');
}

/** Messages for the main screen. */
export const hudHandlers: Handlers = {
  [SM.ATTATCKMODE]: ({ record }) => EventMgr.raiseEvent('UPDATE_ATT_MODE', record),
  [SM.SENDH5TOPEFFECT]: ({ record: button, param: on, series: kind }) =>
    EventMgr.raiseEvent(button < FIRST_SIDE_BUTTON ? 'TOPEFFECT' : 'OTHERBTNHANDLER', [button, on, kind]),
  [SM.HANGUP]: () => EventMgr.raiseEvent('ONHOOK', '1'),
  [SM.HANGUPCLOSE]: () => EventMgr.raiseEvent('ONHOOK', '0'),
  [SM.H5FUNCBTN]: ({ record: button, param: on, tag: tab }) => serverOpens.get(button)?.(on === 1, tab),

  [SM.COMBATPOWER]: ({ record }) => {
    Config.powerNum = record >>> 0;
    EventMgr.raiseEvent('UPDATE_POWERNUM', Config.powerNum);
  },

  [SM.OPENBOX_FAIL]: () => {
    EventMgr.raiseEvent('GAME_DLG_CMD', { id: 'openbox_fail' });
    onShowTip('缺少宝箱钥匙！');
  },
};

/** What the player has of each currency. */
export const purseHandlers: Handlers = {
  [SM.GOLDCHANGED]: ({ record }) => {
    setCurrency(GOLD_TYPE.g_GameCionNum, record);
    updateShownPurse();
  },
  [SM.BINDGOLDCHANGED]: ({ record, param, tag }) => {
    setCurrency(GOLD_TYPE.g_bindCionNum, record);
    setCurrency(GOLD_TYPE.g_bindGoldNum, _MAKELONG(param, tag));
    updateShownPurse();
  },
  [SM.GAMEGOLDNAME]: ({ record, param, tag }) => {
    setCurrency(GOLD_TYPE.g_GameGoldNum, record);
    setCurrency(GOLD_TYPE.g_GamePointNum, _MAKELONG(param, tag));
    updateShownPurse();
  },
  [SM.GAMEPOINTNAME]: ({ record, param, tag }) => {
    setCurrency(GOLD_TYPE.g_nGameDiamond, record);
    setCurrency(GOLD_TYPE.g_nGameGird, _MAKELONG(param, tag));
    updateShownPurse();
    EventMgr.raiseEvent('UPDATE_KXNINFO');
  },
};
