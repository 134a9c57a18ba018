import type { Toggle, ToggleGroup } from '../../engine/controls/toggle';
import { appEvents } from '../../engine/device/app-events';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { Animationmodule } from '../../res/animation/animation-module';
import { GameWindow, tabs, windowFrame } from '../../ui/kit/index';
import type { WindowDefinition } from '../../ui/windows';
import { saveRoleSettings } from '../settings/role-settings';
import { generalTab } from './general';
import { pickUpTab } from './pick-up';
import { type Profession, professionTab } from './profession';
import { protectionTab } from './protection';

const tabPosition = { at: [0, -38] } as const;

const mainAuxiliaryLayout = windowFrame('MainAuxiliary', { title: '辅助设置', size: [780, 510] }, [
  tabs('tog_Container', ['常规', '职业', '保护', '拾取'], [-160, 184], 'changeView', { width: 102 }),
  { ...tabPosition, name: 'General', prefab: generalTab },
  { ...tabPosition, name: 'Profession', prefab: professionTab, hidden: true, bind: 'rules' },
  { ...tabPosition, name: 'Protection', prefab: protectionTab, hidden: true },
  { ...tabPosition, name: 'PickUp', prefab: pickUpTab, hidden: true },
  { name: 'dropDownArrow', at: [0, -228], size: [40, 30], hidden: true, bind: 'dropDownArrow' },
]);

/** The arrow disappears when the player has scrolled this far. */
const ARROW_HIDE_OFFSET = 50;
const TAB_NAMES = ['General', 'Profession', 'Protection', 'PickUp'];

/** The assistant's window: settings for display and automatic play. They are saved when it is hidden or destroyed. */
export class MainAuxiliary extends GameWindow {
  declare readonly tog_Container: ToggleGroup;
  declare readonly rules: Profession;
  declare readonly dropDownArrow: Node;

  /** Saves the settings also when the page is hidden: the player may close it while this window is open. */
  protected override onLoad() {
    this.whenDestroyed(appEvents.on('hide', saveRoleSettings));
  }

  /** Shows the tab that the player has chosen. */
  changeView(_tab: Toggle, index: number) {
    this.rules.view.scrollToTop();
    for (const name of TAB_NAMES) {
      const view: Node | null = this.node.child(name);
      if (view) view.active = name === TAB_NAMES[index];
    }
  }

  /** Plays the arrow that tells the player to scroll down. */
  protected override start() {
    Animationmodule.playframe({
      root: this.dropDownArrow,
      path: 'Animation/dropDownArrow/',
      start: 1,
      end: 10,
      time: 100,
    });
  }

  /** Shows by an arrow that there are more rules below, until the player has scrolled down. */
  protected override update() {
    const { node, view } = this.rules;
    this.dropDownArrow.active = node.active && view.offset.y < ARROW_HIDE_OFFSET;
  }

  protected override onDisable() {
    saveRoleSettings();
  }

  /** Hides the window. The next time it opens on its first tab. */
  override close() {
    this.node.child('SetingItem')?.destroy();
    this.node.child('SetingPickUp')?.destroy();
    this.tog_Container.selectedIndex = 0;
    this.node.active = false;
  }
}

export const mainAuxiliary: WindowDefinition = {
  prefab: prefab('prefab/Auxiliary/MainAuxiliary', mainAuxiliaryLayout, MainAuxiliary),
  hidesOnClose: true,
  ignoresQuickPresses: true,
  buttons: ['btn_set', 'pc_set'],
  key: 'KeyI',
};
