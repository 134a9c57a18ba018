import { isWebGLSupported, TexturePool, WebGLRenderer } from 'pixi.js';
// The security policy of a site may forbid `eval`, which the renderer would use without this import.
import 'pixi.js/unsafe-eval';
import { EditBox } from '../controls/edit-box';
import { input } from '../controls/input';
import { cameras } from '../pictures/camera-texture';
import { uploads } from '../pictures/uploads';
import { glyphSheets } from '../text/glyph-sheet';
import { writings } from '../text/letters';
import { tagLayers } from '../text/tag-layer';
import { clock } from '../time/clock';
import { motion } from '../time/motion';
import { TICKS } from '../time/ticks';
import { director } from '../tree/director';
import { appEvents } from './app-events';
import { DESIGN_HEIGHT, DESIGN_WIDTH, screen } from './screen';
import { askToTurn } from './turn-phone';

/** After a pause, such as in a hidden tab, at most this many seconds are caught up. The rest is skipped. */
const LONGEST_BACKLOG = 0.25;

/** An on-screen keyboard leaves at most this share of the window's height free; other bars leave more. */
const KEYBOARD_LEAVES = 0.8;

/** Milliseconds between two checks of what lies under a mouse that doesn't move. */
const HOVERS_EVERY = 200;

/** Bits of the left, middle and right mouse button in `PointerEvent.buttons`. */
const BUTTON_BITS = [1, 4, 2];

export const canDraw = () => isWebGLSupported();

/** Draws the running scene into the page and feeds it time, touches and keys. */
export class App {
  readonly renderer = new WebGLRenderer();
  private lastFrameAt = 0;
  private lastHoverAt = 0;
  /** Seconds of game time that have passed but not been ticked yet. */
  private backlog = 0;
  /** Device pixels for one CSS pixel. */
  private density = 1;

  /** Size of the window when the game was last fitted into it. */
  private size = { width: 0, height: 0 };

  constructor(private readonly frame: HTMLElement) {}

  async start() {
    await this.renderer.init({
      width: DESIGN_WIDTH,
      height: DESIGN_HEIGHT,
      backgroundColor: 0x000000,
      antialias: false,
      autoDensity: false,
      // Otherwise the renderer would search the whole tree at every press and movement. The game uses `input` for that.
      eventMode: 'none',
    });
    uploads.bind((source) => this.renderer.texture.initSource(source));
    const { canvas } = this.renderer;
    // After the loss of the graphics card, the renderer would otherwise reuse spare textures that are empty now.
    canvas.addEventListener('webglcontextlost', () => TexturePool.clear());
    // The renderer also assumes that its pictures are still bound to the card. Without this they would stay black.
    canvas.addEventListener('webglcontextrestored', () => this.renderer.resetState());
    // Without `absolute`, the game would be cut off where the on-screen keyboard of a phone begins.
    Object.assign(this.frame.style, { position: 'absolute', width: '100%', overflow: 'clip' });
    this.frame.append(canvas);
    screen.frame = this.frame;
    askToTurn(this.frame);
    this.fit();
    window.addEventListener('resize', () => this.fit());
    document.addEventListener('visibilitychange', () => appEvents.emit(document.hidden ? 'hide' : 'show'));
    this.hearPointer();
    this.hearKeys();
    this.lastFrameAt = clock.monotonic();
    const loop = () => {
      requestAnimationFrame(loop);
      this.step();
    };
    requestAnimationFrame(loop);
  }

  /** One frame of the screen: the ticks that are due, then the picture. */
  step() {
    const now = clock.monotonic();
    this.backlog = Math.min(this.backlog + (now - this.lastFrameAt) / 1000, LONGEST_BACKLOG);
    this.lastFrameAt = now;
    const ticks = Math.floor(this.backlog * TICKS);
    for (let tick = 0; tick < ticks; tick++) director.tick();
    this.backlog -= ticks / TICKS;
    if (now - this.lastHoverAt > HOVERS_EVERY) {
      this.lastHoverAt = now;
      input.hoverAnew();
      if (EditBox.focused) EditBox.focused.isCovered = input.isCovered(EditBox.focused.node);
    }
    // A window that moves to another monitor can keep its size, and not every browser reports the new pixel density.
    // And some phones report that they were turned before the window has its new size.
    if (window.devicePixelRatio !== this.density || window.innerWidth !== this.size.width) this.fit();
    uploads.next(ticks);
    motion.draw(this.backlog * TICKS);
    writings.lay();
    for (const layer of tagLayers) layer.upload();
    // A picture that is first drawn while the graphics card is lost would stay invisible, even when the card is back.
    if (this.renderer.context.isLost) return;
    for (const camera of cameras) camera.draw(this.renderer);
    this.renderer.render({ container: director.root.view });
  }

