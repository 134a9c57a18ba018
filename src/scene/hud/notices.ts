import { Config } from '../../defs/config';
import { EventMgr } from '../../engine/event-bus';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { Animationmodule, type AnimationSpec } from '../../res/animation/animation-module';
import { group } from '../../ui/kit/index';

declare module '../../engine/event-bus' {
  interface GameEvents {
    /** The social window, which is open, turns to this tab. */
    SHOW_SOCIAL_TAB: number;
  }
}

const ICON_NAMES = [
  'showbonus',
  'img_red_hint',
  'img_friend_hint',
  'img_team_hint',
  'img_guild_hint',
  'img_mail_Logo',
] as const;
type IconName = (typeof ICON_NAMES)[number];

/** Tabs of the social window. */
const SOCIAL_TAB = { redPackets: 0, friends: 1, team: 2 };

/** Opens the social window at a tab, and raises an event for that tab. */
function openSocial(tab: number, event?: 'FRIEND_APPLY' | 'SHOW_APPLY_TEAM_TIP') {
  Config.MainScene?.open('MainSocialize');
  EventMgr.raiseEvent('SHOW_SOCIAL_TAB', tab);
  if (event) EventMgr.raiseEvent(event);
}

interface Notice extends Pick<AnimationSpec, 'path' | 'start' | 'end' | 'time'> {
  readonly icon: IconName;
  readonly open: () => void;
  /** The icon stays until the reason for it has gone. */
  readonly staysAfterPress?: boolean;
}

const path = 'Animation/mainhint/';
/** Milliseconds between two pictures of an icon. */
const time = 100;

/** The notices, by their names in the event `REDHINTCHECK`. `red` stands for red packets. */
const NOTICES = {
  red: { icon: 'img_red_hint', path, start: 30, end: 39, time, open: () => openSocial(SOCIAL_TAB.redPackets) },
  friend: {
    icon: 'img_friend_hint',
    path,
    start: 10,
    end: 19,
    time,
    open: () => openSocial(SOCIAL_TAB.friends, 'FRIEND_APPLY'),
  },
  team: {
    icon: 'img_team_hint',
    path,
    start: 40,
    end: 49,
    time,
    open: () => openSocial(SOCIAL_TAB.team, 'SHOW_APPLY_TEAM_TIP'),
  },
  guild: {
    icon: 'img_guild_hint',
    path,
    start: 20,
    end: 29,
    time,
    open: () => EventMgr.raiseEvent('GAME_DLG_CMD', { id: 'show_hanghui' }),
  },
  mail: { icon: 'img_mail_Logo', path, start: 0, end: 9, time: 120, open: () => Config.MainScene?.open('Mail') },
  bonus: {
    icon: 'showbonus',
    path: 'Animation/bonus/',
    start: 1,
    end: 6,
    time,
    open: () => Config.MainScene?.open('StatebonusWin'),
    staysAfterPress: true,
  },
} satisfies Record<string, Notice>;

/** A row of icons, each of which appears when something waits for the player, such as a mail. */
const noticesLayout = group(
  'hint_bg',
  ICON_NAMES.map((name) => ({ name, size: [38, 44], hidden: true, onClick: 'pressed' }) as const),
  { anchor: [0, 0.5], size: [0, 44], arrange: { type: 'horizontal', gap: 2, resize: true } },
);

/** Animated icons that tell the player of red packets, applications, mail and so on. A press opens the window. */
class Notices extends Component {
  /** Shows an icon as soon as something waits for the player, such as a mail. */
  protected override onLoad() {
    this.listen('REDHINTCHECK', (kind) => {
      if (kind in NOTICES) this.setShown(kind as keyof typeof NOTICES, true);
    });
    this.listen('NEW_MAIL_NOTICE', (count) => this.setShown('mail', count > 0));
    this.listen('ADD_NEW_MAIL', () => this.setShown('mail', true));
    this.listen('SHOWBONUS', (isOn) => this.setShown('bonus', isOn));
  }

  /** Shows the animated icon for one kind of news, such as "mail", or hides it. */
  private setShown(kind: keyof typeof NOTICES, isShown: boolean) {
    const { icon, path, start, end, time } = NOTICES[kind];
    const node = this.node.child(icon);
    if (!node || node.active === isShown) return;
    node.active = isShown;
    for (const ani of [...node.children]) ani.destroy();
    const pictures = { path, start, end };
    if (isShown)
      Animationmodule.preload(pictures, () => {
        if (node.active && !node.children.length) Animationmodule.playframe({ root: node, ...pictures, time });
      });
  }

  /** Opens what the pressed notice is about. */
  pressed({ name }: Node) {
    for (const [kind, { icon, open, staysAfterPress }] of Object.entries<Notice>(NOTICES)) {
      if (icon !== name) continue;
      if (!staysAfterPress) this.setShown(kind as keyof typeof NOTICES, false);
      open();
    }
  }
}

export const notices = prefab('prefab/hud/Notices', noticesLayout, Notices);
