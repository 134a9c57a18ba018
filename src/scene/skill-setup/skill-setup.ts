import { Config } from '../../defs/config';
import { SKILLPAN_Type } from '../../defs/enums';
import type { TClientMagic } from '../../defs/records/magic';
import type { Button } from '../../engine/controls/button';
import type { VirtualList } from '../../engine/controls/virtual-list';
import { storage } from '../../engine/device/storage';
import { EventMgr } from '../../engine/event-bus';
import { Sprite } from '../../engine/pictures/sprite';
import type { Node } from '../../engine/tree/node';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import { isPassiveSkill } from '../../items/lists/skills';
import { formatData } from '../../res/animation/icons';
import { onShowTip } from '../../ui/alert';
import { GameWindow } from '../../ui/kit/index';
import type { WindowDefinition } from '../../ui/windows';
import { PadSlot, SETUP_SLOT_PICTURE } from '../skill-pad/pad-slot';
import { clearPad, upDataSkillView } from './placing';
import { type skillRow, skillSetupLayout } from './skill-setup.layout';

/** Puts learned skills on the pad: a tap on a skill, then one on its new place. */
export class SetSkill extends GameWindow {
  declare readonly listSkill: VirtualList;
  declare readonly PanSkillType1: Node;
  declare readonly PanSkillType2: Node;
  declare readonly btnLeft: Button;
  declare readonly btnRight: Button;
  /** The skill that the next tap on a cell puts there. */
  private selected: TClientMagic | null = null;

  /** Opens with the kind of skill pad that the player uses: the grid or the wheel. */
  protected override onLoad() {
    this.switchSkillOperate(Config.useingSkillType);
    this.listen('MAGIC_REFRESH', () => this.updateView());
  }

  protected override onEnable() {
    this.updateView();
  }

  /** Shows the learned skills, and those on the pad. */
  updateView() {
    // A renewed list has new records of the same skills.
    const id = this.selected?.Def.wMagicId;
    this.selected = Config.g_UserMagicList.find(({ Def }) => Def.wMagicId === id) ?? null;
    this.listSkill.numItems = Config.g_UserMagicList.length;
    this.drawCells();
  }

  /** Shows which skills are on the pad. */
  private drawCells() {
    for (const pane of [this.PanSkillType1, this.PanSkillType2])
      for (const [slot, cell] of pane.findComponents(PadSlot).entries())
        cell.showSkill(Config.g_SetupMagicList[slot] ?? null, slot, SETUP_SLOT_PICTURE);
  }

  // ---- learned skills

  renderItemHandler({ icon, text, imgSelected }: RowOf<typeof skillRow>, index: number) {
    const skill = Config.g_UserMagicList[index];
    if (!skill) return;
    icon.ensureComponent(Sprite).image = formatData(skill);
    text.text = skill.Def.sMagicName;
    imgSelected.active = skill === this.selected;
  }

  /** The player has pressed a skill in the list. */
  itemEventHandler(_row: unknown, index: number) {
    this.select(Config.g_UserMagicList[index] ?? null);
  }

  /** Selects a skill. The next tap on a slot puts it there. */
  private select(skill: TClientMagic | null) {
    this.selected = skill;
    this.listSkill.updateAll();
  }

  // ---- places

  /** Puts the selected skill into the tapped slot. */
  onClickRightItemSkillHandler(cell: Node) {
    const { selected } = this;
    const slot = cell.parent?.children.indexOf(cell) ?? -1;
    if (!selected || selected === Config.g_SetupMagicList[slot]) return;
    if (isPassiveSkill(selected.Def.sMagicName)) return onShowTip('被动技能无法主动布置');
    upDataSkillView(selected, slot);
    this.drawCells();
    this.select(null);
  }

  /** Removes all skills from the pad. */
  resetKeyPosition() {
    clearPad();
    this.drawCells();
  }

  toGrid() {
    this.switchSkillOperate(SKILLPAN_Type.MATRIX);
  }

  toWheel() {
    this.switchSkillOperate(SKILLPAN_Type.ROLL);
  }

  /** Changes the pad to the grid or the wheel, and stores this choice. */
  private switchSkillOperate(type: string) {
    const isWheel = type === SKILLPAN_Type.ROLL;
    const layoutType = isWheel ? SKILLPAN_Type.ROLL : SKILLPAN_Type.MATRIX;
    Config.useingSkillType = layoutType;
    this.btnLeft.node.active = !isWheel;
    this.PanSkillType1.active = !isWheel;
    this.btnRight.node.active = isWheel;
    this.PanSkillType2.active = isWheel;
    EventMgr.raiseEvent('CHANGE_TYPE', layoutType);
    storage.set('skillrocktype', layoutType);
  }

  /** The window stays, hidden, for the next time. */
  onClickBtnClose() {
    this.selected = null;
    this.listSkill.scrollToTop();
    this.node.active = false;
  }
}

export const skillSetup: WindowDefinition = {
  prefab: prefab('prefab/SetSkill/SetSkill', skillSetupLayout, SetSkill),
  hidesOnClose: true,
  buttons: ['pc_skill_show'],
  key: 'KeyS',
};
