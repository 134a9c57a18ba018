import { CameraTexture } from '../pictures/camera-texture';
import { Drawing } from '../pictures/drawing';
import { Mask } from '../pictures/mask';
import { Label } from '../text/label';
import { RichText } from '../text/rich-text';
import type { Component } from '../tree/component';
import { LayoutGroup } from '../tree/layout-group';
import type { Node } from '../tree/node';
import { Button } from './button';
import { EditBox } from './edit-box';
import { ProgressBar } from './progress-bar';
import { ScrollView } from './scroll-view';
import { Slider } from './slider';
import { Toggle, ToggleGroup } from './toggle';
import { VirtualList } from './virtual-list';

/** If a node has several controls, the layout's `bind` receives the first one in this order. */
export const controlKeys = [
  'list',
  'scroll',
  'label',
  'richText',
  'editBox',
  'toggle',
  'slider',
  'progressBar',
  'drawing',
  'camera',
  'button',
  'toggleGroup',
  'arrange',
  'mask',
] as const;
export type ControlKey = (typeof controlKeys)[number];

/** The control that each key of a layout adds to the node. */
const controlClasses = {
  list: VirtualList,
  scroll: ScrollView,
  label: Label,
  richText: RichText,
  editBox: EditBox,
  toggle: Toggle,
  slider: Slider,
  progressBar: ProgressBar,
  drawing: Drawing,
  camera: CameraTexture,
  button: Button,
  toggleGroup: ToggleGroup,
  arrange: LayoutGroup,
  mask: Mask,
} satisfies Record<ControlKey, unknown>;

type ControlClasses = typeof controlClasses;
type Callback = (...values: never[]) => void;

/**
 * What a control calls when the player uses it. Each control has only some of these; `null` means that nobody listens.
 */
interface ControlCallbacks {
  onChange?: Callback | null;
  onSelect?: Callback | null;
  onEnd?: Callback | null;
  onEnter?: Callback | null;
}

export type Control = Component & ControlCallbacks & { setup(spec: never): void };
type SpecOf<C> = C extends { setup(spec: infer S): void } ? S : never;
/** The control of the first of `Keys` that a layout has. */
type FirstControl<L, Keys> = Keys extends readonly [infer K extends ControlKey, ...infer Rest]
  ? L extends Record<K, object>
    ? InstanceType<ControlClasses[K]>
    : FirstControl<L, Rest>
  : never;

export type ControlSpecs = { readonly [K in ControlKey]?: SpecOf<InstanceType<ControlClasses[K]>> };
/** The control that a layout's `bind` receives; `never` for a node without one, which is bound itself. */
export type ControlOf<L> = FirstControl<L, typeof controlKeys>;

export function addControl(node: Node, key: ControlKey, spec: object): Control {
  const control: Control = node.ensureComponent<Control>(controlClasses[key] as new () => Control);
  control.setup(spec as never);
  return control;
}
