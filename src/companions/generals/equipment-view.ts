import { Config } from '../../defs/config';
import type { GeneralDetail, GeneralRecord } from '../../defs/records/general';
import type { ItemSlot, TClientItem } from '../../defs/records/item';
import type { VirtualList } from '../../engine/controls/virtual-list';
import type { GameEvents } from '../../engine/event-bus';
import { Sprite } from '../../engine/pictures/sprite';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import { BETTER_ITEM_ARROW } from '../../items/cells/drag-item';
import { showIcon } from '../../items/cells/item-pictures';
import { isInBag } from '../../items/lists/bag';
import { getItemScore } from '../../items/rules/score';
import { Animationmodule } from '../../res/animation/animation-module';
import { onShowTip } from '../../ui/alert';
import { colours, fontSizes, group, list, panel, text } from '../../ui/kit/index';
import { pictures } from '../../ui/kit/pictures';
import type { EquipAction, EquipDetails } from './equip-details';
import { equipParts, partIndexOf } from './equip-parts';
import { type EquipStep, PUT_ON, requestEquipSteps, settleEquipStep, TAKE_OFF } from './equip-steps';
import type { GeneralFigure } from './general-figure';
import { requestDetails } from './pending-requests';

const CELL_SIZE = 60;
/** Name of the animated arrow on items that are better than the worn one. */
const ARROW_NAME = 'heroitemScore';
/** Free cells that the bag needs while generals swap items. */
const MIN_FREE_CELLS = 2;
/** Milliseconds after the general has put items on until his new attributes are requested. */
const DETAILS_DELAY_MS = 1000;

const candidateRow = {
  name: 'candidate',
  size: [CELL_SIZE, CELL_SIZE],
  image: { image: pictures.slot, fixedSize: true },
  children: [
    { name: 'Sprite', image: {}, bind: 'icon' },
    {
      name: 'sp_s_equipKuang',
      at: [15, 15],
      size: [26, 26],
      image: { image: pictures.ornateSlot, fixedSize: true },
      bind: 'owner',
      children: [{ name: 'Sprite', size: [22, 22], image: { fixedSize: true }, bind: 'portrait' }],
    },
  ],
} as const;

const equipmentLayout = group('EquipmentView', [
  text('partName', 0, 180, { size: fontSizes.normal, color: colours.gold }, { bind: 'partName' }),
  panel('ground', [0, -34], [336, 396], []),
  list('candidates', [0, -34], [5 * (CELL_SIZE + 4) - 4, 380], candidateRow, 'drawCandidate', {
    list: { gap: 4, across: 5 },
    onSelect: 'onClickCandidate',
  }),
]);

/** An item that a general could wear. `armyID` is the general who already wears it. */
interface Candidate {
  readonly item: TClientItem;
  armyID: number | null;
}

const putOnStep = (armyId: number, item: TClientItem, part: number): EquipStep => ({
  armyId,
  item,
  part,
  status: PUT_ON,
});
const takeOffStep = (armyId: number, item: TClientItem, part: number): EquipStep => ({
  armyId,
  item,
  part,
  status: TAKE_OFF,
});

/** What the generals wear, and what lies in the bag for them. */
export class EquipmentView extends Component {
  declare readonly partName: Label;
  declare readonly candidates: VirtualList;
  /** The figure beside the list. Set by the window. */
  figure: GeneralFigure | null = null;
  /** Opens the popup about an item. Set by the window. */
  openDetails: EquipDetails['show'] = () => {};
  generals: readonly GeneralRecord[] = [];
  private chosenGeneral: GeneralRecord | null = null;
  /** Items that the chosen general wears, by part. */
  private wornItems: ItemSlot[] = [];
  private candidatesByPart: Candidate[][] = [];
  /** The candidates for the part that is shown. */
  private shownCandidates: readonly Candidate[] = [];
  private shownPart = 0;

  // ---- the candidates

  /**
   * Starts new lists of the items that a general could wear. Those of the bag come first, those that the generals wear
   * are added later.
   */
  resetCandidates(generals: readonly GeneralRecord[]) {
    this.generals = generals;
    this.candidatesByPart = equipParts.map(() => []);
    this.showCandidates();
  }

