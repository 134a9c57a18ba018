import { champions } from '../character/champions.data';
import { dresses, WING_NUMBER, weapons } from '../data/cast';
import { type Cell, town } from '../data/maps';
import { titlePictureNumber } from '../data/titles';
import { sayNearby, shoutToAll, type TalkingActor } from '../social/chat-messages';
import { Actor } from './actor';
import { STEP_MS } from './creature';
import { cellAhead, directionTo, distance } from './directions';
import { playerLook } from './looks';
import type { Realm } from './realm';

/** For each shout so many walks, of which so many end with a remark: more would bury what players say. */
const WALKS_PER_SHOUT = 40;
const REMARKS_PER_SHOUT = 5;
/** Distance in cells at which he greets a player, and milliseconds until he greets the same one again. */
const GREETING_CELLS = 4;
const GREETING_PAUSE_MS = 300_000;
/** Most cells between him and the actor whom he follows. */
const LEADER_DISTANCE_CELLS = 2;
/** Farther ways he runs. */
const MAX_WALK_CELLS = 3;
const MAX_PAUSE_MS = 6000;

interface SimulatedPlayerProfile {
  name: string;
  job: number;
  sex: number;
  dress: number;
  weapon: number;
  wings?: number;
  title?: string;
  /** Cells between which he strolls, in this order. */
  route: readonly Cell[];
  remarks: readonly string[];
  /** Lines that he shouts to the whole world. */
  shouts: readonly string[];
  /** His answers to whispers that contain a word. The last one fits any whisper. */
  whisperAnswers: readonly (readonly [word: string, answer: string])[];
}

const profiles: readonly SimulatedPlayerProfile[] = [
  {
    name: '云中鹤',
    job: 0,
    sex: 0,
    dress: dresses.龙鳞甲,
    weapon: weapons.流云剑,
    wings: WING_NUMBER,
    title: '青溪勇士',
    route: [
      { x: 48, y: 44 },
      { x: 54, y: 39 },
      { x: 50, y: 36 },
      { x: 45, y: 39 },
    ],
    remarks: ['有人一起去枯骨洞吗？', '洞里的蛮山巨汉可不好惹。', '今天天气真好。'],
    shouts: ['收铁剑，带价来！', '枯骨洞缺一名道士，有意者密我。'],
    whisperAnswers: [
      ['你好', '你好！在青溪镇，有事尽管问我。'],
      ['剑', '铁剑我出八百金币，镇中面谈。'],
      ['洞', '枯骨洞在北边，过了桥一直走就到。'],
      ['', '我正忙着赶路，回头再聊。'],
    ],
  },
  {
    name: '小药仙',
    job: 2,
    sex: 1,
    dress: dresses.清风道袍,
    weapon: weapons.木剑,
    route: [
      { x: 52, y: 44 },
      { x: 50, y: 50 },
      { x: 56, y: 40 },
    ],
    remarks: ['小红药用完了，得回药铺一趟。', '那边的鹿跑得真快。', '新来的朋友，先去和引路人聊聊吧。'],
    shouts: ['代配毒药粉，药材自备！'],
    whisperAnswers: [
      ['你好', '你好呀，要不要尝尝我新配的药？'],
      ['药', '小红药去药铺买就好，我配的是给高手喝的。'],
      ['', '嗯嗯，我记下了。'],
    ],
  },
  {
    name: '陆行舟',
    job: 0,
    sex: 0,
    dress: dresses.重锁铠,
    weapon: weapons.铁剑,
    route: [
      { x: 60, y: 47 },
      { x: 62, y: 41 },
    ],
    remarks: ['队里还有空位，想来的说一声。', '人多好办事。'],
    shouts: ['组队打猎，来者不拒！'],
    whisperAnswers: [
      ['队', '在“组队”里找到我的队伍，点申请就行。'],
      ['', '有话当面说，我就在镇东头。'],
    ],
  },
  {
    name: '柳依依',
    job: 1,
    sex: 1,
    dress: dresses.星纹法袍,
    weapon: weapons.木剑,
    route: [
      { x: 61, y: 48 },
      { x: 63, y: 42 },
    ],
    remarks: ['等等我呀！', '蓝药又不够了。'],
    shouts: ['收小蓝药，多多益善！'],
    whisperAnswers: [['', '我跟着陆大哥走，有事问他吧。']],
  },
];

