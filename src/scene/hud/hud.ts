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

const ROCKER_NAMES = ['SingleRocker', 'DoubleRocker'] as const;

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
  /** Whether all panels are shown, not only those for a fight. */
  private is_cls = true;

  get btn_lock() {
    return this.quickButtons.btn_lock.node;
  }

  get drugBar() {
    return (Config.g_isOnWindows ? this.desktopBar : this.touchBar).drugBar;
  }

  protected override onLoad() {
    // Tells the player what he has gained.
    this.node.addComponent(Growth);
    this.listen('SWITCH_ROCKER', (isLoaded) => this.switchSingleOrDoubleRocker(isLoaded));
    this.addFeaturePanels();
  }

  /** Adds the panels of other features: joysticks, chat, the hero and the lower bar of the alternate set. */
  private addFeaturePanels() {
    const addPanel = (parent: Node, path: string, index?: number) => {
      const panel = prefabs.get(path)?.instantiate();
      return panel && parent.addChild(panel, index);
    };
    const { touchBar, desktopBar, typeH5 } = this;
    this.MainHeroItem = addPanel(this.node, 'prefab/MainHeroItem', this.role_head.siblingIndex);
    if (Config.g_isOnWindows) {
      const chat = addPanel(desktopBar.chatContentPCNode, 'prefab/ChatPC');
      desktopBar.chat.active = chat !== undefined;
    } else if (Config.isAlt) addPanel(this.mainBottomNode, 'prefab/MainBottomMode');
    else {
      addPanel(touchBar.chatContentNode, 'prefab/MainChatItem');
      // Below all buttons.
      for (const name of ROCKER_NAMES) addPanel(typeH5, `prefab/${name}`, 0);
    }
  }

  /**
   * Shows one joystick or two. After the settings were loaded (`isLoaded`), `doubleRocker` decides, which may be the
   * server's default. After a change by the player, his own choice `doubleRockerLoaction` does.
   */
  private switchSingleOrDoubleRocker(isLoaded: true | undefined) {
    const { doubleRocker, doubleRockerLoaction } = Config.GlobalCfglist;
    const isDouble = Boolean(isLoaded ? doubleRocker : doubleRockerLoaction);
    const parent = Config.isAlt ? this.mainBottomNode.child('MainBottomMode') : this.typeH5;
    for (const name of ROCKER_NAMES) {
      const rocker = parent?.child(name);
      const isChosen = name === (isDouble ? 'DoubleRocker' : 'SingleRocker');
      if (rocker) rocker.active = isChosen;
    }
    if (isDouble) EventMgr.raiseEvent('UPDATEROCKER');
  }

  /** Hides the panels that the player does not need in a fight, or shows them again. */
  onClickCleanUI() {
    const isShown = !this.is_cls;
    this.is_cls = isShown;
    this.cleanUIBtn.node.ensureComponent(Sprite).image = `GameScene/head_${isShown ? 'hide' : 'show'}.png`;
    if (isShown) EventMgr.raiseEvent('HEAD_SHOW');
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
    // The alternate set never shows these two.
    if (!Config.isAlt) panels.push(touchBar.node, RankButton.node);
    for (const panel of panels) if (panel) panel.active = isShown;
  }
}

export const hud = prefab('prefab/hud/Hud', hudLayout, Hud);
