import { Config } from '../../defs/config';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { group, text } from '../../ui/kit/index';

/** Faster answers are green, and those below `FAIR_PING_MS` yellow. */
const GOOD_PING_MS = 200;
const FAIR_PING_MS = 500;

function pingColour(ms: number) {
  if (ms < GOOD_PING_MS) return '#00ff00';
  return ms < FAIR_PING_MS ? '#ffff00' : '#ff0000';
}

/** How long the server takes to answer, for players who want to know. */
class Ping extends Component {
  declare readonly pingRow: Node;
  declare readonly delayLab: Label;

  /** Shows how long the server takes to answer, if the player has switched this on. */
  protected override onLoad() {
    this.listen('DELAY_SHOW', () => this.showPing());
    this.listen('DELAY_TIME', (ms) => {
      this.delayLab.text = `${ms}ms`;
      this.delayLab.color = pingColour(ms);
    });
    this.showPing();
  }

  private showPing() {
    this.pingRow.active = Config.GlobalCfglist.delayShow === true;
  }
}

export const ping = prefab(
  'prefab/hud/Ping',
  group('latency', [
    group(
      'ping',
      [
        text('caption', 0, 0, { text: 'PING：' }, { anchor: [0, 0.5] }),
        text('delayLab', 50, 0, {}, { anchor: [0, 0.5], bind: 'delayLab' }),
      ],
      { bind: 'pingRow' },
    ),
  ]),
  Ping,
);
