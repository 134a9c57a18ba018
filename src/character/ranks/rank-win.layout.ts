import { equipFigure, fashionFigure } from '../../items/doll/dolls';
import {
  caption,
  checkbox,
  colours,
  fontSizes,
  list,
  listRow,
  panel,
  tabs,
  text,
  textButton,
  windowFrame,
} from '../../ui/kit/index';

/** The middles of the list's columns. */
const COLUMN_X = [-200, -76, 62, 166] as const;
const shrinkingName = { size: fontSizes.normal, overflow: 'shrink' } as const;

export const rankItem = listRow(
  'RankItem',
  [464, 38],
  [
    { name: 'rankSp', at: [COLUMN_X[0], 0], size: [32, 32], image: { fixedSize: true }, bind: 'rankSp' },
    text('rankNum', COLUMN_X[0], 0, { size: fontSizes.normal }, { bind: 'rankNum' }),
    text('rankName', COLUMN_X[1], 0, shrinkingName, { size: [204, 26], bind: 'rankName' }),
    text('rankLevel', COLUMN_X[2], 0, { size: fontSizes.normal }, { bind: 'rankLevel' }),
    text('rankGuild', COLUMN_X[3], 0, shrinkingName, { size: [124, 26], bind: 'rankGuild' }),
  ],
);

const LIST_X = -166;
const FIGURE_X = 246;

/** The tabs get narrower, so that all of them fit above the list. */
const calculateTabWidth = ({ length }: readonly string[]) => Math.min(96, 466 / length - 4);

/** The main and the alternate set have the same window, but with different tabs and texts. */
export const rankLayout = <const Name extends string>(
  name: Name,
  tabLabels: readonly string[],
  captions: { readonly frame: string; readonly guild: string; readonly look: string },
) =>
  windowFrame(name, { title: '排行榜', size: [840, 530] }, [
    tabs('tabBarButton', tabLabels, [LIST_X - 232 + calculateTabWidth(tabLabels) / 2, 190], 'tabbarButtonClick', {
      width: calculateTabWidth(tabLabels),
    }),
    ...(['名次', '角色', '等级', '行会'] as const).map((word, column) =>
      caption(word, LIST_X + (COLUMN_X[column] ?? 0), 155),
    ),
    panel('shelf', [LIST_X, -28], [472, 342], []),
    list('list', [LIST_X, -28], [464, 332], rankItem, 'RenderItemHandler', { onSelect: 'selectRow' }),
    caption('我的排名:', LIST_X - 188, -218),
    text(
      'myRank',
      LIST_X - 146,
      -218,
      { size: fontSizes.normal, color: colours.highlight },
      { anchor: [0, 0.5], bind: 'myRank' },
    ),
    caption(captions.guild, LIST_X + 28, -218),
    text(
      'myGuild',
      LIST_X + 76,
      -218,
      { size: fontSizes.normal, color: colours.highlight },
      { anchor: [0, 0.5], bind: 'myGuild' },
    ),
    panel(
      'frame',
      [FIGURE_X, 38],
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
    checkbox('fashionShowCheck', '时装显示', [FIGURE_X - 146, -154], 'onClickFashionToggle'),
    checkbox('rangeShowCheck', captions.frame, [FIGURE_X - 16, -154], 'onClickInsideToggle'),
    textButton('btn_look', captions.look, [FIGURE_X, -210], 'onClickLook'),
  ]);
