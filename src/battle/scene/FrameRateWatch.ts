/*
 * Samples the frame rate on each call of `checkFrameRate` and uses it twice: for a mean that is
 * sent whenever enough `dt` has added up, and for a timer that lowers the frame rate after an
 * unbroken slow spell.
 */
import { CombatApi } from '#battle/context/CombatApi'
import { FrameRate } from '#common/define/Enums'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { Toasts } from '#framework/ui/Toasts'
import { app } from '#platform/engine/App'
import { now } from '#platform/engine/time'
import { CommConfig } from '#tables/readers/CommConfig'

const REPORT_PERIOD_MS = 30_000
const LOWEST_GOOD_RATE = 45
/** No device is so slow that it draws nothing for so long. */
const SHORTEST_ABSENCE_MS = 1000

/** Tells the server the mean frame rate, and puts a device that can't keep up 60 frames down to 30. */
export class FrameRateWatch {
  private passed = 0
  private sum = 0
  private samples = 0
  private slowSince: number | undefined
  private checkedAt = 0

  checkFrameRate(dt: number): void {
    const rate = app.frameRate
    const time = now()
    // A long gap between calls says nothing about speed, so it restarts the slow spell instead of
    // lengthening it.
    const wasAway = time - this.checkedAt > SHORTEST_ABSENCE_MS
    this.checkedAt = time
    this.report(dt, rate)
    if (wasAway || rate > LOWEST_GOOD_RATE || !LocalStorageMgr.instance.getFrameRateLocalStorage()) {
      this.slowSince = undefined
      return
    }
    // Keeps the start of the spell. One sample above 45 clears it, while exactly 45 still counts
    // as slow.
    this.slowSince ??= time
    if (time - this.slowSince <= 1000 * CommConfig.inst.lowFrameRateDuration) return
    this.slowSince = undefined
    LocalStorageMgr.instance.setFrameRateLocalStorage(FrameRate.FRAME_30)
    Toasts.show('为了体验更流畅，已自动切换节能模式')
  }

  private report(dt: number, rate: number): void {
    this.passed += dt
    this.sum += rate
    this.samples++
    if (this.passed < REPORT_PERIOD_MS) return
    CombatApi.link.requests.sendFps(Math.round(this.sum / this.samples))
    this.passed = this.sum = this.samples = 0
  }
}
