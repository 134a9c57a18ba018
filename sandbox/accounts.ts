export interface Role {
  name: string;
  /** 0 warrior, 1 wizard, 2 Taoist. */
  job: number;
  /** 0 male, 1 female. */
  sex: number;
  level: number;
  deleted?: boolean;
}

export interface Account {
  name: string;
  password: string;
  roles: Role[];
  /** Name of the role that was played last. */
  lastPlayed?: string;
}

const ROLES = 2;

/** Why a role was not created, as the role gate tells it. */
export const CREATE_FAIL = { badName: 0, nameTaken: 2, tooMany: 3 } as const;

/** Accounts and roles for as long as the process lives. */
export class Accounts {
  private readonly accounts = new Map<string, Account>();
  private readonly codes = new Map<string, Account>();

  constructor() {
    this.accounts.set('test', {
      name: 'test',
      password: '123456',
      roles: [{ name: '战神', job: 0, sex: 0, level: 40 }],
    });
  }

  find(name: string): Account | undefined {
    return this.accounts.get(name.toLowerCase());
  }

  /** False when the name is taken. */
  register(name: string, password: string): boolean {
    if (this.find(name)) return false;
    this.accounts.set(name.toLowerCase(), { name: name.toLowerCase(), password, roles: [] });
    return true;
  }

  /** A new certify code: with it the account enters the role gate and the game gate. */
  certify(account: Account): string {
    const code = String(100_000 + Math.floor(Math.random() * 900_000));
    if (this.codes.has(code)) return this.certify(account);
    this.codes.set(code, account);
    return code;
  }

  certified(uid: string, code: string): Account | undefined {
    const account = this.codes.get(code);
    return account?.name === uid ? account : undefined;
  }

  /** The role, or the reason why there is none. */
  createRole(account: Account, role: Omit<Role, 'level'>): Role | number {
    if (!/^[^\s/*|;]{1,14}$/.test(role.name)) return CREATE_FAIL.badName;
    if (rolesOf(account).length >= ROLES) return CREATE_FAIL.tooMany;
    for (const { roles } of this.accounts.values()) {
      if (roles.some(({ name }) => name === role.name)) return CREATE_FAIL.nameTaken;
    }
    const created = { ...role, level: 1 };
    account.roles.push(created);
    return created;
  }

  /** False when the account has no such role or no place for it. */
  restoreRole(account: Account, name: string): boolean {
    const role = account.roles.find((one) => one.name === name && one.deleted);
    if (!role || rolesOf(account).length >= ROLES) return false;
    role.deleted = false;
    return true;
  }
}

export const rolesOf = (account: Account, deleted = false): Role[] =>
  account.roles.filter((role) => Boolean(role.deleted) === deleted);
