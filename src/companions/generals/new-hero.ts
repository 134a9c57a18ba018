import { Config } from '../../defs/config';
import { HEROSUMMON_Type, HEROBATTLESTATUS_Type as Stage } from '../../defs/enums';
import type { GeneralRecord } from '../../defs/records/general';
import type { Button } from '../../engine/controls/button';
import type { Toggle, ToggleGroup } from '../../engine/controls/toggle';
import type { VirtualList } from '../../engine/controls/virtual-list';
import { EventMgr } from '../../engine/event-bus';
import { Sprite } from '../../engine/pictures/sprite';
import type { Label } from '../../engine/text/label';
import type { Node } from '../../engine/tree/node';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import { BAG_CHANGE_EVENTS } from '../../items/lists/bag';
import { send } from '../../net/send';
import { calculateHeroQuality } from '../../res/rules/names';
import { onShowTip } from '../../ui/alert';
import { GameWindow, setLabelText } from '../../ui/kit/index';
import type { WindowDefinition } from '../../ui/windows';
import type { Abilities } from './abilities';
import type { EquipDetails } from './equip-details';
import type { EquipmentView } from './equipment-view';
import type { GeneralFigure } from './general-figure';
import type { HeroDetails } from './hero-details';
import type { HeroUpgrade } from './hero-upgrade';
import { type heroRow, newHeroLayout, type replaceRow } from './new-hero.layout';
import { createListRequest, requestDetails } from './pending-requests';
import { sendHeroBattleOnOff, sendHeroTakeOnItemList } from './requests';
import type { Tip } from './tip';

const portraitPath = ({ appr }: GeneralRecord) => `data/heroui/${appr}.png`;
/** Generals on stage are chosen for fights: they come when the player calls his army. */
const isOnStage = ({ battleStatus }: GeneralRecord) => battleStatus === Stage.ONSTAGE;

/** The generals of the player's army: who is on stage, what they can do and what they wear. */
class NewHero extends GameWindow {
  declare readonly heroList: VirtualList;
  declare readonly onStageNum: Label;
  declare readonly heroTitle: Label;
  declare readonly quality: Label;
  declare readonly figure: GeneralFigure;
  declare readonly lab_noHero: Label;
  declare readonly btn_onStage: Button;
  declare readonly showWord: Label;
  declare readonly hideWord: Label;
  declare readonly details: Node;
  declare readonly tog_details: ToggleGroup;
  declare readonly abilities: Abilities;
  declare readonly equipmentView: EquipmentView;
  declare readonly replacePopup: Node;
  declare readonly replaceList: VirtualList;
  /** Covers the window while a popup is open. */
  declare readonly sp_mask: Node;
  /** The popup in which a general gets experience and levels. */
  declare readonly pref_upgrade: Node;
  declare readonly upgrade: HeroUpgrade;
  declare readonly tip: Tip;
  declare readonly heroDetails: HeroDetails;
  declare readonly equipDetails: EquipDetails;
  private _heroList: readonly GeneralRecord[] = [];
  /** Index of the chosen general, -1 for none. */
  private _curHeroIdx = -1;
  /** The generals on stage, one of whom the chosen one can replace. */
  private _arrHeroOnStage: readonly GeneralRecord[] = [];
  /** The general who is to leave the stage for the chosen one. */
  private replacedGeneralId: number | null = null;
  private readonly onBagChange = () => this.equipmentView.showCandidates();

  /** Connects the parts of the generals' window, and follows the server's news about the generals. */
  protected override onLoad() {
    // The popups are drawn over the window's own close button.
    for (const popup of this.popups) popup.bringToFront();
    this.figure.onPartTapped = (part) => this.tapPart(part);
    this.equipmentView.figure = this.figure;
    this.equipmentView.openDetails = (details, onConfirm) => {
      this.sp_mask.active = true;
      this.equipDetails.show(details, onConfirm);
    };
    this.upgrade.onClose = () => this.closePopups();
    this.listen('SHOW_GENERALS', (list) => this.updateView(list));
    this.listen('HERO_BATTLE_ONOFF', (general) => this.onStageChange(general));
    this.listen('ARMY_ATTR', ({ armyID = this.chosenGeneral?.aid, itemArr, skillArr, attri }) => {
      if (armyID !== this.chosenGeneral?.aid) return;
      this.equipmentView.showWornItems(itemArr);
      this.abilities.showSkills(skillArr);
      this.abilities.showAttributes(attri);
    });
    this.listen('ARMY_PROPERTY_CHANGE', ({ attri, armyID }) => {
      if (armyID === this.chosenGeneral?.aid) this.abilities.showAttributes(attri);
    });
    this.listen('UPDATE_HERO_BASE_INFO', ({ aid = this.chosenGeneral?.aid, ...level }) => {
      const general = this._heroList.find((other) => other.aid === aid);
      if (general) Object.assign(general, level);
      this.showTitle();
      this.heroList.updateAll();
    });
    // The list must not offer items that have left the bag: the general would take off his own and get nothing.
    for (const change of ['UPDATE_ARMY_BAG', ...BAG_CHANGE_EVENTS] as const)
      this.listen(change, () => this.node.activeInHierarchy && this.scheduleOnce(this.onBagChange));
    this.listen('ARMY_TAKEON_ITEM_LIST', (list) => this.equipmentView.addWornItems(list));
    this.listen('ARMY_TAKEONOFF_ITEM', (result) => {
      this.equipmentView.onStepAnswered(result);
      // If the player has opened the level-up popup meanwhile, it stays open.
      if (!this.pref_upgrade.active) this.closePopups();
    });
  }

