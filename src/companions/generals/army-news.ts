import { Config } from '../../defs/config';
import { HEROSUMMON_Type } from '../../defs/enums';
import type { GeneralRecord } from '../../defs/records/general';
import { EventMgr } from '../../engine/event-bus';
import { Component } from '../../engine/tree/component';
import { send } from '../../net/send';
import { sendHeroList } from '../../scene/net/requests';

declare module '../../engine/event-bus' {
  interface GameEvents {
    /** The window of the generals, which is open, shows these. */
    SHOW_GENERALS: GeneralRecord[];
  }
}

const { NOSTAGE, ONSTAGE, NOHERO } = HEROSUMMON_Type;

/** Keeps what is known of the army's generals. */
export class ArmyNews extends Component {
  /** The first list only tells whether there are any. */
  private autoGetNewHero = true;

  protected override onLoad() {
    this.listen('GET_HERO_LIST', (list) => this.getHeroList(list));
    this.listen('HERO_CREATE', () => this.scheduleOnce(() => send(sendHeroList()), 1));
    this.listen('HERO_FIGHT_ONOFF', () => {
      const { isSummon } = Config;
      if (isSummon === NOHERO) return;
      Config.isSummon = isSummon === ONSTAGE ? NOSTAGE : ONSTAGE;
      EventMgr.raiseEvent('SUMMON_STATE', Config.isSummon);
    });
  }

  private getHeroList(list: GeneralRecord[]) {
    if (!this.autoGetNewHero) {
      Config.MainScene?.open('NewHero');
      EventMgr.raiseEvent('SHOW_GENERALS', list);
      return;
    }
    this.autoGetNewHero = false;
    if (list.length > 0) Config.isSummon = list.some(({ battleStatus }) => battleStatus === 1) ? NOSTAGE : NOHERO;
  }
}
