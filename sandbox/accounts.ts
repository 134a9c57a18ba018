import { champions } from './character/champions.data';
import { monsters, npcs } from './data/cast';
import { everything } from './items/belongings';
import { completeParts, type Parts } from './parts';
import { isPassword, secretOf } from './secret';
import { merchants } from './trade/merchants.data';

export interface Role {
  name: string;
  /** 0 warrior, 1 wizard, 2 Taoist. */
  job: number;
  /** 0 male, 1 female. */
  sex: number;
  level: number;
  deleted?: boolean;
  /** Everything else that lasts; there is none before the first visit to the world. */
  parts?: Parts;
}

export interface Account {
  name: string;
  /** Salt and hash. */
  secret: string;
  roles: Role[];
  /** Name of the role that was played last. */
  lastPlayed?: string;
}

const ROLES = 2;
/** Logins of an account that are remembered: the player's own, and those of his other windows. */
const LOGINS = 10;

/** Why a role was not created, as the role gate tells it. */
const CREATE_FAIL = { badName: 0, nameTaken: 2, tooMany: 3 } as const;

/** One ready account for each job. */
const READY: readonly (readonly [name: string, password: string, role: Role])[] = [
  ['test', '123456', { name: '战神', job: 0, sex: 0, level: 40 }],
  ['test2', '123456', { name: '焚云子', job: 1, sex: 1, level: 40 }],
  ['test3', '123456', { name: '清虚', job: 2, sex: 0, level: 40 }],
];

/** Whom everybody knows already. */
const ownPeople = new Set([
  ...[...Object.values(npcs), ...Object.values(monsters), ...champions].map(({ name }) => name),
  ...merchants,
]);

export class Accounts {
  private readonly accounts: Map<string, Account>;
  private readonly codes = new Map<string, Account>();

  constructor(kept: readonly Account[] = []) {
    this.accounts = new Map(kept.map((account) => [account.name, account]));
    for (const role of kept.flatMap(({ roles }) => roles)) {
      if (role.parts) role.parts = completeParts(role.job, role.parts);
    }
    for (const [name, password, role] of READY) if (this.register(name, password)) this.find(name)?.roles.push(role);
  }

  /** All of them, as the file keeps them. */
  all(): Account[] {
    return [...this.accounts.values()];
  }

  /** The highest `MakeIndex` that anything has, and at least `least`. */
  lastItem(least: number): number {
    const parts = this.all().flatMap(({ roles }) => roles.flatMap((role) => role.parts ?? []));
    return parts
      .flatMap(({ items, companions, treasure, army }) => [
        ...[...everything(items), ...companions.bag, ...Object.values(companions.worn)],
        ...[...treasure.warehouse, ...army.flatMap(({ worn }) => Object.values(worn))],
      ])
      .reduce((last, { id }) => Math.max(last, id), least);
  }

  find(name: string): Account | undefined {
    return this.accounts.get(name.toLowerCase());
  }

  isPassword({ secret }: Account, password: string): boolean {
    return isPassword(secret, password);
  }

  /** False when the name is taken. */
  register(name: string, password: string): boolean {
    if (this.find(name)) return false;
    this.accounts.set(name.toLowerCase(), { name: name.toLowerCase(), secret: secretOf(password), roles: [] });
    return true;
  }

  /** A new certify code: with it the account enters the role gate and the game gate. */
  certify(account: Account): string {
    const code = String(100_000 + Math.floor(Math.random() * 900_000));
    if (this.codes.has(code)) return this.certify(account);
    const former = [...this.codes.keys()].filter((one) => this.codes.get(one) === account);
    if (former.length >= LOGINS) this.codes.delete(former[0] ?? '');
    this.codes.set(code, account);
    return code;
  }

  certified(uid: string, code: string): Account | undefined {
    const account = this.codes.get(code);
    return account?.name === uid ? account : undefined;
  }

  /** The reason why there is no such role, or nothing when there is now. */
  createRole(account: Account, role: Omit<Role, 'level'>): number | undefined {
    // Names stand in lists and chat lines that are taken apart at such signs; with unseen ones they look like another's.
    if (!/^[^\s\p{C}\ufffd/*|;,\\:=><{}[\]]{1,14}$/u.test(role.name)) return CREATE_FAIL.badName;
    if (ownPeople.has(role.name)) return CREATE_FAIL.nameTaken;
    if (rolesOf(account).length >= ROLES) return CREATE_FAIL.tooMany;
    for (const { roles } of this.accounts.values()) {
      // Also those who were deleted: what is theirs in the world waits for them by their names.
      if (roles.some(({ name }) => name.toLowerCase() === role.name.toLowerCase())) return CREATE_FAIL.nameTaken;
    }
    account.roles.push({ ...role, level: 1 });
    return undefined;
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
