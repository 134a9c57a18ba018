import { Config } from '../../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE } from '../../defs/enums';
import type { TUserStateInfo } from '../../defs/records/user-state';
import { TERMINAL } from '../../defs/terminal';
import type { Toggle, ToggleGroup } from '../../engine/controls/toggle';
import { EventMgr } from '../../engine/event-bus';
import type { Label } from '../../engine/text/label';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import type { Doll } from '../../items/doll/doll';
import { equipDoll, fashionDoll } from '../../items/doll/dolls';
import { equipScore } from '../../items/doll/worn-items';
import { onShowTip } from '../../ui/alert';
import { colours, fontSizes, GameWindow, picture, tabs, text, textButton, windowFrame } from '../../ui/kit/index';
import type { WindowDefinition } from '../../ui/windows';
import { InspectedItemsWindow } from '../boxes';
import { playerHeader } from '../player-header';
import { type TitleView, titleView } from '../title-view';

const JEWELLERY_AND_BLESSING_WINDOWS = ['LookShouShi', 'LookShous'] as const;
const EQUIPMENT_TAB_INDEX = 0;
const FASHION_TAB_INDEX = 1;
const PAGE_POSITION = [34, 0] as const;
const DOLL_POSITION = [0, 18] as const;

const lookLayout = windowFrame('LookHum', { title: '查看', size: [504, 524] }, [
  ...playerHeader('userGuide'),
  textButton('copyName', '复制名字', [168, 203], 'onClickCopyName', 108),
  tabs('tabBarButton', ['装备', '时装', '称号'], [-196, 140], 'tabbarButtonClick', { width: 72, upright: true }),
  {
    name: 'equipView',
    at: PAGE_POSITION,
    bind: 'equipView',
    children: [
      { name: 'doll', prefab: equipDoll, at: DOLL_POSITION, bind: 'lookHumEquipView' },
      picture('item_box1', 'SplitResource/Btns/item_box1', 102, -178, {
        bind: 'box1Sprite',
        onClick: 'onClickLookBox1',
      }),
      picture('item_box2', 'SplitResource/Btns/item_box2', 158, -178, {
        bind: 'box2Sprite',
        onClick: 'onClickLookBox2',
      }),
      text('equipScore', 0, -226, { size: fontSizes.normal, color: colours.highlight }, { bind: 'equipScore' }),
    ],
  },
  {
    name: 'fashionView',
    at: PAGE_POSITION,
    hidden: true,
    bind: 'fashionView',
    children: [{ name: 'doll', prefab: fashionDoll, at: DOLL_POSITION, bind: 'lookHumFashionView' }],
  },
  { name: 'titleView', prefab: titleView, at: PAGE_POSITION, hidden: true, bind: 'titleView' },
]);

/** Another player: what he wears and which titles he has. */
export class LookHum extends GameWindow {
  declare readonly userName: Label;
  declare readonly userGuide: Label;
  declare readonly tabBarButton: ToggleGroup;
  declare readonly equipView: Node;
  declare readonly lookHumEquipView: Doll;
  declare readonly box1Sprite: Node;
  declare readonly box2Sprite: Node;
  declare readonly equipScore: Label;
  declare readonly fashionView: Node;
  declare readonly lookHumFashionView: Doll;
  declare readonly titleView: TitleView;
  private selectIndex = 0;
  private playerState: TUserStateInfo | null = null;

  protected override onLoad() {
    // Both boxes hold worn items. Only a player who has a jewellery box or a god-bless bag himself can look into those
    // of others.
    this.box1Sprite.active = Number(Config.g_btSelfVaskcasketState) >= 1;
    this.box2Sprite.active = Config.g_btSelfShowGodBless === 1;
    this.listen('OPEN_LOOK_HUM', ([state]) => this.updateData(state));
    if (Config.lookHumData) this.updateData(Config.lookHumData);
  }

  protected override onDestroy() {
    Config.nowShowRoleData = null;
  }

  /** Shows the name, the guild and the equipment of another player. */
  updateData(playerState: TUserStateInfo) {
    this.playerState = playerState;
    // The ranking doesn't open this window again for the player whom it shows already. Now it shows another one.
    if (Config.nowShowRoleData !== playerState) Config.nowShowRoleData = null;
    this.userName.text = playerState.UserName;
    this.userGuide.text = playerState.GuildName;
    this.showPage(playerState);
  }

  /** Shows the page of the chosen tab. */
  private showPage({ UseItems: wornItems, UserIconList, Feature }: TUserStateInfo) {
    const { btGender, btHair } = Feature.look;
    const { LOOKHUMWIN } = OPEN_ITEMINFO_WIN_TYPE;
    const pages = [this.equipView, this.fashionView, this.titleView.node];
    for (const [index, page] of pages.entries()) page.active = index === this.selectIndex;
    if (this.selectIndex === EQUIPMENT_TAB_INDEX) {
      this.lookHumEquipView.setBodySprite(btGender, btHair);
      this.lookHumEquipView.initEquipData(wornItems, LOOKHUMWIN);
      this.equipScore.text = equipScore(wornItems);
      for (const name of JEWELLERY_AND_BLESSING_WINDOWS)
        Config.MainScene?.instanceOfMem(name)?.getComponent(InspectedItemsWindow)?.updateData(wornItems);
    } else if (this.selectIndex === FASHION_TAB_INDEX) {
      this.lookHumFashionView.setBodySprite(btGender, btHair, true);
      this.lookHumFashionView.initEquipData(wornItems, LOOKHUMWIN);
    } else {
      const titles = UserIconList.filter(({ MakeIndex }) => MakeIndex > 0);
      this.titleView.show(titles, wornItems, { isOwn: false });
    }
  }

  tabbarButtonClick(_tab: Toggle, index: number) {
    this.selectIndex = index;
    if (this.playerState) this.showPage(this.playerState);
  }

  /** Opens or closes the jewellery box of the other player. */
  onClickLookBox1() {
    Config.MainScene?.toggle('LookShouShi');
  }
  /** Opens or closes the other player's god-bless bag: a window with twelve more slots for worn items. */
  onClickLookBox2() {
    Config.MainScene?.toggle('LookShous');
  }

  /** Copies the other player's name, so that it can be pasted where friends are added. */
  onClickCopyName() {
    const name = this.userName.text;
    Config.g_copyName = name;
    // In the shell of an app, the name can also be pasted into other programs.
    if (Config.g_Termial === TERMINAL.nativeShell) navigator.clipboard?.writeText(name).catch(() => {});
    onShowTip('复制成功，可以在添加好友界面粘贴。');
  }
}

export const lookHum: WindowDefinition = { prefab: prefab('prefab/HumWin/LookHum', lookLayout, LookHum) };

/** Shows another player, in place of the one that was shown before. */
export function showLookHum(state: TUserStateInfo) {
  Config.lookHumData = state;
  const wasOpen = Config.MainScene?.isOpen('LookHum');
  Config.MainScene?.open('LookHum');
  // A new window reads `lookHumData` itself.
  if (wasOpen) EventMgr.raiseEvent('OPEN_LOOK_HUM', [state]);
}
