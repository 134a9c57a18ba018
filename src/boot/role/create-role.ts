import { Config } from '../../defs/config';
import type { EditBox } from '../../engine/controls/edit-box';
import type { Toggle } from '../../engine/controls/toggle';
import { storage } from '../../engine/device/storage';
import { parseJson } from '../../engine/json';
import { Component } from '../../engine/tree/component';
import { prefab } from '../../engine/tree/prefab';
import { createRoleLayout } from './create-role.layout';

const randomBelow = (limit: number) => Math.floor(Math.random() * limit);
const oneOf = (list: readonly unknown[]) => list[randomBelow(list.length)];

function lastNames(): readonly unknown[] {
  const names = parseJson(storage.get('lastName'));
  return Array.isArray(names) ? names : [];
}

/** Name, job and sex of a new role. The server says which jobs and sexes there are. */
export class CreateRole extends Component {
  declare readonly tex_name: EditBox;
  declare readonly btn_c_zs: Toggle;
  declare readonly btn_c_fs: Toggle;
  declare readonly btn_c_ds: Toggle;
  declare readonly btn_c_nan: Toggle;
  declare readonly btn_c_nv: Toggle;
  job = 0;
  sex = 0;
  chosen: () => void = () => {};
  confirmed: (name: string) => void = () => {};
  cancelled: () => void = () => {};

  open() {
    const { nJobmode } = Config.g_serverconfig;
    const hasAllJobs = nJobmode === 1;
    const hasMen = nJobmode !== 2;
    const hasWomen = nJobmode !== 0;
    this.btn_c_fs.node.active = hasAllJobs;
    this.btn_c_ds.node.active = hasAllJobs;
    this.btn_c_nan.node.active = hasMen;
    this.btn_c_nv.node.active = hasWomen;
    this.node.active = true;
    this.RandomName();
    this.job = hasAllJobs ? randomBelow(3) : 0;
    if (hasMen && hasWomen) this.sex = randomBelow(2);
    else this.sex = hasMen ? 0 : 1;
    this.show();
  }

  RandomName() {
    const first = oneOf(Config.firstName);
    const last = oneOf(lastNames());
    if (first && last) this.tex_name.text = `${first}${last}`;
  }

  creatSetZS = () => this.setJob(0);
  creatSetFS = () => this.setJob(1);
  creatSetDS = () => this.setJob(2);
  creatSetMan = () => this.setSex(0);
  creatSetWomen = () => this.setSex(1);

  confirm() {
    this.confirmed(this.tex_name.text);
  }

  cancel() {
    this.cancelled();
  }

  private setJob(job: number) {
    this.job = job;
    this.show();
  }

  private setSex(sex: number) {
    this.sex = sex;
    this.show();
  }

  private show() {
    [this.btn_c_zs, this.btn_c_fs, this.btn_c_ds][this.job]?.setIsCheckedWithoutNotify(true);
    [this.btn_c_nan, this.btn_c_nv][this.sex]?.setIsCheckedWithoutNotify(true);
    this.chosen();
  }
}

export const createRole = prefab('prefab/loginScene/CreateRole', createRoleLayout, CreateRole);
