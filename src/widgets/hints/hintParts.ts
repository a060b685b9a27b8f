/** Shared by the hints' components. */
import { above } from '#common/above'
import { MVCMgr } from '#framework/MVCMgr'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiRoot } from '#platform/ui/FuiRoot'
import type { Vec2 } from '#platform/util/geometry'
import { playedByCode } from '#widgets/effects'

export interface ExpGain {
  addExp: number
  level: number
}

/** The entries of the popup queue that are released when a hint closes. There are several if it was shown again before it closed. */
export class QueueTurns {
  private readonly cookies: number[] = []

  hold(cookie: number | undefined): void {
    if (cookie) this.cookies.push(cookie)
  }

  /** Releases the popup queue. This has to be the last step of closing, because the next popup can be the same hint again. */
  end(): void {
    for (const cookie of this.cookies.splice(0)) MVCMgr.delayProxy.delDelayNotice(cookie)
  }
}

/** Plays "t0" from its start. If "t1" is still closing the hint, it is stopped without its callback, so that the hint stays open. */
export function playIn(component: FuiComponent, done?: () => void): void {
  playedByCode(component.findTransition('t1'))?.stop()
  playedByCode(component.getTransition('t0')).play(done)
}

export function playOut(component: FuiComponent, done: () => void): void {
  component.getTransition('t0').stop()
  component.getTransition('t1').play(done)
}

/** During a battle the UI sends no clicks, and a hint that waits for one would hide the match until its end. */
export function onTapInBattle(hint: FuiComponent, close: () => void): void {
  hint.on('touch-end', () => {
    if (!FuiRoot.inst.touchable) close()
  })
}

/** Without a point the hint is placed in the middle of the screen. */
export function placeAt(hint: FuiComponent, point?: Vec2 | null): void {
  const { width, height } = FuiRoot.inst
  hint.setPosition(point?.x ?? Math.floor(width / 2), point?.y ?? Math.floor(height / 2))
}

export function playSound(id: number): void {
  above.SoundMgr?.instance.playEffect(id)
}
