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
/** The values of `Config.isSummon`: whether the player has called the generals whom he has chosen for fights. */
const { NOSTAGE: NOT_CALLED, ONSTAGE: CALLED, NOHERO: NONE_CHOSEN } = HEROSUMMON_Type;

/** Requests the list of generals, and keeps track of whether they are called out. */
export class ArmyTracker extends Component {
  /** Keeps track of whether the player has called his generals, so that they fight beside him. */
  protected override onLoad() {
    this.listen('GET_HERO_LIST', (list) => this.receiveList(list));
    // The player has a new general, or wanted to call some without having chosen any: the window opens.
    this.listen('HERO_CREATE', () => this.requestListLater('window'));
    this.listen('CREATE_PLAYER', () => {
      this.markAsSentBack();
      this.requestListLater('buttons');
    });
    this.listen('ROLE_DIE', () => this.markAsSentBack());
    // Raised both when the generals are called out and when they are sent back.
    this.listen('HERO_FIGHT_ONOFF', () => {
      const { isSummon } = Config;
      if (isSummon === NONE_CHOSEN) return;
      Config.isSummon = isSummon === CALLED ? NOT_CALLED : CALLED;
      EventMgr.raiseEvent('SUMMON_STATE', Config.isSummon);
    });
  }

  /** Requests the list of generals a moment later: to open their window, or only for the buttons that call them. */
  private requestListLater(purpose: 'window' | 'buttons') {
    this.after(LIST_DELAY_MS, () => send(createListRequest(purpose)));
  }

  /** Called when the player has died or enters the world: his generals no longer fight beside him. */
  private markAsSentBack() {
    if (Config.isSummon !== CALLED) return;
    Config.isSummon = NOT_CALLED;
    EventMgr.raiseEvent('SUMMON_STATE', NOT_CALLED);
  }

  /** Called when the list of generals arrives. Opens their window, or only notes whether any can be called. */
  private receiveList(list: GeneralRecord[]) {
    if (takeListPurpose() === 'window') {
      if (!isStillWanted('NewHero')) return;
      Config.MainScene?.open('NewHero');
      EventMgr.raiseEvent('SHOW_GENERALS', list);
      return;
    }
    if (list.length === 0) return;
    const isAnyChosen = list.some(({ battleStatus }) => battleStatus === Stage.ONSTAGE);
    Config.isSummon = isAnyChosen ? NOT_CALLED : NONE_CHOSEN;
  }
}
