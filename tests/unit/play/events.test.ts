import { beforeAll, expect, test, vi } from 'vitest';
import { canStand, doorAt } from '../../../sandbox/data/maps';
import { seededRandom } from '../../../sandbox/data/random';
import type { Character } from '../../../sandbox/world/character';
import { cellAhead, directionTo, distance } from '../../../sandbox/world/directions';
import { findOnlineCharacter } from '../../../sandbox/world/online-characters';
import { sendHeroBattleOnOff } from '../../../src/companions/generals/requests';
import { Config } from '../../../src/defs/config';
import { CM } from '../../../src/defs/ids';
import { mayAct } from '../../../src/defs/may-act';
import { install } from '../../../src/features';
import { encodePacket, type Message, type Packet, packet, readMessage } from '../../../src/net/message';
import { send } from '../../../src/net/send';
import { findNpcWindow } from '../../../src/npc/new-npc-win';
import { useBagItem } from '../../../src/play/auto/potions';
import { addhalo } from '../../../src/play/fight/target-lock';
import { Objectcontrol } from '../../../src/play/index';
import { SendHeroCall, sendRoleMessage, sendSpellMessage } from '../../../src/play/net/requests';
import { heroGuard, StartTrade } from '../../../src/scene/net/requests';
import { SubmitTrade, TradeGold } from '../../../src/trade/deal/requests';
import { OpenMyBaiTan, StartBaiTan, StopBaiTan } from '../../../src/trade/stall/requests';
import { findobject } from '../../../src/world/registry/object-list';
import { Visitor } from '../sandbox/visitor';
import { findLastingDifferences } from './agreement';
import { advanceTime, enterSandbox, getOwnActor, server, useSandboxGame } from './travel';

useSandboxGame();
beforeAll(() => install());

/** `SEEDS=2000 SEED=5000` plays 2000 seeds, from 5000 on. */
const { SEED = 1, SEEDS = 12, EVENTS = 12 } = process.env;
const seeds = Array.from({ length: Number(SEEDS) }, (_, i) => Number(SEED) + i);

const PLAYER = '战神';

/** One of the players: the client itself, or a visitor. */
interface TestPlayer {
  readonly name: string;
  /** His character on the server. */
  readonly serverCharacter: Character;
  ask(request: Packet): void;
  leave(meanwhile: () => void): void;
  /** Asks for one step, as a player does. */
  walk(dir: number): void;
  cast(skill: number, at: Character): void;
  strike(foe: Character): void;
  use(thing: string): void;
}

/** Characters on the server, by name. Each stays the same object while his player is away. */
const characters = new Map<string, Character>();
const findCharacter = (name: string): Character => {
  const found = characters.get(name) ?? findOnlineCharacter(server.world.realm, name);
  if (!found) throw new Error(`${name} is not there`);
  characters.set(name, found);
  return found;
};
const isInWorld = ({ name }: TestPlayer) => findOnlineCharacter(server.world.realm, name) !== undefined;

const client: TestPlayer = {
  name: PLAYER,
  get serverCharacter() {
    return findCharacter(PLAYER);
  },
  ask: send,
  leave: (meanwhile) => server.cut(meanwhile),
  walk(dir) {
    // Stands for a tap on the ground. Windows that lie over it are ignored.
    if (!mayAct('tap')) return;
    const goal = cellAhead(getOwnActor().grid, dir);
    getOwnActor().lastMoveTarget = goal;
    Objectcontrol.objectmove(null, goal);
    advanceTime(1);
  },
  cast(skill, at) {
    const magic = Config.g_UserMagicList.find(({ Def }) => Def.wMagicId === skill);
    const target = findobject(at.id);
    if (target && target !== getOwnActor()) addhalo(target);
    if (magic) Objectcontrol.useskill(magic.Def.btEffect, skill, null, magic.Level);
  },
  strike({ id }) {
    const foe = findobject(id);
    if (foe) addhalo(foe);
    Objectcontrol.fight();
  },
  use: (thing) => void useBagItem(thing),
};

function createVisitor(name: string, job: number, level: number): TestPlayer {
  const one = new Visitor(server.world, { name, job, level });
  const ask = (request: Packet) => server.world.answer(one.player, readMessage(encodePacket(request)) as Message);
  return {
    name,
    get serverCharacter() {
      return findCharacter(name);
    },
    ask,
    leave(meanwhile) {
      server.world.leave(one.player);
      meanwhile();
      server.world.enter(one.player);
      ask(packet(CM.NOTICE_REPLY));
    },
    walk(dir) {
      ask(sendRoleMessage(CM.WALK, cellAhead(this.serverCharacter, dir), dir));
      advanceTime(0.5);
    },
    cast(skill, { x, y, id }) {
      ask(sendSpellMessage(CM.SPELL, { x, y }, skill, id));
    },
    strike(foe) {
      ask(sendRoleMessage(CM.HIT, this.serverCharacter, directionTo(this.serverCharacter, foe)));
    },
    use(thing) {
      const item = this.serverCharacter.items.bag.find((one) => one.name === thing);
      if (item) ask(packet(CM.EAT, { record: item.id, text: thing }));
    },
  };
}

