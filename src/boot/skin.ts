/** Pictures, colours and controls that the layouts of the launch scene share. */
export const skin = <const N extends string>(name: N) => `LoginScene/velmorian/${name}.png` as const;

export const GOLD = '#f2dcae';
export const PALE = '#c9ad84';
export const shade = { color: '#140805', width: 3 } as const;

export const caption = <const T extends string>(text: T, x: number, y: number, size = 17) =>
  ({ name: 'caption', at: [x, y], label: { text, size, color: GOLD, outline: shade } }) as const;

/** A field to type in, bound to its name. */
export const textField = <const N extends string>(
  name: N,
  at: readonly [x: number, y: number],
  width: number,
  placeholder: string,
  more: { readonly password?: boolean; readonly maxLength?: number } = {},
) =>
  ({
    name,
    at,
    size: [width, 38],
    image: { image: skin('bg_kx'), mode: 'sliced' },
    editBox: { placeholder, size: 17, padding: 12, maxLength: 20, ...more },
    bind: name,
  }) as const;

/** A red button with a word on it. */
export const wordButton = <const N extends string, const M extends string>(
  name: N,
  text: string,
  at: readonly [x: number, y: number],
  onClick: M,
  width = 140,
) =>
  ({
    name,
    at,
    size: [width, 44],
    image: skin('btn_notice_1'),
    button: { pressed: skin('btn_notice_2') },
    onClick,
    children: [{ name: 'word', label: { text, size: 19, bold: true, color: '#ffe9b8', outline: shade } }],
  }) as const;

export const closeButton = <const N extends string, const M extends string>(
  name: N,
  at: readonly [x: number, y: number],
  onClick: M,
) => ({ name, at, size: [40, 40], image: skin('btn_close'), onClick }) as const;

/** Dims what lies behind a panel, and keeps it from being touched. */
export const shield = { name: 'shield', size: [8000, 8000], image: 'public/img_mask.png', blocks: true } as const;
