import { Config } from '../../defs/config';
import type { attributePairs } from '../../defs/records/ability';
import type { TClientItem, TStdItem } from '../../defs/records/item';
import type { TItemScoreRecord } from '../../defs/records/item-score';
import { serverItemName } from '../../net/words';
import { SCORED_KINDS } from './kinds';

type WeightName = keyof TItemScoreRecord;
/** Which weight each attribute of an item is multiplied with. */
type AttributeWeights = { readonly [field in 'HP' | keyof typeof attributePairs]?: WeightName };

const ATTACK_WEIGHTS: AttributeWeights = {
  DC: 'DC',
  MaxDC: 'MaxDC',
  MC: 'MC',
  MaxMC: 'MaxMC',
  SC: 'SC',
  MaxSC: 'MaxSC',
  HP: 'MaxHP',
};
const DEFENCE_WEIGHTS: AttributeWeights = { AC: 'AC', MaxAC: 'MaxAC', MAC: 'MAC', MaxMAC: 'MaxMAC' };
const PRECISION_WEIGHTS: AttributeWeights = { MaxAC: 'Preciseness', MaxMAC: 'Alacrity' };
/** Jewellery keeps other attributes in the fields of defence. By `StdMode`. */
const JEWELLERY_WEIGHTS = new Map<number, AttributeWeights>([
  [19, { MaxAC: 'AntiMC', MaxMAC: 'Lucky' }],
  [20, PRECISION_WEIGHTS],
  [21, { MaxAC: 'HPRecover', MaxMAC: 'MPRecover' }],
  [23, { AC: 'AckSpeed', MaxAC: 'AntiPoison', MaxMAC: 'PoisonRecover' }],
  [24, PRECISION_WEIGHTS],
]);

/** Weights of the extra attributes, by their index in `NewValue`. */
const EXTRA_WEIGHTS: readonly (WeightName | null)[] = [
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
const POWER_WEIGHTS = new Map<number, readonly WeightName[]>([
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
const multiply = (value: number, weight: number) => BigInt(value) * BigInt(weight);

/** Sum of an item's attributes, each multiplied with its weight, and of the weights of its special powers. */
function attributeScore(s: TStdItem, weights: TItemScoreRecord): bigint {
  let score = 0n;
  const attributeWeights = { ...ATTACK_WEIGHTS, ...(JEWELLERY_WEIGHTS.get(s.StdMode) ?? DEFENCE_WEIGHTS) };
  for (const [attribute, weightName] of Object.entries(attributeWeights))
    score += multiply(s[attribute as keyof AttributeWeights], weights[weightName]);
  for (const [index, weightName] of EXTRA_WEIGHTS.entries())
    if (weightName) score += multiply(s.NewValue[index] ?? 0, weights[weightName]);
  for (const weightName of POWER_WEIGHTS.get(s.AniCount) ?? []) score += BigInt(weights[weightName]);
  return score;
}

/** Reads the server's list of scores, with lines such as "…,name,score". The first line of a name counts. */
function parseScores(lines: readonly string[]) {
  const scores = new Map<string, bigint>();
  for (const line of lines) {
    const [, name = '', score = ''] = line.split(',');
    if (!scores.has(name)) scores.set(name, BigInt(Number.parseInt(score, 10) || 0));
  }
  return scores;
}

/** Cache of the parsed scores, as the list may be long. */
let scoreCache = { lines: null as readonly string[] | null, scores: new Map<string, bigint>() };

/** The score that the server's list gives to all items of a name. */
function baseScore(itemName: string): bigint {
  const lines = Config.g_EquipScoreList;
  if (lines !== scoreCache.lines) scoreCache = { lines, scores: parseScores(lines) };
  return scoreCache.scores.get(serverItemName(itemName)) ?? 0n;
}

/** What this very item scores beyond its kind; the first record received counts. */
export const addExScore = ({ MakeIndex }: TClientItem): number | undefined =>
  Config.g_EquipScoreExList.find((record) => record.MakeIndex === MakeIndex)?.iExtItemScore;

/** The equipment score: that of this very item and, by the server's settings, those of its attributes and its name. */
export function getItemScore(item: TClientItem | null | undefined): bigint {
  if (!item) return 0n;
  const weights = Config.g_ItemScoreRecord;
  const ownScore = addExScore(item) ?? 0;
  let score = BigInt(ownScore);
  if (!weights?.BoOpen) return score;
  if (SCORED_KINDS.has(item.s.StdMode)) score += attributeScore(item.s, weights);
  if (weights.boItemBaseScore) score += baseScore(item.s.Name);
  return score;
}
