/** How a surface takes the light. */
export interface Look {
  base: readonly [red: number, green: number, blue: number];
  /** 0 cloth, 1 polished metal. */
  shine: number;
  /** How much it glows without any light on it, from 0 to 1. */
  glow?: number;
}

export const look = (color: string, shine = 0, glow = 0): Look => {
  const value = Number.parseInt(color.slice(1), 16);
  return { base: [value >> 16, (value >> 8) & 255, value & 255], shine, glow };
};

/** The same surface, darker for `by` below 1 and brighter above. */
export const shaded = ({ base: [red, green, blue], ...rest }: Look, by: number): Look => ({
  ...rest,
  base: [Math.min(255, red * by), Math.min(255, green * by), Math.min(255, blue * by)],
});
