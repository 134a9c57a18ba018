import { Config } from '../../defs/config';
import type { GeneralLevel, GeneralRecord, MaterialSource } from '../../defs/records/general';
import type { TClientItem } from '../../defs/records/item';
import type { Button } from '../../engine/controls/button';
import type { ProgressBar } from '../../engine/controls/progress-bar';
import type { VirtualList } from '../../engine/controls/virtual-list';
import { EventMgr } from '../../engine/event-bus';
import { Sprite } from '../../engine/pictures/sprite';
import { Label } from '../../engine/text/label';
import type { Arrange } from '../../engine/tree/arrange';
import { Component } from '../../engine/tree/component';
import { repeat } from '../../engine/tree/layout';
import type { Node } from '../../engine/tree/node';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import { showIcon } from '../../items/cells/item-pictures';
import { getHeroUpgradeTypeCount } from '../../items/rules/stacks';
import { send } from '../../net/send';
import { onShowTip } from '../../ui/alert';
import {
  bar,
  caption,
  closeButton,
  colours,
  fontSizes,
  golden,
  group,
  heading,
  list,
  outline,
  text,
  wordButton,
} from '../../ui/kit/index';
import { ground, pictures } from '../../ui/kit/pictures';
import { feed, requestLevels } from './questions';
import { sendHeroMaterialMapMove, sendHeroUpgradeMetarialList } from './requests';

const SIZE = [430, 370] as const;
const SLOTS = 5;
/** Distance from one slot to the next. */
const STEP = 68;
const SHOP = 'open_store';
/** Milliseconds after a level-up until the server has sent the changes of the bag. */
const RECOUNT = 200;

const destination = {
  name: 'btn_go',
  size: [148, 40],
  image: ground.button,
  children: [{ name: 'Label', size: [132, 26], label: { ...golden, overflow: 'shrink' }, bind: 'Label' }],
} as const;

const heroUpgradeLayout = group(
  'HeroUpgrade',
  [
    ...heading('武将升级', SIZE),
    group(
      'cont_level',
      [
        caption('等级', -24, 108),
        text(
          'lab_level',
          8,
          108,
          { size: fontSizes.title, color: colours.bright },
          { anchor: [0, 0.5], bind: 'lab_level' },
        ),
        bar('ProgressBar', [0, 74], 320, { bind: 'ProgressBar' }),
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
          { text: '已满级', size: fontSizes.text, color: colours.good },
          { hidden: true, bind: 'sp_max' },
        ),
        // Of a material that the bag lacks only the frame is seen.
        {
          name: 'frames',
          at: [0, -8],
          bind: 'frames',
          children: repeat(
            SLOTS,
            (index) =>
              ({
                name: `${index}`,
                at: [STEP * index, 0],
                size: [60, 60],
                hidden: true,
                image: { image: pictures.slot, fixed: true },
              }) as const,
          ),
        },
        // A used-up material leaves a gap. If the others moved up, a player who taps on would spend the wrong one.
        {
          name: 'lay_materials',
          at: [0, -8],
          bind: 'lay_materials',
          children: repeat(
            SLOTS,
            (index) =>
              ({
                name: `${index}`,
                at: [STEP * index, 0],
                size: [60, 60],
                hidden: true,
                onClick: 'onClickBtnUpgradeHandle',
                children: [
                  { name: 'Sprite', image: {} },
                  {
                    name: 'lab_num',
                    at: [26, -20],
                    anchor: [1, 0.5],
                    label: { text: '0', size: fontSizes.small, color: colours.white, outline },
                  },
                ],
              }) as const,
          ),
        },
        // None of the destinations that this button opens may lie under it: a second tap would travel there.
        wordButton('btn_how_get', '获取途径', [134, 109], 'onClickBtnHowGetHandle', 104, { bind: 'btn_how_get' }),
        text('hint', 0, -66, { text: 'BOOS更容易爆出高级道具', color: colours.dim }),
        wordButton('btn_upgrade_one', '升一级', [-76, -116], 'onClickBtnUpgradeOneHandle', 130, {
          bind: 'btn_upgrade_one',
        }),
        wordButton('btn_upgrade_ten', '升十级', [76, -116], 'onClickBtnUpgradeTenHandle', 130, {
          bind: 'btn_upgrade_ten',
        }),
      ],
      { bind: 'cont_level' },
    ),
    group(
      'cont_get',
      [
        caption('在这些地方可以找到材料', 0, 108),
        list('content', [0, -24], [330, 220], destination, 'drawDestination', {
          list: { gap: 8, across: 2 },
          onSelect: 'onClickBtnGoHandle',
        }),
      ],
      { hidden: true, bind: 'cont_get' },
    ),
    closeButton('btn_close_view', [188, 158], 'onClickBtnCloseView'),
  ],
  { size: SIZE, image: ground.frame, blocks: true },
);

