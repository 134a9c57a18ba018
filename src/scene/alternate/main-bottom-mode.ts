import { Config } from '../../defs/config';
import type { TAbility } from '../../defs/records/ability';
import type { Mask } from '../../engine/pictures/mask';
import type { Label } from '../../engine/text/label';
import { clock } from '../../engine/time/clock';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab, prefabs } from '../../engine/tree/prefab';
import { getprefixname } from '../../res/rules/texts';
import { sceneHost } from '../host';
import { fractionOf, vitals } from '../hud/vitals';
import { SendGameMainBtnMsg } from '../net/script-command';
import { BALL_SIZE, EXP_BAR_WIDTH, mainBottomModeLayout } from './main-bottom-mode.layout';

const CLOCK_REFRESH_SECONDS = 60;

/** The lower edge of the screen in the alternate set. */
class MainBottomMode extends Component {
  declare readonly lbl_level: Label;
  declare readonly img_exp: Node;
  declare readonly lbl_exp: Label;
  declare readonly img_hp: Mask;
  declare readonly img_mp: Mask;
  declare readonly bottomTime: Label;
  declare readonly chatBG: Node;
  private previousLevel: number | null = null;

  /** The bar at the lower edge also holds the clock, the chat and the joysticks. */
  protected override onLoad() {
    this.listen('UPDATE_ROLE_INFO', (ability) => this.UpdateHeadInfo(ability));
    this.updateClock();
    this.schedule(() => this.updateClock(), CLOCK_REFRESH_SECONDS);
    const chat = prefabs.get('prefab/MainChatItem')?.instantiate();
    if (chat) this.chatBG.addChild(chat);
    // Below all buttons.
    for (const name of ['SingleRocker', 'DoubleRocker']) {
      const rocker = prefabs.get(`prefab/${name}`)?.instantiate();
      if (rocker) this.node.addChild(rocker, 0);
    }
  }

  private updateClock() {
    const now = new Date(clock.now());
    this.bottomTime.text = `${now.getHours()}:${getprefixname(now.getMinutes(), 2)}`;
  }

  /** Shows the player's level, experience, health and mana. */
  private UpdateHeadInfo(ability: TAbility) {
    const { Level, HP, MaxHP, MP, MaxMP } = ability;
    const { exp, expPercent } = vitals(ability);
    // This bar also reports the level to the host application.
    sceneHost.abilityChanged(Level, Level !== this.previousLevel);
    this.previousLevel = Level;
    this.lbl_level.text = `${Level}`;
    this.img_exp.width = EXP_BAR_WIDTH * exp;
    this.lbl_exp.text = `${expPercent.toFixed(2)}%`;
    this.img_hp.node.height = BALL_SIZE * fractionOf(HP, MaxHP);
    this.img_mp.node.height = BALL_SIZE * fractionOf(MP, MaxMP);
  }

  /** Tells the server's scripts that the button for summoning was pressed. */
  onSummonOrder() {
    SendGameMainBtnMsg(Config.g_GameMainOtherBtns.btn_other5);
  }
}

export const mainBottomMode = prefab('prefab/MainBottomMode', mainBottomModeLayout, MainBottomMode);
