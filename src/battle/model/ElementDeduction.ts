export enum FiveState {
  OPEN,
  NOT_MINE,
  MINE,
}

export const MAX_HELP_LINES = 2

/** What the local player knows about his own element. */
export class ElementDeduction {
  /** By element - 1. */
  readonly meList: FiveState[] = Array(5).fill(FiveState.OPEN)
  /** The latest explanations for that. */
  readonly descList: string[] = []
  /** The player's element when it is known; otherwise 0. */
  forecastFiveElemId = 0

  meFiveInfo(element: number, state: FiveState): void {
    if (this.forecastFiveElemId !== 0 || !(element - 1 in this.meList)) return
    if (state !== FiveState.NOT_MINE) this.forecastFiveElemId = element
    this.meList[element - 1] = state
  }

  addHlepDesc(line: string): void {
    if (this.descList.push(line) > MAX_HELP_LINES) this.descList.shift()
  }

  clearHelpDesc(): void {
    this.descList.length = 0
  }
}
