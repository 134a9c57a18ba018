const JOB_NAMES = ['战士', '法师', '道士'];

export const getJobName = (job: number): string | undefined => JOB_NAMES[job];

/** Like `getJobName`, but empty for an unknown job. */
export const returnJobHandle = (job: number) => JOB_NAMES[job] ?? '';

/** Name of a job. Also takes its number as text, as the guild's lists have it. */
export const GetJob = (job: number | string) => JOB_NAMES.find((_name, index) => `${index}` === `${job}`) ?? '道士';

/** "男" for 0, "女" for anything else. */
export const GetSex = (gender: number | string) => (`${gender}` === '0' ? '男' : '女');

/** The letters that stand for a hero's quality. */
export const calculateHeroQuality = (grade: number) => ['', 'EED', 'ED', 'D', 'A', 'B'][grade] || 'C';

const FIRST_HAIR_PICTURE = 440;

/** Number of the hair's picture on the character doll, in the pack "prguse". Each style has one for men and one for women. */
export const getNeiGuanHairResNum = (style: number, gender: number) =>
  [0, 1, 2, 3].includes(style) ? FIRST_HAIR_PICTURE + 2 * style + (gender === 0 ? 0 : 1) : undefined;

/** By the `Shape` of the book. */
const BOOK_LABELS = new Map([
  [0, '战士秘籍'],
  [1, '法师秘籍'],
  [2, '道士秘籍'],
  [3, '刺客秘籍'],
  [98, '合击秘籍'],
]);

/** The label that says whom a skill book is for, by its `Shape`. */
export const getMagicJob = (shape: number) => BOOK_LABELS.get(shape) ?? '通用秘籍';
