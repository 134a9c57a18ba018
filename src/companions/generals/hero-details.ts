import type { GeneralRecord } from '../../defs/records/general';
import { Sprite } from '../../engine/pictures/sprite';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { calculateHeroQuality } from '../../res/rules/names';
import { colours, fontSizes, group, text } from '../../ui/kit/index';
import { backgrounds } from '../../ui/kit/pictures';
import { type Abilities, abilities } from './abilities';
import { requestDetails } from './pending-requests';

const LEFT_ALIGNED = { anchor: [0, 0.5] } as const;

const heroDetailsLayout = group(
  'HeroDetails',
  [
    { name: 'portrait', at: [-126, 212], size: [72, 72], image: { fixedSize: true }, bind: 'portrait' },
    text('lab_name', -78, 230, { size: fontSizes.large, color: colours.gold }, { ...LEFT_ALIGNED, bind: 'lab_name' }),
    text('quality', -78, 204, { size: fontSizes.normal }, { ...LEFT_ALIGNED, bind: 'quality' }),
    text('status', 160, 230, { text: '上阵中', color: colours.good }, { anchor: [1, 0.5] }),
    { name: 'abilities', prefab: abilities, at: [0, -36], bind: 'abilities' },
  ],
  { size: [380, 540], image: backgrounds.frame, blocks: true },
);

/** Details of a general on stage, whom the player may replace by another one. */
export class HeroDetails extends Component {
  declare readonly portrait: Node;
  declare readonly lab_name: Label;
  declare readonly quality: Label;
  declare readonly abilities: Abilities;
  /** Id of the general. */
  private aid = 0;

  /** Shows the general's skills and attributes when they arrive. Without an id, the answer is taken to be about him. */
  protected override onLoad() {
    this.listen('ARMY_ATTR', ({ armyID = this.aid, skillArr, attri }) => {
      if (!this.node.activeInHierarchy || armyID !== this.aid) return;
      this.abilities.showSkills(skillArr);
      this.abilities.showAttributes(attri);
    });
  }

  /** Opens the popup for a general, and requests his attributes and skills. */
  updateView(general: GeneralRecord) {
    const { aid, appr, name, quality } = general;
    this.aid = aid;
    this.node.active = true;
    this.portrait.ensureComponent(Sprite).image = `data/heroui/${appr}.png`;
    this.lab_name.text = name;
    this.quality.text = `品质 ${calculateHeroQuality(quality)}`;
    this.abilities.showAttributes();
    this.abilities.showSkills([]);
    requestDetails(general);
  }
}

export const heroDetails = prefab('prefab/newHero/HeroDetails', heroDetailsLayout, HeroDetails);
