import { Component } from '../engine/component';

/** The window of notices as the login view knows it. */
export abstract class NoticeView extends Component {
  /** Shows the notices of the start-up file. */
  abstract updateView(notices: unknown): void;
}
