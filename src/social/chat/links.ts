import { Config } from '../../defs/config';
import { CHAT_CLICK_TYPE, OPEN_ITEMINFO_WIN_TYPE } from '../../defs/enums';
import type { TClientItem } from '../../defs/records/item';
import { EventMgr } from '../../engine/event-bus';
import { showItemCard } from '../../items/item-card';
import { Movemodule } from '../../play/move-module';
import { onShowTip } from '../../ui/alert';
import { Mapdata } from '../../world/map/map-data';

/** The targets of a line's links. If a line has two links of the same kind, both lead to the target of the last one. */
export interface ChatLinks {
  /** The player who gets the whisper after a tap on a name. */
  privateUserName?: string;
  /** Cell, map id and map name of a place. */
  pos_info?: readonly string[];
  show_item?: TClientItem | null;
}

/** Walks to a place that somebody has sent in the chat. Automatic fighting isn't interrupted. */
function walkToPlace([cell = '', map]: readonly string[]) {
  const [, x, y] = /^\((\d+),(\d+)\)$/.exec(cell) ?? [];
  if (Config.autohookstate || x === undefined || y === undefined) return;
  if (map === Mapdata.cur_id) Movemodule.autoMove({ x: Number(x), y: Number(y) });
  else onShowTip('该玩家与你不在同一张地图!');
}

/** Called when the player taps a link in the chat: the name of a player, a place or an item. */
export function openLink(kind: CHAT_CLICK_TYPE, { privateUserName, pos_info, show_item }: ChatLinks) {
  if (kind === CHAT_CLICK_TYPE.NAME && privateUserName) EventMgr.raiseEvent('GET_CHAT_NAME', privateUserName);
  if (kind === CHAT_CLICK_TYPE.POS && pos_info) walkToPlace(pos_info);
  if (kind !== CHAT_CLICK_TYPE.ITEM || !show_item) return;
  showItemCard(show_item, { source: OPEN_ITEMINFO_WIN_TYPE.LOOKHUMWIN });
}
