import { caption, check, fontSizes, group, list, picture, row, tabs, text, wordButton } from '../../ui/kit/index';
import { cells, columnTitles, listGround, PANEL } from '../panel';

const { width, height } = PANEL;
const TOP = height / 2 - 20;
const HEADS = height / 2 - 58;
const FOOT = 20 - height / 2;
const ROW = 36;
const GAP = 4;
const rowSize = [width - 8, ROW] as const;
const cell = { size: fontSizes.text, overflow: 'shrink' } as const;

const captainIcon = picture('sp_CaptainIcon', 'Socialize/captainIcon', -318, 0, { size: [22, 22], bind: 'icon' });

export const memberRow = row('item_My', rowSize, [captainIcon, ...cells]);

export const nearTeamRow = row('item_Near', rowSize, [
  text('lab1', -204, 0, cell, { size: [220, 24], bind: 'lab1' }),
  text('lab2', 10, 0, cell, { size: [80, 24], bind: 'lab2' }),
  wordButton('btn_ApplyJoin', '申请加入', [248, 0], 'onClickBtnApplyHandler', 110, { size: [110, 32] }),
]);

const action = <const N extends string, const F extends string>(name: N, word: string, place: number, onClick: F) =>
  wordButton(name, word, [-264 + 132 * place, FOOT], onClick, 120, { bind: name });

export const teamLayout = group(
  'Team',
  [
    tabs('tog_Container', ['我的队伍', '附近队伍'], [-278, TOP], 'onClickToggleContainerHandler', { width: 112 }),
    group(
      'myTeam',
      [
        check('tog_AllowTeam', '允许组队', [224, TOP], 'onAllowTeam'),
        ...columnTitles(['名称', '等级', '职业', '行会', '所在地图'], HEADS),
        listGround([width, 7 * (ROW + GAP)], 0, -14),
        list('list', [0, -14], [width, 7 * (ROW + GAP)], memberRow, 'renderItemHandler', {
          onSelect: 'onClickRenderItemHandler',
        }),
        group('lay_BtnContent', [
          action('btn_CreateTeam', '创建队伍', 0, 'onClickBtnCreateTeamHandler'),
          action('btn_LeaveTeam', '退出队伍', 0, 'onClickBtnLeaveTeamHandler'),
          action('btn_InviteMember', '邀请成员', 1, 'onClickBtnInviteMemberHandler'),
          action('btn_CallTeammate', '召集队友', 2, 'onClickBtnCallTeammateHandler'),
        ]),
      ],
      { bind: 'myTeam' },
    ),
    group(
      'nearTeams',
      [
        caption('队伍', -204, HEADS),
        caption('人数', 10, HEADS),
        caption('操作', 248, HEADS),
        listGround([width, height - 80], 0, -38),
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
