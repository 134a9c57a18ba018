import type { BodyCodec, BodyCodecs } from '../wire/body';
import { at, i32, type RecordInput, type RecordOf, record, seq, str, u8 } from '../wire/record';

/** A deleted character, as the role gate lists it. */
export const TDeleteHumanInfo = record('TDeleteHumanInfo', 38, {
  sChrName: at(0, str(30)),
  nLevel: at(32, i32),
  btJob: at(36, u8),
  btSex: at(37, u8),
});
export type TDeleteHumanInfo = RecordOf<typeof TDeleteHumanInfo>;

/** Deleted characters, each with a "/" at the end. */
const deletedRolesBody: BodyCodec<TDeleteHumanInfo[], readonly RecordInput<typeof TDeleteHumanInfo>[]> = {
  read: (message) =>
    message.raw
      .split('/')
      .slice(0, -1)
      .map((piece) => TDeleteHumanInfo.read(message.decode(piece))),
  write: (roles, encoder) => ({
    raw: roles.map((role) => `${encoder.encode(TDeleteHumanInfo.write(role))}/`).join(''),
  }),
};

export const accountBodies = { QUERYDELCHR: deletedRolesBody } satisfies BodyCodecs;

/** A record of texts, each with its greatest length. */
const textRecord = (name: string, maxLengths: Record<string, number>) => {
  // A byte with its length stands before each text.
  const size = Object.values(maxLengths).reduce((sum, maxLength) => sum + maxLength + 1, 0);
  return record(
    name,
    size,
    seq(Object.fromEntries(Object.entries(maxLengths).map(([field, maxLength]) => [field, str(maxLength)]))),
  );
};

/**
 * First half of the data of a new account. Fields that the player isn't asked for have fixed values. `credentialBytes`
 * is the length of the fields for account and password.
 */
export class TUserEntry {
  /** A new player's data. `quiz` is a security question. */
  constructor(
    readonly account: string,
    readonly email: string,
    readonly password: string,
    readonly quiz: string,
    readonly answer: string,
  ) {}

  private static createLayout = (credentialBytes: number) =>
    textRecord('TUserEntry', {
      account: credentialBytes,
      password: credentialBytes,
      userName: 20,
      idCard: 18,
      phone: 10,
      quiz: 20,
      answer: 12,
      email: 40,
    });

  /** The bytes for the registration. `credentialBytes` is the length of the fields for account and password. */
  toArray(credentialBytes: number): Uint8Array {
    const account = this.account.toLowerCase();
    const { password, quiz, answer, email } = this;
    return TUserEntry.createLayout(credentialBytes).write({
      account,
      password,
      userName: account,
      // The player isn't asked for these two.
      idCard: '1',
      phone: 'operation',
      quiz,
      answer,
      email,
    });
  }

  static read = (bytes: Uint8Array, credentialBytes: number) => TUserEntry.createLayout(credentialBytes).read(bytes);
}

const SHORT_CREDENTIAL_BYTES = 10;

/** Second half of the data of a new account. Fields that the player isn't asked for have fixed values. */
export class TUserEntryAdd {
  /** More data of a new player. Without a second security question or a birthday, these fixed texts are sent. */
  constructor(
    readonly account: string,
    readonly password: string,
    readonly quiz2 = '5',
    readonly answer2 = '6',
    readonly birthday = '1990/01/01',
  ) {}

  /**
   * The lengths of all fields. The memos hold the account and the password. They are longer if `TUserEntry`, which is sent
   * before this record, has only short fields for these two.
   */
  private static createLayout(credentialBytes: number) {
    const memo = credentialBytes === SHORT_CREDENTIAL_BYTES ? 42 : 32;
    return textRecord('TUserEntryAdd', { quiz2: 20, answer2: 12, birthday: 10, mobilePhone: 13, memo, memo2: memo });
  }

  /** The bytes for the registration. `credentialBytes` is the length of account and password in `TUserEntry`. */
  toArray(credentialBytes: number): Uint8Array {
    const { quiz2, answer2, birthday, password } = this;
    // This record has no fields for account and password: they are in the memos.
    return TUserEntryAdd.createLayout(credentialBytes).write({
      quiz2,
      answer2,
      birthday,
      // The player isn't asked for it.
      mobilePhone: 'operation',
      memo: this.account.toLowerCase(),
      memo2: password,
    });
  }
}
