import { tabs, window } from '../ui/kit/index';
import { guildApplyListView } from './apply-list-view';
import { guildInfoView } from './info-view';
import { guildMemberListView } from './member-list-view';
import { guildRelationView } from './relation-view';
import { guildWarehouseView } from './warehouse/warehouse-view';

const place = [0, -26] as const;

export const guildLayout = window('GuildWin', { title: '行会', size: [860, 540] }, [
  tabs('tabBarButton', ['信息', '成员', '申请', '外交', '仓库'], [-356, 206], 'tabbarButtonClick'),
  { name: 'infoView', at: place, prefab: guildInfoView, bind: 'infoView' },
  { name: 'memberView', at: place, prefab: guildMemberListView, hidden: true, bind: 'memberView' },
  { name: 'applyView', at: place, prefab: guildApplyListView, hidden: true, bind: 'applyView' },
  { name: 'relationView', at: place, prefab: guildRelationView, hidden: true, bind: 'relationView' },
  { name: 'wardhouseView', at: place, prefab: guildWarehouseView, hidden: true, bind: 'wardhouseView' },
]);
