import { TClientSmartMonster } from '../../src/defs/records/smart-monster';
import { firstPicture, monsterFrames, monsterPack } from '../art/world/frame-table';
import { designed } from '../data/cast';
import { packs } from '../data/packs';

const { ActStand, ActWalk, ActStruck, ActDie, ActAttack, ActDeath } = monsterFrames;
const hits = Array.from({ length: 5 }, () => ActAttack);
/** In the order of the record: stands, walks, is struck, dies, lies dead, strikes in five ways, a spare one, rises. */
const actions = [ActStand, ActWalk, ActStruck, ActDie, ActDie, ...hits, ActStand, ActDeath];

/** "json/Monster.dat": the frames of monsters that this server designed itself. */
export const ownMonsters = TClientSmartMonster.write({
  MonAppr: designed.look,
  ActionFileIdx: packs.indexOf(monsterPack(designed.look)) + 1,
  BaseAction: actions.map(({ start, frame, skip, ftime }) => ({
    ActionInfo: { ActionArr: [firstPicture(designed.look) + start, frame, skip, ftime] },
  })),
});
