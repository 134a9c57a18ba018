import { Config } from '../../defs/config';
import { EventMgr } from '../../engine/event-bus';

/** A friend, someone on the black list, or a player nearby. */
export interface FriendEntry {
  readonly name: string;
  readonly level: string;
  readonly job: string;
  readonly guild: string;
  /** "在线", or how long the player has been offline. */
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
  /** Number of members. */
  readonly teamNums: string;
}

const namesOf = (list: readonly { readonly name: string }[]) => list.map(({ name }) => name);

/**
 * Friends, blocked players, applicants and teams. The lists stay when the player leaves the world, until another
 * character enters it. They are never changed in place, only replaced.
 */
class Relations {
  f_friendList: readonly FriendEntry[] = [];
  /** Names of the players who apply for friendship, and below for the team. The oldest come first. */
  f_friendRequestList: readonly string[] = [];
  t_applyTeamList: readonly string[] = [];
  t_nearTeamList: readonly NearTeamEntry[] = [];
  private blocked: readonly FriendEntry[] = [];
  private team: readonly TeamMemberEntry[] = [];
  private characterKey = '';

  /** The players whom the player has blocked. */
  get f_blackList() {
    return this.blocked;
  }
  set f_blackList(list) {
    this.blocked = list;
    Config.G_Friend_HMD_List = namesOf(list);
  }

  /** The members of the player's team. */
  get teamGropList() {
    return this.team;
  }
  set teamGropList(list) {
    this.team = list;
    Config.G_Team_Grop_List = namesOf(list);
  }

  /** Called when a character enters the world. Another character than before starts with empty lists. */
  onEnterWorld() {
    const characterKey = JSON.stringify([Config.g_relogname, Config.g_ServerName, Config.g_playerName]);
    if (characterKey !== this.characterKey) {
      this.f_friendList = [];
      this.f_blackList = [];
      this.f_friendRequestList = [];
    }
    this.characterKey = characterKey;
    // The team may have ended meanwhile. If it still exists, the server sends it again.
    this.clearTeam();
    this.t_nearTeamList = [];
    this.showApplicantMark();
  }

  /** Clears the team and the list of its applicants. */
  clearTeam() {
    this.teamGropList = [];
    this.t_applyTeamList = [];
  }

  /** Shows a mark on the main screen if applicants still wait for an answer. */
  showApplicantMark() {
    if (this.f_friendRequestList.length) EventMgr.raiseEvent('REDHINTCHECK', 'friend');
    if (this.t_applyTeamList.length) EventMgr.raiseEvent('REDHINTCHECK', 'team');
  }
}

export const RelationManager = new Relations();