  /** Adds the items that the generals wear to the lists: another general could wear them instead. */
  addWornItems(details: readonly GeneralDetail[]) {
    for (const { itemArr, armyID = null } of details) for (const item of itemArr) this.addCandidate({ item, armyID });
    this.showCandidates();
  }

  /** Adds an item that a general could wear to the list of its kind, unless it is there already. */
  private addCandidate(candidate: Candidate) {
    const isKnown = this.candidatesByPart.flat().some(({ item }) => item.MakeIndex === candidate.item.MakeIndex);
    if (!isKnown) this.candidatesByPart[partIndexOf(candidate.item)]?.push(candidate);
  }

  /** Sets the general to show, or none. His equipment isn't known yet. */
  setGeneral(general: GeneralRecord | null) {
    this.chosenGeneral = general;
    this.showWornItems([]);
  }

  /** Shows the items that the chosen general wears. */
  showWornItems(items: readonly TClientItem[]) {
    this.wornItems = equipParts.map(() => null);
    for (const item of items) {
      const part = partIndexOf(item);
      if (part >= 0) this.wornItems[part] = item;
    }
    this.figure?.showItems(this.wornItems);
    this.candidates.updateAll();
  }

  // ---- the list of a part

  /** Lists the items that a general could wear in one place (`part`), with those that have come into the bag since. */
  showCandidates(part = this.shownPart) {
    for (const item of Config.g_BagItemsList) if (item) this.addCandidate({ item, armyID: null });
    this.shownPart = part;
    this.partName.text = equipParts[part]?.name ?? '';
    this.shownCandidates = this.availableCandidates(part);
    // Empty rows fill a short list up.
    this.candidates.numItems = Math.max(Config.maxWujBagL, this.shownCandidates.length);
  }

  /**
   * The items that a general could wear in one place (`part`), without those that have left the bag since: the player
   * may wear them himself by now.
   */
  private availableCandidates(part: number): readonly Candidate[] {
    const bagMakeIndexes = new Set(Config.g_BagItemsList.map((item) => item?.MakeIndex));
    return (this.candidatesByPart[part] ?? []).filter(
      ({ item, armyID }) => armyID !== null || bagMakeIndexes.has(item.MakeIndex),
    );
  }

  /** Draws an item that the general could wear: who wears it now or, if nobody does, an arrow if it beats his own. */
  drawCandidate({ node, icon, owner, portrait }: RowOf<typeof candidateRow>, index: number) {
    const { item = null, armyID = null } = this.shownCandidates[index] ?? {};
    showIcon(icon.ensureComponent(Sprite), item);
    const wearer = this.generals.find(({ aid }) => aid === armyID);
    owner.active = wearer !== undefined;
    if (wearer) portrait.ensureComponent(Sprite).image = `data/heroui/${wearer.appr}.png`;
    const isBetter =
      item !== null && armyID === null && getItemScore(item) > getItemScore(this.wornItems[this.shownPart]);
    const arrow = node.child('AniPrefab');
    // It is not hidden: an animation that is hidden when its pictures arrive would never play.
    if (!isBetter) arrow?.destroy();
    else if (!arrow) {
      const ani = Animationmodule.playframe({ root: node, ...BETTER_ITEM_ARROW });
      if (ani) ani.name = ARROW_NAME;
    }
  }

  /** Shows a tapped item, with a button to take it off, to put it on or to swap it for the worn one. */
  onClickCandidate(_row: unknown, index: number) {
    const candidate = this.shownCandidates[index];
    const { chosenGeneral, shownPart } = this;
    if (!candidate || !chosenGeneral) return;
    const { item, armyID: wearerId } = candidate;
    const { aid } = chosenGeneral;
    const wornItem = this.wornItems[shownPart];
    if (wearerId === aid) return this.showWornDetails(item, shownPart);
    if (wearerId === null && !wornItem)
      return this.showDetails(candidate, '穿戴', () => requestEquipSteps([putOnStep(aid, item, shownPart)]));
    this.showDetails(candidate, wearerId === null ? '更换' : '互换', () => {
      const freeCellCount = Config.g_BagItemsList.filter((bagItem) => !bagItem).length;
      if (freeCellCount < MIN_FREE_CELLS) return onShowTip('背包已满, 无法替换');
      // The item may have left the bag while the popup was open: the general keeps his own.
      if (wearerId === null && !isInBag(item)) return onShowTip('穿戴失败');
      // The items must lie in the bag before the generals can put them on.
      const firstSteps: EquipStep[] = [];
      const nextSteps: EquipStep[] = [];
      if (wearerId !== null) firstSteps.push(takeOffStep(wearerId, item, shownPart));
      if (wornItem) firstSteps.push(takeOffStep(aid, wornItem, shownPart));
      if (wornItem && wearerId !== null) nextSteps.push(putOnStep(wearerId, wornItem, shownPart));
      nextSteps.push(putOnStep(aid, item, shownPart));
      requestEquipSteps(firstSteps, nextSteps);
    });
  }

