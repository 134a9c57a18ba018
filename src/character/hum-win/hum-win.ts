import { Config } from '../../defs/config';
import { rgbCode } from '../../defs/palette';
import type { Toggle, ToggleGroup } from '../../engine/controls/toggle';
import type { VirtualList } from '../../engine/controls/virtual-list';
import type { Label } from '../../engine/text/label';
import type { Node } from '../../engine/tree/node';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import { arrangeBagWindows } from '../../items/arrange-windows';
import { ownAbility } from '../../items/rules/player';
import { getPureGuildName } from '../../res/rules/texts';
import { GameWindow, type NamedValue, readableColour, showValue, type ValueRow } from '../../ui/kit/index';
import type { WindowDefinition } from '../../ui/windows';
import { ObjectRole } from '../../world/actors/object-role';
import { getPureName } from '../../world/registry/targets';
import type { TitleView } from '../title-view';
import type { HumEquipView } from './hum-equip-view';
import type { HumFashionView } from './hum-fashion-view';
import type { HumSkillView } from './hum-skill-view';
import { type attrItem, humLayout } from './hum-win.layout';
import { attributeLines, stateLines } from './own-numbers';

const SKILLS_TAB_INDEX = 5;

interface Page {
  readonly node: Node | null;
  /** Updates the page when its tab is chosen. */
  refresh(): void;
}

/** The player's own character. */
export class HumWin extends GameWindow {
  declare readonly userName: Label;
  declare readonly guildName: Label;
  declare readonly fight_num: Label;
  declare readonly tabBarButton: ToggleGroup;
  declare readonly humEquipView: HumEquipView;
  declare readonly humFashionView: HumFashionView;
  declare readonly stateContent: VirtualList;
  declare readonly attrContent: VirtualList;
  declare readonly titleView: TitleView;
  declare readonly humSkillView: HumSkillView;
  declare readonly attrInfoMaskNode: Node;
  declare readonly attrInfo: Label;
  private selectIndex = 0;
  private states: readonly NamedValue[] = [];
  private attributes: readonly NamedValue[] = [];

  private readonly updateHum = () => {
    const ability = ownAbility();
    const appearance = ObjectRole.own?.playerLook;
    if (!ability || !appearance) return;
    this.states = stateLines(ability, appearance.btJob);
    this.attributes = attributeLines(ability);
    this.stateContent.numItems = this.states.length;
    this.attrContent.numItems = this.attributes.length;
  };

  private readonly initTitleView = () =>
    this.titleView.show(Config.g_IconCList, Config.g_UserItemList, { isOwn: true });

  /** In the order of their tabs. */
  private get pages(): readonly Page[] {
    const { humEquipView, humFashionView, humSkillView } = this;
    return [
      { node: humEquipView.node, refresh: () => humEquipView.refresh() },
      { node: humFashionView.node, refresh: () => humFashionView.refresh() },
      { node: this.node.child('stateView'), refresh: this.updateHum },
      { node: this.node.child('attrView'), refresh: this.updateHum },
      { node: this.titleView.node, refresh: this.initTitleView },
      { node: humSkillView.node, refresh: () => humSkillView.refresh() },
    ];
  }

  protected override onLoad() {
    this.listen('SHOW_ITEM_ICO', () => this.ShowItemico());
    this.listen('UPDATEHUM', this.updateHum);
    this.listen('UPDATEHUMICON', this.initTitleView);
    this.listen('UPDATEHUMNEWDRESS', () => this.humFashionView.refresh());
    this.listen('showDuraHum', () => this.showDuraHum());
    this.listen('UPDATE_NAME_COLOR', (index) => this.userName.setup({ color: readableColour(rgbCode.Get2RGB(index)) }));
    this.listen('UPDATE_HUMWIN_GUILDNAME', (text) => {
      this.guildName.text = getPureGuildName(text);
    });
    this.listen('UPDATE_POWERNUM', (power) => this.showPower(power));
    this.listen('SHOW_HUM_TAB', (tab) => this.showTab(tab));
    this.ShowHeadItems();
    arrangeBagWindows();
    this.showPower(Config.powerNum);
    this.showPage();
    // The tab that was chosen last, or the first one.
    this.showTab(Config.MainScene?.openHumTab ?? 1);
  }

