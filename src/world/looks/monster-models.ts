/** A model tells how many frames each action of a monster has. Races that are not listed have the model "MA19". */
const MODELS_BY_RACE: readonly (readonly [model: string, ...races: number[]])[] = [
  ...[9, 10, 11, 12, 13, 14, 15, 16, 56, 102, 103, 104, 106, 107, 108, 109, 110, 112, 113, 114, 115, 151].map(
    (race) => [`MA${race}`, race] as const,
  ),
  ['MA14', 17, 18, 23],
  ['MA15', 22],
  ['MA12', 24],
  ['MA92', 27, 29, 92, 150],
  ['MA17', 30, 31],
  ['MA24', 32],
  ['MA25', 33],
  ['MA30', 34, 90],
  ['MA31', 35],
  ['MA32', 36],
  ['MA20', 41, 42],
  ['MA21', 43],
  ['MA22', 47],
  ['MA23', 48, 49],
  ['MA28', 54],
  ['MA29', 55],
  ['MA33', 60, 61, 62, 70, 71, 72, 105, 116],
  ['MA34', 63],
  ['MA39', 75, 77],
  ['MA38', 76],
  ['MA40', 78],
  ['MA42', 80],
  ['MA43', 81],
  ['MA44', 83],
  ['MA45', 84, 85, 86, 87, 88, 89],
  ['MA27', 98],
  ['MA26', 99],
  ['MA155a', 155],
];

/** Models of NPCs by appearance; those that are not listed have "MA35". */
const MODELS_BY_NPC_APPEARANCE: typeof MODELS_BY_RACE = [
  ['MA36', 23, 44, 45, 46],
  ['MA37', 24, 25, 27, 32],
  ['MA41', 35, 36, 37, 38, 39, 40, 41, 48, 49, 50, 52, 53],
  ['MA46', 42, 43],
  ['MA50', 71],
  ['MA60', 99, 102, 304, 305, 306, 309],
  ['MA1', 100],
  ['MA101', 101],
  ['MA210', 310],
];

const mapModels = (models: typeof MODELS_BY_RACE) =>
  new Map(models.flatMap(([model, ...numbers]) => numbers.map((number) => [number, model] as const)));
const modelByRace = mapModels(MODELS_BY_RACE);
const modelByNpcAppearance = mapModels(MODELS_BY_NPC_APPEARANCE);

/** Race image of all NPCs. */
export const NPC_RACE = 50;
/** Race image of custom monsters: a file of the server lists their frames. */
export const CUSTOM_MONSTER_RACE = 156;

/** Name of the model, a row of the frame table that tells how many frames each action of a monster or an NPC has. */
export function getActonModel(race: number, appearance: number) {
  if (race === NPC_RACE) return modelByNpcAppearance.get(appearance) ?? 'MA35';
  // Two monsters of this race have a model of their own.
  if (race === 19 && (appearance === 258 || appearance === 264)) return `MA${appearance}`;
  return modelByRace.get(race) ?? 'MA19';
}
