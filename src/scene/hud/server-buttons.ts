import { Config } from '../../defs/config';
import { Button } from '../../engine/controls/button';
import { Sprite } from '../../engine/pictures/sprite';
import { Component } from '../../engine/tree/component';
import { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { sendQFCMD } from '../../net/requests';
import { send } from '../../net/send';
import { Animationmodule } from '../../res/animation/animation-module';
import { button, group, picture } from '../../ui/kit/index';
import { SendGameMainBtnMsg } from '../net/script-command';
import { type CallButton, callButton } from './call-button';

/** Name and picture of each button, by the server's number. The shop's button has no command: it opens a window. */
const TOP = [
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
const SIDE = [
  ['btn_other1', 'GameScene/xshd1', 'otherActivity'],
  ['btn_other2', 'GameScene/zchb1', 'otherRedPack'],
  ['btn_other3', 'GameScene/cz1', 'otherChongzhi'],
  ['btn_other4', 'GameScene/btn_active', 'halo/otherBoss'],
  ['btn_other5', 'targetBox/zhl1', 'otherSummon'],
] as const;

const COMMANDS = new Map(Object.entries({ ...Config.g_GameMainBtnResList, ...Config.g_GameMainOtherBtns }));

const IN_ROW = 5;
const STEP = { x: 60, y: 62 };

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
      ...TOP.map(([name, image]) => button(name, image, 0, 0, { onClick: 'onFunBtn' })),
      ...SIDE.map(([name, image]) => button(name, image, 0, 0, { onClick: 'onFunBtn', hidden: true })),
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

/** Whether a message about a button switches its glow (0) or the button itself (1) on or off. */
const KIND = { glow: 0, presence: 1 };

/** Buttons whose presence and meaning the server decides. */
export class ServerButtons extends Component {
  declare readonly arrow: Node;
  declare readonly btn_list: Node;
  declare readonly callButton: CallButton;

  protected override onLoad() {
    for (const [index, flag] of Config.g_eventBtn.slice(0, TOP.length).entries()) this.show(index, flag !== 0);
    for (const [index, flag] of (Config.g_otherBtn ?? []).slice(0, SIDE.length).entries())
      this.show(TOP.length + index, Boolean(flag));
    this.listen('TOPEFFECT', (news) => this.hearOf(news, 0, TOP.length));
    this.listen('OTHERBTNHANDLER', (news) => this.hearOf(news, TOP.length, TOP.length + SIDE.length));
    if (!Config.g_isOnWindows && !Config.isAlt) {
      this.listen('SHOW_BTNHERO', () => this.showCall());
      this.showCall();
    }
    this.arrange();
  }

  /** Shows the call button, unless the server has heroes: then it is at the lower edge. */
  private showCall() {
    this.callButton.node.active = !Config.g_ClientConfig.DOpenHeroButton;
  }

  onBtnShow() {
    const isShown = !this.btn_list.active;
    this.btn_list.active = isShown;
    // The arrow points to where the buttons would go.
    this.arrow.scaleX = isShown ? 1 : -1;
  }

  onFunBtn({ name }: Node) {
    const command = COMMANDS.get(name);
    if (command) SendGameMainBtnMsg(command);
  }

  private hearOf([number, on, kind]: readonly [number, number, number], first: number, end: number) {
    if (number < first || number >= end) return;
    if (kind === KIND.presence) this.show(number, on === 1);
    if (kind === KIND.glow) this.setGlow(number, Boolean(on));
  }

  private show(number: number, on: boolean) {
    const node = this.btn_list.children[number];
    if (!node) return;
    node.active = on;
    this.arrange();
  }

  /** Rows from right to left, without gaps. */
  private arrange() {
    const shown = this.btn_list.children.filter(({ active }) => active);
    for (const [index, node] of shown.entries()) {
      const column = index % IN_ROW;
      const row = Math.floor(index / IN_ROW);
      node.setPosition(-STEP.x * (0.5 + column), -STEP.y * row);
    }
  }

  private setGlow(number: number, on: boolean) {
    const node = this.btn_list.children[number];
    if (!node || Animationmodule.hasAni(node, node.name) === on) return;
    if (!on) return Animationmodule.removeAniname(node.name);
    const [, , folder] = SIDE[number - TOP.length] ?? [];
    const glow = folder ? { path: `Animation/${folder}/`, start: 0, end: 8 } : TOP_GLOW;
    const ani = Animationmodule.playframe({ root: node, ...glow, time: 100 });
    if (!ani) return;
    ani.name = node.name;
    // The animation's own request waits behind all that the map loads. With its pictures loaded, `fetch` starts it now.
    Animationmodule.prepare(glow, () => ani.fetch());
  }
}

export const serverButtons = prefab('prefab/hud/ServerButtons', serverButtonsLayout, ServerButtons);

/** Whether the server offers a function. A function that its configuration doesn't mention is offered. */
export const isOffered = (name: string) => Number(Config.g_GameConfigWEB?.funActivity?.fun?.[name] ?? 1) !== 0;

const FUNCTIONS = { btn_jiaoyi: 'jiaoYi', btn_hanghui: 'hangHui', btn_set: 'sheZhi', btn_baitan: 'baiTan' };
const SIZE = 53;

/** Hides the buttons of the menu that the server doesn't offer, and adds the server's own buttons. */
export function completeMenu(list: Node) {
  for (const [button, name] of Object.entries(FUNCTIONS)) {
    const node = list.child(button);
    if (node) node.active = isOffered(name);
  }
  for (const { dsp = 0, picPath = '', cmd = '' } of Config.g_GameConfigWEB?.h5NEWButtons ?? []) {
    if (Number(dsp) === 0) continue;
    const node = new Node('btn_server');
    node.setSize(SIZE, SIZE);
    node.add(Sprite).setup({ image: picPath });
    node.add(Button);
    node.on('touch-start', ({ isStray }) => {
      if (!isStray) send(sendQFCMD(cmd));
    });
    list.addChild(node);
  }
}
