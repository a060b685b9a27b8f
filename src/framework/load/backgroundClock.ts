import type { SceneNode } from '#platform/engine/SceneNode'
import { worldClock } from '#platform/skeleton/worldClock'

/** An animation that goes on while nobody sees it, so that it stands right when it is shown again. */
export interface BackgroundAnimation {
  readonly skinArmatureDisplay: { readonly node: SceneNode } | null
  readonly armature: { advanceTime(seconds: number): void } | null
  /** 0: endless. */
  readonly playTimes: number
  backGroundPlayTimes: number
  /** Seconds since it was last brought up to date. */
  backGroundPassTime: number
  /** ms */
  getTotalTime(): number
}

declare module '#platform/skeleton/worldClock' {
  interface WorldClock {
    /** Animations put themselves on and off. */
    myAnimatebles: BackgroundAnimation[]
    /** Time for those of them that are hidden; the clock itself only moves what is shown. */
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

/** Hidden animations advance by whole plays only: nobody sees them, and each step of an armature costs time. */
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
