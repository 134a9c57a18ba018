import type { Role } from '../../../sandbox/accounts';
import { createWorld } from '../../../sandbox/world/index';
import type { Player } from '../../../sandbox/world/player';
import { CM, SM } from '../../../src/defs/ids';
import { Message, type Packet, packet } from '../../../src/net/message';
import { _MAKELONG } from '../../../src/net/words';

type World = ReturnType<typeof createWorld>;

/** Someone who knows the world by its messages alone. */
export class Visitor {
  readonly heard: Message[] = [];
  readonly replies: string[] = [];
  x = 0;
  y = 0;
  id = 0;
  readonly player: Player;

  constructor(
    readonly world: World = createWorld('test'),
    role: Partial<Role> = {},
  ) {
    const whole = { name: '战神', job: 0, sex: 0, level: 40, ...role };
    this.player = {
      account: { name: whole.name, password: '', roles: [whole] },
      role: whole,
      macKey: 'CODE1',
      send: ({ ident, record, param, tag, series, body }: Packet) => {
        this.heard.push(new Message(ident, record, param, tag, series, body));
        if (ident === SM.NEWMAP || ident === SM.CHANGEMAP) Object.assign(this, { x: param, y: tag });
        if (ident === SM.LOGON) this.id = record;
        if (ident === SM.CORRECTPOINT) Object.assign(this, { x: tag, y: series });
      },
      reply: (text) => this.replies.push(text),
      cut: () => {},
    };
    world.enter(this.player, false);
    this.ask(CM.NOTICE_REPLY);
  }

  ask(ident: number, fields: Parameters<typeof packet>[1] = {}, refused = false) {
    const { record, param, tag, series, body } = packet(ident, fields);
    this.world.answer(this.player, new Message(ident, record, param, tag, series, body), refused);
  }

  /** One step, after the time that a step takes. What the world answers. */
  step(dx: number, dy: number, { ident = CM.WALK as number, refused = false } = {}): string | undefined {
    this.world.pass(600);
    const [x, y] = [this.x + dx, this.y + dy];
    Object.assign(this, { x, y });
    this.ask(ident, { record: _MAKELONG(x, y) }, refused);
    return this.replies.at(-1);
  }

  all(ident: number): Message[] {
    return this.heard.filter((message) => message.ident === ident);
  }

  last(ident: number): Message {
    const found = this.all(ident).at(-1);
    if (!found) throw new Error(`message ${ident} has not come`);
    return found;
  }
}
