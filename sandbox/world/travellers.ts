import { champions } from '../character/champions.data';
import { dresses, weapons, wingNumber } from '../data/cast';
import { type Cell, town } from '../data/maps';
import { titleLooks } from '../data/titles';
import { type Listener, say, shout } from '../social/speech';
import { Actor } from './actor';
import { STEP_TIME } from './creature';
import { ahead, distance, towards } from './directions';
import { playerLook } from './looks';
import type { Realm } from './realm';

/** Of `WALKS` walks, `LINES` end with a line and one with a shout: more would bury what players say. */
const WALKS = 40;
const LINES = 5;
/** Distance in cells at which he greets a player, and milliseconds until he greets the same one again. */
const GREETS = 4;
const FORGETS = 300_000;
/** Most cells between him and the actor whom he follows. */
const COMPANY = 2;

interface Traveller {
  name: string;
  job: number;
  sex: number;
  dress: number;
  weapon: number;
  wings?: number;
  title?: string;
  /** Cells between which he strolls, in this order. */
  way: readonly Cell[];
  lines: readonly string[];
  /** Lines that he shouts to the whole world. */
  calls: readonly string[];
  /** His answers to whispers that contain a word. The last one fits any whisper. */
  answers: readonly (readonly [word: string, answer: string])[];
}

const travellers: readonly Traveller[] = [
  {
    name: '云中鹤',
    job: 0,
    sex: 0,
    dress: dresses.龙鳞甲,
    weapon: weapons.流云剑,
    wings: wingNumber,
    title: '青溪勇士',
    way: [
      { x: 48, y: 44 },
      { x: 54, y: 39 },
      { x: 50, y: 36 },
      { x: 45, y: 39 },
    ],
    lines: ['有人一起去枯骨洞吗？', '洞里的蛮山巨汉可不好惹。', '今天天气真好。'],
    calls: ['收铁剑，带价来！', '枯骨洞缺一名道士，有意者密我。'],
    answers: [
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
    way: [
      { x: 52, y: 44 },
      { x: 50, y: 50 },
      { x: 56, y: 40 },
    ],
    lines: ['小红药用完了，得回药铺一趟。', '那边的鹿跑得真快。', '新来的朋友，先去和引路人聊聊吧。'],
    calls: ['代配毒药粉，药材自备！'],
    answers: [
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
    way: [
      { x: 60, y: 47 },
      { x: 62, y: 41 },
    ],
    lines: ['队里还有空位，想来的说一声。', '人多好办事。'],
    calls: ['组队打猎，来者不拒！'],
    answers: [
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
    way: [
      { x: 61, y: 48 },
      { x: 63, y: 42 },
    ],
    lines: ['等等我呀！', '蓝药又不够了。'],
    calls: ['收小蓝药，多多益善！'],
    answers: [['', '我跟着陆大哥走，有事问他吧。']],
  },
];

/** A simulated player, who looks and behaves like a real one. */
export class Stroller extends Actor implements Listener {
  /** The actor whom he follows, as long as they are on one map. */
  leader: Actor | undefined;
  private nextAt = 0;
  private goalIndex = 0;
  private lastLine = '';
  /** When he greeted each player last, by actor id. */
  private readonly greeted = new Map<number, number>();

  constructor(
    private readonly realm: Realm,
    readonly traveller: Traveller,
  ) {
    const start = traveller.way[0] ?? town.start;
    const { name, title, wings = 0 } = traveller;
    const medal = title ? { text: title, icon: titleLooks(title) } : undefined;
    const look = playerLook({ ...traveller, title: medal, wDressEffType: wings });
    const level = champions.find((one) => one.name === name)?.level ?? 1;
    const facts = { name, map: town, look, level, maxHp: 620 };
    super(realm.newId(), { ...facts, ...start });
  }

  override get crossable() {
    return true;
  }

  override act() {
    if (this.realm.now < this.nextAt) return;
    const { realm, traveller } = this;
    this.nextAt = realm.now + STEP_TIME;
    this.greet();
    if (this.leader?.map === this.map) {
      if (distance(this, this.leader) > COMPANY) this.stepTo(this.leader);
      return;
    }
    const goal = traveller.way[this.goalIndex];
    if (goal && distance(this, goal) > 0 && this.stepTo(goal)) return;
    this.goalIndex = (this.goalIndex + 1) % traveller.way.length;
    this.nextAt += realm.dice(6000);
    const chance = realm.dice(WALKS);
    if (chance < LINES) {
      const newLines = traveller.lines.filter((line) => line !== this.lastLine);
      this.lastLine = realm.pick(newLines) ?? '';
      say(realm, this, this.lastLine);
    } else if (chance === LINES) shout(realm, this, realm.pick(traveller.calls) ?? '');
  }

  private greet() {
    const { realm, greeted } = this;
    for (const one of realm.watchers) {
      if (one.map !== this.map || distance(this, one) > GREETS) continue;
      const greetedAt = greeted.get(one.id);
      if (greetedAt !== undefined && realm.now - greetedAt < FORGETS) continue;
      greeted.set(one.id, realm.now);
      say(realm, this, `${one.name}，你好！`);
    }
  }

  answer(text: string) {
    return this.traveller.answers.find(([word]) => text.includes(word))?.[1] ?? '';
  }

  /** Runs where the way is long, walks where it is short; false when something stands in the way. */
  private stepTo(goal: Cell): boolean {
    const dir = towards(this, goal);
    const near = ahead(this, dir);
    if (!this.realm.isFree(this.map, near)) return false;
    const far = ahead(this, dir, 2);
    const runs = distance(this, goal) > 3 && this.realm.isFree(this.map, far);
    this.dir = dir;
    Object.assign(this, runs ? far : near);
    this.realm.tell(this, this.appearance(runs ? 'RUN' : 'WALK'));
    return true;
  }
}

export function settleTravellers(realm: Realm) {
  for (const traveller of travellers) realm.add(new Stroller(realm, traveller));
}
