import { Component } from '../../engine/component';
import type { Label } from '../../engine/label';
import { prefab } from '../../engine/prefab';
import { colours, letters, picture, text } from '../../ui/kit/index';

/** Where the player is, and whether anybody may attack him there. */
class PlaceName extends Component {
  declare readonly mapName: Label;
  declare readonly mapGrid: Label;
  declare readonly mapSafe: Label;

  protected override onLoad() {
    this.listen('UPDATEPOS_SAFE', ({ mapName, posX, posY, isSafe }) => {
      this.mapName.text = mapName;
      this.mapGrid.text = `${posX}:${posY}`;
      this.mapSafe.text = isSafe ? '安全区域' : '危险区域';
      this.mapSafe.color = isSafe ? '#47ff00' : '#ff0000';
    });
  }
}

export const placeName = prefab(
  'prefab/hud/PlaceName',
  picture('miniMapNode', 'MinMapWin/minimapkuang', 0, 0, {
    size: [180, 60],
    blocks: true,
    children: [
      text('mapName', 0, 13, { size: letters.text }, { bind: 'mapName' }),
      text('mapGrid', -38, -12, { color: colours.white }, { bind: 'mapGrid' }),
      text('mapSafe', 38, -12, {}, { bind: 'mapSafe' }),
    ],
  }),
  PlaceName,
);