  /** Shows the player's name, guild and figure. */
  private ShowHeadItems() {
    const { own: ownActor } = ObjectRole;
    const appearance = ownActor?.playerLook;
    if (!ownActor?.labels || !appearance) return;
    for (const { doll } of [this.humEquipView, this.humFashionView])
      doll.setBodySprite(appearance.btGender, appearance.btHair);
    this.userName.text = getPureName(ownActor);
    this.guildName.text = getPureGuildName(ownActor.grildname);
  }

  private showPower(power: number | undefined) {
    if (power !== undefined) this.fight_num.text = `${power}`;
  }

  // ---- tabs

  /** Chooses a tab by its number, which counts from 1. */
  showTab(tabNumber: number) {
    const toggle = this.tabBarButton.toggles.find(({ node }) => Number(node.name) === tabNumber);
    if (toggle) toggle.isChecked = true;
  }

  tabbarButtonClick({ node }: Toggle, index: number) {
    if (index === this.selectIndex) return;
    this.selectIndex = index;
    // The window opens with this tab the next time.
    if (Config.MainScene) Config.MainScene.openHumTab = Number(node.name);
    this.showPage();
  }

  /** Shows the skills. Unlike a tap on their tab, this doesn't change the tab with which the window opens next time. */
  onState_skill() {
    this.selectIndex = SKILLS_TAB_INDEX;
    this.tabBarButton.toggles[SKILLS_TAB_INDEX]?.setIsCheckedWithoutNotify(true);
    this.showPage();
  }

  /** Shows the page of the chosen tab, and ends the effects of the worn items on the one before. */
  private showPage() {
    this.removeAni();
    for (const [index, { node }] of this.pages.entries()) if (node) node.active = index === this.selectIndex;
    this.pages[this.selectIndex]?.refresh();
  }

  /** Ends the effects of the worn items, before the figures that wear them are hidden. */
  private removeAni() {
    this.humEquipView.doll.removeAni();
    this.humFashionView.doll.removeAni();
  }

  /** Called when the worn items have changed. */
  private ShowItemico() {
    if (this.humEquipView.node.active) this.humEquipView.refresh();
    else if (this.titleView.node.active) this.initTitleView();
  }

  /** Updates the durability of the worn items. */
  private showDuraHum() {
    for (const { node, doll } of [this.humEquipView, this.humFashionView]) if (node.active) doll.showDuraHum();
  }

  // ---- numbers

  /** Shows one value of the player, such as his level or his health. */
  drawState(row: ValueRow, index: number) {
    showValue(row, this.states[index]);
  }

  drawAttribute(row: ValueRow, index: number) {
    showValue(row, this.attributes[index]);
  }

  /**
   * On older servers (`isAlt`), a tap on an attribute opens a box below its row. It says that there is no description.
   */
  showAttrInfo({ node }: RowOf<typeof attrItem>, index: number) {
    const [label] = this.attributes[index] ?? [];
    const infoBox = this.attrInfo.node.parent;
    if (!Config.isAlt || !label || !infoBox) return;
    this.attrInfoMaskNode.active = true;
    this.attrInfo.text = `【${label}未获取到属性详情】`;
    const { x, y } = node.worldPosition;
    infoBox.worldPosition = { x, y: y - node.height - infoBox.height / 4 };
  }

  onClickCloseAttrInfo() {
    this.attrInfoMaskNode.active = false;
  }
}

export const humWin: WindowDefinition = {
  prefab: prefab('prefab/HumWin/HumWin', humLayout, HumWin),
  buttons: ['bnt_role', 'pc_char'],
  key: 'KeyC',
};
