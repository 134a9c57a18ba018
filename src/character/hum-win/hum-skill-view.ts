import { Config } from '../../defs/config';
import type { TClientMagic } from '../../defs/records/magic';
import type { HumSkillData } from '../../defs/records/ui';
import { Component } from '../../engine/component';
import { EventMgr } from '../../engine/event-bus';
import { prefab, type RowOf } from '../../engine/prefab';
import { Sprite } from '../../engine/sprite';
import type { VirtualList } from '../../engine/virtual-list';
import { showPicture } from '../../items/cells/item-pictures';
import { showItemCard } from '../../items/item-card';
import { skillIcon } from '../../play/skills/skill-icon';
import { colours, letters, list, row, text, wordButton } from '../../ui/kit/index';

const BEFORE_FIRST_KEY = 48;
const LAST_TRAINED = 3;

const skillItem = row(
  'HumSkillItem',
  [372, 62],
  [
    { name: 'skillPic', at: [-152, 0], size: [46, 46], image: { fixed: true }, bind: 'skillPic' },
    text('skillName', -118, 12, { size: letters.text, color: colours.bright }, { anchor: [0, 0.5], bind: 'skillName' }),
    text('skillLevel', 20, 12, {}, { anchor: [0, 0.5], bind: 'skillLevel' }),
    text('skillEXP', -118, -13, { color: colours.dim }, { anchor: [0, 0.5], bind: 'skillEXP' }),
    text('skillQuickNum', 172, 0, { size: letters.text }, { anchor: [1, 0.5], bind: 'skillQuickNum' }),
  ],
);

const dataOf = (skill: TClientMagic): HumSkillData => ({
  name: skill.Def.sMagicName,
  level: skill.Level,
  nowExp: skill.CurTrain,
  maxExp: skill.Def.MaxTrain[skill.Level] ?? 0,
  quickNum: skill.Key > BEFORE_FIRST_KEY ? skill.Key - BEFORE_FIRST_KEY : 0,
  obj: skill,
});

/** What the player has learned. */
export class HumSkillView extends Component {
  declare readonly skillContent: VirtualList;
  private skillItems: HumSkillData[] = [];
  private selected = -1;

  protected override onLoad() {
    this.listen('MAGIC_REFRESH', () => this.refresh());
  }

  /** A row goes on telling what was so when its skill came into the list. */
  refresh() {
    this.skillItems = Config.g_UserMagicList.map((skill, index) => {
      const known = this.skillItems[index];
      return known?.name === skill.Def.sMagicName ? known : dataOf(skill);
    });
    this.skillContent.numItems = this.skillItems.length;
  }

  draw({ skillPic, skillName, skillLevel, skillEXP, skillQuickNum, chosen }: RowOf<typeof skillItem>, index: number) {
    const skill = this.skillItems[index];
    if (!skill) return;
    const { name, level, nowExp, maxExp, quickNum, obj } = skill;
    showPicture(skillPic.need(Sprite), skillIcon(obj));
    skillName.text = name;
    skillLevel.text = `${level}级`;
    skillEXP.text = level >= LAST_TRAINED ? '经验： -' : `经验：（${nowExp}/${maxExp}）`;
    const isOnPad = Config.g_SetupMagicList.some((one) => one?.Def.wMagicId === obj.Def.wMagicId);
    skillQuickNum.text = quickNum > 0 && isOnPad ? `NO.${quickNum}` : '';
    chosen.active = index === this.selected;
  }

  onSkillItemClicked(_row: unknown, index: number) {
    this.selected = index;
    this.skillContent.updateAll();
    const skill = Config.g_UserMagicList[index];
    if (skill) showItemCard(skill);
  }

  onClickSetSkill() {
    EventMgr.raiseEvent('ADD_SETSKILL_PREF');
  }
}

export const humSkillView = prefab(
  'prefab/HumWin/HumSkillView',
  {
    name: 'skillView',
    children: [
      list('skillContent', [0, -4], [372, 356], skillItem, 'draw', { onSelect: 'onSkillItemClicked' }),
      wordButton('SetSkillButton', '设置技能', [0, -212], 'onClickSetSkill', 130),
    ],
  },
  HumSkillView,
);
