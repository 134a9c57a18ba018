import { clock } from '../../engine/time/clock';
import { md5Text } from './md5';
import { platform } from './platform';
import type { UpdateEvent, UpdateManager } from './update-manager';

const MANIFEST = 'project.manifest';
const STORAGE = 'hotupdate_storage';
const RETRIES = 2;
const RESTART_DELAY = 1000;

/** Shows the progress of the update to the player. */
export interface UpdateScreen {
  handleProgress(stage: string, ratio: number): void;
  tell(text: string): void;
  showVersion(text: string): void;
}

/** Brings a native build up to date before the game starts. Whatever goes wrong, the start goes on. */
class HotUpdate {
  private updating = false;
  private failCount = 0;
  private manager: UpdateManager | null = null;
  private done: (() => void) | null = null;
  private screen: UpdateScreen = { handleProgress() {}, tell() {}, showVersion() {} };

  /** `done` is called once, unless an update was installed: then the program restarts. */
  init(screen: UpdateScreen, done: () => void) {
    this.stop();
    this.failCount = 0;
    this.screen = screen;
    this.done = done;
    this.handleUpdate();
  }

  private handleUpdate() {
    const { native } = platform;
    if (!native) return;
    const manager = native.makeUpdateManager(MANIFEST, native.writablePath + STORAGE);
    this.manager = manager;
    const version = `版本: ${manager.localVersion}`;
    this.screen.tell(version);
    this.screen.showVersion(version);
    manager.verify = (bytes, { path, md5, compressed }) => {
      const isSame = md5Text(bytes) === md5.toLowerCase();
      if (isSame) this.screen.tell(`Verification passed : ${path}${compressed ? '' : ` (${md5})`}`);
      return isSame;
    };
    this.checkUpdate();
  }

  checkUpdate() {
    if (this.updating) return this.screen.tell('检查更新 ...');
    if (!this.manager) return;
    this.updating = true;
    this.manager.heard = (event) => this.checkCb(event);
    this.manager.checkUpdate();
  }

  private checkCb(event: UpdateEvent) {
    switch (event.kind) {
      case 'no-local-manifest':
        this.screen.tell('No local manifest file found, hot update skipped.');
        return this.hotUpdate();
      case 'manifest-not-downloaded':
      case 'manifest-not-readable':
        this.screen.tell('检查更新文件失败，跳过更新');
        return this.goOn();
      case 'up-to-date':
        this.screen.tell('已经是最新版本');
        return this.goOn();
      case 'new-version':
        this.screen.tell(`发现新版本准备更新 (${Math.ceil(event.totalBytes / 1024)}kb)`);
        return this.hotUpdate();
    }
  }

  private hotUpdate() {
    const { manager } = this;
    if (!manager) return;
    this.failCount = 0;
    this.updating = true;
    manager.heard = (event) => this.updateCb(event);
    manager.update();
  }

  private updateCb(event: UpdateEvent) {
    const { screen } = this;
    switch (event.kind) {
      case 'progress':
        return screen.handleProgress('加载更新', event.totalBytes > 0 ? event.bytes / event.totalBytes : 0);
      case 'no-local-manifest':
        screen.tell('No local manifest file found, hot update skipped.');
        return this.goOn();
      case 'manifest-not-downloaded':
      case 'manifest-not-readable':
        screen.tell('Fail to download manifest file, hot update skipped.');
        return this.goOn();
      case 'up-to-date':
        screen.tell('已经是最新版本');
        return this.goOn();
      case 'finished':
        screen.tell(`更新完成 ${event.message}`);
        this.stop();
        clock.after(RESTART_DELAY, () => platform.native?.restart());
        return;
      case 'failed':
        screen.tell(`更新失败 ${event.message}`);
        this.failCount += 1;
        if (this.failCount > RETRIES) return this.goOn();
        screen.tell('重试更新失败资源...');
        this.manager?.downloadFailedFiles();
        return;
      case 'file-error':
        return screen.tell(`Asset update error: ${event.file}, ${event.message}`);
      case 'decompression-error':
        return screen.tell(event.message);
    }
  }

  /** Continues the start-up with the files that are there. */
  private goOn() {
    const { done } = this;
    this.stop();
    done?.();
  }

  private stop() {
    if (this.manager) this.manager.heard = null;
    this.manager = null;
    this.updating = false;
    this.done = null;
  }
}

export const hotUpdate = new HotUpdate();
