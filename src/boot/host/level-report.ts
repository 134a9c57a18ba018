import { Config } from '../../defs/config';
import { LOGIN_TYPE } from '../../defs/login-type';
import type { THumFeature } from '../../defs/records/actor';
import { getJobName } from '../../res/rules/names';
import { platform } from '../native/platform';
import { external } from './external';
import { NativeMsgHandle } from './native-msg-handle';

/** Hosts expect this number in every report. */
const UPLOAD_TYPE = 3;

/** Reports the level of the player's character to the host, by the function that the login type requires. */
export function reportLevel(level: number, isNewLevel: boolean, look: THumFeature | null = null) {
  // `g_RoleLevelUp` counts the level-ups that were not reported yet. Only one kind of host page wants it to be lowered.
  if (external.isWebForQZQ() && Config.g_RoleLevelUp > 0) Config.g_RoleLevelUp -= 1;
  const { cur_game_type: type, E_NewPlayerID: id, g_RoleName: roleName } = Config;
  if (!isNewLevel || type === LOGIN_TYPE.account) return;
  const isRoleKnown = Number(id) !== 0 && level > 0;
  if (isRoleKnown && type === LOGIN_TYPE.oxvend) external.OxvendRoleUpate(roleName, level, UPLOAD_TYPE);
  else if (isRoleKnown && type === LOGIN_TYPE.oxvendH5) external.OxvendH5RoleUpate(level, UPLOAD_TYPE);
  else if (isRoleKnown && type === LOGIN_TYPE.host) {
    const job = look ? (getJobName(look.btJob) ?? `${look.btJob}`) : '';
    const role = { roleName, level, uploadType: UPLOAD_TYPE, job, gender: look?.btGender ?? ('' as const) };
    if (platform.native && Config.quorlNative) NativeMsgHandle.uploadRoleInfo(role);
    else external.upLoadRoleInfoInRumok(role);
  }
  // Other channels, and characters whose id isn't known yet.
  else external.lumagateuploadrole(id, roleName, level, Config.g_Server_Name);
}
