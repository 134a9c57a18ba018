import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import { EventMgr } from '../../engine/event-bus';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { colours, fontSizes, group, imageButton, text } from '../../ui/kit/index';
import type { ObjectRole } from '../../world/actors/object-role';
import { findobject } from '../../world/registry/object-list';
import { getPureName } from '../../world/registry/targets';
import { showActorIcon } from '../target-box/actor-icon';
import { JOB_PICTURES, UNKNOWN_JOB } from '../target-box/nearby';
import { type TargetMenu, targetMenu } from './target-menu';
import { fractionOf, percentOf } from './vitals';

/** Internal names of the parts of a castle, and the names that are shown instead. */
const WALL_NAMES = [
  ['centerwall', '中间城墙'],
  ['leftwall', '左城墙'],
  ['maindoor', '城门'],
  ['rightwall', '右城墙'],
] as const;

const targetHeadLayout = group('target', [
  group(
    'targethead_bg',
    [
      imageButton('target_head', 'GameScene/target_head', 0, 0, { onClick: 'showTargetMenu' }),
      { name: 'target_job', at: [-73, 4], image: 'GameScene/target_mon.png', bind: 'target_job' },
      text(
        'target_name',
        14,
        14,
        { size: fontSizes.normal, color: colours.white, overflow: 'shrink' },
        { size: [114, 22], bind: 'target_name' },
      ),
      {
        name: 'target_hpBar',
        at: [-38, -9],
        anchor: [0, 0.5],
        size: [130, 12],
        image: 'GameScene/target_blood.png',
        bind: 'target_hpBar',
      },
      text('target_hpNum', 27, -9, { color: colours.white }, { bind: 'target_hpNum' }),
      text('target_level', -73, -20, { color: colours.white }, { bind: 'target_level' }),
      imageButton('btn_tarbuff', 'GameScene/btn_buff', 90, 18, { size: [32, 32], onClick: 'showBuffInfo' }),
    ],
    { size: [210, 64], hidden: true, bind: 'targethead_bg' },
  ),
  { name: 'target_menu', prefab: targetMenu, at: [0, -182], hidden: true, bind: 'target_menu' },
]);

/** The actor's name, or that of the part of a castle. */
function displayName(actor: ObjectRole) {
  const name = getPureName(actor);
  if (name) return name;
  const wall = WALL_NAMES.find(([internalName]) => actor.labels?.cur_name.toLowerCase().startsWith(internalName));
  return wall?.[1] ?? '';
}

/** Shows the name, level and health of the locked target. */
class TargetHead extends Component {
  declare readonly targethead_bg: Node;
  declare readonly target_job: Node;
  declare readonly target_name: Label;
  declare readonly target_level: Label;
  declare readonly target_hpNum: Label;
  declare readonly target_hpBar: Node;
  declare readonly target_menu: TargetMenu;

  /** The panel about the locked target: the actor that the player has chosen to fight. */
  protected override onLoad() {
    this.listen('show_target_head', (isLocked) => this.showTargetHead(isLocked));
    this.listen('updateTargetHp', ([hp, maxHp]) => this.updateTargetHp(hp, maxHp));
    this.listen('close_target_menu', () => this.closeTargetMenu());
  }

  private closeTargetMenu() {
    this.target_menu.node.active = false;
  }

  /** Shows the target that was locked, or hides the panel. */
  private showTargetHead(isLocked: boolean) {
    this.targethead_bg.active = isLocked;
    this.closeTargetMenu();
    const actor = isLocked ? findobject(Config.lockingID) : null;
    if (!actor?.labels) return;
    this.target_name.text = displayName(actor);
    const jobPicture = actor.type === OBJECT_Type.PLAYER ? JOB_PICTURES[actor.getJob() ?? UNKNOWN_JOB] : undefined;
    const iconSize = jobPicture ? 40 : 48;
    showActorIcon(this.target_job, iconSize, actor, `GameScene/${jobPicture ?? 'target_mon'}.png`);
    this.target_level.text = `${actor.getLevel() || '???'}`;
    // An actor whose health isn't known yet is shown with full health.
    const { HP = 1, MaxHP = 0 } = actor.m_Abil;
    this.target_hpNum.text = `${Math.floor(percentOf(HP, MaxHP))}%`;
    this.target_hpBar.scaleX = fractionOf(HP, MaxHP);
  }

  /** Shows the target's health after a change. */
  private updateTargetHp(hp: number, maxHp: number) {
    const actor = findobject(Config.lockingID);
    if (!actor) return;
    const healthPercent = percentOf(hp, maxHp);
    const roundedFraction = Math.round(healthPercent) / 100;
    this.target_hpNum.text = `${Math.ceil(healthPercent)}%`;
    if (actor.getLevel()) this.target_level.text = `${actor.getLevel()}`;
    EventMgr.raiseEvent('REFRESH_TARGET_HP', roundedFraction);
    this.target_hpBar.scaleX = roundedFraction;
  }

  showTargetMenu() {
    this.target_menu.open();
  }

  showBuffInfo() {
    EventMgr.raiseEvent('SHOW_BUFFS', Config.lockingID);
  }
}

export const targetHead = prefab('prefab/hud/TargetHead', targetHeadLayout, TargetHead);
