/** Whether a node, a component or anything else with `isValid` has been destroyed. */
export const isGone = (thing: unknown) =>
  typeof thing === 'object' && thing !== null && 'isValid' in thing && thing.isValid === false;
