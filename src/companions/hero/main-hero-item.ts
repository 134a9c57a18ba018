import { Config } from '../../defs/config';
import type { TAbility } from '../../defs/records/ability';
import type { Button } from '../../engine/controls/button';
import type { ProgressBar } from '../../engine/controls/progress-bar';
import type { GameEvents } from '../../engine/event-bus';
import { Sprite } from '../../engine/pictures/sprite';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { logFailure } from '../../items/messages';
import { send } from '../../net/send';
import { Animationmodule, type AnimationSpec } from '../../res/animation/animation-module';
import { companionOrders } from '../../scene/hud/companion-orders';
import { sendSay } from '../../scene/net/requests';
import { ObjectManage } from '../../world/registry/object-manage';
import { ArmyTracker } from '../generals/army-tracker';
import { mainHeroItemLayout } from './main-hero-item.layout';

/** Names of the animations that show that the hero's anger is full. */
const FULL_ANGER_ANIMATION = 'poweMax';
const JOINT_ATTACK_ANIMATION = 'heroatt';
/** What a hero can do: rest, follow or attack. */
const HERO_STATES = ['休息', '跟随', '攻击'];

const fractionOf = (value: number, max: number) => (max > 0 ? value / max : 0);

/** The panel of the hero on the main screen, with the buttons for his orders. Hidden while the player has no hero. */
export class MainHeroItem extends Component {
  declare readonly openNode: Node;
  declare readonly heroName: Label;
  declare readonly heroLevel: Label;
  declare readonly heroLoyal: Label;
  declare readonly heroHp: Label;
  declare readonly heroMp: Label;
  declare readonly heroHeadSprite: Node;
  declare readonly hpProgressBar: ProgressBar;
  declare readonly mpProgressBar: ProgressBar;
  declare readonly expProgressBar: ProgressBar;
  declare readonly powerProgressBar: ProgressBar;
  declare readonly herostate_btn1: Button;

  readonly onClickCallBtn = companionOrders.callOrDismiss;
  readonly heroLock = companionOrders.heroLock;

  /** Keeps the hero's panel on the main screen up to date. */
  protected override onLoad() {
    // It keeps track of the player's generals, and needs a node that is always there, like this panel.
    this.node.addComponent(ArmyTracker);
    this.listen('HEROCALL_OK', (answer) => this.heroCall(answer));
    this.listen('HEROEXIT_OK', () => this.heroExit());
    this.listen('UPDATE_HERO_INFO', (ability) => this.UpdateHeroInfo(ability));
    this.listen('UPDATE_ANGRYVALUE', () => this.UpdateAngryValue());
    this.listen('HEROSTATE', (message) => this.heroState(message));
    // The player enters the world again. If his hero is with him, the server announces the hero again.
    this.listen('CREATE_PLAYER', () => this.heroExit());
  }

  // ---- buttons

  /** Lets the player choose a place for the hero to guard, with his next tap on the map. */
  heroGuard() {
    if (!Config.g_myHero) return;
    // The hint is a red line in the game log, although nothing has failed.
    logFailure('点击选择英雄守护的区域！');
    Config.g_HeroGuardOn = true;
  }

  /** Tells the hero to change to his next state: rest, follow or attack. */
  onClickRestBtn() {
    send(sendSay('@RestHero'));
  }

  onClickBag() {
    Config.MainScene?.toggle('HeroBagWin');
  }

  onClickHead() {
    Config.MainScene?.toggle('HeroWin');
  }

  // ---- messages about the hero

  /** Called when the hero has come: shows the panel. */
  private heroCall([, text]: GameEvents['HEROCALL_OK']) {
    const [loyalty = '', name = ''] = text.split('\\');
    this.openNode.active = true;
    this.heroName.text = name;
    this.heroLoyal.text = loyalty;
    const { g_myHero: hero } = Config;
    // This message may come before the hero's actor exists.
    if (hero)
      ObjectManage.putTask(hero.id, ({ playerLook }) => {
        if (playerLook) this.showHead(playerLook.btGender);
      });
    this.heroHeadSprite.grey = false;
    if (hero?.m_Abil) this.heroLevel.text = `${hero.m_Abil.Level}`;
    this.powerProgressBar.progress = 0;
  }

