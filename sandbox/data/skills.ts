/** The animations of each skill. "json/skill.json" is made from them, with picture numbers in place of the names. */
export interface Skill {
  effect: number;
  id: number;
  name: string;
  /** 0 single target, 1 area, 3 cure, 4 summons, 5 none of these, 6 moves the caster. */
  mode: 0 | 1 | 3 | 4 | 5 | 6;
  /** Animations for caster, flight and impact. */
  self?: AnimationName;
  fly?: AnimationName;
  hit?: AnimationName;
}

export type AnimationName =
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
  | 'darkBurst'
  | 'skyBlow'
  | 'sunBlow'
  | 'throw'
  | 'flyingBlade'
  | 'bladeHit'
  | 'stamp'
  | 'quake'
  | 'breath'
  | 'vigour'
  | 'howl'
  | 'stun'
  | 'banish'
  | 'castWind'
  | 'whirlwind'
  | 'meteors'
  | 'thunderRing'
  | 'skyFire'
  | 'renewal'
  | 'summonFire'
  | 'poisonCloud'
  | 'charmStorm'
  | 'bonds'
  | 'healAll'
  | 'revive'
  | 'summonBeast'
  | 'magicWard'
  | 'armourWard'
  | 'hideAll'
  | 'insight'
  | 'shadowStep'
  | 'sacredShield';

export const skillAnimations: readonly Skill[] = [
  // Of warriors.
  { effect: 0, id: 3, name: '基本剑术', mode: 5 },
  { effect: 5, id: 7, name: '攻杀剑术', mode: 5, self: 'powerBlow' },
  { effect: 13, id: 12, name: '穿云刺杀', mode: 5, self: 'thrust' },
  { effect: 23, id: 25, name: '弧光半月', mode: 5, self: 'crescent' },
  { effect: 24, id: 26, name: '焚云烈火', mode: 5, self: 'fireBlow' },
  { effect: 38, id: 43, name: '龙影剑法', mode: 5, self: 'thunderBlow' },
  { effect: 43, id: 95, name: '开天斩', mode: 5, self: 'skyBlow' },
  { effect: 53, id: 76, name: '逐日剑法', mode: 5, self: 'sunBlow' },
  { effect: 25, id: 27, name: '猛力冲撞', mode: 6 },
  { effect: 65, id: 101, name: '回旋飞刃', mode: 5, self: 'throw', fly: 'flyingBlade', hit: 'bladeHit' },
  { effect: 66, id: 102, name: '裂地击', mode: 1, self: 'stamp', hit: 'quake' },
  { effect: 2, id: 103, name: '凝神吐纳', mode: 3, self: 'breath', hit: 'vigour' },
  { effect: 28, id: 104, name: '啸月唤狼', mode: 4, self: 'howl' },
  // Of wizards.
  { effect: 1, id: 1, name: '飞焰术', mode: 0, self: 'castFire', fly: 'fireball', hit: 'fireBurst' },
  { effect: 9, id: 11, name: '引雷术', mode: 0, self: 'castBolt', hit: 'lightning' },
  { effect: 18, id: 20, name: '镇魂术', mode: 5, self: 'castSpirit', hit: 'stun' },
  { effect: 30, id: 32, name: '驱邪术', mode: 0, self: 'castHoly', hit: 'banish' },
  { effect: 7, id: 9, name: '焰行术', mode: 1, self: 'castFire', fly: 'fireLine' },
  { effect: 8, id: 10, name: '疾光电影', mode: 1, self: 'lightRay' },
  { effect: 20, id: 22, name: '焰墙术', mode: 1, self: 'castFire', hit: 'fireWall' },
  { effect: 21, id: 23, name: '爆裂火焰', mode: 1, self: 'castFire', hit: 'explosion' },
  { effect: 31, id: 33, name: '冰咆哮', mode: 1, self: 'castIce', hit: 'hail' },
  { effect: 47, id: 45, name: '飓风破', mode: 1, self: 'castWind', hit: 'whirlwind' },
  { effect: 51, id: 52, name: '流星火雨', mode: 1, self: 'castFire', hit: 'meteors' },
  { effect: 71, id: 119, name: '雷环术', mode: 1, self: 'castBolt', hit: 'thunderRing' },
  { effect: 121, id: 121, name: '天火术', mode: 1, self: 'castFire', hit: 'skyFire' },
  { effect: 6, id: 8, name: '推山火环', mode: 5, self: 'repel' },
  { effect: 29, id: 31, name: '魔法盾', mode: 5, self: 'castIce', fly: 'shell' },
  { effect: 26, id: 21, name: '瞬移术', mode: 6, self: 'teleport' },
  { effect: 2, id: 105, name: '回元术', mode: 3, self: 'castHoly', hit: 'renewal' },
  { effect: 28, id: 106, name: '唤火灵', mode: 4, self: 'summonFire' },
  // Of Taoists.
  { effect: 3, id: 4, name: '精神力战法', mode: 5 },
  { effect: 10, id: 13, name: '灵魂火符', mode: 0, self: 'castSpirit', fly: 'charm', hit: 'charmHit' },
  { effect: 4, id: 6, name: '施毒术', mode: 0, self: 'poison', hit: 'poisonHit' },
  { effect: 46, id: 38, name: '漫天毒雾', mode: 1, self: 'poison', hit: 'poisonCloud' },
  { effect: 85, id: 85, name: '五行符阵', mode: 1, self: 'castSpirit', hit: 'charmStorm' },
  { effect: 14, id: 16, name: '缚灵阵', mode: 1, self: 'castSpirit', hit: 'bonds' },
  { effect: 2, id: 2, name: '治愈术', mode: 3, self: 'castHoly', hit: 'heal' },
  { effect: 27, id: 29, name: '群体治疗术', mode: 3, self: 'castHoly', hit: 'healAll' },
  { effect: 40, id: 57, name: '回魂术', mode: 3, self: 'castHoly', hit: 'revive' },
  { effect: 15, id: 17, name: '召唤骷髅', mode: 4, self: 'summon' },
  { effect: 28, id: 30, name: '召唤神兽', mode: 4, self: 'summonBeast' },
  { effect: 11, id: 14, name: '幽灵盾', mode: 5, self: 'castSpirit', fly: 'charm', hit: 'magicWard' },
  { effect: 12, id: 15, name: '神圣战甲术', mode: 5, self: 'castSpirit', fly: 'charm', hit: 'armourWard' },
  { effect: 16, id: 18, name: '隐身术', mode: 5, self: 'hide' },
  { effect: 17, id: 19, name: '云隐术', mode: 5, self: 'castSpirit', fly: 'charm', hit: 'hideAll' },
  { effect: 26, id: 28, name: '望气术', mode: 5, self: 'insight' },
  { effect: 72, id: 107, name: '移步换影', mode: 6, self: 'shadowStep' },
  // Teleports of others, shields that protect now and then, and what monsters throw.
  { effect: 19, id: 4, name: '传送', mode: 5, self: 'teleport' },
  { effect: 29, id: 58, name: '护身罡气', mode: 5, self: 'castHoly', fly: 'shell' },
  { effect: 0, id: 75, name: '护体神盾', mode: 5, self: 'sacredShield' },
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
