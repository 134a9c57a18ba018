import type { TClientItem } from '../../defs/records/item';
import { _HIWORD, _LOWORD } from '../../net/words';
import { getJobName } from '../../res/rules/names';
import { ownAbility, ownLook } from '../rules/player';
import { measureOf } from '../rules/wearing';
import { GREEN, type InfoText, line, RED } from './info-line';

/** Level, attack, magic and Taoism, as each kind of equipment asks for them. */
const LABELS = {
  weapon: ['所需等级', '需要攻击', '魔法所需', '道术所需'],
  clothes: ['所需等级', '需要攻击', '所需魔法', '所需道术'],
  equipment: ['所需等级', '攻击所需', '所需魔法', '所需道术'],
} as const;
const AFTER_JOB = LABELS.weapon;
const AFTER_REBIRTH = ['等级', '攻击', '魔法', '道术', '声望'];
const MEMBERS = new Map([
  [6, '行会成员专用'],
  [60, '行会掌门专用'],
  [7, '城堡成员专用'],
  [70, '城堡城主专用'],
  [8, '会员专用'],
]);

const met = (text: string, isMet: boolean) => line(text, isMet ? GREEN : RED);

/** Lines for what a character needs to wear an item. */
export function* requirementLines({ s }: TClientItem, kind: keyof typeof LABELS): Generator<InfoText> {
  const { Need, NeedLevel } = s;
  const own = ownAbility();
  const ownValues = [own?.Level ?? 0, own?.MaxDC ?? 0, own?.MaxMC ?? 0, own?.MaxSC ?? 0];
  const low = _LOWORD(NeedLevel);
  const high = _HIWORD(NeedLevel);
  const single = measureOf(Need);
  if (single !== undefined) {
    yield met(`${LABELS[kind][single]}: ${NeedLevel}`, (ownValues[single] ?? 0) >= NeedLevel);
  } else if (Need >= 10 && Need <= 13) {
    const isOwnJob = ownLook()?.btJob === low;
    yield met(`所需职业: ${getJobName(low) ?? '未知'}`, isOwnJob);
    const colon = kind === 'clothes' ? '：' : ': ';
    yield met(`${AFTER_JOB[Need - 10]}${colon}${high}`, isOwnJob || (ownValues[Need - 10] ?? 0) >= high);
  } else if (Need >= 40 && Need <= 44) yield line(`所需转生&${AFTER_REBIRTH[Need - 40]}: ${NeedLevel}`);
  else if (Need === 4) yield line(`所需转生等级: ${NeedLevel}`);
  else if (Need === 5) yield line(`所需声望: ${NeedLevel}`);
  else if (Need === 81 || Need === 82) {
    yield line(`会员类型: ${low}`);
    yield line(`会员等级>=${high}`);
  } else {
    const members = MEMBERS.get(Need);
    if (members && !(Need === 60 && kind === 'weapon')) yield line(members);
  }
}
