import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import type { Handlers } from '../../net/dispatcher';
import { external } from './external';

/** Messages of the server that are meant for the host. */
export const hostHandlers: Handlers = {
  [SM.ROLEID]: ({ body: id }) => {
    Config.E_NewPlayerID = id;
    // Tells the application around the game that the player's character is known.
    if (Config.cur_use_app) external.KVDLogin();
  },
};
