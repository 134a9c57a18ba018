import type { TDeleteHumanInfo } from '../../defs/records/account';
import { Component } from '../../engine/component';
import { Label } from '../../engine/label';
import type { Node } from '../../engine/node';
import { prefab } from '../../engine/prefab';
import type { VirtualList } from '../../engine/virtual-list';
import { GetSex, returnJobHandle } from '../../res/names';
import { restoreRoleLayout } from './restore-role.layout';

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

  rrRender(row: Node, index: number) {
    const role = this.rRoleList[index];
    if (!role) return;
    const { sChrName, btSex, nLevel, btJob } = role;
    const texts = { name: sChrName, sex: GetSex(btSex), level: `${nLevel}`, job: returnJobHandle(btJob) };
    for (const [name, text] of Object.entries(texts)) {
      const label = row.child(name)?.get(Label);
      if (label) label.text = text;
    }
    this.mark(row, index === this.rrSelectId);
  }

  rrSelect(row: Node, index: number) {
    if (index === this.rrSelectId) return this.mark(row, false);
    this.recoveryrole = this.rRoleList[index]?.sChrName ?? '';
    this.mark(this.list_rr.rowOf(this.rrSelectId), false);
    this.mark(row, true);
    this.rrSelectId = index;
  }

  rrSend() {
    this.rrClose();
    if (this.recoveryrole) this.restored(this.recoveryrole);
  }

  rrClose() {
    this.rrSelectId = -1;
    this.node.active = false;
  }

  private mark(row: Node | null, isSelected: boolean) {
    const highlight = row?.child('selected');
    if (highlight) highlight.active = isSelected;
  }
}

export const restoreRole = prefab('prefab/loginScene/RestoreRole', restoreRoleLayout, RestoreRole);
