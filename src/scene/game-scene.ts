import { Config } from '../defs/config';
import { LOGIN_TYPE } from '../defs/login-type';
import { holdPlayer, releasePlayer } from '../defs/may-act';
import type { SceneSlot } from '../defs/state/slots';
import { EventMgr, type GameEvents } from '../engine/event-bus';
import { Component } from '../engine/tree/component';
import { director } from '../engine/tree/director';
import type { Node } from '../engine/tree/node';
import { prefab } from '../engine/tree/prefab';
import { offerEquipment } from '../items/bag/auto-item';
import { DragLayer } from '../items/cells/drag-layer';
import { openNewItemInfoWin } from '../items/info/item-window';
import { gameSocket } from '../net/game-gate';
import { roleSocket } from '../net/role-gate';
import { sendmessage } from '../net/send';
import { GameConfig } from '../play/auto/game-config';
import { clickNPC } from '../play/fight/clicks';
import { Fightmodule } from '../play/fight-module';
import { Movemodule } from '../play/move-module';
import { Objectcontrol } from '../play/player-control';
import { readRoleSettings, syncVolume } from '../play/settings/role-settings';
import { Skillmodule } from '../play/skills/skill-module';
import { Animationmodule } from '../res/animation/animation-module';
import type { ComAnim } from '../res/animation/com-anim';
import { frameMgr } from '../res/animation/frame-mgr';
import { resourcesMgr } from '../res/loading/resources-mgr';
import { nodeMgr } from '../res/node-mgr';
import { audioManager } from '../res/sound/audio-manager';
import { playMusicFormat } from '../res/sound/sounds';
import { deleteToast } from '../ui/messages/toast';
import { ObjectRole } from '../world/actors/object-role';
import { ownPlay } from '../world/actors/own-play';
import { dropItemMgr } from '../world/ground/drop-item-mgr';
import { showDangerMask } from '../world/labels/danger-mask';
import { Mapdata } from '../world/map/map-data';
import { MapLayer } from '../world/map/map-layer';
import { ObjectManage } from '../world/registry/object-manage';
import { AutoFight } from './auto-fight';
import { changeMap } from './change-map';
import { EntryCover } from './entry-cover';
import { Foreground } from './foreground';
import { gameSceneLayout } from './game-scene.layout';
import { sceneHost } from './host';
import { HotKeys } from './hot-keys';
import type { Hud } from './hud/hud';
import { exitgame, leaveWorld, releaseCoverPictures } from './leave-world';
import { MainScene } from './main-scene';
import { MapInput } from './map-input';
import { OwnPosition } from './own-position';

/** The desktop shell shows more of the world at once. */
const DESKTOP_SCALE = 0.7;
/** A little more than one frame. */
const NEXT_FRAME_MS = 20;
const TELEPORT_SOUND = 'wav/110.wav';

/** The game screen, from entering the world to leaving it. */
export class GameScene extends Component implements SceneSlot {
  declare readonly UIBox: Node;
  declare readonly hud: Hud;
  declare readonly maplayer: Node;
  declare readonly dragLayer: Node;
  declare readonly beyondMap: Node;
  declare readonly mapCamera: Node;
  declare readonly miniMapCamera: Node;
  declare readonly disconnection: Node;
  declare readonly profession: Node;
  declare readonly mask: Node;
  private disconnectionAni: ComAnim | null = null;
  private isLeaving = false;

  get UIMain() {
    return this.hud.node;
  }

  get btn_lock() {
    return this.hud.btn_lock;
  }

  // ---- life

  protected override onLoad() {
    const { node } = this;
    if (Config.g_isOnWindows) this.scaleForDesktop();
    Config.CurScene = this;
    // Played once while hidden, so that its pictures are already loaded when the connection is lost.
    this.playDisconnectionAnimation();
    syncVolume(readRoleSettings() ?? {});
    this.mask.addComponent(EntryCover);
    this.maplayer.addComponent(MapLayer);
    node.addComponent(MainScene);
    node.addComponent(OwnPosition);
    node.addComponent(Foreground);
    node.addComponent(AutoFight);
    node.addComponent(GameConfig);
    node.addComponent(HotKeys).hud = this.hud;
    node.addComponent(MapInput).ground = [this.maplayer, this.beyondMap];
    this.dragLayer.addComponent(DragLayer);
    this.listenToWorld();
    // While another thumb scrolls or slides off the screen, the one on the joystick steers on.
    this.onPointer(this.dragLayer, 'touch-cancel', ({ touches }) => {
      if (!touches.length) EventMgr.raiseEvent('ONDRAGEND');
    });
  }

  /** Connects to the game server, and prepares all that moves in the world. */
  protected override start() {
    audioManager.stopAll();
    // From here on, a new login leads back into the world, not to role select.
    Config.g_backToRole = false;
    this.getDataForRoleScene();
    Objectcontrol.init();
    ObjectManage.init();
    Skillmodule.init();
    dropItemMgr.init();
    nodeMgr.init();
    // This host application waits until the game can be shown.
    if (Config.quorlAPP && Config.cur_game_type === LOGIN_TYPE.host)
      this.after(NEXT_FRAME_MS, () => sceneHost.loadingComplete());
  }

  protected override onDestroy() {
    if (!this.isLeaving) leaveWorld();
    gameSocket.activeClose();
    Objectcontrol.resetData();
    ObjectManage.resetData();
    Animationmodule.resetData();
    Fightmodule.resetData();
    Movemodule.resetData();
    Skillmodule.resetData();
    resourcesMgr.cleanLoadList();
    releaseCoverPictures();
    if (Config.CurScene === this) Config.CurScene = null;
  }

