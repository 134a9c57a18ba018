import { Config } from '../defs/config';
import { FRIEND_REQUEST } from '../defs/records/friend';
import type { Toggle, ToggleGroup } from '../engine/controls/toggle';
import type { Node } from '../engine/tree/node';
import { prefab } from '../engine/tree/prefab';
import { send } from '../net/send';
import { isFunctionOffered } from '../scene/hud/server-buttons';
import { FriendOpition } from '../scene/net/requests';
import { GameWindow, group, tabs, windowFrame } from '../ui/kit/index';
import type { WindowDefinition } from '../ui/windows';
import { type Friend, friend } from './friends/friend';
import { type MailPanel, mailPanel } from './mail/mail-panel';
import { createMailListRequest } from './mail/requests';
import { PANEL_SIZE } from './panel';
import { type RedPacket, redPacket } from './red-packet/red-packet';
import { type Team, team } from './team/team';

const { width, height } = PANEL_SIZE;
const TABS_WIDTH = 92;
const panelPosition = [TABS_WIDTH / 2, -15] as const;

const TAB_TITLES = ['红包', '好友', '组队', '邮件'];
/** The tabs' switches in the server configuration. Mails have none. */
const TAB_SWITCHES = ['hongBao', 'haoYou', 'zuDui'];
const TEAM_TAB = 2;
const MAIL_TAB = 3;
/** Distance from one tab to the next one below. */
const TAB_DISTANCE = 40;

/** The social window. The one of the alternate set only has another name. */
const socialLayout = <const N extends string>(name: N) =>
  windowFrame(
    name,
    { title: TAB_TITLES[0] ?? '', size: [width + TABS_WIDTH + 52, height + 78], onClose: 'onCloseView' },
    [
      tabs('tog_Menue', TAB_TITLES, [-width / 2, height / 2 - 35], 'onToggleHandler', { width: 76, upright: true }),
      { name: 'RedPacket', prefab: redPacket, at: panelPosition, hidden: true, bind: 'redPacket' },
      { name: 'Friend', prefab: friend, at: panelPosition, hidden: true, bind: 'friend' },
      { name: 'Team', prefab: team, at: panelPosition, hidden: true, bind: 'team' },
      { name: 'Mail', prefab: mailPanel, at: panelPosition, hidden: true, bind: 'mail' },
      group('tipNode', [], { bind: 'tipNode' }),
    ],
  );

const NO_TAB = -1;

/** Red packets, friends and teams behind tabs. */
export class MainSocialize extends GameWindow {
  declare readonly tog_Menue: ToggleGroup;
  declare readonly redPacket: RedPacket;
  declare readonly friend: Friend;
  declare readonly team: Team;
  declare readonly mail: MailPanel;
  declare readonly tipNode: Node;
  private shownTab = NO_TAB;
  private hasRequestedMails = false;

  /** The social window has tabs for red packets, friends, teams and mails. */
  protected override onLoad() {
    this.listen('SHOW_SOCIAL_TAB', (tab) => this.changeView(tab));
    const { toggles } = this.tog_Menue;
    // Only the alternate set has a tab for mails. The server can switch off the others.
    for (const [tab, { node }] of toggles.entries())
      node.active = tab === MAIL_TAB ? Config.isAlt : isFunctionOffered(TAB_SWITCHES[tab] ?? '');
    const visibleToggles = toggles.filter(({ node }) => node.active);
    for (const [row, { node }] of visibleToggles.entries()) node.y = -TAB_DISTANCE * row;
  }

  /** The window opens on its first tab. A caller who wants another tab raises `SHOW_SOCIAL_TAB` afterwards. */
  protected override onEnable() {
    send(FriendOpition('', FRIEND_REQUEST.friends));
    this.friend.resetView();
    const { toggles } = this.tog_Menue;
    this.changeView(toggles.findIndex(({ node }) => node.active));
  }

  /** The windows about red packets close with this one. */
  protected override onDisable() {
    for (const name of ['RedPacketOpen', 'GiveRedPacket'] as const) Config.MainScene?.closeWindow(name);
    this.showPanel(NO_TAB);
  }

  private get panels() {
    return [this.redPacket, this.friend, this.team, this.mail];
  }

  /** Shows the panel of a tab, or none for `NO_TAB`. */
  private showPanel(tab: number) {
    this.shownTab = tab;
    // Menus and forms of the previous tab.
    this.tipNode.removeAllChildren();
    for (const [index, { node }] of this.panels.entries()) node.active = index === tab;
  }

  /** Turns the window to the red packets, the friends, the teams or the mails. */
  changeView(tab: number) {
    if (tab === this.shownTab || tab === NO_TAB) return;
    this.tog_Menue.toggles[tab]?.setIsCheckedWithoutNotify(true);
    this.titleText.text = TAB_TITLES[tab] ?? '';
    this.showPanel(tab);
    if (tab === TEAM_TAB) this.team.resetView();
    if (tab !== MAIL_TAB || this.hasRequestedMails) return;
    this.hasRequestedMails = true;
    send(createMailListRequest());
  }

  /** The requests for all lists that the tabs have shown so far. */
  createListRequests() {
    const friendRequests = [FRIEND_REQUEST.friends, FRIEND_REQUEST.blocked].map((kind) => FriendOpition('', kind));
    return [...friendRequests, ...(this.hasRequestedMails ? [createMailListRequest()] : [])];
  }

  onToggleHandler(_toggle: Toggle, tab: number) {
    this.changeView(tab);
  }

  /** The window is only hidden, and the next press of its button shows it again. */
  onCloseView() {
    this.node.active = false;
  }
}

export const mainSocialize: WindowDefinition = {
  prefab: prefab('prefab/socialize/MainSocialize', socialLayout('MainSocialize'), MainSocialize),
  alternate: prefab('prefab/socialize/altSocialize/AltMainSocialize', socialLayout('AltMainSocialize'), MainSocialize),
  hidesOnClose: true,
  ignoresQuickPresses: true,
  // A window that opens requests its lists itself. After a new login, one that is already open needs them again.
  ask: (openWindow) => openWindow?.getComponent(MainSocialize)?.createListRequests() ?? [],
  buttons: ['btn_social', 'pc_social'],
  key: 'KeyO',
};
