import { Config } from '../../defs/config';
import { Button } from '../../engine/controls/button';
import { Sprite } from '../../engine/pictures/sprite';
import { Component } from '../../engine/tree/component';
import { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { sendQFCMD } from '../../net/requests';
import { send } from '../../net/send';
import { Animationmodule } from '../../res/animation/animation-module';
import { group, imageButton, picture } from '../../ui/kit/index';
import { SendGameMainBtnMsg } from '../net/script-command';
import { type CallButton, callButton } from './call-button';

/** Name and picture of each button, by the server's number. The shop's button has no command: it opens a window. */
const TOP_BUTTONS = [
  ['btn_vip', 'GameScene/btn_vip'],
  ['bnt_game_fl', 'GameScene/btn_fuli'],
  ['bnt_bysc', 'GameScene/btn_shop'],
  ['bnt_game_hd', 'GameScene/btn_active'],
  ['bnt_shop', 'GameScene/btn_shagnc'],
  ['btn_rank_list', 'GameScene/btn_new'],
  ['bnt_chongzi', 'GameScene/btn_recherage'],
  ['bnt_new_user', 'GameScene/btn_new_user'],
  ['btn_recharge_reward', 'GameScene/btn_recharge_first'],
  ['onLine', 'GameScene/btn_online'],
] as const;
const TOP_GLOW = { path: 'Animation/halo/', start: 0, end: 7 };

/** Name and picture of each button from number 10 on, and the picture folder of the glow around it. */
const SIDE_BUTTONS = [
  ['btn_other1', 'GameScene/xshd1', 'otherActivity'],
  ['btn_other2', 'GameScene/zchb1', 'otherRedPack'],
  ['btn_other3', 'GameScene/cz1', 'otherChongzhi'],
  ['btn_other4', 'GameScene/btn_active', 'halo/otherBoss'],
  ['btn_other5', 'targetBox/zhl1', 'otherSummon'],
] as const;

const BUTTON_COMMANDS = new Map(Object.entries({ ...Config.g_GameMainBtnResList, ...Config.g_GameMainOtherBtns }));

const BUTTONS_PER_ROW = 5;
const BUTTON_SPACING = { x: 60, y: 62 };

/** Buttons that the server can switch on, such as the one for the shop, and an arrow that folds them away. */
const serverButtonsLayout = group('panel_node', [
  {
    name: 'bnt_show',
    at: [-206, -34],
    size: [24, 40],
    onClick: 'onBtnShow',
    children: [picture('arrow', 'GameScene/map_showbtn1', 0, 0, { bind: 'arrow' })],
  },
  group(
    'btn_list',
    [
      ...TOP_BUTTONS.map(([name, image]) => imageButton(name, image, 0, 0, { onClick: 'onFunBtn' })),
      ...SIDE_BUTTONS.map(([name, image]) => imageButton(name, image, 0, 0, { onClick: 'onFunBtn', hidden: true })),
    ],
    { at: [-250, -34], bind: 'btn_list' },
  ),
  {
    name: 'herocall_btn',
    prefab: callButton,
    at: [-220, -168],
    // On phones, this button is in the lower bar of the alternate set.
    alternate: { hidden: true },
    desktop: { at: [-34, -168], hidden: false },
    bind: 'callButton',
  },
]);

/** What a message about a button switches on or off: its glow, or the button itself. */
const CHANGE = { glow: 0, presence: 1 };

/** Buttons whose presence and meaning the server decides. */
export class ServerButtons extends Component {
  declare readonly arrow: Node;
  declare readonly btn_list: Node;
  declare readonly callButton: CallButton;

  /** The server decides which of these buttons are there. Each of the two groups has an event for changes. */
  protected override onLoad() {
    // The server's configuration tells which buttons are there at first.
    for (const [index, flag] of Config.g_eventBtn.slice(0, TOP_BUTTONS.length).entries())
      this.setShown(index, flag !== 0);
    for (const [index, flag] of (Config.g_otherBtn ?? []).slice(0, SIDE_BUTTONS.length).entries())
      this.setShown(TOP_BUTTONS.length + index, Boolean(flag));
    this.listen('TOPEFFECT', (change) => this.applyChange(change, 0, TOP_BUTTONS.length));
    this.listen('OTHERBTNHANDLER', (change) =>
      this.applyChange(change, TOP_BUTTONS.length, TOP_BUTTONS.length + SIDE_BUTTONS.length),
    );
    // On the desktop and in the alternate set, the layout decides whether this panel has the call button.
    if (!Config.g_isOnWindows && !Config.isAlt) {
      this.listen('SHOW_BTNHERO', () => this.updateCallButton());
      this.updateCallButton();
    }
    this.layOutButtons();
  }

  /** Shows the button that calls the generals, unless the server has heroes: their button is at the lower edge. */
  private updateCallButton() {
    this.callButton.node.active = !Config.g_ClientConfig.DOpenHeroButton;
  }

  /** Folds the buttons away, or shows them again. */
  onBtnShow() {
    const isShown = !this.btn_list.active;
    this.btn_list.active = isShown;
    // The arrow points to where the buttons would go.
    this.arrow.scaleX = isShown ? 1 : -1;
  }

  /** Tells the server's scripts which button was pressed. */
  onFunBtn({ name }: Node) {
    const command = BUTTON_COMMANDS.get(name);
    if (command) SendGameMainBtnMsg(command);
  }

  /** Switches a button or its glow, if its index is from `firstIndex` to before `endIndex`. */
  private applyChange([index, flag, change]: readonly [number, number, number], firstIndex: number, endIndex: number) {
    if (index < firstIndex || index >= endIndex) return;
    if (change === CHANGE.presence) this.setShown(index, flag === 1);
    if (change === CHANGE.glow) this.setGlow(index, Boolean(flag));
  }

  /** Shows or hides a button of the server. */
  private setShown(index: number, isShown: boolean) {
    const node = this.btn_list.children[index];
    if (!node) return;
    node.active = isShown;
    this.layOutButtons();
  }

  /** Arranges the visible buttons in rows from right to left, without gaps. */
  private layOutButtons() {
    const visibleButtons = this.btn_list.children.filter(({ active }) => active);
    for (const [index, node] of visibleButtons.entries()) {
      const column = index % BUTTONS_PER_ROW;
      const row = Math.floor(index / BUTTONS_PER_ROW);
      node.setPosition(-BUTTON_SPACING.x * (0.5 + column), -BUTTON_SPACING.y * row);
    }
  }

  /** Begins or ends the glow around a button. */
  private setGlow(index: number, isGlowing: boolean) {
    const node = this.btn_list.children[index];
    if (!node || Animationmodule.hasAni(node, node.name) === isGlowing) return;
    if (!isGlowing) return Animationmodule.removeAniname(node.name);
    const [, , glowFolder] = SIDE_BUTTONS[index - TOP_BUTTONS.length] ?? [];
    const glow = glowFolder ? { path: `Animation/${glowFolder}/`, start: 0, end: 8 } : TOP_GLOW;
    const ani = Animationmodule.playframe({ root: node, ...glow, time: 100 });
    if (!ani) return;
    ani.name = node.name;
    // The animation's own request waits behind all that the map loads. With its pictures loaded, `loadPictures` starts it now.
    Animationmodule.preload(glow, () => ani.loadPictures());
  }
}

export const serverButtons = prefab('prefab/hud/ServerButtons', serverButtonsLayout, ServerButtons);

/** Whether the server offers a function. A function that its configuration doesn't mention is offered. */
export const isFunctionOffered = (name: string) => Number(Config.g_GameConfigWEB?.funActivity?.fun?.[name] ?? 1) !== 0;

/** The server's names for what the buttons of the menu open. */
const FUNCTION_NAMES = { btn_jiaoyi: 'jiaoYi', btn_hanghui: 'hangHui', btn_set: 'sheZhi', btn_baitan: 'baiTan' };
const BUTTON_SIZE = 53;

/** Hides the buttons of the menu that the server doesn't offer, and adds the server's own buttons. */
export function adaptMenuToServer(menu: Node) {
  for (const [buttonName, functionName] of Object.entries(FUNCTION_NAMES)) {
    const node = menu.child(buttonName);
    if (node) node.active = isFunctionOffered(functionName);
  }
  for (const { dsp: displayFlag = 0, picPath = '', cmd = '' } of Config.g_GameConfigWEB?.h5NEWButtons ?? []) {
    if (Number(displayFlag) === 0) continue;
    const node = new Node('btn_server');
    node.setSize(BUTTON_SIZE, BUTTON_SIZE);
    node.addComponent(Sprite).setup({ image: picPath });
    node.addComponent(Button);
    node.on('touch-start', ({ isStray }) => {
      if (!isStray) send(sendQFCMD(cmd));
    });
    menu.addChild(node);
  }
}
