import { beforeAll } from 'vitest';
import { Config } from '../../../src/defs/config';
import { Button } from '../../../src/engine/controls/button';
import { EditBox } from '../../../src/engine/controls/edit-box';
import { Toggle } from '../../../src/engine/controls/toggle';
import { VirtualList } from '../../../src/engine/controls/virtual-list';
import { EventMgr } from '../../../src/engine/event-bus';
import { Label } from '../../../src/engine/text/label';
import { director } from '../../../src/engine/tree/director';
import type { Node } from '../../../src/engine/tree/node';
import { installFeatures } from '../../../src/install';
import * as social from '../../../src/social/index';
import { pass, server, useJourney } from '../play/travel';
import { Visitor } from '../sandbox/visitor';

/** The social windows on the whole game screen, in the sandbox's own world. */
export function useCompany() {
  useJourney();
  beforeAll(() => installFeatures([social]));
}

/** Another player in the same world. */
export const visitor = (name = '焚云子', level = 40) => new Visitor(server.world, { name, job: 1, sex: 1, level });

export const BOX = 'Canvas/UIBox';
export const SOCIAL = `${BOX}/MainSocialize`;

export function nodeAt(path: string): Node {
  const node = director.find(path);
  if (!node) throw new Error(`${path} is not there`);
  return node;
}

export const isShown = (path: string) => director.find(path)?.activeInHierarchy ?? false;

/** Presses a button, then waits for the server's answer. */
export function press(path: string, seconds = 0.5) {
  const node = nodeAt(path);
  if (!node.activeInHierarchy) throw new Error(`${path} is hidden`);
  const toggle = node.get(Toggle);
  if (toggle) toggle.isChecked = !toggle.isChecked;
  else node.need(Button).clicked?.();
  pass(seconds);
}

export function type(path: string, text: string) {
  nodeAt(path).need(EditBox).text = text;
}

/** A tap on a row of a list. */
export function tapRow(path: string, index = 0) {
  const list = nodeAt(path).need(VirtualList);
  const node = list.rowOf(index);
  if (!node) throw new Error(`${path} has no row ${index} in view`);
  list.selected?.({ node }, index);
  pass(0.5);
}

/** Opens the social window anew, on this tab. */
export function openTab(tab: number) {
  const window = director.find(SOCIAL);
  if (window) window.active = false;
  Config.MainScene?.open('MainSocialize');
  EventMgr.raiseEvent('SHOW_SOCIAL_TAB', tab);
  pass(0.5);
}

/** The texts that are seen at and below a node. */
export const textsAt = (path: string) =>
  (director.find(path)?.all(Label) ?? []).filter(({ node }) => node.activeInHierarchy).map(({ text }) => text);

/** The text of the open notice or question. */
export const alertText = () => director.find(`${BOX}/alert/content`)?.get(Label)?.text;
/** Answers the open question with yes, or closes the open notice. */
export const accept = () => press(`${BOX}/alert/sure`);
/** Answers the open question with no, or closes the open notice. */
export function decline() {
  const button = isShown(`${BOX}/alert/cancel`) ? 'cancel' : 'sure';
  press(`${BOX}/alert/${button}`);
}
