import { balanceOf } from '../../../sandbox/items/purse';
import { isDealing } from '../../../sandbox/trade/deal';
import { Character } from '../../../sandbox/world/character';
import { Fighter } from '../../../sandbox/world/fighter';
import type { Realm } from '../../../sandbox/world/realm';
import { Config } from '../../../src/defs/config';
import { GOLD_TYPE } from '../../../src/defs/enums';
import { getCurrencyNumByGoldType } from '../../../src/res/rules/currencies';
import { PLAYER_STATE } from '../../../src/world/actors/actor-fields';
import type { ObjectRole } from '../../../src/world/actors/object-role';
import { Mapdata } from '../../../src/world/map/map-data';
import { findobject, object_list } from '../../../src/world/registry/object-list';
import { advanceTime, getOwnActor } from './travel';

/** Seconds between two comparisons. */
const CHECK_INTERVAL_SECONDS = 0.25;
/** Seconds after which every message on its way has arrived. */
const MAX_WAIT_SECONDS = 12;

/** For each property of an actor: what the client shows, and what is true on the server. */
const actorValues = (shown: ObjectRole, real: Fighter) => ({
  dead: [shown.is_die, real.dead],
  lies: [shown.playerLook ? shown.cur_state === PLAYER_STATE.DIE : real.dead, real.dead],
  stands: [`${shown.target_pos.x}/${shown.target_pos.y}`, `${real.x}/${real.y}`],
  sells: [shown.labels?.stallText ?? '', real instanceof Character ? real.stallName : ''],
  sits: [Boolean(shown.playerLook?.boShopStall), real instanceof Character && real.stallName !== ''],
  rides: [shown.rides, real instanceof Character && real.isRiding],
  paralysed: [shown.ddl_state !== 0, real.conditions.has('paralysed')],
});

/** For each property of the player himself: what the client has stored, and what is true on the server. */
const playerValues = (player: Character) => {
  const { dead, stallName, map, hp, maxHp, currentOpponent, hero, items } = player;
  return {
    map: [Mapdata.cur_id, map.file],
    'held by death': [Config.roledielock, dead],
    'held by his stall': [Config.player_stalls, stallName !== ''],
    'held by the map': [Config.rockerlock, false],
    // In a fight health changes with each blow, so it isn't compared.
    health: [currentOpponent ? hp : getOwnActor().m_Abil.HP, hp],
    'most health': [getOwnActor().m_Abil.MaxHP, maxHp],
    hero: [Config.g_myHero !== null, hero !== undefined],
    deal: [Config.MainScene?.isOpen('MakeDeal'), isDealing(player)],
    gold: [getCurrencyNumByGoldType(GOLD_TYPE.g_GameCionNum), balanceOf(player, GOLD_TYPE.g_GameCionNum)],
    bag: [
      idsOf(
        [...Config.g_BagItemsList, ...Config.g_MyJiaoYiList, ...Config.g_boxItemArr].map((item) => item?.MakeIndex),
      ),
      idsOf(items.bag.map(({ id }) => id)),
    ],
  };
};

const idsOf = (list: readonly (number | undefined)[]) => list.filter(Boolean).sort().join();

/** Everything that the clients currently show differently from the server, with both values. */
function findDifferences(realm: Realm, player: Character): Map<string, string> {
  const found = new Map<string, string>();
  const compare = (name: string, all: Readonly<Record<string, readonly unknown[]>>) => {
    for (const [what, [shown, real]] of Object.entries(all))
      if (shown !== real) found.set(`${name} ${what}`, `${shown} for ${real}`);
  };
  compare('the player', playerValues(player));
  for (const watcher of realm.onlinePlayers) {
    for (const id of watcher.visibleIds) {
      const isThere = realm.actors.has(id) || realm.groundObjects.has(id);
      compare(`${watcher.name} and ${id}`, { 'who has left': [isThere, true] });
    }
  }
  for (const { id, labels } of object_list)
    if (id !== player.id) compare(`${labels?.text} ${id}`, { 'in view': [true, player.visibleIds.has(id)] });
  for (const id of [player.id, ...player.visibleIds]) {
    const shown = findobject(id);
    const real = realm.actors.get(id);
    if (!(real instanceof Fighter)) continue;
    if (shown) compare(`${real.name} ${id}`, actorValues(shown, real));
    // Dead monsters disappear from the client's view after a while.
    else if (!real.dead || real instanceof Character) compare(`${real.name} ${id}`, { 'in view': [false, true] });
  }
  return found;
}

/** Differences between client and server that remain when all messages have arrived. */
export function findLastingDifferences(realm: Realm, player: Character): string[] {
  let lasting = findDifferences(realm, player);
  for (let time = 0; time < MAX_WAIT_SECONDS && lasting.size; time += CHECK_INTERVAL_SECONDS) {
    advanceTime(CHECK_INTERVAL_SECONDS);
    const now = findDifferences(realm, player);
    lasting = new Map([...now].filter(([what]) => lasting.has(what)));
  }
  return [...lasting].map((one) => one.join(': '));
}
