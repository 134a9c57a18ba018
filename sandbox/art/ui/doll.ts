import { Path2D } from '@napi-rs/canvas';
import { within } from '../kit/paint';
import { solid } from '../kit/symbol';
import type { Material } from '../kit/symbols.data';
import { head } from './portrait';
import { painted, type Recipe } from './recipes';

type Part = readonly [Material, string];

/** The paper doll's body on a field of 160 by 260, on which worn things are laid. */
const limbs: readonly Part[] = [
  ['skin', 'M56 70C38 74 32 92 29 118L23 150L32 155L42 126L56 100Z'],
  ['skin', 'M104 70C122 74 128 92 131 118L137 150L128 155L118 126L104 100Z'],
  ['skin', 'M72 52L88 52L90 70L98 74L80 92L62 74L70 70Z'],
  ['skin', 'M56 148L78 148L77 196L72 240L58 240L55 196Z'],
  ['skin', 'M104 148L82 148L83 196L88 240L102 240L105 196Z'],
  ['leather', 'M57 214L74 214L75 246L70 252L48 252L50 245L57 240Z'],
  ['leather', 'M103 214L86 214L85 246L90 252L112 252L110 245L103 240Z'],
];

const clothes: Record<'plain' | 'fashion', readonly (readonly Part[])[]> = {
  plain: [
    [
      [
        'cloth',
        'M54 70C46 74 42 82 40 92L54 100L54 136L106 136L106 100L120 92C118 82 114 74 106 70L90 70L80 84L70 70Z',
      ],
      ['red', 'M52 134L108 134L110 178L84 180L80 160L76 180L50 178Z'],
      ['leather', 'M52 128L108 128L109 138L51 138Z'],
    ],
    [
      [
        'red',
        'M56 70C48 74 44 82 42 92L56 98L60 136L100 136L104 98L118 92C116 82 112 74 104 70L92 70C90 82 70 82 68 70Z',
      ],
      ['cloth', 'M59 134L101 134L114 184C94 194 66 194 46 184Z'],
      ['gold', 'M59 128L101 128L102 137L58 137Z'],
    ],
  ],
  fashion: [
    [
      [
        'blue',
        'M52 68C42 74 34 90 30 114L48 122L54 104L50 222L110 222L106 104L112 122L130 114C126 90 118 74 108 68L90 68L80 86L70 68Z',
      ],
      ['gold', 'M70 68L80 86L90 68L96 68L84 94L84 222L76 222L76 94L64 68ZM53 130L107 130L107 140L53 140Z'],
    ],
    [
      [
        'purple',
        'M54 68C44 74 36 90 30 114L48 122L58 102L60 136L38 230L122 230L100 136L102 102L112 122L130 114C124 90 116 74 106 68L92 68C90 80 70 80 68 68Z',
      ],
      ['gold', 'M58 130L102 130L104 140L56 140ZM76 140L84 140L90 230L70 230Z'],
    ],
  ],
};

/** A man (sex 0) or woman in underclothes, or in the festive dress that fashion shows. */
export const doll = (sex: number, dress: 'plain' | 'fashion'): Recipe =>
  painted(160, 260, (g) => {
    for (const [material, path] of [...limbs, ...(clothes[dress][sex] ?? [])]) solid(g, new Path2D(path), material);
    within(g, () => {
      g.translate(47, 10);
      g.scale(0.64, 0.64);
      head(g, sex);
    });
  });
