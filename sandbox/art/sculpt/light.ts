import type { Rgb } from '../kit/color';
import { smoothstep } from '../kit/interpolation';
import { dot } from '../kit/vector';
import type { Material } from './material';
import type { Point } from './shape';

/** Towards the key light, the warm light in front, as the viewer sees it. It alone casts shadows. */
export const directionToKeyLight: Point = [-0.47, 0.62, 0.63];
const directionsToSideLights: readonly Point[] = [
  [-0.86, -0.3, 0.4],
  [0.9, -0.3, 0.3],
];
const directionToBackLight: Point = [0.55, 0.42, -0.72];

/** Colours of the light: the key light in front, light from all around, from low on both sides, and from behind. */
export interface Lighting {
  key: Rgb;
  fill: Rgb;
  side: Rgb;
  back: Rgb;
}

/** A hall at night, with fires at both sides and the moon in the window. */
export const nightHallLighting: Lighting = {
  key: [0.89, 0.83, 0.72],
  fill: [0.42, 0.38, 0.56],
  side: [0.5, 0.25, 0.1],
  back: [0.5, 0.62, 1],
};
export const daylight: Lighting = {
  key: [1.02, 0.95, 0.8],
  fill: [0.62, 0.6, 0.62],
  side: [0.14, 0.12, 0.08],
  back: [0.3, 0.32, 0.36],
};

/** How much of the light reaches a surface point, from 0 to 1. */
export interface Exposure {
  keyLight: number;
  /** All other light. */
  ambientLight: number;
}

/** Presses bright tones together, so that they never quite reach white, which is 1. */
const compressHighlights = (brightness: number) =>
  brightness < 0.7 ? brightness : 1 - 0.3 * Math.exp((0.7 - brightness) / 0.3);

/** The colour of a surface point. `normal` points away from the surface, as the viewer sees it. */
export const shadeSurface = (
  { color, shininess, glow = 0 }: Material,
  normal: Point,
  { keyLight, ambientLight }: Exposure,
  lighting: Lighting,
): Rgb => {
  const [x, y, z] = normal;
  const [keyX, keyY, keyZ] = directionToKeyLight;
  const keyIntensity = smoothstep(-0.2, 1, dot(normal, directionToKeyLight)) * keyLight;
  const fillIntensity = (0.55 + 0.35 * y + 0.2 * z) * ambientLight;
  let sideIntensity = 0;
  for (const direction of directionsToSideLights)
    sideIntensity += Math.max(0, dot(normal, direction)) ** 1.5 * ambientLight;
  const backIntensity = Math.max(0, dot(normal, directionToBackLight) + 0.1) ** 1.3 * ambientLight;

  // How directly the surface mirrors the key light to the viewer: the cosine of the angle between its normal and the
  // direction halfway between both. Their sum, which points there, is 1.8 long.
  const mirroring = Math.max(0, (x * keyX + y * keyY + z * (keyZ + 1)) / 1.8);
  const metalness = smoothstep(0.3, 0.8, shininess);
  const highlight =
    metalness > 0 ? mirroring ** 60 * 1.1 : mirroring ** (6 + shininess * 40) * (0.07 + shininess * 0.3);
  const highlightIntensity = highlight * (0.2 + 0.8 * keyLight);

  // Metal mirrors the hall: a bright band above the horizon, the dark floor below, fire at both sides.
  const mirroredHeight = 2 * z * y;
  const mirroredSide = Math.abs(2 * z * x);
  const mirroredRoom =
    0.16 +
    0.95 * smoothstep(-0.05, 0.4, mirroredHeight) * (1 - 0.65 * smoothstep(0.5, 0.98, mirroredHeight)) +
    0.2 * smoothstep(-0.3, -0.9, mirroredHeight);
  const mirroredFire = smoothstep(0.5, 0.98, mirroredSide) * smoothstep(-0.7, 0, mirroredHeight) * 0.5;

  const shadeChannel = (channel: 0 | 1 | 2) => {
    const base = color[channel] / 255;
    const light =
      lighting.key[channel] * keyIntensity +
      lighting.fill[channel] * fillIntensity +
      lighting.side[channel] * sideIntensity;
    const diffuse = base * light;
    const roomLight = (mirroredRoom + keyIntensity * 0.35) * (0.35 + 0.65 * ambientLight) * (1.1 - channel * 0.02);
    const mirrored = base * (roomLight + 2 * lighting.side[channel] * mirroredFire * ambientLight);
    let brightness = diffuse + (mirrored * 1.25 - diffuse) * metalness * 0.85;
    brightness += lighting.back[channel] * backIntensity * (0.25 + base * 0.8);
    brightness += highlightIntensity * 1.16 * lighting.key[channel];
    brightness += (base * 1.15 + 0.1 - brightness) * glow;
    return 255 * compressHighlights(brightness);
  };
  return [shadeChannel(0), shadeChannel(1), shadeChannel(2)];
};
