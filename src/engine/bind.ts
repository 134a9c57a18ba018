/** The declared objects, each with the names of its functions that have no implementation yet. */
const declarations = new Map<object, { name: string; unboundFunctions: Set<string> }>();

/**
 * Declares functions of another folder that this one may not import. They do nothing until that folder implements them
 * with `bind`.
 */
export function boundLater<T extends object>(name: string, functions: T): T {
  declarations.set(functions, { name, unboundFunctions: new Set(Object.keys(functions)) });
  return functions;
}

/** Implements functions that another folder declared with `boundLater`. */
export function bind<T extends object>(declared: T, implementation: Partial<T>) {
  Object.assign(declared, implementation);
  for (const functionName of Object.keys(implementation))
    declarations.get(declared)?.unboundFunctions.delete(functionName);
}

/** Names of the functions that were declared with `boundLater`, but not yet implemented with `bind`. */
export const unboundFunctions = () =>
  [...declarations.values()].flatMap(({ name, unboundFunctions }) =>
    [...unboundFunctions].map((functionName) => `${name}.${functionName}`),
  );
