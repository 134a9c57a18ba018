import { Config } from '../defs/config';
import { RELEASE_CHANNEL } from '../defs/login-type';
import type { SceneSlot } from '../defs/state/slots';
import type { ProgressBar } from '../engine/controls/progress-bar';
import { EventMgr } from '../engine/event-bus';
import { Sprite } from '../engine/pictures/sprite';
import type { Label } from '../engine/text/label';
import { Component } from '../engine/tree/component';
import { director } from '../engine/tree/director';
import { Node } from '../engine/tree/node';
import { type Prefab, prefab } from '../engine/tree/prefab';
import { netHost } from '../net/host';
import { Animationmodule } from '../res/animation/animation-module';
import { GameRoot } from '../res/game-root';
import { loadPicture } from '../res/loading/pictures';
import { resourcesMgr } from '../res/loading/resources-mgr';
import { audioManager } from '../res/sound/audio-manager';
import { LoginSceneProgressBar, loginSceneProgressBar } from '../ui/login-scene-progress-bar';
import { gameTypeConfig } from './game-type-config';
import { GameSdk } from './host/game-sdk';
import { NativeMsgHandle } from './host/native-msg-handle';
import { LoginScene } from './login/login-scene';
import { hotUpdate, type UpdateScreen } from './native/hot-update';
import { platform } from './native/platform';
import { fetchArchiveAhead } from './preload/archive';
import { CONFIG_STAGE, type PreloadScreen, resPreloadMgr } from './preload/res-preload-mgr';
import { sceneCanvasLayout } from './scene-canvas.layout';

/** Seen while the start-up loads, in the order in which they are needed. */
const LOADING_PICTURES = ['LoginScene/login0.png', 'LoginScene/main_load_bg.png', 'LoginScene/main_load$bar.png'];

/** How long the start-up waits for these pictures. Later ones are shown when they have loaded. */
const MAX_PICTURES_WAIT_MS = 5000;

/** Time until the game scene is requested again after it failed to load. */
const RETRY_DELAY_MS = 3000;

/** The launch scene: brings the client from the first frame to the login, to role select and into the game. */
export class SceneCanvas extends Component implements SceneSlot, PreloadScreen {
  declare readonly pref_login: Node;
  declare readonly pref_role: Node;
  /** Covers the screen while the player waits for the game scene. */
  declare readonly load_game_bg: Node;
  declare readonly load_game_bar: ProgressBar;
  /** Covers the screen during the start-up. */
  declare readonly load_res_bar: Node;
  /** Covers the screen with the busy indicator. */
  declare readonly load_mask: Node;
  declare readonly version: Label;

  /** The game scene can be entered at once. */
  isLoadGameDone = false;
  private progressBar: LoginSceneProgressBar | null = null;
  loginView: LoginScene | null = null;
  private isLoginRequested = false;
  private isRoleRequested = false;
  /** The game scene is being entered. This must not happen twice. */
  private isEnteringGame = false;
  /** Called once, when the preloader has finished. */
  private onPreloaded: (() => void) | null = null;

  /** Begins the start-up. In a native build it waits for the address of the game's files. */
  protected override onLoad() {
    this.node.addChild(new Node('GameRoot')).addComponent(GameRoot);
    const bar = this.load_res_bar.addChild(loginSceneProgressBar.instantiate());
    bar.setPosition(0, -236);
    this.progressBar = bar.getComponent(LoginSceneProgressBar);
    if (!platform.native) return this.gameInit();
    resourcesMgr.httpUrl = '';
    NativeMsgHandle.gameInit = () => {
      // A host that answers twice does not start the game twice.
      NativeMsgHandle.gameInit = () => {};
      if (!this.isValid) return;
      this.loadMissingPictures();
      this.gameInit();
    };
    NativeMsgHandle.requestUrl();
  }

  /** Loads the pictures that could not be loaded before the address was known. */
  private loadMissingPictures() {
    for (const sprite of this.node.findComponents(Sprite)) {
      const { image, frame } = sprite;
      if (!frame) sprite.image = image;
    }
  }

  protected override update() {
    resourcesMgr.update();
  }

  protected override onDestroy() {
    if (Config.CurScene === this) Config.CurScene = null;
  }

  /**
   * Shows the loading bar, then the login, and fetches the files of the game. If the player comes from the world, role
   * select opens at once.
   */
  gameInit() {
    this.version.text = 'Version:v1.0.0.8.202309211524';
    EventMgr.resetEventMgr();
    Config.CurScene = this;
    Animationmodule.playframe({
      root: this.load_mask,
      path: 'Animation/loading/',
      start: 1,
      end: 8,
      time: 100,
    });
    if (Config.g_backToRole) return this.initFunc();
    this.loadFunc(() => {
      // When all files are there, the game scene loads behind the login.
      this.onPreloaded = () => this.initFunc();
      gameTypeConfig.init();
      // Inside the host application "quorl", pictures are fetched only when they are shown.
      if (!Config.quorlAPP) fetchArchiveAhead();
      this.setConfig();
    });
  }

  /** Shows the loading bar, and calls `done` after its pictures and the hot update of a native build. */
  loadFunc(done: () => void) {
    this.load_res_bar.active = true;
    // This is known only when the scene starts for a second time. Its pictures have been loaded by then.
    if (Config.quorlAPP) return done();
    this.handleProgress(CONFIG_STAGE, 0);
    let hasContinued = false;
    const continueStart = () => {
      if (hasContinued || !this.isValid) return;
      hasContinued = true;
      if (platform.native) this.checkHotUpdate(done);
      else done();
    };
    // A missing picture must not stop the start.
    const loadNextPicture = ([path, ...remainingPaths]: readonly string[]) => {
      if (path) loadPicture(path, () => loadNextPicture(remainingPaths));
      else continueStart();
    };
    loadNextPicture(LOADING_PICTURES);
    this.after(MAX_PICTURES_WAIT_MS, continueStart);
  }

