import { Config } from '../../defs/config';
import { SKILLPAN_Type } from '../../defs/enums';
import type { TClientMagic } from '../../defs/records/magic';
import type { Button } from '../../engine/controls/button';
import { storage } from '../../engine/device/storage';
import { EventMgr } from '../../engine/event-bus';
import type { Mask } from '../../engine/pictures/mask';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { FIRST_PAD_KEY } from '../../items/lists/skills';
import { hasDelayedCooldown, isWarriorSkill } from '../../play/fight/casting';
import { Objectcontrol } from '../../play/player-control';
import { Skillmodule } from '../../play/skills/skill-module';
import { israngeskill } from '../../play/skills/skill-rules';
import { judgeMagicMp } from '../../play/spell-cost';
import { Animationmodule } from '../../res/animation/animation-module';
import { isCustomMagic } from '../../res/rules/custom-skills';
import { ObjectRole } from '../../world/actors/object-role';
import { AttackButton, StormButton } from './attack-buttons';
import { checkUseNewLockMechanism } from './auto-lock';
import { isAutomatic } from './auto-skills';
import { Cooldowns } from './cooldowns';
import { isSameSkill, PadSlot, RING_PICTURES } from './pad-slot';
import { skillPadLayout } from './skill-pad.layout';
import { Wheel } from './wheel';

/** Pause before a changed pad is redrawn. The change is sent to the server first. */
const REDRAW_DELAY_SECONDS = 0.5;
/** Names of the animated rings around a slot, in the grid and on the wheel. */
const RING_NAMES = ['mouse_click1', 'mouse_click2'] as const;

const TAP_PICTURES = { path: 'Animation/skill/', start: 1, end: 8 };

/** Whether the player must tap the place on the map where the skill strikes. `boFiyFried` says so of a custom skill. */
function needsTapOnMap({ Def: { btEffect, wMagicId }, Level }: TClientMagic) {
  if (israngeskill(btEffect) && !isWarriorSkill(btEffect, wMagicId)) return true;
  return isCustomMagic(wMagicId) && Skillmodule.findCustomSkill(wMagicId, Level)?.boFiyFried;
}

const showInGameLog = (txt: string) => EventMgr.raiseEvent('SHOW_LOG', [{ txt, color: '#ff0000' }]);

/**
 * Eight skills, the attack button and the storm button. The skills lie in a grid or on a wheel, as the player likes.
 */
export class MainSkill extends Component {
  declare readonly PanType1: Node;
  declare readonly PanType2: Node;
  declare readonly MoveNode: Mask;
  declare readonly btn_Att: Button;
  declare readonly btn_Storm: Button;
  declare readonly sp_line: Node;
  private cooldowns: Cooldowns | null = null;

  /** Besides the skills, the pad has an attack button and one that strikes without a step ("storm"). */
  protected override onLoad() {
    for (const pictures of [TAP_PICTURES, RING_PICTURES]) Animationmodule.preload(pictures);
    this.MoveNode.node.addComponent(Wheel).PanType2 = this.PanType2;
    this.btn_Att.node.addComponent(AttackButton);
    this.btn_Storm.node.addComponent(StormButton);
    this.cooldowns = this.node.addComponent(Cooldowns);
    this.cooldowns.nodesOf = (slot) => this.nodesOf(slot);
  }

  /** Shows the skills in the arrangement that the player used last, and follows all changes. */
  protected override start() {
    this.eventMgrChangeType(storage.get('skillrocktype') ?? SKILLPAN_Type.MATRIX);
    this.listen('UPDATE_ICON', () => this.eventMgrUpdateIconHandler());
    this.listen('REMOVE_MAGIC', () => this.clear());
    this.listen('CHANGE_TYPE', (type) => this.eventMgrChangeType(type));
    this.listen('SKILL_CD_ANI', (slot) => this.startCooldown(slot));
    this.listen('SETAUTOSKILLANI', () => this.setAutoSkillAni());
    this.eventMgrUpdateIconHandler();
  }

  /** A slot's node in the grid and on the wheel. */
  private nodesOf(slot: number) {
    const { PanType1: grid, PanType2: wheel } = this;
    return [grid, wheel].flatMap((pane) => pane.children[slot]?.getComponent(PadSlot) ?? []);
  }

  /** Shows the slots in the grid or on the wheel. */
  private eventMgrChangeType(type: string) {
    Config.useingSkillType = type;
    const isGrid = type === SKILLPAN_Type.MATRIX;
    const { PanType1: grid } = this;
    grid.active = isGrid;
    this.MoveNode.node.active = !isGrid;
    this.sp_line.active = !isGrid;
  }

  // ---- skills in their slots

  /** Called when skills were put on the pad or removed: redraws it after a short pause. */
  eventMgrUpdateIconHandler() {
    this.scheduleOnce(() => {
      this.initMainSkillHandler();
      this.setAutoSkillAni();
    }, REDRAW_DELAY_SECONDS);
  }

