import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import { accountBodies } from '../../defs/records/account';
import { decodeGbk, encodeGbk } from '../../defs/wire/gbk';
import type { Label } from '../../engine/text/label';
import { clock } from '../../engine/time/clock';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { socketUrl } from '../../net/gate';
import { netHost, showRestartNotice } from '../../net/host';
import { roleGateCredentials } from '../../net/login-answer';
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
import { runningSceneCanvas } from '../scene-canvas';
import { CreateRole, createRole } from './create-role';
import { playSkeleton } from './play-skeleton';
import { RestoreRole, restoreRole } from './restore-role';
import { roleLayout } from './role.layout';
import { readRoles } from './role-list';
import { ROLE_PICTURES } from './role-pictures';
import { RolePreview, rolePreview } from './role-preview';
import { RoleSlot, roleSlot } from './role-slot';
import { creationErrorText, deletionErrorText, INVALID_ROLE_NAME } from './role-texts';

type SlotNumber = 1 | 2;
const SLOT_HEIGHT = 124;

/** Sends a request to the role gate and shows the busy indicator, which any answer hides. */
function sendRequest(request: Packet) {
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
  /** The question before a role is deleted. */
  declare readonly img_del: Node;
  declare readonly lb_del: Label;
  private readonly preview = rolePreview.instantiate().ensureComponent(RolePreview);
  private readonly createForm = createRole.instantiate().ensureComponent(CreateRole);
  private readonly restoreWindow = restoreRole.instantiate().ensureComponent(RestoreRole);
  private readonly slotViews = [
    roleSlot.instantiate().ensureComponent(RoleSlot),
    roleSlot.instantiate().ensureComponent(RoleSlot),
  ] as const;
  /** Number of the selected slot. */
  private selecttype: SlotNumber = 1;
  /** The slot of a role that is being created, or 0. The game starts with that role as soon as it is listed. */
  private isCreateSubmit: 0 | SlotNumber = 0;

  /**
   * Puts the parts of role select together: the preview, the two slots, the form for a new role and the deleted roles.
   */
  protected override onLoad() {
    this.stage.addChild(this.preview.node);
    for (const [index, slotView] of this.slotViews.entries()) {
      const slotNumber = index === 0 ? 1 : 2;
      this.slots.addChild(slotView.node).setPosition(0, -index * SLOT_HEIGHT);
      slotView.onSelect = () => this.select(slotNumber);
      slotView.onCreate = () => this.popCreateRoleWin();
    }
    this.node.addChild(this.createForm.node, this.img_del.siblingIndex);
    this.createForm.onChange = () => this.preview.setRoleImg(this.createForm.sex, this.createForm.job);
    this.createForm.onConfirm = (name) => this.sendCreatRole(name);
    this.createForm.onCancel = () => this.closeCreatRole();
    this.node.addChild(this.restoreWindow.node);
    this.restoreWindow.onRestore = (name) => sendRequest(sendGetBackBeleteChr(roleGateCredentials().uid, name));
    for (const fire of [this.fire0, this.fire1]) playSkeleton(fire, 'Animation/fire/fire.dragon', 'Sprite', 'Sprite');
    audioManager.playMusic(Config.S_SELECTROLE);
  }

  /** Connects to the role gate. */
  protected override start() {
    // Empties the bag and other lists with a fixed number of places.
    Config.init();
    // After a login, its gate is no longer needed.
    if (!Config.g_backToRole) loginSocket.activeClose();
    // Requests are sent only while this is true.
    Config.verify_through = true;
    // Leaving the world has reset the speed that the server had set. It is still valid.
    Config.g_rolemovespeed = Config.g_serverconfig.nSpeed ?? Config.g_rolemovespeed;
    const { port } = roleGateCredentials();
    if (socketUrl(Config.GAME_IP, port)) roleSocket.createSocket(Config.GAME_IP, port);
    else showRestartNotice(GATE_NOTICE.failed);
  }

  protected override update() {
    resourcesMgr.update();
  }

  protected override onDestroy() {
    resourcesMgr.resClean([...ROLE_PICTURES, audioManager.fullPath(Config.S_SELECTROLE)]);
  }

  private get selectedName() {
    return this.slotViews[this.selecttype - 1]?.role?.name ?? '';
  }

  // ---- the role gate

  /** Called when the client is connected to the role gate, the server that knows the roles of the account. */
  onSvrConnect() {
    this.queryRoles();
  }

  /** Handles the answers about the account's roles: the list, a new or deleted role, and the entry into the game. */
  onMsgFromSvr(message: Message) {
    const { record: errorCode, param: dailyDeletionLimit } = message;
    netHost.hideBusyIndicator();
    switch (message.ident) {
      case SM.QUERYCHR:
        return this.showRoles(message.decodeText());
      case SM.NEWCHR_SUCCESS:
        // For the reports to the host.
        Config.E_NewRoleName = Config.g_tempName;
        Config.E_NewRoleTime = clock.monotonic() / 1000;
        this.createForm.node.active = false;
        return this.queryRoles();
      case SM.NEWCHR_FAIL:
        onShowTip(creationErrorText(errorCode));
        // There is no new role with which the game could start.
        this.isCreateSubmit = 0;
        return this.closeCreatRole();
      case SM.DELCHR_SUCCESS:
      case SM.GETBAKCHAR_SUCCESS:
        return this.queryRoles();
      case SM.DELCHR_FAIL:
        return onShowTip(deletionErrorText(errorCode, dailyDeletionLimit));
      case SM.STARTPLAY:
        return this.startPlay(message.decodeText());
      case SM.QUERYCHR_FAIL:
        return showRestartNotice('未查询到角色或角色还在游戏中，请重试！');
      case SM.QUERYDELCHR:
        return this.restoreWindow.show(accountBodies.QUERYDELCHR.read(message));
    }
  }

  private queryRoles() {
    const { uid, code } = roleGateCredentials();
    sendRequest(sendQueryRole(uid, code));
  }

  // ---- the two slots

  /** Shows the account's roles in the two slots, and selects the one that was played last. */
  private showRoles(text: string) {
    const [firstRole, secondRole] = readRoles(text);
    const [first, second] = this.slotViews;
    first.show(firstRole);
    second.show(secondRole);
    this.chooseRole.active = true;
    if (secondRole.isLast) this.select(2);
    else this.select(firstRole.name ? 1 : this.selecttype);
    // A role that was just created enters the game at once.
    if (this.isCreateSubmit) {
      this.select(this.isCreateSubmit);
      this.isCreateSubmit = 0;
      this.onStartGame();
    } else if (first.isEmpty && second.isEmpty) this.popCreateRoleWin();
  }

  /** Selects a slot, and shows its role as a moving figure. */
  private select(slot: SlotNumber) {
    this.selecttype = slot;
    for (const [index, slotView] of this.slotViews.entries()) slotView.setSelected(index === slot - 1);
    this.chooseRoleName.text = this.selectedName;
    const role = this.slotViews[slot - 1]?.role;
    this.preview.setRoleImg(role?.sex, role?.job);
  }

  // ---- a new role

  /** Opens the form for a new role. */
  private popCreateRoleWin() {
    this.chooseRole.active = false;
    this.createForm.open();
  }

  /** Requests a new role with the name, job and sex of the form. */
  private sendCreatRole(name: string) {
    // Characters that the servers' encoding lacks would become "?" in the name.
    if (decodeGbk(encodeGbk(name)) !== name) return onShowTip(creationErrorText(INVALID_ROLE_NAME));
    // The slot that the new role will fill. When the role is listed there, it enters the game at once.
    this.isCreateSubmit = this.slotViews[0].isEmpty ? 1 : 2;
    sendRequest(sendNewRole(roleGateCredentials().uid, name, this.createForm.job, this.createForm.sex));
  }

  /** Returns from the form for a new role to the two slots. */
  private closeCreatRole() {
    this.select(this.selecttype);
    this.createForm.node.active = false;
    this.chooseRole.active = true;
  }

  // ---- deleting and restoring roles

  /** Asks the player before the selected role is deleted. */
  onDelRole() {
    if (this.slotViews.every((slotView) => slotView.isEmpty)) return;
    this.lb_del.text = `确定删除【${this.selectedName}】吗?`;
    this.img_del.active = true;
  }

  onDelRolOK() {
    if (sendRequest(sendDeleteRole(this.selectedName))) this.img_del.active = false;
  }

  onDelRoleCancel() {
    this.img_del.active = false;
  }

  /** Requests the list of deleted roles, which opens when it arrives. */
  onRestoreRole() {
    sendRequest(sendQueryDeleteChr(roleGateCredentials().uid));
  }

  // ---- into the world, or back

  /** Enters the world with the selected role. */
  onStartGame() {
    sendRequest(sendSelectRole(roleGateCredentials().uid, this.selectedName));
  }

  /** The role gate has let the role in. Its answer is the address of the game gate. */
  private startPlay(answer: string) {
    const [ip = '', port = ''] = answer.split('/');
    const name = this.selectedName;
    const { uid, code } = roleGateCredentials();
    // Different parts of the game read the name from different fields.
    Config.g_RoleNameOnly = Config.g_RoleName = Config.g_playerName = name;
    Config.g_levelForCaiji = this.slotViews[this.selecttype - 1]?.role?.level ?? '';
    Config.dataFromRoleScene = { ip, port, name, uid, code };
    setSaveData('g_RoleName', name);
    runningSceneCanvas()?.startPlay();
  }

  /** Leaves role select for the login. */
  backToLogin() {
    netHost.showBusyIndicator();
    Config.g_backToRole = false;
    roleSocket.activeClose(() => netHost.backToLogin());
  }
}

export const roleScene = prefab('prefab/loginScene/Role', roleLayout, RoleScene);
