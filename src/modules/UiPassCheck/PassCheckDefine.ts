import { UIDefine } from '#common/define/UIDefine'
import { LocalEventDispatcher } from '#framework/LocalEventDispatcher'
import { fingerSpot } from '#framework/module/fingerSpot'
import type { ReplyFn } from '#net/reply'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { PassCheckHandler } from '#session/handlers/PassCheckHandler'
import { RequestGuard } from '#widgets/features/RequestGuard'
import { FingerTip } from '#widgets/marks/FingerTip'

/** What the tabs ask of the window, on the module's bus. */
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

/** What the screens of the pass share. */
export class PassCheckDefine {
  private static finger: FingerTip | undefined
  private static readonly guard = new RequestGuard()

  static get bus(): LocalEventDispatcher {
    return LocalEventDispatcher.getInst(UIDefine.PassCheck)
  }

  /** There is only one hand, which is moved from its last place. */
  static createFingerTip(container: FuiComponent): FingerTip {
    if (!PassCheckDefine.finger || PassCheckDefine.finger.isDisposed) PassCheckDefine.finger = FingerTip.create()
    const { x, y } = fingerSpot(container)
    PassCheckDefine.finger.setPosition(x, y)
    return container.addChild(PassCheckDefine.finger)
  }

  /** Does nothing while another claim is waiting for its answer, so that a double tap claims once. */
  static claim(send: (handler: PassCheckHandler, answered: ReplyFn) => void): void {
    void PassCheckDefine.guard.run(() => new Promise((answered) => send(PassCheckHandler.instance, answered)))
  }
}