  /** Shows the skills in their slots. If a slot has got another skill, its cooldown ends. */
  private initMainSkillHandler() {
    for (const [slot, skill] of Config.g_SetupMagicList.entries())
      for (const node of this.nodesOf(slot)) {
        if (!isSameSkill(node.skillInfo, skill)) this.cooldowns?.endCooldown(slot);
        node.showSkill(skill, slot);
      }
  }

  /** Empties all slots of the pad. */
  private clear() {
    for (const slot of Config.g_SetupMagicList.keys()) {
      for (const node of this.nodesOf(slot)) node.showSkill(null, slot);
      this.cooldowns?.endCooldown(slot);
      this.removeRings(slot);
    }
  }

  /** Called when the skill in a slot has been used. */
  private startCooldown(slot: number) {
    const skill = Config.g_SetupMagicList[slot];
    if (!skill) return;
    const cooldownMs = Skillmodule.checklegal(skill.Def.btEffect, skill.Def.wMagicId);
    this.cooldowns?.startCooldown(slot, cooldownMs / 1000);
  }

  // ---- rings around the slots

  /** Marks a skill that waits for a tap on the map, or that is used automatically. */
  private showRings(slot: number) {
    for (const [index, node] of this.nodesOf(slot).entries()) node.addRing(`${RING_NAMES[index]}${slot}`);
  }

  private removeRings(slot: number) {
    for (const name of RING_NAMES) Animationmodule.removeAniname(`${name}${slot}`);
  }

  /** Marks the warrior's skills that are used automatically. The desktop has other signs for that. */
  private setAutoSkillAni() {
    // An armed skill waits for a tap on the map. If it aims by itself now, no tap could disarm it.
    if (Config.activate_ok && !needsTapOnMap(Config.activate_ok)) Config.activate_ok = null;
    for (const [slot, skill] of Config.g_SetupMagicList.entries()) {
      this.removeRings(slot);
      if (skill && !Config.g_isOnWindows && isAutomatic(skill)) this.showRings(slot);
    }
  }

  // ---- taps

  /** Uses the skill in the tapped slot. An empty slot opens the window in which skills are put on the pad. */
  onClickSkillItemHandler(node: Node) {
    const { skillInfo: skill, idx } = node.ensureComponent(PadSlot);
    if (!skill || idx === null) return this.openSkillSetup(node.siblingIndex);
    const { own } = ObjectRole;
    if (!own) return;
    // Locks a target if the skill needs one.
    checkUseNewLockMechanism(skill.Def.btEffect, Config.g_ClientConfig.MagicAttackRage);
    if (needsTapOnMap(skill)) this.arm(skill, idx);
    else this.cast(skill, own);
    const ani = Animationmodule.playframe({ root: node, ...TAP_PICTURES, time: 50, loop: false });
    if (ani) ani.name = 'click_skill';
  }

  /**
   * Opens the window in which skills are put on the pad, if the slot is really empty. After a reconnection, a slot only
   * looks empty until its skill has been drawn again.
   */
  private openSkillSetup(slot: number) {
    const hasSkill = Config.g_UserMagicList.some(({ Key }) => Key === FIRST_PAD_KEY + slot);
    if (!hasSkill) EventMgr.raiseEvent('ADD_SETSKILL_PREF');
  }

  /** Arms a skill, so that the next tap on the map casts it there. Another tap on its slot disarms it. */
  private arm(skill: TClientMagic, slot: number) {
    const armedSkill = Config.activate_ok;
    const isCancelled = isSameSkill(skill, armedSkill);
    Config.activate_ok = isCancelled ? null : skill;
    showInGameLog(isCancelled ? '技能已取消！' : '点击选择释放的区域！');
    for (const [otherSlot, otherSkill] of Config.g_SetupMagicList.entries())
      if (isSameSkill(otherSkill, armedSkill)) this.removeRings(otherSlot);
    if (!isCancelled) this.showRings(slot);
  }

  /** Casts a skill that needs no tap on the map. */
  private cast(skill: TClientMagic, own: ObjectRole) {
    const { btEffect, wMagicId } = skill.Def;
    if (!judgeMagicMp(skill, own)) return showInGameLog('魔法不足');
    const delaysCooldown = hasDelayedCooldown(btEffect, wMagicId);
    Objectcontrol.useskill(btEffect, wMagicId, null, skill.Level, delaysCooldown);
    // The skill that was last used from the pad.
    Config.activate_skilluse = btEffect;
    Config.activate_skilltype = wMagicId;
  }
}

export const mainSkill = prefab('prefab/SetSkill/MainSkill', skillPadLayout('MainSkill'), MainSkill);
export const altMainSkill = prefab('prefab/SetSkill/AltMainSkill', skillPadLayout('AltMainSkill'), MainSkill);
