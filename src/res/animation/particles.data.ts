import type { ParticleSpec } from '../../engine/pictures/particles';

/** Effects over the own actor, by the names that the server uses. */
export const particleEffects: ReadonlyMap<string, ParticleSpec> = new Map<string, ParticleSpec>([
  [
    'gold',
    {
      shape: [
        { radius: [7, 7], color: 0x7a4a08 },
        { radius: [6, 6], color: 0xe8b020 },
        { at: [-1, 1], radius: [4, 4], color: 0xffe070 },
        { at: [-2, 2], radius: [1.5, 1.5], color: 0xffffe0 },
      ],
      rate: 45,
      life: [2.4, 3.2],
      area: [1100, 60],
      speedX: [-12, 12],
      speedY: [-160, -90],
      gravity: 60,
      scale: [0.7, 1.2],
      flip: 1.4,
    },
  ],
  [
    'snow',
    {
      shape: [
        { radius: [5, 5], color: 0xffffff, alpha: 0.2 },
        { radius: [3, 3], color: 0xffffff, alpha: 0.5 },
        { radius: [1.6, 1.6], color: 0xffffff },
      ],
      rate: 40,
      life: [6, 8],
      area: [1300, 80],
      speedX: [-30, 10],
      speedY: [-100, -60],
      scale: [0.5, 1.3],
    },
  ],
  [
    'flower',
    {
      shape: [
        { radius: [7, 3.6], color: 0xd86a8c },
        { at: [-0.6, 0.6], radius: [6, 2.8], color: 0xf7a9bf },
        { at: [-2.5, 0.8], radius: [2.4, 1.2], color: 0xffe3ea },
      ],
      rate: 22,
      life: [5, 7],
      area: [1300, 80],
      speedX: [-50, 20],
      speedY: [-110, -70],
      scale: [0.7, 1.3],
      spin: [-120, 120],
      flip: 0.3,
    },
  ],
]);
