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
import { pictureUrl } from './skin';

const GEMS = ['ruby', 'jade', 'sapphire'];

/** Shows every control, to look at and to try. The last action is written at the top. */
class Controls extends Component {
  declare readonly state: Label;
  declare readonly chat: RichText;
  declare readonly nick: EditBox;
  declare readonly count: EditBox;
  declare readonly log: ScrollView;
  declare readonly locked: Button;
  declare readonly dim: Button;
  declare readonly volume: Slider;
  declare readonly percent: Label;
  declare readonly life: ProgressBar;
  declare readonly path: Drawing;
  declare readonly glass: Node;
  declare readonly window: Node;
  declare readonly ranks: VirtualList;
  declare readonly pages: VirtualList;
  declare readonly number: Label;
  declare readonly bag: LayoutGroup;
  declare readonly hand: Node;
  declare readonly marks: Node;
  declare readonly camera: CameraTexture;
  private chosen = -1;

  protected override onLoad() {
    this.locked.interactable = false;
    this.dim.node.grey = true;
    this.chat.runs = [
      { text: '[世界] ', color: '#ff9a4a' },
      { text: '风云', color: '#7cc4ff', underline: true, tap: () => this.say('点名 风云') },
      { text: '：出售 ' },
      { text: '[重岳之锤]', color: '#fd1313', bold: true, tap: () => this.say('查看 重岳之锤') },
      { text: ' 价格面议 ' },
      { image: 'ruby', width: 20, height: 20 },
      { image: 'jade', width: 20, height: 20 },
      { text: ' <b>标记</b> 原样显示，' },
      { text: '长句也会自动换行到下一行。', color: '#9be28a' },
    ];
    this.ranks.numItems = 1000;
    this.pages.numItems = 5;
    this.path.rect(-80, -36, 24, 24, '#3c5a34');
    this.path.rect(50, 8, 30, 30, '#3c5a34');
    const way = [
      { x: -68, y: -24 },
      { x: -40, y: 20 },
      { x: 10, y: -4 },
      { x: 64, y: 22 },
    ];
    this.path.line(way, '#ff3b30', 2);
    for (let i = 1; i <= 12; i++) this.note(`第 ${i} 条战斗记录：造成 ${i * 37} 点伤害`);
    this.log.scrollToBottom();
    this.onPointer(this.glass, 'touch-start', () => this.say('经过透明层'));
    this.camera.target = this.marks;
    this.letDrag(this.bag.node.children);
    this.onPointer(this.window, 'touch-move', (event) => {
      const { window } = this;
      window.setPosition(window.x + event.x - event.prevX, window.y + event.y - event.prevY);
    });
  }

  /** Lets the player drag a gem onto another one, which swaps them. */
  private letDrag(cells: readonly Node[]) {
    const gem = this.hand.children[0]?.ensureComponent(Sprite);
    if (!gem) return;
    let from: Node | null = null;
    for (const cell of cells)
      this.onPointer(cell, 'touch-move', (event) => {
        if (cell.contains(event)) return;
        from = cell;
        gem.image = cell.ensureComponent(Sprite).image;
        cell.opacity = 60;
        event.capture(this.hand);
      });
    const moveGem = ({ x, y }: Point) =>
      gem.node.setPosition(x - this.hand.worldPosition.x, y - this.hand.worldPosition.y);
    const drop = (onto?: Node) => {
      if (from && onto) {
        const one = from.ensureComponent(Sprite);
        const other = onto.ensureComponent(Sprite);
        [one.image, other.image] = [other.image, one.image];
        this.say(`放到第 ${cells.indexOf(onto) + 1} 格`);
      }
      if (from) from.opacity = 255;
      from = null;
      gem.image = '';
    };
    this.onPointer(this.hand, 'touch-move', moveGem);
    this.onPointer(this.hand, 'touch-end', (event) => drop(cells.find((cell) => cell.contains(event))));
    this.onPointer(this.hand, 'touch-cancel', () => drop());
  }

  press(node: Node) {
    if (node.name === 'back') this.pages.prePage(0.25);
    if (node.name === 'next') this.pages.nextPage(0.25);
    this.say(`按下 ${node.name}`);
  }

