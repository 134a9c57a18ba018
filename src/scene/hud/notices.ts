import { Config } from '../../defs/config';
import { EventMgr } from '../../engine/event-bus';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { type Animation, Animationmodule } from '../../res/animation/animation-module';
import { group } from '../../ui/kit/index';

declare module '../../engine/event-bus' {
  interface GameEvents {
    /** The social window, which is open, turns to this tab. */
    SHOW_SOCIAL_TAB: number;
  }
}

const MARKS = [
  'showbonus',
  'img_red_hint',
  'img_friend_hint',
  'img_team_hint',
  'img_guild_hint',
  'img_mail_Logo',
] as const;
type Mark = (typeof MARKS)[number];

/** Opens the social window at a tab, and raises an event for that tab. */
function openSocial(tab: number, event?: 'FRIEND_APPLY' | 'SHOW_APPLY_TEAM_TIP') {
  Config.MainScene?.open('MainSocialize');
  EventMgr.raiseEvent('SHOW_SOCIAL_TAB', tab);
  if (event) EventMgr.raiseEvent(event);
}

interface Kind extends Pick<Animation, 'path' | 'start' | 'end' | 'time'> {
  readonly mark: Mark;
  readonly open: () => void;
  /** The mark stays until the reason for it has gone. */
  readonly stays?: boolean;
}

const path = 'Animation/mainhint/';
const time = 100;

const KINDS = {
  red: { mark: 'img_red_hint', path, start: 30, end: 39, time, open: () => openSocial(0) },
  friend: { mark: 'img_friend_hint', path, start: 10, end: 19, time, open: () => openSocial(1, 'FRIEND_APPLY') },
  team: { mark: 'img_team_hint', path, start: 40, end: 49, time, open: () => openSocial(2, 'SHOW_APPLY_TEAM_TIP') },
  guild: {
    mark: 'img_guild_hint',
    path,
    start: 20,
    end: 29,
    time,
    open: () => EventMgr.raiseEvent('GAME_DLG_CMD', { id: 'show_hanghui' }),
  },
  mail: { mark: 'img_mail_Logo', path, start: 0, end: 9, time: 120, open: () => Config.MainScene?.open('Mail') },
  bonus: {
    mark: 'showbonus',
    path: 'Animation/bonus/',
    start: 1,
    end: 6,
    time,
    open: () => Config.MainScene?.open('StatebonusWin'),
    stays: true,
  },
} satisfies Record<string, Kind>;

const noticesLayout = group(
  'hint_bg',
  MARKS.map((name) => ({ name, size: [38, 44], hidden: true, onClick: 'pressed' }) as const),
  { anchor: [0, 0.5], size: [0, 44], arrange: { type: 'horizontal', gap: 2, resize: true } },
);

/** Small signs that something waits for the player. */
class Notices extends Component {
  protected override onLoad() {
    this.listen('REDHINTCHECK', (kind) => {
      if (kind in KINDS) this.show(kind as keyof typeof KINDS, true);
    });
    this.listen('NEW_MAIL_NOTICE', (count) => this.show('mail', count > 0));
    this.listen('ADD_NEW_MAIL', () => this.show('mail', true));
    this.listen('SHOWBONUS', (isOn) => this.show('bonus', isOn));
  }

  private show(kind: keyof typeof KINDS, on: boolean) {
    const { mark, path, start, end, time } = KINDS[kind];
    const node = this.node.child(mark);
    if (!node || node.active === on) return;
    node.active = on;
    for (const ani of [...node.children]) ani.destroy();
    const look = { path, start, end };
    if (on)
      Animationmodule.prepare(look, () => {
        if (node.active && !node.children.length) Animationmodule.playframe({ root: node, ...look, time });
      });
  }

  pressed({ name }: Node) {
    for (const [kind, { mark, open, stays }] of Object.entries<Kind>(KINDS)) {
      if (mark !== name) continue;
      if (!stays) this.show(kind as keyof typeof KINDS, false);
      open();
    }
  }
}

export const notices = prefab('prefab/hud/Notices', noticesLayout, Notices);
