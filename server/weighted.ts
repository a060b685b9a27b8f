/** Picks one of the choices; each is as likely as its weight says. `lot`: from 0 to below 1. */
export function pickByWeight<T>(choices: readonly T[], weightOf: (choice: T) => number, lot = Math.random()): T {
  let left = lot * choices.reduce((sum, choice) => sum + weightOf(choice), 0)
  for (const choice of choices) {
    left -= weightOf(choice)
    if (left < 0) return choice
  }
  return choices[choices.length - 1]
}
