import { Config } from '../../defs/config';
import { Sprite } from '../../engine/pictures/sprite';
import { Component } from '../../engine/tree/component';
import { prefab } from '../../engine/tree/prefab';
import { showDurabilityWarning } from '../../items/doll/worn-things';
import { button } from '../../ui/kit/index';

/** The player's head; a sign on it warns of equipment that wears out. */
export class Portrait extends Component {
  protected override onLoad() {
    this.listen('RESET_HEAD_ICON', ([gender, job]) => {
      this.node.need(Sprite).image = `GameScene/head_img-${gender}${job}.png`;
    });
    this.listen('showDuraHum', () => this.showDuraHum());
  }

  private showDuraHum() {
    const worn = Config.g_UserItemList.slice(0, Config.HighTUseItems - 1).flatMap((item) => item ?? []);
    const [worst = null] = worn.toSorted((a, b) => a.Dura - b.Dura);
    showDurabilityWarning(this.node, worst);
  }
}

export const portrait = prefab('prefab/hud/Portrait', button('headinfo_img', 'GameScene/head_img-00'), Portrait);
