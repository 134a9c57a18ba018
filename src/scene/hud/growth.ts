import { HINT } from '../../defs/enums';
import type { TAbility } from '../../defs/records/ability';
import { EventMgr } from '../../engine/event-bus';
import { Component } from '../../engine/tree/component';
import { ObjectRole } from '../../world/actors/object-role';
import { sceneHost } from '../host';

/** The attributes whose growth is shown: name, field of the upper end and, if there is one, field of the lower end. */
const VALUES = [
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
  private level: number | null = null;
  private exp: number | null = null;

  protected override onLoad() {
    this.listen('UPDATE_ROLE_INFO', (ability) => {
      this.checkBaseAttrTip(ability);
      sceneHost.abilityChanged(ability.Level, ability.Level !== this.level);
      this.level = ability.Level;
      const gain = this.exp === null ? 0 : ability.Exp - this.exp;
      if (gain > 0) EventMgr.raiseEvent('item_hint', ['经验', gain, HINT.experience]);
      this.exp = ability.Exp;
    });
  }

  /** The own actor still has the former values. */
  private checkBaseAttrTip(ability: TAbility) {
    const former = ObjectRole.own?.m_Abil;
    if (!former) return;
    const gainOf = (field: keyof TAbility) => Number(ability[field]) - Number(former[field] ?? ability[field]);
    for (const [name, most, least] of VALUES) {
      const gain = Math.max(0, gainOf(most));
      const leastGain = least ? Math.max(0, gainOf(least)) : 0;
      if (gain || leastGain) EventMgr.raiseEvent('item_hint', [name, gain, HINT.attribute, leastGain]);
    }
  }
}
