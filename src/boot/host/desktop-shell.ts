import { isRecord } from '../../engine/json';
import { netHost } from '../../net/host';
import type { ShellFiles } from '../../res/loading/resources-mgr';

/** The object that the desktop shell puts on the page. */
export interface ShellChannel {
  send(channel: string, text: string): void;
  on(channel: string, listener: (message: unknown) => void): void;
  /** Waits for the answer. */
  sendSync(channel: string, text: string): unknown;
}

const findShell = () => (globalThis as { desktopShell?: ShellChannel }).desktopShell ?? null;

/** Code of the progress message after which the start-up goes on. */
const SHELL_READY = 2;

/**
 * The resources may lie in the page's own folder, but the desktop program needs their full address. `URL` encodes it,
 * which that program does not expect.
 */
const fullAddress = (address: string) => decodeURI(new URL(encodeURI(address), globalThis.location?.href).href);

/** The launch scene as the shell sees it. */
interface StartScreen {
  handleProgress(stage: string, ratio: number): void;
  setConfig(): void;
}

/** Speaks with the desktop program around the page, which keeps a copy of the resources. */
class DesktopShell {
  /** The launch scene, while it runs. */
  getStartScreen: () => StartScreen | null = () => null;
  private channel: ShellChannel | null = null;

  detectShell() {
    return findShell() !== null;
  }

  /**
   * Called whenever the launch scene starts with the login. Connects the page with the desktop program around it.
   * Listeners for its messages are added only once.
   */
  init() {
    const channel = findShell();
    if (channel && channel !== this.channel) {
      channel.on('fromMain', (notice) => console.log('fromMain', notice));
      channel.on('progress', (message) => this.onProgress(message));
    }
    this.channel = channel;
    this.fromRenderWeb('渲染层加载完毕');
  }

  /** Tells the desktop program in words what the page has done. */
  fromRenderWeb(text: string) {
    this.channel?.send('fromRenderWeb', text);
  }

  /** Lets the desktop program store a copy of the resource at that address. */
  saveResToPackage(address: string) {
    this.channel?.send('saveResToPackage', fullAddress(address));
  }

  /** Where the desktop program keeps its copies of the resources of that address. */
  getWritablePath(address: string) {
    const folder = this.channel?.sendSync('getWritablePath', fullAddress(address));
    return typeof folder === 'string' ? folder : '';
  }

  /** Lets the resource loader use the copies that the desktop program keeps in a folder. */
  filesIn(folder: string): ShellFiles {
    return {
      baseUrl: folder,
      has: (path) => this.channel?.sendSync('checkPath', folder + path) === true,
      save: (url) => this.saveResToPackage(url),
    };
  }

  /** Shows the progress of the desktop program's own work on the loading bar. When it is done, the login opens. */
  private onProgress(message: unknown) {
    const screen = netHost.isLoginScene() && this.getStartScreen();
    if (!screen || !isRecord(message)) return;
    const { info, per, code } = message;
    screen.handleProgress(`${info ?? ''}`, Number(per) || 0);
    if (code === SHELL_READY) screen.setConfig();
  }
}

export const desktopShell = new DesktopShell();
