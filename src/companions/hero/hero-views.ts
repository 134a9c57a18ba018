import { Config } from '../../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE } from '../../defs/enums';
import type { Toggle } from '../../engine/controls/toggle';
import { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { prefab } from '../../engine/tree/prefab';
import type { Doll } from '../../items/doll/doll';
import { equipDoll, fashionDoll } from '../../items/doll/dolls';
import { equipScore } from '../../items/doll/worn-things';
import { showfashion } from '../../items/net/requests';
import { send } from '../../net/send';
import { check, colours, letters, text } from '../../ui/kit/index';

/** Every hero wears his hair like this. */
const HAIR = 1;
/** A tap that comes so soon was meant for what was here before. */
const SETTLING = 100;
const HERO = 2;

/** What the hero wears. */
export class HeroEquipView extends Component {
  declare readonly doll: Doll;
  declare readonly equipScore: Label;

  protected override onLoad() {
    this.initEquipData();
  }

  initEquipData() {
    this.equipScore.text = equipScore(Config.g_HeroItemList);
    this.doll.initEquipData(Config.g_HeroItemList, OPEN_ITEMINFO_WIN_TYPE.HEROEQUIP);
  }

  setBodySprite(gender: number) {
    this.doll.setBodySprite(gender, HAIR);
  }
}

/** What the hero wears over his things for its look. */
export class HeroFashionView extends Component {
  declare readonly doll: Doll;
  declare readonly fashionToggle: Toggle;
  private isStart = true;

  protected override onLoad() {
    this.fashionToggle.setIsCheckedWithoutNotify(Boolean(Config.g_Show_Hero_Fashion));
    this.colour();
    this.initEquipData();
    this.after(SETTLING, () => {
      this.isStart = false;
    });
  }

  initEquipData() {
    this.doll.initEquipData(Config.g_HeroItemList, OPEN_ITEMINFO_WIN_TYPE.HEROEQUIP);
  }

  setBodySprite(gender: number) {
    this.doll.setBodySprite(gender, HAIR);
  }

  private colour() {
    const color = this.fashionToggle.isChecked ? colours.bright : colours.good;
    this.fashionToggle.node.child('word')?.need(Label).setup({ color });
  }

  onClickWareFashion() {
    if (this.isStart) return;
    this.colour();
    const gender = Config.g_myHero?.skin_feature?.btGender;
    if (gender !== undefined) this.doll.setBodySprite(gender, HAIR, this.fashionToggle.isChecked);
    send(showfashion(HERO));
  }
}

export const heroEquipView = prefab(
  'prefab/HeroWin/HeroEquipView',
  {
    name: 'equipView',
    children: [
      { name: 'doll', prefab: equipDoll, at: [0, 18], bind: 'doll' },
      text('equipScore', 0, -226, { size: letters.text, color: colours.bright }, { bind: 'equipScore' }),
    ],
  },
  HeroEquipView,
);

export const heroFashionView = prefab(
  'prefab/HeroWin/HeroFashionView',
  {
    name: 'fashionView',
    children: [
      { name: 'doll', prefab: fashionDoll, at: [0, 18], bind: 'doll' },
      check('fashionToggle', '时装外显', [-50, -200], 'onClickWareFashion'),
    ],
  },
  HeroFashionView,
);
