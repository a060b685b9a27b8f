import { Config } from '#common/Config'

/** Sums of slices miss the frame's length by a rounding error at most. */
export const TIME_EPSILON = 1e-6

/** The clock whose ticks are cut into slices. */
export interface SlicedClock {
  /** ms already played of the current logic frame. */
  logicFramePassTime: number
  updateLogic(sliceMs: number, isLast: boolean): void
  /** A logic frame is over: time for the next one of the server. */
  checkSyncAllComplete(): void
}

/** Plays the time of one tick in slices that end where logic frames end. */
export function playSlices(clock: SlicedClock, elapsedMs: number): void {
  let rest = elapsedMs
  while (rest > TIME_EPSILON) {
    const toBoundary = Config.syncFrameTime - clock.logicFramePassTime
    const endsFrame = rest >= toBoundary - TIME_EPSILON
    const slice = endsFrame ? toBoundary : rest
    clock.logicFramePassTime = endsFrame ? 0 : clock.logicFramePassTime + slice
    rest -= slice
    clock.updateLogic(slice, rest <= TIME_EPSILON)
    if (endsFrame) clock.checkSyncAllComplete()
  }
}
