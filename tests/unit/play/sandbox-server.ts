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
const PLACES: readonly number[] = [SM.NEWMAP, SM.CHANGEMAP];
const TICK = 100;

/** The sandbox's world at the other end of a slow line. */
export class SandboxServer {
  /** Where the server has the player, as far as its answers have come. */
  cell: Cell = { x: 0, y: 0 };
  steps = 0;
  /** Milliseconds that every answer waits. */
  delay = 150;
  /** Every n-th step is refused. */
  refuseEvery = 20;
  /** The client has dealt with an answer to a step. */
  answered: () => void = () => {};
  private readonly world: ReturnType<typeof createWorld>;
  private readonly player: Player;
  /** Goal of the step that the world is deciding on. */
  private goal: Cell | null = null;
  private owed = 0;

  constructor(seed: string) {
    this.world = createWorld(seed);
    const role = { name: '战神', job: 0, sex: 0, level: 60 };
    this.player = {
      ...{ account: { name: 'test', password: '', roles: [role] }, role, macKey: 'CODE1', cut() {} },
      send: (packet) => {
        const { ident, param, tag, series } = packet;
        const place = PLACES.includes(ident) ? { x: param, y: tag } : null;
        this.say(messageText(packet), ident === SM.CORRECTPOINT ? { x: tag, y: series } : place);
      },
      reply: (text) => this.say(text, text === '+GOOD!' ? this.goal : null),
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
    this.world.enter(this.player, false);
  }

  /** Lets the world go on beside the client. */
  pass(seconds: number) {
    for (this.owed += seconds * 1000; this.owed >= TICK; this.owed -= TICK) this.world.pass(TICK);
  }

  place(map: string, x: number, y: number) {
    this.world.order({ place: { map, x, y } });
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
    const isStep = STEPS.includes(message.ident);
    const refused = isStep && ++this.steps % this.refuseEvery === 0;
    this.goal = isStep ? { x: _LOWORD(message.record), y: _HIWORD(message.record) } : null;
    this.world.answer(this.player, message, refused);
    this.goal = null;
    return true;
  }
}
