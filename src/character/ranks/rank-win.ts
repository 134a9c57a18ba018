import { Config } from '../../defs/config';
import { JOB_MODE } from '../../defs/enums';
import type { RankData } from '../../defs/records/ui';
import type { TSimpleRankingData, TUserStateInfo } from '../../defs/records/user-state';
import type { Toggle, ToggleGroup } from '../../engine/controls/toggle';
import type { VirtualList } from '../../engine/controls/virtual-list';
import type { Mask } from '../../engine/pictures/mask';
import { Sprite } from '../../engine/pictures/sprite';
import type { Label } from '../../engine/text/label';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import type { Doll } from '../../items/doll/doll';
import { send } from '../../net/send';
import { getSaveData, setSaveData } from '../../res/loading/save-data';
import { getPureGuildName } from '../../res/rules/texts';
import { colours, GameWindow } from '../../ui/kit/index';
import type { WindowDefinition } from '../../ui/windows';
import { ObjectRole } from '../../world/actors/object-role';
import { ownName } from '../../world/registry/targets';
import { showLookHum } from '../look/look-hum';
import { requestRankDataByType, requestRankNameState } from '../net/requests';
import { type rankItem, rankLayout } from './rank-win.layout';

/** Colours of the first three places. */
const MEDAL_COLOURS = [colours.bad, colours.highlight, colours.gold];
/** Keys of stored settings: whether the figure wears fashion items, and whether it is cut off at its frame. */
const FASHION_SETTING = 'rankFashionShow';
const CLIPPING_SETTING = 'rankFrameShow';

/** The best players of the server, with the figure of the chosen one. */
export class RankWin extends GameWindow {
  declare readonly tabBarButton: ToggleGroup;
  declare readonly list: VirtualList;
  declare readonly myRank: Label;
  declare readonly myGuild: Label;
  declare readonly equip: Doll;
  declare readonly fashion: Doll;
  declare readonly maskNode: Mask;
  declare readonly fashionShowCheck: Toggle;
  declare readonly rangeShowCheck: Toggle;
  /** Folder of the medals. */
  protected readonly medalFolder: string = 'RankWin';
  private rankData: readonly RankData[] = [];
  private selectedIndex = 0;
  private selectRoleData: TUserStateInfo | null = null;

  protected override onLoad() {
    this.listen('UPDATERANKDATA', ([rows]) => this.updateRankData(rows));
    this.listen('UPDATERANKROLE', (state) => this.updateRankRole(state));
    this.fashionShowCheck.setIsCheckedWithoutNotify(getSaveData(FASHION_SETTING) === 'true');
    this.rangeShowCheck.setIsCheckedWithoutNotify(getSaveData(CLIPPING_SETTING) === 'true');
    // Cuts the figure and its effects off at the frame.
    this.maskNode.enabled = this.rangeShowCheck.isChecked;
    // Without several jobs, there is only the first ranking.
    if (Config.g_serverconfig.nJobmode !== JOB_MODE.allJobs)
      for (const { node } of this.tabBarButton.toggles.slice(1)) node.active = false;
    for (const doll of this.dolls) doll.node.active = false;
  }

  private get dolls() {
    return [this.equip, this.fashion];
  }

  /** Number of the ranking that a tab shows. */
  protected rankingNumberOf(tabIndex: number) {
    return tabIndex;
  }

  /** Called when a tab is chosen: asks the server for the ranking on it. */
  tabbarButtonClick() {
    send(this.createRankingRequest());
  }

  /** The request for the ranking of the chosen tab. */
  createRankingRequest() {
    return requestRankDataByType(this.rankingNumberOf(this.tabBarButton.selectedIndex));
  }

  // ---- the list

  /** Shows a ranking that the server has sent. */
  private updateRankData(rows: readonly TSimpleRankingData[]) {
    this.rankData = rows.map(({ name, level, guildName }, index) => ({
      rankNum: index + 1,
      name,
      level,
      guild: guildName,
    }));
    this.selectedIndex = 0;
    this.list.numItems = rows.length;
    this.list.scrollToTop();
    const [firstRow] = rows;
    // This player's figure is shown beside the list.
    if (firstRow) send(requestRankNameState(firstRow.name));
    const { own: ownActor } = ObjectRole;
    const myName = ownName();
    const myRow = myName ? this.rankData.find(({ name }) => name === myName) : undefined;
    this.myRank.text = myRow ? `${myRow.rankNum}` : '未上榜';
    this.myGuild.text = getPureGuildName(ownActor?.grildname) || '无';
  }

