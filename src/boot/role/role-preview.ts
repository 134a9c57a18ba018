import { Sprite } from '../../engine/pictures/sprite';
import { Component } from '../../engine/tree/component';
import { layout } from '../../engine/tree/layout';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { loadResLocal } from '../../res/loading/pictures';
import { skinPath } from '../skin-pictures';
import { playSkeleton } from './play-skeleton';

/** The background of a role, by its job. */
export const JOB_BACKGROUNDS = [skinPath('bg_zs_js'), skinPath('bg_fs_js'), skinPath('bg_ds_js')];

/** By sex, then by job. */
const FIGURES = [
  [
    { name: 'maleZ', file: 'MaleZ' },
    { name: 'maleF', file: 'MaleF' },
    { name: 'maleD', file: 'MaleD' },
  ],
  [
    { name: 'femaleZ', file: 'FemaleZ' },
    { name: 'femaleF', file: 'FemaleF' },
    { name: 'femaleD', file: 'FemaleD' },
  ],
] as const;

/** The background, and a hidden node for each figure. */
const rolePreviewLayout = layout({
  name: 'preview',
  children: [
    { name: 'creatJobShow', at: [-392, 6], size: [260, 430], bind: 'creatJobShow' },
    ...FIGURES.flat().map(({ name }) => ({ name, at: [0, -176] as const, hidden: true })),
  ],
});

/** The chosen role as a moving figure. */
export class RolePreview extends Component {
  declare readonly creatJobShow: Node;

  /** Shows the moving figure for a sex and a job, or none if one of them is undefined. */
  setRoleImg(sex: number | undefined, job: number | undefined) {
    for (const { name } of FIGURES.flat()) {
      const node = this.node.child(name);
      if (node) node.active = false;
    }
    const background = JOB_BACKGROUNDS[job ?? -1];
    if (background) loadResLocal(background, this.creatJobShow.ensureComponent(Sprite));
    const figure = FIGURES[sex ?? -1]?.[job ?? -1];
    const node = figure && this.node.child(figure.name);
    if (node) playSkeleton(node, `Animation/roleAni/${figure.file}/${figure.file}.dragon`, 'Armature', 'newAnimation');
  }
}

export const rolePreview = prefab('prefab/loginScene/RolePreview', rolePreviewLayout, RolePreview);
