import type { SceneNode } from '#platform/engine/SceneNode'
import { worldClock } from '#platform/skeleton/worldClock'

/** An animation that also advances while it is hidden, so that it is at the right point when it is shown again. */
export interface BackgroundAnimation {
  readonly skinArmatureDisplay: { readonly node: SceneNode } | null
  readonly armature: { advanceTime(seconds: number): void } | null
  /** 0: endless. */
  readonly playTimes: number
  backGroundPlayTimes: number
  /** Seconds that it hasn't been advanced by yet. */
  backGroundPassTime: number
  /** ms */
  getTotalTime(): number
}

declare module '#platform/skeleton/worldClock' {
  interface WorldClock {
    /** Animations add and remove themselves. */
    myAnimatebles: BackgroundAnimation[]
    /** Advances those of them that are hidden. The clock itself only advances what is shown. */
    myAdvanceTime(seconds: number): void
  }
}

export function installBackgroundClock(): void {
  worldClock.myAnimatebles = []
  worldClock.myAdvanceTime = (seconds) => {
    const time = seconds * worldClock.timeScale
    if (!(time > 0)) return
    const { myAnimatebles: animations } = worldClock
    for (let i = 0; i < animations.length; i++) advance(animations[i], time)
  }
}

/** Advances a hidden animation by whole plays only, because each step of an armature takes time. */
function advance(animation: BackgroundAnimation, seconds: number): void {
  const isShown = animation.skinArmatureDisplay?.node.activeInHierarchy ?? false
  const isOver = animation.playTimes > 0 && animation.backGroundPlayTimes >= animation.playTimes
  if (isShown || isOver) return
  animation.backGroundPassTime += seconds
  if (animation.backGroundPassTime < animation.getTotalTime() / 1000) return
  animation.armature?.advanceTime(animation.backGroundPassTime)
  animation.backGroundPassTime = 0
  animation.backGroundPlayTimes++
}
