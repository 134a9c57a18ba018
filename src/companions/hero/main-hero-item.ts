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
import { type Animation, Animationmodule } from '../../res/animation/animation-module';
import { companionOrders } from '../../scene/hud/companion-orders';
import { sendSay } from '../../scene/net/requests';
import { ObjectManage } from '../../world/registry/object-manage';
import { ArmyNews } from '../generals/army-news';
import { mainHeroItemLayout } from './main-hero-item.layout';

const FULL = 'poweMax';
const READY = 'heroatt';
const STATES = ['休息', '跟随', '攻击'];

const share = (value: number, most: number) => (most > 0 ? value / most : 0);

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

  readonly onClickCallBtn = companionOrders.call;
  readonly heroLock = companionOrders.heroLock;

  protected override onLoad() {
    this.node.add(ArmyNews);
    this.listen('HEROCALL_OK', (answer) => this.heroCall(answer));
    this.listen('HEROEXIT_OK', () => this.heroExit());
    this.listen('UPDATE_HERO_INFO', (ability) => this.UpdateHeroInfo(ability));
    this.listen('UPDATE_ANGRYVALUE', () => this.UpdateAngryValue());
    this.listen('HEROSTATE', (line) => this.heroState(line));
    // The player enters the world again. If his hero is with him, the server announces the hero again.
    this.listen('CREATE_PLAYER', () => this.heroExit());
  }

  // ---- buttons

  /** The next tap on the map chooses the place to guard. */
  heroGuard() {
    if (!Config.g_myHero) return;
    logFailure('点击选择英雄守护的区域！');
    Config.g_HeroGuardOn = true;
  }

  onClickRestBtn() {
    send(sendSay('@RestHero'));
  }

  onClickBag() {
    Config.MainScene?.toggle('HeroBagWin');
  }

  onClickHead() {
    Config.MainScene?.toggle('HeroWin');
  }

  // ---- news

  private heroCall([, text]: GameEvents['HEROCALL_OK']) {
    const [loyalty = '', name = ''] = text.split('\\');
    this.openNode.active = true;
    this.heroName.text = name;
    this.heroLoyal.text = loyalty;
    const { g_myHero: hero } = Config;
    // This message may come before the hero's actor exists.
    if (hero)
      ObjectManage.putTask(hero.id, ({ humLook }) => {
        if (humLook) this.showHead(humLook.btGender);
      });
    this.heroHeadSprite.grey = false;
    if (hero?.m_Abil) this.heroLevel.text = `${hero.m_Abil.Level}`;
    this.powerProgressBar.progress = 0;
  }

  private showHead(gender: number) {
    this.heroHeadSprite.need(Sprite).image = `HeroWin/herohead${gender === 0 ? 0 : 1}.png`;
  }

  private heroExit() {
    this.openNode.active = false;
    for (const name of [FULL, READY]) Animationmodule.removeAniname(name);
  }

  private UpdateHeroInfo({ Level, Exp, MaxExp, HP, MaxHP, MP, MaxMP }: TAbility) {
    if (!this.openNode.active) return;
    this.heroLevel.text = `${Level}`;
    this.expProgressBar.progress = share(Exp, MaxExp);
    this.hpProgressBar.progress = share(HP, MaxHP);
    this.mpProgressBar.progress = share(MP, MaxMP);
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
    const isNegative = fullness < 0;
    this.powerProgressBar.progress = fullness;
    if (!isFull) {
      Animationmodule.removeAniname(FULL);
      if (!isNegative) Animationmodule.removeAniname(READY);
      return;
    }
    const burn = { path: 'Animation/hero_power/', start: 1, end: 6, time: 100, position: { x: -31, y: 0 } };
    this.playOnce(this.powerProgressBar.node, FULL, burn);
    const jointAttackButton = Config.CurScene?.UIMain?.find('typeH5/chat_node/heroatt_btn');
    if (!jointAttackButton) return;
    const glow = { path: 'Animation/mouse_click/', start: 20, end: 31, time: 100, position: { x: -1, y: -3 } };
    const ani = this.playOnce(jointAttackButton, READY, glow);
    if (ani) ani.node.scale = 0.6;
  }

  private playOnce(root: Node, name: string, clip: Omit<Animation, 'root'>) {
    if (Animationmodule.hasAni(root, name)) return undefined;
    const ani = Animationmodule.playframe({ root, ...clip });
    if (ani) ani.name = name;
    return ani;
  }

  private heroState(line: string) {
    const state = STATES.findIndex((word) => line.includes(word));
    if (state >= 0) this.herostate_btn1.node.need(Sprite).image = `GameScene/herostate_btn${state + 1}.png`;
  }
}

export const mainHeroItem = prefab('prefab/MainHeroItem', mainHeroItemLayout, MainHeroItem);
