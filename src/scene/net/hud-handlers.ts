import { Config } from '../../defs/config';
import { GOLD_TYPE, HOOK_STATE } from '../../defs/enums';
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
function openOrClose(name: WindowName, shouldOpen: boolean) {
  if (!shouldOpen) Config.MainScene?.closeWindow(name);
  else if (isStillWanted(name)) Config.MainScene?.open(name);
}

/** Numbers of what the server can open and close on the screen. */
const WINDOW_NUMBER = { bag: 1, guild: 4, map: 8, character: 9, shop: 10, auction: 11, ranking: 12 };

/** Opens or closes a window, by its `WINDOW_NUMBER`. `tab` is only for the character window. */
const windowSwitches = new Map<number, (shouldOpen: boolean, tab: number) => void>([
  [WINDOW_NUMBER.bag, (shouldOpen) => openOrClose('BagWin', shouldOpen)],
  [
    WINDOW_NUMBER.guild,
    (shouldOpen) => {
      if (!shouldOpen) EventMgr.raiseEvent('REMOVE_HANGHUI_DLG');
      else if (!Config.MainScene?.isOpen('GuildWin')) Config.MainScene?.toggle('GuildWin');
    },
  ],
  [
    WINDOW_NUMBER.character,
    (shouldOpen, tab) => {
      const windows = Config.MainScene;
      if (!windows) return;
      if (!shouldOpen) return windows.closeWindow('HumWin');
      if (!isStillWanted('HumWin')) return;
      if (tab > 0 || !windows.isOpen('HumWin')) windows.openHumTab = tab;
      windows.open('HumWin');
      if (tab > 0) EventMgr.raiseEvent('SHOW_HUM_TAB', tab);
    },
  ],
  // The server only opens the shop. The player closes it.
  [WINDOW_NUMBER.shop, (shouldOpen) => shouldOpen && openOrClose('ShopWin', shouldOpen)],
  [WINDOW_NUMBER.ranking, (shouldOpen) => openOrClose('RankWin', shouldOpen)],
  [
    WINDOW_NUMBER.map,
    (shouldOpen) => {
      if (!shouldOpen) return Config.MainScene?.closeWindow('MiniMapWin');
      // The answer opens the window.
      Config.open_minimap = true;
      send(sendOpenMinimap());
    },
  ],
  [
    WINDOW_NUMBER.auction,
    (shouldOpen) => {
      if (!shouldOpen) EventMgr.raiseEvent('CLOSEAUCTIONHOUSEWIN');
      else if (isStillWanted('AuctionhouseWin')) EventMgr.raiseEvent('OPENAUCTIONWIN');
    },
  ],
]);

function refreshShownCurrencies() {
  EventMgr.raiseEvent('UPDATEHUM');
  EventMgr.raiseEvent('UPDATE_BAG');
}

/** Messages for the main screen. */
export const hudHandlers: Handlers = {
  [SM.ATTATCKMODE]: ({ record: attackMode }) => EventMgr.raiseEvent('UPDATE_ATT_MODE', attackMode),
  /** Switches a button of the server, or its glow. */
  [SM.SENDH5TOPEFFECT]: ({ record: button, param: flag, series: change }) =>
    EventMgr.raiseEvent(button < FIRST_SIDE_BUTTON ? 'TOPEFFECT' : 'OTHERBTNHANDLER', [button, flag, change]),
  [SM.HANGUP]: () => EventMgr.raiseEvent('ONHOOK', HOOK_STATE.ON),
  [SM.HANGUPCLOSE]: () => EventMgr.raiseEvent('ONHOOK', HOOK_STATE.OFF),
  /** Opens or closes a window. */
  [SM.H5FUNCBTN]: ({ record: target, param: openFlag, tag: tab }) => windowSwitches.get(target)?.(openFlag === 1, tab),

  [SM.COMBATPOWER]: ({ record: signedPower }) => {
    // This part of a message is read as a signed number, but the power never is negative.
    Config.powerNum = signedPower >>> 0;
    EventMgr.raiseEvent('UPDATE_POWERNUM', Config.powerNum);
  },

  [SM.OPENBOX_FAIL]: () => {
    EventMgr.raiseEvent('GAME_DLG_CMD', { id: 'openbox_fail' });
    onShowTip('缺少宝箱钥匙！');
  },
};

/** What the player has of each currency. The second one of a message is split into two halves of 16 bits. */
export const currencyHandlers: Handlers = {
  [SM.GOLDCHANGED]: ({ record: coins }) => {
    setCurrency(GOLD_TYPE.g_GameCionNum, coins);
    refreshShownCurrencies();
  },
  [SM.BINDGOLDCHANGED]: ({ record: boundCoins, param: boundIngotsLow, tag: boundIngotsHigh }) => {
    setCurrency(GOLD_TYPE.g_bindCionNum, boundCoins);
    setCurrency(GOLD_TYPE.g_bindGoldNum, _MAKELONG(boundIngotsLow, boundIngotsHigh));
    refreshShownCurrencies();
  },
  [SM.GAMEGOLDNAME]: ({ record: ingots, param: pointsLow, tag: pointsHigh }) => {
    setCurrency(GOLD_TYPE.g_GameGoldNum, ingots);
    setCurrency(GOLD_TYPE.g_GamePointNum, _MAKELONG(pointsLow, pointsHigh));
    refreshShownCurrencies();
  },
  [SM.GAMEPOINTNAME]: ({ record: diamonds, param: charmsLow, tag: charmsHigh }) => {
    setCurrency(GOLD_TYPE.g_nGameDiamond, diamonds);
    setCurrency(GOLD_TYPE.g_nGameGird, _MAKELONG(charmsLow, charmsHigh));
    refreshShownCurrencies();
    // Updates the window of the wallet.
    EventMgr.raiseEvent('UPDATE_KXNINFO');
  },
};
