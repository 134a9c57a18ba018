import { tabs, windowFrame } from '../ui/kit/index';
import { guildApplyListView } from './apply-list-view';
import { guildInfoView } from './info-view';
import { guildMemberListView } from './member-list-view';
import { guildRelationView } from './relation-view';
import { guildWarehouseView } from './warehouse/warehouse-view';

const viewPosition = [0, -26] as const;

export const guildLayout = windowFrame('GuildWin', { title: '行会', size: [860, 540] }, [
  tabs('tabBarButton', ['信息', '成员', '申请', '外交', '仓库'], [-356, 206], 'tabbarButtonClick'),
  { name: 'infoView', at: viewPosition, prefab: guildInfoView, bind: 'infoView' },
  { name: 'memberView', at: viewPosition, prefab: guildMemberListView, hidden: true, bind: 'memberView' },
  { name: 'applyView', at: viewPosition, prefab: guildApplyListView, hidden: true, bind: 'applyView' },
  { name: 'relationView', at: viewPosition, prefab: guildRelationView, hidden: true, bind: 'relationView' },
  { name: 'wardhouseView', at: viewPosition, prefab: guildWarehouseView, hidden: true, bind: 'wardhouseView' },
]);