/** All players except the client's. */
let others: TestPlayer[] = [];

type Pick = <T>(list: readonly T[]) => T;

const revive = (one: TestPlayer, text: '@原地复活' | '@安全复活') =>
  one.ask(packet(CM.MERCHANTDLGSELECT, { record: one.serverCharacter.id, text }));

/** What can happen to a player, or what he can do. Some events involve the other player. */
const events: Readonly<Record<string, (one: TestPlayer, other: TestPlayer, pick: Pick) => void>> = {
  falls: ({ serverCharacter }) => serverCharacter.takeDamage(1e6, undefined, 'poison'),
  'is hurt': ({ serverCharacter }, _other, pick) =>
    serverCharacter.takeDamage(serverCharacter.maxHp * pick([0.1, 0.5, 0.9]), undefined, 'poison'),
  'rises here': (one) => revive(one, '@原地复活'),
  'rises at home': (one) => revive(one, '@安全复活'),
  learns: (one) => {
    giveOrders(one, { give: { items: { 聚灵珠: 1 } } });
    advanceTime(0.4);
    one.use('聚灵珠');
  },
  'leaves and comes back': (one, _other, pick) => one.leave(() => advanceTime(pick([0, 1, 10]))),
  'goes to the other map': (one, _other, pick) => giveOrders(one, { place: pick([{ map: 'town' }, { map: 'cave' }]) }),
  'goes through the door': (one) => {
    giveOrders(one, { place: { map: 'town', x: 74, y: 12 } });
    advanceTime(0.5);
    one.walk(0);
  },
  'goes to the other': (one, { serverCharacter: { map, x, y } }) => giveOrders(one, { place: { map: map.file, x, y } }),
  'calls or recalls his hero': (one) => one.ask(SendHeroCall()),
  'has his hero guard': (one) => one.ask(heroGuard(one.serverCharacter)),
  'opens a stall': (one) => {
    one.ask(OpenMyBaiTan());
    advanceTime(0.2);
    one.ask(StartBaiTan('shop'));
  },
  'closes his stall': (one) => one.ask(StopBaiTan()),
  deals: (one, other, pick) => {
    giveOrders(one, { place: { map: 'town', x: 50, y: 50, dir: 4 } });
    giveOrders(other, { place: { map: 'town', x: 50, y: 51, dir: 0 } });
    advanceTime(0.5);
    one.ask(StartTrade());
    advanceTime(0.5);
    other.ask(TradeGold(pick([0, 10])));
    advanceTime(pick([0.1, 1.5]));
    for (const side of [one, other]) side.ask(SubmitTrade());
  },
  'casts a spell': (one, other, pick) =>
    one.cast(pick(one.serverCharacter.savedData.play.skills).id, pick([one, other]).serverCharacter),
  'fights the other in the fields': (one, other, pick) => {
    giveOrders(other, { place: { map: 'town', x: 50, y: 52 } });
    giveOrders(one, { place: { map: 'town', x: 50, y: 53 } });
    one.ask(packet(CM.H5ATTACKMODE, { record: 0 }));
    for (let blows = 0; blows < 4; blows++) {
      advanceTime(0.8);
      if (pick([true, false])) one.strike(other.serverCharacter);
      else one.cast(pick(one.serverCharacter.savedData.play.skills).id, other.serverCharacter);
    }
  },
  'calls his generals': (one) => {
    one.ask(sendHeroBattleOnOff(1, 1));
    one.ask(packet(CM.ARMY_FIGHT_ONOFF_ALL, { text: JSON.stringify({ status: 1 }) }));
  },
  'calls his generals back': (one) => one.ask(packet(CM.ARMY_FIGHT_ONOFF_ALL, { text: JSON.stringify({ status: 0 }) })),
  'is there while the server restarts': () => {
    characters.clear();
    server.restart();
    for (const one of others) one.leave(() => {});
  },
  'has another line': (_one, _other, pick) => {
    server.delayMs = pick([20, 150, 600]);
  },
  'changes his mode': (one, _other, pick) => one.ask(packet(CM.H5ATTACKMODE, { record: pick([0, 1, 4]) })),
  'mounts or dismounts': (one, _other, pick) => one.ask(packet(CM.SAY, { text: pick(['@骑马', '@下马']) })),
  'meets wolves': (one) => giveOrders(one, { hunt: { kind: 'wolf', count: 2 } }),
  'uses a scroll': (one, _other, pick) => one.use(pick(['回城石', '随机传送石'])),
  'walks on': (one, _other, pick) => one.walk(pick([0, 1, 2, 3, 4, 5, 6, 7])),
  waits: (_one, _other, pick) => advanceTime(pick([1, 5, 20])),
};

