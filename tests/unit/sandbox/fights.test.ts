import { expect, test } from 'vitest';
import { monsters } from '../../../sandbox/data/cast';
import { canStand, town } from '../../../sandbox/data/maps';
import { skills } from '../../../sandbox/play/skills.data';
import type { Fighter } from '../../../sandbox/world/fighter';
import { createWorld } from '../../../sandbox/world/index';
import { CM, SM } from '../../../src/defs/ids';
import { TAbility } from '../../../src/defs/records/ability';
import { TClientMagic } from '../../../src/defs/records/magic';
import { faults, Visitor } from './visitor';

const DOWN = 4;
const [ALL, PEACE] = [0, 1];

/** A player in the cave, with a monster on the cell below him. Time stands still until the test advances it. */
function hunter(kind: 'chief' | 'wolf' | 'skeleton' | 'boar' = 'chief', role = {}, seed = 'hunt') {
  const guest = new Visitor(createWorld({ seed, faults }), role);
  guest.world.carryOutOrders({ place: { map: 'cave', x: 26, y: 21 } });
  guest.world.carryOutOrders({ hunt: { kind } });
  const beast = guest.findActor(monsters[kind].name);
  guest.world.carryOutOrders({ place: { x: beast.x, y: beast.y - 1 } });
  return { guest, beast };
}

const hpOf = (guest: Visitor, id: number) => {
  const told = guest.all(SM.HEALTHSPELLCHANGED).findLast(({ record }) => record === id);
  return new DataView(Uint8Array.from(told?.decode() ?? []).buffer).getInt32(0, true);
};

const fighterOf = (guest: Visitor, id = guest.id) => guest.world.realm.actors.get(id) as Fighter;

test('a player killed by a monster can choose to revive in the town', () => {
  const { guest } = hunter('chief', { level: 8 });
  for (let i = 0; i < 100 && !guest.all(SM.DEATH).some(({ record }) => record === guest.id); i++)
    guest.world.advanceClock(1000);
  expect(guest.last(SM.MERCHANTSAY).decodeText()).toContain('@原地复活');
  expect(guest.step(1, 0)).toBe('+FAIL!');
  guest.ask(CM.MERCHANTDLGSELECT, { record: guest.id, text: '@安全复活' });
  expect(guest.last(SM.ALIVE).record).toBe(guest.id);
  expect(guest.last(SM.CHANGEMAP).decodeText()).toBe('0town/town');
  expect(guest.step(0, -1)).toBe('+GOOD!');
});

test('a player who revives beside a monster has a few seconds to get away', () => {
  const { guest } = hunter('chief', { level: 8 });
  guest.world.carryOutOrders({ hurt: { power: 9999 } });
  guest.ask(CM.MERCHANTDLGSELECT, { record: guest.id, text: '@原地复活' });
  const isHurt = () => guest.all(SM.STRUCK).some(({ record }) => record === guest.id);
  guest.received.length = 0;
  guest.world.advanceClock(4000);
  expect(isHurt()).toBe(false);
  guest.world.advanceClock(10_000);
  expect(isHurt()).toBe(true);
});

test('monsters do not attack players while the sandbox is ordered to keep peace', () => {
  const { guest } = hunter('wolf', { level: 1 });
  guest.world.carryOutOrders({ peace: true });
  guest.world.advanceClock(30_000);
  expect(guest.all(SM.STRUCK).filter(({ record }) => record === guest.id)).toEqual([]);
});

