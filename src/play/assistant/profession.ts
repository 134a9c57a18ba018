import { Config } from '../../defs/config';
import { POISON_CHOICE } from '../../defs/skill-numbers';
import type { ScrollView } from '../../engine/controls/scroll-view';
import type { Slider } from '../../engine/controls/slider';
import { Toggle } from '../../engine/controls/toggle';
import { EventMgr } from '../../engine/event-bus';
import { Sprite } from '../../engine/pictures/sprite';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { showPicture } from '../../items/cells/item-pictures';
import { getMagicDes } from '../../items/info/skill-lines';
import { openDropDown, setLabelText } from '../../ui/kit/index';
import { chooseFirstSkills, findUsableSkills, MODE_BY_RULE, type SkillRule } from '../auto/rule-skills';
import { skillIcon } from '../skills/skill-icon';
import { openChoiceWindow } from './choice';
import { professionLayout, professionSwitches } from './profession.layout';
import { showSwitches, storeSwitch } from './switches';

const ruleNames = Object.keys(MODE_BY_RULE) as SkillRule[];
const POISONS = Object.values(POISON_CHOICE);

/** The description of a skill without its first line break. */
const skillDescription = (name: string) => getMagicDes(name)?.replace(/\r?\n|\\/, '') ?? '';

/** The tab with the rules of automatic fighting for each job. */
export class Profession extends Component {
  declare readonly view: ScrollView;
  declare readonly edit_DsCureLimit: Label;
  declare readonly sli_DsLimit: Slider;
  declare readonly lab_group_skill_num: Label;
  declare readonly sli_group_skill_num: Slider;
  declare readonly btn_DautoSkill1: Node;

  /** Keeps the tab up to date when the player learns a skill or the server changes its settings. */
  protected override onLoad() {
    this.listen('UPDATE_AUTOSKILL', () => this.evtMgrGetSkillHandler());
    this.listen('UPDATE_SERVERSET', () => this.evtMgrUpdateServerSetHandler());
  }

  /** Shows the player's settings. */
  protected override onEnable() {
    const settings = Config.GlobalCfglist;
    // By default, one monster is enough for a skill that strikes several. The slider's value is ten times this number.
    if (settings.group_skill_num === undefined) Object.assign(settings, { group_skill_num: 1, group_skill_slider: 10 });
    showSwitches(this.node, professionSwitches);
    setLabelText(this.btn_DautoSkill1, settings.d_autoskill_1 ?? '');
    this.edit_DsCureLimit.text = `${settings.ds_cure_limit ?? ''}`;
    this.sli_DsLimit.progress = (settings.ds_limit_slider ?? 0) / 100;
    this.lab_group_skill_num.text = `${settings.group_skill_num}`;
    this.sli_group_skill_num.progress = (settings.group_skill_slider ?? 0) / 100;
    // The skill of each rule, and the thrust from afar, which the server may forbid.
    this.evtMgrGetSkillHandler();
    this.evtMgrUpdateServerSetHandler();
  }

  /** Called when the player flips a switch. */
  onSwitchChange(isOn: boolean, node: Node) {
    const key = storeSwitch(professionSwitches, node.name, isOn);
    const isSpellRepetition = key === 'f_keepskill_1';
    if (isSpellRepetition) EventMgr.raiseEvent(isOn ? 'SPELLUSESKILLSTART' : 'clearSpellUseSkillTimer');
    // The skill pad marks the skills that are used automatically.
    EventMgr.raiseEvent('SETAUTOSKILLANI');
  }

  /** Called when the server's settings arrive. The server may forbid thrusts at targets two cells away. */
  private evtMgrUpdateServerSetHandler() {
    const toggle = this.node.descendant('lab_Zsgwcs')?.getComponent(Toggle);
    if (!toggle) return;
    toggle.interactable = Config.g_ClientConfig.boNoSmartPosLongHit !== 1;
    if (toggle.interactable) return;
    Config.GlobalCfglist.zs_gwcs = false;
    toggle.setIsCheckedWithoutNotify(false);
  }

  // ---- skills of the rules

  /** Called when the player has learned a skill, and when the tab opens. Shows the skill of each rule. */
  private evtMgrGetSkillHandler() {
    chooseFirstSkills();
    for (const rule of ruleNames) this.setIconShow(rule);
  }

  /** Shows the skill that the player has chosen for a rule. */
  private setIconShow(rule: SkillRule) {
    const frame = this.node.descendant(rule);
    const none = frame?.child('None');
    const icon = frame?.child('Icon');
    if (!none || !icon) return;
    // The default settings name skills that not every job can learn.
    const chosenSkill = findUsableSkills(null).find(({ Def }) => Def.sMagicName === Config.GlobalCfglist[rule]);
    none.active = !chosenSkill;
    icon.active = Boolean(chosenSkill);
    showPicture(icon.ensureComponent(Sprite), chosenSkill ? skillIcon(chosenSkill) : null);
  }

  /** Opens the list of skills for a rule. */
  onClickItemFrame({ name }: Node) {
    const rule = ruleNames.find((ruleName) => ruleName === name);
    if (!rule) return;
    const skills = findUsableSkills(MODE_BY_RULE[rule]);
    if (skills.length === 0) return;
    const choices = skills.map((skill) => {
      const { sMagicName } = skill.Def;
      return { name: sMagicName, icon: skillIcon(skill), desc: skillDescription(sMagicName) };
    });
    openChoiceWindow('技能设置', choices, ({ name: chosen, icon }) => {
      Config.GlobalCfglist[rule] = chosen;
      if (icon) Object.assign(Config.GlobalCfglist, { [`${rule}Icon`]: [icon.id, icon.kind] });
      this.setIconShow(rule);
    });
  }

  /** Opens the list of poisons. */
  onClickDautoSkill1Handler(field: Node) {
    openDropDown(field, POISONS, (poison) => {
      Config.GlobalCfglist.d_autoskill_1 = poison;
    });
  }

  // ---- sliders

  /** Sets below which percentage of his life the player heals himself. */
  onClickDragSliDsLimitHandler(progress: number) {
    const percent = Math.max(1, Math.round(100 * progress));
    if (progress < 0.01) this.sli_DsLimit.progress = 0.01;
    this.edit_DsCureLimit.text = `${percent}`;
    Object.assign(Config.GlobalCfglist, { ds_cure_limit: `${percent}`, ds_limit_slider: percent });
  }

  /** Sets how many monsters must stand together for a skill that strikes them all. */
  onClickSliGroupSkillNumHandle(progress: number) {
    // Without the rounding, a tiny error in `progress` could turn 3 into 4.
    const tenths = Number((10 * progress).toFixed(6));
    const count = Math.min(9, Math.max(1, Math.ceil(tenths)));
    this.lab_group_skill_num.text = `${count}`;
    Object.assign(Config.GlobalCfglist, { group_skill_num: count, group_skill_slider: 10 * count });
  }
}

export const professionTab = prefab('prefab/Auxiliary/Profession', professionLayout, Profession);
