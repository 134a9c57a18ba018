import type { ToggleGroup } from '../engine/controls/toggle';
import { prefab } from '../engine/tree/prefab';
import { GameWindow } from '../ui/kit/index';
import type { WindowDefinition } from '../ui/windows';
import type { GuildApplyListView } from './apply-list-view';
import { guildLayout } from './guild-win.layout';
import type { GuildInfoView } from './info-view';
import type { GuildMemberListView } from './member-list-view';
import { buildListRequest, buildOpenRequests, refreshTab } from './net/refresh';
import { GUILD_TAB, sendGuildMemberList } from './net/requests';
import type { GuildRelationView } from './relation-view';
import type { GuildWarehouseView } from './warehouse/warehouse-view';

/** The window of the player's own guild. Its views take in whatever the server sends, also while they are hidden. */
export class GuildWin extends GameWindow {
  declare readonly tabBarButton: ToggleGroup;
  declare readonly infoView: GuildInfoView;
  declare readonly memberView: GuildMemberListView;
  declare readonly applyView: GuildApplyListView;
  declare readonly relationView: GuildRelationView;
  declare readonly wardhouseView: GuildWarehouseView;

  protected override onLoad() {
    this.listen('UPDATE_GUILD_INFO', () => this.infoView.SetHangHuiBaseInfo());
    this.listen('UPDATE_GUILD_CHAT', () => this.infoView.updateGuildChat());
    this.listen('UPDATE_GUALD_USER', () => this.memberView.updateMemberList());
    this.listen('UPDATE_GUALD_TITLE', () => this.memberView.updateMemberTitle());
    this.listen('UPDATE_APPLYLIST', (text) => this.applyView.updateApplyList(text));
    this.listen('UPDATA_RELATIONLIST', () => this.relationView.updateRelationList());
    this.listen('REMOVE_HANGHUI_DLG', () => this.close());
    this.listen('GUILD_NEWS', () => this.refreshShownList());
    // No server has a guild warehouse yet.
    const warehouse = this.tabBarButton.toggles[GUILD_TAB.WAREHOUSE];
    if (warehouse) warehouse.node.active = false;
    refreshTab(GUILD_TAB.INFO);
  }

  /** The request for the list on the selected tab. None if it shows the summary or the warehouse. */
  shownListRequests() {
    const tab = this.tabBarButton.selectedIndex;
    const hasList = tab > GUILD_TAB.INFO && tab < GUILD_TAB.WAREHOUSE;
    return hasList ? [sendGuildMemberList(tab)] : [];
  }

  /** `GUILD_NEWS` only concerns applicants and relations, so other tabs are not updated. */
  private refreshShownList() {
    const tab = this.tabBarButton.selectedIndex;
    if (tab === GUILD_TAB.APPLICANTS || tab === GUILD_TAB.DIPLOMACY) refreshTab(tab);
  }

  /** Shows the view of a tab and asks the server for its content, except for the warehouse, which no server has yet. */
  tabbarButtonClick(_toggle: unknown, tab: GUILD_TAB) {
    const views = [this.infoView, this.memberView, this.applyView, this.relationView, this.wardhouseView];
    const chosenView = views[tab];
    if (!chosenView || chosenView.node.active) return;
    for (const view of views) view.node.active = view === chosenView;
    if (tab !== GUILD_TAB.WAREHOUSE) refreshTab(tab);
  }
}

export const guildWin: WindowDefinition = {
  prefab: prefab('prefab/GuildWin', guildLayout, GuildWin),
  buttons: ['btn_hanghui', 'pc_hanghui'],
  key: 'KeyG',
  opensOnAnswer: true,
  ask: (openWindow) => {
    if (!openWindow) return buildOpenRequests();
    // After a new login, the open window shows what has changed meanwhile.
    const listRequests = openWindow.getComponent(GuildWin)?.shownListRequests() ?? [];
    return [buildListRequest(GUILD_TAB.INFO), ...listRequests];
  },
};
