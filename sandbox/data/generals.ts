/** Generals that players can win for their armies; a portrait's number is its place in this list. */
export const generals = [
  { name: '铁山', job: 0, sex: 0 },
  { name: '红缨', job: 0, sex: 1 },
  { name: '霜叟', job: 1, sex: 0 },
  { name: '流萤', job: 1, sex: 1 },
  { name: '青松子', job: 2, sex: 0 },
  { name: '素问', job: 2, sex: 1 },
  { name: '金甲虎', job: 0, sex: 0 },
  { name: '墨鸢', job: 0, sex: 1 },
  { name: '炎君', job: 1, sex: 0 },
  { name: '冰绡', job: 1, sex: 1 },
  { name: '白鹤', job: 2, sex: 0 },
  { name: '碧萝', job: 2, sex: 1 },
] as const;
export type GeneralName = (typeof generals)[number]['name'];
