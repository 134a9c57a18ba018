import { Config } from '../defs/config';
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
import type { AnimationClip } from '../res/animation/animation-clip';
import { Animationmodule } from '../res/animation/animation-module';
import type { ComAnim } from '../res/animation/com-anim';
import { GameRoot } from '../res/game-root';
import { loadPicture } from '../res/loading/pictures';
import { resourcesMgr } from '../res/loading/resources-mgr';
import { audioManager } from '../res/sound/audio-manager';
import { LoginSceneProgressBar, loginSceneProgressBar } from '../ui/login-scene-progress-bar';
import { gameTypeConfig } from './game-type-config';
import { GameSdk } from './host/game-sdk';
import { NativeMsgHandle } from './host/native-msg-handle';
import { LoginScene } from './login/login-scene';
import { hotUpdate } from './native/hot-update';
import { platform } from './native/platform';
import { fetchArchiveAhead } from './preload/archive';
import { CONFIG_STAGE, type PreloadScreen, resPreloadMgr } from './preload/res-preload-mgr';
import { sceneCanvasLayout } from './scene-canvas.layout';

/** Seen while the start-up loads, in the order in which they are needed. */
const LOADING_PICTURES = ['LoginScene/login0.png', 'LoginScene/main_load_bg.png', 'LoginScene/main_load$bar.png'];

/** Milliseconds that the start-up waits for these pictures. Later ones are shown when they have loaded. */
const PICTURES_WAIT = 5000;

/** Milliseconds until the game scene is requested again after it failed to load. */
const NEXT_TRY = 3000;

/** The launch scene: brings the client from the first frame to the login, to role select and into the game. */
export class SceneCanvas extends Component implements SceneSlot, PreloadScreen {
  declare readonly pref_login: Node;
  declare readonly pref_role: Node;
  declare readonly load_game_bg: Node;
  declare readonly load_game_bar: ProgressBar;
  declare readonly load_res_bar: Node;
  declare readonly load_mask: Node;
  declare readonly version: Label;

  /** The game scene can be entered at once. */
  isLoadGameDone = false;
  private bar: LoginSceneProgressBar | null = null;
  private loading: ComAnim | null = null;
  private loadingClip: AnimationClip | null = null;
  loginView: LoginScene | null = null;
  private isLoginWanted = false;
  private isRoleWanted = false;
  /** The game scene is being entered. This must not happen twice. */
  private isLeaving = false;
  private finish: (() => void) | null = null;