  /** The game is always `DESIGN_HEIGHT` high. The renderer's resolution scales it, so that text stays sharp. */
  fit() {
    this.density = window.devicePixelRatio;
    if (this.isBehindKeyboard()) return;
    const { innerWidth, innerHeight } = window;
    const { canvas } = this.renderer;
    this.size = { width: innerWidth, height: innerHeight };
    const scale = Math.max(0.1, innerHeight / DESIGN_HEIGHT);
    screen.scale = scale;
    const width = innerWidth / scale;
    this.renderer.resize(width, DESIGN_HEIGHT, this.density * scale);
    glyphSheets.useResolution(this.renderer.resolution);
    canvas.style.width = `${innerWidth}px`;
    canvas.style.height = `${innerHeight}px`;
    this.frame.style.height = `${innerHeight}px`;
    director.resize(width, DESIGN_HEIGHT);
    appEvents.emit('resize');
  }

  /** Whether an on-screen keyboard covers part of the game, which then keeps its size. */
  private isBehindKeyboard() {
    const { width, height } = this.size;
    const isPhone = matchMedia('(pointer: coarse)').matches;
    return isPhone && EditBox.focused !== null && innerWidth === width && innerHeight < height * KEYBOARD_LEAVES;
  }

  private hearPointer() {
    const { canvas } = this.renderer;
    canvas.style.touchAction = 'none';
    const place = (event: globalThis.MouseEvent) => {
      const box = canvas.getBoundingClientRect();
      const { scale } = screen;
      return [(event.clientX - box.left) / scale, DESIGN_HEIGHT - (event.clientY - box.top) / scale] as const;
    };
    const mouseButton = (event: PointerEvent) => (event.pointerType === 'mouse' ? event.button : undefined);
    // Otherwise the browser would take the focus away from an edit box that the same touch has just focused.
    canvas.addEventListener('mousedown', (event) => event.preventDefault());
    // The side buttons of a mouse would make the browser leave the page.
    window.addEventListener('mouseup', (event) => event.button > 2 && event.preventDefault());
    this.endTyping(canvas);
    canvas.addEventListener('pointerdown', (event) => {
      // If the game runs in an iframe, the keys would otherwise still go to the outer page.
      window.focus();
      canvas.setPointerCapture(event.pointerId);
      input.down(event.pointerId, ...place(event), mouseButton(event), event.timeStamp);
    });
    canvas.addEventListener('pointermove', (event) => {
      const isMouse = event.pointerType === 'mouse';
      // The button was released outside of the page, which received no event.
      if (event.pointerType !== 'touch' && !event.buttons) input.cancel(event.pointerId);
      input.move(event.pointerId, ...place(event), isMouse);
      if (!isMouse || event.button < 0) return;
      // While one mouse button is down, the browser reports what the others do as a movement.
      const isDown = event.buttons & (BUTTON_BITS[event.button] ?? 0);
      if (isDown) input.down(event.pointerId, ...place(event), event.button, event.timeStamp);
      else input.up(event.pointerId, ...place(event), event.button, event.timeStamp);
    });
    canvas.addEventListener('pointerleave', (event) => event.pointerType === 'mouse' && input.leave());
    canvas.addEventListener('pointerup', (event) =>
      input.up(event.pointerId, ...place(event), mouseButton(event), event.timeStamp),
    );
    canvas.addEventListener('pointercancel', (event) => input.cancel(event.pointerId));
    canvas.addEventListener(
      'wheel',
      (event) => {
        event.preventDefault();
        input.wheel(...place(event), event.deltaX, event.deltaY);
      },
      { passive: false },
    );
    canvas.addEventListener('contextmenu', (event) => event.preventDefault());
  }

  /**
   * A press outside of the edit box ends the typing before anything is clicked. A finger ends it only when it is
   * lifted, because the on-screen keyboard then closes and the page moves.
   */
  private endTyping(canvas: HTMLCanvasElement) {
    let typed: EditBox | null = null;
    canvas.addEventListener('pointerdown', ({ pointerType }) => {
      if (pointerType === 'mouse') EditBox.focused?.blur();
      typed = EditBox.focused;
    });
    // `typed` is the box from before the press, never one that this press has opened.
    canvas.addEventListener('pointerup', () => typed?.blur());
  }

  private hearKeys() {
    // What is typed into an edit box is not meant for the game.
    const isTyped = (event: Event) =>
      event.target instanceof HTMLInputElement || event.target instanceof HTMLTextAreaElement;
    window.addEventListener('keydown', (event) => {
      if (!isTyped(event)) input.emit('key-down', event);
    });
    // The key may have been pressed before the typing began.
    window.addEventListener('keyup', (event) => input.emit('key-up', event));
    window.addEventListener('blur', () => input.emit('blur'));
  }
}
