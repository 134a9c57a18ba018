import { dialogPictures } from '../data/dialog-pictures';
import { tell } from '../tell';
import { at, colour, DIALOG, image, MIDDLE } from './pages';

const CAN_MOVE = 1;

/** What the dead are asked. The client closes the page by itself after these two answers. */
export const askToRise = (record: number) => [
  tell('OPENBIGMERCHANTBIGDLG', {
    ...{ param: dialogPictures.fallen, tag: MIDDLE, series: CAN_MOVE, body: `0/0/${DIALOG}` },
  }),
  tell('MERCHANTSAY', {
    record,
    body: [
      at(108, 56, '你已经倒下了，接下来？'),
      at(89, 80, '不选的话，过一会儿有人送你回镇。', colour.gold, 13),
      `<${image('riseHere', 15, 92)}/@原地复活>`,
      `<${image('riseHome', 45, 92)}/@安全复活>`,
    ].join(''),
  }),
];
