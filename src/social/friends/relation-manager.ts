import { Config } from '../../defs/config';
import { EventMgr } from '../../engine/event-bus';

/** A friend, someone on the black list, or a player nearby. */
export interface FriendEntry {
  readonly name: string;
  readonly level: string;
  readonly job: string;
  readonly guild: string;
  /** "在线", or since when he is away. */
  readonly offlineDate: string;
  readonly online: boolean;
}

export interface TeamMemberEntry {
  readonly name: string;
  readonly level: string;
  readonly job: string;
  readonly guildName: string;
  readonly isCaptain: boolean;
  readonly mapName: string;
}

export interface NearTeamEntry {
  readonly teamName: string;
  readonly teamNums: string;
}

const namesOf = (list: readonly { readonly name: string }[]) => list.map(({ name }) => name);

/**
 * Whom the player knows. The lists stay when he leaves the world, until another character enters it. None is ever
 * changed in place: a new one takes its place.
 */
class Relations {
  f_friendList: readonly FriendEntry[] = [];
  /** Who wants to be a friend, and who wants into the team; the oldest first. */
  f_friendRequestList: readonly string[] = [];
  t_applyTeamList: readonly string[] = [];
  t_nearTeamList: readonly NearTeamEntry[] = [];
  private blocked: readonly FriendEntry[] = [];
  private team: readonly TeamMemberEntry[] = [];
  private owner = '';

  get f_blackList() {
    return this.blocked;
  }
  set f_blackList(list) {
    this.blocked = list;
    Config.G_Friend_HMD_List = namesOf(list);
  }

  get teamGropList() {
    return this.team;
  }
  set teamGropList(list) {
    this.team = list;
    Config.G_Team_Grop_List = namesOf(list);
  }

  /** Someone enters the world: another character knows other people. */
  enter() {
    const owner = JSON.stringify([Config.g_relogname, Config.g_ServerName, Config.g_playerName]);
    if (owner !== this.owner) {
      this.f_friendList = this.f_blackList = [];
      this.f_friendRequestList = [];
    }
    this.owner = owner;
    // Teams don't wait for anyone: the server tells whether there still is one.
    this.endTeam();
    this.t_nearTeamList = [];
    this.remind();
  }

  /** The player is in no team, and nobody applies to him. */
  endTeam() {
    this.teamGropList = [];
    this.t_applyTeamList = [];
  }

  /** Whoever still waits for an answer is shown on the main screen. */
  remind() {
    if (this.f_friendRequestList.length) EventMgr.raiseEvent('REDHINTCHECK', 'friend');
    if (this.t_applyTeamList.length) EventMgr.raiseEvent('REDHINTCHECK', 'team');
  }
}

export const RelationManager = new Relations();
