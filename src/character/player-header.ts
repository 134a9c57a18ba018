import { colours, fontSizes, text } from '../ui/kit/index';

const HEADER_Y = 196;
/** Long names take a second line, as close to the first as there is room above the page. */
const twoLines = { overflow: 'wrap', maxLines: 2 } as const;

/** Name and guild of the player whom a window is about. `guildNode` is the name of the guild's text. */
export const playerHeader = <const GuildNode extends string>(guildNode: GuildNode) =>
  [
    text(
      'userName',
      -146,
      HEADER_Y,
      { ...twoLines, size: fontSizes.large, lineHeight: 19, color: colours.gold, align: 'left' },
      { anchor: [0, 0.5], size: [130, 19], bind: 'userName' },
    ),
    text(
      guildNode,
      46,
      HEADER_Y,
      { ...twoLines, size: fontSizes.normal, lineHeight: 18 },
      { size: [116, 18], bind: guildNode },
    ),
  ] as const;
