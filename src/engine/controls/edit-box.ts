import { appEvents } from '../device/app-events';
import { DESIGN_HEIGHT, screen } from '../device/screen';
import { UI_FONT } from '../text/font';
import { Label } from '../text/label';
import { toAsciiDigits } from '../text/plain-digits';
import { type ColorValue, parseColor } from '../text/text-format';
import { clock } from '../time/clock';
import { Component } from '../tree/component';
import { Node } from '../tree/node';

export interface EditBoxSpec {
  readonly text?: string;
  readonly placeholder?: string;
  readonly size?: number;
  readonly color?: ColorValue;
  readonly align?: 'left' | 'center' | 'right';
  readonly multiline?: boolean;
  readonly password?: boolean;
  readonly digits?: boolean;
  readonly maxLength?: number;
  /** Space between the node's sides and the text. */
  readonly padding?: number;
  /** Finds codes in the text, such as those of links. A tap into a code puts the caret behind it. */
  readonly codes?: RegExp;
}

const PLACEHOLDER_COLOR = '#9a9a9a';
/** `keyCode` of every key that an input method takes for itself. */
const IME_KEY_CODE = 229;
/** How long a player may go on typing before he notices that the box is gone. */
const LOST_FOCUS_GRACE_MS = 1000;

/**
 * A text field. While the player types, an HTML input lies over the node, so that every input method works. At other
 * times the node draws the text itself, and other nodes can cover it.
 */
export class EditBox extends Component {
  /** The box that is typed into. */
  static focused: EditBox | null = null;
  /** When a box last disappeared while the player was typing, on `clock`. */
  private static focusLostAt = -Infinity;

  /** Called after every change by the player, but not while an input method is still composing. */
  onChange: ((text: string) => void) | null = null;
  /** Typing is over: Enter, or the focus went elsewhere. */
  onEnd: ((text: string) => void) | null = null;
  /** Called on Enter in a box of one line. If this is `null`, Enter ends the typing. */
  onEnter: ((text: string) => void) | null = null;

  private spec: EditBoxSpec = {};
  private _text = '';
  private _interactable = true;
  /** Enter was pressed, and nothing has been typed since. */
  private isSubmitted = false;
  /** Whether the HTML input is hidden, because something lies over the box. */
  private isInputHidden = false;
  private label: Label | null = null;
  private inputElement: HTMLInputElement | HTMLTextAreaElement | null = null;

  /** The player is typing, or may not have noticed yet that his box is gone. */
  static get isTyping() {
    return EditBox.focused !== null || clock.monotonic() - EditBox.focusLostAt < LOST_FOCUS_GRACE_MS;
  }

  setup(spec: EditBoxSpec) {
    this.spec = { ...this.spec, ...spec };
    this.text = spec.text ?? this._text;
  }

  override attach(node: Node) {
    super.attach(node);
    this.onPointer(node, 'touch-end', () => this.focus());
  }

  get text() {
    return this._text;
  }
  set text(text: string) {
    this._text = this.sanitize(text);
    if (this.inputElement && this.inputElement.value !== this._text) this.inputElement.value = this._text;
    this.updateLabel();
  }

  get interactable() {
    return this._interactable;
  }
  set interactable(isInteractable: boolean) {
    this._interactable = isInteractable;
    if (!isInteractable) this.blur();
  }

  /**
   * Set while something else lies over the box. The HTML input would hide it, so it is clipped away and only receives
   * the keys; the node draws the text.
   */
  set isCovered(isCovered: boolean) {
    if (!this.inputElement || isCovered === this.isInputHidden) return;
    this.isInputHidden = isCovered;
    this.inputElement.style.clipPath = isCovered ? 'inset(100%)' : '';
    this.updateLabel();
  }

  get isFocused() {
    return EditBox.focused === this;
  }

  focus() {
    if (this.isFocused || !this._interactable || !this.node.activeInHierarchy) return;
    EditBox.focused?.blur();
    EditBox.focused = this;
    this.isSubmitted = false;
    this.isInputHidden = false;
    if (screen.container) this.createInputElement(screen.container);
    this.updateLabel();
  }

  /** The next key replaces the whole text. */
  select() {
    this.inputElement?.select();
  }

  blur() {
    // The HTML input has to lose the focus first: that ends a composition and delivers its text.
    this.inputElement?.blur();
    this.endTyping();
  }

  private endTyping() {
    if (!this.isFocused) return;
    EditBox.focused = null;
    const { inputElement } = this;
    this.inputElement = null;
    inputElement?.remove();
    this.updateLabel();
    this.onEnd?.(this._text);
  }

  /** Called with the new text when the player has typed something. */
  handleInput(text: string) {
    const { inputElement, text: previousText } = this;
    const caret = this.sanitize(text.slice(0, inputElement?.selectionStart ?? text.length)).length;
    this.isSubmitted = false;
    this.text = text;
    // Writing a corrected text into the input moves the caret to the end: put it back.
    if (this._text !== text) inputElement?.setSelectionRange(caret, caret);
    if (this._text !== previousText) this.onChange?.(this._text);
  }

  /** Moves the caret out of a code, which would be torn by the next letter. */
  private leaveCode(inputElement: HTMLInputElement | HTMLTextAreaElement) {
    const { selectionStart: caret, selectionEnd } = inputElement;
    if (!this.spec.codes || caret === null || caret !== selectionEnd) return;
    for (const { 0: code, index } of this._text.matchAll(this.spec.codes)) {
      const end = index + code.length;
      if (index < caret && caret < end) inputElement.setSelectionRange(end, end);
    }
  }

