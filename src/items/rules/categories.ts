import { KIND_SKILL_BOOK } from '../../defs/item-kinds';

/** The categories of the auction house, with their kinds of items. */
const kindsOfCategory = new Map<string, readonly number[]>([
  ['武器', [5, 6]],
  ['男性衣服', [10]],
  ['女性衣服', [11]],
  ['头盔', [15]],
  ['斗笠', [16]],
  ['项链', [19, 20, 21]],
  ['戒指', [22, 23]],
  ['手镯', [24, 26]],
  ['勋章', [29, 30]],
  ['马牌', [78]],
  ['盾牌', [48]],
  ['聚灵珠', [49]],
  ['宝石', [53, 63]],
  ['鞋子', [62, 28]],
  ['腰带', [64, 27]],
  ['军鼓', [65]],
  ['时装', [178, 66, 67, 68, 69, 75, 76, 77, 79, 80, 81, 82, 83, 84, 85, 86, 87, 88, 89]],
]);
/** Jobs that learn from skill books, by the book's `Shape`. */
const bookJobs = ['战士', '法师', '道士'];

/**
 * The category of an item. Skill books have one for each job that learns them.
 * @public
 */
export function getItemTypeNameByStdMode(kind: number, shape: number): string | undefined {
  if (kind === KIND_SKILL_BOOK) return bookJobs[shape] ?? '道士';
  for (const [category, kinds] of kindsOfCategory) if (kinds.includes(kind)) return category;
  return undefined;
}

/** What a category of the auction house contains: kinds of items, or the skill books for one job. */
export function getStdModeByName(category: string): readonly number[] | { stdmode: number; job: number } | undefined {
  const job = bookJobs.indexOf(category);
  return job < 0 ? kindsOfCategory.get(category) : { stdmode: KIND_SKILL_BOOK, job };
}
