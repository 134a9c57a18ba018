import { Config } from '../../defs/config';
import type { HumSkillData } from '../../defs/records/ui';
import type { VirtualList } from '../../engine/controls/virtual-list';
import { EventMgr } from '../../engine/event-bus';
import { Component } from '../../engine/tree/component';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import { showItemCard } from '../../items/item-card';
import { fillSkillRow, skillData, skillRow } from '../../play/skills/skill-row';
import { list, textButton } from '../../ui/kit/index';

const skillItem = skillRow('HumSkillItem');
const NO_PAD_SLOT = 0;

/** The skills that the player has learned. */
export class HumSkillView extends Component {
  declare readonly skillContent: VirtualList;
  private skillItems: HumSkillData[] = [];
  private selectedIndex = -1;

  protected override onLoad() {
    this.listen('MAGIC_REFRESH', () => this.refresh());
    // Raised when the skills on the skill pad have changed, whose numbers the rows show.
    this.listen('UPDATE_ICON', () => this.skillContent.updateAll());
  }

  /**
   * Updates the list when the player's skills have changed. A row that still shows the same skill stays as it is, with
   * the level and experience that the skill had when it was added.
   */
  refresh() {
    const selectedName = this.skillItems[this.selectedIndex]?.name;
    // `draw` finds out which slot a skill has on the skill pad.
    this.skillItems = Config.g_UserMagicList.map((skill, index) => {
      const currentRow = this.skillItems[index];
      return currentRow?.name === skill.Def.sMagicName ? currentRow : skillData(skill, NO_PAD_SLOT);
    });
    this.selectedIndex = this.skillItems.findIndex(({ name }) => name === selectedName);
    this.skillContent.numItems = this.skillItems.length;
  }

  /** Shows a skill in its row, with its number if it lies on the skill pad. */
  draw(row: RowOf<typeof skillItem>, index: number) {
    const skill = this.skillItems[index];
    if (!skill) return;
    const padSlot = Config.g_SetupMagicList.findIndex((padSkill) => padSkill?.Def.wMagicId === skill.obj.Def.wMagicId);
    fillSkillRow(row, { ...skill, quickNum: padSlot + 1 });
    row.chosen.active = index === this.selectedIndex;
  }

  onSkillItemClicked(_row: unknown, index: number) {
    this.selectedIndex = index;
    this.skillContent.updateAll();
    const skill = Config.g_UserMagicList[index];
    if (skill) showItemCard(skill);
  }

  /** Opens the window in which skills are put on the skill pad. */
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
      textButton('SetSkillButton', '设置技能', [0, -212], 'onClickSetSkill', 130),
    ],
  },
  HumSkillView,
);
