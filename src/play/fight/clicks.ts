import { Config } from '../../defs/config';
import { CHAT_TYPE, OBJECT_Type } from '../../defs/enums';
import { mayAct } from '../../defs/may-act';
import { EventMgr, type GameEvents } from '../../engine/event-bus';
import { send } from '../../net/send';
import { ObjectRole } from '../../world/actors/object-role';
import { getPureName } from '../../world/registry/targets';
import { QuerySelectShopInfo, SendAddZmu } from '../net/requests';
import { talkTo } from '../talking';
import { fight } from './fighting';
import { addhalo } from './target-lock';

/** Colours of the palette: white on blue. */
const REFUSAL_COLOUR = 255;
const REFUSAL_BACKGROUND = 56;

/** Whether a player is looking for members for his team. */
const isRecruiting = (actor: ObjectRole | null) => Boolean(actor?.playerLook?.btZhaoMuCount);

/** Called when the player has tapped an actor. Locks it as target. One tap speaks to an NPC, two strike a monster. */
export function clickNPC([actor, tapCount]: GameEvents['ClickNPC']) {
  // Taps on himself and on generals do nothing.
  if (actor.isMe || actor.isWuJiang()) return;
  const { type, is_die } = actor;
  const isIgnoredCorpse = is_die && Config.autohookstate;
  if (type !== OBJECT_Type.NPC && !isIgnoredCorpse) addhalo(actor);
  if (tapCount === 1) {
    if (type === OBJECT_Type.NPC) talkTo(actor);
    if (type === OBJECT_Type.PLAYER) interactWithPlayer(actor);
  } else if (type === OBJECT_Type.MONSTER && Config.lockingID && mayAct('strike')) fight();
}

/** Opens the stall of a tapped player if he has one, and asks to join his team if he is looking for members. */
function interactWithPlayer(actor: ObjectRole) {
  const name = getPureName(actor);
  if (!name) return;
  if (actor.playerLook?.boShopStall) {
    Config.g_SelectedName = name;
    send(QuerySelectShopInfo(name, actor.id));
  }
  if (!isRecruiting(actor)) return;
  if (isRecruiting(ObjectRole.own)) {
    const refusal = '开启招募队员功能后无法加入其他队伍!';
    EventMgr.raiseEvent('NEW_CHAT_MSG', [
      { info: refusal, front: REFUSAL_COLOUR, bg: REFUSAL_BACKGROUND, type: CHAT_TYPE.SYSTEM },
    ]);
  } else send(SendAddZmu(name));
}
