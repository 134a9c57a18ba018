import { Config } from '../../defs/config';
import type { Button } from '../../engine/controls/button';
import { EventMgr } from '../../engine/event-bus';
import { Sprite } from '../../engine/pictures/sprite';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab, prefabs } from '../../engine/tree/prefab';
import type { MainTopMiniMap } from '../maps/main-top-mini-map';
import type { SimpleScreen } from '../target-box/nearby-panel';
import type { DesktopBar } from './desktop-bar';
import { Growth } from './growth';
import { hudLayout } from './hud.layout';
import type { QuickButtons } from './quick-buttons';
import type { ServerButtons } from './server-buttons';
import type { TouchBar } from './touch-bar';

const ROCKERS = ['SingleRocker', 'DoubleRocker'] as const;

/** The panels and buttons that are always on the screen. */
export class Hud extends Component {
  declare readonly typeH5: Node;
  declare readonly touchBar: TouchBar;
  declare readonly desktopBar: DesktopBar;
  declare readonly quickButtons: QuickButtons;
  declare readonly mainBottomNode: Node;
  declare readonly RankButton: Button;
  declare readonly panel_node: ServerButtons;
  declare readonly MainTopMiniMap: MainTopMiniMap;
  declare readonly role_head: Node;
  declare readonly SimpleScreen: SimpleScreen;
  declare readonly cleanUIBtn: Button;
  private MainHeroItem: Node | undefined;
  private is_cls = true;

  get btn_lock() {
    return this.quickButtons.btn_lock.node;
  }

  get drugBar() {
    return (Config.g_isOnWindows ? this.desktopBar : this.touchBar).drugBar;
  }

  protected override onLoad() {
    this.node.add(Growth);
    this.listen('SWITCH_ROCKER', (isLoaded) => this.switchSingleOrDoubleRocker(isLoaded));
    this.addPanes();
  }

  /** What other features bring: joysticks, chat, the hero and the lower bar of the alternate set. */
  private addPanes() {
    const add = (home: Node, path: string, index?: number) => {
      const pane = prefabs.get(path)?.make();
      return pane && home.addChild(pane, index);
    };
    const { touchBar, desktopBar, typeH5 } = this;
    this.MainHeroItem = add(this.node, 'prefab/MainHeroItem', this.role_head.siblingIndex);
    if (Config.g_isOnWindows) {
      const chat = add(desktopBar.chatContentPCNode, 'prefab/ChatPC');
      desktopBar.chat.active = chat !== undefined;
    } else if (Config.isAlt) add(this.mainBottomNode, 'prefab/MainBottomMode');
    else {
      add(touchBar.chatContentNode, 'prefab/MainChatItem');
      // Below all buttons.
      for (const name of ROCKERS) add(typeH5, `prefab/${name}`, 0);
    }
  }

  /** Shows the single or the double joystick. `isLoaded`: settings were loaded, not changed by the player. */
  private switchSingleOrDoubleRocker(isLoaded: true | undefined) {
    const { doubleRocker, doubleRockerLoaction } = Config.GlobalCfglist;
    const isDouble = Boolean(isLoaded ? doubleRocker : doubleRockerLoaction);
    const home = Config.isAlt ? this.mainBottomNode.child('MainBottomMode') : this.typeH5;
    for (const name of ROCKERS) {
      const rocker = home?.child(name);
      const isChosen = name === (isDouble ? 'DoubleRocker' : 'SingleRocker');
      if (rocker) rocker.active = isChosen;
    }
    if (isDouble) EventMgr.raiseEvent('UPDATEROCKER');
  }

  /** Clears the view of what the player does not need in a fight, or brings it back. */
  onClickCleanUI() {
    const on = !this.is_cls;
    this.is_cls = on;
    this.cleanUIBtn.node.need(Sprite).image = `GameScene/head_${on ? 'hide' : 'show'}.png`;
    if (on) EventMgr.raiseEvent('HEAD_SHOW');
    const { touchBar, desktopBar, quickButtons, RankButton } = this;
    const panels = [
      this.role_head,
      this.panel_node.node,
      this.MainTopMiniMap.node,
      this.MainHeroItem,
      this.SimpleScreen.node,
      quickButtons.node,
      touchBar.attackMode.node,
      desktopBar.attackMode.node,
    ];
    if (!Config.isAlt) panels.push(touchBar.node, RankButton.node);
    for (const panel of panels) if (panel) panel.active = on;
  }
}

export const hud = prefab('prefab/hud/Hud', hudLayout, Hud);
