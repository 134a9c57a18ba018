import { colours, fontSizes, list, numberRow, panel, picture, tabs, text, window } from '../../ui/kit/index';
import { ground } from '../../ui/kit/pictures';
import { headLine } from '../head-line';
import { titleView } from '../title-view';
import { humEquipView } from './hum-equip-view';
import { humFashionView } from './hum-fashion-view';
import { humSkillView } from './hum-skill-view';

const PAGES = ['装备', '时装', '状态', '属性', '称号', '技能'];
const PAGE = [34, 0] as const;

const stateItem = numberRow('HumStateItem', 'state', 372);
export const attrItem = numberRow('HumAttrItem', 'attr', 184);

export const humLayout = window('HumWin', { title: '角色', size: [504, 524] }, [
  ...headLine('guildName'),
  {
    name: 'fight_num',
    at: [130, 196],
    children: [
      picture('sp_fight', 'GameScene/zlz', 0, 0),
      text('num', 26, 0, { size: fontSizes.small, color: colours.bright }, { anchor: [0, 0.5], bind: 'fight_num' }),
    ],
  },
  tabs('tabBarButton', PAGES, [-196, 140], 'tabbarButtonClick', { width: 72, upright: true, first: 1 }),
  { name: 'equipView', prefab: humEquipView, at: PAGE, bind: 'humEquipView' },
  { name: 'fashionView', prefab: humFashionView, at: PAGE, hidden: true, bind: 'humFashionView' },
  {
    name: 'stateView',
    at: PAGE,
    hidden: true,
    children: [list('stateContent', [0, -24], [372, 390], stateItem, 'drawState', { list: { gap: 1 } })],
  },
  {
    name: 'attrView',
    at: PAGE,
    hidden: true,
    children: [
      list('attrContent', [0, -24], [372, 390], attrItem, 'drawAttribute', {
        list: { gap: 1, across: 2 },
        onSelect: 'showAttrInfo',
      }),
    ],
  },
  { name: 'titleView', prefab: titleView, at: PAGE, hidden: true, bind: 'titleView' },
  { name: 'skillView', prefab: humSkillView, at: PAGE, hidden: true, bind: 'humSkillView' },
  {
    name: 'MaskNode',
    size: [8000, 8000],
    blocks: true,
    hidden: true,
    bind: 'attrInfoMaskNode',
    onClick: 'onClickCloseAttrInfo',
    children: [
      panel('attrInfoBox', [0, 0], [320, 40], [text('attrInfo', 0, 0, {}, { bind: 'attrInfo' })], {
        image: ground.card,
      }),
    ],
  },
]);
