import { equipFigure, fashionFigure } from '../../items/doll/dolls';
import {
  caption,
  check,
  colours,
  fontSizes,
  list,
  panel,
  row,
  tabs,
  text,
  window,
  wordButton,
} from '../../ui/kit/index';

const COLUMNS = [-200, -76, 62, 166] as const;
const name = { size: fontSizes.text, overflow: 'shrink' } as const;

export const rankItem = row(
  'RankItem',
  [464, 38],
  [
    { name: 'rankSp', at: [COLUMNS[0], 0], size: [32, 32], image: { fixed: true }, bind: 'rankSp' },
    text('rankNum', COLUMNS[0], 0, { size: fontSizes.text }, { bind: 'rankNum' }),
    text('rankName', COLUMNS[1], 0, name, { size: [204, 26], bind: 'rankName' }),
    text('rankLevel', COLUMNS[2], 0, { size: fontSizes.text }, { bind: 'rankLevel' }),
    text('rankGuild', COLUMNS[3], 0, name, { size: [124, 26], bind: 'rankGuild' }),
  ],
);

const LIST = -166;
const FIGURE = 246;

/** The tabs get narrower, so that all of them fit above the list. */
const tabWidth = ({ length }: readonly string[]) => Math.min(96, 466 / length - 4);

/** The main and the alternate set have the same window, but with different tabs and texts. */
export const rankLayout = <const N extends string>(
  name: N,
  words: readonly string[],
  { frame, guild, look }: { readonly frame: string; readonly guild: string; readonly look: string },
) =>
  window(name, { title: '排行榜', size: [840, 530] }, [
    tabs('tabBarButton', words, [LIST - 232 + tabWidth(words) / 2, 190], 'tabbarButtonClick', {
      width: tabWidth(words),
    }),
    ...(['名次', '角色', '等级', '行会'] as const).map((word, i) => caption(word, LIST + (COLUMNS[i] ?? 0), 155)),
    panel('shelf', [LIST, -28], [472, 342], []),
    list('list', [LIST, -28], [464, 332], rankItem, 'RenderItemHandler', { onSelect: 'selectRow' }),
    caption('我的排名:', LIST - 188, -218),
    text(
      'myRank',
      LIST - 146,
      -218,
      { size: fontSizes.text, color: colours.bright },
      { anchor: [0, 0.5], bind: 'myRank' },
    ),
    caption(guild, LIST + 28, -218),
    text(
      'myGuild',
      LIST + 76,
      -218,
      { size: fontSizes.text, color: colours.bright },
      { anchor: [0, 0.5], bind: 'myGuild' },
    ),
    panel(
      'frame',
      [FIGURE, 38],
      [300, 340],
      [
        {
          name: 'maskNode',
          size: [284, 328],
          mask: {},
          bind: 'maskNode',
          children: [
            { name: 'equip', prefab: equipFigure, bind: 'equip' },
            { name: 'fashion', prefab: fashionFigure, hidden: true, bind: 'fashion' },
          ],
        },
      ],
    ),
    check('fashionShowCheck', '时装显示', [FIGURE - 146, -154], 'onClickFashionToggle'),
    check('rangeShowCheck', frame, [FIGURE - 16, -154], 'onClickInsideToggle'),
    wordButton('btn_look', look, [FIGURE, -210], 'onClickLook'),
  ]);
