import { skillRow } from '../../play/skills/skill-row';
import { colours, fontSizes, list, numberRow, tabs, text, window } from '../../ui/kit/index';
import { heroEquipView, heroFashionView } from './hero-views';

const PAGES = ['装备', '时装', '状态', '属性', '技能'];
const PAGE = [34, 0] as const;

export const heroLayout = window('HeroWin', { title: '英雄', size: [504, 524] }, [
  text('user_name', 34, 196, { size: fontSizes.word, color: colours.gold }, { bind: 'user_name' }),
  tabs('tabBarButton', PAGES, [-196, 140], 'tabbarButtonClick', { width: 72, upright: true }),
  { name: 'equipView', prefab: heroEquipView, at: PAGE, bind: 'equipView' },
  { name: 'fashionView', prefab: heroFashionView, at: PAGE, hidden: true, bind: 'fashionView' },
  {
    name: 'stateView',
    at: PAGE,
    hidden: true,
    bind: 'stateView',
    children: [list('stateContent', [0, -24], [372, 390], numberRow('HeroStateItem', 'state', 372), 'drawState')],
  },
  {
    name: 'attrView',
    at: PAGE,
    hidden: true,
    bind: 'attrView',
    children: [list('attrContent', [0, -24], [372, 390], numberRow('HeroAttrItem', 'attr', 372), 'drawAttribute')],
  },
  {
    name: 'skillView',
    at: PAGE,
    hidden: true,
    bind: 'skillView',
    children: [
      list('skillContent', [0, -24], [372, 390], skillRow('HeroSkillItem'), 'drawSkill', { onSelect: 'onSkillClick' }),
    ],
  },
]);
