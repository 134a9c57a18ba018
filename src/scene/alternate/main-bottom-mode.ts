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
import { share, vitals } from '../hud/vitals';
import { SendGameMainBtnMsg } from '../net/script-command';
import { BALL, FULL_EXP, mainBottomModeLayout } from './main-bottom-mode.layout';

const CLOCK_SECONDS = 60;

/** The lower edge of the screen in the alternate set. */
class MainBottomMode extends Component {
  declare readonly lbl_level: Label;
  declare readonly img_exp: Node;
  declare readonly lbl_exp: Label;
  declare readonly img_hp: Mask;
  declare readonly img_mp: Mask;
  declare readonly bottomTime: Label;
  declare readonly chatBG: Node;
  private level: number | null = null;

  protected override onLoad() {
    this.listen('UPDATE_ROLE_INFO', (ability) => this.UpdateHeadInfo(ability));
    this.showTime();
    this.schedule(() => this.showTime(), CLOCK_SECONDS);
    const chat = prefabs.get('prefab/MainChatItem')?.make();
    if (chat) this.chatBG.addChild(chat);
    // Below all buttons.
    for (const name of ['SingleRocker', 'DoubleRocker']) {
      const rocker = prefabs.get(`prefab/${name}`)?.make();
      if (rocker) this.node.addChild(rocker, 0);
    }
  }

  private showTime() {
    const now = new Date(clock.now());
    this.bottomTime.text = `${now.getHours()}:${getprefixname(now.getMinutes(), 2)}`;
  }

  private UpdateHeadInfo(ability: TAbility) {
    const { Level, HP, MaxHP, MP, MaxMP } = ability;
    const { exp, expPercent } = vitals(ability);
    // This bar also reports the level to the host application.
    sceneHost.abilityChanged(Level, Level !== this.level);
    this.level = Level;
    this.lbl_level.text = `${Level}`;
    this.img_exp.width = FULL_EXP * exp;
    this.lbl_exp.text = `${expPercent.toFixed(2)}%`;
    this.img_hp.node.height = BALL * share(HP, MaxHP);
    this.img_mp.node.height = BALL * share(MP, MaxMP);
  }

  onSummonOrder() {
    SendGameMainBtnMsg(Config.g_GameMainOtherBtns.btn_other5);
  }
}

export const mainBottomMode = prefab('prefab/MainBottomMode', mainBottomModeLayout, MainBottomMode);
