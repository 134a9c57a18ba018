import { Button } from './button';
import type { Component } from './component';
import { Label } from './label';
import type { Node } from './node';

/** What a layout can put on a node, by the word that it uses for it. */
const classes = {
  label: Label,
  button: Button,
};

type Classes = typeof classes;
/** A control may tell of a new value through `changed`. */
type Control = Component & { setup(spec: never): void; changed?: ((value: never) => void) | null };
type SpecOf<C> = C extends { setup(spec: infer S): void } ? S : never;

export type ControlKey = keyof Classes;
export type ControlSpecs = { readonly [K in ControlKey]?: SpecOf<InstanceType<Classes[K]>> };
/** The control that a node of this layout has; a node without one stands for itself. */
export type ControlOf<L> = {
  [K in ControlKey]: L extends Record<K, object> ? InstanceType<Classes[K]> : never;
}[ControlKey];

export const controlKeys = Object.keys(classes) as ControlKey[];

export function addControl(node: Node, key: ControlKey, spec: object): Control {
  const control: Control = node.need<Control>(classes[key] as new () => Control);
  control.setup(spec as never);
  return control;
}
