import { Config } from '../../defs/config';
import { Sprite } from '../../engine/pictures/sprite';
import { Component } from '../../engine/tree/component';
import { prefab } from '../../engine/tree/prefab';
import { showDurabilityWarning } from '../../items/doll/worn-items';
import { imageButton } from '../../ui/kit/index';

/** The player's head; a sign on it warns of equipment that wears out. */
export class Portrait extends Component {
  /** The picture shows the gender and the profession of the player. */
  protected override onLoad() {
    this.listen('RESET_HEAD_ICON', ([gender, job]) => {
      this.node.ensureComponent(Sprite).image = `GameScene/head_img-${gender}${job}.png`;
    });
    this.listen('showDuraHum', () => this.showDuraHum());
  }

  /** Shows a warning at the player's portrait for the equipment that is closest to breaking. */
  private showDuraHum() {
    // Without the last two slots: one of the god-bless bag, which holds further equipment, and the title.
    const wornItems = Config.g_UserItemList.slice(0, Config.HighTUseItems - 1).flatMap((item) => item ?? []);
    const [mostDamaged = null] = wornItems.toSorted((a, b) => a.Dura - b.Dura);
    showDurabilityWarning(this.node, mostDamaged);
  }
}

export const portrait = prefab('prefab/hud/Portrait', imageButton('headinfo_img', 'GameScene/head_img-00'), Portrait);
