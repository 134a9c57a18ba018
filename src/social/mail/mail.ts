import { prefab } from '../../engine/tree/prefab';
import { GameWindow, windowFrame } from '../../ui/kit/index';
import type { WindowDefinition } from '../../ui/windows';
import { PANEL_SIZE } from '../panel';
import { type MailPanel, mailPanel } from './mail-panel';
import { createMailListRequest } from './requests';

const { width, height } = PANEL_SIZE;

const windowLayout = windowFrame('Mail', { title: '邮件', size: [width + 52, height + 78], onClose: 'onCloseView' }, [
  { name: 'view', prefab: mailPanel, at: [0, -15], bind: 'view' },
]);

/** The mails in a window of their own. */
class Mail extends GameWindow {
  declare readonly view: MailPanel;

  /** The window is only hidden, and the next press of its button shows it again. */
  onCloseView() {
    this.node.active = false;
  }
}

export const mailWin: WindowDefinition = {
  prefab: prefab('prefab/socialize/Mail', windowLayout, Mail),
  ask: () => [createMailListRequest()],
  hidesOnClose: true,
  ignoresQuickPresses: true,
  buttons: ['btn_mail', 'pc_mail'],
  key: 'KeyM',
};
