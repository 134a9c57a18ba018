import { expect, test } from 'vitest';
import { startActionCooldown } from '../../../sandbox/play/cooldowns';
import type { Character } from '../../../sandbox/world/character';
import { CM } from '../../../src/defs/ids';
import { clock } from '../../../src/engine/time/clock';
import { Objectcontrol } from '../../../src/play/index';
import { advanceTime, enterSandbox, server, useSandboxGame } from './travel';

useSandboxGame();

const actionByIdent = new Map<number, Parameters<typeof startActionCooldown>[1]>([
  ...[CM.WALK, CM.RUN].map((ident) => [ident, 'step'] as const),
  [CM.HIT, 'blow'],
  [CM.SPELL, 'spell'],
]);
type SentAction = { at: number; act: Parameters<typeof startActionCooldown>[1] };

const FIREBALL = 1;
const RUN_STATE = 2;
/** Actions that a player can try at any moment. */
const playerActions = {
  runs: () => Objectcontrol.objectmove({ dir: Math.floor(clock.monotonic() / 3000) % 8, state: RUN_STATE }),
  strikes: () => Objectcontrol.storm(),
  casts: () => Objectcontrol.useskill(FIREBALL, FIREBALL, { x: 50, y: 50 }),
};

/** Plays as fast as the client allows. Returns the actions that it has sent to the server. */
function playAtFullSpeed() {
  const done: SentAction[] = [];
  const wanted = Object.values(playerActions);
  for (let turn = 0; turn < 3600; turn++) {
    const heard = server.requestIds.length;
    // Each action for half a minute by itself, then all of them in turn.
    wanted[turn < 1800 ? Math.floor(turn / 600) : turn % wanted.length]?.();
    advanceTime(0.05);
    for (const ident of server.requestIds.slice(heard)) {
      const act = actionByIdent.get(ident);
      if (act) done.push({ at: clock.monotonic(), act });
    }
  }
  return done;
}

/** How many of these actions the server refuses if each arrives at the time that `arrival` gives. */
function countRefused(done: readonly SentAction[], arrival: (at: number) => number) {
  const realm = { now: 0 };
  const character = { realm, cooldowns: new Map() } as unknown as Character;
  return done.filter(({ at, act }) => {
    realm.now = arrival(at);
    return !startActionCooldown(character, act);
  }).length;
}

test('the server accepts the fastest normal play, even on a bad connection, but not twice that speed', () => {
  enterSandbox('pace', { job: 1, peace: true });
  server.delayMs = 10;
  server.order({ place: { map: 'town', x: 50, y: 52 } });
  advanceTime(2);
  const done = playAtFullSpeed();
  for (const act of ['step', 'blow', 'spell']) expect(done.filter((one) => one.act === act).length).toBeGreaterThan(30);
  expect(countRefused(done, (at) => at)).toBe(0);
  expect(countRefused(done, (at) => Math.ceil(at / 2000) * 2000)).toBe(0);
  // The connection stalls for two seconds now and then.
  expect(countRefused(done, (at) => (at % 9000 < 2000 ? at - (at % 9000) + 2000 : at))).toBe(0);
  expect(countRefused(done, (at) => at / 2)).toBeGreaterThan(done.length / 4);
});