  RenderItemHandler(item: RowOf<typeof rankItem>, index: number) {
    const data = this.rankData[index];
    if (!data) return;
    const { rankNum, name, level, guild } = data;
    const color = MEDAL_COLOURS[index] ?? colours.white;
    const hasMedal = index < MEDAL_COLOURS.length;
    item.rankSp.active = hasMedal;
    if (hasMedal) item.rankSp.ensureComponent(Sprite).image = `${this.medalFolder}/rankIcon_${index}.png`;
    item.rankNum.text = hasMedal ? '' : `${rankNum}`;
    item.rankName.text = name;
    item.rankLevel.text = `${level}级`;
    item.rankGuild.text = guild;
    for (const label of [item.rankName, item.rankLevel, item.rankGuild]) label.setup({ color });
    item.chosen.active = index === this.selectedIndex;
  }

  /** Chooses a player of the ranking, and asks the server what he wears, to show his figure. */
  selectRow(_row: unknown, index: number) {
    const data = this.rankData[index];
    if (index === this.selectedIndex || !data) return;
    this.selectedIndex = index;
    this.list.updateAll();
    send(requestRankNameState(data.name));
  }

  // ---- the chosen player

  /** Shows the figure of the chosen player. */
  private updateRankRole(playerState: TUserStateInfo) {
    this.selectRoleData = playerState;
    const isFashion = this.fashionShowCheck.isChecked;
    const visibleDoll = isFashion ? this.fashion : this.equip;
    for (const doll of this.dolls) {
      if (doll !== visibleDoll) doll.removeAni();
      doll.node.active = doll === visibleDoll;
    }
    const { btGender, btHair } = playerState.Feature.look;
    visibleDoll.setBodySprite(btGender, btHair, isFashion);
    visibleDoll.initEquipData(playerState.UseItems);
  }

  /** Shows the chosen player in his fashion items, or in his equipment. */
  onClickFashionToggle(isOn: boolean) {
    setSaveData(FASHION_SETTING, isOn);
    if (this.selectRoleData) this.updateRankRole(this.selectRoleData);
  }

  /** Cuts the figure and the effects of its items off at the frame, or lets them reach beyond it. */
  onClickInsideToggle(isOn: boolean) {
    this.maskNode.enabled = isOn;
    setSaveData(CLIPPING_SETTING, isOn);
  }

  /** Opens the window with the details of the chosen player. */
  onClickLook() {
    const playerState = this.selectRoleData;
    if (!playerState) return;
    if (playerState === Config.nowShowRoleData) {
      // The window that already shows him may lie behind this one.
      Config.MainScene?.open('LookHum');
      return;
    }
    Config.nowShowRoleData = playerState;
    showLookHum(playerState);
  }
}

/** The rankings in the alternate set, with more tabs. */
class NewRankWin extends RankWin {
  protected override readonly medalFolder = 'NewRankWin';

  /**
   * The number by which the server knows the ranking of a tab. Only the first is that of the usual window, the others
   * count from 5 on.
   */
  protected override rankingNumberOf(tabIndex: number) {
    return tabIndex === 0 ? 0 : tabIndex + 4;
  }
}

const JOB_TABS = ['等级榜', '战士榜', '法师榜', '道士榜'];

export const rankWin: WindowDefinition = {
  prefab: prefab(
    'prefab/RankWin/RankWin',
    rankLayout('RankWin', JOB_TABS, { frame: '框内显示', guild: '所属行会:', look: '查看' }),
    RankWin,
  ),
  alternate: prefab(
    'prefab/RankWin/NewRankWin',
    rankLayout('NewRankWin', [...JOB_TABS, '男侠榜', '女侠榜'], {
      frame: '界面内显示特效',
      guild: '所属行会：',
      look: '查看',
    }),
    NewRankWin,
  ),
  // After a new login, the open window asks for the ranking on its tab again.
  ask: (openWindow) => [openWindow?.getComponent(RankWin)?.createRankingRequest() ?? requestRankDataByType(0)],
  buttons: ['RankButton', 'pc_rank_list'],
  key: 'KeyR',
};
