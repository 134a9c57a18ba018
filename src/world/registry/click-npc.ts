import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import { EventMgr } from '../../engine/event-bus';
import type { Point } from '../../engine/tree/node';
import type { ObjectRole } from '../actors/object-role';
import { object_list } from './object-list';

declare module '../../engine/event-bus' {
  interface GameEvents {
    /** The player has tapped an actor; `kind` 2 is a double tap. */
    ClickNPC: [actor: ObjectRole, kind: 1 | 2, point: Point];
  }
}

const { MONSTER, NPC, PLAYER } = OBJECT_Type;

/** Race and appearance of monsters whose corpses can be clicked. */
const USEFUL_DEAD = ['11,160', '11,161', '19,43', '19,70', '16,24', '52,39', '19,113', '52,93'];
export const hasUsefulCorpse = ({ monLook: look }: ObjectRole) =>
  look?.wWeapon === 0 && USEFUL_DEAD.includes(`${look.wRaceImg},${look.wAppr}`);

/** Whether a point of the map lies in the area in which an NPC can be clicked. */
function checkInArea({ node, parts, npcClickAreaData }: ObjectRole, map: Point | undefined) {
  if (!map) {
    console.log('checkInArea:pos:', map);
    return false;
  }
  const [dx = 0, dy = 0, width = 0, height = 0] = npcClickAreaData;
  const { x, y } = parts.sp.shown ?? { x: 0, y: 0 };
  const body = { x: node.x + x, y: node.y + y };
  const isOutsideBody = Math.abs(map.x - body.x) > width / 2 || Math.abs(map.y - body.y) > height / 2;
  const middle = isOutsideBody ? node : body;
  return Math.abs(map.x + dx - middle.x) < width / 2 && Math.abs(map.y + dy - middle.y) < height / 2;
}

/** Opens or closes the player's stall. This also works on servers that switch off the button for it. */
function toggleOwnStall() {
  if (Config.MainScene?.isOpen('MyShop')) Config.MainScene.closeWindow('MyShop');
  else Config.MainScene?.open('MyShop');
}

/** Raises the click event for an actor and returns his type; false when he cannot be clicked. */
function clickObjHandle(actor: ObjectRole, point: Point, kind: 1 | 2): number | false {
  const { type, isMe } = actor;
  const { hideMonster, hidePlayer } = Config.GlobalCfglist;
  if ((type === MONSTER && hideMonster) || (type === PLAYER && !isMe && hidePlayer)) return false;
  if (isMe) {
    if (actor.humLook?.boShopStall) toggleOwnStall();
    return false;
  }
  if (actor.is_die && !hasUsefulCorpse(actor)) return false;
  EventMgr.raiseEvent('ClickNPC', [actor, kind, point]);
  return type;
}

/** Finds the actor under a tap and handles the click. Returns the actor's type, or false for none. */
export function clickNPC(kind: 1 | 2, screen: Point, map?: Point): number | false {
  const seen = object_list.filter(({ node }) => node.active);
  for (const [index, actor] of seen.entries()) {
    const isHit =
      actor.type === PLAYER
        ? actor.node.contains(screen) || actor.labels?.isOnStallSign(screen)
        : actor.parts.sp.contains(screen);
    if (!isHit) continue;
    // A tap outside the NPC's click area goes to an actor in front of him.
    const isOutsideArea = actor.type === NPC && !checkInArea(actor, map);
    const inFront = ({ type, node }: ObjectRole) => type !== NPC && node.contains(screen);
    const meant = isOutsideArea ? seen.slice(index + 1).find(inFront) : actor;
    const type = meant ? clickObjHandle(meant, screen, kind) : false;
    if (type !== false) return type;
  }
  return false;
}
