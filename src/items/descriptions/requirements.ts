import type { TClientItem } from '../../defs/records/item';
import { _HIWORD, _LOWORD } from '../../net/words';
import { getJobName } from '../../res/rules/names';
import { ownAbility, ownLook } from '../rules/player';
import {
  FIRST_JOB_NEED,
  FIRST_REBIRTH_NEED,
  isJobNeed,
  isRebirthNeed,
  NEED,
  requiredAbilityIndex,
} from '../rules/wearing';
import { GREEN, type InfoText, RED, textLine } from './info-line';

/** Level, attack, magic and Taoism, as each kind of equipment asks for them. */
const ABILITY_LABELS = {
  weapon: ['所需等级', '需要攻击', '魔法所需', '道术所需'],
  clothes: ['所需等级', '需要攻击', '所需魔法', '所需道术'],
  equipment: ['所需等级', '攻击所需', '所需魔法', '所需道术'],
} as const;
/** The second requirement of items for one job, and of items for reborn players. */
const JOB_LABELS = ABILITY_LABELS.weapon;
const REBIRTH_LABELS = ['等级', '攻击', '魔法', '道术', '声望'];
const MEMBER_TEXTS = new Map<number, string>([
  [NEED.GUILD_MEMBER, '行会成员专用'],
  [NEED.GUILD_LEADER, '行会掌门专用'],
  [NEED.CASTLE_MEMBER, '城堡成员专用'],
  [NEED.CASTLE_LORD, '城堡城主专用'],
  [NEED.VIP, '会员专用'],
]);
/** `Need` of items for VIP members of a type and level. */
const VIP_LEVEL_NEEDS = [81, 82];

const requirementLine = (text: string, isMet: boolean) => textLine(text, isMet ? GREEN : RED);

/** Lines for what a character needs to wear an item. Jobs and abilities are green if the player has them, else red. */
export function* requirementLines({ s }: TClientItem, kind: keyof typeof ABILITY_LABELS): Generator<InfoText> {
  const { Need, NeedLevel } = s;
  const ability = ownAbility();
  const ownValues = [ability?.Level ?? 0, ability?.MaxDC ?? 0, ability?.MaxMC ?? 0, ability?.MaxSC ?? 0];
  const neededAbility = requiredAbilityIndex(Need);
  if (neededAbility !== undefined) {
    const isMet = (ownValues[neededAbility] ?? 0) >= NeedLevel;
    yield requirementLine(`${ABILITY_LABELS[kind][neededAbility]}: ${NeedLevel}`, isMet);
  } else if (isJobNeed(Need)) {
    const job = _LOWORD(NeedLevel);
    const minAbility = _HIWORD(NeedLevel);
    const isOwnJob = ownLook()?.btJob === job;
    yield requirementLine(`所需职业: ${getJobName(job) ?? '未知'}`, isOwnJob);
    const colon = kind === 'clothes' ? '：' : ': ';
    const abilityIndex = Need - FIRST_JOB_NEED;
    // For players of that job this line is green too, whatever their ability is.
    const isMet = isOwnJob || (ownValues[abilityIndex] ?? 0) >= minAbility;
    yield requirementLine(`${JOB_LABELS[abilityIndex]}${colon}${minAbility}`, isMet);
  } else if (isRebirthNeed(Need)) yield textLine(`所需转生&${REBIRTH_LABELS[Need - FIRST_REBIRTH_NEED]}: ${NeedLevel}`);
  else if (Need === NEED.REBIRTH_LEVEL) yield textLine(`所需转生等级: ${NeedLevel}`);
  else if (Need === NEED.FAME) yield textLine(`所需声望: ${NeedLevel}`);
  else if (VIP_LEVEL_NEEDS.includes(Need)) {
    yield textLine(`会员类型: ${_LOWORD(NeedLevel)}`);
    yield textLine(`会员等级>=${_HIWORD(NeedLevel)}`);
  } else {
    const memberText = MEMBER_TEXTS.get(Need);
    const isHidden = Need === NEED.GUILD_LEADER && kind === 'weapon';
    if (memberText && !isHidden) yield textLine(memberText);
  }
}
