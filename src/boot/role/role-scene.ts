import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import { accountBodies } from '../../defs/records/account';
import { decodeGbk, encodeGbk } from '../../defs/wire/gbk';
import type { Label } from '../../engine/text/label';
import { clock } from '../../engine/time/clock';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { socketUrl } from '../../net/gate';
import { netHost, tellAndRestart } from '../../net/host';
import { loginAnswer } from '../../net/login-answer';
import { loginSocket } from '../../net/login-gate';
import type { Message, Packet } from '../../net/message';
import {
  sendDeleteRole,
  sendGetBackBeleteChr,
  sendNewRole,
  sendQueryDeleteChr,
  sendQueryRole,
  sendSelectRole,
} from '../../net/requests';
import { roleSocket } from '../../net/role-gate';
import { send } from '../../net/send';
import { GATE_NOTICE } from '../../net/text-gate';
import { resourcesMgr } from '../../res/loading/resources-mgr';
import { setSaveData } from '../../res/loading/save-data';
import { audioManager } from '../../res/sound/audio-manager';
import { onShowTip } from '../../ui/alert';
import { GateScreen } from '../gate-screen';
import { sceneCanvas } from '../scene-canvas';
import { CreateRole, createRole } from './create-role';
import { playSkeleton } from './play-skeleton';
import { RestoreRole, restoreRole } from './restore-role';
import { roleLayout } from './role.layout';
import { readRoles } from './role-list';
import { PICTURES } from './role-pictures';
import { RolePreview, rolePreview } from './role-preview';
import { RoleSlot, roleSlot } from './role-slot';
import { creationNotice, deletionNotice } from './role-texts';

type SlotNumber = 1 | 2;
const SLOT_HEIGHT = 124;

/** Sends a request to the role gate and shows the busy indicator, which any answer hides. */
function ask(request: Packet) {
  const isSent = send(request);
  if (isSent) netHost.showBusyIndicator();
  return isSent;
}

/** The account's roles: choose, create, delete or bring back one, and enter the world with it. */
export class RoleScene extends GateScreen {
  declare readonly stage: Node;
  declare readonly fire0: Node;
  declare readonly fire1: Node;
  declare readonly chooseRole: Node;
  declare readonly chooseRoleName: Label;
  declare readonly slots: Node;
  declare readonly img_del: Node;
  declare readonly lb_del: Label;
  private readonly preview = rolePreview.make().need(RolePreview);
  private readonly creation = createRole.make().need(CreateRole);
  private readonly restoration = restoreRole.make().need(RestoreRole);
  private readonly places = [roleSlot.make().need(RoleSlot), roleSlot.make().need(RoleSlot)] as const;
  private selecttype: SlotNumber = 1;
  /** The slot of a role that is being created, or 0. The game starts with that role as soon as it is listed. */
  private isCreateSubmit: 0 | SlotNumber = 0;

  protected override onLoad() {
    this.stage.addChild(this.preview.node);
    for (const [index, place] of this.places.entries()) {
      this.slots.addChild(place.node).setPosition(0, -index * SLOT_HEIGHT);
      place.chosen = () => this.select(index === 0 ? 1 : 2);
      place.creationWanted = () => this.popCreateRoleWin();
    }
    this.node.addChild(this.creation.node, this.img_del.siblingIndex);
    this.creation.chosen = () => this.preview.setRoleImg(this.creation.sex, this.creation.job);
    this.creation.confirmed = (name) => this.sendCreatRole(name);
    this.creation.cancelled = () => this.closeCreatRole();
    this.node.addChild(this.restoration.node);
    this.restoration.restored = (name) => ask(sendGetBackBeleteChr(loginAnswer().uid, name));
    for (const fire of [this.fire0, this.fire1]) playSkeleton(fire, 'Animation/fire/fire.dragon', 'Sprite', 'Sprite');
    audioManager.playMusic(Config.S_SELECTROLE);
  }

  protected override start() {
    Config.init();
    if (!Config.g_backToRole) loginSocket.activeClose();
    Config.verify_through = true;
    // Leaving the world has reset the speed that the server had set. It is still valid.
    Config.g_rolemovespeed = Config.g_serverconfig.nSpeed ?? Config.g_rolemovespeed;
    const { port } = loginAnswer();
    if (socketUrl(Config.GAME_IP, port)) roleSocket.createSocket(Config.GAME_IP, port);
    else tellAndRestart(GATE_NOTICE.failed);
  }

  protected override update() {
    resourcesMgr.update();
  }