  /** Opens the popup about an item. `onConfirm` is called when the player presses its button. */
  private showDetails({ item, armyID }: Candidate, equipAction: EquipAction, onConfirm: () => void) {
    const owner = this.generals.find(({ aid }) => aid === armyID) ?? null;
    // '穿戴' puts an item of the bag into an empty place.
    this.openDetails({ item, action: equipAction, owner, isInUse: equipAction !== '穿戴' }, onConfirm);
  }

  /** Opens the popup about an item that the chosen general can take off. */
  private showWornDetails(item: TClientItem, part: number) {
    if (!this.chosenGeneral) return;
    const { aid } = this.chosenGeneral;
    this.showDetails({ item, armyID: aid }, '卸下', () => requestEquipSteps([takeOffStep(aid, item, part)]));
  }

  /** Called when the player has tapped a cell beside the figure. */
  onPartTapped(part: number) {
    this.showCandidates(part);
    const item = this.wornItems[part];
    if (item) this.showWornDetails(item, part);
  }

  // ---- changes

  /** Fills the general's empty cells with the items whose level comes closest to his own. */
  wearBestItems() {
    const { chosenGeneral } = this;
    if (!chosenGeneral) return;
    this.showCandidates();
    const candidatesOfParts = equipParts.map((_part, index) => {
      if (this.wornItems[index]) return [];
      return this.availableCandidates(index).filter(({ armyID }) => armyID === null);
    });
    if (candidatesOfParts.every((candidates) => candidates.length === 0)) onShowTip('无可穿戴装备');
    const surplusLevels = ({ item }: Candidate) => chosenGeneral.level - item.s.NeedLevel;
    for (const [part, candidates] of candidatesOfParts.entries()) {
      const wearable = candidates.filter((candidate) => surplusLevels(candidate) >= 0);
      const [best] = wearable.toSorted((a, b) => surplusLevels(a) - surplusLevels(b));
      if (best) requestEquipSteps([putOnStep(chosenGeneral.aid, best.item, part)]);
    }
    // By then he wears the items, and has new attributes.
    this.after(DETAILS_DELAY_MS, () => this.chosenGeneral && requestDetails(this.chosenGeneral));
  }

  /** Called when the server has answered a request to put an item on or take it off. The lists change only now. */
  onStepAnswered(result: GameEvents['ARMY_TAKEONOFF_ITEM']) {
    const settled = settleEquipStep(result);
    if (!settled) return;
    const { step, isDone, hasNext, hasFailed } = settled;
    if (isDone) this.applyStep(step);
    else if (step.status === PUT_ON) onShowTip('穿戴失败');
    // Items were to be exchanged. If one was only to be taken off, there is no notice.
    else if (hasNext) onShowTip('卸下失败');
    if (hasFailed && this.chosenGeneral) requestDetails(this.chosenGeneral);
  }

  /** Shows that a general has put an item on or taken it off. */
  private applyStep({ item, part, status, armyId }: EquipStep) {
    const isPutOn = status === PUT_ON;
    const candidate = this.candidatesByPart[part]?.find((other) => other.item.MakeIndex === item.MakeIndex);
    if (candidate) candidate.armyID = isPutOn ? armyId : null;
    const changesFigure = isPutOn || this.wornItems[part]?.MakeIndex === item.MakeIndex;
    if (armyId === this.chosenGeneral?.aid && changesFigure) {
      this.wornItems[part] = isPutOn ? item : null;
      this.figure?.showItems(this.wornItems);
    }
    this.showCandidates();
  }
}

export const equipmentView = prefab('prefab/newHero/EquipmentView', equipmentLayout, EquipmentView);
