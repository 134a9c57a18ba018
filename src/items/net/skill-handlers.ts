import { SM } from '../../defs/ids';
import type { Handlers } from '../../net/dispatcher';
import { _HIBYTE, _LOBYTE, _MAKELONG } from '../../net/words';
import * as skills from '../lists/skills';

export const skillHandlers: Handlers = {
  [SM.SENDMYMAGIC]: ({ body }) => skills.setSkills(body),
  [SM.ADDMAGIC]: ({ body: skill }) => {
    skills.addMagic(skill);
    skills.putOnSkillPad(skill);
  },
  [SM.DELMAGIC]: ({ record: id }) => skills.delMagic(id),
  [SM.MAGIC_LVEXP]: ({ record: id, param: levels, tag: pointsLowWord, series: pointsHighWord }) => {
    const practicePoints = _MAKELONG(pointsLowWord, pointsHighWord);
    const level = _LOBYTE(levels);
    const strengthening = _HIBYTE(levels);
    skills.updateMagicLvExp(id, level, practicePoints, strengthening);
  },
};
