const DIRECTIONS = 8;

interface Action {
  start: number;
  frame: number;
  skip: number;
  ftime: number;
}

/** Actions one after the other, each with a run of frames for every direction. */
function actions(runs: Readonly<Record<string, readonly [frame: number, ftime: number]>>, directions = DIRECTIONS) {
  const table: Record<string, Action> = {};
  let start = 0;
  for (const [name, [frame, ftime]] of Object.entries(runs)) {
    table[name] = { start, frame, skip: 0, ftime };
    start += frame * directions;
  }
  return table;
}

/** A look of a player has 600 frames. */
const human = actions({
  ActStand: [4, 200],
  ActWalk: [6, 90],
  ActRun: [6, 90],
  ActRushLeft: [3, 120],
  ActRushRight: [3, 120],
  ActWarMode: [1, 200],
  ActHit: [6, 85],
  ActHeavyHit: [6, 90],
  ActBigHit: [8, 70],
  ActFireHitReady: [6, 70],
  ActSpell: [6, 60],
  ActSitdown: [2, 300],
  ActStruck: [3, 70],
  ActDie: [4, 120],
});

/** The smallest gap between two looks of monsters is 230 frames. */
const moving = actions({
  ActStand: [4, 200],
  ActWalk: [6, 130],
  ActAttack: [6, 110],
  ActStruck: [2, 100],
  ActDie: [10, 120],
});
const { ActAttack, ActDie } = moving;
const monster = {
  ...moving,
  ActCritical: ActAttack,
  ActAttack2: ActAttack,
  // A body that lies there is the last picture of its fall.
  ActDeath: ActDie && { ...ActDie, start: ActDie.start + ActDie.frame - 1, frame: 1, skip: ActDie.frame - 1 },
};

/** NPCs look in three directions; most of them have 60 frames. */
const npc = actions({ ActStand: [4, 300], ActAttack: [10, 150] }, 3);

const monsters = [
  ...[9, 10, 11, 12, 13, 14, 15, 16, 17, 19, 20, 21, 22, 23, 24, 25, 26, 27, 28, 29, 30, 31, 32, 33, 34, 38, 39, 40],
  ...[42, 43, 44, 45, 56, 92, 102, 103, 104, 106, 107, 108, 109, 110, 112, 113, 114, 115, 151, 258, 264],
];
const npcs = [1, 35, 36, 37, 41, 46, 50, 60, 101, 210];

/** "json/objectconfig.json": where the pictures of an action lie in the pack of its look. */
export const frameTable = {
  HA: human,
  ...Object.fromEntries(monsters.map((model) => [`MA${model}`, monster])),
  MA155a: monster,
  ...Object.fromEntries(npcs.map((model) => [`MA${model}`, npc])),
};
