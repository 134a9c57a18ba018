import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import type { Slider } from '../../engine/controls/slider';
import { EventMgr } from '../../engine/event-bus';
import type { Label } from '../../engine/text/label';
import { tweens } from '../../engine/time/tween';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { audioManager } from '../../res/sound/audio-manager';
import { applyLabelSettings, rebuildFrames } from '../../world/registry/actor-updates';
import { object_list } from '../../world/registry/object-list';
import { syncViewScale } from '../settings/role-settings';
import { generalLayout, generalSwitches } from './general.layout';
import { showSwitches, storeSwitch } from './switches';

/** Scales of the map, in percent. The first and the last are at the ends of the slider. */
const VIEW_SCALES = [100, 125, 150];
const LAST_SCALE_INDEX = VIEW_SCALES.length - 1;
const LABEL_UPDATE_DELAY_MS = 300;

/** The scale of the map, in percent, that is nearest to where the slider stands. */
function nearestScale(progress: number) {
  if (progress < 0.3) return 100;
  return progress <= 0.7 ? 125 : 150;
}

/** Shows or hides players and monsters, as the settings say. */
function hideObj() {
  const { hidePlayer, hideMonster } = Config.GlobalCfglist;
  for (const actor of object_list) {
    if (actor.type === OBJECT_Type.PLAYER) actor.showFigure(!hidePlayer);
    if (actor.type === OBJECT_Type.MONSTER) actor.showFigure(!hideMonster);
  }
}

/** Shows all actors as the display settings have it. */
export function applyDisplaySettings() {
  applyLabelSettings();
  rebuildFrames();
  hideObj();
}

/** What some switches do at once. The settings of the others are read where they are needed. */
const switchEffects: { readonly [key: string]: () => void } = {
  ShowName: applyLabelSettings,
  ShowTitle: applyLabelSettings,
  nameshow1: applyLabelSettings,
  nameshow2: applyLabelSettings,
  nameshow3: applyLabelSettings,
  nameshow4: applyLabelSettings,
  showBlue: applyLabelSettings,
  showhp: applyLabelSettings,
  hidePlayer: hideObj,
  hideMonster: hideObj,
  // Simple looks.
  monsimple: () => rebuildFrames(OBJECT_Type.MONSTER),
  humsimple: () => rebuildFrames(OBJECT_Type.PLAYER),
  weaponsimple: () => rebuildFrames(OBJECT_Type.PLAYER),
  // The latency on the game screen.
  delayShow: () => EventMgr.raiseEvent('DELAY_SHOW', Config.GlobalCfglist.delayShow),
  // One or two joysticks.
  doubleRockerLoaction: () => EventMgr.raiseEvent('SWITCH_ROCKER', undefined),
};

/** The tab for display, volume and zoom. */
export class General extends Component {
  declare readonly sli_GameVoice: Slider;
  declare readonly sli_ViewControl: Slider;
  declare readonly lab_ViewValue: Label;

  /** When the slider for the zoom is let go, it glides to the nearest scale. A new touch stops that. */
  protected override onLoad() {
    const { sli_ViewControl: slider } = this;
    this.onPointer(slider.node, 'touch-start', () => tweens.stopByTarget(slider));
    this.onPointer(slider.node, 'touch-end', () => this.onClickViewControlBtnHandler());
    this.onPointer(slider.node, 'touch-cancel', () => this.onClickViewControlBtnHandler());
  }

  /** Shows the player's settings. */
  protected override onEnable() {
    const { gameVoice, viewScale = 100 } = Config.GlobalCfglist;
    showSwitches(this.node, generalSwitches);
    if (gameVoice !== undefined) this.sli_GameVoice.progress = Number(gameVoice) / 100;
    const scaleIndex = VIEW_SCALES.indexOf(Number(viewScale));
    if (scaleIndex >= 0) this.sli_ViewControl.progress = scaleIndex / LAST_SCALE_INDEX;
    this.lab_ViewValue.text = `${viewScale}%`;
  }

  /** The player has flipped a switch. */
  onSwitchChange(isOn: boolean, node: Node) {
    const key = storeSwitch(generalSwitches, node.name, isOn);
    if (key === 'showhp') Config.G_SHOW_ROLE_HP = isOn;
    if (key === 'showExp') Config.G_SHOW_EXP = isOn;
    if (key === 'ShowName') Config.G_SHOW_NAME = isOn;
    if (key === 'ShowTitle') Config.G_SHOW_TITLE = isOn;
    const effect = key && switchEffects[key];
    // In a crowd, the labels take a while. The switch is drawn first.
    if (effect === applyLabelSettings) this.after(LABEL_UPDATE_DELAY_MS, applyLabelSettings);
    else effect?.();
  }

  /** Called while the player moves the slider for the volume. */
  onClickGameVoiceHandler(progress: number) {
    const volume = Number(progress.toFixed(1));
    audioManager.setSoundVolume(volume);
    audioManager.setVolume(volume);
    Config.GlobalCfglist.gameVoice = `${Math.round(100 * progress)}`;
  }

  /** Shows the zoom in percent while the player moves its slider. The map changes when he lets go. */
  slideView(progress: number) {
    this.lab_ViewValue.text = `${nearestScale(progress)}%`;
  }

  /** Called when the player lets go of the slider for the zoom. Chooses the nearest of the three scales of the map. */
  private onClickViewControlBtnHandler() {
    const scale = nearestScale(this.sli_ViewControl.progress);
    this.tween(this.sli_ViewControl)
      .to(0.5, { progress: VIEW_SCALES.indexOf(scale) / LAST_SCALE_INDEX }, { easing: 'quartOut' })
      .start();
    this.lab_ViewValue.text = `${scale}%`;
    Config.GlobalCfglist.viewScale = scale;
    syncViewScale();
  }

  onClickBtnSwitchPlayerHandler() {
    EventMgr.raiseEvent('GAME_DLG_CMD', { id: 'exit_to_role' });
  }
}

export const generalTab = prefab('prefab/Auxiliary/General', generalLayout, General);
