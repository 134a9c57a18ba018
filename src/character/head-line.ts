import { colours, fontSizes, text } from '../ui/kit/index';

const Y = 196;
/** Long names take a second line, as close to the first as there is room above the page. */
const lines = { overflow: 'wrap', mostLines: 2 } as const;

/** Name and guild of the player whom a window is about. */
export const headLine = <const G extends string>(guild: G) =>
  [
    text(
      'userName',
      -146,
      Y,
      { ...lines, size: fontSizes.word, lineHeight: 19, color: colours.gold, align: 'left' },
      { anchor: [0, 0.5], size: [130, 19], bind: 'userName' },
    ),
    text(guild, 46, Y, { ...lines, size: fontSizes.text, lineHeight: 18 }, { size: [116, 18], bind: guild }),
  ] as const;
