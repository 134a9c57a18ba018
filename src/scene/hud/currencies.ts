import { Config } from '../../defs/config';
import { Component } from '../../engine/component';
import { Label } from '../../engine/label';
import { Sprite } from '../../engine/sprite';
import { currencyByName } from '../../res/currencies';
import { wholeUnits } from '../../res/numbers';

/** Beside the own head: the two currencies that the server wants there. */
export class Currencies extends Component {
  private readonly slots: { amount: Label; name: string | undefined }[] = [];

  protected override onLoad() {
    const chosen = Object.values(Config.g_GameConfigWEB?.h5DIYGolds ?? {}).filter(({ topDsp }) => Number(topDsp) === 1);
    for (const [index, suffix] of ['', '1'].entries()) {
      const entry = chosen[index];
      const part = (name: string) => this.node.child(`${name}${suffix}`);
      const [icon, title, amount] = [part('img_showgold'), part('txt_showgoldname'), part('txt_showgold')?.get(Label)];
      if (!entry || !icon || !title || !amount) continue;
      icon.need(Sprite).fixed = true;
      icon.need(Sprite).image = entry.showUI ?? '';
      title.need(Label).text = `${entry.goldName ?? ''}:`;
      this.slots.push({ amount, name: entry.varName });
    }
    this.listen('UPDATE_BAG', () => this.updateShowGold());
    this.updateShowGold();
  }

  private updateShowGold() {
    for (const { amount, name } of this.slots) {
      const currency = currencyByName(name);
      if (currency) amount.text = wholeUnits(Number(currency.value));
    }
  }
}