test('an attack hits only players whom the attack mode does not protect', () => {
  const world = createWorld({ seed: 'modes' });
  const [striker, mate, brother, stranger] = ['甲', '乙', '丙', '丁'].map((name) => new Visitor(world, { name }));
  if (!striker || !mate || !brother || !stranger) throw new Error('nobody came');
  world.carryOutOrders({ peace: true, give: { account: '甲', gold: 20_000, items: { 聚义旗: 1 } } });
  striker.ask(CM.CREATEGROUP, { text: '乙' });
  striker.ask(CM.GUILNEWCREATE, { record: 1, param: 1, text: '青云阁\u0001' });
  brother.ask(CM.NEWGUILD, { series: 1, text: '青云阁' });
  const isHurt = (one: Visitor) => {
    world.carryOutOrders({ place: { account: '甲', map: 'town', x: 22, y: 67 } });
    world.carryOutOrders({ place: { account: one.player.account.name, map: 'town', x: 22, y: 68 } });
    one.received.length = 0;
    world.advanceClock(1000);
    striker.ask(CM.HIT, { tag: DOWN });
    world.carryOutOrders({ place: { account: one.player.account.name, map: 'town' } });
    return one.all(SM.STRUCK).some(({ record }) => record === one.id);
  };
  const hurt = [0, 1, 4, 5].map((record) => {
    striker.ask(CM.H5ATTACKMODE, { record });
    return [mate, brother, stranger].map(isHurt);
  });
  expect(hurt).toEqual([
    [true, true, true],
    [false, false, false],
    [false, true, true],
    [true, false, true],
  ]);
  // He is told so once, not at every blow.
  const notices = striker.all(SM.SYSMESSAGE).map((message) => message.decodeText());
  expect(notices.filter((notice) => notice === '现在不能攻击对方。')).toHaveLength(1);
});

test('a client cannot strike faster by sending blows without a pause', () => {
  const { guest } = hunter('wolf');
  guest.world.carryOutOrders({ peace: true });
  guest.replies.length = 0;
  const seconds = 90;
  for (let time = 0; time < seconds; time += 0.1) {
    for (let blow = 0; blow < 3; blow++) guest.ask(CM.HIT, { tag: DOWN });
    guest.world.advanceClock(100);
  }
  const blows = guest.replies.filter((reply) => reply === '+GOOD!').length;
  expect(blows).toBeGreaterThanOrEqual(seconds / 0.9);
  expect(blows).toBeLessThanOrEqual(seconds / 0.88 + 4);
});

test('experience from killed monsters raises the level and the maximum health', () => {
  const { guest } = hunter('wolf', { level: 1 });
  const before = TAbility.read(guest.last(SM.ABILITY).decompress());
  for (let i = 0; i < 60 && !guest.all(SM.LEVELUP).length; i++) {
    if (guest.all(SM.WINEXP).length) guest.world.carryOutOrders({ hunt: { kind: 'wolf' } });
    guest.slay(guest.findActor('山狼').id);
  }
  const after = TAbility.read(guest.last(SM.ABILITY).decompress());
  expect(after.Level).toBe(before.Level + 1);
  expect(after.MaxHP).toBeGreaterThan(before.MaxHP);
});

test.each([0, 1, 2])('every skill of job %i can be cast, costs its magic and improves with use', (job) => {
  for (const { id: magic, effectType, cost } of skills.filter((skill) => skill.job === job && !skill.needsBook)) {
    if (effectType === 'nothing') continue;
    const { guest, beast } = hunter(
      effectType === 'banish' ? 'skeleton' : 'chief',
      { job, level: 60 },
      `skill${magic}`,
    );
    let goal = beast;
    if (effectType === 'revive') {
      const friend = new Visitor(guest.world, { name: '倒下的人' });
      guest.world.carryOutOrders({ place: { map: 'cave', x: 26, y: 21 }, hurt: { account: '倒下的人', power: 9999 } });
      guest.ask(CM.H5ATTACKMODE, { record: PEACE });
      goal = { id: friend.id, x: friend.x, y: friend.y };
    }
    if (effectType === 'rush') goal = { id: 0, x: 0, y: 0 };
    const shown = guest.received.length;
    // At the highest level, use wouldn't count any more.
    const learned = guest.player.role.parts?.play.skills.find(({ id }) => id === magic);
    Object.assign(learned ?? {}, { level: 2 });
    const { mp } = fighterOf(guest);
    const reply = guest.cast(magic, goal);
    expect([magic, reply]).not.toEqual([magic, '+FAIL!']);
    const news = guest.received.slice(shown).map(({ ident }) => ident);
    expect([magic, news]).not.toEqual([magic, []]);
    expect(news).toContain(SM.MAGIC_LVEXP);
    expect(guest.last(SM.MAGIC_LVEXP)).toMatchObject({ record: magic, tag: 1 });
    expect([magic, fighterOf(guest).mp < mp]).toEqual([magic, cost > 0]);
  }
});

