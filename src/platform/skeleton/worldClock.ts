import { reportError } from '#platform/engine/current'
import { setStep } from '#platform/engine/loop'
import type { Armature } from '#platform/skeleton/Armature'

/** Open: the game adds its own members by declaration merging. */
export interface WorldClock {
  timeScale: number
  /** An extra step for every armature shown, on top of the frames. */
  advanceTime(seconds: number): void
  /** Takes every armature off the clock; one comes back when it is shown anew or plays something. */
  clear(): void
}

/** A display whose node is active in the scene. */
export interface ShownArmature {
  engArmature: Armature | null
  engDrawPose(): void
}

/** null where one has been hidden during a pass. */
let shown: (ShownArmature | null)[] = []
let passes = 0
let holes = false

export function showArmature(display: ShownArmature): void {
  shown.push(display)
}

export function hideArmature(display: ShownArmature): void {
  const at = shown.indexOf(display)
  if (at < 0) return
  shown[at] = null
  holes = true
}

/** Calls `fn` for all shown armatures. Those that are shown during the pass wait for the next one. */
function forShown(fn: (display: ShownArmature) => void): void {
  const length = shown.length
  passes++
  for (let i = 0; i < length; i++) {
    const display = shown[i]
    if (!display) continue
    try {
      fn(display)
    } catch (error) {
      reportError(error)
    }
  }
  passes--
  if (passes > 0 || !holes) return
  holes = false
  shown = shown.filter((display) => display !== null)
}

function step(seconds: number): void {
  const scaled = seconds * worldClock.timeScale
  if (!(scaled > 0)) return
  forShown(({ engArmature }) => {
    if (engArmature?.engOnClock) engArmature.advanceTime(scaled)
  })
}

export const worldClock = {
  timeScale: 1,
  advanceTime: step,
  clear() {
    for (const display of shown) if (display?.engArmature) display.engArmature.engOnClock = false
  },
} as WorldClock

setStep('skeletons', step)
setStep('poses', () => forShown((display) => display.engDrawPose()))
