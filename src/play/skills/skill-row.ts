import type { TClientMagic } from '../../defs/records/magic';
import type { HumSkillData } from '../../defs/records/ui';
import { Sprite } from '../../engine/pictures/sprite';
import type { Label } from '../../engine/text/label';
import type { Node } from '../../engine/tree/node';
import { showPicture } from '../../items/cells/item-pictures';
import { colours, fontSizes, listRow, text } from '../../ui/kit/index';
import { skillIcon } from './skill-icon';

/** From this level on, a skill is not trained any more. */
const FULLY_TRAINED_LEVEL = 3;

export interface SkillRow {
  readonly skillPic: Node;
  readonly skillName: Label;
  readonly skillLevel: Label;
  readonly skillEXP: Label;
  readonly skillQuickNum: Label;
}

/** The row of a learned skill in a list. */
export const skillRow = <const N extends string>(name: N) =>
  listRow(
    name,
    [372, 62],
    [
      { name: 'skillPic', at: [-152, 0], size: [46, 46], image: { fixedSize: true }, bind: 'skillPic' },
      text(
        'skillName',
        -118,
        12,
        { size: fontSizes.normal, color: colours.highlight },
        { anchor: [0, 0.5], bind: 'skillName' },
      ),
      text('skillLevel', 60, 12, {}, { anchor: [0, 0.5], bind: 'skillLevel' }),
      text('skillEXP', -118, -13, { color: colours.muted }, { anchor: [0, 0.5], bind: 'skillEXP' }),
      text('skillQuickNum', 172, 0, { size: fontSizes.normal }, { anchor: [1, 0.5], bind: 'skillQuickNum' }),
    ],
  );

/** The data of a skill's row. `quickNum` is the skill's slot on the skill pad, 0 for none. */
export const skillData = (obj: TClientMagic, quickNum: number, name = obj.Def.sMagicName): HumSkillData => ({
  name,
  level: obj.Level,
  nowExp: obj.CurTrain,
  maxExp: obj.Def.MaxTrain[obj.Level] ?? 0,
  quickNum,
  obj,
});

/** Shows the data of a skill in its row. */
export function fillSkillRow(row: SkillRow, { name, level, nowExp, maxExp, quickNum, obj }: HumSkillData) {
  showPicture(row.skillPic.ensureComponent(Sprite), skillIcon(obj));
  row.skillName.text = name;
  row.skillLevel.text = `${level}级`;
  row.skillEXP.text = level >= FULLY_TRAINED_LEVEL ? '经验： -' : `经验：（${nowExp}/${maxExp}）`;
  row.skillQuickNum.text = quickNum > 0 ? `NO.${quickNum}` : '';
}