/** A simulated player, who looks and behaves like a real one. */
export class SimulatedPlayer extends Actor implements TalkingActor {
  /** The actor whom he follows, as long as they are on one map. */
  leader: Actor | undefined;
  private nextActionAt = 0;
  private goalIndex = 0;
  private lastRemark = '';
  /** When he greeted each player last, by actor id. */
  private readonly greetedAt = new Map<number, number>();

  constructor(
    private readonly realm: Realm,
    readonly profile: SimulatedPlayerProfile,
  ) {
    const start = profile.route[0] ?? town.start;
    const { name, title, wings = 0 } = profile;
    const titleTag = title ? { text: title, icon: titlePictureNumber(title) } : undefined;
    const look = playerLook({ ...profile, title: titleTag, wDressEffType: wings });
    // Those in the rankings have the level that is shown there.
    const level = champions.find((champion) => champion.name === name)?.level ?? 1;
    const options = { name, map: town, look, level, maxHp: 620 };
    super(realm.newId(), { ...options, ...start });
  }

  override get letsPlayersPass() {
    return true;
  }

  /** Greets players, and follows his leader or walks along his route. Now and then he says something. */
  override act() {
    if (this.realm.now < this.nextActionAt) return;
    const { realm, profile } = this;
    this.nextActionAt = realm.now + STEP_MS;
    this.greet();
    if (this.leader?.map === this.map) {
      if (distance(this, this.leader) > LEADER_DISTANCE_CELLS) this.stepTowards(this.leader);
      return;
    }
    const goal = profile.route[this.goalIndex];
    if (goal && distance(this, goal) > 0 && this.stepTowards(goal)) return;
    this.goalIndex = (this.goalIndex + 1) % profile.route.length;
    this.nextActionAt += realm.randomInt(MAX_PAUSE_MS);
    // A few walks end with a remark, and very few with a shout.
    const roll = realm.randomInt(WALKS_PER_SHOUT);
    if (roll < REMARKS_PER_SHOUT) {
      const newRemarks = profile.remarks.filter((remark) => remark !== this.lastRemark);
      this.lastRemark = realm.pickRandom(newRemarks) ?? '';
      sayNearby(realm, this, this.lastRemark);
    } else if (roll === REMARKS_PER_SHOUT) shoutToAll(realm, this, realm.pickRandom(profile.shouts) ?? '');
  }

  /** Says hello to players who come near, but not to the same one again and again. */
  private greet() {
    const { realm, greetedAt } = this;
    for (const player of realm.onlinePlayers) {
      if (player.map !== this.map || distance(this, player) > GREETING_CELLS) continue;
      const lastGreetedAt = greetedAt.get(player.id);
      if (lastGreetedAt !== undefined && realm.now - lastGreetedAt < GREETING_PAUSE_MS) continue;
      greetedAt.set(player.id, realm.now);
      sayNearby(realm, this, `${player.name}，你好！`);
    }
  }

  answer(text: string) {
    return this.profile.whisperAnswers.find(([word]) => text.includes(word))?.[1] ?? '';
  }

  /** Runs where the way is long, walks where it is short; false when something stands in the way. */
  private stepTowards(goal: Cell): boolean {
    const dir = directionTo(this, goal);
    const nextCell = cellAhead(this, dir);
    if (!this.realm.isFree(this.map, nextCell)) return false;
    const secondCell = cellAhead(this, dir, 2);
    const isRunning = distance(this, goal) > MAX_WALK_CELLS && this.realm.isFree(this.map, secondCell);
    this.dir = dir;
    Object.assign(this, isRunning ? secondCell : nextCell);
    this.realm.broadcastToOthers(this, this.messageWithLook(isRunning ? 'RUN' : 'WALK'));
    return true;
  }
}

export function spawnSimulatedPlayers(realm: Realm) {
  for (const profile of profiles) realm.add(new SimulatedPlayer(realm, profile));
}
