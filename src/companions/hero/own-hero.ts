import { Config } from '../../defs/config';
import type { TAbility } from '../../defs/records/ability';
import type { HeroActor } from '../../defs/state/slots';
import { EventMgr, type GameEvents } from '../../engine/event-bus';
import { findobject } from '../../world/registry/object-list';
import { ObjectManage } from '../../world/registry/object-manage';

/** The player's hero. His figure on the map comes and goes with the maps; he himself stays. */
class OwnHero implements HeroActor {
  m_Abil: TAbility | null = null;
  AngryValue = 0;
  AngryValueMax = 0;

  constructor(readonly id: number) {}

  private get actor() {
    return findobject(this.id);
  }

  get skin_feature() {
    return this.actor?.humLook ?? null;
  }

  get is_die() {
    return this.m_Abil?.HP === 0 || (this.actor?.is_die ?? false);
  }
}

/** The server has told what a hero is able to do; that makes him the player's own. */
export function setHeroAbility(id: number, ability: TAbility) {
  if (Config.g_myHero?.id !== id) Config.g_myHero = new OwnHero(id);
  Config.g_myHero.m_Abil = ability;
  ability.name = '';
  // He may be heard of before he is seen.
  ObjectManage.putTask(id, ({ labels, m_Abil }) => {
    ability.name = labels?.text ?? '';
    // A blow tells neither of them.
    Object.assign(m_Abil, { MP: ability.MP, Level: ability.Level });
  });
}

/** He has gone, and with him what is known of his bag. */
export function forgetHero() {
  Object.assign(Config, { g_myHero: null, g_HeroBagItemsList: [], g_HeroBagCount: -1 });
  EventMgr.raiseEvent('HEROEXIT_OK');
  EventMgr.raiseEvent('Show_HeroBag_Item_ico');
}

/** For the windows, when his abilities are known. */
export function tellHero() {
  const ability = Config.g_myHero?.m_Abil;
  if (ability) EventMgr.raiseEvent('UPDATE_HERO_INFO', ability);
}

/** What befalls his figure changes what is known of him. */
export function listenToHero() {
  // The server tells anew of him who is still there.
  EventMgr.addEventListener('ENTERS_ANEW', forgetHero);
  const hear = <Name extends 'HEALTH_CHANGED' | 'ACTOR_DIES'>(name: Name, run: (news: GameEvents[Name]) => void) =>
    EventMgr.addEventListener(name, run, OwnHero);
  hear('HEALTH_CHANGED', ({ actor, hp }) => {
    const { g_myHero: hero } = Config;
    if (actor.id !== hero?.id || !hero.m_Abil) return;
    const { MP, MaxHP, Level } = actor.m_Abil;
    Object.assign(hero.m_Abil, { HP: hp }, MP !== undefined && { MP }, MaxHP && { MaxHP }, Level && { Level });
    tellHero();
  });
  hear('ACTOR_DIES', (id) => {
    const { g_myHero: hero } = Config;
    if (id !== hero?.id || !hero.m_Abil) return;
    hero.m_Abil.HP = 0;
    tellHero();
  });
}