test.each([
  ['group invisibility', 19],
  ['revival', 57],
])('%s is cast once, even if the client asks for it once for each actor on the cell', (_name, magic) => {
  const { guest } = hunter('chief', { job: 2, level: 60 });
  const friend = new Visitor(guest.world, { name: '倒下的人' });
  guest.ask(CM.H5ATTACKMODE, { record: PEACE });
  guest.world.carryOutOrders({ place: { map: 'cave', x: 26, y: 21 }, hurt: { account: '倒下的人', power: 9999 } });
  const before = guest.replies.length;
  const castAtAll = () => {
    for (const { id } of [friend, guest]) {
      guest.cast(magic, { id, x: guest.x, y: guest.y });
      guest.world.advanceClock(100);
    }
  };
  castAtAll();
  expect(guest.replies.slice(before)).toEqual(['+GOOD!']);
  guest.world.carryOutOrders({ hurt: { account: '倒下的人', power: 9999 } });
  guest.world.advanceClock(1000);
  castAtAll();
  expect(guest.replies.slice(before)).toEqual(['+GOOD!', '+GOOD!']);
});

test('a refused spell costs no magic and does not hurt its target, and the player is told', () => {
  const { guest, beast } = hunter('chief', { job: 2 });
  const state = () => [fighterOf(guest).mp, hpOf(guest, beast.id)];
  const before = state();
  faults.refuseRequests([CM.SPELL]);
  expect(guest.cast(13, beast)).toBe('+FAIL!');
  expect(guest.last(SM.MAGICFIRE_FAIL).record).toBe(guest.id);
  // He doesn't have the first skill, and for the second there is nobody to revive.
  for (const magic of [1, 57]) expect(guest.cast(magic, beast)).toBe('+FAIL!');
  expect(state()).toEqual(before);
  const fighter = hunter().guest;
  for (let casts = 0; casts < 2; casts++) fighter.cast(26, beast);
  expect(fighter.last(SM.SYSMESSAGE).decodeText()).toBe('召唤烈火精灵失败');
});

test('a fire blow that is prepared again stays ready for the full ten seconds', () => {
  const { guest, beast } = hunter();
  guest.cast(26, beast);
  guest.ask(CM.FIREHIT, { tag: DOWN });
  guest.world.advanceClock(8000);
  guest.cast(26, beast);
  guest.world.advanceClock(9900);
  expect(guest.replies).not.toContain('+UFIR!');
  guest.world.advanceClock(200);
  expect(guest.replies).toContain('+UFIR!');
});

test.each([
  ['a monster', PEACE, '战神'],
  ['another player at peace', PEACE, '同伴'],
  ['an enemy', ALL, '战神'],
])('a healing spell aimed at %s shows its effect on the player who is healed', (locked, mode, healed) => {
  const { guest, beast } = hunter('chief', { job: 2 });
  const other = new Visitor(guest.world, { name: '同伴' });
  guest.world.carryOutOrders({
    peace: true,
    place: { account: '同伴', map: 'cave', x: beast.x, y: beast.y + 2 },
    hurt: { power: 50 },
  });
  guest.ask(CM.H5ATTACKMODE, { record: mode });
  const meant = healed === '同伴' ? other : guest;
  const before = hpOf(guest, meant.id);
  guest.cast(2, locked === 'a monster' ? beast : other);
  const fire = guest.last(SM.MAGICFIRE);
  expect([fire.param, fire.tag, fire.body.status]).toEqual([meant.x, meant.y, meant.id]);
  expect(hpOf(guest, meant.id)).toBeGreaterThan(before);
});

