import { appEvents } from '../device/app-events';
import { DESIGN_HEIGHT, screen } from '../device/screen';
import { UI_FONT } from '../text/font';
import { Label } from '../text/label';
import { plainDigits } from '../text/plain-digits';
import { type ColourValue, colourOf } from '../text/text-look';
import { clock } from '../time/clock';
import { Component } from '../tree/component';
import { Node } from '../tree/node';

export interface EditBoxSpec {
  readonly text?: string;
  readonly placeholder?: string;
  readonly size?: number;
  readonly color?: ColourValue;
  readonly align?: 'left' | 'center' | 'right';
  readonly multiline?: boolean;
  readonly password?: boolean;
  readonly digits?: boolean;
  readonly maxLength?: number;
  /** Space between the node's sides and the text. */
  readonly padding?: number;
}

const PLACEHOLDER = '#9a9a9a';
/** `keyCode` of every key that an input method takes for itself. */
const INPUT_METHOD_KEY = 229;
/** Milliseconds until the player has noticed that the box is gone. */
const UNSEEN = 1000;

/**
 * A text field. While the player types, an HTML input lies over the node, so that every input method works. At other
 * times the node draws the text itself, and other nodes can cover it.
 */
export class EditBox extends Component {
  /** The box that is typed into. */
  static focused: EditBox | null = null;
  /** When a box last disappeared while the player was typing, on `clock`. */
  private static lostAt = -Infinity;

  /** Called after every change by the player, but not while an input method is still composing. */
  changed: ((text: string) => void) | null = null;
  /** Typing is over: Enter, or the focus went elsewhere. */
  ended: ((text: string) => void) | null = null;
  /** Called on Enter in a box of one line. If this is `null`, Enter ends the typing. */
  entered: ((text: string) => void) | null = null;

  private spec: EditBoxSpec = {};
  private value = '';
  private usable = true;
  /** Enter was pressed, and nothing has been typed since. */
  private isEntered = false;
  private covered = false;
  private label: Label | null = null;
  private field: HTMLInputElement | HTMLTextAreaElement | null = null;

  /** The player is typing, or may not have noticed yet that his box is gone. */
  static get isTyping() {
    return EditBox.focused !== null || clock.monotonic() - EditBox.lostAt < UNSEEN;
  }

  setup(spec: EditBoxSpec) {
    this.spec = { ...this.spec, ...spec };
    this.text = spec.text ?? this.value;
  }

  override attach(node: Node) {
    super.attach(node);
    this.onPointer(node, 'touch-end', () => this.focus());
  }

  get text() {
    return this.value;
  }
  set text(text: string) {
    this.value = this.allowed(text);
    if (this.field && this.field.value !== this.value) this.field.value = this.value;
    this.draw();
  }

  get interactable() {
    return this.usable;
  }
  set interactable(on: boolean) {
    this.usable = on;
    if (!on) this.blur();
  }

  /**
   * Set while something else lies over the box. The HTML input would hide it, so it is clipped away and only receives
   * the keys; the node draws the text.
   */
  set isCovered(on: boolean) {
    if (!this.field || on === this.covered) return;
    this.covered = on;
    this.field.style.clipPath = on ? 'inset(100%)' : '';
    this.draw();
  }

  get isFocused() {
    return EditBox.focused === this;
  }

  focus() {
    if (this.isFocused || !this.usable || !this.node.activeInHierarchy) return;
    EditBox.focused?.blur();
    EditBox.focused = this;
    this.isEntered = false;
    this.covered = false;
    if (screen.frame) this.openField(screen.frame);
    this.draw();
  }

  /** The next key replaces the whole text. */
  select() {
    this.field?.select();
  }

  blur() {
    // The HTML input has to lose the focus first: that ends a composition and delivers its text.
    this.field?.blur();
    this.finish();
  }

  private finish() {
    if (!this.isFocused) return;
    EditBox.focused = null;
    const { field } = this;
    this.field = null;
    field?.remove();
    this.draw();
    this.ended?.(this.value);
  }

  /** The HTML input reports here what the player typed. */
  typed(text: string) {
    const { field, value: before } = this;
    const caret = this.allowed(text.slice(0, field?.selectionStart ?? text.length)).length;
    this.isEntered = false;
    this.text = text;
    // Writing a corrected text into the input moves the caret to the end: put it back.
    if (this.value !== text) field?.setSelectionRange(caret, caret);
    if (this.value !== before) this.changed?.(this.value);
  }

  /** Enter was pressed. */
  enter() {
    this.isEntered = true;
    if (this.entered) this.entered(this.value);
    else this.blur();
  }

  /** Tab: on to the next box of the same form, or back to the one before. */
  private focusNext(isBackwards: boolean) {
    const boxesIn = (node: Node | null) =>
      node?.all(EditBox).filter((box) => box.node.activeInHierarchy && box.interactable) ?? [];
    let form = this.node.parent;
    while (form && boxesIn(form).length < 2) form = form.parent;
    const boxes = boxesIn(form);
    const next = boxes.indexOf(this) + (isBackwards ? -1 : 1);
    boxes.at(next % boxes.length)?.focus();
  }

