import { Config } from './config';

/** Why the player is held, and the flag of `Config` that tells it. */
const flags = {
  /** The map changes: nobody may act before the new one's walk matrix is there. */
  map: 'rockerlock',
  death: 'roledielock',
  stall: 'player_stalls',
  charge: 'g_furious_collision_ing',
  /** The attack button is pressed again and again: steps wait. */
  attackButton: 'attack_lock_state',
} as const;

/** `item`: the server has not yet answered the last use of one. Its flag, `CanUserItem`, says the opposite. */
type Reason = keyof typeof flags | 'item';

/**
 * What stops what. `steer` is a new push of a joystick or a tap on the ground, `move` any step that the player asks for, and
 * `travel` a walk by itself, which waits until a charge is answered.
 */
const stops = {
  tap: ['map', 'stall'],
  strike: ['map', 'stall', 'death'],
  cast: ['map', 'stall', 'death'],
  move: ['map', 'stall', 'death', 'charge'],
  travel: ['map', 'stall', 'death'],
  steer: ['map', 'stall', 'death', 'charge', 'attackButton'],
  useItem: ['item', 'stall'],
} as const satisfies Record<string, readonly Reason[]>;

const isHeld = (reason: Reason) => (reason === 'item' ? !Config.CanUserItem : Config[flags[reason]]);

function set(reason: Reason, isOn: boolean) {
  if (reason === 'item') Config.CanUserItem = !isOn;
  else Config[flags[reason]] = isOn;
  Config.Actionlock = isHeld('map') || isHeld('stall');
}

/** From now on this holds the player. */
export const hold = (reason: Reason) => set(reason, true);

/** This no longer holds the player; any other reason still does. */
export const lift = (reason: Reason) => set(reason, false);

/** Another figure comes for the player. Only the map, which is still to come, holds it. */
export function holdNewcomer() {
  for (const reason of ['item', 'death', 'stall', 'charge', 'attackButton'] as const) lift(reason);
  hold('map');
}

export const mayAct = (act: keyof typeof stops) => !stops[act].some(isHeld);
