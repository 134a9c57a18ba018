import { group, imageButton, picture } from '../../ui/kit/index';
import { hookButton } from './hook-button';

/** Less used buttons above the skill pad. Positions count from the upper right corner. The lowest row grows left. */
export const quickButtonsLayout = group('funBtn', [
  imageButton('btn_bag0', 'GameScene/btn_bag', -34, -168, {
    children: [picture('full', 'public/hd', 20, 20, { hidden: true, bind: 'full' })],
  }),
  imageButton('bnt_role', 'GameScene/btn_juese', -96, -168),
  { name: 'btn_autohook', prefab: hookButton, at: [-158, -168] },
  group(
    'more',
    [
      imageButton('pet_lock', 'GameScene/herolock_btn', 0, 0, {
        hidden: true,
        onClick: 'petLockCallBack',
        bind: 'pet_lock',
      }),
      imageButton('petState_btn', 'GameScene/btn_petstate', 0, 0, {
        hidden: true,
        onClick: 'petStateBtnCallBack',
        bind: 'petState_btn',
      }),
      imageButton('auto_pick', 'GameScene/btn_pick', 0, 0, { hidden: true, onClick: 'onAutoPick', bind: 'auto_pick' }),
      imageButton('btn_lock', 'GameScene/btn_lock', 0, 0, { hidden: true, onClick: 'onBtnLock', bind: 'btn_lock' }),
    ],
    { anchor: [1, 0.5], at: [-152, -300], size: [0, 60], arrange: { type: 'horizontal', gap: 8, resize: true } },
  ),
  group(
    'LayoutNode',
    [
      imageButton('newHeroTreasure', 'HeroTreasureWin/icon', 0, 0, { hidden: true, alternate: { hidden: false } }),
      imageButton('newHero', 'GameScene/btn_newhero', 0, 0, {
        hidden: true,
        alternate: { hidden: false },
      }),
      imageButton('btn_get_item', 'GameScene/humma', 0, 0, { onClick: 'horseRiding', bind: 'btn_get_item' }),
    ],
    { anchor: [1, 0.5], at: [-69, -234], size: [0, 60], arrange: { type: 'horizontal', gap: 4, resize: true } },
  ),
]);
