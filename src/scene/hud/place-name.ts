import { Component } from '../../engine/component';
import { Label } from '../../engine/label';

/** Where the player is, and whether anybody may attack him there. */
export class PlaceName extends Component {
  protected override onLoad() {
    const [name, cell, safety] = ['mapName', 'mapGrid', 'mapSafe'].map((one) => this.node.child(one)?.get(Label));
    if (!name || !cell || !safety) return;
    this.listen('UPDATEPOS_SAFE', ({ mapName, posX, posY, isSafe }) => {
      name.text = mapName;
      cell.text = `${posX}:${posY}`;
      safety.text = isSafe ? '安全区域' : '危险区域';
      safety.color = isSafe ? '#47ff00' : '#ff0000';
    });
  }
}
