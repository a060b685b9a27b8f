/** One of the choices; each comes as often as its weight says. */
export function pickByWeight<T>(choices: readonly T[], weightOf: (choice: T) => number): T {
  let lot = Math.random() * choices.reduce((sum, choice) => sum + weightOf(choice), 0)
  return choices.find((choice) => (lot -= weightOf(choice)) < 0) ?? choices[choices.length - 1]
}
