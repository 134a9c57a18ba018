import { Config } from '../../defs/config';
import type { Toggle, ToggleGroup } from '../../engine/controls/toggle';
import type { VirtualList } from '../../engine/controls/virtual-list';
import type { Label } from '../../engine/text/label';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { placeBesideBag } from '../../items/side-by-side';
import { send } from '../../net/send';
import { type SkillRow, skillData, writeSkill } from '../../play/skills/skill-row';
import { GameWindow, type NumberLine, type NumberRow, writeNumber } from '../../ui/kit/index';
import type { WindowRow } from '../../ui/windows';
import { attributeLines, stateLines } from './hero-numbers';
import type { HeroEquipView, HeroFashionView } from './hero-views';
import { heroLayout } from './hero-win.layout';
import { sendHeroMagicKeyChange } from './net/requests';

/** `Key` of a skill that the hero is not to use. */
const OFF = 112;
const FIRST_SLOT = 48;
const LEAST_KEY = 10;

/** The pages, by their tabs. */
const EQUIPMENT = 0;
const FASHION = 1;
const STATE = 2;
const ATTRIBUTES = 3;
const SKILLS = 4;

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
  private states: readonly NumberLine[] = [];
  private attributes: readonly NumberLine[] = [];
  private shown = EQUIPMENT;

  protected override onLoad() {
    this.listen('SHOW_HEROITEM_ICO', () => this.equipView.initEquipData());
    this.listen('HEROMAGIC_REFRESH', () => this.initSkillView());
    for (const news of ['UPDATEHERO', 'UPDATE_HERO_INFO'] as const) this.listen(news, () => this.updateHero());
    this.listen('UPDATEHERONEWDRESS', () => this.fashionView.initEquipData());
    this.ShowHeadItems();
    this.showPage();
    placeBesideBag();
  }

  protected override onDestroy() {
    this.removeAni();
  }

  private ShowHeadItems() {
    const { g_myHero: hero } = Config;
    if (!hero) return;
    // The hero's own name is the last line. The lines above it say whose hero he is.
    this.user_name.text = hero.m_Abil?.name?.split('\n').at(-1) ?? '';
    const gender = hero.skin_feature?.btGender;
    if (gender === undefined) return;
    for (const view of [this.equipView, this.fashionView]) view.setBodySprite(gender);
  }

  tabbarButtonClick(_tab: Toggle, index: number) {
    if (index === this.shown) return;
    this.shown = index;
    if (index === STATE || index === ATTRIBUTES) this.updateHero();
    if (index === SKILLS) this.initSkillView();
    this.showPage();
  }

  private showPage() {
    this.removeAni();
    const { equipView, fashionView, stateView, attrView, skillView } = this;
    const pages = [equipView.node, fashionView.node, stateView, attrView, skillView];
    for (const [index, node] of pages.entries()) node.active = index === this.shown;
    // The effects of the items ended when their page was hidden: start them again.
    if (this.shown === EQUIPMENT) equipView.initEquipData();
    if (this.shown === FASHION) fashionView.initEquipData();
  }

  private removeAni() {
    for (const { doll } of [this.equipView, this.fashionView]) doll.removeAni();
  }

  private updateHero() {
    this.states = stateLines();
    this.attributes = attributeLines();
    this.stateContent.numItems = this.states.length;
    this.attrContent.numItems = this.attributes.length;
  }

  drawState(row: NumberRow, index: number) {
    writeNumber(row, this.states[index]);
  }

  drawAttribute(row: NumberRow, index: number) {
    writeNumber(row, this.attributes[index]);
  }

  // ---- skills

  private initSkillView() {
    this.skillContent.numItems = Config.g_HeroMagicList.length;
  }

  drawSkill(row: SkillRow, index: number) {
    const skill = Config.g_HeroMagicList[index];
    if (!skill) return;
    const { Key, Def } = skill;
    const isOff = Key === OFF;
    const slot = Key >= LEAST_KEY && !isOff ? Key - FIRST_SLOT : 0;
    const name = isOff ? `${Def.sMagicName}[已关闭]` : Def.sMagicName;
    writeSkill(row, skillData(skill, slot, name));
  }

  /** Switches a skill off, or on again. The server does the same with its own record. */
  onSkillClick(_row: unknown, index: number) {
    const skill = Config.g_HeroMagicList[index];
    if (!skill) return;
    skill.Key = skill.Key === OFF ? 0 : OFF;
    this.skillContent.updateItem(index);
    send(sendHeroMagicKeyChange(skill.Def.wMagicId));
  }
}

export const heroWin: WindowRow = { prefab: prefab('prefab/HeroWin', heroLayout, HeroWin) };
