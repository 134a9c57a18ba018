import type { Role } from '../../../sandbox/accounts';
import type { ServerMessage } from '../../../sandbox/answers';
import { Faults } from '../../../sandbox/faults';
import { createWorld } from '../../../sandbox/world/index';
import type { Session } from '../../../sandbox/world/session';
import { CM, SM } from '../../../src/defs/ids';
import { clock } from '../../../src/engine/time/clock';
import { GameMessage } from '../../../src/net/dispatcher';
import type { Gate } from '../../../src/net/gate';
import { recordEcho } from '../../../src/net/in-flight';
import { encodePacket, type Message } from '../../../src/net/message';
import { sendmessage } from '../../../src/net/send';
import { _HIWORD, _LOWORD } from '../../../src/net/words';
import type { Cell } from '../../../src/world/map/directions';
import { readRequest } from '../net/fake-socket';

const STEP_REQUESTS: readonly number[] = [CM.WALK, CM.RUN, CM.HORSERUN];
/** Messages with the player's own position. */
const OWN_POSITION_MESSAGES: readonly number[] = [SM.NEWMAP, SM.CHANGEMAP, SM.SELF_TELEPORT];
/** The skill's id and its attribute share a field; these bits are the id. */
const SKILL_ID_MASK = 0x1fff;
/** In milliseconds. */
const TICK_MS = 100;
/** In milliseconds. */
const KEEP_ALIVE_INTERVAL_MS = 2000;

/** The sandbox's world at the other end of a slow connection. */
export class SandboxServer {
  /** The player's cell by the answers that have arrived from the server. */
  cell: Cell = { x: 0, y: 0 };
  steps = 0;
  /** Delay of every answer, in milliseconds. */
  delayMs = 150;
  /** Called when the client has handled a message that sets the player's cell. */
  onCellChanged: () => void = () => {};
  readonly faults = new Faults();
  world: ReturnType<typeof createWorld>;
  private readonly player: Session;
  /** Goal of the step that the server is checking. */
  private goal: Cell | null = null;
  /** Milliseconds that have passed, but not yet in the sandbox's world. */
  private pendingMs = 0;
  private cutCount = 0;
  /** When the last message on its way arrives. */
  private lastArrival = 0;
  private lastItemId = 1_000_000;

  /** Ids of all requests from the client, in order. */
  readonly requestIds: number[] = [];
  /** How often each skill was cast, by its id. */
  readonly castCounts = new Map<number, number>();
  readonly role: Role = { name: '战神', job: 0, sex: 0, level: 60 };

  constructor(seed: string, { job = 0, peace = true, level = 60 } = {}) {
    this.faults.refuseRequests(STEP_REQUESTS, { every: 20 });
    this.world = createWorld({ seed, faults: this.faults });
    this.world.carryOutOrders({ peace });
    const { role } = this;
    Object.assign(role, { job, level });
    this.player = {
      account: { name: 'test' },
      role,
      macKey: 'CODE1',
      disconnect() {},
      send: (message) => this.send(message),
    };
    const gate: Pick<Gate, 'send'> = { send: (data) => this.receive(readRequest(data)) };
    sendmessage.useGate(gate as Gate, 'game_gate');
    this.world.enter(this.player);
    clock.every(KEEP_ALIVE_INTERVAL_MS, () => {
      const sentAt = clock.monotonic();
      this.deliverLater(() => recordEcho(sentAt));
    });
  }

  /** Advances the server's time. */
  advance(seconds: number) {
    this.pendingMs += seconds * 1000;
    while (this.pendingMs >= TICK_MS) {
      this.world.advanceClock(TICK_MS);
      this.pendingMs -= TICK_MS;
    }
  }

  order(...orders: Parameters<ReturnType<typeof createWorld>['carryOutOrders']>) {
    this.world.carryOutOrders(...orders);
  }

  /** Cuts the connection, so that messages on their way are lost. The player enters again after `meanwhile` has run. */
  cut(meanwhile = () => {}) {
    this.cutCount++;
    this.world.leave(this.player);
    meanwhile();
    this.world.enter(this.player);
  }

  /** Restarts the server, which then knows only what it has saved of its characters. */
  restart() {
    this.cutCount++;
    this.world.savePositions();
    this.world.leave(this.player);
    // More than a test ever makes, so that no new item gets the id of an old one.
    this.lastItemId += 10_000;
    this.world = createWorld({ seed: 'restart', faults: this.faults, lastItemId: this.lastItemId });
    this.world.carryOutOrders({ peace: true });
    this.world.enter(this.player);
  }

  /** The player's cell, if this message sets it. "+GOOD!" allows the requested step. */
  private findOwnCell(message: ServerMessage): Cell | null {
    if (typeof message === 'string') return message === '+GOOD!' ? this.goal : null;
    const { ident, param, tag, series } = message;
    if (ident === SM.CORRECTPOINT) return { x: tag, y: series };
    return OWN_POSITION_MESSAGES.includes(ident) ? { x: param, y: tag } : null;
  }

  private send(message: ServerMessage) {
    const text = typeof message === 'string' ? message : encodePacket(message);
    const cell = this.findOwnCell(message);
    this.deliverLater(() => {
      if (cell) this.cell = cell;
      GameMessage.onMsgFromSvr(text);
      if (cell) this.onCellChanged();
    });
  }

  /** Calls `arrive` after the delay of the connection, unless it is cut meanwhile. */
  private deliverLater(arrive: () => void) {
    const cutsBefore = this.cutCount;
    // Messages arrive in the order in which they were sent.
    this.lastArrival = Math.max(this.lastArrival, clock.monotonic() + this.delayMs);
    clock.after(this.lastArrival - clock.monotonic(), () => {
      if (this.cutCount === cutsBefore) arrive();
    });
  }

  private receive(request: Message | null): boolean {
    if (!request) return false;
    const { ident, record, tag } = request;
    this.requestIds.push(ident);
    if (ident === CM.SPELL) {
      const skill = tag & SKILL_ID_MASK;
      this.castCounts.set(skill, (this.castCounts.get(skill) ?? 0) + 1);
    }
    if (STEP_REQUESTS.includes(ident)) {
      this.steps += 1;
      this.goal = { x: _LOWORD(record), y: _HIWORD(record) };
    }
    this.world.answer(this.player, request);
    this.goal = null;
    return true;
  }
}
