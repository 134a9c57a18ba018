import { expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { CM } from '../../../src/defs/ids';
import { mayAct } from '../../../src/defs/may-act';
import { packet } from '../../../src/net/message';
import { send } from '../../../src/net/send';
import type { ObjectRole } from '../../../src/world/actors/object-role';
import { findobject } from '../../../src/world/registry/object-list';
import { Visitor } from '../sandbox/visitor';
import { advanceTime, enterSandbox, getOwnActor, server, useSandboxGame } from './travel';

useSandboxGame();

test.each(['@原地复活', '@安全复活'])(
  'the stall of a player who dies closes and stays closed after his revival: %s',
  (choice) => {
    enterSandbox('stalls');
    const other = new Visitor(server.world, { name: '掌柜' });
    server.order({ place: { map: 'town', x: 46, y: 40 } });
    advanceTime(1);
    const both = (ident: number, fields: Parameters<typeof packet>[1] = {}) => {
      send(packet(ident, { record: Config.playerID, ...fields }));
      other.ask(ident, { record: other.id, ...fields });
    };
    const seen = (look: (one: ObjectRole) => unknown) =>
      [getOwnActor(), findobject(other.id)].map((one) => one && look(one));
    const signs = () => seen(({ labels, playerLook }) => [labels?.stallText, playerLook?.boShopStall]);

    both(CM.OPENMYBAITAN);
    both(CM.STARTBAITAN, { raw: 'swords' });
    advanceTime(1);
    const sign = ['swords', 1];
    expect([signs(), mayAct('move')]).toEqual([[sign, sign], false]);
    server.order({ hurt: { power: 99_999 } });
    advanceTime(2);
    const none = ['', 0];
    expect([signs(), seen(({ is_die }) => is_die)]).toEqual([
      [none, none],
      [true, true],
    ]);
    both(CM.MERCHANTDLGSELECT, { text: choice });
    advanceTime(2);
    expect([signs(), seen(({ is_die }) => is_die)]).toEqual([
      [none, none],
      [false, false],
    ]);
    expect(mayAct('move')).toBe(true);
  },
);
