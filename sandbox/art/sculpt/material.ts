import { parseHexColor, type Rgb } from '../kit/color';

/** How a surface takes the light. */
export interface Material {
  color: Rgb;
  /** 0 cloth, 1 polished metal. */
  shininess: number;
  /** How much it glows without any light on it, from 0 to 1. */
  glow?: number;
}

/** A material of a colour such as "#7a1f24". */
export const createMaterial = (hexColor: string, shininess = 0, glow = 0): Material => ({
  color: parseHexColor(hexColor),
  shininess,
  glow,
});

/** The same material, darker for a factor below 1 and brighter above. */
export const scaleBrightness = ({ color: [red, green, blue], ...rest }: Material, factor: number): Material => ({
  ...rest,
  color: [Math.min(255, red * factor), Math.min(255, green * factor), Math.min(255, blue * factor)],
});
