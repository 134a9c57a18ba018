/** Whether a node, a component or anything else with `isValid` has been destroyed. */
export const isDestroyed = (value: unknown) =>
  typeof value === 'object' && value !== null && 'isValid' in value && value.isValid === false;
