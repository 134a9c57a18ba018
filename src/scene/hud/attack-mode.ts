import { Config } from '../../defs/config';
import type { Button } from '../../engine/controls/button';
import { Sprite } from '../../engine/pictures/sprite';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { send } from '../../net/send';
import { group, imageButton, panel } from '../../ui/kit/index';
import { SendChageAttackMode } from '../net/requests';

/** Whom the player can hit, by the server's numbers. The rules about targets use the same texts. */
const ATTACK_MODES = [
  ['atttype_all', '[全体攻击]'],
  ['atttype_peace', '[和平攻击]'],
  ['atttype_couple', '[夫妻攻击]'],
  ['atttype_mentor', '[师徒攻击]'],
  ['atttype_team', '[组队攻击]'],
  ['atttype_guild', '[行会攻击]'],
  ['atttype_red', '[红名攻击]'],
] as const;

const BUTTON_SPACING = 38;

/** The button shows the attack mode, which decides whom the player can hit. The panel lists all modes. */
const attackModeLayout = group('attackMode', [
  imageButton('lbl_att_type', 'GameScene/atttype_peace', 0, 0, { onClick: 'onShowAttMode', bind: 'lbl_att_type' }),
  panel(
    'panel_att_type',
    [0, 208],
    [76, BUTTON_SPACING * ATTACK_MODES.length + 4],
    ATTACK_MODES.map(([name], index) =>
      imageButton(name, `GameScene/${name}`, 0, BUTTON_SPACING * ((ATTACK_MODES.length - 1) / 2 - index), {
        onClick: 'onChangeAttMode',
      }),
    ),
    { blocks: true, hidden: true, bind: 'panel_att_type' },
  ),
]);

/** Shows the attack mode. A tap shows all modes to choose from. */
export class AttackMode extends Component {
  declare readonly lbl_att_type: Button;
  declare readonly panel_att_type: Node;

  protected override onLoad() {
    this.listen('UPDATE_ATT_MODE', (mode) => this.UpdateAttMode(mode));
  }

  onShowAttMode() {
    this.panel_att_type.active = !this.panel_att_type.active;
  }

  /** Asks the server for another attack mode, which decides whom the player can hit. */
  onChangeAttMode({ name }: Node) {
    this.panel_att_type.active = false;
    send(SendChageAttackMode(ATTACK_MODES.findIndex(([modeName]) => modeName === name)));
  }

  /** The server has accepted an attack mode, which decides whom the player can hit. */
  private UpdateAttMode(mode: number) {
    const [name, modeText] = ATTACK_MODES[mode] ?? [];
    if (!name || !modeText) return;
    Config.G_att_type = modeText;
    this.lbl_att_type.node.ensureComponent(Sprite).image = `GameScene/${name}.png`;
  }
}

export const attackMode = prefab('prefab/hud/AttackMode', attackModeLayout, AttackMode);
