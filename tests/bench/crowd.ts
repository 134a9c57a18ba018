import { monsters } from '../../sandbox/data/cast';
import { serverPacket } from '../../sandbox/server-packet';
import { cellAhead } from '../../sandbox/world/directions';
import { playerLook } from '../../sandbox/world/looks';
import { SM } from '../../src/defs/ids';
import { TMonFeature } from '../../src/defs/records/actor';
import { GameMessage } from '../../src/net/dispatcher';
import { Message, type Packet } from '../../src/net/message';
import { _MAKELONG, _MAKEWORD } from '../../src/net/words';

const FIRST_ID = 5000;
const COLUMN_COUNT = 24;
const ROWS_ABOVE_CENTER = 7;
const DAMAGE = 25;
const FRAMES_PER_SECOND = 60;
const FIREBALL = { id: 1, effect: 1 };
const SURNAMES = '云风雷雨山川江海星月';
const NAMES = '飞龙天行逍遥无忌青松白鹤';

interface Member {
  id: number;
  x: number;
  y: number;
  dir: number;
  /** Look and name, encoded as in the server's message. */
  body: string;
  isPlayer: boolean;
}

const monsterKinds = Object.values(monsters);

/** People and monsters who stand close together, as on the square before a siege. */
export class Crowd {
  readonly members: Member[] = [];
  private hits = 0;
  private nextId = FIRST_ID;

  constructor(private readonly center: { x: number; y: number }) {}

  /** Adds members, who all come into view at once. */
  addMembers(count: number) {
    for (let i = 0; i < count; i++) {
      const member = this.createMember(this.members.length);
      this.members.push(member);
      sendActorMessage(member, SM.TURN);
    }
  }

  private createMember(index: number): Member {
    const isPlayer = index % 3 === 0;
    const kind = monsterKinds[index % monsterKinds.length];
    const sex = index % 2;
    const look = isPlayer
      ? playerLook({ sex, job: index % 3, dress: index % 5, weapon: index % 4 })
      : TMonFeature.write({ wRaceImg: kind?.race ?? 0, wAppr: kind?.look ?? 0 });
    const name = `${SURNAMES[index % 10]}${NAMES[index % 12]}${NAMES[(index * 7) % 12]}`;
    return {
      id: this.nextId++,
      x: this.center.x - COLUMN_COUNT / 2 + (index % COLUMN_COUNT),
      y: this.center.y - ROWS_ABOVE_CENTER + Math.floor(index / COLUMN_COUNT),
      dir: index % 8,
      body: serverPacket('TURN', { body: { feature: 0, status: 0, look, name: isPlayer ? `${name}\\[青溪盟]` : name } })
        .body,
      isPlayer,
    };
  }

  /** Moves these members by one step, alternately forth and back. */
  walk(members: readonly Member[]) {
    for (const member of members) {
      member.dir = (member.dir + 4) % 8;
      Object.assign(member, cellAhead(member, member.dir));
      sendActorMessage(member, SM.WALK);
    }
  }

  /** Each member strikes and is struck once a second. Each player also casts a spell every two seconds. */
  fight(frame: number) {
    /** The members whose turn it is in this frame, if each has one turn in so many frames. */
    const membersInTurn = (interval: number) =>
      this.members.filter((_member, index) => index % interval === frame % interval);
    const fighters = membersInTurn(FRAMES_PER_SECOND);
    for (const { id, x, y, dir } of fighters) GameMessage.onhandlmsg(new Message(SM.HIT, id, x, y, dir));
    const casters = membersInTurn(2 * FRAMES_PER_SECOND).filter(({ isPlayer }) => isPlayer);
    for (const { id, x, y } of casters) {
      const casterAndCell = { record: id, param: x + 2, tag: y + 1 };
      deliver(
        serverPacket('SPELL', { ...casterAndCell, series: FIREBALL.effect, body: `${_MAKELONG(FIREBALL.id, 0)}` }),
      );
      const targetId = this.members[(id * 7) % this.members.length]?.id ?? 0;
      const body = { feature: 0, status: targetId };
      deliver(serverPacket('MAGICFIRE', { ...casterAndCell, series: _MAKEWORD(1, FIREBALL.effect), body }));
    }
    for (const blow of this.createMessagesForStruck(fighters)) GameMessage.onhandlmsg(blow);
  }

  /** Removes the members who came last. */
  removeLatest(count: number) {
    for (const { id } of this.members.splice(-count)) GameMessage.onhandlmsg(new Message(SM.DISAPPEAR, id, 0, 0, 0));
  }

  /** The server's messages when the first `count` members are struck. */
  createBlowMessages(count: number): Message[] {
    return this.createMessagesForStruck(this.members.slice(0, count));
  }

  private createMessagesForStruck(members: readonly Member[]): Message[] {
    return members.map(({ id }, index) => {
      this.hits += 1;
      // The health changes with each blow, so that the label over the head must change too.
      const health = { HP: 100 + ((index + this.hits) % 700), MaxHP: 900, Level: 30 };
      return new Message(SM.STRUCK, id, DAMAGE, 0, 0, serverPacket('STRUCK', { body: health }).body);
    });
  }
}

function deliver({ ident, record, param, tag, series, body }: Packet) {
  GameMessage.onhandlmsg(new Message(ident, record, param, tag, series, body));
}

function sendActorMessage({ id, x, y, dir, body }: Member, ident: number) {
  GameMessage.onhandlmsg(new Message(ident, id, x, y, dir, body));
}
