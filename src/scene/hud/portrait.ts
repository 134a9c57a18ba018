import { Config } from '../../defs/config';
import { Sprite } from '../../engine/pictures/sprite';
import { Component } from '../../engine/tree/component';
import { prefab } from '../../engine/tree/prefab';
import { Animationmodule } from '../../res/animation/animation-module';
import { button } from '../../ui/kit/index';

const NAME = 'equip';
const LOW = { start: 1, end: 8 };
const BROKEN = { start: 11, end: 18 };
/** What the client shows as one point of durability. */
const POINT = 1000;
const FEW = 3;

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
    const left = worn.map(({ Dura }) => Dura / POINT);
    const kind = left.some((points) => points <= 0) ? BROKEN : left.some((points) => points < FEW) ? LOW : null;
    const shown = Animationmodule.getAni(this.node, NAME);
    if (!kind && shown) Animationmodule.removeAni(shown);
    if (!kind || shown) return;
    const position = { x: this.node.width / 2 - 5, y: 5 - this.node.height / 2 };
    const ani = Animationmodule.playframe({ root: this.node, path: 'Animation/equip/', time: 100, position, ...kind });
    if (ani) ani.name = NAME;
  }
}

export const portrait = prefab('prefab/hud/Portrait', button('headinfo_img', 'GameScene/head_img-00'), Portrait);
