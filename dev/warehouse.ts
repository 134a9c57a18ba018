// The preview of the guild's warehouse, which no button of the game opens: its stock is a copy of the player's bag.
import { Config } from '../src/defs/config';
import { prefab } from '../src/engine/tree/prefab';
import { guildWarehouseView } from '../src/guild/warehouse/warehouse-view';
import { GameWindow, windowFrame } from '../src/ui/kit/index';
import './world';

const warehouseWindow = prefab(
  'dev/GuildWarehouse',
  windowFrame('GuildWarehouse', { title: '行会仓库', size: [860, 540] }, [
    { name: 'wardhouseView', at: [0, -20], prefab: guildWarehouseView },
  ]),
  GameWindow,
);

const bagCheck = setInterval(() => {
  if (!Config.g_BagItemsList.some((item) => item)) return;
  clearInterval(bagCheck);
  Config.MainScene?.openWindow(warehouseWindow.instantiate());
}, 200);
