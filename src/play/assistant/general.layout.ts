import { layout } from '../../engine/tree/layout';
import { caption, slider, text, textButton } from '../../ui/kit/index';
import { type Switch, switchGrid } from './switches';

export const generalSwitches: readonly Switch[] = [
  ['lab_ShowName', '只显人名', 'ShowName'],
  ['lab_ShowTitle', '隐藏称号', 'ShowTitle'],
  ['lab_Unpack', '自动解包', 'unpack'],
  ['lab_NameShow3', '人物显名', 'nameshow3'],
  ['lab_ShowHP', '显示血条', 'showhp'],
  ['lab_NameShow1', '怪物显名', 'nameshow1'],
  ['lab_ShowExp', '显示经验', 'showExp'],
  ['lab_BackMusic', '背景音乐', 'backmusic'],
  ['lab_NameShow2', 'NPC显名', 'nameshow2'],
  ['lab_HidePlayer', '屏蔽玩家', 'hidePlayer'],
  ['lab_NameShow4', '宠物显名', 'nameshow4'],
  ['lab_Smooth', '平滑模式', 'smooth'],
  ['lab_DelayShow', '延迟显示', 'delayShow'],
  ['lab_DoubleRocker', '双摇杆', 'doubleRockerLoaction'],
  ['lab_ShowBlue', '护身显蓝', 'showBlue'],
  ['lab_NotLock', '禁止锁定', 'notLock'],
  ['lab_Clear', '清理尸体(1秒)', 'clear'],
  ['lab_BanCkilcMove', '禁止点地', 'banCkilcMove'],
  ['lab_AutoWear', '自动穿戴', 'autoWear'],
  ['lab_HideMonster', '屏蔽怪物', 'hideMonster'],
  ['lab_MonSimple', '怪物简装', 'monsimple'],
  ['lab_HumSimple', '人物简装', 'humsimple'],
  ['lab_WeaponSimple', '武器简装', 'weaponsimple'],
];

export const generalLayout = layout({
  name: 'General',
  size: [748, 390],
  children: [
    ...switchGrid(generalSwitches, [-350, 170], 4),
    caption('游戏音量', -310, -72),
    slider('sli_GameVoice', [-100, -72], 300, 'onClickGameVoiceHandler'),
    caption('视图缩放', -310, -122),
    slider('sli_ViewControl', [-100, -122], 300, 'slideView', { slider: { value: '' } }),
    text('lab_ViewValue', 70, -122, { text: '100%', size: 16 }, { anchor: [0, 0.5], bind: 'lab_ViewValue' }),
    textButton('btn_SwitchPlayer', '切换角色', [290, -160], 'onClickBtnSwitchPlayerHandler', 120),
  ],
});