  protected override onDestroy() {
    resourcesMgr.resClean([...PICTURES, audioManager.fullPath(Config.S_SELECTROLE)]);
  }

  private get chosenName() {
    return this.places[this.selecttype - 1]?.role?.name ?? '';
  }

  // ---- the role gate

  onSvrConnect() {
    this.queryRoles();
  }

  onMsgFromSvr(message: Message) {
    netHost.hideBusyIndicator();
    switch (message.ident) {
      case SM.QUERYCHR:
        return this.showRoles(message.text());
      case SM.NEWCHR_SUCCESS:
        Config.E_NewRoleName = Config.g_tempName;
        Config.E_NewRoleTime = clock.monotonic() / 1000;
        this.creation.node.active = false;
        return this.queryRoles();
      case SM.NEWCHR_FAIL:
        onShowTip(creationNotice(message.record));
        this.isCreateSubmit = 0;
        return this.closeCreatRole();
      case SM.DELCHR_SUCCESS:
      case SM.GETBAKCHAR_SUCCESS:
        return this.queryRoles();
      case SM.DELCHR_FAIL:
        return onShowTip(deletionNotice(message.record, message.param));
      case SM.STARTPLAY:
        return this.startPlay(message.text());
      case SM.QUERYCHR_FAIL:
        return tellAndRestart('未查询到角色或角色还在游戏中，请重试！');
      case SM.QUERYDELCHR:
        return this.restoration.show(accountBodies.QUERYDELCHR.read(message));
    }
  }

  private queryRoles() {
    const { uid, code } = loginAnswer();
    ask(sendQueryRole(uid, code));
  }

  // ---- the two slots

  private showRoles(text: string) {
    const [firstRole, secondRole] = readRoles(text);
    const [first, second] = this.places;
    first.show(firstRole);
    second.show(secondRole);
    this.chooseRole.active = true;
    if (secondRole.isLast) this.select(2);
    else this.select(firstRole.name ? 1 : this.selecttype);
    if (this.isCreateSubmit) {
      this.select(this.isCreateSubmit);
      this.isCreateSubmit = 0;
      this.onStartGame();
    } else if (first.isEmpty && second.isEmpty) this.popCreateRoleWin();
  }

  private select(slot: SlotNumber) {
    this.selecttype = slot;
    for (const [index, place] of this.places.entries()) place.light(index === slot - 1);
    this.chooseRoleName.text = this.chosenName;
    const role = this.places[slot - 1]?.role;
    this.preview.setRoleImg(role?.sex, role?.job);
  }

  // ---- a new role

  private popCreateRoleWin() {
    this.chooseRole.active = false;
    this.creation.open();
  }

  private sendCreatRole(name: string) {
    // Characters that the servers' encoding lacks would become "?" in the name.
    if (decodeGbk(encodeGbk(name)) !== name) return onShowTip(creationNotice(0));
    this.isCreateSubmit = this.places[0].isEmpty ? 1 : 2;
    ask(sendNewRole(loginAnswer().uid, name, this.creation.job, this.creation.sex));
  }

  private closeCreatRole() {
    this.select(this.selecttype);
    this.creation.node.active = false;
    this.chooseRole.active = true;
  }

  // ---- deleting and restoring roles

  onDelRole() {
    if (this.places.every((place) => place.isEmpty)) return;
    this.lb_del.text = `确定删除【${this.chosenName}】吗?`;
    this.img_del.active = true;
  }

  onDelRolOK() {
    if (ask(sendDeleteRole(this.chosenName))) this.img_del.active = false;
  }

  onDelRoleCancel() {
    this.img_del.active = false;
  }

  onRestoreRole() {
    ask(sendQueryDeleteChr(loginAnswer().uid));
  }

  // ---- into the world, or back

  onStartGame() {
    ask(sendSelectRole(loginAnswer().uid, this.chosenName));
  }

  private startPlay(answer: string) {
    const [ip = '', port = ''] = answer.split('/');
    const name = this.chosenName;
    const { uid, code } = loginAnswer();
    Config.g_RoleNameOnly = Config.g_RoleName = Config.g_playerName = name;
    Config.g_levelForCaiji = this.places[this.selecttype - 1]?.role?.level ?? '';
    Config.dataFromRoleScene = { ip, port, name, uid, code };
    setSaveData('g_RoleName', name);
    sceneCanvas()?.startPlay();
  }

  backToLogin() {
    netHost.showBusyIndicator();
    Config.g_backToRole = false;
    roleSocket.activeClose(() => netHost.backToLogin());
  }
}

export const roleScene = prefab('prefab/loginScene/Role', roleLayout, RoleScene);
