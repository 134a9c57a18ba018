import { isWebGLSupported, TexturePool, WebGLRenderer } from 'pixi.js';
// The security policy of a site may forbid `eval`, which the renderer would use without this import.
import 'pixi.js/unsafe-eval';
import { EditBox } from '../controls/edit-box';
import { input } from '../controls/input';
import { cameras } from '../pictures/camera-texture';
import { uploadQueue } from '../pictures/upload-queue';
import { glyphAtlases } from '../text/glyph-atlas';
import { glyphLayoutQueue } from '../text/glyph-layout';
import { tagLayers } from '../text/tag-layer';
import { clock } from '../time/clock';
import { interpolation } from '../time/interpolation';
import { TICKS_PER_SECOND } from '../time/ticks';
import { director } from '../tree/director';
import { appEvents } from './app-events';
import { DESIGN_HEIGHT, DESIGN_WIDTH, screen } from './screen';
import { showRotatePrompt } from './turn-phone';

/** After a pause, such as in a hidden tab, at most this much time is caught up. The rest is skipped. */
const MAX_BACKLOG_SECONDS = 0.25;

/** A window that shrinks below this share of its height has an on-screen keyboard. Other bars leave more room. */
const KEYBOARD_OPEN_RATIO = 0.8;

/** Time between two checks of what lies under a mouse that doesn't move. */
const HOVER_CHECK_INTERVAL_MS = 200;

/** Bits of the left, middle and right mouse button in `PointerEvent.buttons`. */
const MOUSE_BUTTON_BITS = [1, 4, 2];

/** Without WebGL, the game cannot be drawn. */
export const isWebGLAvailable = () => isWebGLSupported();

/** Draws the running scene into the page and feeds it time, touches and keys. */
export class App {
  readonly renderer = new WebGLRenderer();
  private lastFrameAt = 0;
  private lastHoverAt = 0;
  /** Seconds of game time that have passed but not been ticked yet. */
  private backlogSeconds = 0;
  /** Device pixels for one CSS pixel. */
  private pixelRatio = 1;

  /** Size of the window when the game was last fitted into it. */
  private windowSize = { width: 0, height: 0 };

