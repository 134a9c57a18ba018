/** What each skill shows, by its effect number and magic id: rows of "json/skill.json" before their pictures are numbered. */
export interface Skill {
  effect: number;
  id: number;
  name: string;
  /** 0 single target, 1 area, 3 cure, 4 summons, 5 none of these, 6 moves the caster. */
  mode: 0 | 1 | 3 | 4 | 5 | 6;
  /** Names of the films for caster, flight and impact. */
  self?: FilmName;
  fly?: FilmName;
  hit?: FilmName;
}

export type FilmName =
  | 'powerBlow'
  | 'thrust'
  | 'crescent'
  | 'fireBlow'
  | 'thunderBlow'
  | 'castFire'
  | 'castIce'
  | 'castBolt'
  | 'castHoly'
  | 'castSpirit'
  | 'fireball'
  | 'fireBurst'
  | 'repel'
  | 'fireLine'
  | 'lightRay'
  | 'lightning'
  | 'fireWall'
  | 'explosion'
  | 'hail'
  | 'shell'
  | 'teleport'
  | 'heal'
  | 'poison'
  | 'poisonHit'
  | 'charm'
  | 'charmHit'
  | 'summon'
  | 'hide'
  | 'darkBall'
  | 'darkBurst';

export const skills: readonly Skill[] = [
  { effect: 5, id: 7, name: '攻杀剑术', mode: 5, self: 'powerBlow' },
  { effect: 13, id: 12, name: '穿云剑术', mode: 5, self: 'thrust' },
  { effect: 23, id: 25, name: '弧光剑术', mode: 5, self: 'crescent' },
  { effect: 24, id: 26, name: '焚云剑法', mode: 5, self: 'fireBlow' },
  { effect: 25, id: 27, name: '猛力冲撞', mode: 5 },
  { effect: 38, id: 43, name: '龙影剑法', mode: 5, self: 'thunderBlow' },
  { effect: 53, id: 76, name: '逐日剑法', mode: 5, self: 'fireBlow' },
  { effect: 1, id: 1, name: '飞焰术', mode: 0, self: 'castFire', fly: 'fireball', hit: 'fireBurst' },
  { effect: 6, id: 8, name: '推山火环', mode: 5, self: 'repel' },
  { effect: 7, id: 9, name: '焰行术', mode: 1, self: 'castFire', fly: 'fireLine' },
  { effect: 8, id: 10, name: '疾光电影', mode: 1, self: 'lightRay' },
  { effect: 9, id: 11, name: '引雷术', mode: 0, self: 'castBolt', hit: 'lightning' },
  { effect: 19, id: 21, name: '瞬移术', mode: 6, self: 'teleport' },
  { effect: 20, id: 22, name: '焰墙术', mode: 1, self: 'castFire', hit: 'fireWall' },
  { effect: 21, id: 23, name: '爆裂火焰', mode: 1, self: 'castFire', hit: 'explosion' },
  { effect: 29, id: 31, name: '魔法盾', mode: 5, self: 'castIce', fly: 'shell' },
  { effect: 31, id: 33, name: '冰咆哮', mode: 1, self: 'castIce', hit: 'hail' },
  { effect: 2, id: 2, name: '治愈术', mode: 3, self: 'castHoly', hit: 'heal' },
  { effect: 27, id: 29, name: '群体治疗术', mode: 3, self: 'castHoly', hit: 'heal' },
  { effect: 3, id: 4, name: '精神力战法', mode: 5 },
  { effect: 4, id: 6, name: '施毒术', mode: 5, self: 'poison', hit: 'poisonHit' },
  { effect: 10, id: 13, name: '灵魂火符', mode: 0, self: 'castSpirit', fly: 'charm', hit: 'charmHit' },
  { effect: 15, id: 17, name: '召唤骷髅', mode: 4, self: 'summon' },
  { effect: 16, id: 18, name: '隐身术', mode: 5, self: 'hide' },
  // How others vanish by teleport, and what monsters throw.
  { effect: 19, id: 4, name: '传送', mode: 5, self: 'teleport' },
  { effect: 29, id: 58, name: '护体真气', mode: 5, self: 'castHoly', fly: 'shell' },
  ...[999, 1000, 1001, 1002, 1003].map(
    (number): Skill => ({
      effect: number,
      id: number,
      name: `妖术${number - 998}`,
      mode: 5,
      fly: 'darkBall',
      hit: 'darkBurst',
    }),
  ),
];
