import type { Button } from '../engine/controls/button';
import type { EditBox } from '../engine/controls/edit-box';
import { input } from '../engine/controls/input';
import type { Label } from '../engine/text/label';
import { Component } from '../engine/tree/component';
import type { Node } from '../engine/tree/node';
import { prefab, prefabs } from '../engine/tree/prefab';
import { alertLayout, TEXT_HEIGHT } from './alert.layout';
import { onLacquer } from './kit/look';
import { uiBox } from './ui-box';

/** 1 is a notice, 2 a question, 4 a form for a text; 7 is the same as 1. */
export type AlertType = 1 | 2 | 4 | 7;

export interface AlertOptions {
  type: AlertType;
  /** The message; the title of the input form. */
  content: string;
  /** Called with the typed text when OK is pressed. */
  sF?: (typed: string) => void;
  /** Called when Cancel is pressed. */
  cF?: () => void;
  /** Called when the box closes, or cannot open, without an answer. */
  unanswered?: () => void;
  /** The game cannot go on without an answer: only another vital message may replace this one. */
  isVital?: boolean;
  color?: string;
}

/** Repeated taps in one place lie no further apart than this. */
const FINGER = 25;
/** How far a question moves to the side, so that none of its buttons lies where its OK button would have been. */
const ASIDE = 170;
/** Time of the press that last answered a box, and the position of that box. */
let lastAnswer = { time: -Infinity, x: 0 };

/** The box itself. Its buttons close it even if their callback throws an error. */
export class AlertCtrl extends Component {
  declare readonly content: Label;
  declare readonly edittyp: EditBox;
  declare readonly surnBtn: Button;
  declare readonly cancelBtn: Button;
  declare readonly typeNode: Node;
  declare readonly typeTitle: Label;
  declare readonly heading: Node;
  declare readonly textBg: Node;
  private surecalb: AlertOptions['sF'];
  private cancelb: AlertOptions['cF'];
  private unanswered: AlertOptions['unanswered'];
  isVital = false;

  protected override onLoad() {
    // Marks every box as a new one: the second tap of a double tap must not answer the question that follows.
    this.node.marks.set('about', this.node.id);
  }

  protected override onDestroy() {
    this.unanswered?.();
  }

  selectHandle({ type, content, sF, cF, unanswered, isVital = false, color }: AlertOptions) {
    const isForm = type === 4;
    const asks = isForm || type === 2;
    this.content.node.active = !isForm;
    this.typeNode.active = isForm;
    this.surnBtn.node.active = true;
    this.cancelBtn.node.active = asks;
    this.surnBtn.node.x = asks ? -this.cancelBtn.node.x : 0;
    if (isForm) {
      this.typeTitle.text = content;
      this.typeTitle.node.active = content !== '';
      this.edittyp.entered = () => this.btn(this.surnBtn.node);
      this.edittyp.text = '';
      this.edittyp.focus();
    } else {
      this.checkCenterOrLeft(content);
      this.content.text = content.replaceAll('\r\n', '\n');
      if (this.content.node.height > TEXT_HEIGHT) this.content.setup({ size: 14, lineHeight: 19 });
      this.grow(this.content.node.height + 10 - TEXT_HEIGHT);
    }
    // A question that follows from the answer to another one opens in the same place. Any other moves aside if its OK
    // button would lie under the finger: a player who goes on tapping must not agree to what he has not read.
    if (asks && input.pressedAt === lastAnswer.time) this.node.x = lastAnswer.x;
    else if (asks && this.isUnderFinger(this.surnBtn.node)) this.node.x += ASIDE;
    if (color) this.content.color = onLacquer(color);
    this.surecalb = sF;
    this.cancelb = cF;
    this.unanswered = unanswered;
    this.isVital = isVital;
  }

  private isUnderFinger(button: Node) {
    const { x, y } = button.toLocal(input.lastTouch);
    return Math.abs(x) < button.width / 2 + FINGER && Math.abs(y) < button.height / 2 + FINGER;
  }

  /** Makes the box higher, upwards and downwards, if the message does not fit even in small letters. */
  private grow(more: number) {
    if (more <= 0) return;
    const { node, textBg, heading, surnBtn, cancelBtn } = this;
    const middle = (node.top + node.bottom) / 2;
    node.height += more;
    node.setAnchor(0.5, 0.5 - middle / node.height);
    textBg.height += more;
    heading.y += more / 2;
    for (const { node: button } of [surnBtn, cancelBtn]) button.y -= more / 2;
  }

  /** A message of several paragraphs reads from the left. */
  checkCenterOrLeft(text: string) {
    const isLeft = text.includes('\r\n');
    this.content.node.setAnchor(isLeft ? 0 : 0.5, 0.5);
    this.content.node.setPosition(isLeft ? -215 : 0, -58);
    this.content.setup({ align: isLeft ? 'left' : 'center' });
  }

  btn(button: Node) {
    this.unanswered = undefined;
    lastAnswer = { time: input.pressedAt, x: this.node.x };
    try {
      if (button === this.surnBtn.node) this.surecalb?.(this.edittyp.text);
      else this.cancelb?.();
    } finally {
      this.node.destroy();
    }
  }
}

export const alertPrefab = prefab('prefab/alert/alert', alertLayout, AlertCtrl);

/** Shows a notice or a question. Only one box is open at a time: a new one replaces the old one. */
export function handlerAlert(options: AlertOptions) {
  prefabs.load(alertPrefab.path, (found) => {
    const box = uiBox();
    if (!found || !box) {
      console.error('提示框预制体加载失败');
      options.unanswered?.();
      return;
    }
    const former = openAlert();
    if (former?.get(AlertCtrl)?.isVital && !options.isVital) return options.unanswered?.();
    former?.destroy();
    box.addChild(found.make()).get(AlertCtrl)?.selectHandle(options);
  });
}

export const onShowTip = (content: string, type: AlertType = 1, sF?: AlertOptions['sF'], cF?: AlertOptions['cF']) =>
  handlerAlert({ type, content, sF, cF });

const openAlert = () => uiBox()?.child('alert') ?? null;
/** Whether a notice or a question is open. Hot keys have no effect meanwhile. */
export const isAsking = () => openAlert() !== null;

export function deleteAlertWin() {
  const alert = openAlert();
  if (!alert) return;
  alert.destroy();
  console.log('销毁alert');
}
