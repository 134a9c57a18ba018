import { colours, fontSizes, list, panel, picture, tabs, text, valueRow, windowFrame } from '../../ui/kit/index';
import { backgrounds } from '../../ui/kit/pictures';
import { playerHeader } from '../player-header';
import { titleView } from '../title-view';
import { humEquipView } from './hum-equip-view';
import { humFashionView } from './hum-fashion-view';
import { humSkillView } from './hum-skill-view';

const TAB_LABELS = ['装备', '时装', '状态', '属性', '称号', '技能'];
/** The pages lie to the right of the tabs. */
const PAGE_POSITION = [34, 0] as const;

const stateItem = valueRow('HumStateItem', 'state', 372);
export const attrItem = valueRow('HumAttrItem', 'attr', 184);

export const humLayout = windowFrame('HumWin', { title: '角色', size: [504, 524] }, [
  ...playerHeader('guildName'),
  {
    name: 'fight_num',
    at: [130, 196],
    children: [
      picture('sp_fight', 'GameScene/zlz', 0, 0),
      text('num', 26, 0, { size: fontSizes.small, color: colours.highlight }, { anchor: [0, 0.5], bind: 'fight_num' }),
    ],
  },
  tabs('tabBarButton', TAB_LABELS, [-196, 140], 'tabbarButtonClick', { width: 72, upright: true, first: 1 }),
  { name: 'equipView', prefab: humEquipView, at: PAGE_POSITION, bind: 'humEquipView' },
  { name: 'fashionView', prefab: humFashionView, at: PAGE_POSITION, hidden: true, bind: 'humFashionView' },
  {
    name: 'stateView',
    at: PAGE_POSITION,
    hidden: true,
    children: [list('stateContent', [0, -24], [372, 390], stateItem, 'drawState', { list: { gap: 1 } })],
  },
  {
    name: 'attrView',
    at: PAGE_POSITION,
    hidden: true,
    children: [
      list('attrContent', [0, -24], [372, 390], attrItem, 'drawAttribute', {
        list: { gap: 1, across: 2 },
        onSelect: 'showAttrInfo',
      }),
    ],
  },
  { name: 'titleView', prefab: titleView, at: PAGE_POSITION, hidden: true, bind: 'titleView' },
  { name: 'skillView', prefab: humSkillView, at: PAGE_POSITION, hidden: true, bind: 'humSkillView' },
  {
    name: 'MaskNode',
    size: [8000, 8000],
    blocks: true,
    hidden: true,
    bind: 'attrInfoMaskNode',
    onClick: 'onClickCloseAttrInfo',
    children: [
      panel('attrInfoBox', [0, 0], [320, 40], [text('attrInfo', 0, 0, {}, { bind: 'attrInfo' })], {
        image: backgrounds.card,
      }),
    ],
  },
]);
