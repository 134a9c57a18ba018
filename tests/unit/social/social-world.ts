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
import { advanceTime, server, useSandboxGame } from '../play/travel';
import { Visitor } from '../sandbox/visitor';

/** The social windows on the whole game screen, in the sandbox's own world. */
export function useSocialWorld() {
  useSandboxGame();
  beforeAll(() => installFeatures([social]));
}

/** Another player in the same world. */
export const addVisitor = (name = '焚云子', level = 40) => new Visitor(server.world, { name, job: 1, sex: 1, level });

export const WINDOWS_PATH = 'Canvas/UIBox';
export const SOCIAL_PATH = `${WINDOWS_PATH}/MainSocialize`;

export function findNode(path: string): Node {
  const node = director.find(path);
  if (!node) throw new Error(`${path} is not there`);
  return node;
}

export const isShown = (path: string) => director.find(path)?.activeInHierarchy ?? false;

/** Presses a button, then waits for the server's answer. */
export function pressButton(path: string, seconds = 0.5) {
  const node = findNode(path);
  if (!node.activeInHierarchy) throw new Error(`${path} is hidden`);
  const toggle = node.getComponent(Toggle);
  if (toggle) toggle.isChecked = !toggle.isChecked;
  else node.ensureComponent(Button).onClick?.();
  advanceTime(seconds);
}

export function enterText(path: string, text: string) {
  findNode(path).ensureComponent(EditBox).text = text;
}

/** A tap on a row of a list. */
export function tapRow(path: string, index = 0) {
  const list = findNode(path).ensureComponent(VirtualList);
  const node = list.rowNode(index);
  if (!node) throw new Error(`${path} has no row ${index} in view`);
  list.onSelect?.({ node }, index);
  advanceTime(0.5);
}

/** Opens the social window anew, on this tab. */
export function openTab(tab: number) {
  const window = director.find(SOCIAL_PATH);
  if (window) window.active = false;
  Config.MainScene?.open('MainSocialize');
  EventMgr.raiseEvent('SHOW_SOCIAL_TAB', tab);
  advanceTime(0.5);
}

/** The texts that are seen at and below a node. */
export const visibleTexts = (path: string) =>
  (director.find(path)?.findComponents(Label) ?? [])
    .filter(({ node }) => node.activeInHierarchy)
    .map(({ text }) => text);

/** The text of the open notice or question. */
export const alertText = () => director.find(`${WINDOWS_PATH}/alert/content`)?.getComponent(Label)?.text;
/** Answers the open question with yes, or closes the open notice. */
export const acceptAlert = () => pressButton(`${WINDOWS_PATH}/alert/sure`);
/** Answers the open question with no, or closes the open notice. */
export function declineAlert() {
  const button = isShown(`${WINDOWS_PATH}/alert/cancel`) ? 'cancel' : 'sure';
  pressButton(`${WINDOWS_PATH}/alert/${button}`);
}
