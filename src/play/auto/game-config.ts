import { Config } from '../../defs/config';
import { EventMgr, type GameEvents } from '../../engine/event-bus';
import { Component } from '../../engine/tree/component';
import { ObjectRole } from '../../world/actors/object-role';
import { findobject } from '../../world/registry/object-list';
import { isReadyToCast, useskill } from '../fight/casting';
import { player } from '../player';
import { practiseSkill, renewWards, runOncePerSecond } from './buffs';
import { drinkHeroPotions, drinkPotions, heroCllback, transfer, transfer1 } from './potions';
import { chooseFirstSkills } from './rule-skills';

/** The player's assistant, a component of the game screen: drinks, renews spells and escapes as the settings say. */
export class GameConfig extends Component {
  /** Starts the assistant's regular checks. */
  protected override onLoad() {
    this.schedule(this.gameconfigupdate, 0.5);
    this.schedule(this.autoSkill, 1);
    this.listen('SPELLUSESKILLSTART', () => this.spellUseSkillStart());
    this.listen('clearSpellUseSkillTimer', () => this.unschedule(this.checkSpellUseSkill));
    this.listen('UPDATE_AUTOSKILL', chooseFirstSkills);
    this.listen('HEALTH_CHANGED', (news) => this.onHealthChanged(news));
  }

  /**
   * Casts the protecting spells and the skill that the player trains, as soon as their time has come. A check once a second
   * could be up to a second late.
   */
  protected override update() {
    const own = this.livingPlayer;
    if (!own) return;
    renewWards(own);
    practiseSkill(own);
  }

  private get livingPlayer() {
    const { own } = ObjectRole;
    return own && !own.is_die && own.m_Abil.MaxHP !== undefined ? own : null;
  }

  /** Called twice a second. Makes the player and his hero drink. */
  private readonly gameconfigupdate = () => {
    const own = this.livingPlayer;
    if (own) drinkPotions(own);
    if (Config.g_myHero) drinkHeroPotions(Config.g_myHero);
    if (ObjectRole.own) EventMgr.raiseEvent('showDuraHum');
  };

  /** Called once a second. */
  private readonly autoSkill = () => {
    const own = this.livingPlayer;
    if (!own || !runOncePerSecond(own)) EventMgr.raiseEvent('buffCountDown');
  };

  /** Lets the player escape, or sends his hero away, as soon as life or mana is too low. */
  private onHealthChanged({ actor, hpChange, mpChange }: GameEvents['HEALTH_CHANGED']) {
    const { autotp: watchesLife, autotp1: watchesMana, autotpH: watchesHero } = Config.GlobalCfglist;
    const { HP = 0, MaxHP = 0, MP = 0, MaxMP = 0 } = actor.m_Abil;
    if (actor.isMe && !actor.is_die) {
      if (watchesLife && hpChange < 0) transfer(HP, MaxHP);
      // If life isn't watched, a hit also leads to a check of the mana, which may have been low for long.
      const isHitWithKnownMp = hpChange < 0 && MaxMP > 0;
      if (watchesMana && (mpChange < 0 || (isHitWithKnownMp && !watchesLife))) transfer1(MP, MaxMP);
    }
    if (watchesHero && hpChange !== 0 && actor.id === Config.g_myHero?.id) heroCllback(HP, MaxHP);
  }

  /** Begins to repeat the last spell, each time as soon as the server allows it, if the player wants this. */
  private spellUseSkillStart() {
    this.unschedule(this.checkSpellUseSkill);
    const { SpellIntervalTime = 0 } = Config.g_ClientConfig;
    const repeatsSpells = Config.GlobalCfglist.f_keepskill_1;
    if (repeatsSpells && SpellIntervalTime > 0) this.schedule(this.checkSpellUseSkill);
  }

  /** Casts the last spell again when it is ready. */
  private readonly checkSpellUseSkill = () => {
    const target = findobject(Config.lockingID);
    if (!this.livingPlayer || !target || target.is_die || !Config.g_boMagicGood || Config.g_magicId <= 0) return;
    if (player.use_skill || !isReadyToCast(Config.g_magicId, Config.g_magicType)) return;
    useskill(Config.g_magicId, Config.g_magicType);
    console.log('持续施法中...');
  };
}
