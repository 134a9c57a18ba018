// Every part of the window kit at once, to look at and to try.

import type { EditBox } from '../src/engine/controls/edit-box';
import type { ProgressBar } from '../src/engine/controls/progress-bar';
import type { ScrollView } from '../src/engine/controls/scroll-view';
import type { Slider } from '../src/engine/controls/slider';
import type { Toggle, ToggleGroup } from '../src/engine/controls/toggle';
import type { VirtualList } from '../src/engine/controls/virtual-list';
import { loadFont } from '../src/engine/text/font';
import { Component } from '../src/engine/tree/component';
import { director } from '../src/engine/tree/director';
import { layout } from '../src/engine/tree/layout';
import type { Node } from '../src/engine/tree/node';
import { prefab, prefabs, type RowOf } from '../src/engine/tree/prefab';
import { installFeatures } from '../src/install';
import * as res from '../src/res/index';
import { resourcesMgr } from '../src/res/loading/resources-mgr';
import * as ui from '../src/ui/index';
import {
  caption,
  checkbox,
  colours,
  confirm,
  divider,
  dropDown,
  fontSizes,
  GameWindow,
  group,
  imageButton,
  list,
  listRow,
  openDropDown,
  panel,
  picture,
  progressBar,
  scrollView,
  setLabelText,
  slider,
  slotGrid,
  tabs,
  text,
  textButton,
  textField,
  titleStyle,
  windowFrame,
} from '../src/ui/kit/index';
import { loadFilesContinuously, startApp } from './page';

const playerNames = [
  '风云',
  '青衫客',
  '白露为霜',
  '老刀',
  '燕北归',
  '三更灯火',
  '铁匠阿牛',
  '一叶知秋',
  '沧海',
  '南宫雪',
];

const memberRow = listRow(
  'member',
  [336, 40],
  [
    text('name', -150, 0, { size: fontSizes.normal }, { anchor: [0, 0.5], bind: 'name' }),
    text('level', 30, 0, { color: colours.muted }, { bind: 'level' }),
    text('state', 120, 0, { color: colours.good }, { bind: 'state' }),
  ],
);

const MEMBER_COUNT = 60;

class MembersWin extends GameWindow {
  declare readonly filterTabs: ToggleGroup;
  declare readonly members: VirtualList;
  declare readonly inviteeName: EditBox;
  private selectedIndex = -1;

  protected override onLoad() {
    this.members.numItems = MEMBER_COUNT;
  }
  filterMembers(_tab: Toggle, index: number) {
    this.members.numItems = [MEMBER_COUNT, 4, 0][index] ?? 0;
  }
  drawMember({ name, level, state, chosen }: RowOf<typeof memberRow>, index: number) {
    name.text = playerNames[index % playerNames.length] ?? '';
    level.text = `${MEMBER_COUNT - index} 级`;
    state.text = index % 3 ? '在线' : '';
    chosen.active = index === this.selectedIndex;
  }
  selectMember(_member: unknown, index: number) {
    this.selectedIndex = index;
    this.members.updateAll();
  }
  invite() {
    confirm(`确定邀请 ${this.inviteeName.text || '他'} 加入行会吗？`, () => {});
  }
}

const membersWin = prefab(
  'MembersWin',
  windowFrame(
    'MembersWin',
    { title: '行会成员', size: [400, 520] },
    [
      tabs('filterTabs', ['全部', '在线', '申请'], [-128, 180], 'filterMembers', { width: 112 }),
      panel('ground', [0, -16], [360, 326], []),
      list('members', [0, -16], [344, 310], memberRow, 'drawMember', { onSelect: 'selectMember' }),
      textField('inviteeName', [-60, -212], 240, '请输入角色名', { maxLength: 14 }),
      textButton('btn_invite', '邀请', [124, -212], 'invite'),
    ],
    { at: [-350, 10] },
  ),
  MembersWin,
);

const QUALITY_HELP = '画面越精致，需要的机器越好。人多的地方若是卡顿，可以选择“流畅”，影子和远处的景物会先省去。';

class SettingsWin extends GameWindow {
  declare readonly music: Slider;
  declare readonly showNames: Toggle;
  declare readonly showShadows: Toggle;
  declare readonly quality: Node;
  declare readonly bag: Node;
  declare readonly progress: ProgressBar;
  declare readonly note: EditBox;
  declare readonly help: ScrollView;

  protected override onLoad() {
    this.music.progress = 0.6;
    this.showNames.isChecked = true;
    this.progress.progress = 0.45;
  }
  doNothing() {}
  save(button: Node) {
    setLabelText(button, '已保存');
  }
  handleVolumeChange(value: number) {
    this.progress.progress = value;
  }
  openQualityList(field: Node) {
    openDropDown(field, ['流畅', '标准', '精致', '极致'], () => {});
  }
}

const settingsWin = prefab(
  'SettingsWin',
  windowFrame(
    'SettingsWin',
    { title: '设置', size: [620, 480] },
    [
      caption('音乐', -250, 158),
      slider('music', [-90, 158], 220, 'handleVolumeChange'),
      caption('画质', 120, 158),
      dropDown('quality', '标准', [210, 158], 130, 'openQualityList'),
      checkbox('showNames', '显示玩家名字', [-274, 112], 'doNothing'),
      checkbox('showShadows', '显示影子', [-90, 112], 'doNothing'),
      progressBar('progress', [180, 112], 190),
      divider(84, 560),
      slotGrid('bag', 8, 2, [-32, 16]),
      group('more', [
        picture('jobs', 'RoleScene/z', 246, 44),
        imageButton('again', 'LoginScene/velmorian/randomName', 246, -12, { onClick: 'doNothing' }),
      ]),
      textField('note', [-142, -110], 276, '行会公告', { multiline: true, height: 90 }),
      panel('ground', [142, -110], [276, 90], []),
      scrollView(
        'help',
        [142, -110],
        [268, 82],
        [
          text('what', 0, 0, { ...titleStyle, text: '画质' }),
          text(
            'why',
            0,
            0,
            { text: QUALITY_HELP, overflow: 'wrap', align: 'left', lineHeight: 21 },
            { size: [244, 0] },
          ),
        ],
      ),
      textButton('btn_save', '保存', [-70, -194], 'save', 120),
      textButton('btn_cancel', '取消', [70, -194], 'close', 120),
    ],
    { at: [220, 10] },
  ),
  SettingsWin,
);

class UiKitScene extends Component {
  protected override onLoad() {
    for (const win of [membersWin, settingsWin]) this.node.child('UIBox')?.addChild(win.instantiate());
  }
}
const scene = prefab(
  'UiKitScene',
  layout({
    name: 'Canvas',
    size: [1136, 600],
    image: { image: 'LoginScene/login2.png', fixedSize: true },
    children: [{ name: 'UIBox', size: [1136, 600] }],
  }),
  UiKitScene,
);

const fonts = `${resourcesMgr.httpUrl}fonts/`;
await Promise.all([loadFont('UiSans', `${fonts}ui.woff2`), loadFont('UiTitle', `${fonts}title.woff2`)]).catch(
  console.warn,
);
await startApp();
prefabs.add([scene]);
installFeatures([res, ui]);
loadFilesContinuously();
director.loadScene('UiKitScene');
