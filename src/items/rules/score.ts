import { Config } from '../../defs/config';
import type { attributePairs } from '../../defs/records/ability';
import type { TClientItem, TStdItem } from '../../defs/records/item';
import type { TItemScoreRecord } from '../../defs/records/item-score';
import { afterMark } from '../../net/words';
import { SCORED } from './kinds';

type Weight = keyof TItemScoreRecord;
/** Which weight each attribute of an item is multiplied with. */
type Terms = { readonly [field in 'HP' | keyof typeof attributePairs]?: Weight };

const ATTACK: Terms = { DC: 'DC', MaxDC: 'MaxDC', MC: 'MC', MaxMC: 'MaxMC', SC: 'SC', MaxSC: 'MaxSC', HP: 'MaxHP' };
const DEFENCE: Terms = { AC: 'AC', MaxAC: 'MaxAC', MAC: 'MAC', MaxMAC: 'MaxMAC' };
const PRECISION: Terms = { MaxAC: 'Preciseness', MaxMAC: 'Alacrity' };
/** Jewellery keeps other attributes in the fields of defence. */
const JEWELLERY = new Map<number, Terms>([
  [19, { MaxAC: 'AntiMC', MaxMAC: 'Lucky' }],
  [20, PRECISION],
  [21, { MaxAC: 'HPRecover', MaxMAC: 'MPRecover' }],
  [23, { AC: 'AckSpeed', MaxAC: 'AntiPoison', MaxMAC: 'PoisonRecover' }],
  [24, PRECISION],
]);

/** Weights of the extra attributes, by their place in `NewValue`. */
const EXTRAS: readonly (Weight | null)[] = [
  'Crit',
  'ADDHurt',
  'DecAC',
  'DecMAC',
  'CloseDefense',
  'Rebound',
  'HPRecover',
  'ItemAttachEXP',
  'AddDnger',
  'TeamUpHurt',
  'ADDHurt',
  null,
  null,
  'MPRecover',
];

/** Weights of an item's special powers, by `AniCount`. */
const POWERS = new Map<number, readonly Weight[]>([
  [111, ['HideMode']],
  [112, ['Teleport']],
  [113, ['Paralysis']],
  [114, ['Revival']],
  [115, ['FlameRing']],
  [116, ['RecoveryRing']],
  [118, ['MagicShield']],
  [119, ['MuscleRing']],
  [120, ['FastTrain']],
  [121, ['ProbeNecklace']],
  [135, ['MoXieSuite']],
  [138, ['HongMoSuite']],
  [139, ['UnParalysis']],
  [140, ['SupermanItem']],
  [143, ['UnMagicShield']],
  [144, ['UnRevival']],
  [150, ['Paralysis', 'MagicShield']],
  [151, ['Paralysis', 'FlameRing']],
  [152, ['Paralysis', 'RecoveryRing']],
  [153, ['Paralysis', 'MuscleRing']],
  [154, ['MagicShield', 'FlameRing']],
  [155, ['MagicShield', 'RecoveryRing']],
  [156, ['MagicShield', 'MuscleRing']],
  [157, ['Teleport', 'Paralysis']],
  [158, ['Teleport', 'MagicShield']],
  [159, ['Teleport', 'ProbeNecklace']],
  [160, ['Teleport', 'Revival']],
  [161, ['Paralysis', 'Revival']],
  [162, ['MagicShield', 'Revival']],
  [163, ['UnParalysis', 'Teleport']],
  [171, ['NoDropItem']],
  [172, ['NoDropUseItem']],
  [180, ['DropExp']],
  [181, ['DroLevel']],
]);

/** Products of two 32-bit numbers go beyond what plain numbers hold exactly. */
const times = (value: number, weight: number) => BigInt(value) * BigInt(weight);

function attributeScore(s: TStdItem, weights: TItemScoreRecord): bigint {
  let score = 0n;
  const terms: Terms = { ...ATTACK, ...(JEWELLERY.get(s.StdMode) ?? DEFENCE) };
  for (const [field, weight] of Object.entries(terms)) score += times(s[field as keyof Terms], weights[weight]);
  for (const [place, weight] of EXTRAS.entries()) if (weight) score += times(s.NewValue[place] ?? 0, weights[weight]);
  for (const weight of POWERS.get(s.AniCount) ?? []) score += BigInt(weights[weight]);
  return score;
}

/** The server's list says "…,name,score"; the first line of a name counts. */
function readScores(list: readonly string[]) {
  const scores = new Map<string, bigint>();
  for (const line of list) {
    const [, name = '', score = ''] = line.split(',');
    if (!scores.has(name)) scores.set(name, BigInt(Number.parseInt(score, 10) || 0));
  }
  return scores;
}

/** Cache of the parsed scores, as the list may be long. */
let cache = { list: null as readonly string[] | null, scores: new Map<string, bigint>() };

function baseScore(name: string): bigint {
  const list = Config.g_EquipScoreList;
  if (list !== cache.list) cache = { list, scores: readScores(list) };
  return cache.scores.get(afterMark(name)) ?? 0n;
}

/** What this very item scores beyond its kind; the first record received counts. */
export const addExScore = ({ MakeIndex }: TClientItem): number | undefined =>
  Config.g_EquipScoreExList.find((record) => record.MakeIndex === MakeIndex)?.iExtItemScore;

/** The equipment score, by the weights that the server has sent. */
export function getItemScore(item: TClientItem | null | undefined): bigint {
  if (!item) return 0n;
  const weights = Config.g_ItemScoreRecord;
  let score = BigInt(addExScore(item) ?? 0);
  if (!weights?.BoOpen) return score;
  if (SCORED.has(item.s.StdMode)) score += attributeScore(item.s, weights);
  if (weights.boItemBaseScore) score += baseScore(item.s.Name);
  return score;
}
