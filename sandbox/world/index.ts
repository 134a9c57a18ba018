import { deflateSync } from 'node:zlib';
import { CM, SM } from '../../src/defs/ids';
import { TLogonDesc } from '../../src/defs/provisional/bodies';
import { THumFeature } from '../../src/defs/records/actor';
import { TClientConfig } from '../../src/defs/records/client-config';
import { encodeGbk } from '../../src/defs/wire/gbk';
import { encryStringK } from '../../src/net/cipher';
import { packet } from '../../src/net/message';
import { encode6Bit } from '../../src/net/sixbit';
import type { Player, World } from './player';

const START = { map: '0', x: 330, y: 268 };

const settings = {
  DiyCurrencyName: ['金币', '绑定金币', '元宝', '绑定元宝', '游戏点', '金刚石', '灵符', '荣誉', '声望'],
};

/** Client settings, enciphered, and after them the server's own settings as JSON. */
function serverConfig({ macKey }: Player) {
  const record = encryStringK(deflateSync(TClientConfig.write({ nMyShopType: 1 })), macKey);
  const json = encode6Bit(deflateSync(encodeGbk(JSON.stringify(settings))));
  return packet(SM.SERVERCONFIG, { param: record.length, record: json.length, raw: record + json });
}

function logon({ role }: Player, id: number) {
  const desc = TLogonDesc.write({ lTag1: 1 });
  const look = THumFeature.write({ btGender: role.sex, btJob: role.job, nIcon: -1, btHat: 255 });
  const raw = encode6Bit(desc) + encode6Bit(look);
  return packet(SM.LOGON, { record: id, param: START.x, tag: START.y, series: 4, raw });
}

/** A new world. */
export function createWorld(): World {
  const ids = new Map<Player, number>();
  let nextId = 1000;

  return {
    enter(player) {
      ids.set(player, nextId++);
      player.send(packet(SM.SENDNOTICE, { text: '欢迎来到沙巴克城外的新手村。' }));
    },

    leave(player) {
      ids.delete(player);
    },

    answers: {
      [CM.NOTICE_REPLY](player) {
        const id = ids.get(player) ?? 0;
        player.send(serverConfig(player));
        player.send(logon(player, id));
        player.send(packet(SM.NEWMAP, { record: id, param: START.x, tag: START.y, text: `0${START.map}` }));
        player.send(packet(SM.MAPDESCRIPTION, { text: '新手村' }));
      },

      [CM.SERVERUNIXTIME](player) {
        player.send(packet(SM.SERVERUNIXTIME, { text: String(Date.now()) }));
      },

      [CM.WALK](player, _message, refused) {
        player.reply(refused ? '+FAIL!' : '+GOOD!');
      },
    },
  };
}
