import { prefab } from '../../engine/tree/prefab';
import { GameWindow, window } from '../../ui/kit/index';
import { PANEL } from '../panel';
import { type MailPanel, mailPanel } from './mail-panel';

const { width, height } = PANEL;

const windowLayout = window('Mail', { title: '邮件', size: [width + 52, height + 78], onClose: 'onCloseView' }, [
  { name: 'view', prefab: mailPanel, at: [0, -15], bind: 'view' },
]);

/** The mails in a window of their own. */
class Mail extends GameWindow {
  declare readonly view: MailPanel;

  /** Hidden, it is there again at the next press of its button. */
  onCloseView() {
    this.node.active = false;
  }
}

export const mailWin = prefab('prefab/socialize/Mail', windowLayout, Mail);
