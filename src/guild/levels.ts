/** The lowest levels that a guild can ask of new members. */
const LEVELS = [40, 60, 80, 100, 120] as const;

export const levelTexts = LEVELS.map((level) => levelText(level));
export const levelAt = (index: number): number => LEVELS[index] ?? LEVELS[0];

export function levelText(level: number | string) {
  return `${level}级以上`;
}
