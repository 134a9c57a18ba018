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
    const { param, series: channel, record: count } = message;
    const txt = limitText(message.body).toLowerCase();
    const queue = Config.G_RollMsg.get(channel) ?? [];
    Config.G_RollMsg.set(channel, queue);
    queue.push({ txt, fcolor: _LOBYTE(param), bcolor: _HIBYTE(param), y: channel, count });
    showBroadCast(queue, channel);
  },

  [SM.MOVEUPMESSAGE]: (message) => {
    if (!message.raw) return;
    const { param, tag: size, series: offset } = message;
    const style = { fcolor: _LOBYTE(param), bcolor: _HIBYTE(param), size };
    const lines = limitText(message.body)
      .split('||')
      .map((text) => ({ text, ...style }));
    Config.g_superMsg = [lines];
    superMsg(lines, offset);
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

  [SM.DELETEDELAYMESSAGE]: ({ record }) => deleteToastLines(record),

  [SM.SENDNEWLINEMSG]: (message) => {
    const { param, tag, series: y, record: time } = message;
    showBigFontToast({
      str: limitText(message.body),
      fcolor: _LOBYTE(param),
      outlineColor: _HIBYTE(param),
      fontSize: _LOBYTE(tag),
      mode: _HIBYTE(tag),
      y,
      time,
    });
  },

  [SM.PROGRESSBARDLG]: ({ body, record: seconds }) => {
    const [caption = ''] = limitText(body).split('%');
    showGameSceneProgress(caption, seconds);
  },
};
