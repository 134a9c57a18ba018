import { champions } from './character/champions.data';
import { type CharacterData, completeCharacterData } from './character-data';
import { monsters, npcs } from './data/cast';
import { allItemsOf } from './items/inventory';
import { isPasswordCorrect, saltAndHash } from './password';
import { merchantNames } from './trade/merchants.data';

export interface Role {
  name: string;
  /** 0 warrior, 1 wizard, 2 Taoist. */
  job: number;
  /** 0 male, 1 female. */
  sex: number;
  level: number;
  deleted?: boolean;
  /** Everything else that is saved. Missing until the character first enters the world. */
  parts?: CharacterData;
}

export interface Account {
  name: string;
  /** Salt and hash. */
  secret: string;
  roles: Role[];
  /** Name of the character that was played last. */
  lastPlayed?: string;
}

const MAX_ROLES = 2;
/** Login codes of an account that stay valid: the player may use several windows. */
const MAX_LOGIN_CODES = 10;

/** Reason codes that the role gate sends when it can't create a character. */
const CREATE_ROLE_ERROR = { badName: 0, nameTaken: 2, tooMany: 3 } as const;

/** Accounts that exist from the start, one for each job. */
const READY_ACCOUNTS: readonly (readonly [name: string, password: string, role: Role])[] = [
  ['test', '123456', { name: '战神', job: 0, sex: 0, level: 40 }],
  ['test2', '123456', { name: '焚云子', job: 1, sex: 1, level: 40 }],
  ['test3', '123456', { name: '清虚', job: 2, sex: 0, level: 40 }],
];

/**
 * A character's name. Lists and chat lines are split at the signs that it can't contain. Invisible signs would make a
 * name look like another player's.
 */
const VALID_ROLE_NAME = /^[^\s\p{C}\ufffd/*|;,\\:=><{}[\]]{1,14}$/u;

/** Names that the sandbox uses itself: players can't take them. */
const reservedNames = new Set([
  ...[...Object.values(npcs), ...Object.values(monsters), ...champions].map(({ name }) => name),
  ...merchantNames,
]);

export class Accounts {
  private readonly accounts: Map<string, Account>;
  private readonly loginCodes = new Map<string, Account>();

  constructor(savedAccounts: readonly Account[] = []) {
    this.accounts = new Map(savedAccounts.map((account) => [account.name, account]));
    // Files from an older version lack some data of the characters.
    for (const role of savedAccounts.flatMap(({ roles }) => roles)) {
      if (role.parts) role.parts = completeCharacterData(role.job, role.parts);
    }
    for (const [name, password, role] of READY_ACCOUNTS) {
      const isNew = this.register(name, password);
      if (isNew) this.find(name)?.roles.push(role);
    }
  }

  /** All accounts, as they are saved in the file. */
  all(): Account[] {
    return [...this.accounts.values()];
  }

  /**
   * The highest `MakeIndex` of all items that characters own, and at least `minimum`. New items get the numbers after it.
   */
  highestItemId(minimum: number): number {
    const savedCharacters = this.all().flatMap(({ roles }) => roles.flatMap((role) => role.parts ?? []));
    return savedCharacters
      .flatMap(({ items, companions, treasure, army }) => [
        ...allItemsOf(items),
        ...companions.bag,
        ...Object.values(companions.worn),
        ...treasure.warehouse,
        ...army.flatMap(({ worn }) => Object.values(worn)),
      ])
      .reduce((highest, { id }) => Math.max(highest, id), minimum);
  }

  find(name: string): Account | undefined {
    return this.accounts.get(name.toLowerCase());
  }

  isPasswordCorrect({ secret }: Account, password: string): boolean {
    return isPasswordCorrect(secret, password);
  }

  /** False when the name is taken. */
  register(name: string, password: string): boolean {
    if (this.find(name)) return false;
    this.accounts.set(name.toLowerCase(), { name: name.toLowerCase(), secret: saltAndHash(password), roles: [] });
    return true;
  }

  /** A new code for a login. The client shows it to the next two servers, the role gate and the game gate. */
  newLoginCode(account: Account): string {
    const code = String(100_000 + Math.floor(Math.random() * 900_000));
    if (this.loginCodes.has(code)) return this.newLoginCode(account);
    const olderCodes = [...this.loginCodes.keys()].filter((olderCode) => this.loginCodes.get(olderCode) === account);
    if (olderCodes.length >= MAX_LOGIN_CODES) this.loginCodes.delete(olderCodes[0] ?? '');
    this.loginCodes.set(code, account);
    return code;
  }

  /** The account that a client names after its login, at the role gate and the game gate, if its login code is right. */
  accountWithCode(uid: string, code: string): Account | undefined {
    const account = this.loginCodes.get(code);
    return account?.name === uid ? account : undefined;
  }

  /** Returns the reason code when the character can't be created, nothing when it has been. */
  createRole(account: Account, role: Omit<Role, 'level'>): number | undefined {
    if (!VALID_ROLE_NAME.test(role.name)) return CREATE_ROLE_ERROR.badName;
    if (reservedNames.has(role.name)) return CREATE_ROLE_ERROR.nameTaken;
    if (rolesOf(account).length >= MAX_ROLES) return CREATE_ROLE_ERROR.tooMany;
    for (const { roles } of this.accounts.values()) {
      // Deleted characters count too: what they own in the world, such as goods at auction, is stored by their names.
      if (roles.some(({ name }) => name.toLowerCase() === role.name.toLowerCase())) return CREATE_ROLE_ERROR.nameTaken;
    }
    account.roles.push({ ...role, level: 1 });
    return undefined;
  }

  /** False when the account has no such deleted character, or no room for it. */
  restoreRole(account: Account, name: string): boolean {
    const role = account.roles.find((role) => role.name === name && role.deleted);
    if (!role || rolesOf(account).length >= MAX_ROLES) return false;
    role.deleted = false;
    return true;
  }
}

export const rolesOf = ({ roles }: Account): Role[] => roles.filter((role) => !role.deleted);
export const deletedRolesOf = ({ roles }: Account): Role[] => roles.filter((role) => role.deleted);
