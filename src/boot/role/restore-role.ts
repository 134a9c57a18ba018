import type { TDeleteHumanInfo } from '../../defs/records/account';
import type { VirtualList } from '../../engine/controls/virtual-list';
import { Component } from '../../engine/tree/component';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import { GetSex, returnJobHandle } from '../../res/rules/names';
import { type deletedRoleRow, restoreRoleLayout } from './restore-role.layout';

const NONE = -1;

/** The window with the deleted roles, one of which can be restored. */
export class RestoreRole extends Component {
  declare readonly list_rr: VirtualList;
  onRestore: (name: string) => void = () => {};
  /** The deleted roles. */
  private rRoleList: readonly TDeleteHumanInfo[] = [];
  /** Index of the selected role. */
  private rrSelectId = NONE;
  /** Name of the role that was selected last. It stays when the selection is removed. */
  private recoveryrole = '';

  /** Opens the window with the deleted roles, one of which the player can restore. */
  show(roles: readonly TDeleteHumanInfo[]) {
    this.rRoleList = roles;
    this.node.active = true;
    this.list_rr.numItems = roles.length;
  }

  /** Shows a deleted role in its row. */
  rrRender({ name, sex, level, job, selected }: RowOf<typeof deletedRoleRow>, index: number) {
    const role = this.rRoleList[index];
    if (!role) return;
    name.text = role.sChrName;
    sex.text = GetSex(role.btSex);
    level.text = `${role.nLevel}`;
    job.text = returnJobHandle(role.btJob);
    selected.active = index === this.rrSelectId;
  }

  /** Called when the row of a deleted role is tapped. A second tap only hides its mark: the role stays chosen. */
  rrSelect({ selected }: RowOf<typeof deletedRoleRow>, index: number) {
    if (index === this.rrSelectId) {
      selected.active = false;
      return;
    }
    this.recoveryrole = this.rRoleList[index]?.sChrName ?? '';
    this.rrSelectId = index;
    this.list_rr.updateAll();
  }

  /** Restores the role that was selected last. */
  rrSend() {
    this.rrClose();
    if (this.recoveryrole) this.onRestore(this.recoveryrole);
  }

  /** Closes the list of deleted roles without restoring one. */
  rrClose() {
    this.rrSelectId = NONE;
    this.node.active = false;
  }
}

export const restoreRole = prefab('prefab/loginScene/RestoreRole', restoreRoleLayout, RestoreRole);
