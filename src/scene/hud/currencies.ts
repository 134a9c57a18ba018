import { Config } from '../../defs/config';
import { Sprite } from '../../engine/pictures/sprite';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { currencyByName } from '../../res/rules/currencies';
import { formatAmount } from '../../res/rules/numbers';
import { colours, fontSizes, group, text } from '../../ui/kit/index';

/** Icon, name and amount of a currency. The names of their nodes end with `suffix`. */
const currencyNodes = <const Suffix extends string>(suffix: Suffix, y: number) =>
  [
    {
      name: `img_showgold${suffix}`,
      at: [-58, y],
      size: [20, 20],
      image: { image: '' },
      bind: `img_showgold${suffix}`,
    },
    text(`txt_showgoldname${suffix}`, -44, y, {}, { anchor: [0, 0.5], bind: `txt_showgoldname${suffix}` }),
    text(
      `txt_showgold${suffix}`,
      68,
      y,
      { size: fontSizes.normal, color: colours.white },
      { anchor: [1, 0.5], bind: `txt_showgold${suffix}` },
    ),
  ] as const;

/** The two currencies that the server wants on the screen. */
export class Currencies extends Component {
  declare readonly img_showgold: Node;
  declare readonly img_showgold1: Node;
  declare readonly txt_showgoldname: Label;
  declare readonly txt_showgoldname1: Label;
  declare readonly txt_showgold: Label;
  declare readonly txt_showgold1: Label;
  private shownAmounts: { amount: Label; name: string | undefined }[] = [];

  /** The server's configuration names the two currencies that are shown beside the player's portrait. */
  protected override onLoad() {
    const shownCurrencies = Object.values(Config.g_GameConfigWEB?.h5DIYGolds ?? {}).filter(
      ({ topDsp }) => Number(topDsp) === 1,
    );
    const displays = [
      { icon: this.img_showgold, title: this.txt_showgoldname, amount: this.txt_showgold },
      { icon: this.img_showgold1, title: this.txt_showgoldname1, amount: this.txt_showgold1 },
    ];
    this.shownAmounts = displays.flatMap(({ icon, title, amount }, index) => {
      const entry = shownCurrencies[index];
      if (!entry) return [];
      icon.ensureComponent(Sprite).image = entry.showUI ?? '';
      title.text = `${entry.goldName ?? ''}:`;
      return { amount, name: entry.varName };
    });
    this.listen('UPDATE_BAG', () => this.updateShowGold());
    this.updateShowGold();
  }

  /** Updates the shown amounts. */
  private updateShowGold() {
    for (const { amount, name } of this.shownAmounts) {
      const currency = currencyByName(name);
      if (currency) amount.text = formatAmount(Number(currency.value));
    }
  }
}

export const currencies = prefab(
  'prefab/hud/Currencies',
  group('currencies', [...currencyNodes('', 13), ...currencyNodes('1', -13)]),
  Currencies,
);