  protected override onLoad() {
    this.node.addChild(new Node('GameRoot')).add(GameRoot);
    const bar = this.load_res_bar.addChild(loginSceneProgressBar.make());
    bar.setPosition(0, -236);
    this.bar = bar.get(LoginSceneProgressBar);
    if (!platform.native) return this.gameInit();
    // The start waits until the host has sent the address of the game's files.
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
    for (const sprite of this.node.all(Sprite)) {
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

  gameInit() {
    this.version.text = 'Version:v1.0.0.8.202309211524';
    EventMgr.resetEventMgr();
    Config.CurScene = this;
    this.loading = Animationmodule.playframe({
      root: this.load_mask,
      path: 'Animation/loading/',
      start: 1,
      end: 8,
      time: 100,
    });
    if (Config.g_backToRole) return this.initFunc();
    this.loadFunc(() => {
      this.finish = () => this.initFunc();
      gameTypeConfig.init();
      if (!Config.quorlAPP) fetchArchiveAhead();
      this.setConfig();
    });
  }

  loadFunc(done: () => void) {
    this.load_res_bar.active = true;
    if (Config.quorlAPP) return done();
    this.handleProgress(CONFIG_STAGE, 0);
    let isOver = false;
    const goOn = () => {
      if (isOver || !this.isValid) return;
      isOver = true;
      if (platform.native) this.checkHotUpdate(done);
      else done();
    };
    // A missing picture must not stop the start.
    const loadNext = ([path, ...later]: readonly string[]) => {
      if (path) loadPicture(path, () => loadNext(later));
      else goOn();
    };
    loadNext(LOADING_PICTURES);
    this.after(PICTURES_WAIT, goOn);
  }

  private checkHotUpdate(done: () => void) {
    const tell = (text: string) => {
      if (this.bar) this.bar.infoLabel.text = text;
    };
    const showVersion = (text: string) => {
      this.version.text = text;
    };
    const handleProgress = (stage: string, ratio: number) => this.handleProgress(stage, ratio);
    hotUpdate.init({ tell, showVersion, handleProgress }, done);
  }

  /** Shows the login view; the first call also starts the preloader. */
  setConfig() {
    this.loadLoginViewHandle(() => resPreloadMgr.handlePreLoad(this));
  }

  loadLoginViewHandle(done: () => void) {
    if (this.loginView) this.loginView.node.active = true;
    if (this.isLoginWanted) return;
    this.isLoginWanted = true;
    resourcesMgr.handleLoad('prefab/loginScene/Login.prefab', (found) => {
      if (!found || !this.isValid) return;
      this.loginView = this.pref_login.addChild(found.make()).get(LoginScene);
      done();
    });
  }

  // ---- for the preloader

  handleProgress(stage: string, ratio: number) {
    this.bar?.handleProgress(stage, ratio);
  }

  notice(value: unknown) {
    if (this.loginView) this.loginView.noticeListData = value;
  }

  initConfig() {
    this.loginView?.initConfig();
  }

  openLoginNotice() {
    this.loginView?.onShowNotice();
  }

  loadResFinish() {
    this.load_res_bar.active = false;
    const { finish } = this;
    this.finish = null;
    finish?.();
    audioManager.playMusic(Config.S_LOGIN_GAME);
    // Not earlier: the server configuration, which is loaded now, names the format of the sounds.
    audioManager.fetchAhead(Config.S_SELECTROLE);
    if (Config.releaseChannel === 'quorl') {
      GameSdk.sendVersion(this.version.text);
      GameSdk.isSimulator((answer) => console.log('isSimulator', answer));
    } else if (platform.native) NativeMsgHandle.loadingComplete();
  }

  // ---- on to role select and the game

  initFunc() {
    this.loadGame();
    if (Config.g_backToRole) return this.evtMgrLoginViewChangeToRoleViewHandle();
    this.listen('LOGINVIEW_CHANGETO_ROLEVIEW', () => this.evtMgrLoginViewChangeToRoleViewHandle());
    Config.init();
  }

  /** Loads the game scene. A failure is shown only if the player already waits for the scene. */
  private loadGame() {
    director.preloadScene(
      'GameScene',
      (ratio) => {
        if (this.isValid && !this.isLoadGameDone) this.load_game_bar.progress = ratio;
      },
      (isThere) => {
        if (!this.isValid) return;
        this.isLoadGameDone = isThere;
        const isWaiting = this.load_game_bg.active;
        if (isThere && isWaiting) this.enterGame();
        else if (isWaiting) netHost.notice('网络中断，请点击【确定】继续加载游戏', () => this.loadGame());
        else if (!isThere) this.after(NEXT_TRY, () => this.loadGame());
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
    if (this.isLeaving) return;
    this.isLeaving = true;
    audioManager.stopAll();
    director.loadScene('GameScene');
  }

  evtMgrLoginViewChangeToRoleViewHandle() {
    resPreloadMgr.loadMissing();
    this.pref_login.active = false;
    this.pref_role.active = true;
    if (this.isRoleWanted) return;
    this.isRoleWanted = true;
    resourcesMgr.handleLoad('prefab/loginScene/Role.prefab', (found: Prefab | false) => {
      if (found && this.isValid) this.pref_role.addChild(found.make());
    });
  }

  /** 1 shows the busy indicator, which blocks all touches; any other value hides it. */
  loadAnimControl(flag: number) {
    const { loading } = this;
    if (flag !== 1) {
      this.loadingClip = loading?.playing ?? this.loadingClip;
      this.load_mask.active = false;
      return;
    }
    this.load_mask.active = true;
    if (loading?.isValid && !loading.playing && this.loadingClip) loading.play(this.loadingClip, { isSingle: true });
  }
}

export const launchScene = prefab('LoginScene', sceneCanvasLayout, SceneCanvas);

/** The launch scene while it runs. */
export const sceneCanvas = () => (Config.CurScene instanceof SceneCanvas ? Config.CurScene : null);