  /** Enter was pressed. */
  handleEnter() {
    this.isSubmitted = true;
    if (this.onEnter) this.onEnter(this._text);
    else this.blur();
  }

  /** Tab was pressed: moves the focus to the next box of the same form, or back to the previous one. */
  private focusNext(isBackwards: boolean) {
    const usableBoxesIn = (node: Node | null) =>
      node?.findComponents(EditBox).filter((box) => box.node.activeInHierarchy && box.interactable) ?? [];
    let form = this.node.parent;
    while (form && usableBoxesIn(form).length < 2) form = form.parent;
    const boxes = usableBoxesIn(form);
    const nextIndex = boxes.indexOf(this) + (isBackwards ? -1 : 1);
    boxes.at(nextIndex % boxes.length)?.focus();
  }

  protected override onResized() {
    this.updateLabel();
  }

  protected override onDisable() {
    // Unless he has pressed Enter, the player may go on typing for a moment: `isTyping` keeps these keys from being taken
    // for shortcuts.
    if (this.isFocused && !this.isSubmitted) EditBox.focusLostAt = clock.monotonic();
    this.blur();
  }

  protected override update() {
    if (this.inputElement) this.positionInputElement(this.inputElement);
  }

  /** The text without characters that the box doesn't accept. */
  private sanitize(text: string) {
    const { digits, multiline, maxLength = Infinity } = this.spec;
    let sanitized = text.replace(/\r\n?/g, '\n');
    if (!multiline) sanitized = sanitized.replaceAll('\n', ' ');
    if (digits) sanitized = toAsciiDigits(sanitized).replace(/\D/g, '');
    return [...sanitized].slice(0, maxLength).join('');
  }

  /** Draws the text or the placeholder, except while the HTML input shows it. */
  private updateLabel() {
    const { node, spec, text } = this;
    const { padding = 6, size = 16, color = '#ffffff', align = 'left', multiline, password } = spec;
    if (!this.label) {
      const child = new Node('text');
      this.label = child.addComponent(Label);
      node.addChild(child);
    }
    const { label } = this;
    let shownText = text;
    if (!text) shownText = spec.placeholder ?? '';
    else if (password) shownText = '•'.repeat(text.length);
    label.node.setPosition((node.left + node.right) / 2, (node.top + node.bottom) / 2);
    label.node.active = !this.inputElement || this.isInputHidden;
    label.setup({
      text: shownText,
      color: text ? color : PLACEHOLDER_COLOR,
      size,
      align,
      valign: multiline ? 'top' : 'middle',
      overflow: 'clip',
    });
    label.node.setSize(Math.max(0, node.width - padding * 2), Math.max(0, node.height - (multiline ? padding * 2 : 0)));
  }

  private createInputElement(container: HTMLElement) {
    const { spec } = this;
    const inputElement = document.createElement(spec.multiline ? 'textarea' : 'input');
    if (inputElement instanceof HTMLInputElement) inputElement.type = spec.password ? 'password' : 'text';
    if (spec.digits) inputElement.inputMode = 'numeric';
    inputElement.autocomplete = 'off';
    inputElement.spellcheck = false;
    inputElement.placeholder = spec.placeholder ?? '';
    inputElement.value = this._text;
    Object.assign(inputElement.style, {
      position: 'absolute',
      boxSizing: 'border-box',
      margin: '0',
      border: '0',
      outline: 'none',
      resize: 'none',
      background: 'transparent',
      fontFamily: UI_FONT,
      textAlign: spec.align ?? 'left',
      color: `#${parseColor(spec.color ?? '#ffffff')
        .toString(16)
        .padStart(6, '0')}`,
    });
    let isComposing = false;
    inputElement.addEventListener('compositionstart', () => {
      isComposing = true;
    });
    // No `input` event follows the end of a composition, and during one the value is half a word.
    inputElement.addEventListener('compositionend', () => {
      isComposing = false;
      this.handleInput(inputElement.value);
    });
    inputElement.addEventListener('input', () => {
      if (!isComposing) this.handleInput(inputElement.value);
    });
    inputElement.addEventListener('keydown', (event) => {
      if (!(event instanceof KeyboardEvent) || event.isComposing || isComposing) return;
      // Safari ends a composition before the Enter that confirmed it. Only this code marks it as the input method's.
      if (event.keyCode === IME_KEY_CODE) return;
      if (event.key === 'Enter' && !spec.multiline) {
        event.preventDefault();
        this.handleEnter();
      }
      if (event.key === 'Escape') this.blur();
      if (event.key === 'Tab') {
        event.preventDefault();
        this.focusNext(event.shiftKey);
      }
    });
    inputElement.addEventListener('click', () => this.leaveCode(inputElement));
    // If the whole page loses the focus, the input stays, and gets the focus back together with the page.
    inputElement.addEventListener('blur', () => {
      if (document.activeElement !== inputElement) this.endTyping();
    });
    this.inputElement = inputElement;
    this.positionInputElement(inputElement);
    container.append(inputElement);
    inputElement.focus({ preventScroll: true });
    inputElement.setSelectionRange(inputElement.value.length, inputElement.value.length);
  }

  /** Lays the HTML input exactly over the node. */
  private positionInputElement(inputElement: HTMLElement) {
    const { node, spec } = this;
    const { scale } = screen;
    const upperLeft = node.toWorld({ x: node.left, y: node.top });
    const lowerRight = node.toWorld({ x: node.right, y: node.bottom });
    const zoom = (scale * (lowerRight.x - upperLeft.x)) / (node.width || 1);
    const { padding = 6, size = 16, multiline } = spec;
    Object.assign(inputElement.style, {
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
