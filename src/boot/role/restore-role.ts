import type { TDeleteHumanInfo } from '../../defs/records/account';
import type { VirtualList } from '../../engine/controls/virtual-list';
import { Component } from '../../engine/tree/component';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import { GetSex, returnJobHandle } from '../../res/rules/names';
import { type deletedRole, restoreRoleLayout } from './restore-role.layout';

/** The deleted roles, one of which can come back. */
export class RestoreRole extends Component {
  declare readonly list_rr: VirtualList;
  restored: (name: string) => void = () => {};
  private rRoleList: readonly TDeleteHumanInfo[] = [];
  private rrSelectId = -1;
  private recoveryrole = '';

  show(roles: readonly TDeleteHumanInfo[]) {
    this.rRoleList = roles;
    this.node.active = true;
    this.list_rr.numItems = roles.length;
  }

  rrRender({ name, sex, level, job, selected }: RowOf<typeof deletedRole>, index: number) {
    const role = this.rRoleList[index];
    if (!role) return;
    name.text = role.sChrName;
    sex.text = GetSex(role.btSex);
    level.text = `${role.nLevel}`;
    job.text = returnJobHandle(role.btJob);
    selected.active = index === this.rrSelectId;
  }

  rrSelect({ selected }: RowOf<typeof deletedRole>, index: number) {
    if (index === this.rrSelectId) {
      selected.active = false;
      return;
    }
    this.recoveryrole = this.rRoleList[index]?.sChrName ?? '';
    this.rrSelectId = index;
    this.list_rr.updateAll();
  }

  rrSend() {
    this.rrClose();
    if (this.recoveryrole) this.restored(this.recoveryrole);
  }

  rrClose() {
    this.rrSelectId = -1;
    this.node.active = false;
  }
}

export const restoreRole = prefab('prefab/loginScene/RestoreRole', restoreRoleLayout, RestoreRole);
