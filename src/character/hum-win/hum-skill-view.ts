import { Config } from '../../defs/config';
import type { HumSkillData } from '../../defs/records/ui';
import type { VirtualList } from '../../engine/controls/virtual-list';
import { EventMgr } from '../../engine/event-bus';
import { Component } from '../../engine/tree/component';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import { showItemCard } from '../../items/item-card';
import { skillData, skillRow, writeSkill } from '../../play/skills/skill-row';
import { list, wordButton } from '../../ui/kit/index';

const skillItem = skillRow('HumSkillItem');

/** The skills that the player has learned. */
export class HumSkillView extends Component {
  declare readonly skillContent: VirtualList;
  private skillItems: HumSkillData[] = [];
  private selected = -1;

  protected override onLoad() {
    this.listen('MAGIC_REFRESH', () => this.refresh());
    this.listen('UPDATE_ICON', () => this.skillContent.updateAll());
  }

  /** A row keeps the level and experience that its skill had when it was added to the list. */
  refresh() {
    this.skillItems = Config.g_UserMagicList.map((skill, index) => {
      const shown = this.skillItems[index];
      return shown?.name === skill.Def.sMagicName ? shown : skillData(skill, 0);
    });
    this.skillContent.numItems = this.skillItems.length;
  }

  draw(row: RowOf<typeof skillItem>, index: number) {
    const skill = this.skillItems[index];
    if (!skill) return;
    const place = Config.g_SetupMagicList.findIndex((one) => one?.Def.wMagicId === skill.obj.Def.wMagicId);
    writeSkill(row, { ...skill, quickNum: place + 1 });
    row.chosen.active = index === this.selected;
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
