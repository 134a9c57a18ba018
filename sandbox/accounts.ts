import { champions } from './character/champions.data';
import { monsters, npcs } from './data/cast';
import { allItemsOf } from './items/belongings';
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
  /** Everything else that is saved. Missing until the character first enters the world. */
  parts?: Parts;
}

export interface Account {
  name: string;
  /** Salt and hash. */
  secret: string;
  roles: Role[];
  /** Name of the character that was played last. */
  lastPlayed?: string;
}

const ROLES = 2;
/** How many login codes of an account stay valid: the player may use several windows. */
const LOGINS = 10;

/** Reason codes that the role gate sends when it can't create a character. */
const CREATE_FAIL = { badName: 0, nameTaken: 2, tooMany: 3 } as const;

/** One ready account for each job. */
const READY: readonly (readonly [name: string, password: string, role: Role])[] = [
  ['test', '123456', { name: '战神', job: 0, sex: 0, level: 40 }],
  ['test2', '123456', { name: '焚云子', job: 1, sex: 1, level: 40 }],
  ['test3', '123456', { name: '清虚', job: 2, sex: 0, level: 40 }],
];

/** Names that the sandbox uses itself: players can't take them. */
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
    for (const [name, password, role] of READY) {
      const isNew = this.register(name, password);
      if (isNew) this.find(name)?.roles.push(role);
    }
  }

  /** All accounts, as they are saved in the file. */
  all(): Account[] {
    return [...this.accounts.values()];
  }

  /** The highest `MakeIndex` of all items that characters own, and at least `least`. */
  lastItem(least: number): number {
    const parts = this.all().flatMap(({ roles }) => roles.flatMap((role) => role.parts ?? []));
    return parts
      .flatMap(({ items, companions, treasure, army }) => [
        ...allItemsOf(items),
        ...companions.bag,
        ...Object.values(companions.worn),
        ...treasure.warehouse,
        ...army.flatMap(({ worn }) => Object.values(worn)),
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

  /** A new login code: with it the account enters the role gate and the game gate. */
  newLoginCode(account: Account): string {
    const code = String(100_000 + Math.floor(Math.random() * 900_000));
    if (this.codes.has(code)) return this.newLoginCode(account);
    const former = [...this.codes.keys()].filter((one) => this.codes.get(one) === account);
    if (former.length >= LOGINS) this.codes.delete(former[0] ?? '');
    this.codes.set(code, account);
    return code;
  }

  accountWithCode(uid: string, code: string): Account | undefined {
    const account = this.codes.get(code);
    return account?.name === uid ? account : undefined;
  }

  /** Returns the reason code when the character can't be created, nothing when it has been. */
  createRole(account: Account, role: Omit<Role, 'level'>): number | undefined {
    // Lists and chat lines are split at these signs. Invisible ones would make a name look like another player's.
    if (!/^[^\s\p{C}\ufffd/*|;,\\:=><{}[\]]{1,14}$/u.test(role.name)) return CREATE_FAIL.badName;
    if (ownPeople.has(role.name)) return CREATE_FAIL.nameTaken;
    if (rolesOf(account).length >= ROLES) return CREATE_FAIL.tooMany;
    for (const { roles } of this.accounts.values()) {
      // Deleted characters count too: what they own in the world, such as goods at auction, is stored by their names.
      if (roles.some(({ name }) => name.toLowerCase() === role.name.toLowerCase())) return CREATE_FAIL.nameTaken;
    }
    account.roles.push({ ...role, level: 1 });
    return undefined;
  }

  /** False when the account has no such deleted character, or no room for it. */
  restoreRole(account: Account, name: string): boolean {
    const role = account.roles.find((one) => one.name === name && one.deleted);
    if (!role || rolesOf(account).length >= ROLES) return false;
    role.deleted = false;
    return true;
  }
}

export const rolesOf = ({ roles }: Account): Role[] => roles.filter((role) => !role.deleted);
export const deletedRolesOf = ({ roles }: Account): Role[] => roles.filter((role) => role.deleted);
