import { afterEach, beforeEach, vi } from 'vitest';
import { gameTypeConfig } from '../../src/boot/game-type-config';
import { screen } from '../../src/engine/device/screen';
import { EventMgr } from '../../src/engine/event-bus';
import { ManualClock, useClock } from '../../src/engine/time/clock';
import { scheduler } from '../../src/engine/time/scheduler';
import { TICKS_PER_SECOND } from '../../src/engine/time/ticks';
import { tweens } from '../../src/engine/time/tween';
import { director } from '../../src/engine/tree/director';
import { Node } from '../../src/engine/tree/node';

/** A scene that runs on a clock moved by the test. Nothing is drawn. */
export const stage = {
  clock: new ManualClock(),
  canvas: new Node('Canvas'),
  /** Lets game time and the clock go on together, tick by tick. */
  run(seconds: number) {
    for (let tick = Math.round(seconds * TICKS_PER_SECOND); tick > 0; tick--) {
      stage.clock.advance(1000 / TICKS_PER_SECOND);
      director.tick();
    }
  },
  /** Counts what a missing cleanup would leave behind. */
  count: () => ({ listeners: EventMgr.size, timers: scheduler.size, tweens: tweens.size }),
};

/** CSS pixels per design unit on a phone. */
export const PHONE_SCALE = 0.65;

/** The wall clock at the start of each test. */
const START_TIME_MS = 1_700_000_000_000;

const userAgents = { phone: 'Android', computer: 'Windows NT 10.0' };

/** Sets the client's device flags as if it had started in this browser. */
export function simulateBrowser(browser: keyof typeof userAgents) {
  vi.stubGlobal('navigator', { userAgent: userAgents[browser] });
  gameTypeConfig.setFlags();
}

/** Gives each test a new stage. The client runs on a phone unless the test calls `simulateBrowser`. */
export function useStage() {
  beforeEach(() => {
    // Each test starts at the same date. The monotonic clock goes on by a minute, so that cooldowns and other times
    // that the client remembers from the previous test are over.
    const past = stage.clock.monotonic() + 60_000;
    stage.clock = new ManualClock(START_TIME_MS - past);
    stage.clock.advance(past);
    useClock(stage.clock);
    EventMgr.resetEventMgr();
    tweens.stopAll();
    screen.scale = 1;
    simulateBrowser('phone');
    director.scene?.destroy();
    const scene = new Node('Scene');
    scene.setAnchor(0, 0);
    stage.canvas = scene.addChild(new Node('Canvas'));
    stage.canvas.setSize(1136, 600);
    stage.canvas.setPosition(568, 300);
    director.scene = scene;
    director.root.addChild(scene);
    director.tick();
  });
  afterEach(() => useClock());
}
