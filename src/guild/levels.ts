/** The minimum levels that a guild can ask of new members. */
const MIN_LEVELS = [40, 60, 80, 100, 120] as const;

export const minLevelTexts = MIN_LEVELS.map((level) => minLevelText(level));
export const minLevelAt = (index: number): number => MIN_LEVELS[index] ?? MIN_LEVELS[0];

export function minLevelText(level: number | string) {
  return `${level}级以上`;
}
