import { skillRow } from '../../play/skills/skill-row';
import { colours, fontSizes, list, tabs, text, valueRow, windowFrame } from '../../ui/kit/index';
import { heroEquipView, heroFashionView } from './hero-views';

const PAGE_LABELS = ['装备', '时装', '状态', '属性', '技能'];
const PAGE_POSITION = [34, 0] as const;

export const heroLayout = windowFrame('HeroWin', { title: '英雄', size: [504, 524] }, [
  text('user_name', 34, 196, { size: fontSizes.large, color: colours.gold }, { bind: 'user_name' }),
  tabs('tabBarButton', PAGE_LABELS, [-196, 140], 'tabbarButtonClick', { width: 72, upright: true }),
  { name: 'equipView', prefab: heroEquipView, at: PAGE_POSITION, bind: 'equipView' },
  { name: 'fashionView', prefab: heroFashionView, at: PAGE_POSITION, hidden: true, bind: 'fashionView' },
  {
    name: 'stateView',
    at: PAGE_POSITION,
    hidden: true,
    bind: 'stateView',
    children: [list('stateContent', [0, -24], [372, 390], valueRow('HeroStateItem', 'state', 372), 'drawState')],
  },
  {
    name: 'attrView',
    at: PAGE_POSITION,
    hidden: true,
    bind: 'attrView',
    children: [list('attrContent', [0, -24], [372, 390], valueRow('HeroAttrItem', 'attr', 372), 'drawAttribute')],
  },
  {
    name: 'skillView',
    at: PAGE_POSITION,
    hidden: true,
    bind: 'skillView',
    children: [
      list('skillContent', [0, -24], [372, 390], skillRow('HeroSkillItem'), 'drawSkill', { onSelect: 'onSkillClick' }),
    ],
  },
]);