test.each([
  ['a healing spell', 2],
  ['a protective spell', 14],
])('%s aimed at a recent attacker helps the caster instead', (_name, magic) => {
  const { guest, beast } = hunter('chief', { job: 2, level: 60 });
  const { world } = guest;
  const bully = new Visitor(world, { name: '恶人' });
  world.carryOutOrders({ peace: true, place: { account: '恶人', map: 'cave', x: guest.x, y: guest.y - 1 } });
  bully.ask(CM.H5ATTACKMODE, { record: ALL });
  bully.ask(CM.HIT, { tag: DOWN });
  // Both have fought somebody else since.
  const chief = fighterOf(guest, beast.id);
  for (const { id } of [guest, bully]) fighterOf(guest, id).takeDamage(1, chief);
  const helped = () => [guest.cast(magic, bully), guest.last(SM.MAGICFIRE).body.status];
  expect(helped()).toEqual(['+GOOD!', guest.id]);
  world.advanceClock(11_000);
  expect(helped()).toEqual(['+GOOD!', bully.id]);
});

test('a monster can be paralysed again as soon as the first paralysis has ended', () => {
  const { guest, beast } = hunter('chief', { job: 2, level: 60 });
  const BIND = 16;
  guest.player.role.parts?.play.skills.push({ id: BIND, level: 3, train: 0, key: 0 });
  guest.world.carryOutOrders({ peace: true });
  const isHeld = () => guest.world.realm.actors.get(beast.id)?.conditions.has('paralysed');
  guest.cast(BIND, beast);
  guest.world.advanceClock(8100);
  expect(isHeld()).toBe(false);
  guest.cast(BIND, beast);
  expect(isHeld()).toBe(true);
});

test('a player who is paralysed again and again by several others can still strike in between', () => {
  const { guest: fighter } = hunter('chief', { level: 60 });
  fighter.world.carryOutOrders({ peace: true });
  const [STUN, BIND] = [20, 16];
  const foes = [1, 1, 2].map((job, i) => new Visitor(fighter.world, { name: `敌人${i}`, job, level: 60 }));
  for (const { player } of foes) {
    fighter.world.carryOutOrders({ place: { account: player.account.name, map: 'cave', x: fighter.x, y: fighter.y } });
    player.role.parts?.play.skills.push({ id: BIND, level: 3, train: 0, key: 0 });
  }
  const blows: number[] = [0];
  for (let now = 0; now < 60_000; now += 100) {
    for (const foe of foes) foe.cast(foe.player.role.job === 2 ? BIND : STUN, fighter);
    fighter.ask(CM.HIT, { tag: DOWN });
    if (fighter.replies.at(-1) === '+GOOD!') blows.push(now);
    fighter.world.advanceClock(100);
    fighter.world.carryOutOrders({ hurt: { power: -1000 } });
  }
  const pauses = blows.map((at, i) => at - (blows[i - 1] ?? 0));
  // Held for eight seconds at most, then free for four.
  expect(Math.max(...pauses)).toBeLessThan(9000);
  expect(blows.length).toBeGreaterThan(15);
});

test('a spell cast from inside the safe area costs magic only if it hurts somebody', () => {
  const guest = new Visitor(createWorld({ seed: 'practice', faults }), { job: 1, level: 60 });
  guest.world.carryOutOrders({ peace: true, place: { map: 'town', x: 50, y: 51 }, hunt: { kind: 'chief' } });
  const beast = guest.findActor(monsters.chief.name);
  guest.world.carryOutOrders({ place: { x: 50, y: 46 } });
  const { parts } = guest.player.role;
  const mp = () => {
    guest.world.savePositions();
    return parts?.place.mp ?? 0;
  };
  const full = mp();
  expect([guest.cast(33, { id: 0, x: 50, y: 42 }), mp()]).toEqual(['+GOOD!', full]);
  guest.world.advanceClock(1000);
  expect(guest.cast(33, { ...beast, id: 0 })).toBe('+GOOD!');
  expect(mp()).toBeLessThan(full);
});

