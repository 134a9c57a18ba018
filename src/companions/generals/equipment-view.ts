import { Config } from '../../defs/config';
import type { GeneralDetail, GeneralRecord } from '../../defs/records/general';
import type { ItemSlot, TClientItem } from '../../defs/records/item';
import type { VirtualList } from '../../engine/controls/virtual-list';
import type { GameEvents } from '../../engine/event-bus';
import { Sprite } from '../../engine/pictures/sprite';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import { ARROW } from '../../items/cells/drag-item';
import { showIcon } from '../../items/cells/item-pictures';
import { isInBag } from '../../items/lists/bag';
import { getItemScore } from '../../items/rules/score';
import { Animationmodule } from '../../res/animation/animation-module';
import { onShowTip } from '../../ui/alert';
import { colours, fontSizes, group, list, panel, text } from '../../ui/kit/index';
import { pictures } from '../../ui/kit/pictures';
import { requestSteps, type Step, settleStep } from './changes';
import type { Deed, EquipDetails } from './equip-details';
import type { GeneralFigure } from './general-figure';
import { partOf, parts } from './parts';
import { requestDetails } from './questions';

const CELL = 60;
const ARROW_NAME = 'heroitemScore';
const FREE_PLACES = 2;

const candidate = {
  name: 'candidate',
  size: [CELL, CELL],
  image: { image: pictures.slot, fixed: true },
  children: [
    { name: 'Sprite', image: {}, bind: 'icon' },
    {
      name: 'sp_s_equipKuang',
      at: [15, 15],
      size: [26, 26],
      image: { image: pictures.slotFine, fixed: true },
      bind: 'owner',
      children: [{ name: 'Sprite', size: [22, 22], image: { fixed: true }, bind: 'portrait' }],
    },
  ],
} as const;

const equipmentLayout = group('EquipmentView', [
  text('partName', 0, 180, { size: fontSizes.text, color: colours.gold }, { bind: 'partName' }),
  panel('ground', [0, -34], [336, 396], []),
  list('candidates', [0, -34], [5 * (CELL + 4) - 4, 380], candidate, 'drawCandidate', {
    list: { gap: 4, across: 5 },
    onSelect: 'onClickCandidate',
  }),
]);

/** An item that a general could wear. `armyID` is the general who already wears it. */
interface Candidate {
  readonly item: TClientItem;
  armyID: number | null;
}

const putOn = (armyId: number, item: TClientItem, part: number): Step => ({ armyId, item, part, status: 1 });
const takeOff = (armyId: number, item: TClientItem, part: number): Step => ({ armyId, item, part, status: 0 });

/** What the generals wear, and what lies in the bag for them. */
export class EquipmentView extends Component {
  declare readonly partName: Label;
  declare readonly candidates: VirtualList;
  /** Set by the window. */
  figure: GeneralFigure | null = null;
  offer: EquipDetails['show'] = () => {};
  generals: readonly GeneralRecord[] = [];
  private general: GeneralRecord | null = null;
  /** Items that the chosen general wears, by part. */
  private worn: ItemSlot[] = [];
  private candidatesByPart: Candidate[][] = [];
  /** The candidates for the part that is shown. */
  private shown: readonly Candidate[] = [];
  private part = 0;

  // ---- the candidates

  /** Starts new lists with the items of the bag. Those that the generals wear come later, by `addWorn`. */
  collect(generals: readonly GeneralRecord[]) {
    this.generals = generals;
    this.candidatesByPart = parts.map(() => []);
    this.showList();
  }

  addWorn(details: readonly GeneralDetail[]) {
    for (const { itemArr, armyID = null } of details) for (const item of itemArr) this.add({ item, armyID });
    this.showList();
  }

  private add(added: Candidate) {
    const isKnown = this.candidatesByPart.flat().some(({ item }) => item.MakeIndex === added.item.MakeIndex);
    if (!isKnown) this.candidatesByPart[partOf(added.item)]?.push(added);
  }

  /** Chooses a general, whose equipment isn't known yet, or none. */
  choose(general: GeneralRecord | null) {
    this.general = general;
    this.showWorn([]);
  }

  showWorn(items: readonly TClientItem[]) {
    this.worn = parts.map(() => null);
    for (const item of items) {
      const part = partOf(item);
      if (part >= 0) this.worn[part] = item;
    }
    this.figure?.wear(this.worn);
    this.candidates.updateAll();
  }

  // ---- the list of a part

  /** Shows the list for a part, including the items that have come into the bag since. */
  showList(part = this.part) {
    for (const item of Config.g_BagItemsList) if (item) this.add({ item, armyID: null });
    this.part = part;
    this.partName.text = parts[part]?.name ?? '';
    this.shown = this.available(part);
    this.candidates.numItems = Math.max(Config.maxWujBagL, this.shown.length);
  }