  protected override onResized() {
    // The scene fills the screen whatever its scale.
    const { node } = this;
    node.setSize(director.root.width / node.scale, director.root.height / node.scale);
  }

  private scaleForDesktop() {
    this.node.scale = DESKTOP_SCALE;
    this.onResized();
  }

  private listenToWorld() {
    this.listen('CREATE_PLAYER', (record) => this.createplayer(record));
    this.listen('UPDATA_MAP', ([file, x, y]) => this.updatamap(file, x, y));
    // At once, since a tap may count before the next frame.
    this.listen('LocationLoad', () => this.followOwnActor());
    this.listen('ROLE_DIE', () => this.roledie());
    this.listen('ROLE_ALIVE', () => this.rolealive());
    this.listen('ClickNPC', clickNPC);
    this.listen('OFFER_EQUIPMENT', offerEquipment);
    this.listen('OPEN_NEW_ITEM_INFO', openNewItemInfoWin);
    this.listen('ADD_SETSKILL_PREF', () => this.node.getComponent(MainScene)?.toggle('SetSkill'));
    this.listen('PLAYMAPMUSIC', () => this.playMapMusic());
    this.listen('GAME_DLG_CMD', ({ id }) => {
      if (id === 'actor_att') this.node.getComponent(MapInput)?.onActorAtt();
      if (id === 'exit_to_role') this.exitgame();
    });
  }

  // ---- connection

  /** Closes the connection to the role gate, then opens the one to the game gate. */
  getDataForRoleScene() {
    Config.GAME_PORT = Number.parseInt(Config.dataFromRoleScene.port, 10);
    console.log('请求游戏网关');
    roleSocket.activeClose(() => {
      console.log('角色网关关闭成功');
      sendmessage.clsocket = null;
      gameSocket.createSocket(Config.GAME_IP, Config.GAME_PORT);
    });
  }

  /** Logs in at the game gate as soon as it is connected. */
  onSvrConnect() {
    const { uid, name, code } = Config.dataFromRoleScene;
    gameSocket.sendRunLogin(uid, name, code);
  }

  /** Shows (1) or hides (0) the animation of a lost connection. */
  disconnectionAniCrl(shown: number) {
    const isShown = shown === 1;
    this.disconnection.active = isShown;
    if (isShown) this.playDisconnectionAnimation();
  }

  private playDisconnectionAnimation() {
    if (this.disconnectionAni?.isValid) this.disconnectionAni.node.destroy();
    this.disconnectionAni = Animationmodule.playframe({
      root: this.disconnection,
      path: 'Animation/disconnection/',
      start: 1,
      end: 8,
      time: 100,
    });
  }

  /** Hides the game while the host application covers it (0), and shows it again (1). */
  handleQuorlMutiply(shown: number) {
    for (const layer of [this.maplayer, this.UIMain, this.UIBox]) layer.active = shown !== 0;
  }

  // ---- the world

  protected override update() {
    resourcesMgr.update();
    ObjectManage.update();
    frameMgr.update();
    this.followOwnActor();
  }

  /** Moves the map so that the own actor stays in the middle of the screen. */
  private followOwnActor() {
    const own = ObjectRole.own?.node;
    if (!own?.isValid) return;
    const x = own.x * this.maplayer.scaleX;
    const y = own.y * this.maplayer.scaleY;
    this.mapCamera.setPosition(x, y);
    this.miniMapCamera.setPosition(x, y);
    this.maplayer.setPosition(-x, -y);
  }

  /** Creates the own actor after a login. */
  private createplayer(record: GameEvents['CREATE_PLAYER']) {
    const { param: x, tag: y } = record;
    const own = ObjectManage.newobject({ ident: 0, ...record });
    if (own) Objectcontrol.bindobj(own, this.maplayer, x, y);
    // Only from now on, other actors are created and all of them move.
    ObjectManage.isStartHB = true;
  }

  /** Called when the server has moved the player to another map or place. */
  private updatamap(file: string, x: number, y: number) {
    const map = this.maplayer.getComponent(MapLayer);
    if (map) changeMap(map, file, x, y);
    this.node.getComponent(OwnPosition)?.updatepos();
  }

  /** The own actor has died: the map turns grey, and the player can't act. */
  private roledie() {
    deleteToast();
    showDangerMask(false);
    this.maplayer.grey = true;
    if (Config.lockingID) ownPlay.delhalo(Config.lockingID);
    holdPlayer('death');
  }

  /** The own actor has been revived: the map has its colours again, and the player can act. */
  private rolealive() {
    this.maplayer.grey = false;
    releasePlayer('death');
  }

  /** Called when the server has described the map: plays its music and, if the player has teleported, a sound. */
  private playMapMusic() {
    this.after(NEXT_FRAME_MS, () => {
      audioManager.stopAll();
      if (Mapdata.cur_music) audioManager.playMusic(Mapdata.cur_music);
      if (!Config.selfPlayerTransfer) return;
      Config.selfPlayerTransfer = false;
      playMusicFormat(TELEPORT_SOUND);
    });
  }

  /** Leaves the world for role select. */
  private exitgame() {
    const windows = this.node.getComponent(MainScene);
    if (!windows || this.isLeaving) return;
    this.isLeaving = true;
    // From here on, the player can't control anything.
    this.node.getComponent(MapInput)?.destroy();
    this.node.getComponent(HotKeys)?.destroy();
    const { profession: coverPicture } = this;
    exitgame(this.node, windows, coverPicture);
  }
}

export const gameScene = prefab('GameScene', gameSceneLayout, GameScene);
