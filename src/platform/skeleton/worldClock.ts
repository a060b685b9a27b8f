import { reportError } from '#platform/engine/current'
import { setStep } from '#platform/engine/loop'
import type { Armature } from '#platform/skeleton/Armature'

/** The game adds members of its own by declaration merging. */
export interface WorldClock {
  timeScale: number
  /** Advances all visible armatures, in addition to the frames. */
  advanceTime(seconds: number): void
  /** Stops all armatures. Each goes on when it is shown again or plays an animation. */
  clear(): void
}

/** An armature display that is active in the scene. */
export interface ShownArmature {
  engArmature: Armature | null
  engDrawPose(): void
}

/** null for one that was hidden during a pass. */
let shown: (ShownArmature | null)[] = []
let runningPasses = 0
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

/** Calls `fn` for all visible armatures, except those that are shown during the pass. */
function forShown(fn: (display: ShownArmature) => void): void {
  const length = shown.length
  runningPasses++
  for (let i = 0; i < length; i++) {
    const display = shown[i]
    if (!display) continue
    try {
      fn(display)
    } catch (error) {
      reportError(error)
    }
  }
  runningPasses--
  if (runningPasses > 0 || !holes) return
  holes = false
  shown = shown.filter((display) => display !== null)
}

function step(seconds: number): void {
  const scaled = seconds * worldClock.timeScale
  if (!(scaled > 0)) return
  forShown(({ engArmature }) => {
    if (engArmature?.engIsTimed) engArmature.advanceTime(scaled)
  })
}

export const worldClock = {
  timeScale: 1,
  advanceTime: step,
  clear() {
    for (const display of shown) if (display?.engArmature) display.engArmature.engIsTimed = false
  },
} as WorldClock

setStep('skeletons', step)
setStep('poses', () => forShown((display) => display.engDrawPose()))
