import { CombatApi } from '#battle/context/CombatApi'
import { ATGuideDefine } from '#battle/define/ATGuideDefine'
import { notify } from '#battle/link/common'
import type { TimerId } from '#platform/engine/time'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { ATGuideTypeData } from '#tables/readers/ATGuideConfig'

/** The package of a trial's panels. */
export const TRIAL_UI = 'ATGuide'
const SECOND_MS = 1000

/** A panel that covers the screen. Its child "img" blocks touches. It has one timer at a time, in real time, which ends with the panel. */
export class TrialPanel extends FuiComponent {
  private timer: TimerId | undefined

  override onConstruct(): void {
    super.onConstruct()
    this.fillScreen()
    this.findChild('img')?.node.on('touch-start', this.onTouched, this)
  }

  override dispose(): void {
    this.stopTimer()
    super.dispose()
  }

  protected onTouched(): void {}

  protected after(ms: number, then: () => void): void {
    this.stopTimer()
    this.timer = CombatApi.scope.once(then, ms)
  }

  /** Calls `show` with the remaining whole seconds, at once and then every second. */
  protected countDown(ms: number, show: (seconds: number) => void): void {
    const seconds = Math.max(0, Math.floor(ms / SECOND_MS))
    if (seconds > 0) this.after(SECOND_MS, () => this.countDown(ms - SECOND_MS, show))
    show(seconds)
  }

  protected stopTimer(): void {
    CombatApi.scope.cancel(this.timer)
  }

  /** Plays a transition of the child "mc". */
  protected animate(name: string, done?: () => void): void {
    this.getChild<FuiComponent>('mc').getTransition(name).play(done)
  }

  protected endStep(row: ATGuideTypeData): void {
    notify(ATGuideDefine.AT_GUIDE_NEXT_STEP, row)
  }
}