test('poison stops hurting a player who has reached the safe area', () => {
  const guest = new Visitor(undefined, { job: 2 });
  const other = new Visitor(guest.world, { name: '逃跑的人' });
  const place = (y: number) => guest.world.carryOutOrders({ place: { account: '逃跑的人', map: 'town', x: 50, y } });
  guest.world.carryOutOrders({ peace: true, give: { items: { 灰色药粉: 1 } }, place: { map: 'town', x: 50, y: 52 } });
  const hits = () => other.all(SM.STRUCK).filter(({ record }) => record === other.id).length;
  guest.ask(CM.H5ATTACKMODE, { record: 0 });
  guest.cast(6, other);
  guest.world.advanceClock(5000);
  expect(hits()).toBe(2);
  place(44);
  guest.world.advanceClock(5000);
  expect(hits()).toBe(2);
});

test('a teleport spell is refused if the player could not stand on the chosen cell', () => {
  const guest = new Visitor(createWorld({ seed: 'leap', faults }), { job: 2, level: 60 });
  const leap = (x: number, y: number) => {
    guest.world.advanceClock(1500);
    return guest.cast(107, { id: 0, x, y });
  };
  guest.world.carryOutOrders({ peace: true });
  const replies: (string | undefined)[] = [];
  for (let x = 20; x < 80; x += 4) {
    for (const y of [20, 35, 50, 65]) {
      const from = { x: x - 6, y };
      if (!canStand(town, from.x, y)) continue;
      guest.world.carryOutOrders({ place: { map: 'town', ...from } });
      const reply = leap(x, y);
      expect([x, y, reply]).toEqual([x, y, canStand(town, x, y) ? '+GOOD!' : '+FAIL!']);
      if (reply === '+FAIL!') {
        expect(guest).toMatchObject(from);
        expect(guest.last(SM.SYSMESSAGE).decodeText()).toBe('法术到不了那里。');
      }
      if (reply === '+GOOD!') {
        expect([guest.step(1, 0), guest.step(0, 1), guest.step(-1, 0), guest.step(0, -1)]).toContain('+GOOD!');
      }
      replies.push(reply);
    }
  }
  expect(new Set(replies).size).toBe(2);
  guest.world.carryOutOrders({ place: { x: 50, y: 44 } });
  expect(leap(50, 60)).toBe('+FAIL!');
});

test('an area spell hits the chosen place, not the locked target elsewhere', () => {
  const { guest, beast } = hunter('chief', { job: 1 });
  const before = hpOf(guest, beast.id);
  guest.cast(33, { id: beast.id, x: beast.x, y: beast.y - 6 });
  expect(hpOf(guest, beast.id)).toBe(before);
  guest.world.advanceClock(1000);
  guest.cast(33, beast);
  const after = hpOf(guest, beast.id);
  expect(after).toBeLessThan(before);
  const friend = new Visitor(guest.world, { name: '同伴' });
  guest.world.carryOutOrders({ place: { account: '同伴', map: 'cave', x: beast.x, y: beast.y - 3 } });
  guest.world.advanceClock(1000);
  guest.cast(33, { ...beast, id: friend.id });
  expect(hpOf(guest, beast.id)).toBeLessThan(after);
  const isToldOfSparing = () => guest.all(SM.SYSMESSAGE).some(({ body }) => body === '现在不能攻击对方。');
  expect(isToldOfSparing()).toBe(false);
  guest.world.advanceClock(1000);
  guest.cast(33, friend);
  expect(isToldOfSparing()).toBe(true);
});

