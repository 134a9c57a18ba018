import { Config } from '../../defs/config';
import type { TClientMagic } from '../../defs/records/magic';
import type { GlobalCfglist } from '../../defs/state/assistant-settings';
import { Component } from '../../engine/component';
import { EventMgr } from '../../engine/event-bus';
import type { Label } from '../../engine/label';
import type { Node } from '../../engine/node';
import { prefab } from '../../engine/prefab';
import type { ScrollView } from '../../engine/scroll-view';
import type { Slider } from '../../engine/slider';
import { Sprite } from '../../engine/sprite';
import { Toggle } from '../../engine/toggle';
import { showPicture } from '../../items/cells/item-pictures';
import { getMagicDes } from '../../items/info/skill-lines';
import { choose, setWord } from '../../ui/kit/index';
import { skillIcon } from '../skills/skill-icon';
import { Skillmodule } from '../skills/skill-module';
import { offerChoices } from './choice';
import { professionLayout, professionSwitches } from './profession.layout';
import { showSwitches, takeSwitch } from './switches';

/** What each frame offers: skills of a mode, or all. */
const frames = {
  exercise_list: null,
  ds_cure_list: 3,
  single_ds_list: 0,
  group_ds_list: 1,
  ds_summon_list: 4,
} as const satisfies { [K in keyof GlobalCfglist]?: number | null };
type Frame = keyof typeof frames;
const frameNames = Object.keys(frames) as Frame[];

/** The warrior's switches use these, by effect and magic id. */
const SWITCHED = ['13 12', '24 26', '23 25', '43 95', '53 76', '38 43'];
const PASSIVE = 5;
const POISONS = ['互换', '红毒', '绿毒'];

/** Learned skills that a rule may use. */
function usableSkills(mode: number | null): TClientMagic[] {
  return Config.g_UserMagicList.filter(({ Def }) => {
    const row = Skillmodule.getskilldata(Def.btEffect, Def.wMagicId);
    if (!row || SWITCHED.includes(`${Def.btEffect} ${Def.wMagicId}`)) return false;
    return mode === null ? row.mode !== PASSIVE : row.mode === mode;
  });
}

/** The description without the first break. */
const describe = (name: string) => getMagicDes(name)?.replace(/\r?\n|\\/, '') ?? '';

/** The rules by which each job fights on its own. */
export class Profession extends Component {
  declare readonly view: ScrollView;
  declare readonly edit_DsCureLimit: Label;
  declare readonly sli_DsLimit: Slider;
  declare readonly lab_group_skill_num: Label;
  declare readonly sli_group_skill_num: Slider;
  declare readonly btn_DautoSkill1: Node;

  protected override onLoad() {
    this.listen('UPDATE_AUTOSKILL', () => this.evtMgrGetSkillHandler());
    this.listen('UPDATE_SERVERSET', () => this.evtMgrUpdateServerSetHandler());
  }

  protected override onEnable() {
    const own = Config.GlobalCfglist;
    if (own.group_skill_num === undefined) Object.assign(own, { group_skill_num: 1, group_skill_slider: 10 });
    showSwitches(this.node, professionSwitches);
    setWord(this.btn_DautoSkill1, own.d_autoskill_1 ?? '');
    this.edit_DsCureLimit.text = `${own.ds_cure_limit ?? ''}`;
    this.sli_DsLimit.progress = (own.ds_limit_slider ?? 0) / 100;
    this.lab_group_skill_num.text = `${own.group_skill_num}`;
    this.sli_group_skill_num.progress = (own.group_skill_slider ?? 0) / 100;
    this.evtMgrGetSkillHandler();
    this.evtMgrUpdateServerSetHandler();
  }

  flip(isOn: boolean, node: Node) {
    const key = takeSwitch(professionSwitches, node.name, isOn);
    if (key === 'f_keepskill_1') EventMgr.raiseEvent(isOn ? 'SPELLUSESKILLSTART' : 'clearSpellUseSkillTimer');
    EventMgr.raiseEvent('SETAUTOSKILLANI');
  }

  /** A server may forbid the thrust past a cell. */
  private evtMgrUpdateServerSetHandler() {
    const toggle = this.node.descendant('lab_Zsgwcs')?.get(Toggle);
    if (!toggle) return;
    toggle.interactable = Config.g_ClientConfig.boNoSmartPosLongHit !== 1;
    if (toggle.interactable) return;
    Config.GlobalCfglist.zs_gwcs = false;
    toggle.setIsCheckedWithoutNotify(false);
  }

  // ---- skills of the rules

  private evtMgrGetSkillHandler() {
    for (const name of ['single_ds_list', 'group_ds_list'] as const)
      Config.GlobalCfglist[name] ||= usableSkills(frames[name])[0]?.Def.sMagicName ?? '';
    for (const name of frameNames) this.setIconShow(name);
  }

  private setIconShow(name: Frame) {
    const place = this.node.descendant(name);
    const [none, icon] = [place?.child('None'), place?.child('Icon')];
    if (!none || !icon) return;
    const skill = Config.GlobalCfglist[name];
    none.active = !skill;
    icon.active = Boolean(skill);
    const known = usableSkills(null).find(({ Def }) => Def.sMagicName === skill);
    showPicture(icon.need(Sprite), known ? skillIcon(known) : null);
  }

  onClickItemFrame({ name }: Node) {
    const frame = frameNames.find((one) => one === name);
    const skills = frame ? usableSkills(frames[frame]) : [];
    if (!frame || skills.length === 0) return;
    const choices = skills.map((skill) => {
      const { sMagicName } = skill.Def;
      return { name: sMagicName, icon: skillIcon(skill), desc: describe(sMagicName) };
    });
    offerChoices('技能设置', choices, ({ name: chosen, icon }) => {
      Config.GlobalCfglist[frame] = chosen;
      if (icon) Object.assign(Config.GlobalCfglist, { [`${frame}Icon`]: [icon.id, icon.kind] });
      this.setIconShow(frame);
    });
  }

  onClickDautoSkill1Handler(field: Node) {
    choose(field, POISONS, (poison) => {
      Config.GlobalCfglist.d_autoskill_1 = poison;
    });
  }

  // ---- sliders

  onClickDragSliDsLimitHandler(progress: number) {
    const percent = Math.max(1, Math.round(100 * progress));
    if (progress < 0.01) this.sli_DsLimit.progress = 0.01;
    this.edit_DsCureLimit.text = `${percent}`;
    Object.assign(Config.GlobalCfglist, { ds_cure_limit: `${percent}`, ds_limit_slider: percent });
  }

  onClickSliGroupSkillNumHandle(progress: number) {
    // Tenths are not exact: 0.3 must not become 4.
    const count = Math.min(9, Math.max(1, Math.ceil(Number((10 * progress).toFixed(6)))));
    this.lab_group_skill_num.text = `${count}`;
    Object.assign(Config.GlobalCfglist, { group_skill_num: count, group_skill_slider: 10 * count });
  }
}

export const professionTab = prefab('prefab/Auxiliary/Profession', professionLayout, Profession);
