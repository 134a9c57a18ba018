import type { TAbility } from '../../defs/records/ability';
import type { Mask } from '../../engine/pictures/mask';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import type { AttackMode } from './attack-mode';
import { desktopBarLayout } from './desktop-bar.layout';
import type { DrugBar } from './drug-bar';
import { vitals } from './vitals';

const EXP_BAR_WIDTH = 72;

/** The bar at the lower edge on the desktop. Under the mouse, balls show their points and buttons their keys. */
export class DesktopBar extends Component {
  declare readonly gamemain_hp_red: Mask;
  declare readonly gamemain_mp_blue: Mask;
  declare readonly pc_img_hp: Node;
  declare readonly pc_img_mp: Node;
  declare readonly pc_img_exp: Node;
  declare readonly pc_hp_info: Label;
  declare readonly pc_mp_info: Label;
  declare readonly pc_lbl_level: Label;
  declare readonly pc_lbl_exp: Label;
  declare readonly windows: Node;
  declare readonly chat: Node;
  declare readonly chatContentPCNode: Node;
  declare readonly drugBar: DrugBar;
  declare readonly attackMode: AttackMode;

  /** The balls show the player's health and mana as numbers while the mouse is over them, the buttons their keys. */
  protected override onLoad() {
    this.listen('UPDATE_ROLE_INFO', (ability) => this.UpdateHeadInfo(ability));
    this.showOnHover(this.gamemain_hp_red.node, this.pc_hp_info.node);
    this.showOnHover(this.gamemain_mp_blue.node, this.pc_mp_info.node);
    for (const button of this.windows.children) {
      const [tip] = button.children;
      if (tip) this.showOnHover(button, tip);
    }
  }

  /** Shows `tip` while the mouse is over `target`. */
  private showOnHover(target: Node, tip: Node) {
    for (const kind of ['mouse-enter', 'mouse-leave'] as const)
      this.onPointer(target, kind, () => {
        tip.active = kind === 'mouse-enter';
      });
  }

  /** Shows the player's level, experience, health and mana. */
  private UpdateHeadInfo(ability: TAbility) {
    const { hp, mp, hpCover, mpCover, exp, expPercent } = vitals(ability);
    this.pc_lbl_level.text = `${ability.Level}`;
    this.pc_lbl_exp.text = `${Math.floor(expPercent)}%`;
    this.pc_hp_info.text = `HP(${hp})`;
    this.pc_mp_info.text = `MP(${mp})`;
    // Covers hide the empty part of the two balls.
    this.pc_img_hp.height = hpCover;
    this.pc_img_mp.height = mpCover;
    this.pc_img_exp.width = EXP_BAR_WIDTH * exp;
  }
}

export const desktopBar = prefab('prefab/hud/DesktopBar', desktopBarLayout, DesktopBar);
