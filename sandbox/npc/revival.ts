import { dialogPictures } from '../data/dialog-pictures';
import { tell } from '../tell';
import { colour, DIALOG, image, MIDDLE, textAt } from './pages';

const CAN_MOVE = 1;

/** The page on which a dead player chooses how to rise. The client closes it by itself after these two choices. */
export const askToRise = (record: number) => [
  tell('OPENBIGMERCHANTBIGDLG', { param: dialogPictures.fallen, tag: MIDDLE, series: CAN_MOVE, body: `0/0/${DIALOG}` }),
  tell('MERCHANTSAY', {
    record,
    body: [
      textAt(108, 56, '你已经倒下了，接下来？'),
      textAt(89, 80, '不选的话，过一会儿有人送你回镇。', colour.gold, 13),
      `<${image('riseHere', 15, 92)}/@原地复活>`,
      `<${image('riseHome', 45, 92)}/@安全复活>`,
    ].join(''),
  }),
];
