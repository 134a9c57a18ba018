import { Config } from '../../defs/config';
import { Component } from '../../engine/component';
import { send } from '../../net/send';
import { OpenMyBaiTan, StartTrade, sendOpenGuildDlg } from '../net/requests';

/** The name of the player's own stall among the windows. */
const STALL = 'MyShop';

/** Buttons and keys whose windows only the server can open. */
export const requestButtons = {
  onBtnDeal() {
    send(StartTrade());
  },

  onBtnGuild() {
    if (Config.MainScene?.openGuild) Config.MainScene.closeWindow('GuildWin');
    else send(sendOpenGuildDlg());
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
  readonly onBtnGuild = requestButtons.onBtnGuild;
  readonly onBtnStall = requestButtons.onBtnStall;
}
