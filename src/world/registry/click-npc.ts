import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import { EventMgr } from '../../engine/event-bus';
import type { Point } from '../../engine/tree/node';
import type { ObjectRole } from '../actors/object-role';
import { object_list } from './object-list';

declare module '../../engine/event-bus' {
  interface GameEvents {
    /** The player has tapped an actor once or twice. */
    ClickNPC: [actor: ObjectRole, tapCount: 1 | 2, screenPoint: Point];
  }
}

const { MONSTER, NPC, PLAYER } = OBJECT_Type;

/** Race and appearance of monsters whose corpses can be clicked. */
const CLICKABLE_CORPSES = ['11,160', '11,161', '19,43', '19,70', '16,24', '52,39', '19,113', '52,93'];
/** Whether the player can click an actor's corpse. */
export const isCorpseClickable = ({ monsterLook: look }: ObjectRole) =>
  look?.wWeapon === 0 && CLICKABLE_CORPSES.includes(`${look.wRaceImg},${look.wAppr}`);

/** Whether a point of the map lies in the area in which an NPC can be clicked. */
function checkInArea({ node, parts, npcClickAreaData }: ObjectRole, mapPoint: Point | undefined) {
  if (!mapPoint) {
    console.log('checkInArea:pos:', mapPoint);
    return false;
  }
  const [dx = 0, dy = 0, width = 0, height = 0] = npcClickAreaData;
  const { x, y } = parts.sp.currentFrame ?? { x: 0, y: 0 };
  const body = { x: node.x + x, y: node.y + y };
  // The picture of the body can lie beside the NPC's cell. He can be clicked around both.
  const isOutsideBody = Math.abs(mapPoint.x - body.x) > width / 2 || Math.abs(mapPoint.y - body.y) > height / 2;
  const center = isOutsideBody ? node : body;
  return Math.abs(mapPoint.x + dx - center.x) < width / 2 && Math.abs(mapPoint.y + dy - center.y) < height / 2;
}

/** Opens or closes the player's stall. This also works on servers that switch off the button for it. */
function toggleOwnStall() {
  if (Config.MainScene?.isOpen('MyShop')) Config.MainScene.closeWindow('MyShop');
  else Config.MainScene?.open('MyShop');
}

/** Raises the click event for an actor and returns his type; false when he cannot be clicked. */
function clickObjHandle(actor: ObjectRole, screenPoint: Point, tapCount: 1 | 2): number | false {
  const { type, isMe } = actor;
  const { hideMonster, hidePlayer } = Config.GlobalCfglist;
  if ((type === MONSTER && hideMonster) || (type === PLAYER && !isMe && hidePlayer)) return false;
  if (isMe) {
    if (actor.playerLook?.boShopStall) toggleOwnStall();
    return false;
  }
  if (actor.is_die && !isCorpseClickable(actor)) return false;
  EventMgr.raiseEvent('ClickNPC', [actor, tapCount, screenPoint]);
  return type;
}

/** Whether a tap lies on an actor's figure, or on the sign of his stall. */
const isHit = ({ type, node, labels, parts }: ObjectRole, screenPoint: Point) =>
  type === PLAYER ? node.contains(screenPoint) || labels?.isOnStallSign(screenPoint) : parts.sp.contains(screenPoint);

/** The actors under a finger, in the order in which a tap tries them. */
export function findTappedActors(screenPoint: Point, mapPoint?: Point): ObjectRole[] {
  const visibleActors = object_list.filter(({ node }) => node.active);
  const isInFront = ({ type, node }: ObjectRole) => type !== NPC && node.contains(screenPoint);
  return visibleActors.flatMap((actor, index) => {
    if (!isHit(actor, screenPoint)) return [];
    // A tap outside the NPC's click area goes to an actor in front of him.
    const isOutsideArea = actor.type === NPC && !checkInArea(actor, mapPoint);
    return isOutsideArea ? (visibleActors.slice(index + 1).find(isInFront) ?? []) : actor;
  });
}

/** Handles the click on the first tapped actor who can be clicked. Returns his type, or false for none. */
export function clickNPC(
  tapCount: 1 | 2,
  screenPoint: Point,
  mapPoint?: Point,
  tappedActors = findTappedActors(screenPoint, mapPoint),
): number | false {
  for (const actor of tappedActors) {
    // He may have left since he was tapped.
    const isPresent = object_list.includes(actor);
    const type = isPresent && clickObjHandle(actor, screenPoint, tapCount);
    if (type !== false) return type;
  }
  return false;
}
