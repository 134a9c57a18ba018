import { Config } from '../../defs/config';
import type { TItemSrcClient } from '../../defs/records/item';
import { formatServerDate } from '../../defs/wire/server-date';
import { type InfoText, textLine } from './info-line';

/** Highest `MakeType` of an item with a known origin. */
const MAX_MAKE_TYPE = 50;

/** Texts that say how an item was made, and who took part. */
function originTexts({ MakeType, MakePlay, MakeObject, MakeMap }: TItemSrcClient): string[] {
  const source = '物品来源: ';
  const map = `地图: ${MakeMap}`;
  const monster = `怪物: ${MakeObject}`;
  const firstOwner = `经手人: ${MakePlay}`;
  switch (MakeType) {
    case 1:
      return [`${source}GM制造`, `制造者: ${MakePlay}`];
    case 2:
      return [`${source}NPC制造`, `获取人: ${MakePlay}`, `NPC: ${MakeObject}`];
    case 3:
    case 13:
      return [`${source}商店购买`, `购买人: ${MakePlay}`];
    case 4:
      return [`${source}杀怪掉落`, map, monster, `击杀者: ${MakePlay}`];
    case 5:
    case 7:
      return [`${source}系统给与`, firstOwner];
    case 6:
      return [`${source}挖矿获取`, map, firstOwner];
    case 8:
      return [`${source}宝箱获取`, `开箱人: ${MakePlay}`, `宝箱: ${MakeObject}`];
    case 9:
      return [`${source}挖肉获取`, map, firstOwner, monster];
    case 15:
      return [`${source}新人赠送`, `赠送人: ${MakePlay}`];
    default:
      return [];
  }
}

/** Lines that say where an item came from, and when. */
export function itemsMakeInf(origin: TItemSrcClient): InfoText[] {
  if (origin.MakeType < 1 || origin.MakeType > MAX_MAKE_TYPE) return [];
  const texts = [...originTexts(origin), `时间: ${formatServerDate(origin.MakeDate)}`];
  const lines = texts.map((text) => textLine(text, Config.clYellow));
  return [textLine(' ', Config.clYellow), textLine('[物品来源]', '#a2b5cd'), ...lines];
}
