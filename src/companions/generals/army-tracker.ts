import { Config } from '../../defs/config';
import { HEROSUMMON_Type, HEROBATTLESTATUS_Type as Stage } from '../../defs/enums';
import type { GeneralRecord } from '../../defs/records/general';
import { EventMgr } from '../../engine/event-bus';
import { Component } from '../../engine/tree/component';
import { send } from '../../net/send';
import { isStillWanted } from '../../ui/opening';
import { createListRequest, takeListPurpose } from './pending-requests';

declare module '../../engine/event-bus' {
  interface GameEvents {
    /** The list to show in the generals' window, which is open. */
    SHOW_GENERALS: GeneralRecord[];
  }
}

/** Milliseconds after an event until the list of generals is requested. */
const LIST_DELAY_MS = 1000;
const { NOSTAGE, ONSTAGE, NOHERO } = HEROSUMMON_Type;

/** Requests the list of generals, and keeps track of whether they are called out. */
export class ArmyTracker extends Component {
  protected override onLoad() {
    this.listen('GET_HERO_LIST', (list) => this.receiveList(list));
    this.listen('HERO_CREATE', () => this.requestListLater('window'));
    this.listen('CREATE_PLAYER', () => {
      this.markAsSentBack();
      this.requestListLater('buttons');
    });
    this.listen('ROLE_DIE', () => this.markAsSentBack());
    // Raised both when the generals are called out and when they are sent back.
    this.listen('HERO_FIGHT_ONOFF', () => {
      const { isSummon } = Config;
      if (isSummon === NOHERO) return;
      Config.isSummon = isSummon === ONSTAGE ? NOSTAGE : ONSTAGE;
      EventMgr.raiseEvent('SUMMON_STATE', Config.isSummon);
    });
  }

  /** Requests the list of generals. This also works while the main screen is hidden. */
  private requestListLater(purpose: 'window' | 'buttons') {
    this.after(LIST_DELAY_MS, () => send(createListRequest(purpose)));
  }

  /** Called when the player has died or enters the world: his generals are no longer called out. */
  private markAsSentBack() {
    if (Config.isSummon !== ONSTAGE) return;
    Config.isSummon = NOSTAGE;
    EventMgr.raiseEvent('SUMMON_STATE', NOSTAGE);
  }

  /** Shows the list in the generals' window, or only updates the buttons if the player didn't request it. */
  private receiveList(list: GeneralRecord[]) {
    if (takeListPurpose() === 'window') {
      if (!isStillWanted('NewHero')) return;
      Config.MainScene?.open('NewHero');
      EventMgr.raiseEvent('SHOW_GENERALS', list);
      return;
    }
    if (list.length === 0) return;
    const isAnyOnStage = list.some(({ battleStatus }) => battleStatus === Stage.ONSTAGE);
    // Here `NOSTAGE` means that generals are on stage, but not called out.
    Config.isSummon = isAnyOnStage ? NOSTAGE : NOHERO;
  }
}