  private get popups(): Node[] {
    const { replacePopup, sp_mask, pref_upgrade, tip, heroDetails, equipDetails } = this;
    return [replacePopup, sp_mask, pref_upgrade, tip.node, heroDetails.node, equipDetails.node];
  }

  private get chosenGeneral(): GeneralRecord | undefined {
    return this._heroList[this._curHeroIdx];
  }

  // ---- the list

  /** Shows a new list. After a lost connection the chosen general stays, and so does an open level-up popup. */
  updateView(list: readonly GeneralRecord[]) {
    const previousIndex = list.findIndex(({ aid }) => aid === this.chosenGeneral?.aid);
    const keepsUpgradeOpen = this.pref_upgrade.active && previousIndex >= 0;
    this.onCloseReplace();
    this._heroList = list;
    this._curHeroIdx = list.length ? Math.max(0, previousIndex) : -1;
    this.lab_noHero.node.active = !list.length;
    this.equipmentView.resetCandidates(list);
    send(sendHeroTakeOnItemList());
    this.heroList.numItems = Math.max(Config.maxTakeHero, list.length);
    if (previousIndex < 0) this.heroList.scrollToTop();
    this.updateStageCount();
    this.showChosenGeneral();
    if (keepsUpgradeOpen) this.onClickUpgrade();
  }

  /** Draws a general in the list, or an empty row. */
  drawHero(row: RowOf<typeof heroRow>, index: number) {
    const general = this._heroList[index];
    row.sp_heroImg.ensureComponent(Sprite).image = general ? portraitPath(general) : '';
    row.lab_level.text = general ? `${general.level}` : '';
    row.sp_onStage.node.active = general !== undefined && isOnStage(general);
    row.lab_canOnStage.node.active = general !== undefined && !isOnStage(general);
    row.lab_noWujiang.node.active = !general;
    row.sp_selected.active = index === this._curHeroIdx;
  }

  /** Called when a row of the list is tapped: chooses that general. */
  onSelectHero(_row: unknown, index: number) {
    if (!this._heroList.length) return this.showDetails(false);
    if (index === this._curHeroIdx) return;
    this._curHeroIdx = index;
    this.heroList.updateAll();
    this.showChosenGeneral();
  }

  /** Shows the chosen general, or nothing for an empty row. */
  private showChosenGeneral() {
    const { chosenGeneral: general = null } = this;
    this.btn_onStage.node.active = general !== null;
    this.quality.text = general ? `品质 ${calculateHeroQuality(general.quality)}` : '';
    this.figure.showBody(general?.sex);
    this.equipmentView.setGeneral(general);
    this.abilities.showAttributes();
    this.abilities.showSkills([]);
    this.showTitle();
    this.updateStageButton();
    this.showDetails(Config.isDetails && this._heroList.length > 0);
    if (general) requestDetails(general);
  }

  /** Writes the chosen general's level and name over his figure. */
  private showTitle() {
    const { chosenGeneral: general } = this;
    this.heroTitle.text = general ? `LV.${general.level} ${general.name}` : '';
  }

  /** Writes on the button whether it puts the chosen general on stage, ready for fights, or takes him off. */
  private updateStageButton() {
    setLabelText(this.btn_onStage.node, this.chosenGeneral && isOnStage(this.chosenGeneral) ? '下阵' : '上阵');
  }

  // ---- on stage: these generals fight when the player calls them

  /** Shows how many generals are on stage, and returns their number. */
  private updateStageCount() {
    const count = this._heroList.filter(isOnStage).length;
    this.onStageNum.text = `${count}/${Config.maxTakeHero}`;
    return count;
  }

  /** Puts the chosen general on stage, ready for fights, or takes him off. On a full stage he can replace another. */
  onClickStage() {
    const { chosenGeneral: general, _heroList: generals } = this;
    if (!general) return;
    if (isOnStage(general)) {
      send(sendHeroBattleOnOff(Stage.NOSTAGE, general.aid));
      return;
    }
    const isSameKindOnStage = generals.some((other) => isOnStage(other) && other.name === general.name);
    if (isSameKindOnStage) return onShowTip('同类武将只许上阵一个');
    const onStageCount = this.updateStageCount();
    if (onStageCount < Config.maxHeroOnStage) {
      send(sendHeroBattleOnOff(Stage.ONSTAGE, general.aid));
      return;
    }
    this._arrHeroOnStage = generals.filter(isOnStage);
    this.replacePopup.active = true;
    this.replaceList.numItems = this._arrHeroOnStage.length;
  }

