import { Config } from '../../defs/config';
import type { ProgressBar } from '../../engine/controls/progress-bar';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { fontSizes, picture, text } from '../../ui/kit/index';
import { findobject } from '../../world/registry/object-list';
import { showActorIcon } from './actor-icon';
import { readMonsterKinds } from './monster-classes';
import { type NearbyActor, UNKNOWN_JOB } from './nearby';

const ROW_SIZE = [222, 50] as const;
/** Numbers of the alternate set's icons for warrior, wizard and Taoist. */
const JOB_ICONS = ['03', '01', '02'];

/** The row of an actor near the player: name, health and an icon for his job or kind. */
export class ItemTargetBox extends Component {
  declare readonly icon: Node;
  declare readonly lab_name: Label;
  declare readonly bar: ProgressBar;
  declare readonly sp_bg: Node;
  /** Numbers of icons by the names of monsters. Only the alternate set has such icons. */
  private monsterKinds: ReadonlyMap<string, number> = new Map();

  protected override onLoad() {
    if (Config.isAlt) this.monsterKinds = readMonsterKinds();
  }

  /** Shows the name, health and icon of an actor. */
  updateView(entry: NearbyActor) {
    this.lab_name.text = entry.key;
    const actor = findobject(entry.value);
    // An actor whose health isn't known yet is shown with full health.
    const isHealthKnown = Boolean(actor?.m_Abil.MaxHP);
    this.bar.progress = isHealthKnown && entry.hpRate ? entry.hpRate / 100 : 1;
    showActorIcon(this.icon, 36, actor, `targetBox/${this.iconFor(entry)}.png`);
  }

  /** Name of the icon's picture. Without the alternate set, there is only one for monsters and one for players. */
  private iconFor({ key, job }: NearbyActor) {
    const isMonster = job === undefined;
    if (isMonster) {
      const kind = this.monsterKinds.get(key);
      return Config.isAlt && kind ? `alt_icon_monster_0${kind}` : 'gw-';
    }
    const jobIcon = JOB_ICONS[job ?? UNKNOWN_JOB];
    return Config.isAlt && jobIcon ? `alt_icon_job_${jobIcon}` : 'rw-';
  }
}

export const itemTargetBox = prefab(
  'prefab/targetBox/ItemTargetBox',
  {
    name: 'ItemTargetBox',
    size: ROW_SIZE,
    image: 'targetBox/sz.png',
    button: {},
    children: [
      picture('sp_bg', 'targetBox/p', 0, 0, { size: ROW_SIZE, hidden: true, bind: 'sp_bg' }),
      { name: 'icon', at: [-86, 0], size: [36, 36], image: { fixedSize: true }, bind: 'icon' },
      text(
        'lab_name',
        -62,
        10,
        { size: fontSizes.normal, align: 'left', overflow: 'shrink' },
        { anchor: [0, 0.5], size: [164, 22], bind: 'lab_name' },
      ),
      {
        name: 'kd',
        at: [20, -12],
        size: [164, 14],
        image: 'targetBox/kd.png',
        alternate: { image: 'targetBox/alt_bg_progress_01.png' },
        progressBar: {},
        bind: 'bar',
        children: [
          picture('Bar', 'targetBox/h', 0, 0, {
            size: [158, 9],
            alternate: { image: 'targetBox/alt_bg_progress_02.png' },
          }),
        ],
      },
    ],
  },
  ItemTargetBox,
);
