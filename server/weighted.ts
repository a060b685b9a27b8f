/** Picks one of the choices; each is as likely as its weight says. */
export function pickByWeight<T>(choices: readonly T[], weightOf: (choice: T) => number): T {
  let lot = Math.random() * choices.reduce((sum, choice) => sum + weightOf(choice), 0)
  for (const choice of choices) {
    lot -= weightOf(choice)
    if (lot < 0) return choice
  }
  return choices[choices.length - 1]
}
