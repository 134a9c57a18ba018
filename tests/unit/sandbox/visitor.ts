import type { Role } from '../../../sandbox/accounts';
import type { ServerMessage } from '../../../sandbox/answers';
import { Faults } from '../../../sandbox/faults';
import { directionTo } from '../../../sandbox/world/directions';
import { createWorld } from '../../../sandbox/world/index';
import type { Session } from '../../../sandbox/world/session';
import type { ReceivedBodies } from '../../../src/defs/bodies';
import { DIR_Type } from '../../../src/defs/enums';
import { CM, SM } from '../../../src/defs/ids';
import { Message, packet } from '../../../src/net/message';
import { _MAKELONG, toParamAndTag } from '../../../src/net/words';

type World = ReturnType<typeof createWorld>;

/** Requests that the sandbox refuses or delays, in all tests that use a `Visitor`. */
export const faults = new Faults();

const OWN_POSITION_MESSAGES = new Set<number>([SM.NEWMAP, SM.CHANGEMAP, SM.SELF_TELEPORT]);
const ACTOR_POSITION_MESSAGES = new Set<number>([SM.TURN, SM.WALK, SM.RUN]);

/** A player without a client, who knows the sandbox's world only from its messages. */
export class Visitor {
  readonly received: Message<never>[] = [];
  /** Answers to steps, blows and spells, such as `+GOOD!`. */
  readonly replies: string[] = [];
  x = 0;
  y = 0;
  id = 0;
  readonly player: Session;

  constructor(
    readonly world: World = createWorld({ seed: 'test', faults }),
    role: Partial<Role> = {},
  ) {
    // The object itself gets the defaults, so that a test can use it again for the same character in another world.
    const completeRole = Object.assign(role, { name: '战神', job: 0, sex: 0, level: 40, ...role });
    this.player = {
      account: { name: completeRole.name },
      role: completeRole,
      macKey: 'CODE1',
      send: (message) => this.receive(message),
      disconnect: () => {},
    };
    world.enter(this.player);
    this.ask(CM.NOTICE_REPLY);
  }

  private receive(message: ServerMessage) {
    if (typeof message === 'string') {
      this.replies.push(message);
      return;
    }
    const { ident, record, param, tag, series, body } = message;
    this.received.push(new Message(ident, record, param, tag, series, body));
    if (ident === SM.LOGON) this.id = record;
    if (OWN_POSITION_MESSAGES.has(ident)) this.moveTo(param, tag);
    if (ident === SM.CORRECTPOINT) this.moveTo(tag, series);
  }

  private moveTo(x: number, y: number) {
    this.x = x;
    this.y = y;
  }

  /** Sends a request. With `refused`, the sandbox refuses it, but not the next one. */
  ask(ident: number, fields: Parameters<typeof packet>[1] = {}, { refused = false } = {}) {
    const { record, param, tag, series, body } = packet(ident, fields);
    if (refused) faults.refuseRequests([ident]);
    this.world.answer(this.player, new Message(ident, record, param, tag, series, body));
  }

  /** Waits as long as a step takes, then makes one. Returns the server's answer. */
  step(dx: number, dy: number, { ident = CM.WALK as number, refused = false } = {}): string | undefined {
    this.world.advanceClock(600);
    // Like the client, the visitor steps before the server answers. If it refuses, it sends his old cell.
    this.moveTo(this.x + dx, this.y + dy);
    const direction = directionTo({ x: 0, y: 0 }, { x: dx, y: dy });
    this.ask(ident, { record: _MAKELONG(this.x, this.y), tag: direction }, { refused });
    return this.replies.at(-1);
  }

  /** Casts a spell at an actor. Returns the server's answer. */
  cast(magic: number, { id, x, y }: { id: number; x: number; y: number }): string | undefined {
    const { param, tag: series } = toParamAndTag(id);
    this.ask(CM.SPELL, { record: _MAKELONG(x, y), tag: magic, param, series });
    return this.replies.at(-1);
  }

  /** Follows a monster and strikes it until it is dead, as fast as a player can. */
  slay(id: number) {
    const isDead = () => this.all(SM.DEATH).some(({ record }) => record === id);
    for (let blow = 0; blow < 200 && !isDead(); blow++) {
      this.world.advanceClock(900);
      const lastSeen = this.received.findLast(
        ({ ident, record }) => record === id && ACTOR_POSITION_MESSAGES.has(ident),
      );
      if (!lastSeen) throw new Error(`${id} has gone`);
      const cellAbove = { x: lastSeen.param, y: lastSeen.tag - 1 };
      // A negative power heals, so that the player survives.
      this.world.carryOutOrders({ place: cellAbove, hurt: { power: -1000 } });
      this.ask(CM.HIT, { tag: DIR_Type.DOWN });
    }
  }

  /** All received messages with this id. */
  all<Ident extends keyof ReceivedBodies>(ident: Ident): Message<ReceivedBodies[Ident]>[] {
    return this.received.filter((message) => message.ident === ident);
  }

  /** Finds an actor who has come into view by a part of his name; the latest one if there are several. */
  findActor(name: string): { id: number; x: number; y: number } {
    const found = this.all(SM.TURN).findLast((turn) => turn.body.name.includes(name));
    if (!found) throw new Error(`${name} is not near`);
    return { id: found.record, x: found.param, y: found.tag };
  }

  /** The last received message with this id. */
  last<Ident extends keyof ReceivedBodies>(ident: Ident): Message<ReceivedBodies[Ident]> {
    const found = this.all(ident).at(-1);
    if (!found) throw new Error(`message ${ident} has not come`);
    return found;
  }
}
