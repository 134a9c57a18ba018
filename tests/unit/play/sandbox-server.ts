import type { Role } from '../../../sandbox/accounts';
import type { News } from '../../../sandbox/answers';
import { Faults } from '../../../sandbox/faults';
import { createWorld } from '../../../sandbox/world/index';
import type { Player } from '../../../sandbox/world/player';
import { CM, SM } from '../../../src/defs/ids';
import { clock } from '../../../src/engine/time/clock';
import { GameMessage } from '../../../src/net/dispatcher';
import type { Gate } from '../../../src/net/gate';
import { messageText, readMessage } from '../../../src/net/message';
import { sendmessage } from '../../../src/net/send';
import { noteEcho } from '../../../src/net/under-way';
import { _HIWORD, _LOWORD } from '../../../src/net/words';
import type { Cell } from '../../../src/world/map/directions';

const STEPS: readonly number[] = [CM.WALK, CM.RUN, CM.HORSERUN];
const PLACES: readonly number[] = [SM.NEWMAP, SM.CHANGEMAP, SM.SELF_TELEPORT];
/** The skill's id and its attribute share a field; these bits are the id. */
const SKILL_BITS = 0x1fff;
const TICK = 100;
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
  private owed = 0;
  private cuts = 0;
  private arrival = 0;
  private lastItem = 1_000_000;

  /** Ids of all requests from the client, in order. */
  readonly asked: number[] = [];
  /** How often each skill was cast, by its id. */
  readonly casts = new Map<number, number>();
  readonly role: Role = { name: '战神', job: 0, sex: 0, level: 60 };

  constructor(seed: string, { job = 0, peace = true, level = 60 } = {}) {
    this.faults.refuse(STEPS, { every: 20 });
    this.world = createWorld({ seed, faults: this.faults });
    this.world.order({ peace });
    const { role } = this;
    Object.assign(role, { job, level });
    this.player = {
      account: { name: 'test' },
      role,
      macKey: 'CODE1',
      cut() {},
      send: (news: News) => {
        if (typeof news === 'string') return this.say(news, news === '+GOOD!' ? this.goal : null);
        const { ident, param, tag, series } = news;
        const place = PLACES.includes(ident) ? { x: param, y: tag } : null;
        this.say(messageText(news), ident === SM.CORRECTPOINT ? { x: tag, y: series } : place);
      },
    };
    const gate: Pick<Gate, 'send'> = {
      send: (data) =>
        this.hear(
          Buffer.from(data as Uint8Array)
            .toString('latin1')
            .slice(2, -1),
        ),
    };
    sendmessage.use(gate as Gate, 'game_gate');
    this.world.enter(this.player);
    clock.every(KEEP_ALIVE_TIME, () => {
      const sentAt = clock.monotonic();
      this.deliver(() => noteEcho(sentAt));
    });
  }

  /** Advances the server's time. */
  pass(seconds: number) {
    for (this.owed += seconds * 1000; this.owed >= TICK; this.owed -= TICK) this.world.pass(TICK);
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

  private say(text: string, cell: Cell | null) {
    this.deliver(() => {
      if (cell) this.cell = cell;
      GameMessage.onMsgFromSvr(text);
      if (cell) this.answered();
    });
  }

  private deliver(arrive: () => void) {
    const line = this.cuts;
    // Messages arrive in the order in which they were sent.
    this.arrival = Math.max(this.arrival, clock.monotonic() + this.delay);
    clock.after(this.arrival - clock.monotonic(), () => {
      if (line === this.cuts) arrive();
    });
  }

  private hear(text: string) {
    const message = readMessage(text);
    if (!message) return false;
    this.asked.push(message.ident);
    const skill = message.tag & SKILL_BITS;
    if (message.ident === CM.SPELL) this.casts.set(skill, (this.casts.get(skill) ?? 0) + 1);
    const isStep = STEPS.includes(message.ident);
    if (isStep) this.steps++;
    this.goal = isStep ? { x: _LOWORD(message.record), y: _HIWORD(message.record) } : null;
    this.world.answer(this.player, message);
    this.goal = null;
    return true;
  }
}
