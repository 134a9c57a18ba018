import { Sprite } from '../../engine/pictures/sprite';
import { Node } from '../../engine/tree/node';
import { loadImg } from '../../res/animation/pack-pictures';
import { addLabel, setCanAddTxtStroke } from '../../ui/add-label';
import { onShowTip } from '../../ui/alert';
import { findImg } from '../dialog-pictures';
import type { DrawItem } from '../markup/instructions';
import { addTapHandler, addToPage } from './page-nodes';

const ITEM_BACKGROUND = { pack: 'prguse', frame: 265 };

/** Writes the number of pieces into the lower right corner. */
function addCount(node: Node, text: string) {
  const label = addLabel({ name: 'itemshowLabel', text, fontSize: 14, color: '#ffffff', paddingRight: true });
  setCanAddTxtStroke(label);
  label.setAnchor(1, 0);
  label.setPosition(node.right, node.bottom);
  node.addChild(label);
}

/** Draws an item on a dialog page, with a background picture (`ground`) below it if the page wants one. */
export function drawItem(page: Node, instruction: DrawItem) {
  const { picture, count, ground, taps } = instruction;
  const icon = new Node('itemshow');
  icon.addComponent(Sprite).frame = findImg(picture);
  addToPage(page, icon, instruction);
  addTapHandler(icon, taps);
  if (!ground) {
    if (count) addCount(icon, count);
    return;
  }
  const onError = undefined;
  const isReleasedWithDialog = true;
  loadImg(
    ITEM_BACKGROUND.frame,
    ITEM_BACKGROUND.pack,
    (image) => {
      if (!icon.isValid || !image) return;
      const { imgUrl, nOffset } = image;
      if (!imgUrl) onShowTip(`物品背景图缺失，图片编号：${nOffset.img} 图集路径：${nOffset.atlas}`);
      const node = new Node('itemshowbg');
      node.addComponent(Sprite).frame = imgUrl;
      addToPage(page, node, instruction);
      node.addChild(icon);
      if (ground === 'middle') icon.setPosition((node.width - icon.width) / 2, (icon.height - node.height) / 2);
      else icon.setPosition(ground.x, -ground.y);
      if (count) addCount(node, count);
    },
    onError,
    isReleasedWithDialog,
  );
}
