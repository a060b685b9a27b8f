/** Open: the game adds its own members by declaration merging. */
export interface WorldClock {
  timeScale: number
  /** An extra step for every armature shown, on top of the frames. */
  advanceTime(seconds: number): void
  clear(): void
}

export const worldClock: WorldClock = {
  timeScale: 1,
  advanceTime() {},
  clear() {},
}
