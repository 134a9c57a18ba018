import { dresses, weapons, wingNumber } from '../data/cast';
import { type Cell, town } from '../data/maps';
import { titleLooks } from '../data/titles';
import { say } from '../social/speech';
import { Actor } from './actor';
import { STEP } from './creature';
import { ahead, distance, towards } from './directions';
import { playerLook } from './looks';
import type { Realm } from './realm';

const TALKS = 12;

interface Traveller {
  name: string;
  job: number;
  sex: number;
  dress: number;
  weapon: number;
  wings?: number;
  title?: string;
  /** Where he strolls, from one to the next. */
  way: readonly Cell[];
  lines: readonly string[];
}

const travellers: readonly Traveller[] = [
  {
    ...{ name: '云中鹤', job: 0, sex: 0, dress: dresses.龙鳞甲, weapon: weapons.流云剑, wings: wingNumber },
    title: '青溪勇士',
    way: [
      { x: 48, y: 44 },
      { x: 54, y: 39 },
      { x: 50, y: 36 },
      { x: 45, y: 39 },
    ],
    lines: ['有人一起去枯骨洞吗？', '桥北的蛮山巨汉可不好惹。', '收铁剑，带价来。', '今天天气真好。'],
  },
  {
    ...{ name: '小药仙', job: 2, sex: 1, dress: dresses.清风道袍, weapon: weapons.木剑 },
    way: [
      { x: 52, y: 44 },
      { x: 50, y: 50 },
      { x: 56, y: 40 },
    ],
    lines: ['小红药用完了，得回药铺一趟。', '那边的鹿跑得真快。', '新来的朋友，先去和镇长聊聊吧。'],
  },
];

/** Another player, as far as anyone can tell. */
class Stroller extends Actor {
  private nextAt = 0;
  private goal = 0;

  constructor(
    private readonly realm: Realm,
    private readonly traveller: Traveller,
  ) {
    const start = traveller.way[0] ?? town.start;
    const { name, title, wings = 0 } = traveller;
    const medal = title && { text: title, icon: titleLooks(title) };
    const look = playerLook({ ...traveller, title: medal || undefined, wDressEffType: wings });
    const facts = { name, map: town, look, level: 36, maxHp: 620 };
    super(realm.newId(), { ...facts, ...start });
  }

  override get crossable() {
    return true;
  }

  override act() {
    if (this.realm.now < this.nextAt) return;
    const { realm, traveller } = this;
    this.nextAt = realm.now + STEP;
    const goal = traveller.way[this.goal];
    if (goal && distance(this, goal) > 0 && this.stepTo(goal)) return;
    this.goal = (this.goal + 1) % traveller.way.length;
    this.nextAt += realm.dice(6000);
    const line = realm.dice(TALKS) < 5 && realm.pick(traveller.lines);
    if (line) say(realm, this, line);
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
