import { serverPacket } from '../server-packet';

/** Commands that the chat offers, with their captions. */
export const commandListMessage = serverPacket('SPECIALCMD', {
  body: [
    ['@骑马', '骑马'],
    ['@下马', '下马'],
    ['@rest', '下属休息'],
    ['@整理包裹', '整理包裹'],
    ['@远程仓库', '远程仓库'],
    ['@传音', '千里传音'],
  ].map(([sCmd = '', sCaption = '']) => ({ sCmd, sCaption })),
});