test('a teleport spell keeps the player on the same map and is shown to players nearby', () => {
  const { guest } = hunter('chief', { job: 1 });
  const other = new Visitor(guest.world, { name: '看客' });
  guest.world.carryOutOrders({ place: { account: '看客', map: 'cave', x: guest.x, y: guest.y } });
  const maps = guest.all(SM.CHANGEMAP).length;
  const from = { tag: guest.x, series: guest.y };
  guest.cast(21, guest);
  expect(other.last(SM.SPACEMOVE_HIDE)).toMatchObject({ record: guest.id, ...from });
  expect(guest.all(SM.CHANGEMAP)).toHaveLength(maps);
  expect(guest.last(SM.SPACEMOVE_SHOW)).toMatchObject({ record: guest.id, param: guest.x, tag: guest.y });
  expect(guest.replies.at(-1)).toBe('+GOOD!');
});

test('a Taoist who has used up all charms is told who sells new ones', () => {
  const { guest, beast } = hunter('chief', { job: 2, level: 20 });
  guest.world.carryOutOrders({ peace: true });
  const CHARM = 13;
  const charm = guest.player.role.parts?.items.bag.find(({ name }) => name === '护身符');
  if (!charm) throw new Error('he has none');
  charm.dura = 100;
  const told = () => guest.all(SM.SYSMESSAGE).filter(({ body }) => /护身符.*药铺/.test(body)).length;
  expect([guest.cast(CHARM, beast), told()]).toEqual(['+GOOD!', 1]);
  guest.world.advanceClock(3000);
  expect([guest.cast(CHARM, beast), told()]).toEqual(['+FAIL!', 2]);
});

test('green poison hurts a monster for a limited time', () => {
  const { guest, beast } = hunter('chief', { job: 2 });
  guest.world.carryOutOrders({ peace: true });
  const start = hpOf(guest, beast.id);
  guest.world.carryOutOrders({ give: { items: { 灰色药粉: 1 } } });
  guest.cast(6, beast);
  expect(guest.last(SM.POISON_DECHEALTH).record).toBe(beast.id);
  expect(guest.last(SM.CHARSTATUSCHANGED)).toMatchObject({ record: beast.id, tag: 0x8000 });
  guest.world.carryOutOrders({ place: { map: 'cave', x: 20, y: 15 } });
  guest.world.advanceClock(9000);
  const bled = hpOf(guest, beast.id);
  expect(bled).toBeLessThan(start);
  guest.world.advanceClock(30_000);
  const states = guest.all(SM.CHARSTATUSCHANGED).filter(({ record }) => record === beast.id);
  expect(states.at(-1)).toMatchObject({ tag: 0 });
});

test('a monster with red poison in it loses more health to a blow', () => {
  const { guest, beast } = hunter('chief', { job: 2 });
  const chief = fighterOf(guest, beast.id);
  const lost = () => {
    const { hp } = chief;
    chief.takeDamage(100, undefined);
    return hp - chief.hp;
  };
  const before = lost();
  // The spell takes the first powder in the bag. In this order it is the one for red poison.
  guest.player.role.parts?.items.bag.reverse();
  guest.cast(6, beast);
  expect(lost()).toBeGreaterThan(before);
});

test('a fire wall hurts a monster that stands in it, and goes out after a while', () => {
  const { guest, beast } = hunter('chief', { job: 1 });
  guest.cast(22, beast);
  const fires = guest.all(SM.SHOWEVENT);
  expect(fires.map(({ series }) => series)).toEqual([5, 5, 5, 5, 5]);
  const hurt = guest.all(SM.STRUCK).length;
  guest.world.advanceClock(2100);
  expect(
    guest
      .all(SM.STRUCK)
      .slice(hurt)
      .some(({ record }) => record === beast.id),
  ).toBe(true);
  guest.world.advanceClock(20_000);
  expect(guest.all(SM.HIDEEVENT)).toHaveLength(5);
});

test('a fire wall follows the locked monster by one step, but otherwise burns where it was aimed', () => {
  const burntRows = [1, 2].map((cellsAbove) => {
    const { guest, beast } = hunter('chief', { job: 1 });
    guest.cast(22, { ...beast, y: beast.y - cellsAbove });
    const [middle] = guest.all(SM.SHOWEVENT);
    return beast.y - (middle?.tag ?? 0);
  });
  expect(burntRows).toEqual([0, 2]);
});

