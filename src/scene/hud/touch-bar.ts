import { Config } from '../../defs/config';
import type { TAbility } from '../../defs/records/ability';
import type { Button } from '../../engine/controls/button';
import type { Mask } from '../../engine/pictures/mask';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import type { AttackMode } from './attack-mode';
import type { CallButton } from './call-button';
import { companionOrders } from './companion-orders';
import type { DrugBar } from './drug-bar';
import { touchBarLayout } from './touch-bar.layout';
import { vitals } from './vitals';

const EXP_BAR_WIDTH = 370;

/** The lower edge of a phone's screen. */
export class TouchBar extends Component {
  declare readonly gamemain_hp_red: Mask;
  declare readonly gamemain_mp_blue: Mask;
  declare readonly img_hp: Node;
  declare readonly img_mp: Node;
  declare readonly img_exp: Node;
  declare readonly lbl_hp: Label;
  declare readonly lbl_mp: Label;
  declare readonly lbl_exp: Label;
  declare readonly lbl_level: Label;
  declare readonly chatContentNode: Node;
  declare readonly heroatt_btn: Button;
  declare readonly herocall_btn: CallButton;
  declare readonly drugBar: DrugBar;
  declare readonly attackMode: AttackMode;

  readonly onClickHeroattBtn = companionOrders.heroAttack;

  /** The bar at the lower edge of a phone's screen, with the player's health, and buttons for his hero. */
  protected override onLoad() {
    this.listen('UPDATE_ROLE_INFO', (ability) => this.UpdateHeadInfo(ability));
    this.listen('SHOW_BTNHERO', () => this.showHeroBtn());
    this.showHeroBtn();
  }

  /** Shows the player's level, experience, health and mana. */
  private UpdateHeadInfo(ability: TAbility) {
    const { hp, mp, hpCover, mpCover, exp } = vitals(ability);
    this.lbl_level.text = `${ability.Level}`;
    this.lbl_exp.text = `${ability.Exp}/${ability.MaxExp}`;
    this.lbl_hp.text = hp;
    this.lbl_mp.text = mp;
    // Covers hide the empty part of the two balls.
    this.img_hp.height = hpCover;
    this.img_mp.height = mpCover;
    this.img_exp.width = EXP_BAR_WIDTH * exp;
  }

  /** Shows the hero's buttons, unless the server has no heroes. */
  private showHeroBtn() {
    const hasHeroes = Boolean(Config.g_ClientConfig.DOpenHeroButton);
    this.heroatt_btn.node.active = hasHeroes;
    this.herocall_btn.node.active = hasHeroes;
  }
}

export const touchBar = prefab('prefab/hud/TouchBar', touchBarLayout, TouchBar);
