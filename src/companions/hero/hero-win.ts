import { Config } from '../../defs/config';
import type { Toggle, ToggleGroup } from '../../engine/controls/toggle';
import type { VirtualList } from '../../engine/controls/virtual-list';
import type { Label } from '../../engine/text/label';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { arrangeBagWindows } from '../../items/arrange-windows';
import { send } from '../../net/send';
import { fillSkillRow, type SkillRow, skillData } from '../../play/skills/skill-row';
import { GameWindow, type NamedValue, showValue, type ValueRow } from '../../ui/kit/index';
import type { WindowDefinition } from '../../ui/windows';
import { heroAttributeLines, heroStateLines } from './hero-numbers';
import type { HeroEquipView, HeroFashionView } from './hero-views';
import { heroLayout } from './hero-win.layout';
import { sendHeroMagicKeyChange } from './net/requests';

/** `Key` of a skill that the hero doesn't use, because the player has switched it off. */
const DISABLED_KEY = 112;
/** Character code of the digit 0. A skill whose `Key` is below the minimum lies in no slot. */
const DIGIT_ZERO_CODE = 48;
const MIN_SLOT_KEY = 10;

/** The pages, by their tabs. */
const EQUIPMENT_PAGE = 0;
const FASHION_PAGE = 1;
const STATE_PAGE = 2;
const ATTRIBUTES_PAGE = 3;
const SKILLS_PAGE = 4;

/** All about the player's hero. */
export class HeroWin extends GameWindow {
  declare readonly user_name: Label;
  declare readonly tabBarButton: ToggleGroup;
  declare readonly equipView: HeroEquipView;
  declare readonly fashionView: HeroFashionView;
  declare readonly stateView: Node;
  declare readonly attrView: Node;
  declare readonly skillView: Node;
  declare readonly stateContent: VirtualList;
  declare readonly attrContent: VirtualList;
  declare readonly skillContent: VirtualList;
  private stateLines: readonly NamedValue[] = [];
  private attributeLines: readonly NamedValue[] = [];
  private shownPage = EQUIPMENT_PAGE;

  /** Keeps the pages of the hero's window up to date: equipment, fashion, state, attributes and skills. */
  protected override onLoad() {
    this.listen('SHOW_HEROITEM_ICO', () => this.equipView.initEquipData());
    this.listen('HEROMAGIC_REFRESH', () => this.initSkillView());
    for (const eventName of ['UPDATEHERO', 'UPDATE_HERO_INFO'] as const)
      this.listen(eventName, () => this.updateHero());
    this.listen('UPDATEHERONEWDRESS', () => this.fashionView.initEquipData());
    this.ShowHeadItems();
    this.showPage();
    // Items can be moved between this window and the bag, so both stand side by side.
    arrangeBagWindows();
  }

  protected override onDestroy() {
    this.removeAni();
  }

  /** Shows the hero's name and his body. */
  private ShowHeadItems() {
    const { g_myHero: hero } = Config;
    if (!hero) return;
    // The hero's own name is the last line. The lines above it say whose hero he is.
    this.user_name.text = hero.m_Abil?.name?.split('\n').at(-1) ?? '';
    const gender = hero.skin_feature?.btGender;
    if (gender === undefined) return;
    for (const view of [this.equipView, this.fashionView]) view.setBodySprite(gender);
  }

  /** Called when a tab is chosen. */
  tabbarButtonClick(_tab: Toggle, index: number) {
    if (index === this.shownPage) return;
    this.shownPage = index;
    if (index === STATE_PAGE || index === ATTRIBUTES_PAGE) this.updateHero();
    if (index === SKILLS_PAGE) this.initSkillView();
    this.showPage();
  }

  /** Shows the page of the hero's window that the player has chosen. */
  private showPage() {
    this.removeAni();
    const { equipView, fashionView, stateView, attrView, skillView } = this;
    const pages = [equipView.node, fashionView.node, stateView, attrView, skillView];
    for (const [index, node] of pages.entries()) node.active = index === this.shownPage;
    // The effects of the items ended when their page was hidden: start them again.
    if (this.shownPage === EQUIPMENT_PAGE) equipView.initEquipData();
    if (this.shownPage === FASHION_PAGE) fashionView.initEquipData();
  }

  /** Ends the effects of the worn items. */
  private removeAni() {
    for (const { doll } of [this.equipView, this.fashionView]) doll.removeAni();
  }

  /** Updates the pages with the hero's state and attributes. */
  private updateHero() {
    this.stateLines = heroStateLines();
    this.attributeLines = heroAttributeLines();
    this.stateContent.numItems = this.stateLines.length;
    this.attrContent.numItems = this.attributeLines.length;
  }

  drawState(row: ValueRow, index: number) {
    showValue(row, this.stateLines[index]);
  }

  drawAttribute(row: ValueRow, index: number) {
    showValue(row, this.attributeLines[index]);
  }

  // ---- skills

  /** Updates the page with the hero's skills. */
  private initSkillView() {
    this.skillContent.numItems = Config.g_HeroMagicList.length;
  }

  /** Draws a skill of the hero: its name, and the slot in which it lies. */
  drawSkill(row: SkillRow, index: number) {
    const skill = Config.g_HeroMagicList[index];
    if (!skill) return;
    const { Key, Def } = skill;
    const isDisabled = Key === DISABLED_KEY;
    // The key is the character code of the slot's number.
    const slot = Key >= MIN_SLOT_KEY && !isDisabled ? Key - DIGIT_ZERO_CODE : 0;
    const name = isDisabled ? `${Def.sMagicName}[已关闭]` : Def.sMagicName;
    fillSkillRow(row, skillData(skill, slot, name));
  }

  /** Switches a skill off, or on again. The server does the same with its own record. */
  onSkillClick(_row: unknown, index: number) {
    const skill = Config.g_HeroMagicList[index];
    if (!skill) return;
    skill.Key = skill.Key === DISABLED_KEY ? 0 : DISABLED_KEY;
    this.skillContent.updateItem(index);
    send(sendHeroMagicKeyChange(skill.Def.wMagicId));
  }
}

export const heroWin: WindowDefinition = { prefab: prefab('prefab/HeroWin', heroLayout, HeroWin) };