  typed(text: string) {
    this.say(`输入 ${text}`);
  }

  typedEnd(text: string) {
    this.say(`完成 ${text}`);
  }

  chooseTab(toggle: Toggle) {
    this.say(`选择 ${toggle.node.name}`);
  }

  switch(on: boolean) {
    this.say(`音效 ${on ? '开' : '关'}`);
  }

  slide(value: number) {
    this.percent.text = `${Math.round(value * 100)}%`;
    this.life.progress = value;
  }

  drawRank({ node, place, name, level }: RowOf<typeof rankRow>, index: number) {
    place.text = `${index + 1}`;
    name.text = `${'赵钱孙李周吴郑王'[index % 8]}${'云龙虎风雷火山川'[Math.floor(index / 8) % 8]}`;
    level.text = `${Math.max(1, 99 - Math.floor(index / 16))} 级`;
    node.ensureComponent(Sprite).tint = index === this.chosen ? 0xffd080 : 0xffffff;
  }

  pickRank(_row: unknown, index: number) {
    this.chosen = index;
    this.ranks.updateAll();
    this.say(`名次 ${index + 1}`);
  }

  drawPage({ node: page }: Row, index: number) {
    for (const [i, cell] of page.children.entries()) {
      cell.active = i < 12 - index * 2;
      cell.ensureComponent(Sprite).image = GEMS[(i + index) % 3] ?? '';
    }
  }

  turned(page: number) {
    this.number.text = `${page + 1} / ${this.pages.numItems}`;
  }

  private note(text: string) {
    const line = new Node('line');
    line.setAnchor(0, 0.5);
    line.x = -146;
    line.addComponent(Label).setup({ text, size: 13, color: '#d8c7a8' });
    this.log.content.addChild(line);
  }

  private say(text: string) {
    this.state.text = text;
  }
}

prefabs.add([prefab('controls', controlsLayout, Controls)]);

const pictures = new Map<string, Promise<SpriteFrame | null>>();
let waiting = 0;
bind(images, {
  load(path, done) {
    const known = pictures.get(path);
    const frame =
      known ??
      new Promise<SpriteFrame | null>((resolve) => {
        waiting += 1;
        loadFile(pictureUrl(path), 'picture', (picture) => {
          waiting -= 1;
          resolve(picture?.createFrame() ?? null);
        });
      });
    pictures.set(path, frame);
    frame.then(done);
  },
});

await loadFont('UiSans', '/.cache/resources/fonts/ui.woff2').catch(() => console.warn('no font: npm start makes it'));
await startApp();
director.loadScene('controls');

const shown = () => director.scene?.findComponents(Controls)[0];

function addNode(name: string, x = 0, y = 0) {
  const node = new Node(name);
  node.setPosition(x, y);
  return shown()?.node.addChild(node) ?? node;
}

/** For the tests: what the page says, and where a node is, in CSS pixels. */
const controls = {
  isReady: () => waiting === 0 && shown()?.isRunning === true,
  state: () => shown()?.state.text ?? '',
  value(key: 'volume' | 'ranks' | 'nick' | 'count' | 'window') {
    const page = shown();
    if (!page) return null;
    if (key === 'volume') return page.volume.progress;
    if (key === 'ranks') return page.ranks.offset.y;
    if (key === 'window') return page.window.x;
    return page[key].text;
  },
  /** A row of pictures, each from a file of its own. */
  async addGems(count: number) {
    const [gem = ''] = GEMS;
    for (let i = 0; i < count; i++) {
      const picture = await new Promise<Picture | undefined>((done) => loadFile(pictureUrl(gem), 'picture', done));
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
  place(path: string) {
    const node = director.find(`Canvas/${path}`);
    if (!node) throw new Error(`no node ${path}`);
    const { x, y } = node.toWorld({ x: (node.left + node.right) / 2, y: (node.top + node.bottom) / 2 });
    return { x: x * screen.scale, y: (DESIGN_HEIGHT - y) * screen.scale };
  },
};
export type ControlsPage = typeof controls;
Object.assign(window, { controls });
