import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import { rgbCode } from '../../defs/palette';
import type { Handlers } from '../../net/dispatcher';
import { _HIBYTE, _LOBYTE } from '../../net/words';
import { limitText } from '../../res/rules/texts';
import { showGameSceneProgress } from '../game-scene-progress-bar';
import { showBigFontToast } from '../messages/big-font-toast';
import { showBroadCast } from '../messages/broad-cast-msg';
import { superMsg } from '../messages/rising-lines';
import { deleteToastLines, showToast } from '../messages/toast';

/** Announcements and bars that the server puts on the screen. */
export const uiHandlers: Handlers = {
  [SM.MOVEMESSAGE]: (message) => {
    const { param: colours, series: channel, record: count } = message;
    const txt = limitText(message.body).toLowerCase();
    const queue = Config.G_RollMsg.get(channel) ?? [];
    Config.G_RollMsg.set(channel, queue);
    queue.push({ txt, fcolor: _LOBYTE(colours), bcolor: _HIBYTE(colours), y: channel, count });
    showBroadCast(queue, channel);
  },

  [SM.MOVEUPMESSAGE]: (message) => {
    if (!message.raw) return;
    const { param: colours, tag: size, series: distanceFromTop } = message;
    const style = { fcolor: _LOBYTE(colours), bcolor: _HIBYTE(colours), size };
    const lines = limitText(message.body)
      .split('||')
      .map((text) => ({ text, ...style }));
    Config.g_superMsg = [lines];
    superMsg(lines, distanceFromTop);
  },

  [SM.DELAYMESSAGE]: (message) => {
    showToast({
      msgId: message.record,
      time: message.param,
      f_color: rgbCode.Get2RGB(message.tag),
      outLineColor: rgbCode.Get2RGB(message.series),
      content: limitText(message.body),
    });
  },

  [SM.DELETEDELAYMESSAGE]: ({ record: messageId }) => deleteToastLines(messageId),

  [SM.SENDNEWLINEMSG]: (message) => {
    const { param: colours, tag: sizeAndMode, series: y, record: time } = message;
    showBigFontToast({
      str: limitText(message.body),
      fcolor: _LOBYTE(colours),
      outlineColor: _HIBYTE(colours),
      fontSize: _LOBYTE(sizeAndMode),
      mode: _HIBYTE(sizeAndMode),
      y,
      time,
    });
  },

  [SM.PROGRESSBARDLG]: ({ body, record: seconds }) => {
    const [caption = ''] = limitText(body).split('%');
    showGameSceneProgress(caption, seconds);
  },
};
