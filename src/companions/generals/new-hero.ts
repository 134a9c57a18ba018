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
import { BAG_CHANGES } from '../../items/lists/bag';
import { send } from '../../net/send';
import { calculateHeroQuality } from '../../res/rules/names';
import { onShowTip } from '../../ui/alert';
import { GameWindow, setWord } from '../../ui/kit/index';
import type { WindowRow } from '../../ui/windows';
import type { Abilities } from './abilities';
import type { EquipDetails } from './equip-details';
import type { EquipmentView } from './equipment-view';
import type { GeneralFigure } from './general-figure';
import type { HeroDetails } from './hero-details';
import type { HeroUpgrade } from './hero-upgrade';
import { type heroRow, newHeroLayout, type replaceRow } from './new-hero.layout';
import { askForArmy, requestDetails } from './questions';
import { sendHeroBattleOnOff, sendHeroTakeOnItemList } from './requests';
import type { Tip } from './tip';

const portraitOf = ({ appr }: GeneralRecord) => `data/heroui/${appr}.png`;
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
  declare readonly sp_mask: Node;
  declare readonly pref_upgrade: Node;
  declare readonly upgrade: HeroUpgrade;
  declare readonly tip: Tip;
  declare readonly heroDetails: HeroDetails;
  declare readonly equipDetails: EquipDetails;
  private _heroList: readonly GeneralRecord[] = [];
  private _curHeroIdx = -1;
  private _arrHeroOnStage: readonly GeneralRecord[] = [];
  /** The general who is to leave the stage for the chosen one. */
  private leaving: number | null = null;
  private readonly followBag = () => this.equipmentView.showList();

  protected override onLoad() {
    // The popups are drawn over the window's own close button.
    for (const popup of this.popups) popup.toFront();
    this.figure.tapped = (part) => this.tapPart(part);
    this.equipmentView.figure = this.figure;
    this.equipmentView.offer = (item, act) => {
      this.sp_mask.active = true;
      this.equipDetails.show(item, act);
    };
    this.upgrade.closed = () => this.closePopups();
    this.listen('SHOW_GENERALS', (list) => this.updateView(list));
    this.listen('HERO_BATTLE_ONOFF', (general) => this.stageChanged(general));
    this.listen('ARMY_ATTR', ({ armyID = this.current?.aid, itemArr, skillArr, attri }) => {
      if (armyID !== this.current?.aid) return;
      this.equipmentView.showWorn(itemArr);
      this.abilities.showSkills(skillArr);
      this.abilities.showAttributes(attri);
    });
    this.listen('ARMY_PROPERTY_CHANGE', ({ attri, armyID }) => {
      if (armyID === this.current?.aid) this.abilities.showAttributes(attri);
    });
    this.listen('UPDATE_HERO_BASE_INFO', ({ aid = this.current?.aid, ...level }) => {
      const general = this._heroList.find((one) => one.aid === aid);
      if (general) Object.assign(general, level);
      this.showTitle();
      this.heroList.updateAll();
    });
    // The list must not offer items that have left the bag: the general would take off his own and get nothing.
    for (const change of ['UPDATE_ARMY_BAG', ...BAG_CHANGES] as const)
      this.listen(change, () => this.node.activeInHierarchy && this.scheduleOnce(this.followBag));
    this.listen('ARMY_TAKEON_ITEM_LIST', (list) => this.equipmentView.addWorn(list));
    this.listen('ARMY_TAKEONOFF_ITEM', (result) => {
      this.equipmentView.answered(result);
      // If the player has opened the level-up popup meanwhile, it stays open.
      if (!this.pref_upgrade.active) this.closePopups();
    });
  }

  private get popups(): Node[] {
    const { replacePopup, sp_mask, pref_upgrade, tip, heroDetails, equipDetails } = this;
    return [replacePopup, sp_mask, pref_upgrade, tip.node, heroDetails.node, equipDetails.node];
  }

  private get current(): GeneralRecord | undefined {
    return this._heroList[this._curHeroIdx];
  }

  // ---- the list

  /** After a lost connection the list comes once more: the chosen general and an open level-up popup stay. */
  updateView(list: readonly GeneralRecord[]) {
    const formerChoice = list.findIndex(({ aid }) => aid === this.current?.aid);
    const staysInUpgrade = this.pref_upgrade.active && formerChoice >= 0;
    this.onCloseReplace();
    this._heroList = list;
    this._curHeroIdx = list.length ? Math.max(0, formerChoice) : -1;
    this.lab_noHero.node.active = !list.length;
    this.equipmentView.collect(list);
    send(sendHeroTakeOnItemList());
    this.heroList.numItems = Math.max(Config.maxTakeHero, list.length);
    if (formerChoice < 0) this.heroList.scrollToTop();
    this.updateStageCount();
    this.showCurrent();
    if (staysInUpgrade) this.onClickUpgrade();
  }

  drawHero(row: RowOf<typeof heroRow>, index: number) {
    const general = this._heroList[index];
    row.sp_heroImg.need(Sprite).image = general ? portraitOf(general) : '';
    row.lab_level.text = general ? `${general.level}` : '';
    row.sp_onStage.node.active = general !== undefined && isOnStage(general);
    row.lab_canOnStage.node.active = general !== undefined && !isOnStage(general);
    row.lab_noWujiang.node.active = !general;
    row.sp_selected.active = index === this._curHeroIdx;
  }

  onSelectHero(_row: unknown, index: number) {
    if (!this._heroList.length) return this.showDetails(false);
    if (index === this._curHeroIdx) return;
    this._curHeroIdx = index;
    this.heroList.updateAll();
    this.showCurrent();
  }

  /** Shows the chosen general, or nothing for an empty row. */
  private showCurrent() {
    const { current: general = null } = this;
    this.btn_onStage.node.active = general !== null;
    this.quality.text = general ? `品质 ${calculateHeroQuality(general.quality)}` : '';
    this.figure.showBody(general?.sex);
    this.equipmentView.choose(general);
    this.abilities.showAttributes();
    this.abilities.showSkills([]);
    this.showTitle();
    this.nameStageButton();
    this.showDetails(Config.isDetails && this._heroList.length > 0);
    if (general) requestDetails(general);
  }

  private showTitle() {
    const { current: general } = this;
    this.heroTitle.text = general ? `LV.${general.level} ${general.name}` : '';
  }

  private nameStageButton() {
    setWord(this.btn_onStage.node, this.current && isOnStage(this.current) ? '下阵' : '上阵');
  }

  // ---- on stage

  /** Shows how many generals are on stage, and returns their number. */
  private updateStageCount() {
    const count = this._heroList.filter(isOnStage).length;
    this.onStageNum.text = `${count}/${Config.maxTakeHero}`;
    return count;
  }

  onClickStage() {
    const { current: general, _heroList: list } = this;
    if (!general) return;
    if (isOnStage(general)) {
      send(sendHeroBattleOnOff(Stage.NOSTAGE, general.aid));
      return;
    }
    const isSameKindOnStage = list.some((one) => isOnStage(one) && one.name === general.name);
    if (isSameKindOnStage) return onShowTip('同类武将只许上阵一个');
    const onStageCount = this.updateStageCount();
    if (onStageCount < Config.maxHeroOnStage) {
      send(sendHeroBattleOnOff(Stage.ONSTAGE, general.aid));
      return;
    }
    this._arrHeroOnStage = list.filter(isOnStage);
    this.replacePopup.active = true;
    this.replaceList.numItems = this._arrHeroOnStage.length;
  }

  private stageChanged(general: GeneralRecord) {
    // The equipment and the level-up popup hold the same record: they must see his later levels too.
    const known = this._heroList.find(({ aid }) => aid === general.aid);
    if (known) Object.assign(known, general);
    this.heroList.updateAll();
    this.nameStageButton();
    const { current, leaving } = this;
    if (leaving === general.aid && current) {
      this.leaving = null;
      send(sendHeroBattleOnOff(Stage.ONSTAGE, current.aid));
    } else if (this.replacePopup.active && general.aid === current?.aid) this.onCloseReplace();
    const onStageCount = this.updateStageCount();
    Config.isSummon = onStageCount > 0 ? HEROSUMMON_Type.NOSTAGE : HEROSUMMON_Type.NOHERO;
    EventMgr.raiseEvent('SUMMON_STATE', Config.isSummon);
  }

  // ---- replacing a general on stage

  drawReplace({ sp_portrait, lab_grade }: RowOf<typeof replaceRow>, index: number) {
    const general = this._arrHeroOnStage[index];
    sp_portrait.need(Sprite).image = general ? portraitOf(general) : '';
    lab_grade.text = general ? `LV.${general.level}` : '';
  }

  onSelectReplace(_row: unknown, index: number) {
    const general = this._arrHeroOnStage[index];
    if (!general) return;
    this.sp_mask.active = true;
    this.heroDetails.updateView(general);
  }

  onClickReplace(button: Node) {
    const general = this._arrHeroOnStage[this.replaceList.indexOf(button)];
    if (!general) return;
    this.leaving = general.aid;
    send(sendHeroBattleOnOff(Stage.NOSTAGE, general.aid));
  }

  onCloseReplace() {
    this.leaving = null;
    this.replacePopup.active = false;
    this.closePopups();
  }

  // ---- details

  onClickDetails() {
    if (!this._heroList.length) {
      this.sp_mask.active = true;
      return this.tip.updateView();
    }
    this.tog_details.selectedIndex = 0;
    Config.isDetails = !this.details.active;
    this.showDetails(Config.isDetails);
  }

  onCloseDetails() {
    Config.isDetails = false;
    this.showDetails(false);
  }

  private showDetails(on: boolean) {
    this.details.active = on;
    this.showWord.node.active = !on;
    this.hideWord.node.active = on;
  }

  showDetailTab(_tab: Toggle, index: number) {
    this.abilities.node.active = index === 0;
    this.equipmentView.node.active = index === 1;
  }

  private tapPart(part: number) {
    if (this.current) this.equipmentView.tapPart(part);
  }

  onClickAutoWear() {
    this.equipmentView.wearBest();
  }

  onClickUpgrade() {
    if (!this.current) return;
    this.sp_mask.active = true;
    this.pref_upgrade.active = true;
    this.upgrade.updateView(this.current);
  }

  // ---- popups

  closePopups() {
    for (const { node } of [this.tip, this.heroDetails, this.equipDetails]) node.active = false;
    for (const node of [this.sp_mask, this.pref_upgrade]) node.active = false;
  }

  /** The window is kept for the next time. */
  onCloseView() {
    this.onCloseReplace();
    this._curHeroIdx = -1;
    this.tog_details.selectedIndex = 0;
    this.equipmentView.showList(0);
    Config.isDetails = true;
    this.node.active = false;
  }

  /** When it opens again, the window is back in its usual place. */
  protected override onEnable() {
    this.node.setPosition(-100, 0);
  }
}

export const newHero: WindowRow = {
  prefab: prefab('prefab/NewHero', newHeroLayout, NewHero),
  hidesOnClose: true,
  buttons: ['newHero', 'pc_newHero'],
  ignoresQuickPresses: true,
  ask: () => [askForArmy('window')],
  opensOnAnswer: true,
  opensOnly: true,
};
