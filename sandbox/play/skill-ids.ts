/** Ids of warriors' skills: basic swordsmanship, and those that change a blow. */
export const SKILL = {
  swordsmanship: 3,
  powerBlow: 7,
  thrust: 12,
  sweep: 25,
  fireBlow: 26,
  thunderBlow: 43,
  sunBlow: 76,
  skyBlow: 95,
} as const;