  constructor(private readonly container: HTMLElement) {}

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
    uploadQueue.setUploader((source) => this.renderer.texture.initSource(source));
    const { canvas } = this.renderer;
    // After the loss of the graphics card, the renderer would otherwise reuse spare textures that are empty now.
    canvas.addEventListener('webglcontextlost', () => TexturePool.clear());
    // The renderer also assumes that its pictures are still bound to the card. Without this they would stay black.
    canvas.addEventListener('webglcontextrestored', () => this.renderer.resetState());
    // Without `absolute`, the game would be cut off where the on-screen keyboard of a phone begins.
    Object.assign(this.container.style, { position: 'absolute', width: '100%', overflow: 'clip' });
    this.container.append(canvas);
    screen.container = this.container;
    showRotatePrompt(this.container);
    this.fitToWindow();
    window.addEventListener('resize', () => this.fitToWindow());
    document.addEventListener('visibilitychange', () => appEvents.emit(document.hidden ? 'hide' : 'show'));
    this.listenToPointer();
    this.listenToKeyboard();
    this.lastFrameAt = clock.monotonic();
    const loop = () => {
      requestAnimationFrame(loop);
      this.renderFrame();
    };
    requestAnimationFrame(loop);
  }

  /** One frame of the screen: the ticks that are due, then the picture. */
  renderFrame() {
    const now = clock.monotonic();
    this.backlogSeconds = Math.min(this.backlogSeconds + (now - this.lastFrameAt) / 1000, MAX_BACKLOG_SECONDS);
    this.lastFrameAt = now;
    const dueTicks = Math.floor(this.backlogSeconds * TICKS_PER_SECOND);
    for (let tick = 0; tick < dueTicks; tick++) director.tick();
    this.backlogSeconds -= dueTicks / TICKS_PER_SECOND;
    if (now - this.lastHoverAt > HOVER_CHECK_INTERVAL_MS) {
      this.lastHoverAt = now;
      input.refreshHover();
      if (EditBox.focused) EditBox.focused.isCovered = input.isCovered(EditBox.focused.node);
    }
    // A window that moves to another monitor can keep its size, and not every browser reports the new pixel density.
    // And some phones report that they were turned before the window has its new size.
    if (window.devicePixelRatio !== this.pixelRatio || window.innerWidth !== this.windowSize.width) this.fitToWindow();
    uploadQueue.uploadPending(dueTicks);
    interpolation.interpolate(this.backlogSeconds * TICKS_PER_SECOND);
    glyphLayoutQueue.layOutPending();
    for (const layer of tagLayers) layer.upload();
    // A picture that is first drawn while the graphics card is lost would stay invisible, even when the card is back.
    if (this.renderer.context.isLost) return;
    for (const camera of cameras) camera.draw(this.renderer);
    this.renderer.render({ container: director.root.view });
  }

  /**
   * Fits the game into the window. It is always `DESIGN_HEIGHT` high; the renderer's resolution scales it, so that text
   * stays sharp.
   */
  fitToWindow() {
    this.pixelRatio = window.devicePixelRatio;
    if (this.isKeyboardOpen()) return;
    const { innerWidth, innerHeight } = window;
    const { canvas } = this.renderer;
    this.windowSize = { width: innerWidth, height: innerHeight };
    const scale = Math.max(0.1, innerHeight / DESIGN_HEIGHT);
    screen.scale = scale;
    const width = innerWidth / scale;
    this.renderer.resize(width, DESIGN_HEIGHT, this.pixelRatio * scale);
    glyphAtlases.setResolution(this.renderer.resolution);
    canvas.style.width = `${innerWidth}px`;
    canvas.style.height = `${innerHeight}px`;
    this.container.style.height = `${innerHeight}px`;
    director.resize(width, DESIGN_HEIGHT);
    appEvents.emit('resize');
  }

  /** Whether an on-screen keyboard covers part of the game, which then keeps its size. */
  private isKeyboardOpen() {
    const { width, height } = this.windowSize;
    const isPhone = matchMedia('(pointer: coarse)').matches;
    return isPhone && EditBox.focused !== null && innerWidth === width && innerHeight < height * KEYBOARD_OPEN_RATIO;
  }

  /** Passes touches and the mouse on to `input`. */
  private listenToPointer() {
    const { canvas } = this.renderer;
    canvas.style.touchAction = 'none';
    // In design units, y up.
    const toDesignPoint = (event: globalThis.MouseEvent) => {
      const canvasBounds = canvas.getBoundingClientRect();
      const { scale } = screen;
      return [
        (event.clientX - canvasBounds.left) / scale,
        DESIGN_HEIGHT - (event.clientY - canvasBounds.top) / scale,
      ] as const;
    };
    const mouseButton = (event: PointerEvent) => (event.pointerType === 'mouse' ? event.button : undefined);
    // Otherwise the browser would take the focus away from an edit box that the same touch has just focused.
    canvas.addEventListener('mousedown', (event) => event.preventDefault());
    // The side buttons of a mouse would make the browser leave the page.
    window.addEventListener('mouseup', (event) => event.button > 2 && event.preventDefault());
    this.blurOnOutsidePress(canvas);
    canvas.addEventListener('pointerdown', (event) => {
      // If the game runs in an iframe, the keys would otherwise still go to the outer page.
      window.focus();
      canvas.setPointerCapture(event.pointerId);
      input.down(event.pointerId, ...toDesignPoint(event), mouseButton(event), event.timeStamp);
    });
    canvas.addEventListener('pointermove', (event) => {
      const isMouse = event.pointerType === 'mouse';
      // The button was released outside of the page, which received no event.
      if (event.pointerType !== 'touch' && !event.buttons) input.cancel(event.pointerId);
      input.move(event.pointerId, ...toDesignPoint(event), isMouse);
      if (!isMouse || event.button < 0) return;
      // While one mouse button is down, the browser reports what the others do as a movement.
      const isDown = event.buttons & (MOUSE_BUTTON_BITS[event.button] ?? 0);
      if (isDown) input.down(event.pointerId, ...toDesignPoint(event), event.button, event.timeStamp);
      else input.up(event.pointerId, ...toDesignPoint(event), event.button, event.timeStamp);
    });
    canvas.addEventListener('pointerleave', (event) => event.pointerType === 'mouse' && input.leave());
    canvas.addEventListener('pointerup', (event) =>
      input.up(event.pointerId, ...toDesignPoint(event), mouseButton(event), event.timeStamp),
    );
    canvas.addEventListener('pointercancel', (event) => input.cancel(event.pointerId));
    canvas.addEventListener(
      'wheel',
      (event) => {
        event.preventDefault();
        input.wheel(...toDesignPoint(event), event.deltaX, event.deltaY);
      },
      { passive: false },
    );
    canvas.addEventListener('contextmenu', (event) => event.preventDefault());
  }

  /**
   * A press outside of the edit box ends the typing before anything is clicked. A finger ends it only when it is
   * lifted, because the on-screen keyboard then closes and the page moves.
   */
  private blurOnOutsidePress(canvas: HTMLCanvasElement) {
    let focusedBefore: EditBox | null = null;
    canvas.addEventListener('pointerdown', ({ pointerType }) => {
      if (pointerType === 'mouse') EditBox.focused?.blur();
      focusedBefore = EditBox.focused;
    });
    // This is the box from before the press, never one that the press has opened.
    canvas.addEventListener('pointerup', () => focusedBefore?.blur());
  }

  /** Passes keys on to `input`, except what is typed into an edit box. */
  private listenToKeyboard() {
    const isInEditBox = (event: Event) =>
      event.target instanceof HTMLInputElement || event.target instanceof HTMLTextAreaElement;
    window.addEventListener('keydown', (event) => {
      if (!isInEditBox(event)) input.emit('key-down', event);
    });
    // The key may have been pressed before the typing began.
    window.addEventListener('keyup', (event) => input.emit('key-up', event));
    window.addEventListener('blur', () => input.emit('blur'));
  }
}
