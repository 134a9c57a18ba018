import { Config } from '../../defs/config';
import type { TItemSrcClient } from '../../defs/records/item';
import { serverDateText } from '../../defs/wire/server-date';
import { type InfoText, line } from './info-line';

const LAST_TYPE = 50;

/** How an item was made, and who took part. */
function story({ MakeType, MakePlay, MakeObject, MakeMap }: TItemSrcClient): string[] {
  const from = '物品来源: ';
  const map = `地图: ${MakeMap}`;
  const monster = `怪物: ${MakeObject}`;
  const hands = `经手人: ${MakePlay}`;
  switch (MakeType) {
    case 1:
      return [`${from}GM制造`, `制造者: ${MakePlay}`];
    case 2:
      return [`${from}NPC制造`, `获取人: ${MakePlay}`, `NPC: ${MakeObject}`];
    case 3:
    case 13:
      return [`${from}商店购买`, `购买人: ${MakePlay}`];
    case 4:
      return [`${from}杀怪掉落`, map, monster, `击杀者: ${MakePlay}`];
    case 5:
    case 7:
      return [`${from}系统给与`, hands];
    case 6:
      return [`${from}挖矿获取`, map, hands];
    case 8:
      return [`${from}宝箱获取`, `开箱人: ${MakePlay}`, `宝箱: ${MakeObject}`];
    case 9:
      return [`${from}挖肉获取`, map, hands, monster];
    case 15:
      return [`${from}新人赠送`, `赠送人: ${MakePlay}`];
    default:
      return [];
  }
}

/** Where an item came from, and when. */
export function itemsMakeInf(origin: TItemSrcClient): InfoText[] {
  if (origin.MakeType < 1 || origin.MakeType > LAST_TYPE) return [];
  const told = [...story(origin), `时间: ${serverDateText(origin.MakeDate)}`].map((text) =>
    line(text, Config.clYellow),
  );
  return [line(' ', Config.clYellow), line('[物品来源]', '#a2b5cd'), ...told];
}