  protected override onResized() {
    this.draw();
  }

  protected override onDisable() {
    if (this.isFocused && !this.isEntered) EditBox.lostAt = clock.monotonic();
    this.blur();
  }

  protected override update() {
    if (this.field) this.place(this.field);
  }

  private allowed(text: string) {
    const { digits, multiline, maxLength = Infinity } = this.spec;
    let clean = text.replace(/\r\n?/g, '\n');
    if (!multiline) clean = clean.replaceAll('\n', ' ');
    if (digits) clean = plainDigits(clean).replace(/\D/g, '');
    return [...clean].slice(0, maxLength).join('');
  }

  private draw() {
    const { node, spec, value } = this;
    const { padding = 6, size = 16, color = '#ffffff', align = 'left', multiline, password } = spec;
    if (!this.label) {
      const child = new Node('text');
      this.label = child.add(Label);
      node.addChild(child);
    }
    const { label } = this;
    let text = value;
    if (!value) text = spec.placeholder ?? '';
    else if (password) text = '•'.repeat(value.length);
    label.node.setPosition((node.left + node.right) / 2, (node.top + node.bottom) / 2);
    label.node.active = !this.field || this.covered;
    label.setup({
      text,
      color: value ? color : PLACEHOLDER,
      size,
      align,
      valign: multiline ? 'top' : 'middle',
      overflow: 'clip',
    });
    label.node.setSize(Math.max(0, node.width - padding * 2), Math.max(0, node.height - (multiline ? padding * 2 : 0)));
  }

  private openField(frame: HTMLElement) {
    const { spec } = this;
    const field = document.createElement(spec.multiline ? 'textarea' : 'input');
    if (field instanceof HTMLInputElement) field.type = spec.password ? 'password' : 'text';
    if (spec.digits) field.inputMode = 'numeric';
    field.autocomplete = 'off';
    field.spellcheck = false;
    field.placeholder = spec.placeholder ?? '';
    field.value = this.value;
    Object.assign(field.style, {
      position: 'absolute',
      boxSizing: 'border-box',
      margin: '0',
      border: '0',
      outline: 'none',
      resize: 'none',
      background: 'transparent',
      fontFamily: UI_FONT,
      textAlign: spec.align ?? 'left',
      color: `#${colourOf(spec.color ?? '#ffffff')
        .toString(16)
        .padStart(6, '0')}`,
    });
    let composing = false;
    field.addEventListener('compositionstart', () => {
      composing = true;
    });
    // No `input` event follows the end of a composition, and during one the value is half a word.
    field.addEventListener('compositionend', () => {
      composing = false;
      this.typed(field.value);
    });
    field.addEventListener('input', () => {
      if (!composing) this.typed(field.value);
    });
    field.addEventListener('keydown', (event) => {
      if (!(event instanceof KeyboardEvent) || event.isComposing || composing) return;
      // Safari ends a composition before the Enter that confirmed it. Only this code marks it as the input method's.
      if (event.keyCode === INPUT_METHOD_KEY) return;
      if (event.key === 'Enter' && !spec.multiline) {
        event.preventDefault();
        this.enter();
      }
      if (event.key === 'Escape') this.blur();
      if (event.key === 'Tab') {
        event.preventDefault();
        this.focusNext(event.shiftKey);
      }
    });
    // If the whole page loses the focus, the input stays, and gets the focus back together with the page.
    field.addEventListener('blur', () => {
      if (document.activeElement !== field) this.finish();
    });
    this.field = field;
    this.place(field);
    frame.append(field);
    field.focus({ preventScroll: true });
    field.setSelectionRange(field.value.length, field.value.length);
  }

  private place(field: HTMLElement) {
    const { node, spec } = this;
    const { scale } = screen;
    const upperLeft = node.toWorld({ x: node.left, y: node.top });
    const lowerRight = node.toWorld({ x: node.right, y: node.bottom });
    const zoom = (scale * (lowerRight.x - upperLeft.x)) / (node.width || 1);
    const { padding = 6, size = 16, multiline } = spec;
    Object.assign(field.style, {
      left: `${upperLeft.x * scale}px`,
      top: `${(DESIGN_HEIGHT - upperLeft.y) * scale}px`,
      width: `${node.width * zoom}px`,
      height: `${node.height * zoom}px`,
      padding: `${(multiline ? padding : 0) * zoom}px ${padding * zoom}px`,
      fontSize: `${size * zoom}px`,
      lineHeight: multiline ? `${Math.round(size * 1.3) * zoom}px` : 'normal',
    });
  }
}

// A hidden page gets no keys.
appEvents.on('hide', () => EditBox.focused?.blur());
