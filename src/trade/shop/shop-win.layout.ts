import { caption, fontSizes, list, panel, tabs, text, textButton, windowFrame } from '../../ui/kit/index';
import { curiousItem } from './shop-page-item';
import { shopPageView } from './shop-page-view';

export const shopLayout = windowFrame('ShopWin', { title: '商城', size: [900, 560] }, [
  tabs('tabBarButton', ['热销', '补给', '强化', '装备', '时装'], [-372, 206], 'onToggleHandler'),
  textButton('sponsoredPackage', '赞助礼包', [256, 206], 'onSponsoredPackage'),
  textButton('recharge', '充值', [374, 206], 'onClickRecharge'),
  panel(
    'goodsBg',
    [-108, -16],
    [636, 392],
    [
      list('list', [0, 0], [612, 360], { name: 'ShopPageView', prefab: shopPageView }, 'RenderItemHandler', {
        list: { paged: true },
        onChange: 'pageCallback',
      }),
    ],
  ),
  panel(
    'curiousBg',
    [324, -16],
    [216, 392],
    [
      caption('奇珍', 0, 174),
      list(
        'curiousGoodsContentNode',
        [0, -14],
        [200, 346],
        { name: 'CuriousItem', prefab: curiousItem },
        'drawCurious',
      ),
    ],
  ),
  textButton('lastBtn', '上一页', [-206, -236], 'onClickLastPage', 90, { bind: 'lastBtn' }),
  text('pageNum', -108, -236, { text: '1/1', size: fontSizes.normal }, { bind: 'pageNum' }),
  textButton('nextBtn', '下一页', [-10, -236], 'onClickNextPage', 90, { bind: 'nextBtn' }),
]);
