import type { ServerEntry } from '../../defs/state/server-config.types';
import type { VirtualList } from '../../engine/controls/virtual-list';
import { storage } from '../../engine/device/storage';
import { EventMgr } from '../../engine/event-bus';
import { Sprite } from '../../engine/pictures/sprite';
import { Component } from '../../engine/tree/component';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import { onShowTip } from '../../ui/alert';
import { requestGameConfigWEB } from '../server-data';
import { initialZoneIndex, rememberServerChoice, rememberZone, type ServerZone, serverStateIcon } from '../server-list';
import { loginServerLayout, type serverRow, type zoneRow } from './login-server.layout';

/** Time until a zone is selected, unless the player has tapped one meanwhile. */
const SELECTION_DELAY_MS = 100;

/** The panel for choosing a server: zones on the left, the servers of one of them on the right. */
export class LoginServer extends Component {
  declare readonly list_left_server: VirtualList;
  declare readonly list_right_server: VirtualList;
  private zones: readonly ServerZone[] = [];
  /** Index of the selected zone, and below the row of the selected server. */
  private selectedZone: number | null = null;
  private selectedRow: number | null = null;

  /** Shows the zones of the server list. Unless the player taps one at once, his last one or a default is selected. */
  updateView(zones: readonly ServerZone[]) {
    this.zones = zones;
    this.selectedZone = null;
    this.selectedRow = null;
    this.list_left_server.numItems = zones.length;
    this.list_right_server.numItems = 0;
    if (zones.length === 0) {
      onShowTip('未获取到服务器信息，请检查网络');
      return;
    }
    this.after(SELECTION_DELAY_MS, () => {
      if (this.selectedZone === null) this.selectZone(initialZoneIndex(zones));
    });
  }

  /** Draws a zone in the list on the left. */
  renderListLeftServerItemHandle({ sp_selected, lab_name }: RowOf<typeof zoneRow>, index: number) {
    const isSelected = index === this.selectedZone;
    sp_selected.active = isSelected;
    lab_name.text = this.zones[index]?.group_name ?? '';
    lab_name.color = isSelected ? '#ffe181' : '#8d7661';
  }

  /** Called when the player taps a zone. */
  onClickListLeftServerItemHandle(_item: unknown, index: number) {
    this.selectedRow = null;
    if (index === this.selectedZone) return;
    // This value is only written: the panel opens on the zone that `rememberZone` stores.
    storage.set('lastgroup_idx', `${index}`);
    this.selectZone(index);
  }

  /** Draws a server in the list on the right. */
  renderListRightServerItemHandle({ img, lab_name }: RowOf<typeof serverRow>, row: number) {
    const server = this.servers[row];
    if (!server) return;
    lab_name.text = server.serverName;
    img.ensureComponent(Sprite).image = serverStateIcon(server, row);
  }

  /** Called when the player taps a server: fetches its configuration and closes the panel. */
  onClickListRightServerItemHandle(_item: unknown, row: number) {
    const server = this.servers[row];
    if (!server || row === this.selectedRow || this.selectedZone === null) return;
    this.selectedRow = row;
    requestGameConfigWEB(rememberServerChoice(server, row, this.selectedZone));
    this.onClickBtnCloseViewHandle();
  }

  /** Closes the panel for choosing a server. The login view shows the chosen one again. */
  onClickBtnCloseViewHandle() {
    EventMgr.raiseEvent('SHOW_CHANGE_SERVER_BAR');
    this.selectedZone = null;
    this.selectedRow = null;
  }

  /** The servers of the selected zone. */
  private get servers(): readonly ServerEntry[] {
    return (this.selectedZone !== null && this.zones[this.selectedZone]?.group_list) || [];
  }

  /** Selects a zone, and lists its servers. */
  private selectZone(index: number) {
    this.selectedZone = index;
    rememberZone(index);
    this.list_left_server.updateAll();
    this.list_right_server.numItems = this.servers.length;
    this.list_right_server.scrollToTop();
  }
}

export const loginServer = prefab('prefab/loginScene/LoginServer', loginServerLayout, LoginServer);
