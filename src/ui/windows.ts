import type { WindowButton, WindowName, WindowPlace } from '../defs/windows';
import type { Component } from '../engine/tree/component';
import type { Node } from '../engine/tree/node';
import type { Prefab } from '../engine/tree/prefab';
import type { Handlers } from '../net/dispatcher';
import type { Packet } from '../net/message';

/** How a window comes and goes. The features list theirs in `index.ts`. */
export interface WindowDefinition {
  /** Its root node's name is the window's name. */
  readonly prefab: Prefab<Component, WindowName>;
  /** The window that replaces it in the alternate set. */
  readonly alternate?: Prefab;
  /** The place where it opens, unless the call that opens it names another one. By default it stands alone. */
  readonly placement?: WindowPlace;
  /** The window whose button opens it: it never lies behind that one. */
  readonly over?: WindowName;
  /** Requests that are sent when the window opens, and again after a new login if it is `open`. */
  readonly ask?: (open?: Node) => readonly Packet[];
  /** Messages that concern this window alone. */
  readonly handlers?: Handlers;
  /** The server's answer opens it: a button or key only sends the request. */
  readonly opensOnAnswer?: boolean | (() => boolean);
  /** While this is false, no button and no key opens it. */
  readonly canOpen?: () => boolean;
  /** Closed by a button or key it is only hidden, and comes back as it was. */
  readonly hidesOnClose?: boolean;
  /** A button or key never closes it. */
  readonly opensOnly?: boolean;
  /** After a press that opens or closes a window of this kind, further ones are ignored for half a second. */
  readonly ignoresQuickPresses?: boolean;
  /** Buttons of the main screen that open and close it. */
  readonly buttons?: readonly WindowButton[];
  /** The key that does the same. */
  readonly key?: `Key${Uppercase<string>}`;
}

const definitionByName = new Map<WindowName, WindowDefinition>();
const windowByOpener = new Map<string, WindowName>();

/** All windows of the game by name. A name, a button or a key with two owners stops the start. */
export const windowRegistry = {
  add(newDefinitions: readonly WindowDefinition[]) {
    for (const definition of newDefinitions) {
      const { name } = definition.prefab;
      if (definitionByName.has(name)) throw new Error(`two windows are called ${name}`);
      definitionByName.set(name, definition);
      const { buttons = [], key } = definition;
      const openers = key ? [...buttons, key] : buttons;
      for (const opener of openers) {
        const owner = windowByOpener.get(opener);
        if (owner) throw new Error(`${opener} opens ${owner} and ${name}`);
        windowByOpener.set(opener, name);
      }
    }
  },
  get: (name: WindowName) => definitionByName.get(name),
  all: () => definitionByName.values(),
  /** The window that a button or a key opens. */
  openedBy: (opener: string) => windowByOpener.get(opener),
};

/** The prefabs of a window: the usual one, and that of the alternate set if there is one. */
export const prefabsOf = ({ prefab, alternate }: WindowDefinition) => (alternate ? [prefab, alternate] : [prefab]);
