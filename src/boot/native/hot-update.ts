import { clock } from '../../engine/time/clock';
import { md5Text } from './md5';
import { platform } from './platform';
import type { UpdateEvent, UpdateManager } from './update-manager';

const MANIFEST_FILE = 'project.manifest';
const STORAGE_FOLDER = 'hotupdate_storage';
const MAX_RETRIES = 2;
const RESTART_DELAY_MS = 1000;

/** Shows the progress of the update to the player. */
export interface UpdateScreen {
  handleProgress(stage: string, ratio: number): void;
  showMessage(text: string): void;
  showVersion(text: string): void;
}

/** Brings a native build up to date before the game starts. Whatever goes wrong, the start goes on. */
class HotUpdate {
  private isUpdating = false;
  private failCount = 0;
  private manager: UpdateManager | null = null;
  private done: (() => void) | null = null;
  private screen: UpdateScreen = { handleProgress() {}, showMessage() {}, showVersion() {} };

  /**
   * Brings a native build up to date. `done` is called once, unless an update was installed: then the program restarts.
   */
  init(screen: UpdateScreen, done: () => void) {
    this.stop();
    this.failCount = 0;
    this.screen = screen;
    this.done = done;
    this.handleUpdate();
  }

  /** Prepares the update of a native build, and starts it. */
  private handleUpdate() {
    const { native } = platform;
    if (!native) return;
    const manager = native.makeUpdateManager(MANIFEST_FILE, native.writablePath + STORAGE_FOLDER);
    this.manager = manager;
    const version = `版本: ${manager.localVersion}`;
    this.screen.showMessage(version);
    this.screen.showVersion(version);
    manager.verify = (bytes, { path, md5, compressed }) => {
      const isSame = md5Text(bytes) === md5.toLowerCase();
      if (isSame) this.screen.showMessage(`Verification passed : ${path}${compressed ? '' : ` (${md5})`}`);
      return isSame;
    };
    this.checkUpdate();
  }

  /** Looks for an update, unless the search or an update is already under way. */
  checkUpdate() {
    if (this.isUpdating) return this.screen.showMessage('检查更新 ...');
    if (!this.manager) return;
    this.isUpdating = true;
    this.manager.onEvent = (event) => this.checkCb(event);
    this.manager.checkUpdate();
  }

  /** Handles the result of the search for an update. */
  private checkCb(event: UpdateEvent) {
    switch (event.kind) {
      case 'no-local-manifest':
        this.screen.showMessage('No local manifest file found, hot update skipped.');
        // The download fails for the same reason, and then the start-up goes on.
        return this.hotUpdate();
      case 'manifest-not-downloaded':
      case 'manifest-not-readable':
        this.screen.showMessage('检查更新文件失败，跳过更新');
        return this.continueStart();
      case 'up-to-date':
        this.screen.showMessage('已经是最新版本');
        return this.continueStart();
      case 'new-version':
        this.screen.showMessage(`发现新版本准备更新 (${Math.ceil(event.totalBytes / 1024)}kb)`);
        return this.hotUpdate();
    }
  }

  /** Downloads the changed files. */
  private hotUpdate() {
    const { manager } = this;
    if (!manager) return;
    this.failCount = 0;
    this.isUpdating = true;
    manager.onEvent = (event) => this.updateCb(event);
    manager.update();
  }

  /** Handles the progress and the end of the download. */
  private updateCb(event: UpdateEvent) {
    const { screen } = this;
    switch (event.kind) {
      case 'progress':
        return screen.handleProgress('加载更新', event.totalBytes > 0 ? event.bytes / event.totalBytes : 0);
      case 'no-local-manifest':
        screen.showMessage('No local manifest file found, hot update skipped.');
        return this.continueStart();
      case 'manifest-not-downloaded':
      case 'manifest-not-readable':
        screen.showMessage('Fail to download manifest file, hot update skipped.');
        return this.continueStart();
      case 'up-to-date':
        screen.showMessage('已经是最新版本');
        return this.continueStart();
      case 'finished':
        screen.showMessage(`更新完成 ${event.message}`);
        this.stop();
        clock.after(RESTART_DELAY_MS, () => platform.native?.restart());
        return;
      case 'failed':
        screen.showMessage(`更新失败 ${event.message}`);
        this.failCount += 1;
        if (this.failCount > MAX_RETRIES) return this.continueStart();
        screen.showMessage('重试更新失败资源...');
        this.manager?.downloadFailedFiles();
        return;
      case 'file-error':
        return screen.showMessage(`Asset update error: ${event.file}, ${event.message}`);
      case 'decompression-error':
        return screen.showMessage(event.message);
    }
  }

  /** Continues the start-up with the files that are there. */
  private continueStart() {
    const { done } = this;
    this.stop();
    done?.();
  }

  /** Ends the hot update. Its further events are ignored. */
  private stop() {
    if (this.manager) this.manager.onEvent = null;
    this.manager = null;
    this.isUpdating = false;
    this.done = null;
  }
}

export const hotUpdate = new HotUpdate();