  /** Called when a general has come on stage or left it. If the chosen one was to replace him, he comes on now. */
  private onStageChange(general: GeneralRecord) {
    // The record is changed, not replaced: the equipment and the level-up popup hold it too.
    const knownGeneral = this._heroList.find(({ aid }) => aid === general.aid);
    if (knownGeneral) Object.assign(knownGeneral, general);
    this.heroList.updateAll();
    this.updateStageButton();
    const { chosenGeneral, replacedGeneralId } = this;
    if (replacedGeneralId === general.aid && chosenGeneral) {
      this.replacedGeneralId = null;
      send(sendHeroBattleOnOff(Stage.ONSTAGE, chosenGeneral.aid));
    } else if (this.replacePopup.active && general.aid === chosenGeneral?.aid) this.onCloseReplace();
    const onStageCount = this.updateStageCount();
    const { NOSTAGE: notCalled, NOHERO: noneOnStage } = HEROSUMMON_Type;
    Config.isSummon = onStageCount > 0 ? notCalled : noneOnStage;
    EventMgr.raiseEvent('SUMMON_STATE', Config.isSummon);
  }

  // ---- replacing a general on stage

  /** Draws a general on stage whom the chosen one can replace. */
  drawReplace({ sp_portrait, lab_grade }: RowOf<typeof replaceRow>, index: number) {
    const general = this._arrHeroOnStage[index];
    sp_portrait.ensureComponent(Sprite).image = general ? portraitPath(general) : '';
    lab_grade.text = general ? `LV.${general.level}` : '';
  }

  /** Shows the details of a general who can be replaced. */
  onSelectReplace(_row: unknown, index: number) {
    const general = this._arrHeroOnStage[index];
    if (!general) return;
    this.sp_mask.active = true;
    this.heroDetails.updateView(general);
  }

  /** Takes a general off the stage. When the server has confirmed it, the chosen one takes his place. */
  onClickReplace(button: Node) {
    const general = this._arrHeroOnStage[this.replaceList.rowIndexOf(button)];
    if (!general) return;
    this.replacedGeneralId = general.aid;
    send(sendHeroBattleOnOff(Stage.NOSTAGE, general.aid));
  }

  /** Closes the popup with the generals on stage: the chosen one replaces nobody. */
  onCloseReplace() {
    this.replacedGeneralId = null;
    this.replacePopup.active = false;
    this.closePopups();
  }

  // ---- details

  /** Shows or hides the panel with the general's details. A player without generals learns how to get some. */
  onClickDetails() {
    if (!this._heroList.length) {
      this.sp_mask.active = true;
      return this.tip.updateView();
    }
    this.tog_details.selectedIndex = 0;
    Config.isDetails = !this.details.active;
    this.showDetails(Config.isDetails);
  }

  /** Closes the panel with the general's details. It also stays closed when the player chooses another general. */
  onCloseDetails() {
    Config.isDetails = false;
    this.showDetails(false);
  }

  /** Shows or hides the panel with the general's details, and changes the word on its button. */
  private showDetails(isShown: boolean) {
    this.details.active = isShown;
    this.showWord.node.active = !isShown;
    this.hideWord.node.active = isShown;
  }

  /** The panel with the details has two tabs: what the general can do, and what he wears. */
  showDetailTab(_tab: Toggle, index: number) {
    this.abilities.node.active = index === 0;
    this.equipmentView.node.active = index === 1;
  }

  private tapPart(part: number) {
    if (this.chosenGeneral) this.equipmentView.onPartTapped(part);
  }

  onClickAutoWear() {
    this.equipmentView.wearBestItems();
  }

  /** Opens the popup in which the chosen general gets experience and levels. */
  onClickUpgrade() {
    if (!this.chosenGeneral) return;
    this.sp_mask.active = true;
    this.pref_upgrade.active = true;
    this.upgrade.updateView(this.chosenGeneral);
  }

  // ---- popups

  closePopups() {
    for (const { node } of [this.tip, this.heroDetails, this.equipDetails]) node.active = false;
    for (const node of [this.sp_mask, this.pref_upgrade]) node.active = false;
  }

  /** Hides the window. When it opens again, it looks new: with the details open, at their first tab. */
  onCloseView() {
    this.onCloseReplace();
    this._curHeroIdx = -1;
    this.tog_details.selectedIndex = 0;
    this.equipmentView.showCandidates(0);
    Config.isDetails = true;
    this.node.active = false;
  }

  /** Called whenever the window opens: puts it back in its usual place, because the player may have dragged it. */
  protected override onEnable() {
    this.node.setPosition(-100, 0);
  }
}

/** The generals of the player's army. The window's buttons request the list that opens it, and never close it. */
export const newHero: WindowDefinition = {
  prefab: prefab('prefab/NewHero', newHeroLayout, NewHero),
  hidesOnClose: true,
  buttons: ['newHero', 'pc_newHero'],
  ignoresQuickPresses: true,
  ask: () => [createListRequest('window')],
  opensOnAnswer: true,
  opensOnly: true,
};
