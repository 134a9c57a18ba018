import { Config } from '../../defs/config';
import { Component } from '../../engine/component';
import { Label } from '../../engine/label';

const colourOf = (ms: number) => (ms < 200 ? '#00ff00' : ms < 500 ? '#ffff00' : '#ff0000');

/** How long the server takes to answer, for players who want to know. It lies on the HUD. */
export class Latency extends Component {
  protected override onLoad() {
    const ping = this.node.child('ping');
    const label = ping?.child('delayLab')?.get(Label);
    if (!ping || !label) return;
    const showPing = () => {
      ping.active = Config.GlobalCfglist.delayShow === true;
    };
    this.listen('DELAY_SHOW', showPing);
    this.listen('DELAY_TIME', (ms) => {
      label.text = `${ms}ms`;
      label.color = colourOf(ms);
    });
    showPing();
  }
}
