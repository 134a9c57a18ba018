/** Settings that differ from one operator of the game to another. The program sets them before the start. */
export const settings = {
  /** Origin of the page that may embed the game and exchange messages with it. If it is empty, no page may. */
  parentOrigin: '',
  /** Contact address that stands in every new account. */
  registerEmail: 'service@example.com',
  /** Security questions and birthday of accounts that are made with one tap. */
  quickQuestions: ['1', '2'] as const,
  quickBirthday: '1990/01/01',
};
