import { Config } from '../../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE } from '../../defs/enums';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { prefab } from '../../engine/tree/prefab';
import type { Doll } from '../../items/doll/doll';
import { equipDoll } from '../../items/doll/dolls';
import { FashionView, fashionLayout } from '../../items/doll/fashion-view';
import { equipScore } from '../../items/doll/worn-items';
import { colours, fontSizes, text } from '../../ui/kit/index';

/** Number of the hairstyle that all heroes have. */
const HERO_HAIR = 1;

/** The page with the hero's equipment. */
export class HeroEquipView extends Component {
  declare readonly doll: Doll;
  declare readonly equipScore: Label;

  protected override onLoad() {
    this.initEquipData();
  }

  /** Shows what the hero wears, and how good it is. */
  initEquipData() {
    this.equipScore.text = equipScore(Config.g_HeroItemList);
    this.doll.initEquipData(Config.g_HeroItemList, OPEN_ITEMINFO_WIN_TYPE.HEROEQUIP);
  }

  setBodySprite(gender: number) {
    this.doll.setBodySprite(gender, HERO_HAIR);
  }
}

/** The page with the hero's fashion items. */
export class HeroFashionView extends FashionView {
  /** Tells the server that the items are the hero's. */
  protected readonly wearer = 2;

  protected get isFashionShown() {
    return Boolean(Config.g_Show_Hero_Fashion);
  }

  /** The page shows the hero's fashion items from the start. */
  protected override onLoad() {
    super.onLoad();
    this.initEquipData();
  }

  initEquipData() {
    this.doll.initEquipData(Config.g_HeroItemList, OPEN_ITEMINFO_WIN_TYPE.HEROEQUIP);
  }

  setBodySprite(gender: number) {
    this.doll.setBodySprite(gender, HERO_HAIR);
  }

  /** Called when the checkbox has changed: shows the hero with or without his fashion items. */
  protected override onToggled() {
    const gender = Config.g_myHero?.skin_feature?.btGender;
    if (gender !== undefined) this.doll.setBodySprite(gender, HERO_HAIR, this.fashionToggle.isChecked);
  }
}

export const heroEquipView = prefab(
  'prefab/HeroWin/HeroEquipView',
  {
    name: 'equipView',
    children: [
      { name: 'doll', prefab: equipDoll, at: [0, 18], bind: 'doll' },
      text('equipScore', 0, -226, { size: fontSizes.normal, color: colours.highlight }, { bind: 'equipScore' }),
    ],
  },
  HeroEquipView,
);

export const heroFashionView = prefab('prefab/HeroWin/HeroFashionView', fashionLayout, HeroFashionView);
