const JOBS = ['战士', '法师', '道士'];

export const getJobName = (job: number): string | undefined => JOBS[job];

export const returnJobHandle = (job: number) => JOBS[job] ?? '';

/** Also takes the number as text, as the guild's lists have it. */
export const GetJob = (job: number | string) => JOBS.find((_name, index) => `${index}` === `${job}`) ?? '道士';

export const GetSex = (gender: number | string) => (`${gender}` === '0' ? '男' : '女');

/** The letters of a hero's quality. */
export const calculateHeroQuality = (grade: number) => ['', 'EED', 'ED', 'D', 'A', 'B'][grade] || 'C';

/** Number of the hair's picture on the character doll, in the pack "prguse". */
export const getNeiGuanHairResNum = (style: number, gender: number) =>
  [0, 1, 2, 3].includes(style) ? 440 + 2 * style + (gender === 0 ? 0 : 1) : undefined;

const BOOKS = new Map([
  [0, '战士秘籍'],
  [1, '法师秘籍'],
  [2, '道士秘籍'],
  [3, '刺客秘籍'],
  [98, '合击秘籍'],
]);

/** The label that says whom a skill book is for, by its `Shape`. */
export const getMagicJob = (shape: number) => BOOKS.get(shape) ?? '通用秘籍';
