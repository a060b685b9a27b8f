/** Nothing else tells the computer's players from people. */
export function isAI(userID: string | undefined): boolean {
  return String(userID).includes('AI')
}
