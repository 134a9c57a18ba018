import { Config } from '../defs/config';
import { FRIEND_KIND } from '../defs/records/friend';
import type { Toggle, ToggleGroup } from '../engine/controls/toggle';
import type { Node } from '../engine/tree/node';
import { prefab } from '../engine/tree/prefab';
import { send } from '../net/send';
import { isOffered } from '../scene/hud/server-buttons';
import { FriendOpition } from '../scene/net/requests';
import { GameWindow, group, tabs, window } from '../ui/kit/index';
import type { WindowRow } from '../ui/windows';
import { type Friend, friend } from './friends/friend';
import { type MailPanel, mailPanel } from './mail/mail-panel';
import { askForMails } from './mail/requests';
import { PANEL } from './panel';
import { type RedPacket, redPacket } from './red-packet/red-packet';
import { type Team, team } from './team/team';

const { width, height } = PANEL;
const TABS_WIDTH = 92;
const at = [TABS_WIDTH / 2, -15] as const;

const TITLES = ['红包', '好友', '组队', '邮件'];
/** The tabs' switches in the server configuration. Mails have none: only the alternate set has a tab for them. */
const SWITCHES = ['hongBao', 'haoYou', 'zuDui'];
const TEAM = 2;
const MAIL = 3;
/** Distance from one tab to the next one below. */
const TAB_STEP = 40;

const socialLayout = <const N extends string>(name: N) =>
  window(name, { title: TITLES[0] ?? '', size: [width + TABS_WIDTH + 52, height + 78], onClose: 'onCloseView' }, [
    tabs('tog_Menue', TITLES, [-width / 2, height / 2 - 35], 'onToggleHandler', { width: 76, upright: true }),
    { name: 'RedPacket', prefab: redPacket, at, hidden: true, bind: 'redPacket' },
    { name: 'Friend', prefab: friend, at, hidden: true, bind: 'friend' },
    { name: 'Team', prefab: team, at, hidden: true, bind: 'team' },
    { name: 'Mail', prefab: mailPanel, at, hidden: true, bind: 'mail' },
    group('tipNode', [], { bind: 'tipNode' }),
  ]);

const NONE = -1;

/** Red packets, friends and teams behind tabs. */
export class MainSocialize extends GameWindow {
  declare readonly tog_Menue: ToggleGroup;
  declare readonly redPacket: RedPacket;
  declare readonly friend: Friend;
  declare readonly team: Team;
  declare readonly mail: MailPanel;
  declare readonly tipNode: Node;
  private shown = NONE;
  private hasAskedForMails = false;

  protected override onLoad() {
    this.listen('SHOW_SOCIAL_TAB', (tab) => this.changeView(tab));
    const { toggles } = this.tog_Menue;
    for (const [tab, { node }] of toggles.entries())
      node.active = tab === MAIL ? Config.isAlt : isOffered(SWITCHES[tab] ?? '');
    const offered = toggles.filter(({ node }) => node.active);
    for (const [place, { node }] of offered.entries()) node.y = -TAB_STEP * place;
  }

  /** The window opens on its first tab. A caller who wants another tab raises `SHOW_SOCIAL_TAB` afterwards. */
  protected override onEnable() {
    send(FriendOpition('', FRIEND_KIND.friends));
    this.friend.resetView();
    const { toggles } = this.tog_Menue;
    this.changeView(toggles.findIndex(({ node }) => node.active));
  }

  protected override onDisable() {
    for (const name of ['RedPacketOpen', 'GiveRedPacket'] as const) Config.MainScene?.closeWindow(name);
    this.show(NONE);
  }

  private get panels() {
    return [this.redPacket, this.friend, this.team, this.mail];
  }

  private show(tab: number) {
    this.shown = tab;
    this.tipNode.removeAllChildren();
    for (const [index, { node }] of this.panels.entries()) node.active = index === tab;
  }

  changeView(tab: number) {
    if (tab === this.shown || tab === NONE) return;
    this.tog_Menue.toggles[tab]?.setIsCheckedWithoutNotify(true);
    this.titleText.text = TITLES[tab] ?? '';
    this.show(tab);
    if (tab === TEAM) this.team.resetView();
    if (tab !== MAIL || this.hasAskedForMails) return;
    this.hasAskedForMails = true;
    send(askForMails());
  }

  /** The requests for all lists that the tabs have shown so far. */
  askForLists() {
    const people = [FRIEND_KIND.friends, FRIEND_KIND.blocked].map((kind) => FriendOpition('', kind));
    return [...people, ...(this.hasAskedForMails ? [askForMails()] : [])];
  }

  onToggleHandler(_toggle: Toggle, tab: number) {
    this.changeView(tab);
  }

  /** The window is only hidden, and the next press of its button shows it again. */
  onCloseView() {
    this.node.active = false;
  }
}

export const mainSocialize: WindowRow = {
  prefab: prefab('prefab/socialize/MainSocialize', socialLayout('MainSocialize'), MainSocialize),
  alternate: prefab('prefab/socialize/altSocialize/AltMainSocialize', socialLayout('AltMainSocialize'), MainSocialize),
  hidesOnClose: true,
  ignoresQuickPresses: true,
  // Only after a new login: otherwise the window requests its lists itself.
  ask: (open) => open?.get(MainSocialize)?.askForLists() ?? [],
  buttons: ['btn_social', 'pc_social'],
  key: 'KeyO',
};