type Orders = Parameters<typeof server.order>[0];
function giveOrders({ serverCharacter }: TestPlayer, { place, give, hunt }: Orders) {
  // A dead player gets no orders: nothing may move him away.
  if (serverCharacter.dead) return;
  const account = serverCharacter.session?.account.name ?? '';
  server.order({ ...(place && { place: { ...place, account } }), ...(give && { give: { ...give, account } }) });
  if (hunt) server.order({ hunt });
}

/** Whether a living player can take a step. Also true if others stand on all cells around him. */
function canWalk(one: TestPlayer): boolean {
  const { realm } = server.world;
  for (let time = 0; one.serverCharacter.conditions.has('paralysed') && time < 30; time++) advanceTime(1);
  for (let tries = 0; tries < 3; tries++) {
    const { serverCharacter } = one;
    const { map, x, y } = serverCharacter;
    const ways = [0, 1, 2, 3, 4, 5, 6, 7].filter((dir) => {
      const cell = cellAhead(serverCharacter, dir);
      return canStand(map, cell.x, cell.y) && !doorAt(map, cell.x, cell.y);
    });
    if (!ways.length) return false;
    const living = [...realm.actorsOn(map)].filter(({ dead }) => !dead);
    const free = ways.filter((dir) => !living.some((other) => distance(other, cellAhead(serverCharacter, dir)) === 0));
    if (!free.length) return true;
    for (const dir of free) {
      one.walk(dir);
      advanceTime(0.5);
      if (serverCharacter.dead || serverCharacter.x !== x || serverCharacter.y !== y) return true;
    }
  }
  return false;
}

/** Lists what keeps players from playing on, and what the client shows differently from the server. */
function findFaults(all: readonly TestPlayer[]): string[] {
  for (let time = 0; !all.every(isInWorld) && time < 10; time++) advanceTime(1);
  const away = all.filter((one) => !isInWorld(one));
  if (away.length) return away.map(({ name }) => `${name} does not come back`);
  const faults = findLastingDifferences(server.world.realm, client.serverCharacter);
  for (const one of all) {
    const { dead, stallName } = one.serverCharacter;
    if (!dead && !stallName && !canWalk(one))
      faults.push(`${one.name} cannot walk from ${one.serverCharacter.x}/${one.serverCharacter.y}`);
  }
  // If he has died just now, the question is still on its way.
  for (let time = 0; client.serverCharacter.dead && !findNpcWindow() && time < 3; time++) advanceTime(1);
  if (client.serverCharacter.dead && !findNpcWindow()) faults.push(`${client.name} is not asked how to rise`);
  return faults;
}

/** At the end, revives all dead players and looks for faults again. */
function findFinalFaults(all: readonly TestPlayer[]): string[] {
  server.order({ peace: true });
  for (const one of all) if (one.serverCharacter.dead) revive(one, '@安全复活');
  const fallen = all.filter(({ serverCharacter }) => serverCharacter.dead);
  advanceTime(3);
  return [...fallen.map(({ name }) => `${name} cannot rise`), ...findFaults(all)];
}

test.each(seeds)(
  'after random events, client and server agree and all players can go on: seed %i',
  { timeout: 60_000 },
  (seed) => {
    const random = seededRandom(seed);
    const pick: Pick = (list) => list[Math.floor(random() * list.length)] as (typeof list)[number];
    vi.spyOn(Math, 'random').mockImplementation(random);
    enterSandbox(`events ${seed}`, { job: pick([0, 1, 2]), peace: pick([true, false]), level: pick([1, 8, 30, 60]) });
    server.delayMs = pick([20, 150, 600]);
    characters.clear();
    others = ['焚云子', '清微'].map((name) => createVisitor(name, pick([0, 1, 2]), pick([1, 8, 30, 60])));
    const all = [client, ...others];
    const story: string[] = [];
    let faults: string[] = [];
    for (let count = 0; count < Number(EVENTS) && !faults.length; count++) {
      for (let together = pick([1, 2, 3]); together > 0; together--) {
        const there = all.filter(isInWorld);
        const one = pick(there);
        const other = pick(there.filter((another) => another !== one));
        const name = pick(Object.keys(events));
        story.push(`${one.name} ${name} (${other.name})`);
        events[name]?.(one, other, pick);
        advanceTime(pick([0, 0.1, 0.5]));
      }
      faults = findFaults(all);
    }
    if (!faults.length) faults = findFinalFaults(all);
    expect(faults, [...faults, 'after', ...story].join('\n')).toEqual([]);
  },
);
