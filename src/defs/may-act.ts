import { Config } from './config';

/** Reasons why the player may not act, each with its flag in `Config`. */
const holdFlags = {
  /** The map is changing: the player may not act before the walk matrix of the new one is loaded. */
  map: 'rockerlock',
  death: 'roledielock',
  stall: 'player_stalls',
  charge: 'g_furious_collision_ing',
  /** The player presses the attack button in quick succession: steps wait. */
  attackButton: 'attack_lock_state',
} as const;

/** `item`: the server has not yet answered the last use of an item. Its flag, `CanUserItem`, is inverted. */
type Reason = keyof typeof holdFlags | 'item';

/**
 * Which reasons stop which actions. `steer` is a new push of a joystick or a tap on the ground, `move` any step that
 * the player asks for. `travel` is automatic walking, which waits by itself until the server has answered a charge.
 */
const blockedBy = {
  tap: ['map', 'stall'],
  strike: ['map', 'stall', 'death'],
  cast: ['map', 'stall', 'death'],
  move: ['map', 'stall', 'death', 'charge'],
  travel: ['map', 'stall', 'death'],
  steer: ['map', 'stall', 'death', 'charge', 'attackButton'],
  useItem: ['item', 'stall'],
} as const satisfies Record<string, readonly Reason[]>;

const isHeld = (reason: Reason) => (reason === 'item' ? !Config.CanUserItem : Config[holdFlags[reason]]);

/** Sets or clears one reason why the player may not act, such as his death. Several can apply at the same time. */
function setHeld(reason: Reason, isHolding: boolean) {
  if (reason === 'item') Config.CanUserItem = !isHolding;
  else Config[holdFlags[reason]] = isHolding;
  Config.Actionlock = isHeld('map') || isHeld('stall'); // never read
}

/** From now on this reason stops the player. */
export const holdPlayer = (reason: Reason) => setHeld(reason, true);

/** This reason no longer stops the player; any other one still does. */
export const releasePlayer = (reason: Reason) => setHeld(reason, false);

/** Called before the player gets a new own actor. Only the map, which isn't loaded yet, still stops him. */
export function holdUntilMapReady() {
  for (const reason of ['item', 'death', 'stall', 'charge', 'attackButton'] as const) releasePlayer(reason);
  holdPlayer('map');
}

export const mayAct = (action: keyof typeof blockedBy) => !blockedBy[action].some(isHeld);
