import { dialogPictures } from '../data/dialog-pictures';
import { serverPacket } from '../server-packet';
import { colour, DIALOG_PACK, imageMarkup, SCREEN_CENTRE, textMarkup } from './pages';

/** Bit for a window that the player can move. */
const FLAG_MOVABLE = 1;

/** The page on which a dead player chooses how to rise. The client closes it by itself after these two choices. */
export const revivalMessages = (characterId: number) => [
  serverPacket('OPENBIGMERCHANTBIGDLG', {
    param: dialogPictures.fallen,
    tag: SCREEN_CENTRE,
    series: FLAG_MOVABLE,
    body: `0/0/${DIALOG_PACK}`,
  }),
  serverPacket('MERCHANTSAY', {
    record: characterId,
    body: [
      textMarkup(108, 56, '你已经倒下了，接下来？'),
      textMarkup(89, 80, '不选的话，过一会儿有人送你回镇。', colour.gold, 13),
      `<${imageMarkup('riseHere', 15, 92)}/@原地复活>`,
      `<${imageMarkup('riseHome', 45, 92)}/@安全复活>`,
    ].join(''),
  }),
];