  private showHead(gender: number) {
    this.heroHeadSprite.ensureComponent(Sprite).image = `HeroWin/herohead${gender === 0 ? 0 : 1}.png`;
  }

  /** Called when the hero has gone: hides the panel. */
  private heroExit() {
    this.openNode.active = false;
    for (const name of [FULL_ANGER_ANIMATION, JOINT_ATTACK_ANIMATION]) Animationmodule.removeAniname(name);
  }

  /** Shows the hero's level, experience, health, magic and loyalty. */
  private UpdateHeroInfo({ Level, Exp, MaxExp, HP, MaxHP, MP, MaxMP }: TAbility) {
    if (!this.openNode.active) return;
    this.heroLevel.text = `${Level}`;
    this.expProgressBar.progress = fractionOf(Exp, MaxExp);
    this.hpProgressBar.progress = fractionOf(HP, MaxHP);
    this.mpProgressBar.progress = fractionOf(MP, MaxMP);
    const isDead = HP <= 0 || Config.g_myHero?.is_die;
    this.heroHp.text = `${isDead ? 0 : HP}/${MaxHP}`;
    this.heroMp.text = `${Math.max(0, MP)}/${MaxMP}`;
    if (isDead) this.heroHeadSprite.grey = true;
    this.heroLoyal.text = `${Config.g_HeroLoyalPoint}`;
  }

  /** When the hero's anger is full, its bar burns and the button for the joint attack glows. */
  private UpdateAngryValue() {
    const { AngryValue = 0, AngryValueMax = 0 } = Config.g_myHero ?? {};
    // Not a number while both values are 0.
    const fullness = AngryValue / AngryValueMax;
    const isFull = fullness >= 1;
    // Messages have no negative values so far. With one, the button would keep its glow.
    const isNegative = fullness < 0;
    this.powerProgressBar.progress = fullness;
    if (!isFull) {
      Animationmodule.removeAniname(FULL_ANGER_ANIMATION);
      if (!isNegative) Animationmodule.removeAniname(JOINT_ATTACK_ANIMATION);
      return;
    }
    const flames = { path: 'Animation/hero_power/', start: 1, end: 6, time: 100, position: { x: -31, y: 0 } };
    this.playOnce(this.powerProgressBar.node, FULL_ANGER_ANIMATION, flames);
    const jointAttackButton = Config.CurScene?.UIMain?.find('typeH5/chat_node/heroatt_btn');
    if (!jointAttackButton) return;
    const glow = { path: 'Animation/mouse_click/', start: 20, end: 31, time: 100, position: { x: -1, y: -3 } };
    const ani = this.playOnce(jointAttackButton, JOINT_ATTACK_ANIMATION, glow);
    if (ani) ani.node.scale = 0.6;
  }

  /** Plays an animation on a node, unless it is playing already. */
  private playOnce(root: Node, name: string, clip: Omit<AnimationSpec, 'root'>) {
    if (Animationmodule.hasAni(root, name)) return undefined;
    const ani = Animationmodule.playframe({ root, ...clip });
    if (ani) ani.name = name;
    return ani;
  }

  /** Shows the hero's new state on its button. `message` is the server's line for the chat. */
  private heroState(message: string) {
    const stateIndex = HERO_STATES.findIndex((state) => message.includes(state));
    if (stateIndex >= 0)
      this.herostate_btn1.node.ensureComponent(Sprite).image = `GameScene/herostate_btn${stateIndex + 1}.png`;
  }
}

export const mainHeroItem = prefab('prefab/MainHeroItem', mainHeroItemLayout, MainHeroItem);
