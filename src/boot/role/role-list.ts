export interface Role {
  readonly name: string;
  /** Undefined in an empty slot. */
  readonly job: number | undefined;
  readonly sex: number | undefined;
  /** As the server writes it. */
  readonly level: string;
  /** It was played last. */
  readonly isLast: boolean;
}

const FIELDS_PER_ROLE = 5;
/** Reads a number of a role. Undefined for an empty slot, whose fields are missing. */
const parseNumber = (text = '') => {
  const value = Number.parseInt(text, 10);
  return Number.isNaN(value) ? undefined : value;
};

/** Reads the roles in the two slots of an account. The name of the one that was played last begins with "*". */
export function readRoles(text: string): [Role, Role] {
  const fields = text.replace(/\/$/, '').split('/');
  const readSlot = (index: number): Role => {
    const [name = '', job, , level = '', sex] = fields.slice(index * FIELDS_PER_ROLE);
    const isLast = name.startsWith('*');
    return { name: isLast ? name.slice(1) : name, job: parseNumber(job), sex: parseNumber(sex), level, isLast };
  };
  return [readSlot(0), readSlot(1)];
}
