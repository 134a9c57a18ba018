import { bind } from '../src/engine/bind';
import type { Button } from '../src/engine/controls/button';
import type { EditBox } from '../src/engine/controls/edit-box';
import type { ProgressBar } from '../src/engine/controls/progress-bar';
import type { ScrollView } from '../src/engine/controls/scroll-view';
import type { Slider } from '../src/engine/controls/slider';
import type { Toggle } from '../src/engine/controls/toggle';
import type { Row, VirtualList } from '../src/engine/controls/virtual-list';
import { loadFile } from '../src/engine/device/loader';
import { DESIGN_HEIGHT, screen } from '../src/engine/device/screen';
import type { CameraTexture } from '../src/engine/pictures/camera-texture';
import type { Drawing } from '../src/engine/pictures/drawing';
import type { Picture, SpriteFrame } from '../src/engine/pictures/frame';
import { images } from '../src/engine/pictures/images';
import { Sprite } from '../src/engine/pictures/sprite';
import { loadFont } from '../src/engine/text/font';
import { Label } from '../src/engine/text/label';
import type { RichText } from '../src/engine/text/rich-text';
import { type Tag, TextTag } from '../src/engine/text/tag';
import { TagLayer } from '../src/engine/text/tag-layer';
import { Component } from '../src/engine/tree/component';
import { director } from '../src/engine/tree/director';
import type { LayoutGroup } from '../src/engine/tree/layout-group';
import { Node, type Point } from '../src/engine/tree/node';
import { prefab, prefabs, type RowOf } from '../src/engine/tree/prefab';
import { controlsLayout, type rankRow } from './controls.layout';
import { startApp } from './page';
import { createPictureUrl } from './skin';

const gemNames = ['ruby', 'jade', 'sapphire'];

/** Shows every control, to look at and to try. The last action is written at the top. */
class Controls extends Component {
  declare readonly status: Label;
  declare readonly chat: RichText;
  declare readonly nick: EditBox;
  declare readonly count: EditBox;
  declare readonly fightLog: ScrollView;
  declare readonly disabledButton: Button;
  declare readonly grayButton: Button;
  declare readonly volume: Slider;
  declare readonly percent: Label;
  declare readonly healthBar: ProgressBar;
  declare readonly mapDrawing: Drawing;
  declare readonly transparentLayer: Node;
  declare readonly draggableWindow: Node;
  declare readonly ranks: VirtualList;
  declare readonly pages: VirtualList;
  declare readonly pageNumber: Label;
  declare readonly gemGrid: LayoutGroup;
  declare readonly dragLayer: Node;
  declare readonly mapMarks: Node;
  declare readonly camera: CameraTexture;
  private selectedRank = -1;

  protected override onLoad() {
    this.disabledButton.interactable = false;
    this.grayButton.node.grey = true;
    this.chat.runs = [
      { text: '[世界] ', color: '#ff9a4a' },
      { text: '风云', color: '#7cc4ff', underline: true, tap: () => this.showStatus('点名 风云') },
      { text: '：出售 ' },
      { text: '[重岳之锤]', color: '#fd1313', bold: true, tap: () => this.showStatus('查看 重岳之锤') },
      { text: ' 价格面议 ' },
      { image: 'ruby', width: 20, height: 20 },
      { image: 'jade', width: 20, height: 20 },
      { text: ' <b>标记</b> 原样显示，' },
      { text: '长句也会自动换行到下一行。', color: '#9be28a' },
    ];
    this.ranks.numItems = 1000;
    this.pages.numItems = 5;
    this.mapDrawing.rect(-80, -36, 24, 24, '#3c5a34');
    this.mapDrawing.rect(50, 8, 30, 30, '#3c5a34');
    const route = [
      { x: -68, y: -24 },
      { x: -40, y: 20 },
      { x: 10, y: -4 },
      { x: 64, y: 22 },
    ];
    this.mapDrawing.line(route, '#ff3b30', 2);
    for (let i = 1; i <= 12; i++) this.addLogLine(`第 ${i} 条战斗记录：造成 ${i * 37} 点伤害`);
    this.fightLog.scrollToBottom();
    this.onPointer(this.transparentLayer, 'touch-start', () => this.showStatus('经过透明层'));
    this.camera.target = this.mapMarks;
    this.enableGemSwapping(this.gemGrid.node.children);
    this.onPointer(this.draggableWindow, 'touch-move', (event) => {
      const { draggableWindow } = this;
      draggableWindow.setPosition(draggableWindow.x + event.x - event.prevX, draggableWindow.y + event.y - event.prevY);
    });
  }

  /** Lets the player drag a gem onto another one, which swaps them. */
  private enableGemSwapping(cells: readonly Node[]) {
    const draggedGem = this.dragLayer.children[0]?.ensureComponent(Sprite);
    if (!draggedGem) return;
    let sourceCell: Node | null = null;
    for (const cell of cells)
      this.onPointer(cell, 'touch-move', (event) => {
        if (cell.contains(event)) return;
        sourceCell = cell;
        draggedGem.image = cell.ensureComponent(Sprite).image;
        cell.opacity = 60;
        event.capture(this.dragLayer);
      });
    const moveDraggedGem = ({ x, y }: Point) =>
      draggedGem.node.setPosition(x - this.dragLayer.worldPosition.x, y - this.dragLayer.worldPosition.y);
    const dropGem = (targetCell?: Node) => {
      if (sourceCell && targetCell) {
        const sourceSprite = sourceCell.ensureComponent(Sprite);
        const targetSprite = targetCell.ensureComponent(Sprite);
        [sourceSprite.image, targetSprite.image] = [targetSprite.image, sourceSprite.image];
        this.showStatus(`放到第 ${cells.indexOf(targetCell) + 1} 格`);
      }
      if (sourceCell) sourceCell.opacity = 255;
      sourceCell = null;
      draggedGem.image = '';
    };
    this.onPointer(this.dragLayer, 'touch-move', moveDraggedGem);
    this.onPointer(this.dragLayer, 'touch-end', (event) => dropGem(cells.find((cell) => cell.contains(event))));
    this.onPointer(this.dragLayer, 'touch-cancel', () => dropGem());
  }

