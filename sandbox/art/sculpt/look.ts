/** How a surface takes the light. */
export interface Look {
  base: readonly [red: number, green: number, blue: number];
  /** 0 cloth, 1 polished metal. */
  shine: number;
  /** How much it shines by itself. */
  glow?: number;
}

export const look = (color: string, shine = 0, glow = 0): Look => {
  const value = Number.parseInt(color.slice(1), 16);
  return { base: [value >> 16, (value >> 8) & 255, value & 255], shine, glow };
};
