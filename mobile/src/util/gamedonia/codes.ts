/** What the race's backend says of a refusal. */
export const codes = { ACCOUNT_EXISTS: 10001, NO_SUCH_ACCOUNT: 10010, SESSION_REFUSED: 10017 };
