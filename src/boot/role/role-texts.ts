/** The server's code for a name with invalid characters. The client uses it for its own check too. */
export const INVALID_ROLE_NAME = 0;
const CREATION_ERRORS = new Map([
  [INVALID_ROLE_NAME, '输入的角色名包含非法字符！'],
  [2, '创建角色名称已被其他人使用！'],
  [3, '您只能创建两个游戏角色！'],
  [4, '创建角色时出现错误！'],
  [5, '禁止创建新角色！'],
  [6, '禁止建立包含数字的角色名！'],
  [7, '禁止建立全英文的角色名！'],
  [100, '分区游戏ID无效！'],
  [101, '服务器内部错误！'],
  [102, '游戏ID无效！'],
  [103, '渠道无效！'],
  [104, '终端无效！'],
  [105, 'Mac无效！'],
  [106, 'IP无效！'],
  [201, '角色创建中,请等待！'],
  [202, '请勿重复创建相同角色名！'],
  [203, '数据库类型错误,请联系管理员！'],
  [204, '未查找到角色创建缓存信息！'],
  [205, '插入新建角色数据失败！'],
]);

/** Why a role was not created. */
export const creationErrorText = (code: number) => CREATION_ERRORS.get(code) ?? `创建角色失败！失败码：${code}`;

const TOO_MANY_DELETIONS = -1;
const FORBIDDEN_DELETION = [-2, -3];

/** Why a role was not deleted; `dailyLimit` is the number of deletions that a day allows. */
export function deletionErrorText(code: number, dailyLimit: number) {
  if (code === TOO_MANY_DELETIONS) return `一天内只能删除${dailyLimit}个角色！`;
  return FORBIDDEN_DELETION.includes(code) ? '禁止删除游戏角色！' : '删除游戏角色时出现错误！';
}