interface Destination {
  readonly name: string;
  readonly mapId: string;
  readonly mapName: string;
}

/** Makes a general better with materials of the bag. */
export class HeroUpgrade extends Component {
  declare readonly cont_level: Node;
  declare readonly cont_get: Node;
  declare readonly lab_level: Label;
  declare readonly lay_exp: Arrange;
  declare readonly lab_cur_exp: Label;
  declare readonly lab_totol_exp: Label;
  declare readonly sp_max: Label;
  declare readonly ProgressBar: ProgressBar;
  declare readonly frames: Node;
  declare readonly lay_materials: Node;
  declare readonly btn_how_get: Button;
  declare readonly btn_upgrade_one: Button;
  declare readonly btn_upgrade_ten: Button;
  declare readonly content: VirtualList;
  closed: () => void = () => {};
  private _heroData: GeneralRecord | null = null;
  private materials: readonly TClientItem[] = [];
  private destinations: readonly Destination[] = [];
  private _mapList: readonly MaterialSource[] = [];
  private _isShow = false;

  protected override onLoad() {
    this.listen('ARMY_MATERIAL_LIST', ({ items, mapList }) => this.showMaterials(items, mapList));
    this.listen('ARMY_MATERIAL_SPECIAL', ({ aid, slot, ...level }) => this.materialUsed(level, aid, slot));
    this.listen('ARMY_MATERIAL_LEVEL', ({ aid, ...level }) => this.levelRaised(level, aid));
    this.listen('ARMY_MATERIAL_MOVE', () => this.showSources(false));
    this.listen('UPDATE_ARMY_BAG', () => this.node.activeInHierarchy && this.filterBag());
    // A level may have been paid for without an answer. The window shows the general again once his level is known.
    this.listen('ENTERS_ANEW', () => this.allowRise(false));
  }

  updateView(general: GeneralRecord) {
    this._heroData = general;
    this.node.active = true;
    this.showLevel(general);
    this.showHighest(this.isHighest);
    send(sendHeroUpgradeMetarialList());
  }

  private get isHighest() {
    return this._heroData?.level === this._heroData?.maxLevel;
  }

  private showLevel({ level, curExp, exp }: GeneralLevel) {
    this.lab_level.text = `${level}`;
    this.lab_cur_exp.text = `${curExp}`;
    this.lab_totol_exp.text = `${exp}`;
    this.ProgressBar.progress = exp ? curExp / exp : 0;
  }

  private showHighest(on: boolean) {
    this.lay_exp.node.active = !on;
    this.sp_max.node.active = on;
    if (on) this.ProgressBar.progress = 1;
  }

  // ---- materials

  private get slots() {
    return this.lay_materials.children.map((node) => ({
      node,
      icon: node.child('Sprite')?.get(Sprite),
      count: node.child('lab_num')?.get(Label),
    }));
  }

  private showMaterials(items: readonly TClientItem[], sources: readonly MaterialSource[]) {
    this.showSources(false);
    this._mapList = sources;
    this.materials = items;
    const middle = (Math.min(items.length, SLOTS) - 1) / 2;
    for (const row of [this.frames, this.lay_materials]) row.x = -STEP * middle;
    for (const [index, frame] of this.frames.children.entries()) frame.active = index < items.length;
    for (const [index, { icon }] of this.slots.entries())
      if (icon) showIcon(icon, items[index] ?? null, () => this.filterBag());
    this.filterBag();
  }

