import { isRecord } from '../../engine/json';
import { netHost } from '../../net/host';
import type { ShellFiles } from '../../res/loading/resources-mgr';

/** The object that the desktop shell puts on the page. */
export interface ShellChannel {
  send(channel: string, text: string): void;
  on(channel: string, heard: (message: unknown) => void): void;
  /** Waits for the answer. */
  sendSync(channel: string, text: string): unknown;
}

const shellOfPage = () => (globalThis as { desktopShell?: ShellChannel }).desktopShell ?? null;

/** The resources may lie in the page's own folder, but the shell needs their full address. */
const fullAddress = (address: string) => new URL(address, globalThis.location?.href).href;

/** The launch scene as the shell sees it. */
interface StartScreen {
  handleProgress(stage: string, ratio: number): void;
  setConfig(): void;
}

/** Speaks with the desktop program around the page, which keeps a copy of the resources. */
class DesktopShell {
  /** The launch scene, while it runs. */
  startScreen: () => StartScreen | null = () => null;
  private channel: ShellChannel | null = null;

  detectShell() {
    return shellOfPage() !== null;
  }

  /** Called whenever the launch scene starts with the login. Listeners for the shell's messages are added only once. */
  init() {
    const channel = shellOfPage();
    if (channel && channel !== this.channel) {
      channel.on('fromMain', (notice) => console.log('fromMain', notice));
      channel.on('progress', (progress) => this.progress(progress));
    }
    this.channel = channel;
    this.fromRenderWeb('渲染层加载完毕');
  }

  fromRenderWeb(text: string) {
    this.channel?.send('fromRenderWeb', text);
  }

  saveResToPackage(address: string) {
    this.channel?.send('saveResToPackage', fullAddress(address));
  }

  /** Where the shell keeps its copy of the resources of that address. */
  getWritablePath(address: string) {
    const folder = this.channel?.sendSync('getWritablePath', fullAddress(address));
    return typeof folder === 'string' ? folder : '';
  }

  files(folder: string): ShellFiles {
    return {
      folder,
      holds: (path) => this.channel?.sendSync('checkPath', folder + path) === true,
      save: (url) => this.saveResToPackage(url),
    };
  }

  private progress(message: unknown) {
    const screen = netHost.isLoginScene() && this.startScreen();
    if (!screen || !isRecord(message)) return;
    const { info, per, code } = message;
    screen.handleProgress(`${info ?? ''}`, Number(per) || 0);
    if (code === 2) screen.setConfig();
  }
}

export const desktopShell = new DesktopShell();
