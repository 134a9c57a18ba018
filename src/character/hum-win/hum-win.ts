import { Config } from '../../defs/config';
import { rgbCode } from '../../defs/palette';
import type { Toggle, ToggleGroup } from '../../engine/controls/toggle';
import type { VirtualList } from '../../engine/controls/virtual-list';
import type { Label } from '../../engine/text/label';
import type { Node } from '../../engine/tree/node';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import { ownAbility } from '../../items/rules/player';
import { placeBesideBag } from '../../items/side-by-side';
import { getPureGuildName } from '../../res/rules/texts';
import { GameWindow, type NumberLine, type NumberRow, onLacquer, writeNumber } from '../../ui/kit/index';
import type { WindowRow } from '../../ui/windows';
import { ObjectRole } from '../../world/actors/object-role';
import { getPureName } from '../../world/registry/targets';
import type { TitleView } from '../title-view';
import type { HumEquipView } from './hum-equip-view';
import type { HumFashionView } from './hum-fashion-view';
import type { HumSkillView } from './hum-skill-view';
import { type attrItem, humLayout } from './hum-win.layout';
import { attributeLines, stateLines } from './own-numbers';

/** Place of the skills among the tabs. */
const SKILLS = 5;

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
  private states: readonly NumberLine[] = [];
  private attributes: readonly NumberLine[] = [];

  private readonly updateHum = () => {
    const own = ownAbility();
    const look = ObjectRole.own?.humLook;
    if (!own || !look) return;
    this.states = stateLines(own, look.btJob);
    this.attributes = attributeLines(own);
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
    this.listen('UPDATE_NAME_COLOR', (index) => this.userName.setup({ color: onLacquer(rgbCode.Get2RGB(index)) }));
    this.listen('UPDATE_HUMWIN_GUILDNAME', (text) => {
      this.guildName.text = getPureGuildName(text);
    });
    this.listen('UPDATE_POWERNUM', (power) => this.showPower(power));
    this.listen('SHOW_HUM_TAB', (tab) => this.showTab(tab));
    this.ShowHeadItems();
    placeBesideBag();
    this.showPower(Config.powerNum);
    this.showPage();
    this.showTab(Config.MainScene?.openHumTab ?? 1);
  }

  private ShowHeadItems() {
    const { own } = ObjectRole;
    const look = own?.humLook;
    if (!own?.labels || !look) return;
    for (const { doll } of [this.humEquipView, this.humFashionView]) doll.setBodySprite(look.btGender, look.btHair);
    this.userName.text = getPureName(own);
    this.guildName.text = getPureGuildName(own.grildname);
  }

  private showPower(power: number | undefined) {
    if (power !== undefined) this.fight_num.text = `${power}`;
  }

  // ---- tabs

  showTab(tab: number) {
    const toggle = this.tabBarButton.toggles.find(({ node }) => Number(node.name) === tab);
    if (toggle) toggle.isChecked = true;
  }

  tabbarButtonClick({ node }: Toggle, index: number) {
    if (index === this.selectIndex) return;
    this.selectIndex = index;
    if (Config.MainScene) Config.MainScene.openHumTab = Number(node.name);
    this.showPage();
  }

  /** Shows the skills, but the window opens next time where it was left. */
  onState_skill() {
    this.selectIndex = SKILLS;
    this.tabBarButton.toggles[SKILLS]?.setIsCheckedWithoutNotify(true);
    this.showPage();
  }

  private showPage() {
    this.removeAni();
    for (const [index, { node }] of this.pages.entries()) if (node) node.active = index === this.selectIndex;
    this.pages[this.selectIndex]?.refresh();
  }

  private removeAni() {
    this.humEquipView.doll.removeAni();
    this.humFashionView.doll.removeAni();
  }

  private ShowItemico() {
    if (this.humEquipView.node.active) this.humEquipView.refresh();
    else if (this.titleView.node.active) this.initTitleView();
  }

  private showDuraHum() {
    for (const { node, doll } of [this.humEquipView, this.humFashionView]) if (node.active) doll.showDuraHum();
  }

  // ---- numbers

  drawState(row: NumberRow, index: number) {
    writeNumber(row, this.states[index]);
  }

  drawAttribute(row: NumberRow, index: number) {
    writeNumber(row, this.attributes[index]);
  }

  /** In the alternate set, a tap on an attribute shows a description below its row. */
  showAttrInfo({ node }: RowOf<typeof attrItem>, index: number) {
    const [label] = this.attributes[index] ?? [];
    const box = this.attrInfo.node.parent;
    if (!Config.isAlt || !label || !box) return;
    this.attrInfoMaskNode.active = true;
    this.attrInfo.text = `【${label}未获取到属性详情】`;
    const { x, y } = node.worldPosition;
    box.worldPosition = { x, y: y - node.height - box.height / 4 };
  }

  onClickCloseAttrInfo() {
    this.attrInfoMaskNode.active = false;
  }
}

export const humWin: WindowRow = {
  prefab: prefab('prefab/HumWin/HumWin', humLayout, HumWin),
  buttons: ['bnt_role', 'pc_char'],
  key: 'KeyC',
};
