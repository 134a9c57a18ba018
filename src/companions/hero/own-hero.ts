import { Config } from '../../defs/config';
import type { TAbility } from '../../defs/records/ability';
import type { THumFeature } from '../../defs/records/actor';
import type { HeroActor } from '../../defs/state/slots';
import { EventMgr } from '../../engine/event-bus';
import { findobject } from '../../world/registry/object-list';
import { ObjectManage } from '../../world/registry/object-manage';

/** The player's hero. A change of the map removes his actor and creates a new one, but this object stays. */
class OwnHero implements HeroActor {
  m_Abil: TAbility | null = null;
  AngryValue = 0;
  AngryValueMax = 0;
  private lastLook: THumFeature | null = null;

  constructor(readonly id: number) {}

  private get actor() {
    return findobject(this.id);
  }

  /** While the player is too far away to see him, he has no actor: then it is the look that was set last. */
  get skin_feature() {
    return this.actor?.playerLook ?? this.lastLook;
  }
  set skin_feature(look) {
    this.lastLook = look;
  }

  get is_die() {
    return this.m_Abil?.HP === 0 || (this.actor?.is_die ?? false);
  }
}

/** Called when the server has sent the abilities of a hero. It sends only those of the player's own hero. */
export function setHeroAbility(id: number, ability: TAbility) {
  if (Config.g_myHero?.id !== id) Config.g_myHero = new OwnHero(id);
  const hero = Config.g_myHero;
  ability.name = hero.m_Abil?.name ?? '';
  hero.m_Abil = ability;
  // This message may come before his actor exists.
  ObjectManage.putTask(id, (actor) => {
    ability.name = actor.labels?.text ?? '';
    hero.skin_feature = actor.playerLook;
    // The actor has abilities of its own, from the messages about blows, which contain neither `MP` nor `Level`.
    Object.assign(actor.m_Abil, { MP: ability.MP, Level: ability.Level });
  });
}

/** Called when the hero has gone: removes him and his bag. */
export function clearHero() {
  Object.assign(Config, { g_myHero: null, g_HeroBagItemsList: [], g_HeroBagCount: -1, g_HeroGuardOn: false });
  EventMgr.raiseEvent('HEROEXIT_OK');
  EventMgr.raiseEvent('Show_HeroBag_Item_ico');
}

/** Updates the windows that show the hero, if his abilities are known. */
export function updateHeroWindows() {
  const ability = Config.g_myHero?.m_Abil;
  if (ability) EventMgr.raiseEvent('UPDATE_HERO_INFO', ability);
}

/** Keeps the hero up to date with what happens to his actor. */
export function listenToHero() {
  // If the hero is still there, the server announces him again.
  EventMgr.addEventListener('ENTERS_ANEW', clearHero);
  EventMgr.addEventListener('HEALTH_CHANGED', ({ actor, hp }) => {
    const { g_myHero: hero } = Config;
    if (actor.id !== hero?.id || !hero.m_Abil) return;
    const { MP, MaxHP, Level } = actor.m_Abil;
    hero.m_Abil.HP = hp;
    if (MP !== undefined) hero.m_Abil.MP = MP;
    if (MaxHP) hero.m_Abil.MaxHP = MaxHP;
    if (Level) hero.m_Abil.Level = Level;
    updateHeroWindows();
  });
  EventMgr.addEventListener('ACTOR_DIES', (id) => {
    const { g_myHero: hero } = Config;
    if (id !== hero?.id || !hero.m_Abil) return;
    hero.m_Abil.HP = 0;
    updateHeroWindows();
  });
}
