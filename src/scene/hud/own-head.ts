import { Config } from '../../defs/config';
import { EventMgr } from '../../engine/event-bus';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { prefab } from '../../engine/tree/prefab';
import { colours, fontSizes, imageButton, picture, text } from '../../ui/kit/index';
import { currencies } from './currencies';
import { portrait } from './portrait';

const ownHeadLayout = picture('Sprite', 'GameScene/img_main_goldbg', 0, 0, {
  size: [230, 72],
  blocks: true,
  children: [
    { name: 'headinfo_img', prefab: portrait, at: [-76, 0] },
    { name: 'currencies', prefab: currencies, at: [36, 0] },
    imageButton('btn_selfbuff', 'GameScene/btn_buff', -46, -22, { size: [32, 32], onClick: 'showBuffInfo' }),
    picture('img_fightPower', 'GameScene/zl', -86, -50, {
      children: [
        text(
          'lbl_fightPower',
          30,
          0,
          { text: '0', size: fontSizes.normal, color: colours.highlight },
          { anchor: [0, 0.5], bind: 'lbl_fightPower' },
        ),
      ],
    }),
  ],
});

/** The player's portrait, currencies and fighting power. */
class OwnHead extends Component {
  declare readonly lbl_fightPower: Label;

  /** Shows the player's fighting power. An event without a number leaves the text as it is. */
  protected override onLoad() {
    this.listen('UPDATE_POWERNUM', (power) => {
      this.lbl_fightPower.text = `${power ?? this.lbl_fightPower.text}`;
    });
  }

  showBuffInfo() {
    EventMgr.raiseEvent('SHOW_BUFFS', Config.playerID);
  }
}

export const ownHead = prefab('prefab/hud/OwnHead', ownHeadLayout, OwnHead);
