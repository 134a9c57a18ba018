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
import { keepLoading, startApp } from './page';

const people = ['风云', '青衫客', '白露为霜', '老刀', '燕北归', '三更灯火', '铁匠阿牛', '一叶知秋', '沧海', '南宫雪'];

const member = listRow(
  'member',
  [336, 40],
  [
    text('name', -150, 0, { size: fontSizes.normal }, { anchor: [0, 0.5], bind: 'name' }),
    text('level', 30, 0, { color: colours.muted }, { bind: 'level' }),
    text('state', 120, 0, { color: colours.good }, { bind: 'state' }),
  ],
);

class MembersWin extends GameWindow {
  declare readonly kinds: ToggleGroup;
  declare readonly people: VirtualList;
  declare readonly who: EditBox;
  private chosen = -1;

  protected override onLoad() {
    this.people.numItems = 60;
  }
  showKind(_tab: Toggle, index: number) {
    this.people.numItems = [60, 4, 0][index] ?? 0;
  }
  draw({ name, level, state, chosen }: RowOf<typeof member>, index: number) {
    name.text = people[index % people.length] ?? '';
    level.text = `${60 - index} 级`;
    state.text = index % 3 ? '在线' : '';
    chosen.active = index === this.chosen;
  }
  pick(_member: unknown, index: number) {
    this.chosen = index;
    this.people.updateAll();
  }
  invite() {
    confirm(`确定邀请 ${this.who.text || '他'} 加入行会吗？`, () => {});
  }
}

const membersWin = prefab(
  'MembersWin',
  windowFrame(
    'MembersWin',
    { title: '行会成员', size: [400, 520] },
    [
      tabs('kinds', ['全部', '在线', '申请'], [-128, 180], 'showKind', { width: 112 }),
      panel('ground', [0, -16], [360, 326], []),
      list('people', [0, -16], [344, 310], member, 'draw', { onSelect: 'pick' }),
      textField('who', [-60, -212], 240, '请输入角色名', { maxLength: 14 }),
      textButton('btn_invite', '邀请', [124, -212], 'invite'),
    ],
    { at: [-350, 10] },
  ),
  MembersWin,
);

const HELP = '画面越精致，需要的机器越好。人多的地方若是卡顿，可以选择“流畅”，影子和远处的景物会先省去。';

class SettingsWin extends GameWindow {
  declare readonly music: Slider;
  declare readonly names: Toggle;
  declare readonly shadows: Toggle;
  declare readonly quality: Node;
  declare readonly bag: Node;
  declare readonly done: ProgressBar;
  declare readonly note: EditBox;
  declare readonly help: ScrollView;

  protected override onLoad() {
    this.music.progress = 0.6;
    this.names.isChecked = true;
    this.done.progress = 0.45;
  }
  doNothing() {}
  save(button: Node) {
    setLabelText(button, '已保存');
  }
  slide(value: number) {
    this.done.progress = value;
  }
  openQuality(field: Node) {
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
      slider('music', [-90, 158], 220, 'slide'),
      caption('画质', 120, 158),
      dropDown('quality', '标准', [210, 158], 130, 'openQuality'),
      checkbox('names', '显示玩家名字', [-274, 112], 'doNothing'),
      checkbox('shadows', '显示影子', [-90, 112], 'doNothing'),
      progressBar('done', [180, 112], 190),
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
          text('why', 0, 0, { text: HELP, overflow: 'wrap', align: 'left', lineHeight: 21 }, { size: [244, 0] }),
        ],
      ),
      textButton('btn_save', '保存', [-70, -194], 'save', 120),
      textButton('btn_cancel', '取消', [70, -194], 'close', 120),
    ],
    { at: [220, 10] },
  ),
  SettingsWin,
);

class Ground extends Component {
  protected override onLoad() {
    for (const win of [membersWin, settingsWin]) this.node.child('UIBox')?.addChild(win.instantiate());
  }
}
const scene = prefab(
  'Ground',
  layout({
    name: 'Canvas',
    size: [1136, 600],
    image: { image: 'LoginScene/login2.png', fixed: true },
    children: [{ name: 'UIBox', size: [1136, 600] }],
  }),
  Ground,
);

const fonts = `${resourcesMgr.httpUrl}fonts/`;
await Promise.all([loadFont('UiSans', `${fonts}ui.woff2`), loadFont('UiTitle', `${fonts}title.woff2`)]).catch(
  console.warn,
);
await startApp();
prefabs.add([scene]);
installFeatures([res, ui]);
keepLoading();
director.loadScene('Ground');
