import type { News } from '../../../sandbox/answers';
import { Faults } from '../../../sandbox/faults';
import { createWorld } from '../../../sandbox/world/index';
import type { Player } from '../../../sandbox/world/player';
import { CM, SM } from '../../../src/defs/ids';
import { clock } from '../../../src/engine/clock';
import { GameMessage } from '../../../src/net/dispatcher';
import type { Gate } from '../../../src/net/gate';
import { messageText, readMessage } from '../../../src/net/message';
import { sendmessage } from '../../../src/net/send';
import { _HIWORD, _LOWORD } from '../../../src/net/words';
import type { Cell } from '../../../src/world/map/directions';

const STEPS: readonly number[] = [CM.WALK, CM.RUN, CM.HORSERUN];
const PLACES: readonly number[] = [SM.NEWMAP, SM.CHANGEMAP, SM.SELF_TELEPORT];
const TICK = 100;

/** The sandbox's world at the other end of a slow line. */
export class SandboxServer {
  /** Where the server has the player, as far as its answers have come. */
  cell: Cell = { x: 0, y: 0 };
  steps = 0;
  /** Milliseconds that every answer waits. */
  delay = 150;
  /** The client has dealt with an answer to a step. */
  answered: () => void = () => {};
  readonly faults = new Faults();
  private readonly world: ReturnType<typeof createWorld>;
  private readonly player: Player;
  /** Goal of the step that the world is deciding on. */
  private goal: Cell | null = null;
  private owed = 0;

  /** Requests that the player has made, the last one last. */
  readonly asked: number[] = [];
  /** How often the player has gained experience. */
  wins = 0;

  constructor(seed: string, { job = 0, peace = true } = {}) {
    this.faults.refuse(STEPS, { every: 20 });
    this.world = createWorld({ seed, faults: this.faults });
    this.world.order({ peace });
    const role = { name: '战神', job, sex: 0, level: 60 };
    this.player = {
      ...{ account: { name: 'test' }, role, macKey: 'CODE1', cut() {} },
      send: (news: News) => {
        if (typeof news === 'string') return this.say(news, news === '+GOOD!' ? this.goal : null);
        const { ident, param, tag, series } = news;
        if (ident === SM.WINEXP) this.wins += 1;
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
  }

  /** Lets the world go on beside the client. */
  pass(seconds: number) {
    for (this.owed += seconds * 1000; this.owed >= TICK; this.owed -= TICK) this.world.pass(TICK);
  }

  order(...orders: Parameters<ReturnType<typeof createWorld>['order']>) {
    this.world.order(...orders);
  }

  private say(text: string, cell: Cell | null) {
    clock.after(this.delay, () => {
      if (cell) this.cell = cell;
      GameMessage.onMsgFromSvr(text);
      if (cell) this.answered();
    });
  }

  private hear(text: string) {
    const message = readMessage(text);
    if (!message) return false;
    this.asked.push(message.ident);
    const isStep = STEPS.includes(message.ident);
    if (isStep) this.steps++;
    this.goal = isStep ? { x: _LOWORD(message.record), y: _HIWORD(message.record) } : null;
    this.world.answer(this.player, message);
    this.goal = null;
    return true;
  }
}
