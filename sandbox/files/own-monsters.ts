import { TClientSmartMonster } from '../../src/defs/records/smart-monster';
import { getFirstMonsterFrame, getMonsterPack, monsterFrames } from '../art/world/frame-table';
import { customChief } from '../data/cast';
import { packs } from '../data/packs';

const { ActStand, ActWalk, ActStruck, ActDie, ActAttack, ActDeath } = monsterFrames;
const attackActions = Array.from({ length: 5 }, () => ActAttack);
/** In the order of the record: stands, walks, is struck, dies, lies dead, strikes in five ways, a spare one, rises. */
const actions = [ActStand, ActWalk, ActStruck, ActDie, ActDie, ...attackActions, ActStand, ActDeath];

/** "json/Monster.dat": the frames of monsters that this server designed itself. */
export const ownMonsterFile = TClientSmartMonster.write({
  MonAppr: customChief.look,
  // A pack is a folder of numbered pictures. In this file the packs count from 1.
  ActionFileIdx: packs.indexOf(getMonsterPack(customChief.look)) + 1,
  BaseAction: actions.map(({ start, frame, skip, ftime }) => ({
    ActionInfo: { ActionArr: [getFirstMonsterFrame(customChief.look) + start, frame, skip, ftime] },
  })),
});
