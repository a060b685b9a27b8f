/** Only the user id shows that a player is a computer player. */
export function isAI(userID: string | undefined): boolean {
  return String(userID).includes('AI')
}
