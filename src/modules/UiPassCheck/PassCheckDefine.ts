import { UIDefine } from '#common/define/UIDefine'
import { LocalEventDispatcher } from '#framework/LocalEventDispatcher'
import { fingerSpot } from '#framework/module/fingerSpot'
import type { ReplyFn } from '#net/reply'
import { timers } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { PassCheckHandler } from '#session/handlers/PassCheckHandler'
import { FingerTip } from '#widgets/marks/FingerTip'

/** Requests of the tabs to the window, on the module's bus. */
export const PassCheckEvent = {
  ON_BUY_LEVEL: 'ON_BUY_LEVEL',
  ON_BUY_UP_PASS_CHECK: 'ON_BUY_UP_PASS_CHECK',
  ON_SKIP_SET_TAB: 'ON_SKIP_SET_TAB',
  SWTICH_BG_EVENT: 'SWTICH_BG_EVENT',
} as const

export enum PassBackground {
  NONE,
  TASKS,
  REWARD,
  FIGURE,
  EXCHANGE,
}

export const ALL_LEVELS = 'all levels'
/** Those that wait for their answers. */
const claims = new Set<string>()

/** Shared by the screens of the pass. */
export class PassCheckDefine {
  private static finger: FingerTip | undefined

  static get bus(): LocalEventDispatcher {
    return LocalEventDispatcher.getInst(UIDefine.PassCheck)
  }

  /** Moves the finger to the container, if one is given. There is only one for all screens of the pass. */
  static createFingerTip(container?: FuiComponent): FingerTip {
    if (!PassCheckDefine.finger || PassCheckDefine.finger.isDisposed) PassCheckDefine.finger = FingerTip.create()
    const { finger } = PassCheckDefine
    if (!container) return finger
    container.addChild(finger)
    const place = () => {
      const { x, y } = fingerSpot(container)
      finger.setPosition(x, y)
    }
    place()
    // In the next frame the track has moved its rows to their places.
    timers.once(() => {
      if (finger.parent === container) place()
    })
    return finger
  }

  /** Ignored while the same claim waits for its answer, so that a double tap claims only once. The claim of all levels and any other claim exclude each other. */
  static claim(what: string, send: (handler: PassCheckHandler, answered: ReplyFn) => void): void {
    if (claims.has(what) || claims.has(ALL_LEVELS) || (what === ALL_LEVELS && claims.size > 0)) return
    claims.add(what)
    send(PassCheckHandler.instance, () => claims.delete(what))
  }
}
