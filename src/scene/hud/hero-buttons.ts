import { Config } from '../../defs/config';
import { Component } from '../../engine/component';

/** Buttons of the companions that only some servers have. It lies on the touch screen's panels. */
export class HeroButtons extends Component {
  protected override onLoad() {
    this.listen('SHOW_BTNHERO', () => this.show());
    this.show();
    const treasure = this.node.find('funBtn/LayoutNode/newHeroTreasure');
    if (treasure) treasure.active = Config.isAlt;
  }

  private show() {
    const isOn = Boolean(Config.g_ClientConfig.DOpenHeroButton);
    const attack = this.node.find('chat_node/heroatt_btn');
    const call = this.node.find('chat_node/herocall_btn');
    if (attack) attack.active = isOn;
    if (call && !Config.isAlt) call.active = isOn;
  }
}
