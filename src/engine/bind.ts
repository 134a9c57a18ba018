/** Names of the functions that `bind` hasn't given yet, by the object that declares them. */
const missing = new Map<object, { name: string; members: Set<string> }>();

/**
 * Declares functions of another folder that this one may not import. They do nothing until `bind` gives the real ones.
 */
export function boundLater<T extends object>(name: string, functions: T): T {
  missing.set(functions, { name, members: new Set(Object.keys(functions)) });
  return functions;
}

/** Gives the real functions for those that another folder declared with `boundLater`. */
export function bind<T extends object>(declared: T, real: Partial<T>) {
  Object.assign(declared, real);
  for (const member of Object.keys(real)) missing.get(declared)?.members.delete(member);
}

/** Names of the functions that `bind` hasn't given yet. */
export const neverBound = () =>
  [...missing.values()].flatMap(({ name, members }) => [...members].map((member) => `${name}.${member}`));
