import type { GeneralAttributes } from '../../defs/records/general';
import type { TClientMagic } from '../../defs/records/magic';
import type { VirtualList } from '../../engine/controls/virtual-list';
import { Sprite } from '../../engine/pictures/sprite';
import { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import { showPicture } from '../../items/cells/item-pictures';
import { skillIcon } from '../../play/skills/skill-icon';
import { returnJobHandle } from '../../res/rules/names';
import { caption, fontSizes, group, list, panel, text } from '../../ui/kit/index';

type ReadValue = (attributes: GeneralAttributes) => string | number;

/** The node, caption and value of each attribute that is shown. */
const attributeRows: readonly (readonly [nodeName: string, caption: string, readValue: ReadValue])[] = [
  ['lab_name', '名称', ({ name }) => name],
  ['lab_job', '职业', ({ job }) => returnJobHandle(job)],
  ['lab_level', '等级', ({ level }) => level],
  ['lab_MaxHP', '生命', ({ maxHP }) => maxHP],
  ['lab_DC', '攻击', ({ DC, maxDC }) => `${DC}-${maxDC}`],
  ['lab_MC', '魔法', ({ MC, maxMC }) => `${MC}-${maxMC}`],
  ['lab_SC', '道术', ({ SC, maxSC }) => `${SC}-${maxSC}`],
  ['lab_MaxHandWeight', '腕力', ({ maxHandWeight }) => maxHandWeight],
  ['lab_MaxWeight', '负重', ({ maxWeight }) => maxWeight],
  ['lab_AC', '物防', ({ AC, maxAC }) => `${AC}-${maxAC}`],
  ['lab_MAC', '魔防', ({ MAC, maxMAC }) => `${MAC}-${maxMAC}`],
];

const PANEL_WIDTH = 336;

const skillRow = {
  name: 'skill',
  size: [80, 74],
  children: [
    { name: 'icon', at: [0, 12], size: [46, 46], image: { fixedSize: true }, bind: 'icon' },
    text('skillName', 0, -26, {}, { bind: 'skillName' }),
  ],
} as const;

/** The attributes of a general in two columns, and his skills below them. */
const abilitiesLayout = group('Abilities', [
  panel(
    'attributes',
    [0, 112],
    [PANEL_WIDTH, 172],
    attributeRows.map(([nodeName], index) => {
      const x = index % 2 ? 8 : -152;
      const y = 66 - 26 * Math.floor(index / 2);
      return text(nodeName, x, y, { size: fontSizes.normal }, { anchor: [0, 0.5] });
    }),
    { bind: 'attributes' },
  ),
  caption('技能', 0, 8),
  list('skill_list', [0, -112], [PANEL_WIDTH, 214], skillRow, 'drawSkill', {
    list: { gap: 4, across: 4 },
  }),
]);

/** The attributes and skills of a general. */
export class Abilities extends Component {
  declare readonly attributes: Node;
  declare readonly skill_list: VirtualList;
  private skills: readonly TClientMagic[] = [];

  /** Shows the attributes of a general, or only their captions. */
  showAttributes(attributes?: GeneralAttributes) {
    for (const [nodeName, caption, readValue] of attributeRows) {
      const label = this.attributes.child(nodeName)?.getComponent(Label);
      if (label) label.text = `${caption}:    ${attributes ? readValue(attributes) : ''}`;
    }
  }

  /** Lists the skills of a general. */
  showSkills(skills: readonly TClientMagic[]) {
    this.skills = skills;
    this.skill_list.numItems = skills.length;
  }

  /** Draws a skill of the general: its icon and its name. */
  drawSkill({ icon, skillName }: RowOf<typeof skillRow>, index: number) {
    const skill = this.skills[index];
    if (!skill) return;
    showPicture(icon.ensureComponent(Sprite), skillIcon(skill));
    skillName.text = skill.Def.sMagicName;
  }
}

export const abilities = prefab('prefab/newHero/Abilities', abilitiesLayout, Abilities);
