import { Config } from '../../../defs/config';
import { SHOW_SCREEN_TYPE } from '../../../defs/enums';
import { SM } from '../../../defs/ids';
import { EventMgr } from '../../../engine/event-bus';
import { closePickerFor } from '../../../items/picker/screen-win';
import type { Handlers } from '../../../net/dispatcher';
import { _HIBYTE, _LOBYTE, _MAKELONG } from '../../../net/words';
import { Animationmodule } from '../../../res/animation/animation-module';
import { getMapLayerNode } from '../../../res/scene-nodes';
import { STATE_STAND } from '../../../world/actors/actor-fields';
import { cellToPixels } from '../../../world/map/grid';
import { levelup } from '../../../world/registry/actor-updates';
import { findobject } from '../../../world/registry/object-list';
import { ObjectManage } from '../../../world/registry/object-manage';
import { clearHero, setHeroAbility, updateHeroWindows } from '../own-hero';
import { onlyWithHero } from './only-with-hero';

const ARRIVAL_EFFECT = { path: 'data/effect/', start: 770, end: 789, time: 30, loop: false };
const DEPARTURE_EFFECT = { ...ARRIVAL_EFFECT, start: 800, end: 819 };

const findSkill = (id: number) => Config.g_HeroMagicList.find(({ Def }) => Def.wMagicId === id);
const updateSkillWindow = () => EventMgr.raiseEvent('HEROMAGIC_REFRESH');

/** Messages about the hero himself: his coming and going, his abilities and his skills. */
export const heroHandlers: Handlers = {
  // The server sends these two for the heroes of all players.
  [SM.HEROLOGON]: ({ record: id, body: { look } }) =>
    ObjectManage.putTask(id, (actor) => {
      if (actor.data) {
        const record = { ...actor.data, fea: { buffer: look } };
        actor.changestate(STATE_STAND, actor.cur_dir, { record, loop: true });
      }
      Animationmodule.playframe({ root: actor.node, ...ARRIVAL_EFFECT });
    }),
  [SM.HEROLOGOUT]: ({ record: id }) => {
    const actor = findobject(id);
    if (actor)
      Animationmodule.playframe({ root: getMapLayerNode(), ...DEPARTURE_EFFECT, position: cellToPixels(actor.grid) });
  },

  [SM.HEROLOGON_OK]: (message) => {
    const [loyalty] = message.body.split('\\');
    if (loyalty) Config.g_HeroLoyalPoint = loyalty;
    EventMgr.raiseEvent('HEROCALL_OK', [message, message.body]);
    updateHeroWindows();
  },
  /** When the hero is called back, his windows close. After a lost connection they stay open and wait for him. */
  [SM.HEROLOGOUT_OK]: () => {
    clearHero();
    for (const name of ['HeroWin', 'HeroBagWin'] as const) Config.MainScene?.closeWindow(name);
    closePickerFor(SHOW_SCREEN_TYPE.HERO);
  },

  [SM.HEROABILITY]: ({ record: id, body: ability }) => setHeroAbility(id, ability),
  [SM.HEROSUBABILITY]: ({ record, param, tag, series }) => {
    Object.assign(Config, {
      g_nHeroHitPoint: _LOBYTE(param),
      g_nHeroSpeedPoint: _HIBYTE(param),
      g_nHeroAntiPoison: _LOBYTE(tag),
      g_nHeroPoisonRecover: _HIBYTE(tag),
      g_nHeroHealthRecover: _LOBYTE(series),
      g_nHeroSpellRecover: _HIBYTE(series),
      g_nHeroAntiMagic: _LOBYTE(record),
    });
  },
  [SM.HEROLOYAL]: ({ record: id, body: loyalty }) => {
    if (Config.g_myHero?.id !== id) return;
    Config.g_HeroLoyalPoint = loyalty;
    updateHeroWindows();
  },
  [SM.HEROANGERVALUE]: onlyWithHero(({ param: AngryValue, tag: AngryValueMax }) => {
    if (Config.g_myHero) Object.assign(Config.g_myHero, { AngryValue, AngryValueMax });
    EventMgr.raiseEvent('UPDATE_ANGRYVALUE');
  }),
  [SM.HEROLEVELUP]: () => {
    const { g_myHero: hero } = Config;
    if (!hero?.m_Abil) return;
    levelup(hero.id);
    updateHeroWindows();
  },
  [SM.HEROWINEXP]: ({ record: experience, series: kind }) => {
    const ability = Config.g_myHero?.m_Abil;
    if (ability && kind === 0) ability.Exp = experience >>> 0;
    updateHeroWindows();
  },
  [SM.HEROWEIGHTCHANGED]: ({ record: Weight, param: WearWeight, tag: HandWeight }) => {
    const ability = Config.g_myHero?.m_Abil;
    if (ability) Object.assign(ability, { Weight, WearWeight, HandWeight });
    updateHeroWindows();
  },

  [SM.SENDMYHEROMAGIC]: ({ body: skills }) => {
    Config.g_HeroMagicList = skills;
    updateSkillWindow();
  },
  [SM.HEROADDMAGIC]: onlyWithHero(({ body: skill }) => {
    Config.g_HeroMagicList.push(skill);
    updateSkillWindow();
  }),
  [SM.HERODELMAGIC]: onlyWithHero(({ record: id }) => {
    Config.g_HeroMagicList = Config.g_HeroMagicList.filter(({ Def }) => Def.wMagicId !== id);
    updateSkillWindow();
  }),
  [SM.HEROMAGIC_LVEXP]: onlyWithHero(({ record: id, param, tag, series }) => {
    const skill = findSkill(id);
    if (!skill) return;
    Object.assign(skill, { Level: _LOBYTE(param), CurTrain: _MAKELONG(tag, series) });
    updateSkillWindow();
  }),
};