  handlePress(node: Node) {
    if (node.name === 'back') this.pages.prePage(0.25);
    if (node.name === 'next') this.pages.nextPage(0.25);
    this.showStatus(`按下 ${node.name}`);
  }

  handleInput(text: string) {
    this.showStatus(`输入 ${text}`);
  }

  handleInputEnd(text: string) {
    this.showStatus(`完成 ${text}`);
  }

  handleTabChange(toggle: Toggle) {
    this.showStatus(`选择 ${toggle.node.name}`);
  }

  handleSoundToggle(isOn: boolean) {
    this.showStatus(`音效 ${isOn ? '开' : '关'}`);
  }

  handleVolumeChange(value: number) {
    this.percent.text = `${Math.round(value * 100)}%`;
    this.healthBar.progress = value;
  }

  drawRank({ node, place, name, level }: RowOf<typeof rankRow>, index: number) {
    place.text = `${index + 1}`;
    name.text = `${'赵钱孙李周吴郑王'[index % 8]}${'云龙虎风雷火山川'[Math.floor(index / 8) % 8]}`;
    level.text = `${Math.max(1, 99 - Math.floor(index / 16))} 级`;
    node.ensureComponent(Sprite).tint = index === this.selectedRank ? 0xffd080 : 0xffffff;
  }

  selectRank(_row: unknown, index: number) {
    this.selectedRank = index;
    this.ranks.updateAll();
    this.showStatus(`名次 ${index + 1}`);
  }

  drawPage({ node: page }: Row, index: number) {
    for (const [i, cell] of page.children.entries()) {
      cell.active = i < 12 - index * 2;
      cell.ensureComponent(Sprite).image = gemNames[(i + index) % 3] ?? '';
    }
  }

  showPageNumber(page: number) {
    this.pageNumber.text = `${page + 1} / ${this.pages.numItems}`;
  }

  private addLogLine(text: string) {
    const line = new Node('line');
    line.setAnchor(0, 0.5);
    line.x = -146;
    line.addComponent(Label).setup({ text, size: 13, color: '#d8c7a8' });
    this.fightLog.content.addChild(line);
  }

  private showStatus(text: string) {
    this.status.text = text;
  }
}

prefabs.add([prefab('controls', controlsLayout, Controls)]);

const framesByPath = new Map<string, Promise<SpriteFrame | null>>();
let loadingCount = 0;
bind(images, {
  load(path, done) {
    const cachedFrame = framesByPath.get(path);
    const frame =
      cachedFrame ??
      new Promise<SpriteFrame | null>((resolve) => {
        loadingCount += 1;
        loadFile(createPictureUrl(path), 'picture', (picture) => {
          loadingCount -= 1;
          resolve(picture?.createFrame() ?? null);
        });
      });
    framesByPath.set(path, frame);
    frame.then(done);
  },
});

await loadFont('UiSans', '/.cache/resources/fonts/ui.woff2').catch(() => console.warn('no font: npm start makes it'));
await startApp();
director.loadScene('controls');

/** The controls, once their scene runs. */
const findPage = () => director.scene?.findComponents(Controls)[0];

/** Adds a node to this page, in front of the controls. */
function addNode(name: string, x = 0, y = 0) {
  const node = new Node(name);
  node.setPosition(x, y);
  return findPage()?.node.addChild(node) ?? node;
}

/** For the tests: what the page says, and where a node is, in CSS pixels. */
const controls = {
  isReady: () => loadingCount === 0 && findPage()?.isRunning === true,
  statusText: () => findPage()?.status.text ?? '',
  readValue(key: 'volume' | 'ranks' | 'nick' | 'count' | 'window') {
    const page = findPage();
    if (!page) return null;
    if (key === 'volume') return page.volume.progress;
    if (key === 'ranks') return page.ranks.offset.y;
    if (key === 'window') return page.draggableWindow.x;
    return page[key].text;
  },
  /** A row of pictures, each from a file of its own. */
  async addGems(count: number) {
    const [gem = ''] = gemNames;
    for (let i = 0; i < count; i++) {
      const picture = await new Promise<Picture | undefined>((done) =>
        loadFile(createPictureUrl(gem), 'picture', done),
      );
      addNode('gem', 20 * (i - count / 2), 240).addComponent(Sprite).frame = picture?.createFrame() ?? null;
    }
  },
  /** Adds a name, as actors have it over their heads. */
  addTag(text: string) {
    const layer = addNode('tag');
    const tag = new TextTag('name');
    tag.setup({ size: 60 });
    tag.text = text;
    tag.attachTo(layer.addComponent(TagLayer<Tag>), layer);
  },
  async waitFrames(count: number) {
    for (let i = 0; i < count; i++) await new Promise(requestAnimationFrame);
  },
  locateNode(path: string) {
    const node = director.find(`Canvas/${path}`);
    if (!node) throw new Error(`no node ${path}`);
    const { x, y } = node.toWorld({ x: (node.left + node.right) / 2, y: (node.top + node.bottom) / 2 });
    return { x: x * screen.scale, y: (DESIGN_HEIGHT - y) * screen.scale };
  },
};
export type ControlsPage = typeof controls;
Object.assign(window, { controls });
