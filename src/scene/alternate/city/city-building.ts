import { prefab } from '../../../engine/tree/prefab';
import { caption, fontSizes, GameWindow, line, text, window, wordButton } from '../../../ui/kit/index';

const value = (words: string, x: number, y: number) =>
  text('value', x, y, { text: words, size: fontSizes.text }, { anchor: [0, 0.5] });

/** Shows what a building needs and holds. The values never change. */
export class CityBuilding extends GameWindow {
  /** Hides the window and keeps it for the next building. */
  override close() {
    this.node.active = false;
  }

  /** The buttons that call this have no effect. */
  rest() {}
}

export const cityBuilding = prefab(
  'prefab/mainCity/CityBuilding',
  window('CityBuilding', { title: '城主府', size: [420, 400] }, [
    caption('建造需求', -140, 124),
    value('木材 500   铁矿 200', -80, 124),
    caption('剩余时间', -140, 90),
    value('00:30:00', -80, 90),
    line(66, 370),
    caption('士兵数量', -140, 40),
    value('120', -80, 40),
    caption('平民数量', 50, 40),
    value('300', 110, 40),
    wordButton('btn_recruit', '招募平民', [-100, -8], 'rest', 150),
    wordButton('btn_people', '提升人口', [100, -8], 'rest', 150),
    line(-44, 370),
    wordButton('btn_build', '建造', [-130, -82], 'rest'),
    wordButton('btn_upgrade', '升级', [0, -82], 'rest'),
    wordButton('btn_upgrade_all', '一键升级', [130, -82], 'rest'),
    wordButton('btn_speed', '加速', [-130, -134], 'rest'),
    wordButton('btn_finish', '直接完成', [0, -134], 'rest'),
    wordButton('btn_take', '领取', [130, -134], 'rest'),
  ]),
  CityBuilding,
);
