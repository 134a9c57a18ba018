import {
  caption,
  checkbox,
  fontSizes,
  group,
  list,
  listRow,
  picture,
  tabs,
  text,
  textButton,
} from '../../ui/kit/index';
import { columnTitles, listBackground, PANEL_SIZE, tableCells } from '../panel';

const { width, height } = PANEL_SIZE;
const TABS_Y = height / 2 - 20;
const TITLES_Y = height / 2 - 58;
const BUTTONS_Y = 20 - height / 2;
const ROW_HEIGHT = 36;
const ROW_GAP = 4;
const rowSize = [width - 8, ROW_HEIGHT] as const;
const labelStyle = { size: fontSizes.normal, overflow: 'shrink' } as const;

const captainIcon = picture('sp_CaptainIcon', 'Socialize/captainIcon', -318, 0, { size: [22, 22], bind: 'icon' });

export const memberRow = listRow('item_My', rowSize, [captainIcon, ...tableCells]);

export const nearTeamRow = listRow('item_Near', rowSize, [
  text('lab1', -204, 0, labelStyle, { size: [220, 24], bind: 'lab1' }),
  text('lab2', 10, 0, labelStyle, { size: [80, 24], bind: 'lab2' }),
  textButton('btn_ApplyJoin', '申请加入', [248, 0], 'onClickBtnApplyHandler', 110, { size: [110, 32] }),
]);

/** A button below the list of the team's members. */
const actionButton = <const N extends string, const F extends string>(
  name: N,
  word: string,
  column: number,
  onClick: F,
) => textButton(name, word, [-264 + 132 * column, BUTTONS_Y], onClick, 120, { bind: name });

export const teamLayout = group(
  'Team',
  [
    tabs('tog_Container', ['我的队伍', '附近队伍'], [-278, TABS_Y], 'onClickToggleContainerHandler', { width: 112 }),
    group(
      'myTeam',
      [
        checkbox('tog_AllowTeam', '允许组队', [224, TABS_Y], 'onAllowTeam'),
        ...columnTitles(['名称', '等级', '职业', '行会', '所在地图'], TITLES_Y),
        listBackground([width, 7 * (ROW_HEIGHT + ROW_GAP)], 0, -14),
        list('list', [0, -14], [width, 7 * (ROW_HEIGHT + ROW_GAP)], memberRow, 'renderItemHandler', {
          onSelect: 'onClickRenderItemHandler',
        }),
        group('lay_BtnContent', [
          actionButton('btn_CreateTeam', '创建队伍', 0, 'onClickBtnCreateTeamHandler'),
          actionButton('btn_LeaveTeam', '退出队伍', 0, 'onClickBtnLeaveTeamHandler'),
          actionButton('btn_InviteMember', '邀请成员', 1, 'onClickBtnInviteMemberHandler'),
          actionButton('btn_CallTeammate', '召集队友', 2, 'onClickBtnCallTeammateHandler'),
        ]),
      ],
      { bind: 'myTeam' },
    ),
    group(
      'nearTeams',
      [
        caption('队伍', -204, TITLES_Y),
        caption('人数', 10, TITLES_Y),
        caption('操作', 248, TITLES_Y),
        listBackground([width, height - 80], 0, -38),
        list('nearList', [0, -38], [width, height - 80], nearTeamRow, 'renderNearItem', {
          onSelect: 'onClickNearItem',
        }),
      ],
      { bind: 'nearTeams', hidden: true },
    ),
    picture('sp_NoTeam', 'Socialize/altSocialize/icon_noteam', 0, 0, { bind: 'noTeam' }),
  ],
  { size: [width, height] },
);
