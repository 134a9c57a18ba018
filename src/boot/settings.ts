/** What differs from one operator to the next. The program sets it before the start. */
export const settings = {
  /** Origin of the page that may embed the game and speak with it; without one nobody may. */
  parentOrigin: '',
  /** Contact address that stands in every new account. */
  registerEmail: 'service@example.com',
  /** Security questions and birthday of accounts that are made with one tap. */
  quickQuestions: ['1', '2'] as const,
  quickBirthday: '1990/01/01',
};