  /** Leaves out items that have left the bag since the lists were made: the player may wear them himself by now. */
  private available(part: number): readonly Candidate[] {
    const inBag = new Set(Config.g_BagItemsList.map((item) => item?.MakeIndex));
    return (this.candidatesByPart[part] ?? []).filter(
      ({ item, armyID }) => armyID !== null || inBag.has(item.MakeIndex),
    );
  }

  drawCandidate({ node, icon, owner, portrait }: RowOf<typeof candidate>, index: number) {
    const { item = null, armyID = null } = this.shown[index] ?? {};
    showIcon(icon.need(Sprite), item);
    const wearer = this.generals.find(({ aid }) => aid === armyID);
    owner.active = wearer !== undefined;
    if (wearer) portrait.need(Sprite).image = `data/heroui/${wearer.appr}.png`;
    const isBetter = item !== null && armyID === null && getItemScore(item) > getItemScore(this.worn[this.part]);
    const arrow = node.child('AniPrefab');
    if (arrow) arrow.active = isBetter;
    else if (isBetter) {
      const ani = Animationmodule.playframe({ root: node, ...ARROW });
      if (ani) ani.name = ARROW_NAME;
    }
  }

  onClickCandidate(_row: unknown, index: number) {
    const chosen = this.shown[index];
    const { general, part } = this;
    if (!chosen || !general) return;
    const { item, armyID: wearer } = chosen;
    const { aid } = general;
    const own = this.worn[part];
    if (wearer === aid) return this.offerTakeOff(item, part);
    if (wearer === null && !own) return this.ask(chosen, '穿戴', () => requestSteps([putOn(aid, item, part)]));
    this.ask(chosen, wearer === null ? '更换' : '互换', () => {
      const free = Config.g_BagItemsList.filter((one) => !one).length;
      if (free < FREE_PLACES) return onShowTip('背包已满, 无法替换');
      // The item may have left the bag while the popup was open: the general keeps his own.
      if (wearer === null && !isInBag(item)) return onShowTip('穿戴失败');
      const first: Step[] = [];
      const next: Step[] = [];
      if (wearer !== null) first.push(takeOff(wearer, item, part));
      if (own) first.push(takeOff(aid, own, part));
      if (own && wearer !== null) next.push(putOn(wearer, own, part));
      next.push(putOn(aid, item, part));
      requestSteps(first, next);
    });
  }

  private ask({ item, armyID }: Candidate, deed: Deed, act: () => void) {
    const owner = this.generals.find(({ aid }) => aid === armyID) ?? null;
    this.offer({ item, deed, owner, isTaken: deed !== '穿戴' }, act);
  }

  private offerTakeOff(item: TClientItem, part: number) {
    const { general } = this;
    if (!general) return;
    const { aid } = general;
    this.ask({ item, armyID: aid }, '卸下', () => requestSteps([takeOff(aid, item, part)]));
  }

  /** The player has tapped a cell beside the figure. */
  tapPart(part: number) {
    this.showList(part);
    const item = this.worn[part];
    if (item) this.offerTakeOff(item, part);
  }

  // ---- changes

  /** Fills the empty places with the items that fit the general's level best. */
  wearBest() {
    const { general } = this;
    if (!general) return;
    this.showList();
    const choices = parts.map((_part, index) => {
      if (this.worn[index]) return [];
      return this.available(index).filter(({ armyID }) => armyID === null);
    });
    if (choices.every((list) => list.length === 0)) onShowTip('无可穿戴装备');
    const levelsAbove = ({ item }: Candidate) => general.level - item.s.NeedLevel;
    for (const [part, list] of choices.entries()) {
      const wearable = list.filter((one) => levelsAbove(one) >= 0);
      const [best] = wearable.toSorted((a, b) => levelsAbove(a) - levelsAbove(b));
      if (best) requestSteps([putOn(general.aid, best.item, part)]);
    }
    this.after(1000, () => this.general && requestDetails(this.general));
  }

  /** The server has answered a step. The lists change only now, not with the request. */
  answered(result: GameEvents['ARMY_TAKEONOFF_ITEM']) {
    const settled = settleStep(result);
    if (!settled) return;
    const { step, isDone, hasNext, hasFailed } = settled;
    if (isDone) this.apply(step);
    else if (step.status === 1) onShowTip('穿戴失败');
    else if (hasNext) onShowTip('卸下失败');
    if (hasFailed && this.general) requestDetails(this.general);
  }

  private apply({ item, part, status, armyId }: Step) {
    const isPutOn = status === 1;
    const entry = this.candidatesByPart[part]?.find((one) => one.item.MakeIndex === item.MakeIndex);
    if (entry) entry.armyID = isPutOn ? armyId : null;
    const changesFigure = isPutOn || this.worn[part]?.MakeIndex === item.MakeIndex;
    if (armyId === this.general?.aid && changesFigure) {
      this.worn[part] = isPutOn ? item : null;
      this.figure?.wear(this.worn);
    }
    this.showList();
  }
}

export const equipmentView = prefab('prefab/newHero/EquipmentView', equipmentLayout, EquipmentView);
