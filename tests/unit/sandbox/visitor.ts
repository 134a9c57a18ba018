import type { Role } from '../../../sandbox/accounts';
import type { News } from '../../../sandbox/answers';
import { Faults } from '../../../sandbox/faults';
import { towards } from '../../../sandbox/world/directions';
import { createWorld } from '../../../sandbox/world/index';
import type { Player } from '../../../sandbox/world/player';
import type { ReceivedBodies } from '../../../src/defs/bodies';
import { DIR_Type } from '../../../src/defs/enums';
import { CM, SM } from '../../../src/defs/ids';
import { Message, packet } from '../../../src/net/message';
import { _MAKELONG, longInParamTag } from '../../../src/net/words';

type World = ReturnType<typeof createWorld>;

/** Requests that the sandbox refuses or delays, in all tests that use a `Visitor`. */
export const faults = new Faults();

/** Messages with the player's own position. */
const PLACES = new Set<number>([SM.NEWMAP, SM.CHANGEMAP, SM.SELF_TELEPORT]);

/** Messages with another actor's position. */
const SHOWN = new Set<number>([SM.TURN, SM.WALK, SM.RUN]);

/** A player without a client, who knows the sandbox's world only from its messages. */
export class Visitor {
  readonly heard: Message<never>[] = [];
  readonly replies: string[] = [];
  x = 0;
  y = 0;
  id = 0;
  readonly player: Player;

  constructor(
    readonly world: World = createWorld({ seed: 'test', faults }),
    role: Partial<Role> = {},
  ) {
    const whole = Object.assign(role, { name: '战神', job: 0, sex: 0, level: 40, ...role });
    this.player = {
      account: { name: whole.name },
      role: whole,
      macKey: 'CODE1',
      send: (news: News) => {
        if (typeof news === 'string') return void this.replies.push(news);
        const { ident, record, param, tag, series, body } = news;
        this.heard.push(new Message(ident, record, param, tag, series, body));
        if (PLACES.has(ident)) Object.assign(this, { x: param, y: tag });
        if (ident === SM.LOGON) this.id = record;
        if (ident === SM.CORRECTPOINT) Object.assign(this, { x: tag, y: series });
      },
      cut: () => {},
    };
    world.enter(this.player);
    this.ask(CM.NOTICE_REPLY);
  }

  ask(ident: number, fields: Parameters<typeof packet>[1] = {}, refused = false) {
    const { record, param, tag, series, body } = packet(ident, fields);
    if (refused) faults.refuse([ident]);
    this.world.answer(this.player, new Message(ident, record, param, tag, series, body));
  }

  /** Waits as long as a step takes, then makes one. Returns the server's answer. */
  step(dx: number, dy: number, { ident = CM.WALK as number, refused = false } = {}): string | undefined {
    this.world.pass(600);
    const [x, y] = [this.x + dx, this.y + dy];
    Object.assign(this, { x, y });
    this.ask(ident, { record: _MAKELONG(x, y), tag: towards({ x: 0, y: 0 }, { x: dx, y: dy }) }, refused);
    return this.replies.at(-1);
  }

  /** Casts a spell at an actor. Returns the server's answer. */
  cast(magic: number, { id, x, y }: { id: number; x: number; y: number }): string | undefined {
    const { param, tag: series } = longInParamTag(id);
    this.ask(CM.SPELL, { record: _MAKELONG(x, y), tag: magic, param, series });
    return this.replies.at(-1);
  }

  /** Follows a monster and strikes it until it is dead, as fast as a player can. */
  slay(id: number) {
    const isDead = () => this.all(SM.DEATH).some(({ record }) => record === id);
    for (let blow = 0; blow < 200 && !isDead(); blow++) {
      this.world.pass(900);
      const at = this.heard.findLast(({ ident, record }) => record === id && SHOWN.has(ident));
      if (!at) throw new Error(`${id} has gone`);
      this.world.order({ place: { x: at.param, y: at.tag - 1 }, hurt: { power: -1000 } });
      this.ask(CM.HIT, { tag: DIR_Type.DOWN });
    }
  }

  all<Ident extends keyof ReceivedBodies>(ident: Ident): Message<ReceivedBodies[Ident]>[] {
    return this.heard.filter((message) => message.ident === ident);
  }

  /** Finds an actor who has come into view by a part of his name; the latest one if there are several. */
  near(name: string): { id: number; x: number; y: number } {
    const found = this.all(SM.TURN).findLast((turn) => turn.body.name.includes(name));
    if (!found) throw new Error(`${name} is not near`);
    return { id: found.record, x: found.param, y: found.tag };
  }

  last<Ident extends keyof ReceivedBodies>(ident: Ident): Message<ReceivedBodies[Ident]> {
    const found = this.all(ident).at(-1);
    if (!found) throw new Error(`message ${ident} has not come`);
    return found;
  }
}