  /** Brings a native build up to date, and shows the progress on the loading bar. */
  private checkHotUpdate(done: () => void) {
    const screen: UpdateScreen = {
      showMessage: (text) => {
        if (this.progressBar) this.progressBar.infoLabel.text = text;
      },
      showVersion: (text) => {
        this.version.text = text;
      },
      handleProgress: (stage, ratio) => this.handleProgress(stage, ratio),
    };
    hotUpdate.init(screen, done);
  }

  /** Shows the login view. The first call also starts to fetch the configuration and the pictures of the game. */
  setConfig() {
    this.loadLoginViewHandle(() => resPreloadMgr.handlePreLoad(this));
  }

  /** Shows the login view. The first call loads it, and calls `done` when it is there. */
  loadLoginViewHandle(done: () => void) {
    if (this.loginView) this.loginView.node.active = true;
    if (this.isLoginRequested) return;
    this.isLoginRequested = true;
    resourcesMgr.handleLoad('prefab/loginScene/Login.prefab', (loginPrefab) => {
      if (!loginPrefab || !this.isValid) return;
      this.loginView = this.pref_login.addChild(loginPrefab.instantiate()).getComponent(LoginScene);
      done();
    });
  }

  // ---- for the preloader

  /** Shows on the loading bar how much of a stage of the start-up is done. */
  handleProgress(stage: string, ratio: number) {
    this.progressBar?.handleProgress(stage, ratio);
  }

  setNotice(value: unknown) {
    if (this.loginView) this.loginView.noticeListData = value;
  }

  initConfig() {
    this.loginView?.initConfig();
  }

  openLoginNotice() {
    this.loginView?.onShowNotice();
  }

  /** Called by the preloader when all files have been fetched. */
  loadResFinish() {
    this.load_res_bar.active = false;
    const { onPreloaded } = this;
    this.onPreloaded = null;
    onPreloaded?.();
    audioManager.playMusic(Config.S_LOGIN_GAME);
    // Not earlier: the server configuration, which is loaded now, names the format of the sounds.
    audioManager.preload(Config.S_SELECTROLE);
    if (Config.releaseChannel === RELEASE_CHANNEL.host) {
      GameSdk.sendVersion(this.version.text);
      // This question also tells the host that the game has loaded.
      GameSdk.isSimulator((answer) => console.log('isSimulator', answer));
    } else if (platform.native) NativeMsgHandle.loadingComplete();
  }

  // ---- on to role select and the game

  /** Loads the game scene behind the login, and waits for role select. */
  initFunc() {
    this.loadGame();
    // The player comes back from the world, and needs no login.
    if (Config.g_backToRole) return this.evtMgrLoginViewChangeToRoleViewHandle();
    this.listen('LOGINVIEW_CHANGETO_ROLEVIEW', () => this.evtMgrLoginViewChangeToRoleViewHandle());
    // Empties the bag and other lists with a fixed number of places.
    Config.init();
  }

  /** Loads the game scene. A failure is shown only if the player already waits for the scene. */
  private loadGame() {
    director.preloadScene(
      'GameScene',
      (ratio) => {
        if (this.isValid && !this.isLoadGameDone) this.load_game_bar.progress = ratio;
      },
      (isLoaded) => {
        if (!this.isValid) return;
        this.isLoadGameDone = isLoaded;
        const isPlayerWaiting = this.load_game_bg.active;
        if (isLoaded && isPlayerWaiting) this.enterGame();
        else if (isPlayerWaiting) netHost.showNotice('网络中断，请点击【确定】继续加载游戏', () => this.loadGame());
        else if (!isLoaded) this.after(RETRY_DELAY_MS, () => this.loadGame());
      },
    );
  }

  /** The role gate has let the player in: the game scene follows as soon as it is there. */
  startPlay() {
    this.load_game_bg.active = true;
    if (this.isLoadGameDone) return this.enterGame();
    // It is not known how much is left to load. A slowly moving bar shows at least that loading goes on.
    this.schedule(() => {
      this.load_game_bar.progress += (1 - this.load_game_bar.progress) / 50;
    }, 0.1);
  }

  private enterGame() {
    if (this.isEnteringGame) return;
    this.isEnteringGame = true;
    audioManager.stopAll();
    director.loadScene('GameScene');
  }

  /** Replaces the login view with role select. */
  evtMgrLoginViewChangeToRoleViewHandle() {
    // Configuration files that could not be loaded before the login get a second chance.
    resPreloadMgr.retryMissingFiles();
    this.pref_login.active = false;
    this.pref_role.active = true;
    if (this.isRoleRequested) return;
    this.isRoleRequested = true;
    resourcesMgr.handleLoad('prefab/loginScene/Role.prefab', (rolePrefab: Prefab | false) => {
      if (rolePrefab && this.isValid) this.pref_role.addChild(rolePrefab.instantiate());
    });
  }

  /** 1 shows the busy indicator, which blocks all touches; any other value hides it. */
  loadAnimControl(flag: number) {
    this.load_mask.active = flag === 1;
  }
}

export const launchScene = prefab('LoginScene', sceneCanvasLayout, SceneCanvas);

/** The launch scene while it runs. */
export const runningSceneCanvas = () => (Config.CurScene instanceof SceneCanvas ? Config.CurScene : null);
