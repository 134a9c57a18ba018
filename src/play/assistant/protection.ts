import { Config } from '../../defs/config';
import { KIND_CHARGED_SCROLL, KIND_POTION, KIND_SCROLL } from '../../defs/item-kinds';
import type { TClientItem } from '../../defs/records/item';
import { Slider } from '../../engine/controls/slider';
import { Sprite } from '../../engine/pictures/sprite';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { showPicture } from '../../items/cells/item-pictures';
import { itemDescs } from '../../items/descriptions/item-descriptions';
import { openChoiceWindow } from './choice';
import { type ItemKind, type ProtectionRule, protectionLayout, protectionRules } from './protection.layout';
import { showSwitches, storeSwitch } from './switches';

const toggles = protectionRules.map(({ toggle }) => toggle);
const SCROLL_KINDS: readonly number[] = [KIND_CHARGED_SCROLL, KIND_SCROLL];

const restoresHp = ({ s }: TClientItem) => s.StdMode === KIND_POTION && s.AC > 0;
const restoresMp = ({ s }: TClientItem) => s.StdMode === KIND_POTION && s.MAC > 0;

/** Whether an item can be chosen for a rule: potions for life, for mana and for both, and items to escape with. */
const isItemOfKind: { readonly [K in ItemKind]: (item: TClientItem) => boolean } = {
  hp: (item) => restoresHp(item) && !restoresMp(item),
  mp: (item) => restoresMp(item) && !restoresHp(item),
  both: (item) => restoresHp(item) && restoresMp(item),
  teleport: ({ s }) => (SCROLL_KINDS.includes(s.StdMode) && s.Name.includes('传送')) || /回城|地牢逃脱/.test(s.Name),
};

/** Setting for the picture of the item that a rule uses. */
const pictureSetting = (item: ProtectionRule['item']) => `${item}drug` as const;

/** The tab for the items with which the assistant restores values and escapes, and for their thresholds. */
export class Protection extends Component {
  /** Shows the player's settings. A threshold that he has never set gets its initial value. */
  protected override onEnable() {
    const settings = Config.GlobalCfglist;
    showSwitches(this.node, toggles);
    for (const rule of protectionRules) {
      if (settings[rule.slider] === undefined) Object.assign(settings, { [rule.slider]: rule.initial });
      this.showThreshold(rule);
      this.showDrugImg(rule);
    }
  }

  /** Moves a rule's slider to the percentage of life or mana below which its item is used. */
  private showThreshold({ slider: name }: ProtectionRule) {
    const slider = this.node.descendant(name)?.getComponent(Slider);
    if (slider) slider.progress = Number(Config.GlobalCfglist[name]) / 100;
  }

  /** The player has flipped a switch. */
  onSwitchChange(isOn: boolean, { name }: Node) {
    storeSwitch(toggles, name, isOn);
  }

  /** Sets the threshold of a rule. */
  onClickSliderAtionHandler(progress: number, { name }: Node) {
    const rule = protectionRules.find(({ slider }) => slider === name);
    if (!rule) return;
    // The start of the slider stands for no threshold: it goes back to the one that still applies.
    if (progress === 0) return this.showThreshold(rule);
    // One setting keeps the slider's place, the other is the threshold that the assistant checks.
    const percent = Math.round(100 * progress);
    Object.assign(Config.GlobalCfglist, { [rule.slider]: percent, [rule.threshold]: percent });
  }

  /** Opens the list of items for a rule. */
  onClickSetDrugHandler({ name }: Node) {
    const rule = protectionRules.find(({ item }) => item === name);
    if (!rule) return;
    const items = Config.g_BagItemsList.filter(
      (item): item is TClientItem => item !== null && isItemOfKind[rule.kind](item),
    );
    const choices = items.map((item) => ({
      name: item.s.DBName,
      icon: { id: item.s.Looks, kind: 'items' },
      desc: Config.g_setingItemDesc.get(item.s.DBName) ?? itemDescs(item)[0]?.str.trim() ?? '',
    }));
    openChoiceWindow('药品设置', choices, (choice) => {
      Object.assign(Config.GlobalCfglist, { [rule.item]: choice.name, [pictureSetting(rule.item)]: choice.icon?.id });
      this.showDrugImg(rule);
    });
  }

  /** Removes the player's choice. Any suitable potion is used then, but no item to escape with. */
  reset({ name }: Node) {
    const rule = protectionRules.find(({ item }) => name === `reset_${item}`);
    if (!rule) return;
    delete Config.GlobalCfglist[rule.item];
    delete Config.GlobalCfglist[pictureSetting(rule.item)];
    this.showDrugImg(rule);
  }

  /** Shows the picture of the item that the player has chosen for a rule. */
  private showDrugImg({ item }: ProtectionRule) {
    const sprite = this.node.descendant(item)?.child('drug')?.ensureComponent(Sprite);
    const id = Config.GlobalCfglist[pictureSetting(item)];
    if (sprite) showPicture(sprite, typeof id === 'number' ? { id, kind: 'items' } : null);
  }
}

export const protectionTab = prefab('prefab/Auxiliary/Protection', protectionLayout, Protection);
