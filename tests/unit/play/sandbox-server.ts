import type { Role } from '../../../sandbox/accounts';
import type { News } from '../../../sandbox/answers';
import { Faults } from '../../../sandbox/faults';
import { createWorld } from '../../../sandbox/world/index';
import type { Player } from '../../../sandbox/world/player';
import { CM, SM } from '../../../src/defs/ids';
import { clock } from '../../../src/engine/time/clock';
import { GameMessage } from '../../../src/net/dispatcher';
import type { Gate } from '../../../src/net/gate';
import { type Message, messageText } from '../../../src/net/message';
import { sendmessage } from '../../../src/net/send';
import { noteEcho } from '../../../src/net/under-way';
import { _HIWORD, _LOWORD } from '../../../src/net/words';
import type { Cell } from '../../../src/world/map/directions';
import { readRequest } from '../net/fake-socket';

const STEP_REQUESTS: readonly number[] = [CM.WALK, CM.RUN, CM.HORSERUN];
/** Messages with the player's own position. */
const OWN_POSITION_MESSAGES: readonly number[] = [SM.NEWMAP, SM.CHANGEMAP, SM.SELF_TELEPORT];
/** The skill's id and its attribute share a field; these bits are the id. */
const SKILL_BITS = 0x1fff;
/** In milliseconds. */
const TICK = 100;
/** In milliseconds. */
const KEEP_ALIVE_TIME = 2000;

/** The sandbox's world at the other end of a slow connection. */
export class SandboxServer {
  /** The player's cell by the answers that have arrived from the server. */
  cell: Cell = { x: 0, y: 0 };
  steps = 0;
  /** Delay of every answer, in milliseconds. */
  delay = 150;
  /** Called when the client has handled a message that sets the player's cell. */
  answered: () => void = () => {};
  readonly faults = new Faults();
  world: ReturnType<typeof createWorld>;
  private readonly player: Player;
  /** Goal of the step that the server is checking. */
  private goal: Cell | null = null;
  /** Milliseconds that have passed, but not yet in the sandbox's world. */
  private pendingTime = 0;
  private cuts = 0;
  /** When the last message on its way arrives. */
  private lastArrival = 0;
  private lastItem = 1_000_000;

  /** Ids of all requests from the client, in order. */
  readonly asked: number[] = [];
  /** How often each skill was cast, by its id. */
  readonly casts = new Map<number, number>();
  readonly role: Role = { name: '战神', job: 0, sex: 0, level: 60 };

  constructor(seed: string, { job = 0, peace = true, level = 60 } = {}) {
    this.faults.refuse(STEP_REQUESTS, { every: 20 });
    this.world = createWorld({ seed, faults: this.faults });
    this.world.order({ peace });
    const { role } = this;
    Object.assign(role, { job, level });
    this.player = {
      account: { name: 'test' },
      role,
      macKey: 'CODE1',
      cut() {},
      send: (news) => this.send(news),
    };
    const gate: Pick<Gate, 'send'> = { send: (data) => this.receive(readRequest(data)) };
    sendmessage.use(gate as Gate, 'game_gate');
    this.world.enter(this.player);
    clock.every(KEEP_ALIVE_TIME, () => {
      const sentAt = clock.monotonic();
      this.deliver(() => noteEcho(sentAt));
    });
  }

  /** Advances the server's time. */
  pass(seconds: number) {
    this.pendingTime += seconds * 1000;
    while (this.pendingTime >= TICK) {
      this.world.pass(TICK);
      this.pendingTime -= TICK;
    }
  }

  order(...orders: Parameters<ReturnType<typeof createWorld>['order']>) {
    this.world.order(...orders);
  }

  /** Cuts the connection, so that messages on their way are lost. The player enters again after `meanwhile` has run. */
  cut(meanwhile = () => {}) {
    this.cuts++;
    this.world.leave(this.player);
    meanwhile();
    this.world.enter(this.player);
  }

  /** Restarts the server, which then knows only what it has saved of its characters. */
  restart() {
    this.cuts++;
    this.world.remember();
    this.world.leave(this.player);
    this.lastItem += 10_000;
    this.world = createWorld({ seed: 'restart', faults: this.faults, lastItem: this.lastItem });
    this.world.order({ peace: true });
    this.world.enter(this.player);
  }

  /** The player's cell, if this message sets it. */
  private cellIn(news: News): Cell | null {
    if (typeof news === 'string') return news === '+GOOD!' ? this.goal : null;
    const { ident, param, tag, series } = news;
    if (ident === SM.CORRECTPOINT) return { x: tag, y: series };
    return OWN_POSITION_MESSAGES.includes(ident) ? { x: param, y: tag } : null;
  }

  private send(news: News) {
    const text = typeof news === 'string' ? news : messageText(news);
    const cell = this.cellIn(news);
    this.deliver(() => {
      if (cell) this.cell = cell;
      GameMessage.onMsgFromSvr(text);
      if (cell) this.answered();
    });
  }

  /** Calls `arrive` after the delay of the connection, unless it is cut meanwhile. */
  private deliver(arrive: () => void) {
    const cutsBefore = this.cuts;
    // Messages arrive in the order in which they were sent.
    this.lastArrival = Math.max(this.lastArrival, clock.monotonic() + this.delay);
    clock.after(this.lastArrival - clock.monotonic(), () => {
      if (this.cuts === cutsBefore) arrive();
    });
  }

  private receive(request: Message | null): boolean {
    if (!request) return false;
    const { ident, record, tag } = request;
    this.asked.push(ident);
    if (ident === CM.SPELL) {
      const skill = tag & SKILL_BITS;
      this.casts.set(skill, (this.casts.get(skill) ?? 0) + 1);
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