  /** Shows what the bag has of each material. One whose icon cannot be shown stays hidden. */
  private filterBag() {
    for (const [index, { node, icon, count }] of this.slots.entries()) {
      const material = this.materials[index];
      const own = Config.g_BagItemsList.find((item) => item?.s.Name === material?.s.Name);
      if (count) count.text = own ? `${getHeroUpgradeTypeCount(own)}` : '0';
      node.active = Boolean(own && icon?.frame);
    }
    this._isShow = this.slots.some(({ node }) => node.active);
    this.btn_how_get.node.active = !this._isShow;
    this.allowRise(this._isShow);
  }

  private allowRise(on: boolean) {
    for (const button of [this.btn_upgrade_one, this.btn_upgrade_ten]) button.interactable = on;
  }

  onClickBtnUpgradeHandle({ siblingIndex: slot }: Node) {
    const material = this.materials[slot];
    if (!this._heroData || !material) return;
    if (this.isHighest) onShowTip('武将已达到满级');
    else feed(this._heroData.aid, material.s.Name, slot);
  }

  /** `aid` is the general who was given the material. If it is unknown, the one in the window is meant. */
  private materialUsed(level: GeneralLevel, aid = this._heroData?.aid, slot = -1) {
    const { node, count } = this.slots[slot] ?? {};
    const left = Number(count?.text) - 1;
    if (count && left > 0) count.text = `${left}`;
    else if (node) node.active = false;
    if (aid === this._heroData?.aid) this.showLevel(level);
    EventMgr.raiseEvent('UPDATE_HERO_BASE_INFO', { ...level, ...(aid !== undefined && { aid }) });
  }

  // ---- whole levels

  onClickBtnUpgradeOneHandle() {
    this.rise(1);
  }
  onClickBtnUpgradeTenHandle() {
    this.rise(10);
  }
  private rise(levels: 1 | 10) {
    if (this._heroData && this._isShow && !this.isHighest) requestLevels(this._heroData.aid, levels);
  }

  /** `aid` is the general whose level was raised. If it is unknown, the one in the window is meant. */
  private levelRaised(level: GeneralLevel, aid = this._heroData?.aid) {
    if (aid === this._heroData?.aid) {
      const isHighest = this._heroData?.maxLevel === level.level;
      this.showLevel(level);
      this.showHighest(isHighest);
      this.allowRise(!isHighest);
    }
    EventMgr.raiseEvent('UPDATE_HERO_BASE_INFO', { ...level, ...(aid !== undefined && { aid }) });
    this.after(RECOUNT, () => this.filterBag());
  }

  // ---- where materials are found

  private showSources(on: boolean) {
    this.cont_get.active = on;
    this.cont_level.active = !on;
  }

  onClickBtnHowGetHandle() {
    this.showSources(true);
    this.destinations = this._mapList.flatMap(({ name, mapInfo }) =>
      Object.entries(mapInfo).map(([mapId, mapName]) => ({ name, mapId, mapName: `${mapName}` })),
    );
    const across = Math.min(2, this.destinations.length);
    this.content.setup({ gap: 8, across });
    this.content.numItems = this.destinations.length;
  }

  drawDestination({ Label }: RowOf<typeof destination>, index: number) {
    Label.text = this.destinations[index]?.mapName ?? '';
  }

  onClickBtnGoHandle(_row: unknown, index: number) {
    const found = this.destinations[index];
    if (found?.mapId === SHOP) EventMgr.raiseEvent('ARMY_MATERIAL_OPEN_STORE');
    else if (found) send(sendHeroMaterialMapMove(found.name, found.mapId));
  }

  onClickBtnCloseView() {
    if (this.cont_get.active) this.showSources(false);
    else this.closed();
  }
}

export const heroUpgrade = prefab('prefab/newHero/HeroUpgrade', heroUpgradeLayout, HeroUpgrade);
