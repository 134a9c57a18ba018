import { Config } from '../../defs/config';
import { JOB_MODE } from '../../defs/enums';
import type { EditBox } from '../../engine/controls/edit-box';
import type { Toggle } from '../../engine/controls/toggle';
import { storage } from '../../engine/device/storage';
import { parseJson } from '../../engine/json';
import { Component } from '../../engine/tree/component';
import { prefab } from '../../engine/tree/prefab';
import { createRoleLayout } from './create-role.layout';

const randomBelow = (limit: number) => Math.floor(Math.random() * limit);
const pickRandom = (list: readonly unknown[]) => list[randomBelow(list.length)];

const JOB = { warrior: 0, wizard: 1, taoist: 2 } as const;
const SEX = { man: 0, woman: 1 } as const;

/** The second halves of random names, which the start-up has stored on the device. */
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
  job: number = JOB.warrior;
  sex: number = SEX.man;
  onChange: () => void = () => {};
  onConfirm: (name: string) => void = () => {};
  onCancel: () => void = () => {};

  /** Opens the form with a random name, job and sex, as far as the server allows them. */
  open() {
    const { nJobmode } = Config.g_serverconfig;
    const hasAllJobs = nJobmode === JOB_MODE.allJobs;
    const hasMen = nJobmode !== JOB_MODE.women;
    const hasWomen = nJobmode !== JOB_MODE.men;
    // The buttons for wizard and Taoist, then those for man and woman. Warriors are always allowed.
    this.btn_c_fs.node.active = hasAllJobs;
    this.btn_c_ds.node.active = hasAllJobs;
    this.btn_c_nan.node.active = hasMen;
    this.btn_c_nv.node.active = hasWomen;
    this.node.active = true;
    this.RandomName();
    this.job = hasAllJobs ? randomBelow(3) : JOB.warrior;
    if (hasMen && hasWomen) this.sex = randomBelow(2);
    else this.sex = hasMen ? SEX.man : SEX.woman;
    this.showSelection();
  }

  /** Fills in a random name for the new role. */
  RandomName() {
    const first = pickRandom(Config.firstName);
    const last = pickRandom(lastNames());
    if (first && last) this.tex_name.text = `${first}${last}`;
  }

  creatSetZS = () => this.setJob(JOB.warrior);
  creatSetFS = () => this.setJob(JOB.wizard);
  creatSetDS = () => this.setJob(JOB.taoist);
  creatSetMan = () => this.setSex(SEX.man);
  creatSetWomen = () => this.setSex(SEX.woman);

  confirm() {
    this.onConfirm(this.tex_name.text);
  }

  cancel() {
    this.onCancel();
  }

  /** Chooses the job of the new role. */
  private setJob(job: number) {
    this.job = job;
    this.showSelection();
  }

  /** Chooses the sex of the new role. */
  private setSex(sex: number) {
    this.sex = sex;
    this.showSelection();
  }

  /** Checks the buttons of the job and the sex, and updates the preview. */
  private showSelection() {
    [this.btn_c_zs, this.btn_c_fs, this.btn_c_ds][this.job]?.setIsCheckedWithoutNotify(true);
    [this.btn_c_nan, this.btn_c_nv][this.sex]?.setIsCheckedWithoutNotify(true);
    this.onChange();
  }
}

export const createRole = prefab('prefab/loginScene/CreateRole', createRoleLayout, CreateRole);
