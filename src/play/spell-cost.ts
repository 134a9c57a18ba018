import type { TClientMagic } from '../defs/records/magic';
import type { ObjectRole } from '../world/actors/object-role';

/** As the server rounds: halves to the even neighbour. */
function roundToEven(value: number) {
  const rounded = Math.round(value);
  return rounded - value === 0.5 && rounded % 2 !== 0 ? rounded - 1 : rounded;
}

/** Whether an actor has the mana for a skill. */
export function judgeMagicMp(magic: TClientMagic | null | undefined, actor: ObjectRole | null) {
  const mana = actor?.m_Abil.MP;
  if (!magic || mana === undefined) return false;
  const { wSpell, btTrainLv, btDefSpell } = magic.Def;
  const cost = roundToEven((wSpell / (btTrainLv + 1)) * (magic.Level + 1)) + btDefSpell;
  return mana >= cost;
}
