import { Config } from '../../defs/config';
import type { GeneralLevel, GeneralRecord, MaterialSource } from '../../defs/records/general';
import type { TClientItem } from '../../defs/records/item';
import type { Button } from '../../engine/controls/button';
import type { ProgressBar } from '../../engine/controls/progress-bar';
import type { VirtualList } from '../../engine/controls/virtual-list';
import { EventMgr } from '../../engine/event-bus';
import { Sprite } from '../../engine/pictures/sprite';
import { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { repeat } from '../../engine/tree/layout';
import type { LayoutGroup } from '../../engine/tree/layout-group';
import type { Node } from '../../engine/tree/node';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import { showIcon } from '../../items/cells/item-pictures';
import { getHeroUpgradeTypeCount } from '../../items/rules/stacks';
import { send } from '../../net/send';
import { onShowTip } from '../../ui/alert';
import {
  caption,
  closeButton,
  colours,
  fontSizes,
  group,
  list,
  progressBar,
  text,
  textButton,
  textOutline,
  titleBar,
  titleStyle,
} from '../../ui/kit/index';
import { backgrounds, pictures } from '../../ui/kit/pictures';
import { giveMaterial, requestLevels } from './pending-requests';
import { sendHeroMaterialMapMove, sendHeroUpgradeMetarialList } from './requests';

const PANEL_SIZE = [430, 370] as const;
const MATERIAL_SLOTS = 5;
/** Distance from one slot to the next. */
const SLOT_DISTANCE = 68;
/** `mapId` of materials that are found in the shop and not on a map. */
const SHOP_MAP_ID = 'open_store';
/** Milliseconds after a level-up until the server has sent the changes of the bag. */
const BAG_UPDATE_DELAY_MS = 200;

const destinationRow = {
  name: 'btn_go',
  size: [148, 40],
  image: backgrounds.button,
  children: [{ name: 'Label', size: [132, 26], label: { ...titleStyle, overflow: 'shrink' }, bind: 'Label' }],
} as const;

const heroUpgradeLayout = group(
  'HeroUpgrade',
  [
    ...titleBar('武将升级', PANEL_SIZE),
    group(
      'cont_level',
      [
        caption('等级', -24, 108),
        text(
          'lab_level',
          8,
          108,
          { size: fontSizes.title, color: colours.highlight },
          { anchor: [0, 0.5], bind: 'lab_level' },
        ),
        progressBar('ProgressBar', [0, 74], 320, { bind: 'ProgressBar' }),
        {
          name: 'lay_exp',
          at: [0, 50],
          arrange: { type: 'horizontal', resize: true },
          bind: 'lay_exp',
          children: [
            text('lab_cur_exp', 0, 0, {}, { bind: 'lab_cur_exp' }),
            text('slash', 0, 0, { text: ' / ' }),
            text('lab_totol_exp', 0, 0, {}, { bind: 'lab_totol_exp' }),
          ],
        },
        text(
          'sp_max',
          0,
          50,
          { text: '已满级', size: fontSizes.normal, color: colours.good },
          { hidden: true, bind: 'sp_max' },
        ),
        // Of a material that the bag lacks only the frame is seen.
        {
          name: 'frames',
          at: [0, -8],
          bind: 'frames',
          children: repeat(
            MATERIAL_SLOTS,
            (index) =>
              ({
                name: `${index}`,
                at: [SLOT_DISTANCE * index, 0],
                size: [60, 60],
                hidden: true,
                image: { image: pictures.slot, fixedSize: true },
              }) as const,
          ),
        },
        // A used-up material leaves a gap. If the others moved up, a player who taps on would spend the wrong one.
        {
          name: 'lay_materials',
          at: [0, -8],
          bind: 'lay_materials',
          children: repeat(
            MATERIAL_SLOTS,
            (index) =>
              ({
                name: `${index}`,
                at: [SLOT_DISTANCE * index, 0],
                size: [60, 60],
                hidden: true,
                onClick: 'onClickBtnUpgradeHandle',
                children: [
                  { name: 'Sprite', image: {} },
                  {
                    name: 'lab_num',
                    at: [26, -20],
                    anchor: [1, 0.5],
                    label: { text: '0', size: fontSizes.small, color: colours.white, outline: textOutline },
                  },
                ],
              }) as const,
          ),
        },
        // None of the destinations that this button opens may lie under it: a second tap would travel there.
        textButton('btn_how_get', '获取途径', [134, 109], 'onClickBtnHowGetHandle', 104, { bind: 'btn_how_get' }),
        text('hint', 0, -66, { text: 'BOOS更容易爆出高级道具', color: colours.muted }),
        textButton('btn_upgrade_one', '升一级', [-76, -116], 'onClickBtnUpgradeOneHandle', 130, {
          bind: 'btn_upgrade_one',
        }),
        textButton('btn_upgrade_ten', '升十级', [76, -116], 'onClickBtnUpgradeTenHandle', 130, {
          bind: 'btn_upgrade_ten',
        }),
      ],
      { bind: 'cont_level' },
    ),
    group(
      'cont_get',
      [
        caption('在这些地方可以找到材料', 0, 108),
        list('content', [0, -24], [330, 220], destinationRow, 'drawDestination', {
          list: { gap: 8, across: 2 },
          onSelect: 'onClickBtnGoHandle',
        }),
      ],
      { hidden: true, bind: 'cont_get' },
    ),
    closeButton('btn_close_view', [188, 158], 'onClickBtnCloseView'),
  ],
  { size: PANEL_SIZE, image: backgrounds.frame, blocks: true },
);

/** A map on which a material is found. */
interface Destination {
  /** Name of the material's source, as the server calls it. */
  readonly name: string;
  readonly mapId: string;
  readonly mapName: string;
}

/** The popup in which a general gets experience or levels for materials of the bag. */
export class HeroUpgrade extends Component {
  /** The general's level and the materials for it. */
  declare readonly cont_level: Node;
  /** The list of places where materials are found. */
  declare readonly cont_get: Node;
  declare readonly lab_level: Label;
  declare readonly lay_exp: LayoutGroup;
  declare readonly lab_cur_exp: Label;
  declare readonly lab_totol_exp: Label;
  /** Shown in place of the experience at the highest level. */
  declare readonly sp_max: Label;
  declare readonly ProgressBar: ProgressBar;
  declare readonly frames: Node;
  declare readonly lay_materials: Node;
  declare readonly btn_how_get: Button;
  declare readonly btn_upgrade_one: Button;
  declare readonly btn_upgrade_ten: Button;
  declare readonly content: VirtualList;
  /** Called when the player closes the popup. */
  onClose: () => void = () => {};
  /** The general who is shown. */
  private _heroData: GeneralRecord | null = null;
  private materials: readonly TClientItem[] = [];
  private destinations: readonly Destination[] = [];
  /** Where the materials are found. */
  private _mapList: readonly MaterialSource[] = [];
  /** Whether the bag has any of the materials. */
  private _isShow = false;

  /** Shows what the server sends about the materials and the levels of generals. */
  protected override onLoad() {
    this.listen('ARMY_MATERIAL_LIST', ({ items, mapList }) => this.showMaterials(items, mapList));
    this.listen('ARMY_MATERIAL_SPECIAL', ({ aid, slot, ...level }) => this.onMaterialUsed(level, aid, slot));
    this.listen('ARMY_MATERIAL_LEVEL', ({ aid, ...level }) => this.onLevelRaised(level, aid));
    // The player has travelled to a place where materials are found.
    this.listen('ARMY_MATERIAL_MOVE', () => this.showDestinations(false));
    this.listen('UPDATE_ARMY_BAG', () => this.node.activeInHierarchy && this.showMaterialCounts());
    // The player has logged in again after a lost connection, and may have paid for a level without getting an answer. The
    // window shows the general again once his level is known.
    this.listen('ENTERS_ANEW', () => this.setUpgradeEnabled(false));
  }

  /** Opens the popup for a general, and requests the materials for his level. */
  updateView(general: GeneralRecord) {
    this._heroData = general;
    this.node.active = true;
    this.showLevel(general);
    this.showMaxLevel(this.isMaxLevel);
    send(sendHeroUpgradeMetarialList());
  }

  private get isMaxLevel() {
    return this._heroData?.level === this._heroData?.maxLevel;
  }

  /** Shows the general's level, and how much experience he has and needs for the next one. */
  private showLevel({ level, curExp, exp }: GeneralLevel) {
    this.lab_level.text = `${level}`;
    this.lab_cur_exp.text = `${curExp}`;
    this.lab_totol_exp.text = `${exp}`;
    this.ProgressBar.progress = exp ? curExp / exp : 0;
  }

  /** Shows a note in place of the experience if the general has the highest level. */
  private showMaxLevel(isMaxLevel: boolean) {
    this.lay_exp.node.active = !isMaxLevel;
    this.sp_max.node.active = isMaxLevel;
    if (isMaxLevel) this.ProgressBar.progress = 1;
  }

  // ---- materials

  /** The cells of the materials. */
  private get slots() {
    return this.lay_materials.children.map((node) => ({
      node,
      icon: node.child('Sprite')?.getComponent(Sprite),
      count: node.child('lab_num')?.getComponent(Label),
    }));
  }

  /** Shows the materials for which generals get experience, and keeps the places where they are found. */
  private showMaterials(items: readonly TClientItem[], sources: readonly MaterialSource[]) {
    this.showDestinations(false);
    this._mapList = sources;
    this.materials = items;
    const middleIndex = (Math.min(items.length, MATERIAL_SLOTS) - 1) / 2;
    for (const row of [this.frames, this.lay_materials]) row.x = -SLOT_DISTANCE * middleIndex;
    for (const [index, frame] of this.frames.children.entries()) frame.active = index < items.length;
    for (const [index, { icon }] of this.slots.entries())
      if (icon) showIcon(icon, items[index] ?? null, () => this.showMaterialCounts());
    this.showMaterialCounts();
  }

  /** Shows what the bag has of each material. One whose icon cannot be shown stays hidden. */
  private showMaterialCounts() {
    for (const [index, { node, icon, count }] of this.slots.entries()) {
      const material = this.materials[index];
      const bagItem = Config.g_BagItemsList.find((item) => item?.s.Name === material?.s.Name);
      if (count) count.text = bagItem ? `${getHeroUpgradeTypeCount(bagItem)}` : '0';
      node.active = Boolean(bagItem && icon?.frame);
    }
    this._isShow = this.slots.some(({ node }) => node.active);
    this.btn_how_get.node.active = !this._isShow;
    this.setUpgradeEnabled(this._isShow);
  }

  /** Enables or disables the buttons for whole levels. */
  private setUpgradeEnabled(isEnabled: boolean) {
    for (const button of [this.btn_upgrade_one, this.btn_upgrade_ten]) button.interactable = isEnabled;
  }

  /** Called when a material is tapped: gives one piece of it to the general. */
  onClickBtnUpgradeHandle({ siblingIndex: slot }: Node) {
    const material = this.materials[slot];
    if (!this._heroData || !material) return;
    if (this.isMaxLevel) onShowTip('武将已达到满级');
    else giveMaterial(this._heroData.aid, material.s.Name, slot);
  }

  /**
   * Called when a general has used up a material. `aid` is his id; if it is unknown, the general in the window is
   * meant. `slot` is the place of the material in the window.
   */
  private onMaterialUsed(level: GeneralLevel, aid = this._heroData?.aid, slot = -1) {
    const { node, count } = this.slots[slot] ?? {};
    const remainingCount = Number(count?.text) - 1;
    if (count && remainingCount > 0) count.text = `${remainingCount}`;
    else if (node) node.active = false;
    if (aid === this._heroData?.aid) this.showLevel(level);
    EventMgr.raiseEvent('UPDATE_HERO_BASE_INFO', { ...level, ...(aid !== undefined && { aid }) });
  }

  // ---- whole levels

  /** Called by the button that raises the general by one level, in exchange for materials. */
  onClickBtnUpgradeOneHandle() {
    this.upgrade(1);
  }
  onClickBtnUpgradeTenHandle() {
    this.upgrade(10);
  }
  private upgrade(levels: 1 | 10) {
    if (this._heroData && this._isShow && !this.isMaxLevel) requestLevels(this._heroData.aid, levels);
  }

  /**
   * Called when a general has risen by one or ten levels. `aid` is his id; if it is unknown, the general in the window
   * is meant.
   */
  private onLevelRaised(level: GeneralLevel, aid = this._heroData?.aid) {
    if (aid === this._heroData?.aid) {
      const isMaxLevel = this._heroData?.maxLevel === level.level;
      this.showLevel(level);
      this.showMaxLevel(isMaxLevel);
      this.setUpgradeEnabled(!isMaxLevel);
    }
    EventMgr.raiseEvent('UPDATE_HERO_BASE_INFO', { ...level, ...(aid !== undefined && { aid }) });
    // By then the server has taken the used-up materials out of the bag.
    this.after(BAG_UPDATE_DELAY_MS, () => this.showMaterialCounts());
  }

  // ---- where materials are found

  /** Shows the list of places where materials are found, or the general's level. */
  private showDestinations(isShown: boolean) {
    this.cont_get.active = isShown;
    this.cont_level.active = !isShown;
  }

  /** Lists the places where materials are found. */
  onClickBtnHowGetHandle() {
    this.showDestinations(true);
    this.destinations = this._mapList.flatMap(({ name, mapInfo }) =>
      Object.entries(mapInfo).map(([mapId, mapName]) => ({ name, mapId, mapName: `${mapName}` })),
    );
    const columnCount = Math.min(2, this.destinations.length);
    this.content.setup({ gap: 8, across: columnCount });
    this.content.numItems = this.destinations.length;
  }

  drawDestination({ Label }: RowOf<typeof destinationRow>, index: number) {
    Label.text = this.destinations[index]?.mapName ?? '';
  }

  /** Called when a destination is tapped: travels there, or opens the shop. */
  onClickBtnGoHandle(_row: unknown, index: number) {
    const destination = this.destinations[index];
    if (destination?.mapId === SHOP_MAP_ID) EventMgr.raiseEvent('ARMY_MATERIAL_OPEN_STORE');
    else if (destination) send(sendHeroMaterialMapMove(destination.name, destination.mapId));
  }

  /** Returns from the list of places to the general, or closes the popup. */
  onClickBtnCloseView() {
    if (this.cont_get.active) this.showDestinations(false);
    else this.onClose();
  }
}

export const heroUpgrade = prefab('prefab/newHero/HeroUpgrade', heroUpgradeLayout, HeroUpgrade);