test('a summoned pet fights for its player, who gains experience from its kills', () => {
  const { guest } = hunter('wolf', { job: 2, level: 60 });
  guest.cast(17, { id: 0, x: guest.x, y: guest.y });
  // It comes back with its player.
  guest.world.leave(guest.player);
  guest.received.length = 0;
  guest.world.enter(guest.player);
  guest.ask(CM.NOTICE_REPLY);
  const pet = guest.findActor(`${guest.player.role.name}的宝宝`);
  // A second pet of the same kind is refused.
  expect(guest.cast(17, { id: 0, x: guest.x, y: guest.y })).toBe('+FAIL!');
  guest.world.advanceClock(60_000);
  expect(guest.all(SM.HIT).some(({ record }) => record === pet.id)).toBe(true);
  expect(guest.all(SM.WINEXP).length).toBeGreaterThan(0);
});

test('a skill book teaches its skill only once, and only to the right job', () => {
  const guest = new Visitor(undefined, { level: 40 });
  for (const name of ['开天斩', '天火术', '开天斩']) {
    guest.world.carryOutOrders({ give: { items: { [name]: 1 } } });
    const book = new DataView(Uint8Array.from(guest.last(SM.ADDITEM).decode()).buffer).getInt32(258, true);
    guest.ask(CM.EAT, { record: book });
  }
  expect(guest.all(SM.ADDMAGIC).map((news) => TClientMagic.read(news.decode()).Def.sMagicName)).toEqual(['开天斩']);
  expect(guest.all(SM.EAT_FAIL)).toHaveLength(2);
});

test('a boar gives meat only when it is dead, and only once', () => {
  const { guest, beast } = hunter('boar', { level: 60 });
  const cut = () => guest.ask(CM.BUTCH, { record: beast.id, param: guest.x, tag: guest.y, series: DOWN });
  cut();
  guest.world.carryOutOrders({ place: { x: beast.x, y: beast.y - 1 } });
  for (let blow = 0; blow < 20; blow++) guest.ask(CM.HIT, { tag: DOWN });
  expect(guest.last(SM.DEATH).record).toBe(beast.id);
  for (let tries = 0; tries < 2; tries++) cut();
  expect(guest.all(SM.ADDITEM)).toHaveLength(1);
});

test('a hero on guard leaves his post when his player goes to another map', () => {
  const { guest } = hunter();
  const { world } = guest;
  world.carryOutOrders({ peace: true, place: { map: 'town', x: 50, y: 40 } });
  guest.ask(CM.HEROLOGON);
  const { record: hero } = guest.last(SM.HEROLOGON_OK);
  const distance = () => {
    const at = guest.received.findLast(
      ({ ident, record }) => record === hero && (ident === SM.TURN || ident === SM.WALK),
    );
    return Math.max(Math.abs((at?.param ?? 0) - guest.x), Math.abs((at?.tag ?? 0) - guest.y));
  };
  const leave = (place: object) => {
    world.carryOutOrders({ place });
    world.advanceClock(8000);
    return distance();
  };
  guest.ask(CM.HEROPROTECT, { param: 47, tag: 40 });
  expect(leave({ x: 53, y: 40 })).toBe(6);
  expect(leave({ map: 'cave', x: 26, y: 21 })).toBeLessThan(3);
  expect(leave({ x: 26, y: 14 })).toBeLessThan(3);
});

test('a player can step onto the cell of another one, but not if he may fight him', () => {
  const player = new Visitor(undefined, { name: '甲' });
  new Visitor(player.world, { name: '乙' });
  const replies = [ALL, PEACE].map((mode) => {
    player.ask(CM.H5ATTACKMODE, { record: mode });
    for (const [account, y] of [
      ['甲', 53],
      ['乙', 52],
    ] as const)
      player.world.carryOutOrders({ place: { account, map: 'town', x: 50, y } });
    return player.step(0, -1);
  });
  expect(replies).toEqual(['+FAIL!', '+GOOD!']);
});
