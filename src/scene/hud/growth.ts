import { HINT } from '../../defs/enums';
import type { TAbility } from '../../defs/records/ability';
import { EventMgr } from '../../engine/event-bus';
import { Component } from '../../engine/tree/component';
import { ObjectRole } from '../../world/actors/object-role';
import { sceneHost } from '../host';

/** The attributes whose growth is shown: name, field of the maximum and, if there is one, field of the minimum. */
const ATTRIBUTES = [
  ['生命值', 'MaxHP'],
  ['魔法值', 'MaxMP'],
  ['攻击', 'MaxDC', 'DC'],
  ['魔法', 'MaxMC', 'MC'],
  ['道术', 'MaxSC', 'SC'],
  ['防御', 'MaxAC', 'AC'],
  ['魔防', 'MaxMAC', 'MAC'],
] as const;

/** Shows what the player has gained since the server last sent his abilities. */
export class Growth extends Component {
  private previousLevel: number | null = null;
  private previousExp: number | null = null;

  /** Shows gains of attributes and experience, and tells the host application about the level. */
  protected override onLoad() {
    this.listen('UPDATE_ROLE_INFO', (ability) => {
      this.checkBaseAttrTip(ability);
      sceneHost.abilityChanged(ability.Level, ability.Level !== this.previousLevel);
      this.previousLevel = ability.Level;
      const gainedExp = this.previousExp === null ? 0 : ability.Exp - this.previousExp;
      if (gainedExp > 0) EventMgr.raiseEvent('item_hint', ['经验', gainedExp, HINT.experience]);
      this.previousExp = ability.Exp;
    });
  }

  /** Shows which attributes have grown. The own actor still has the previous values. */
  private checkBaseAttrTip(ability: TAbility) {
    const previousAbility = ObjectRole.own?.m_Abil;
    if (!previousAbility) return;
    const gainOf = (field: keyof TAbility) => Number(ability[field]) - Number(previousAbility[field] ?? ability[field]);
    for (const [name, maxField, minField] of ATTRIBUTES) {
      const maxGain = Math.max(0, gainOf(maxField));
      const minGain = minField ? Math.max(0, gainOf(minField)) : 0;
      if (maxGain || minGain) EventMgr.raiseEvent('item_hint', [name, maxGain, HINT.attribute, minGain]);
    }
  }
}
