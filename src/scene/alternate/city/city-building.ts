import { prefab } from '../../../engine/tree/prefab';
import { caption, divider, fontSizes, GameWindow, text, textButton, windowFrame } from '../../../ui/kit/index';

const fixedText = (words: string, x: number, y: number) =>
  text('value', x, y, { text: words, size: fontSizes.normal }, { anchor: [0, 0.5] });

/** Shows what a building needs and holds. The values never change. */
export class CityBuilding extends GameWindow {
  /** Hides this window, which describes a building of the player's city. It is shown again for the next one. */
  override close() {
    this.node.active = false;
  }

  /** The buttons that call this have no effect. */
  rest() {}
}

export const cityBuilding = prefab(
  'prefab/mainCity/CityBuilding',
  windowFrame('CityBuilding', { title: '城主府', size: [420, 400] }, [
    caption('建造需求', -140, 124),
    fixedText('木材 500   铁矿 200', -80, 124),
    caption('剩余时间', -140, 90),
    fixedText('00:30:00', -80, 90),
    divider(66, 370),
    caption('士兵数量', -140, 40),
    fixedText('120', -80, 40),
    caption('平民数量', 50, 40),
    fixedText('300', 110, 40),
    textButton('btn_recruit', '招募平民', [-100, -8], 'rest', 150),
    textButton('btn_people', '提升人口', [100, -8], 'rest', 150),
    divider(-44, 370),
    textButton('btn_build', '建造', [-130, -82], 'rest'),
    textButton('btn_upgrade', '升级', [0, -82], 'rest'),
    textButton('btn_upgrade_all', '一键升级', [130, -82], 'rest'),
    textButton('btn_speed', '加速', [-130, -134], 'rest'),
    textButton('btn_finish', '直接完成', [0, -134], 'rest'),
    textButton('btn_take', '领取', [130, -134], 'rest'),
  ]),
  CityBuilding,
);
