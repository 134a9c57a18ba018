import { Config } from '../../defs/config';
import { clock } from '../../engine/time/clock';
import { Component } from '../../engine/tree/component';
import { send } from '../../net/send';
import { OpenMyBaiTan, StartTrade, sendHeroList } from '../net/requests';

/** The name of the player's own stall among the windows. */
const STALL = 'MyShop';

/** Milliseconds between two presses that both ask for the generals. */
const PAUSE = 500;
let generalsAt = -PAUSE;

/** Buttons and keys whose windows only the server can open. */
export const requestButtons = {
  onBtnGenerals() {
    if (clock.monotonic() - generalsAt < PAUSE) return;
    generalsAt = clock.monotonic();
    send(sendHeroList());
  },

  onBtnDeal() {
    send(StartTrade());
  },

  onBtnStall() {
    if (Config.g_ClientConfig.nMyShopType !== 1) return;
    if (Config.player_stalls) Config.MainScene?.toggle(STALL);
    else send(OpenMyBaiTan());
  },
};

/** A panel with such buttons. */
export class RequestButtons extends Component {
  readonly onBtnDeal = requestButtons.onBtnDeal;
  readonly onBtnGenerals = requestButtons.onBtnGenerals;
  readonly onBtnStall = requestButtons.onBtnStall;
}
